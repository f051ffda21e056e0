/*
 * Paints films frame by frame from described layers, adds sound where there is some, and writes
 * them to the places their sheets name. One sheet may stand for several films, which readFilms()
 * spreads out. makeJob() then loads all that a film needs and reports faults, so that writeFilm()
 * can do without the workshop. Hence reading comes before workTogether() and writing after it.
 */
#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/text.h"
#include "engine/graphics/image.h"
#include "engine/scene/description.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/drawing.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/music.h"
#include "tools/content_maker/work_together.h"
#include "tools/content_maker/workshop.h"
#include "tools/film_maker/film.h"
#include "tools/film_maker/film_file.h"
#include "tools/film_maker/film_painter.h"
#include "tools/film_maker/theora_writer.h"
#include "tools/sound_maker/note_player.h"
#include "tools/sound_maker/vorbis_writer.h"

namespace content {
namespace {

constexpr float kLongest = 60;  // seconds

// One film, for a folder of the client, for a bundle, or for the content server, from which devices play it.
struct FilmSheet : Film {
  static void describe(engine::Description& d) {
    Film::describe(d);
    d.field("folder", &FilmSheet::folder).field("bundle", &FilmSheet::bundle).field("name", &FilmSheet::name);
    d.field("published", &FilmSheet::published).field("sound", &FilmSheet::sound).field("each", &FilmSheet::each);
  }
  // A film may have several of the first three places at once and is written to each that isn't
  // empty.
  std::string folder, bundle, published, name;
  Sound sound;
  std::vector<std::string> each;  // a film for each of these: "{each}" and "{number}" in names and pictures
};

// Filled and unpacked by position, so the order of the members matters. There is one picture for
// each layer, in the same order.
struct Job {
  FilmSheet film;
  std::vector<engine::Image> pictures;
  std::vector<Part> parts;
  std::string file;  // once it is made
};

// As large as the layer ever gets, within reason: what is wider than the screen is soft or far away.
engine::Image readPicture(Workshop& workshop, const FilmLayer& layer) {
  float largest = 0;
  // The y of a key is the size. A width of 400 with a largest size of 1.5 asks for 600 pixels;
  // without keys the result is 0, which the clamp raises to 1.
  for (const engine::Vec2& key : layer.size) largest = std::max(largest, key.y);
  const DrawingSize size{.width = std::clamp(static_cast<int>(layer.width * largest), 1, 2 * kFilmWidth)};
  const std::string folder = layer.picture.starts_with("films/") ? "" : "pictures/";
  return engine::decodeImage(pngOf(workshop, folder + layer.picture, size)).image;
}

std::vector<FilmSheet> readFilms(Workshop& workshop, const std::string& place) {
  const auto film = readRecord<FilmSheet>(workshop, place);
  if (film.each.empty()) return {film};
  std::vector<FilmSheet> films(film.each.size(), film);
  for (std::size_t i = 0; i < films.size(); ++i) {
    // Numbers start at 1: "film_{number}" with two entries gives film_1 and film_2. Since "{each}"
    // is replaced first, an entry may itself contain "{number}". Places and sound stay the same
    // for all.
    const auto fill = [&](std::string& text) {
      text = engine::replaceAll(engine::replaceAll(text, "{each}", film.each[i]), "{number}", std::to_string(i + 1));
    };
    fill(films[i].name);
    for (FilmLayer& layer : films[i].layers) fill(layer.picture);
  }
  return films;
}

Job makeJob(Workshop& workshop, const std::string& place, FilmSheet sheet, const std::vector<Instrument>& instruments) {
  Job job{std::move(sheet), {}, {}, {}};
  const FilmSheet& film = job.film;
  const bool lost = film.folder.empty() && film.bundle.empty() && film.published.empty();
  // Checks go on after a fault, so that one run reports all of them; makeSheet() drops the film
  // afterwards.
  if (film.name.empty() || lost) workshop.fault(place, "it has no place");
  if (film.seconds <= 0 || film.seconds > kLongest) workshop.fault(place, "it is too short or too long");
  for (const FilmLayer& layer : film.layers) {
    if (layer.steps < 1 || layer.rows < 1) workshop.fault(place, layer.picture + " has no steps");
    job.pictures.push_back(readPicture(workshop, layer));
  }
  // A film without sound keeps an empty list, by which writeFilm() knows it is silent.
  if (!film.sound.play.empty()) job.parts = readParts(workshop, place, film.sound, instruments);
  return job;
}

std::string writeFilm(const Job& job, const std::vector<Instrument>& instruments) {
  FilmPainter painter(job.film, job.pictures);
  TheoraWriter writer({.width = kFilmWidth, .height = kFilmHeight, .rate = kFilmRate});
  // A last fraction of a frame is cut off: at a rate of 30, 2.05 seconds give 61 frames. Frame i
  // shows the moment i / rate, so the first is at 0.
  const int count = static_cast<int>(job.film.seconds * kFilmRate);
  for (int i = 0; i < count; ++i) writer.add(painter.paint(static_cast<float>(i) / kFilmRate));
  const std::string pictures = writer.finish();
  if (job.parts.empty()) return pictures;
  const std::string sound =
      writeVorbis(playSound(job.film.sound, job.parts, instruments), 1, kSoundRate, kSoundQuality);
  return joinFilm(pictures, kFilmRate, sound, kSoundRate);
}

void makeSheet(Workshop& workshop, const std::string& file) {
  const std::vector<Instrument> instruments = readInstruments(workshop);
  std::vector<Job> jobs;
  for (FilmSheet& film : readFilms(workshop, file)) {
    // More faults after makeJob() than before mean that this film is to blame. The count tells
    // this because jobs are made one after another.
    const std::size_t faults = workshop.faults().size();
    Job job = makeJob(workshop, file, std::move(film), instruments);
    if (workshop.faults().size() == faults) jobs.push_back(std::move(job));
  }
  // Each task changes only its own job and just reads the instruments.
  workTogether(jobs, [&](Job& job) { job.file = writeFilm(job, instruments); });
  for (const auto& [film, pictures, parts, file] : jobs) {
    if (!film.folder.empty()) workshop.writeBuiltIn(film.folder + "/" + film.name + ".ogv", file);
    if (!film.bundle.empty()) workshop.writeToBundle(film.bundle, film.name + ".ogv", file);
    // Devices ask for this ending, whatever is inside.
    if (!film.published.empty()) workshop.writePublished(film.published + "/" + film.name + ".mp4", file);
  }
}

}  // namespace

void makeFilms(Workshop& workshop) {
  for (const std::string& name : workshop.list("films", "*.json")) {
    workshop.renew("films/" + name, [&] { makeSheet(workshop, "films/" + name); });
  }
}

}  // namespace content
