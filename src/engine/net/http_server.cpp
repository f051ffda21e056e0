/*
 * Serves HTTP on the loopback address by keeping a record for each connection under a number of
 * its own. Bytes read from a socket gather in the record, handleNext takes one request from them
 * and gives it to the handler, and the answer comes back through reply. Once that is sent, the
 * next request already waiting is taken, so replies leave in the order of the requests. Callbacks
 * carry the number and look the record up again, since the connection may have gone in the
 * meantime.
 */
#include "engine/net/http_server.h"

#include <array>
#include <cstdint>
#include <map>
#include <span>
#include <utility>

#include "engine/core/text.h"
#include "engine/net/io_thread.h"
#include "engine/net/socket.h"

namespace engine {
namespace {

// One whole request and what a well-behaved asker may have sent behind it.
constexpr std::size_t kLargestWaiting = HttpServer::kLargestBody + (1u << 20);

const char* reasonOf(int status) {
  constexpr std::pair<int, const char*> kReasons[] = {
      {200, "OK"},          {204, "No Content"},         {301, "Moved Permanently"}, {302, "Found"},
      {400, "Bad Request"}, {404, "Not Found"},          {413, "Content Too Large"}, {431, "Headers Too Large"},
      {501, "Unsupported"}, {503, "Service Unavailable"}};
  for (const auto& [number, reason] : kReasons) {
    if (number == status) return reason;
  }
  // A status not in the table still gets a word: 201 becomes "Done", 500 becomes "Error".
  return status < 400 ? "Done" : "Error";
}

std::string headOf(const HttpServer::Reply& reply, bool keepAlive) {
  std::string head = "HTTP/1.1 " + std::to_string(reply.status) + " " + reasonOf(reply.status) + "\r\n";
  for (const auto& [name, value] : reply.headers) head += name + ": " + value + "\r\n";
  // This is the size of the full body, even when reply sends less of it or, for HEAD, none.
  head += "Content-Length: " + std::to_string(reply.body.size()) + "\r\n";
  return head + (keepAlive ? "\r\n" : "Connection: close\r\n\r\n");
}

}  // namespace

// Everything here happens on the I/O thread.
class HttpServer::Impl : public std::enable_shared_from_this<HttpServer::Impl> {
 public:
  explicit Impl(Handler handler) : handler_(std::move(handler)) {}

  void accept(std::unique_ptr<TcpSocket> socket) {
    // Numbers start at 1 and go up with each connection, so a late answer can't reach a newer
    // connection by mistake.
    Connection& connection = connections_[++lastId_];
    connection.socket = std::move(socket);
    connection.socket->setNoDelay(true);
    receive(lastId_, connection);
  }

  std::unique_ptr<TcpListener> listener;

 private:
  struct Connection {
    std::unique_ptr<TcpSocket> socket;
    // The socket writes straight into this. A map entry stays where it is while others come and
    // go, so the pending read keeps a valid buffer.
    std::array<std::byte, 16 * 1024> piece;
    std::string received;
    bool busy = false;  // a request waits for its reply; others wait behind it
  };

  void receive(std::uint64_t id, Connection& connection) {
    // A plain "this" is enough here: the socket belongs to connections_, and destroying it
    // silences its callbacks.
    connection.socket->receive(connection.piece, [this, id](SocketResult result, std::size_t count) {
      const auto found = connections_.find(id);
      if (found == connections_.end()) return;
      if (result != SocketResult::Done) {
        connections_.erase(found);
        return;
      }
      Connection& connection = found->second;
      // Tested before the append, so the text can pass the limit by one piece at most.
      if (connection.received.size() > kLargestWaiting) {
        connections_.erase(found);
        return;
      }
      connection.received.append(reinterpret_cast<const char*>(connection.piece.data()), count);
      handleNext(id);
      // Read on while the reply is under way, so that an asker who gives up is noticed.
      const auto still = connections_.find(id);
      if (still != connections_.end()) receive(id, still->second);
    });
  }

  void handleNext(std::uint64_t id) {
    Connection& connection = connections_.at(id);
    if (connection.busy) return;
    int broken = 0;
    std::optional<Request> request = takeRequest(connection.received, broken);
    // Neither a request nor a status: the rest has yet to come, and the next read calls again.
    if (!request && broken == 0) return;
    // Set before any reply, since reply drops an answer for a connection that isn't busy.
    connection.busy = true;
    if (!request) {
      reply(id, {broken, {}, {}, {}}, false, false);
      return;
    }
    request->connection = id;
    const bool keepAlive = toLowerAscii(request->header("Connection")) != "close";
    const bool headOnly = request->method == "HEAD";
    // The handler may keep the callback longer than the server lives, hence the weak pointer. The
    // request itself lasts just for this call, so a handler that answers later has to copy what it
    // needs.
    handler_(*request, [weak = weak_from_this(), id, keepAlive, headOnly](Reply answer) {
      if (const auto self = weak.lock()) self->reply(id, std::move(answer), keepAlive, headOnly);
    });
  }

  void reply(std::uint64_t id, Reply answer, bool keepAlive, bool headOnly) {
    const auto found = connections_.find(id);
    if (found == connections_.end() || !found->second.busy) return;
    const bool stays = keepAlive && !answer.cutAfter;
    // The head is told keepAlive, not stays, so a cut reply looks like a broken connection. With
    // cutAfter 10 and a body of 100 bytes it promises 100, sends 10 and ends.
    std::string bytes = headOf(answer, keepAlive);
    if (!headOnly) bytes.append(answer.body, 0, answer.cutAfter.value_or(std::string::npos));
    found->second.socket->send(std::move(bytes), [this, id, stays](SocketResult result) {
      const auto sent = connections_.find(id);
      if (sent == connections_.end()) return;
      if (result != SocketResult::Done || !stays) {
        connections_.erase(sent);
        return;
      }
      sent->second.busy = false;
      // A request that came during the reply already lies in the received bytes, and no further
      // read may come to set it off.
      handleNext(id);
    });
  }

  Handler handler_;
  std::map<std::uint64_t, Connection> connections_;
  std::uint64_t lastId_ = 0;
};

HttpServer::HttpServer(int port, Handler handler, std::shared_ptr<IoThread> thread)
    : thread_(thread ? std::move(thread) : std::make_shared<IoThread>()),
      ownsThread_(thread_.use_count() == 1),
      impl_(std::make_shared<Impl>(std::move(handler))) {
  impl_->listener = std::make_unique<TcpListener>(
      thread_, port, [impl = impl_.get()](std::unique_ptr<TcpSocket> socket) { impl->accept(std::move(socket)); });
}

HttpServer::~HttpServer() {
  // Called from another thread, this waits for the end of the I/O thread, so no callback runs
  // while the connections are destroyed after it.
  if (ownsThread_) thread_->stop();
}

int HttpServer::port() const { return impl_->listener->port(); }
std::string HttpServer::address() const { return "http://127.0.0.1:" + std::to_string(port()); }

}  // namespace engine
