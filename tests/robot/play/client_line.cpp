/*
 * Passes messages over a socket that the object owns and closes at its end.
 */
#include "tests/robot/play/client_line.h"

#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>

namespace robot {

ClientLine::~ClientLine() { close(handle_); }

// With MSG_NOSIGNAL, sending to an ended process fails quietly instead of raising SIGPIPE.
void ClientLine::tell(const std::string& message) const { send(handle_, message.data(), message.size(), MSG_NOSIGNAL); }

std::optional<std::string> ClientLine::hear(Silence silence) const {
  constexpr int kAMinute = 60'000;
  pollfd line{handle_, POLLIN, 0};
  if (poll(&line, 1, silence == Silence::Allowed ? -1 : kAMinute) != 1) return {};
  std::array<char, 4096> buffer;
  const ssize_t size = recv(handle_, buffer.data(), buffer.size(), 0);
  // recv() gives 0 when the other side has ended, so an empty message would look the same.
  if (size <= 0) return {};
  return std::string(buffer.data(), static_cast<std::size_t>(size));
}

bool ClientLine::ended() const {
  // No events are asked for, as poll() reports POLLHUP anyway.
  pollfd line{handle_, 0, 0};
  return poll(&line, 1, 0) == 1 && (line.revents & POLLHUP) != 0;
}

}  // namespace robot
