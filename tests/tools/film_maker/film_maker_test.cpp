/*
 * Checks films from the single layer up to the finished file. Small films are put together in
 * memory, painted at chosen times and judged by the colour of a few pixels, while poseAt is asked
 * directly for positions between two keys. The last test decodes the films in the project's
 * content folder and compares their pictures with their sound.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <tuple>

#include "engine/audio/audio_clip.h"
#include "engine/files/files.h"
#include "engine/video/video_player.h"
#include "engine/video/video_reader.h"
#include "tools/film_maker/film.h"
#include "tools/film_maker/film_painter.h"

namespace content {
namespace {

using engine::Color32;
using engine::Image;

TEST(FilmTest, LayersMoveTurnAndFade) {
  // A red bar flies from the left to the middle, where a quarter turn sets it upright, and fades.
  FilmLayer bar{.picture = {},
                .width = 100,
                .at = {{0, -200, 0}, {1, 0, 0}},
                .turn = {{1, 0}, {2, 90}},
                .alpha = {{2, 1}, {3, 0}}};
  const Film film{.seconds = 3, .background = {0, 0, 1, 1}, .layers = {bar}};
  FilmPainter painter(film, {Image(10, 2, {255, 0, 0, 255})});
  constexpr Color32 kRed{255, 0, 0, 255}, kBlue{0, 0, 255, 255};
  struct Case {
    float time;
    int x, y;  // from the middle
    Color32 color;
  };
  for (const auto& [time, x, y, color] :
       {Case{0, -200, 0, kRed}, Case{0, 0, 0, kBlue}, Case{0.5f, -100, 0, kRed}, Case{1, 40, 0, kRed},
        Case{1, 0, 40, kBlue}, Case{2, 0, 40, kRed}, Case{2, 40, 0, kBlue}, Case{3, 0, 0, kBlue}}) {
    // Heights count upwards from the middle but the rows of a picture downwards, hence the minus.
    EXPECT_EQ(painter.paint(time).at(kFilmWidth / 2 + x, kFilmHeight / 2 - y), color) << time << " " << x << " " << y;
  }
}

TEST(FilmTest, APictureOfManyStepsMoves) {
  // Two steps a second, the second row, mirrored: yellow is left of green, then green of yellow.
  constexpr Color32 kRed{255, 0, 0, 255}, kYellow{255, 255, 0, 255}, kGreen{0, 255, 0, 255};
  // The sheet has two rows of two steps, each step 4 wide and 2 high. The upper row stays red, so
  // a wrong row would show at once. Mirroring swaps the halves of a step: the first is stored as
  // green and yellow and seen as yellow and green.
  Image sheet(8, 4, kRed);
  sheet.paste(Image(2, 2, kGreen), 0, 2);
  sheet.paste(Image(2, 2, kYellow), 2, 2);
  sheet.paste(Image(2, 2, kYellow), 4, 2);
  sheet.paste(Image(2, 2, kGreen), 6, 2);
  const FilmLayer figure{.picture = {}, .width = 100, .mirror = true, .steps = 2, .rows = 2, .row = 1, .rate = 2};
  const Film film{.background = {}, .layers = {figure}};
  FilmPainter painter(film, {sheet});
  // At two steps a second, 0.6 gives 1.2 and so the second step, while 1.1 gives 2.2 and starts
  // over with the first.
  for (const auto& [time, left, right] :
       {std::tuple(0.1f, kYellow, kGreen), {0.6f, kGreen, kYellow}, {1.1f, kYellow, kGreen}}) {
    const Image& picture = painter.paint(time);
    EXPECT_EQ(picture.at(kFilmWidth / 2 - 25, kFilmHeight / 2), left) << time;
    EXPECT_EQ(picture.at(kFilmWidth / 2 + 25, kFilmHeight / 2), right) << time;
  }
}

TEST(FilmTest, SoftMovementsAndCircles) {
  FilmLayer star;
  // Each key holds a time, an angle and a distance. At 90 degrees the star stands straight above
  // the centre, so y is the distance itself: a quarter of the way from 50 to 100 is 62.5.
  star.around = {{0, 90, 50}, {1, 90, 100}};
  EXPECT_NEAR(poseAt(star, 0.25f).at.y, 62.5f, 0.01f);
  star.soft = true;
  // The soft course 3t² - 2t³ gives 0.156 at a quarter of the time, and 50 + 50 * 0.156 is 57.8.
  EXPECT_NEAR(poseAt(star, 0.25f).at.y, 57.8f, 0.1f);
  EXPECT_NEAR(poseAt(star, 0.25f).at.x, 0, 0.01f);
  // After the last key its value stays.
  EXPECT_FLOAT_EQ(poseAt(star, 9).at.y, 100);
}

TEST(FilmTest, TheProjectsFilmsPlayWithTheirSound) {
  int count = 0;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(CLIENT_CONTENT)) {
    if (entry.path().extension() != ".ogv" && entry.path().extension() != ".mp4") continue;
    ++count;
    const auto clip = engine::readVideoClip(engine::readFile(entry.path().string()).value_or(""), "film");
    ASSERT_TRUE(clip && clip->sound) << entry.path();
    engine::VideoReader reader(clip->bytes);
    Image picture;
    int pictures = 0;
    // Each picture overwrites the one before, so the size checked below is that of the last.
    for (; reader.next(); ++pictures) reader.copyTo(picture);
    EXPECT_EQ(picture.width, kFilmWidth);
    EXPECT_EQ(picture.height, kFilmHeight);
    // The number of pictures divided by the rate is the film's length in seconds; the sound may
    // outlast it by a second at most.
    EXPECT_GE(static_cast<float>(pictures) / kFilmRate, clip->sound->length() - 1) << "the sound goes on without it";
  }
  // Without this, a folder that has no films would pass.
  EXPECT_GE(count, 1);
}

}  // namespace
}  // namespace content
