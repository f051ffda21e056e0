/*
 * Joins sockets to the relay service and gives it the time. accept() makes a guest for a new
 * socket, listen() reads again after each successful take(), and any failure leads to end(). The
 * service has no timer of its own, so advance() is called after each input, again shortly after
 * while messages wait, and twice a second by watch().
 */
#include "peers/relay/relay_server.h"

#include <array>
#include <utility>

#include "engine/core/log.h"
#include "engine/core/steady_time.h"
#include "engine/net/io_thread.h"

namespace peers {

// Lives behind a unique_ptr, so that the buffer and the references held by callbacks stay in place
// when connections_ grows. The stream gathers bytes until a whole message is there.
struct RelayServer::Connection {
  std::unique_ptr<engine::TcpSocket> socket;
  RelayService::Guest* guest = nullptr;
  std::array<std::byte, 4096> buffer{};
  engine::RelayStream stream{};
};

RelayServer::RelayServer(std::shared_ptr<engine::IoThread> thread, int port)
    : thread_(thread), listener_(std::move(thread), port, [this](std::unique_ptr<engine::TcpSocket> socket) {
        accept(std::move(socket));
      }) {
  later(0, [this] { watch(); });
}

RelayServer::~RelayServer() = default;

std::string RelayServer::command(std::string_view line) {
  std::string answer = service_.command(line);
  advance();
  return answer;
}

void RelayServer::accept(std::unique_ptr<engine::TcpSocket> socket) {
  service_.advance(engine::steadySeconds());  // a newcomer isn't silent for as long as the service was idle
  auto connection = std::make_unique<Connection>(Connection{std::move(socket)});
  engine::TcpSocket& line = *connection->socket;
  line.setNoDelay(true);
  connection->guest =
      service_.enter({[&line](const std::string& message) { line.send(engine::RelayStream::frame(message)); },
                      [&line] { line.close(); }});
  if (!connection->guest) return;  // the connection ends with its socket
  listen(*connections_.emplace_back(std::move(connection)));
}

void RelayServer::listen(Connection& connection) {
  connection.socket->receive(connection.buffer, [this, &connection](engine::SocketResult result, std::size_t count) {
    // take() runs only after a successful read. After end() the connection no longer exists, so
    // nothing may touch it.
    if (result == engine::SocketResult::Done && take(connection, count)) return listen(connection);
    end(connection);
  });
}

bool RelayServer::take(Connection& connection, std::size_t count) {
  // The clock is set first: the messages read below are stamped with it as heard and get their
  // delay from it.
  service_.advance(engine::steadySeconds());
  connection.stream.add({reinterpret_cast<const char*>(connection.buffer.data()), count});
  while (const auto message = connection.stream.next()) service_.receive(*connection.guest, *message);
  if (connection.stream.broken()) engine::logWarning("A relay client announced a message that is too long");
  advance();
  return !connection.stream.broken();
}

void RelayServer::end(Connection& connection) {
  // The guest's callbacks use the socket, so the guest goes before the connection that owns it.
  service_.leave(*connection.guest);
  std::erase_if(connections_, [&connection](const auto& one) { return one.get() == &connection; });
  advance();
}

void RelayServer::advance() {
  service_.advance(engine::steadySeconds());
  // Often while messages are on their way.
  if (!service_.waiting() || std::exchange(hurries_, true)) return;
  later(0.0005, [this] {
    // Cleared before advance(), which could otherwise not order the next round. While it is set,
    // no second quick timer starts.
    hurries_ = false;
    advance();
  });
}

void RelayServer::watch() {
  advance();
  // A client's silence is thus noticed about half a second late at most.
  later(0.5, [this] { watch(); });
}

void RelayServer::later(double seconds, std::function<void()> work) {
  // The weak pointer doesn't keep the server alive; a timer that outlives it does nothing.
  thread_->after(seconds, [alive = std::weak_ptr(alive_), work = std::move(work)] {
    if (!alive.expired()) work();
  });
}

}  // namespace peers
