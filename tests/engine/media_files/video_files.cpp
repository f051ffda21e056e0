/*
 * Makes small films for tests: plain gray pictures go through TheoraWriter, and joinFilm puts a
 * finished video and a sound into one file.
 */
#include "tests/engine/media_files/video_files.h"

#include "tools/film_maker/film_file.h"
#include "tools/film_maker/theora_writer.h"

namespace {

// Shared by both functions, so joinedFile fits only videos of this rate.
constexpr int kRate = 10;

}  // namespace

std::string theoraFile(const std::vector<int>& brightness) {
  content::TheoraWriter film({.width = 32, .height = 16, .rate = kRate});
  for (const int light : brightness) {
    const auto gray = static_cast<std::uint8_t>(light);
    film.add(engine::Image(32, 16, {gray, gray, gray, 255}));
  }
  return film.finish();
}

std::string joinedFile(const std::string& video, const std::string& sound, int soundRate) {
  return content::joinFilm(video, kRate, sound, soundRate);
}
