#pragma once

#include <cstdint>

#include "engine/core/current.h"
#include "engine/core/date_time.h"

namespace engine {

// All clocks of the client. Runs on the system's clock, or by hand: then nothing
// moves but by beginFrame() and advance(). The newest clock alive is Clock::current().
class Clock : public Current<Clock> {
 public:
  enum class Source { System, Manual };

  explicit Clock(Source source = Source::System);

  Source source() const { return source_; }

  // Game time: scaled, the same for a whole frame, frozen while paused.
  float time() const { return static_cast<float>(time_); }
  double preciseTime() const { return time_; }
  float deltaTime() const { return deltaTime_; }
  float smoothDeltaTime() const { return smoothDeltaTime_; }
  float timeScale() const { return timeScale_; }
  void setTimeScale(float scale) { timeScale_ = scale; }
  std::int64_t frame() const { return frame_; }

  // Real time since start in seconds, and as a millisecond count that wraps.
  float realTime() const { return static_cast<float>(preciseRealTime()); }
  double preciseRealTime() const;
  float realDeltaTime() const { return realDeltaTime_; }
  std::int32_t ticks() const;

  DateTime now() const;
  DateTime utcNow() const;
  double utcOffsetSeconds() const;  // local minus UTC
  int utcOffsetHours() const;       // whole hours, truncated toward zero

  float fixedStep() const { return fixedStep_; }
  void setFixedStep(float seconds) { fixedStep_ = seconds; }
  // How much of the next fixed step has passed when the present frame is shown: from 0 to 1.
  float fixedShare() const { return fixedStep_ > 0 ? static_cast<float>(fixedBacklog_ / fixedStep_) : 0; }

  // Called by the frame loop: a new frame of so many real seconds; answers how many fixed steps are due.
  // With the manual source the real seconds pass here, too, as by advance().
  int beginFrame(float realSeconds);
  // Real seconds since the last frame began (system source only).
  float measureFrame();

  // Manual source only.
  void advance(double seconds);
  void setTicks(std::int32_t ticks);
  void setUtcNow(DateTime utc);
  void setUtcOffset(double seconds);

 private:
  Source source_;
  double startSeconds_ = 0;
  double lastFrameSeconds_ = 0;
  double manualSeconds_ = 0;
  std::int64_t tickOffset_ = 0;
  DateTime manualUtcStart_;
  double manualOffset_ = 0;
  double time_ = 0;
  double fixedBacklog_ = 0;
  float deltaTime_ = 0;
  float smoothDeltaTime_ = 0;
  float realDeltaTime_ = 0;
  float timeScale_ = 1;
  float fixedStep_ = 0.02f;
  std::int64_t frame_ = 0;
};

}  // namespace engine
