/*
 * Starts this program's own executable again as a client and talks with it over a pair of joined
 * sockets. One end stays in line_, the other becomes the client's kLineHandle. While process_
 * isn't 0, a child still has to be waited for; ending() and the destructor both go by it, so that
 * none is waited for twice.
 */
#include "tests/robot/play/client_process.h"

#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstring>

#include "tests/robot/play/client_main.h"

namespace robot {

ClientProcess::ClientProcess(const Start& start) : name_(start.name) {
  int ends[2] = {-1, -1};
  socketpair(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC, 0, ends);
  line_.emplace(ends[0]);

  std::vector<std::string> words = {"robot_play", kClientWord,    start.serverInfo, std::to_string(start.relayPort),
                                    start.files,  start.pictures, start.device};
  words.insert(words.end(), start.options.begin(), start.options.end());
  std::vector<char*> arguments;
  // The pointers lead into words, which must not change before the start.
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);

  // The servers' ports must not stay open in it when the servers end.
  posix_spawn_file_actions_t handles;
  posix_spawn_file_actions_init(&handles);
  posix_spawn_file_actions_adddup2(&handles, ends[1], kLineHandle);
  posix_spawn_file_actions_addclosefrom_np(&handles, kLineHandle + 1);
  if (posix_spawn(&process_, "/proc/self/exe", &handles, nullptr, arguments.data(), environ) != 0) process_ = 0;
  posix_spawn_file_actions_destroy(&handles);
  // With this copy closed, the client's death ends the line.
  close(ends[1]);
}

ClientProcess::~ClientProcess() {
  if (process_ == 0) return;
  kill(process_, SIGKILL);
  waitpid(process_, nullptr, 0);
}

std::string ClientProcess::ending() {
  if (process_ == 0) return "the client couldn't be started";
  // Asked before the kill, which would itself end the line.
  const bool hangs = !line_->ended();
  if (hangs) kill(process_, SIGKILL);
  int status = 0;
  waitpid(process_, &status, 0);
  process_ = 0;
  if (hangs) return "the client hangs";
  if (WIFSIGNALED(status)) return std::string("the client crashed: ") + strsignal(WTERMSIG(status));
  return WEXITSTATUS(status) == 0 ? "" : "the client ended with " + std::to_string(WEXITSTATUS(status));
}

std::string ClientProcess::leave() {
  tell(kLeaveWord);
  hear();
  return ending();
}

}  // namespace robot
