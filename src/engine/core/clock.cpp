/*
 * Keeps game time, real time and calendar time, fed by the system's clocks or by a counter moved
 * by hand. In the frame loop measureFrame() gives the real seconds passed, and beginFrame() turns
 * them into capped, scaled game time and a number of fixed steps. Game time moves only there, so
 * it is the same throughout a frame, while real time from the system is read anew at each call.
 */
#include "engine/core/clock.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>

#include "engine/core/steady_time.h"

namespace engine {
namespace {

// After a hitch the game goes on from there instead of racing to catch up.
constexpr double kLongestFrame = 1.0 / 3.0;
constexpr float kSmoothing = 0.2f;

DateTime systemUtc() {
  const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
  return {std::chrono::duration_cast<std::chrono::milliseconds>(sinceEpoch).count()};
}

// Seconds added up from decimal steps fall a hair short of the whole millisecond.
std::int64_t wholeMilliseconds(double seconds) {
  // 299.99999 milliseconds count as 300, while 299.9 stay 299.
  return static_cast<std::int64_t>(std::floor(seconds * 1000.0 + 1e-4));
}

}  // namespace

Clock::Clock(Source source) : source_(source) {
  // Both start from one reading, so real time begins at 0 and the first measured frame counts from
  // here.
  if (source_ == Source::System) lastFrameSeconds_ = startSeconds_ = steadySeconds();
}

double Clock::preciseRealTime() const {
  return source_ == Source::System ? steadySeconds() - startSeconds_ : manualSeconds_;
}

std::int32_t Clock::ticks() const {
  const double seconds = source_ == Source::System ? steadySeconds() : manualSeconds_;
  // Keeps the low 32 bits, so 2147483647 is followed by -2147483648.
  return static_cast<std::int32_t>(static_cast<std::uint32_t>(wholeMilliseconds(seconds) + tickOffset_));
}

DateTime Clock::utcNow() const {
  if (source_ == Source::System) return systemUtc();
  return {manualUtcStart_.milliseconds + wholeMilliseconds(manualSeconds_)};
}

DateTime Clock::now() const { return utcNow().addSeconds(utcOffsetSeconds()); }

double Clock::utcOffsetSeconds() const {
  if (source_ == Source::Manual) return manualOffset_;
  const std::time_t moment = std::time(nullptr);
  std::tm local{};
  localtime_r(&moment, &local);
  return static_cast<double>(local.tm_gmtoff);
}

int Clock::utcOffsetHours() const { return static_cast<int>(utcOffsetSeconds() / 3600.0); }

int Clock::beginFrame(float realSeconds) {
  realDeltaTime_ = std::max(realSeconds, 0.0f);
  if (source_ == Source::Manual) manualSeconds_ += realDeltaTime_;
  const double scale = std::max(timeScale_, 0.0f);
  // The cap comes before the scale: a hitch of 2 seconds at scale 2 moves the game by 2/3 of a
  // second.
  const double delta = std::min<double>(realDeltaTime_, kLongestFrame) * scale;
  deltaTime_ = static_cast<float>(delta);
  // The first frame is taken as it is, so the average needn't climb from 0. Later ones close a
  // fifth of the gap: from 0.010, a frame of 0.020 gives 0.012.
  smoothDeltaTime_ = frame_ == 0 ? deltaTime_ : smoothDeltaTime_ + (deltaTime_ - smoothDeltaTime_) * kSmoothing;
  time_ += delta;
  ++frame_;

  // Capped again after scaling, so a high time scale can't pile up steps: with the default step of
  // 0.02 at most 16 are due in a frame.
  fixedBacklog_ = std::min(fixedBacklog_ + delta, kLongestFrame);
  if (fixedStep_ <= 0) return 0;
  // A frame of exactly n steps must not come out as n - 1 by rounding.
  const int steps = static_cast<int>(fixedBacklog_ / fixedStep_ + 1e-4);
  fixedBacklog_ -= steps * static_cast<double>(fixedStep_);
  return steps;
}

float Clock::measureFrame() {
  const double now = source_ == Source::System ? steadySeconds() : manualSeconds_;
  const double passed = now - lastFrameSeconds_;
  lastFrameSeconds_ = now;
  return static_cast<float>(passed);
}

void Clock::advance(double seconds) { manualSeconds_ += seconds; }

// Stores the difference, so that the count goes on from the given value: at 5 seconds, setting 100
// stores -4900.
void Clock::setTicks(std::int32_t ticks) { tickOffset_ = ticks - wholeMilliseconds(manualSeconds_); }

void Clock::setUtcNow(DateTime utc) {
  manualUtcStart_.milliseconds = utc.milliseconds - wholeMilliseconds(manualSeconds_);
}

void Clock::setUtcOffset(double seconds) { manualOffset_ = seconds; }

}  // namespace engine
