/*
 * Holds the connections of one service. accept() wraps a new socket in a Line whose callbacks pass
 * its messages to the service and remove it at its end. tick() closes silent lines and asks the
 * others for a sign of life before the service gets its turn.
 */
#include "peers/game/port.h"

#include <string>
#include <utility>

#include "peers/game/line.h"
#include "peers/game/service.h"
#include "peers/game/speaker.h"

namespace peers {
namespace {

bool speaksForItself(Line& line, const client::Packet& packet) {
  const auto speaker = speakerOf(packet);
  // Before a line has its user its idx is 0, so a request that names user 5 is dropped there.
  if (!speaker || *speaker == line.idx) return true;
  line.refuse("acts for user " + std::to_string(*speaker));
  return false;
}

}  // namespace

Port::Port(std::shared_ptr<engine::IoThread> thread, int number, GameContext& context, Service& service)
    : thread_(thread),
      context_(context),
      service_(service),
      listener_(std::move(thread), number,
                [this](std::unique_ptr<engine::TcpSocket> socket) { accept(std::move(socket)); }) {}

Port::~Port() = default;

void Port::accept(std::unique_ptr<engine::TcpSocket> socket) {
  Line& line = *lines_.emplace_back(std::make_unique<Line>(std::move(socket), thread_, context_.faults));
  // Left at 0, the first tick could take the new line for a silent one.
  line.lastHeard = line.lastAsked = context_.now;
  line.start(
      [this](Line& from, client::Packet& packet) {
        from.lastHeard = context_.now;
        if (packet.GetID() == client::Protocol::CLIENT_KEEP_ALIVE_REQ) ++from.answered;
        if (speaksForItself(from, packet)) service_.received(from, packet);
      },
      [this](Line& ended) { end(ended); });
}

void Port::end(Line& line) {
  service_.ended(line);
  // This destroys the line, so the service has to let go of it first and nothing may use it
  // afterwards.
  std::erase_if(lines_, [&line](const auto& one) { return one.get() == &line; });
}

void Port::tick() {
  for (const auto& line : lines_) {
    if (context_.now - line->lastHeard > context_.rules.silence) {
      line->close();
    } else if (context_.faults.keepAlives && context_.now - line->lastAsked >= context_.rules.keepAlive) {
      // The next question is due from this one on, whether or not an answer came.
      line->lastAsked = context_.now;
      line->ask();
    }
  }
  service_.tick();
}

int Port::cut(std::int64_t idx) {
  int count = 0;
  for (const auto& line : lines_) {
    if (idx != 0 && line->idx != idx) continue;
    line->close();
    ++count;
  }
  return count;
}

}  // namespace peers
