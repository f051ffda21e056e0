/*
 * Makes the game's sounds from sheets of notes. A sheet's parts are read first, then its sounds
 * are played and encoded as separate jobs, and at last the results are written under each of their
 * names to the client's folder, a bundle or both. A recording replaces the made sound at the
 * moment of writing.
 */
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
  // Points into the sheet, which must outlive the jobs.
  const Sound* sound = nullptr;
  std::vector<Part> parts;
  std::string file;  // once it is made
};

// A recording that lies in the folder "sounds" by the sound's own path takes the place of the notes.
std::string recorded(Workshop& workshop, const std::string& folder, const std::string& name,
                     const std::string& played) {
  const std::string file = "sounds/" + folder + "/" + name + ".ogg";
  // Without a recording, the made sound is used. One that isn't Ogg is reported but still
  // returned.
  if (!hasSource(workshop, file)) return played;
  const std::string bytes = workshop.read(file).value_or("");
  if (!bytes.starts_with("OggS")) workshop.fault(file, "this is no Ogg file");
  return bytes;
}

void makeSheet(Workshop& workshop, const std::string& file) {
  const std::vector<Instrument> instruments = readInstruments(workshop);
  const auto sheet = readRecord<SoundSheet>(workshop, file);
  std::vector<Job> jobs;
  for (const Sound& sound : sheet.sounds) {
    // A sound may have no names, so the first is taken only if it is there. Such a sound is
    // reported and later written nowhere.
    const std::string place = file + " " + (sound.names.empty() ? "" : sound.names[0]);
    if (sound.names.empty()) workshop.fault(place, "a sound without a name");
    jobs.push_back({&sound, readParts(workshop, place, sound, instruments), {}});
  }
  // A job changes nothing but its own file and leaves the workshop alone. The list is complete by
  // now, so the references to its jobs hold.
  workTogether(jobs, [&](Job& job) {
    job.file = writeVorbis(playSound(*job.sound, job.parts, instruments), 1, kSoundRate, kSoundQuality);
  });
  for (const Job& job : jobs) {
    for (const std::string& name : job.sound->names) {
      // Folder and bundle each look for their own recording, so one name may sound different in
      // the two.
      if (!sheet.folder.empty()) {
        workshop.writeBuiltIn(sheet.folder + "/" + name + ".ogg", recorded(workshop, sheet.folder, name, job.file));
      }
      if (!sheet.bundle.empty()) {
        workshop.writeToBundle(sheet.bundle, name + ".ogg", recorded(workshop, sheet.bundle, name, job.file));
      }
    }
  }
}

}  // namespace

void makeSounds(Workshop& workshop) {
  for (const std::string& name : workshop.list("sounds", "*.json")) {
    const std::string file = "sounds/" + name;
    // The instruments lie in the same folder but are no sheet.
    if (file != kInstrumentFile) workshop.renew(file, [&] { makeSheet(workshop, file); });
  }
}

}  // namespace content
