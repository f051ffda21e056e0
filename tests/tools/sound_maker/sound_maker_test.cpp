/*
 * Checks the way from a written score to a finished sound. Scores go through readPart, which
 * reports mistakes in fault, and then as parts through playSound, which gives samples. The last
 * test takes the .ogg files in the content folder instead, decodes them and judges them by a few
 * measured numbers.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "engine/audio/vorbis_reader.h"
#include "engine/files/files.h"
#include "tools/sound_maker/note_player.h"
#include "tools/sound_maker/sound.h"

namespace content {
namespace {

TEST(ScoreTest, NotesChordsLengthsAndRepeats) {
  // a4 and the rest take beats 0 and 1. The group lasts 2 + 1 beats and is played twice, so the
  // part ends at 2 + 6 = 8. It has 1 + 2 * 3 notes, and notes[4] is the second round's c5, at 2 +
  // 3 = 5.
  const Part part = readPart("bell@0.5 a4 . (c5+e5:2 a3)2");
  EXPECT_EQ(part.fault, "");
  EXPECT_EQ(part.instrument, "bell");
  EXPECT_FLOAT_EQ(part.loudness, 0.5f);
  EXPECT_FLOAT_EQ(part.length, 8);
  ASSERT_EQ(part.notes.size(), 7u);
  EXPECT_FLOAT_EQ(part.notes[0].pitch, 440);
  EXPECT_FLOAT_EQ(part.notes[3].pitch, 220);
  EXPECT_FLOAT_EQ(part.notes[4].start, 5);
  EXPECT_NEAR(part.notes[4].pitch, 523.25f, 0.01f);
  for (const char* wrong : {"bell h4", "bell a", "bell a4:x", "bell (a4", "bell (a4)0", "bell a4)", "bell@loud a4"}) {
    EXPECT_NE(readPart(wrong).fault, "") << wrong;
  }
}

TEST(SoundTest, ALoopHasItsBeatsLengthAndCarriesOver) {
  const std::vector<Instrument> instruments{{.name = "bell", .decay = 0.5f}};
  Sound sound{.beat = 0.25f, .room = 0};
  // a4 starts at 0.75 seconds in a score of 1 second, so it sounds on past the end. In a loop that
  // rest is laid over the beginning, where the score itself is silent.
  const std::vector<Part> parts{readPart("bell . . . a4")};
  EXPECT_GT(playSound(sound, parts, instruments).size(), kSoundRate * 1.5f);
  sound.loop = true;
  const std::vector<float> loop = playSound(sound, parts, instruments);
  ASSERT_EQ(loop.size(), static_cast<std::size_t>(kSoundRate));
  EXPECT_GT(std::abs(*std::max_element(loop.begin(), loop.begin() + 1000)), 0.05f);
}

struct Measured {
  float peak = 0, jump = 0, seam = 0;  // the largest step from one sample to the next, and that from end to start
};

Measured measure(const std::string& bytes) {
  engine::VorbisReader reader(bytes);
  std::vector<std::int16_t> samples(reader.frames());
  samples.resize(reader.read(samples));
  Measured measured;
  float last = 0;
  for (const std::int16_t sample : samples) {
    const float now = static_cast<float>(sample) / 32768;
    measured.peak = std::max(measured.peak, std::abs(now));
    measured.jump = std::max(measured.jump, std::abs(now - last));
    last = now;
  }
  measured.seam = samples.empty() ? 0 : std::abs(last - static_cast<float>(samples[0]) / 32768);
  return measured;
}

// No clipping, no click where a loop begins again, and nothing that can hardly be heard.
TEST(SoundTest, TheProjectsSoundsAreClean) {
  int count = 0;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(CLIENT_CONTENT)) {
    if (entry.path().extension() != ".ogg") continue;
    ++count;
    const Measured measured = measure(engine::readFile(entry.path().string()).value_or(""));
    EXPECT_GT(measured.peak, 0.1f) << entry.path();
    EXPECT_LT(measured.peak, 0.95f) << entry.path();
    EXPECT_LT(measured.seam, measured.jump) << entry.path();
  }
  // Without this, an empty folder would pass.
  EXPECT_GE(count, 24);
}

}  // namespace
}  // namespace content
