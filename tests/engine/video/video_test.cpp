/*
 * Short films are made in memory, played with a manual clock and checked by the brightness of a
 * single texel. The fixture counts how often onEnd is called, as a playback must end once and not
 * inside play(). A last test feeds cut and altered files straight to the reader, which has to stop
 * without giving more pictures than were put in.
 */
#include <gtest/gtest.h>

#include "engine/audio/audio_source.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/graphics/texture.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "engine/video/video_player.h"
#include "engine/video/video_reader.h"
#include "tests/engine/media_files/sound_files.h"
#include "tests/engine/media_files/video_files.h"

using namespace engine;

namespace {

struct VideoTest : testing::Test {
  World world{Clock::Source::Manual};
  // The world has to be declared before the player, because this initializer already uses it.
  VideoPlayer* player = world.create("screen")->add<VideoPlayer>();
  int ends = 0;

  VideoTest() {
    player->onEnd.handlers.add([this] { ++ends; });
  }
  void run(int tenths) {
    for (int i = 0; i < tenths; ++i) world.step(0.1f, 0);
  }
  int light() const { return player->texture()->texel(5, 5).r; }
};

TEST_F(VideoTest, ShowsPicturesInTimeAndEndsOnce) {
  player->clip = readVideoClip(theoraFile({0, 128, 255}), "film");
  ASSERT_NE(player->clip, nullptr);
  player->play();
  EXPECT_EQ(light(), 0);
  // Each picture lasts 0.1 seconds. Starting with half of that puts all later checks in the middle
  // of a picture, at 0.05, 0.15 and 0.25, where rounding can't pick the neighbor.
  world.step(0.05f, 0);
  EXPECT_EQ(player->texture()->size(), Vec2(32, 16));
  // Theora loses some detail, so brightness is compared with a tolerance.
  EXPECT_NEAR(light(), 0, 6);
  run(1);
  EXPECT_NEAR(light(), 128, 6);
  run(1);
  EXPECT_NEAR(light(), 255, 6);
  EXPECT_EQ(ends, 0);
  // Now 0.35 seconds have passed, beyond the film's 0.3.
  run(1);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(player->playing());
  EXPECT_NEAR(light(), 255, 6) << "the last picture stays";
  run(5);
  EXPECT_EQ(ends, 1);
}

TEST_F(VideoTest, AMissingClipEndsToo) {
  player->play();
  EXPECT_EQ(ends, 0) << "never inside the call";
  run(3);
  EXPECT_EQ(ends, 1);
  player->play();
  // Stopping before the first step must also cancel the end that a missing clip would report.
  player->stop();
  run(3);
  EXPECT_EQ(ends, 1) << "but not when it is stopped";
}

TEST_F(VideoTest, LoopsWithItsSound) {
  player->clip = readVideoClip(joinedFile(theoraFile({50, 100, 150, 200}), vorbisFile(0.4f, 1, 8000), 8000), "film");
  ASSERT_NE(player->clip, nullptr);
  ASSERT_NE(player->clip->sound, nullptr);
  EXPECT_NEAR(player->clip->sound->length(), 0.4f, 0.01f);
  player->loop = true;
  player->play();
  // One second is two and a half rounds of the 0.4 second film, and none of them counts as an end.
  run(10);
  EXPECT_EQ(ends, 0);
  EXPECT_TRUE(player->object().get<AudioSource>()->playing());
  player->loop = false;
  // Playing again starts from the beginning. The film is at 0.2 when the world is paused, at 0.3
  // after the next check and past its end at 0.4 only in the last run.
  player->play();
  run(2);
  world.pause(true);
  run(10);
  world.pause(false);
  run(1);
  EXPECT_EQ(ends, 0) << "the background doesn't count";
  run(3);
  EXPECT_EQ(ends, 1);
  player->play();
  player->object().setActive(false);
  EXPECT_FALSE(player->playing());
}

TEST(VideoReader, SurvivesDamagedFiles) {
  LogCapture log;
  EXPECT_EQ(readVideoClip("", "empty"), nullptr);
  EXPECT_EQ(readVideoClip(vorbisFile(0.1f, 1, 8000), "sound only"), nullptr);
  EXPECT_TRUE(log.contains("\"sound only\""));
  const std::string good = theoraFile({50, 100, 150, 200, 100, 50});
  // The fixed seed damages the files in the same way on every run.
  Random random(7);
  for (int i = 0; i < 500; ++i) {
    std::string file = good.substr(0, static_cast<std::size_t>(random.range(10, static_cast<int>(good.size()) + 1)));
    // Up to three bytes are overwritten, and every fourth file is only cut short.
    for (int k = 0; k < i % 4; ++k)
      file[static_cast<std::size_t>(random.range(0, static_cast<int>(file.size())))] = static_cast<char>(random.next());
    VideoReader reader(file);
    Image image;
    int pictures = 0;
    while (reader.next() && ++pictures < 100) reader.copyTo(image);
    // Six pictures were put in, so damage may lose some but not add any. The limit of 100 in the
    // loop keeps a reader that never ends from hanging the test.
    EXPECT_LE(pictures, 6);
  }
}

}  // namespace
