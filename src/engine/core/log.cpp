/*
 * Sends every log line through one function, under one mutex, either to the sink that was set or
 * to standard error. Only standard error drops repeats, so a sink sees each of them. The sink runs
 * with the mutex held and so must neither log nor set a sink. A capture is such a sink, and its
 * text is shared by all captures.
 */
#include "engine/core/log.h"

#include <chrono>
#include <cstdio>
#include <map>
#include <mutex>

namespace engine {
namespace {

std::mutex g_mutex;
LogSink g_sink;
std::string g_captured;

// Needs the mutex held. Old entries go first, so that a line counts as new again and the map stays
// small; each repeat restarts its minute.
bool isRepeated(std::string_view line) {
  using Clock = std::chrono::steady_clock;
  static auto& lastTimes = *new std::map<std::string, Clock::time_point, std::less<>>;  // still used at exit
  const Clock::time_point now = Clock::now();
  std::erase_if(lastTimes, [now](const auto& entry) { return now - entry.second > std::chrono::minutes(1); });
  const auto [place, isNew] = lastTimes.try_emplace(std::string(line));
  place->second = now;
  return !isNew;
}

void write(LogLevel level, std::string_view line) {
  std::lock_guard lock(g_mutex);
  if (g_sink) {
    g_sink(level, line);
    return;
  }
  if (level != LogLevel::Info && isRepeated(line)) return;
  constexpr const char* kNames[] = {"info", "warning", "error"};
  std::fprintf(stderr, "%s: %.*s\n", kNames[static_cast<int>(level)], static_cast<int>(line.size()), line.data());
}

}  // namespace

void logInfo(std::string_view line) { write(LogLevel::Info, line); }
void logWarning(std::string_view line) { write(LogLevel::Warning, line); }
void logError(std::string_view line) { write(LogLevel::Error, line); }

void setLogSink(LogSink sink) {
  std::lock_guard lock(g_mutex);
  g_sink = std::move(sink);
}

LogCapture::LogCapture() {
  setLogSink([](LogLevel, std::string_view line) { g_captured.append(line).append("\n"); });
}

LogCapture::~LogCapture() {
  // The sink goes first, so that no line is added after the clearing.
  setLogSink({});
  std::lock_guard lock(g_mutex);
  g_captured.clear();
}

std::string LogCapture::text() const {
  std::lock_guard lock(g_mutex);
  return g_captured;
}

bool LogCapture::contains(std::string_view part) const { return text().find(part) != std::string::npos; }

}  // namespace engine
