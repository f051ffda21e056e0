/*
 * Tests reading sound files into clips, from files made in memory. Short sounds are unpacked into
 * 16-bit samples, while long ones keep their packed bytes and are read piece by piece through the
 * Vorbis reader. Broken files have to be refused with a log entry, and damaged ones may give a
 * clip only if its numbers agree.
 */
#include "engine/audio/audio_clip.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/audio/vorbis_reader.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "tests/engine/media_files/sound_files.h"

using namespace engine;

namespace {

TEST(AudioClip, ReadsWhatSoundProgramsWrite) {
  const struct {
    const char* name;
    std::string file;
    int channels, rate;
  } cases[] = {{"8 bits", waveFile(0.5f, 1, 11025, 8), 1, 11025},
               {"16 bits", waveFile(0.5f, 2, 44100, 16), 2, 44100},
               {"24 bits", waveFile(0.5f, 1, 48000, 24), 1, 48000},
               {"vorbis", vorbisFile(0.5f, 2, 44100), 2, 44100}};
  for (const auto& [name, file, channels, rate] : cases) {
    const auto clip = readAudioClip(file, name);
    ASSERT_NE(clip, nullptr) << name;
    EXPECT_EQ(clip->channels, channels) << name;
    EXPECT_EQ(clip->rate, rate) << name;
    EXPECT_NEAR(clip->length(), 0.5f, 0.001f) << name;
    const auto [low, high] = std::minmax_element(clip->samples.begin(), clip->samples.end());
    // The test sound swings to half of the 16-bit range, whatever the file's own depth. The
    // tolerance leaves room for the coarse steps of 8 bits and the losses of Vorbis.
    EXPECT_NEAR(*low, -16384, 1000) << name;
    EXPECT_NEAR(*high, 16384, 1000) << name;
  }
}

TEST(AudioClip, LongSoundsStayPacked) {
  const auto clip = readAudioClip(vorbisFile(12, 1, 8000), "music");
  ASSERT_NE(clip, nullptr);
  EXPECT_TRUE(clip->samples.empty());
  EXPECT_NEAR(clip->length(), 12, 0.01f);
  VorbisReader reader(clip->packed);
  // 12 seconds at 8000 a second are 96000 frames. After a jump to frame 88000 exactly 8000 are
  // left, though the buffer has room for more.
  ASSERT_TRUE(reader.seek(8000 * 11));
  std::vector<std::int16_t> rest(100000);
  EXPECT_EQ(reader.read(rest), 8000u);
}

TEST(AudioClip, RefusesBrokenFiles) {
  LogCapture log;
  const std::string files[] = {waveFile(0.1f, 1, 8000, 16), vorbisFile(0.1f, 1, 8000)};
  EXPECT_EQ(readAudioClip("", "empty"), nullptr);
  EXPECT_EQ(readAudioClip("no sound at all", "text"), nullptr);
  // The whole file has 1600 bytes of samples, so the cut falls among them, behind an intact
  // header.
  EXPECT_EQ(readAudioClip(files[0].substr(0, 500), "cut"), nullptr);
  EXPECT_EQ(readAudioClip(files[1].substr(0, 60), "cut"), nullptr);
  EXPECT_TRUE(log.contains("\"cut\""));
  // Whatever comes out of damaged bytes, it has to fit together.
  Random random(3);
  // Rounds take turns between the two files. Of each four, two damage only the first bytes, where
  // the headers are, and two damage any place.
  for (int round = 0; round < 2000; ++round) {
    std::string file = files[round % 2];
    for (int i = 0; i < 5; ++i)
      file[static_cast<std::size_t>(random.range(0, round % 4 < 2 ? 60 : static_cast<int>(file.size())))] =
          static_cast<char>(random.next());
    // A clip has one sample per channel and frame. A packed one has no samples yet, so there is
    // nothing to compare.
    if (const auto clip = readAudioClip(file, "damaged"); clip && clip->packed.empty()) {
      EXPECT_EQ(clip->samples.size() / static_cast<std::size_t>(clip->channels), clip->frames);
    }
  }
}

}  // namespace
