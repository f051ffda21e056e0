#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine {

enum class LogLevel { Info, Warning, Error };

// One line a call. Safe from any thread. Nothing in the client depends on what is logged. A warning or error that comes
// again and again, because something is tried again and again, is written once, and anew after a minute without it.
void logInfo(std::string_view line);
void logWarning(std::string_view line);
void logError(std::string_view line);

// Replaces the place where lines go (standard error by default), and gets them all; an empty function restores it.
using LogSink = std::function<void(LogLevel, std::string_view)>;
void setLogSink(LogSink sink);

// Collects lines while it lives, so that a test can look at what was reported.
class LogCapture {
 public:
  LogCapture();
  ~LogCapture();
  LogCapture(const LogCapture&) = delete;
  LogCapture& operator=(const LogCapture&) = delete;

  std::string text() const;
  bool contains(std::string_view part) const;
};

}  // namespace engine
