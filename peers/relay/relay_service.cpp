/*
 * Stands between the clients' lines and the rooms and can delay, hold or cut what passes. A
 * client's bytes are decoded in receive() and go through its incoming queue to the rooms; what the
 * rooms send goes through the receiver's outgoing queue to its line. travel() sets when a message
 * is due, flush() delivers those whose time has come, and advance() moves the clock that both go
 * by. The orders at the end change these conditions for one member or for everybody.
 */
#include "peers/relay/relay_service.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <utility>

#include "engine/core/log.h"
#include "engine/core/text.h"

namespace peers {

using engine::RelayMessage;

struct RelayService::Guest {
  RelayGuest seat;
  Line line;
  Way way;
  double lastHeard = 0;
  bool held = false;  // nothing reaches it
  std::deque<Delayed> incoming;
  std::deque<Delayed> outgoing;
};

RelayService::RelayService() = default;
RelayService::~RelayService() = default;

RelayService::Guest* RelayService::enter(Line line) {
  if (refusals_ > 0) {
    --refusals_;
    return nullptr;
  }
  Guest& guest = *guests_.emplace_back(std::make_unique<Guest>());
  guest.line = std::move(line);
  guest.way = way_;
  guest.lastHeard = now_;
  // The reference stays good while guests_ grows, since each guest is held by its own pointer.
  guest.seat.send = [this, &guest](const RelayMessage& message) { travel(guest, true, message); };
  return &guest;
}

void RelayService::receive(Guest& guest, std::string_view bytes) {
  // Even bytes that can't be read prove that the client is still there.
  guest.lastHeard = now_;
  if (const auto message = engine::decodeRelayMessage(bytes)) {
    travel(guest, false, *message);
  } else {
    engine::logWarning("A relay client sent something that is no message");
  }
}

void RelayService::leave(Guest& guest) {
  // The room points to the seat inside the guest, so it has to forget it before the guest is
  // destroyed.
  rooms_.leave(guest.seat);
  std::erase_if(guests_, [&guest](const auto& one) { return one.get() == &guest; });
}

// Half of the way leads to the service, half away from it.
void RelayService::travel(Guest& guest, bool outward, const RelayMessage& message) {
  std::deque<Delayed>& queue = outward ? guest.outgoing : guest.incoming;
  const Way& way = guest.way;
  // With a delay of 50 ms and 10 ms drawn as extra, this half takes 30 ms. If the message before
  // it is due only in 40 ms, this one waits as long.
  const double extra = way.jitter > 0 ? random_.range(0.0f, static_cast<float>(way.jitter)) : 0;
  // Messages keep their order, whatever the jitter.
  const double due = std::max(now_ + (way.delay + extra) / 2, queue.empty() ? 0 : queue.back().due);
  queue.push_back({due, outward, message});
  // Without any delay and with nothing queued before it, the message is delivered right here.
  flush(guest, queue);
}

void RelayService::flush(Guest& guest, std::deque<Delayed>& queue) {
  // Only the way to the client can be held; what it sends still reaches the rooms. Held messages
  // stay in order and go out with the first flush after the release.
  const bool held = guest.held && &queue == &guest.outgoing;
  while (!queue.empty() && queue.front().due <= now_ && !held) {
    // Taken off the queue before delivery, because delivering to the rooms can queue new messages
    // and flush again.
    const Delayed next = std::move(queue.front());
    queue.pop_front();
    deliver(guest, next);
  }
}

void RelayService::deliver(Guest& guest, const Delayed& delayed) {
  if (delayed.outward) {
    guest.line.send(engine::encode(delayed.message));
  } else {
    rooms_.receive(guest.seat, delayed.message);
  }
}

bool RelayService::waiting() const {
  return std::ranges::any_of(guests_, [](const auto& g) { return !g->incoming.empty() || !g->outgoing.empty(); });
}

void RelayService::advance(double now) {
  constexpr double kLostAfter = 10;
  now_ = now;
  // What comes in goes first, as it can fill the outgoing queues.
  for (const auto& guest : guests_) flush(*guest, guest->incoming);
  for (const auto& guest : guests_) flush(*guest, guest->outgoing);
  for (const auto& guest : guests_) {
    // The guest stays listed until leave() is called, so close() may come again with each
    // advance(). It must not call leave() itself, which would change guests_ during this loop.
    if (now_ - guest->lastHeard > kLostAfter) guest->line.close();
  }
}

// --- orders ---

struct RelayService::Command {
  std::string_view name;
  std::string_view value;
  void (*run)(RelayService& service, int value, int member);
};

template <class Act>
void RelayService::each(int member, Act act) {
  for (const auto& guest : guests_) {
    // Numbers count within a room, so one number can meet a guest in each of several rooms.
    if (member == 0 || guest->seat.member == member) act(*guest);
  }
}

void RelayService::setWay(double Way::*part, int milliseconds, int member) {
  // Newcomers copy way_, so an order for everybody holds for them, too, while one for a single
  // member leaves them as they were.
  if (member == 0) way_.*part = milliseconds / 1000.0;
  each(member, [=](Guest& guest) { guest.way.*part = milliseconds / 1000.0; });
}

// A member is named by its number in its room: 1 has created it. 0 means everybody.
const RelayService::Command RelayService::kCommands[] = {
    {"delay", "MILLISECONDS [MEMBER]", [](RelayService& s, int v, int member) { s.setWay(&Way::delay, v, member); }},
    {"jitter", "MILLISECONDS [MEMBER]", [](RelayService& s, int v, int member) { s.setWay(&Way::jitter, v, member); }},
    {"hold", "MEMBER", [](RelayService& s, int value, int) { s.each(value, [](Guest& g) { g.held = true; }); }},
    {"release", "MEMBER", [](RelayService& s, int value, int) { s.each(value, [](Guest& g) { g.held = false; }); }},
    {"out", "MEMBER",
     [](RelayService& s, int value, int) {
       // Goes straight to the rooms, past the incoming queue, as if the guest had asked to leave.
       s.each(value, [&s](Guest& g) { s.rooms_.receive(g.seat, {RelayMessage::Kind::LeaveRoom}); });
     }},
    {"cut", "MEMBER", [](RelayService& s, int value, int) { s.each(value, [](Guest& g) { g.line.close(); }); }},
    {"refuse", "COUNT", [](RelayService& s, int value, int) { s.refusals_ = value; }},
    {"createfails", "CODE", [](RelayService& s, int value, int) { s.rooms_.failNextCreation(value); }},
};

std::string RelayService::command(std::string_view line) {
  const std::vector<std::string_view> words = engine::split(engine::trim(line), ' ');
  std::array<int, 2> values{};
  // "delay 50 2" gives 50 and 2. A number left out stays 0, which as a member means everybody;
  // words after the second number are ignored.
  for (std::size_t i = 1; i < std::min(words.size(), values.size() + 1); ++i) {
    const auto value = engine::parseInt(words[i]);
    if (!value) return "not a number: " + std::string(words[i]);
    values[i - 1] = static_cast<int>(*value);
  }
  std::string help;
  for (const Command& command : kCommands) {
    if (command.name == words[0]) {
      command.run(*this, values[0], values[1]);
      return "ok";
    }
    // The list grows during the search and is the answer when no name fits, which is also how
    // "help" works.
    help += std::string(command.name) + " " + std::string(command.value) + "\n";
  }
  return help;
}

}  // namespace peers
