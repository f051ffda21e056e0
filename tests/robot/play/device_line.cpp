/*
 * Takes the network from the process by refusing new connections in its own connect() and shutting
 * down the open ones, while local sockets, such as the line to the script's process, go on
 * working.
 */
#include "tests/robot/play/device_line.h"

#include <arpa/inet.h>
#include <dlfcn.h>
#include <sys/socket.h>

#include <atomic>
#include <cerrno>
#include <filesystem>
#include <string>

namespace {

std::atomic<bool> isCut = false;

bool isInternet(const sockaddr* address) { return address->sa_family == AF_INET || address->sa_family == AF_INET6; }

}  // namespace

// Stands before the system's function of this name: all libraries of the process connect through it.
extern "C" int connect(int handle, const sockaddr* address, socklen_t size) {
  static const auto next = reinterpret_cast<int (*)(int, const sockaddr*, socklen_t)>(dlsym(RTLD_NEXT, "connect"));
  if (isCut && isInternet(address)) {
    errno = ENETUNREACH;
    return -1;
  }
  return next(handle, address, size);
}

namespace robot {

void cutDeviceLine(bool cut) {
  // Set before the search, so that connections tried during it are refused already.
  isCut = cut;
  if (!cut) return;
  for (const auto& entry : std::filesystem::directory_iterator("/proc/self/fd")) {
    const int handle = std::stoi(entry.path().filename());
    sockaddr_storage other{};
    socklen_t size = sizeof other;
    auto* address = reinterpret_cast<sockaddr*>(&other);
    // Shut down but not closed: the handle still belongs to whoever opened it.
    if (getpeername(handle, address, &size) == 0 && isInternet(address)) shutdown(handle, SHUT_RDWR);
  }
}

}  // namespace robot
