#include "engine/scene/description.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/figure.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/music.h"
#include "tools/content_maker/work_together.h"
#include "tools/content_maker/workshop.h"
#include "tools/sound_maker/note_player.h"
#include "tools/sound_maker/sound.h"
#include "tools/sound_maker/vorbis_writer.h"

namespace content {
namespace {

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

// A recording that lies in the folder "sounds" by the sound's own path takes the place of the notes.
std::string recorded(Workshop& workshop, const std::string& folder, const std::string& name,
                     const std::string& played) {
  const std::string file = "sounds/" + folder + "/" + name + ".ogg";
  if (!hasSource(workshop, file)) return played;
  const std::string bytes = workshop.read(file).value_or("");
  if (!bytes.starts_with("OggS")) workshop.fault(file, "this is no Ogg file");
  return bytes;
}

}  // namespace

void makeSounds(Workshop& workshop) {
  const std::vector<Instrument> instruments = readInstruments(workshop);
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
      if (sound.names.empty()) workshop.fault(place, "a sound without a name");
      jobs.push_back({&sheets[i], &sound, readParts(workshop, place, sound, instruments), {}});
    }
  }
  workTogether(jobs, [&](Job& job) {
    job.file = writeVorbis(playSound(*job.sound, job.parts, instruments), 1, kSoundRate, kSoundQuality);
  });
  for (const Job& job : jobs) {
    const SoundSheet& sheet = *job.sheet;
    for (const std::string& name : job.sound->names) {
      if (!sheet.folder.empty()) {
        workshop.writeBuiltIn(sheet.folder + "/" + name + ".ogg", recorded(workshop, sheet.folder, name, job.file));
      }
      if (!sheet.bundle.empty()) {
        workshop.writeToBundle(sheet.bundle, name + ".ogg", recorded(workshop, sheet.bundle, name, job.file));
      }
    }
  }
}

}  // namespace content
