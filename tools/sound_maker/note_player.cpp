/*
 * Adds one note to a buffer of samples, as a sum of fading sines and, if the instrument has any,
 * filtered noise. The player's constructor settles where the note begins and how many blocks it
 * takes, and lengthens the buffer unless it is a loop, so it has to run before any wave is added.
 * Tones and noise then go through the blocks in the same way: each works out its pitch once a
 * block and hands over a function that yields the next sample, which is scaled by the envelope and
 * added to what is there.
 */
#include "tools/sound_maker/note_player.h"

#include <algorithm>
#include <cmath>
#include <complex>

#include "engine/core/random.h"
#include "engine/scene/description.h"

namespace content {
namespace {

// Pitch and loudness change from block to block, in straight lines between.
constexpr int kBlock = 32;
constexpr float kStep = static_cast<float>(kBlock) / kSoundRate;
// After so many decays e^-7 is left, about 0.0009 of the loudness.
constexpr float kSilentAfter = 7;  // decays
constexpr float kVibratoRate = 5.5f;
// 14400 Hz, below the 16000 at which a tone would fold back as a lower one.
constexpr float kHighestTone = kSoundRate * 0.45f;

// The keys have to be in rising order of x. Past the last key its value stays, so a note that
// rings on keeps its final bend, and a single key shifts the whole note.
float bendAt(const Instrument& instrument, float share) {
  const auto& keys = instrument.bend;
  if (keys.empty()) return 0;
  for (std::size_t i = 1; i < keys.size(); ++i) {
    if (share < keys[i].x) {
      return engine::lerp(keys[i - 1].y, keys[i].y, engine::inverseLerp(keys[i - 1].x, keys[i].x, share));
    }
  }
  return keys.back().y;
}

class NotePlayer {
 public:
  NotePlayer(std::vector<float>& samples, const Instrument& instrument, const PlayedNote& note, bool loop)
      : samples_(samples), instrument_(instrument), note_(note) {
    // This bounds the noise too: a noiseDecay longer than the decay doesn't make the note longer.
    blocks_ = blocksOf(instrument.decay);
    first_ = static_cast<std::size_t>(note.start * kSoundRate);
    const std::size_t end = first_ + static_cast<std::size_t>(blocks_ * kBlock);
    if (!loop && samples.size() < end) samples.resize(end);
  }

  void tone(engine::Vec2 tone);
  void noise();

 private:
  // Until what fades like this can't be heard any more.
  int blocksOf(float decay) const {
    // A held note lasts its length and then fades by its release; another ignores its length and
    // fades by its decay. With an attack of 0.003 and a decay of 0.3 that is 2.103 seconds, or
    // about 2100 blocks of a millisecond.
    const bool held = instrument_.hold > 0;
    const float rings = (held ? instrument_.release : decay) * kSilentAfter;
    return static_cast<int>((instrument_.attack + (held ? note_.length : 0) + rings) / kStep) + 1;
  }
  float pitchAt(int block) const {
    const float time = static_cast<float>(block) * kStep;
    // At least one block, so that a note without length doesn't divide by zero.
    const float length = std::max(note_.length, kStep);
    const float shake = instrument_.vibrato * std::sin(time * kVibratoRate * 2 * engine::kPi);
    return note_.pitch * std::exp2((bendAt(instrument_, time / length) + shake) / 12);
  }
  float loudnessAt(int block, float decay) const {
    const float time = static_cast<float>(block) * kStep, hold = instrument_.hold;
    const float rise = engine::clamp01(time / std::max(instrument_.attack, kStep));
    const float fall = std::exp(-std::max(time - instrument_.attack, 0.0f) / std::max(decay, kStep));
    const float after = hold > 0 ? std::max(time - note_.length, 0.0f) : 0;
    // The last blocks lead to full silence, so that nothing clicks.
    const float end = engine::clamp01(static_cast<float>(blocks_ - block) / 16);
    // With a hold of 0.4 the note falls from 1 towards 0.4 and stays there until its length is
    // over; only then does the release set in.
    return note_.loudness * rise * (hold + (1 - hold) * fall) *
           std::exp(-after / std::max(instrument_.release, kStep)) * end;
  }
  template <class Wave>
  void addBlock(int block, float decay, float loudness, Wave&& wave) {
    // The end of one block is computed just as the start of the next, so the envelope has no
    // steps.
    const float from = loudness * loudnessAt(block, decay), to = loudness * loudnessAt(block + 1, decay);
    std::size_t at = (first_ + static_cast<std::size_t>(block * kBlock)) % samples_.size();
    for (int i = 0; i < kBlock; ++i) {
      samples_[at] += wave() * (from + (to - from) * static_cast<float>(i) / kBlock);
      if (++at == samples_.size()) at = 0;  // only loops wrap around: others were made long enough
    }
  }

  std::vector<float>& samples_;
  const Instrument& instrument_;
  const PlayedNote& note_;
  int blocks_ = 0;
  std::size_t first_ = 0;
};

void NotePlayer::tone(engine::Vec2 tone) {
  // At a damping of 0.6 the tone at 4 times the pitch fades 2.3 times as fast: 0.3 seconds become
  // 0.13. Tones below the pitch keep the full decay.
  const float decay = instrument_.decay / std::pow(std::max(tone.x, 1.0f), instrument_.damping);
  std::complex<float> hand(1, 0);
  for (int block = 0; block < std::min(blocks_, blocksOf(decay)); ++block) {
    const float pitch = pitchAt(block) * tone.x;
    const auto turn = std::polar(1.0f, 2 * engine::kPi * pitch / kSoundRate);
    // A tone that is too high is muted but still turned, so it comes back in step when the pitch
    // bends down again.
    addBlock(block, decay, pitch < kHighestTone ? tone.y : 0, [&] {
      hand = {hand.real() * turn.real() - hand.imag() * turn.imag(),
              hand.real() * turn.imag() + hand.imag() * turn.real()};
      return hand.imag();
    });
    // Rounding slowly changes the hand's length, and with it the loudness; this sets it back to 1
    // and keeps its angle.
    hand /= std::abs(hand);
  }
}

// White noise through a band around the pitch.
void NotePlayer::noise() {
  // Seeded by start and pitch, so the same note gets the same noise on every run. The 1 keeps
  // notes at the very start from all sharing the seed 0.
  engine::Random random(static_cast<std::uint64_t>(first_ + 1) * static_cast<std::uint64_t>(note_.pitch * 16));
  const float decay = instrument_.noiseDecay > 0 ? instrument_.noiseDecay : instrument_.decay;
  const float width = std::clamp(instrument_.noiseWidth, 0.02f, 2.0f);
  float low = 0, band = 0;
  for (int block = 0; block < std::min(blocks_, blocksOf(decay)); ++block) {
    const float pitch = std::min(pitchAt(block), kSoundRate / 7.0f);
    const float speed = 2 * std::sin(engine::kPi * pitch / kSoundRate);
    // A narrow band lets less through.
    addBlock(block, decay, instrument_.noise * std::sqrt(width / speed) * 0.5f, [&] {
      // The order matters: band is fed with the low just updated. Both carry over from block to
      // block.
      low += speed * band;
      band += speed * (random.range(-1.0f, 1.0f) - low - width * band);
      return band;
    });
  }
}

}  // namespace

void Instrument::describe(engine::Description& d) {
  d.field("name", &Instrument::name).field("tones", &Instrument::tones).field("attack", &Instrument::attack);
  d.field("decay", &Instrument::decay).field("damping", &Instrument::damping).field("hold", &Instrument::hold);
  d.field("release", &Instrument::release).field("noise", &Instrument::noise);
  d.field("noiseDecay", &Instrument::noiseDecay).field("noiseWidth", &Instrument::noiseWidth);
  d.field("vibrato", &Instrument::vibrato).field("bend", &Instrument::bend);
}

void playNote(std::vector<float>& samples, const Instrument& instrument, const PlayedNote& note, bool loop) {
  // An empty loop has nowhere to wrap to, and addBlock would take a remainder by zero.
  if (loop && samples.empty()) return;
  NotePlayer player(samples, instrument, note, loop);
  for (const engine::Vec2 tone : instrument.tones) player.tone(tone);
  if (instrument.noise > 0) player.noise();
}

}  // namespace content
