#include <algorithm>
#include <atomic>
#include <thread>

#include "engine/scene/description.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/workshop.h"
#include "tools/sound_maker/note_player.h"
#include "tools/sound_maker/sound.h"
#include "tools/sound_maker/vorbis_writer.h"

namespace content {
namespace {

constexpr float kQuality = 0.1f;
constexpr const char* kInstrumentFile = "sounds/instruments.json";

struct InstrumentList {
  static void describe(engine::Description& d) { d.field("instruments", &InstrumentList::instruments); }
  std::vector<Instrument> instruments;
};

// The sounds of one folder of the client, or of one bundle.
struct SoundSheet {
  static void describe(engine::Description& d) {
    d.field("folder", &SoundSheet::folder).field("bundle", &SoundSheet::bundle).field("sounds", &SoundSheet::sounds);
  }
  std::string folder, bundle;
  std::vector<Sound> sounds;
};

struct Job {
  const SoundSheet* sheet = nullptr;
  const Sound* sound = nullptr;
  std::vector<Part> parts;
  std::string file;  // once it is made
};

void makeAll(std::vector<Job>& jobs, const std::vector<Instrument>& instruments) {
  std::atomic<std::size_t> next = 0;
  const auto work = [&] {
    for (std::size_t i = next++; i < jobs.size(); i = next++) {
      jobs[i].file = writeVorbis(playSound(*jobs[i].sound, jobs[i].parts, instruments), 1, kSoundRate, kQuality);
    }
  };
  std::vector<std::jthread> workers;
  for (unsigned i = 0; i < std::max(std::thread::hardware_concurrency(), 1u); ++i) workers.emplace_back(work);
}

std::vector<Part> readParts(Workshop& workshop, const std::string& place, const Sound& sound,
                            const std::vector<Instrument>& instruments) {
  std::vector<Part> parts;
  for (const std::string& text : sound.play) {
    const Part& part = parts.emplace_back(readPart(text));
    if (!part.fault.empty()) workshop.fault(place, part.fault);
    const auto isPlayed = [&](const Instrument& one) { return one.name == part.instrument; };
    if (std::none_of(instruments.begin(), instruments.end(), isPlayed)) {
      workshop.fault(place, "there is no instrument \"" + part.instrument + "\"");
    }
    if (sound.loop && part.length != parts[0].length) workshop.fault(place, "the parts of a loop differ in length");
  }
  if (parts.empty() || sound.names.empty()) workshop.fault(place, "a sound without name or notes");
  return parts;
}

}  // namespace

void makeSounds(Workshop& workshop) {
  const auto instruments = readRecord<InstrumentList>(workshop, kInstrumentFile).instruments;
  std::vector<SoundSheet> sheets;
  std::vector<std::string> files;
  for (const std::string& file : workshop.list("sounds", "*.json")) {
    if ("sounds/" + file == kInstrumentFile) continue;
    files.push_back("sounds/" + file);
    sheets.push_back(readRecord<SoundSheet>(workshop, files.back()));
  }
  std::vector<Job> jobs;
  for (std::size_t i = 0; i < sheets.size(); ++i) {
    for (const Sound& sound : sheets[i].sounds) {
      const std::string place = files[i] + " " + (sound.names.empty() ? "" : sound.names[0]);
      jobs.push_back({&sheets[i], &sound, readParts(workshop, place, sound, instruments), {}});
    }
  }
  makeAll(jobs, instruments);
  for (const Job& job : jobs) {
    for (const std::string& name : job.sound->names) {
      if (!job.sheet->folder.empty()) workshop.writeBuiltIn(job.sheet->folder + "/" + name + ".ogg", job.file);
      if (!job.sheet->bundle.empty()) workshop.writeToBundle(job.sheet->bundle, name + ".ogg", job.file);
    }
  }
}

}  // namespace content
