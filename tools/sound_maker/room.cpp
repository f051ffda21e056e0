#include "tools/sound_maker/room.h"

#include <cstddef>

#include "tools/sound_maker/note_player.h"

namespace content {
namespace {

constexpr float kFades = 0.45f;  // seconds that a loud sound echoes

// What comes in comes out later, again and again and duller each time.
class Echo {
 public:
  explicit Echo(std::size_t length, float back) : line_(length), back_(back) {}
  float pass(float in) {
    const float out = line_[at_];
    dull_ += 0.6f * (out - dull_);
    line_[at_] = in + back_ * dull_;
    at_ = (at_ + 1) % line_.size();
    return out;
  }

 private:
  std::vector<float> line_;
  float back_, dull_ = 0;
  std::size_t at_ = 0;
};

// Smears an echo without colouring it.
class Smear {
 public:
  explicit Smear(std::size_t length) : line_(length) {}
  float pass(float in) {
    const float late = line_[at_], out = late - 0.5f * in;
    line_[at_] = in + 0.5f * out;
    at_ = (at_ + 1) % line_.size();
    return out;
  }

 private:
  std::vector<float> line_;
  std::size_t at_ = 0;
};

}  // namespace

void addRoom(std::vector<float>& samples, float share, bool loop) {
  if (share <= 0 || samples.empty()) return;
  // Lengths without a common divisor, so that no echo falls onto another.
  std::vector<Echo> echoes{Echo(1031, 0.78f), Echo(1171, 0.76f), Echo(1301, 0.74f), Echo(1423, 0.72f)};
  std::vector<Smear> smears{Smear(353), Smear(113)};
  const auto echoOf = [&](float in) {
    float sum = 0;
    for (Echo& echo : echoes) sum += echo.pass(in);
    for (Smear& smear : smears) sum = smear.pass(sum);
    return sum * share * 0.5f;
  };
  if (loop) {
    for (const float sample : samples) echoOf(sample);
  } else {
    samples.resize(samples.size() + static_cast<std::size_t>(kFades * kSoundRate));
  }
  for (float& sample : samples) sample += echoOf(sample);
}

}  // namespace content
