/*
 * Turns the signals that would end the process into a flag, which Application::run() checks before
 * each frame.
 */
#include "app/end_signal.h"

#include <csignal>

namespace client {
namespace {

constexpr int kSignals[] = {SIGHUP, SIGINT, SIGTERM};
// A handler may do very little; setting this type is allowed.
volatile std::sig_atomic_t heardSignal = 0;

void hear(int) { heardSignal = 1; }

void handleAll(void (*handler)(int)) {
  for (const int signal : kSignals) std::signal(signal, handler);
}

}  // namespace

EndSignal::EndSignal() {
  heardSignal = 0;
  handleAll(hear);
}

EndSignal::~EndSignal() { handleAll(SIG_DFL); }

bool EndSignal::heard() const { return heardSignal != 0; }

}  // namespace client
