/*
 * Turns a sound and its parts into finished samples. The notes of all parts are added into one
 * buffer, then come the echoes, the levelling and, unless it is a loop, the trimming of the end.
 * This order matters: echoes change the loudness, and what counts as silence is measured on
 * levelled samples.
 */
#include "tools/sound_maker/sound.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/description.h"
#include "tools/sound_maker/note_player.h"
#include "tools/sound_maker/room.h"

namespace content {
namespace {

constexpr float kLoudness = 0.125f, kHighestPeak = 0.8f, kSilence = 0.002f;
constexpr std::size_t kFade = kSoundRate / 100;
constexpr std::size_t kHeardTogether = kSoundRate / 5;  // the ear takes in the loudness of so many samples

// Of the loudest moment.
float loudnessOf(const std::vector<float>& samples) {
  // A running sum of squares over the last 6400 samples. A shorter sound is still divided by 6400,
  // so it counts as quieter than it is while it lasts.
  double sum = 0, loudest = 0;
  for (std::size_t i = 0; i < samples.size(); ++i) {
    sum += samples[i] * samples[i];
    if (i >= kHeardTogether) sum -= samples[i - kHeardTogether] * samples[i - kHeardTogether];
    loudest = std::max(loudest, sum);
  }
  return static_cast<float>(std::sqrt(loudest / kHeardTogether));
}

void level(std::vector<float>& samples, float loudness) {
  float peak = 0;
  for (const float sample : samples) peak = std::max(peak, std::abs(sample));
  // Silence has no gain that would level it, and would divide by zero below.
  if (peak == 0) return;
  // The smaller gain wins: at loudness 1, a measured 0.05 asks for 2.5, but a peak of 0.5 allows
  // only 1.6.
  const float gain = std::min(kLoudness * loudness / loudnessOf(samples), kHighestPeak / peak);
  for (float& sample : samples) sample *= gain;
}

void cutSilentEnd(std::vector<float>& samples) {
  // The base of a reverse iterator is one past the sample found. If none is loud enough it is the
  // beginning, and everything goes.
  const auto last = std::find_if(samples.rbegin(), samples.rend(), [](float s) { return std::abs(s) > kSilence; });
  samples.erase(last.base(), samples.end());
  const std::size_t fade = std::min(kFade, samples.size());
  for (std::size_t i = 0; i < fade; ++i) samples[samples.size() - 1 - i] *= static_cast<float>(i) / kFade;
}

}  // namespace

void Sound::describe(engine::Description& d) {
  d.field("names", &Sound::names).field("play", &Sound::play).field("beat", &Sound::beat);
  d.field("room", &Sound::room).field("loudness", &Sound::loudness).field("loop", &Sound::loop);
}

std::vector<float> playSound(const Sound& sound, const std::vector<Part>& parts,
                             const std::vector<Instrument>& instruments) {
  float beats = 0;
  for (const Part& part : parts) beats = std::max(beats, part.length);
  // For a loop this length is final, and later notes wrap around; otherwise playNote and addRoom
  // lengthen it.
  std::vector<float> samples(static_cast<std::size_t>(beats * sound.beat * kSoundRate));
  for (const Part& part : parts) {
    const auto instrument = std::find_if(instruments.begin(), instruments.end(),
                                         [&](const Instrument& one) { return one.name == part.instrument; });
    // A part without its instrument is left out, though its length has counted above.
    if (instrument == instruments.end()) continue;
    for (const Note& note : part.notes) {
      playNote(samples, *instrument, {note.start * sound.beat, note.length * sound.beat, note.pitch, part.loudness},
               sound.loop);
    }
  }
  addRoom(samples, sound.room, sound.loop);
  level(samples, sound.loudness);
  if (!sound.loop) cutSilentEnd(samples);
  return samples;
}

}  // namespace content
