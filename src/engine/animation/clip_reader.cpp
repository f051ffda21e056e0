/*
 * Turns JSON text into a clip set, one clip for each member of the root object. For each, readClip
 * first fills the described fields, then adds the bone keys through readTracks and hands the
 * result to finishClip. Trouble inside a clip is reported through its context and the reading goes
 * on; only unreadable text or a root that is no object gives null.
 */
#include "engine/animation/clip_reader.h"

#include <string>

#include "engine/animation/clip.h"
#include "engine/core/log.h"
#include "engine/scene/description.h"

namespace engine {
namespace {

// The pointer is never read; its type alone picks the overload, so that readTracks can serve
// vectors and rotations.
Vec3 toValue(Vec3 numbers, const Vec3*) { return numbers; }
Quat toValue(Vec3 numbers, const Quat*) { return fromEuler(numbers); }

// The reference holds only until the next bone is added, so readTracks asks anew for each one. A
// bone named under both "move" and "turn" shares one entry.
BoneTracks& tracksOf(Clip& clip, std::string_view bone) {
  for (BoneTracks& tracks : clip.bones) {
    if (tracks.bone == bone) return tracks;
  }
  clip.bones.push_back({});
  clip.bones.back().bone = bone;
  return clip.bones.back();
}

template <class T>
void readTracks(Clip& clip, Json json, Track<T> BoneTracks::*kind, Joining joining, const BindContext& context) {
  for (std::size_t i = 0; i < json.size(); ++i) {
    Track<T>& track = tracksOf(clip, json.key(i)).*kind;
    track.joining = joining;
    std::vector<Vec4> keys;
    ValueTraits<std::vector<Vec4>>::read(keys, json.member(i), context);
    for (const Vec4& key : keys) {
      // Written as a negation so that a NaN time is refused like an equal or earlier one. Times 0,
      // 0.5, 0.5, 1 keep the first two keys; the rest of the bone's list is dropped.
      if (!track.times.empty() && !(key.x > track.times.back())) {
        context.problem("the keys of bone \"" + std::string(json.key(i)) + "\" aren't in order of time");
        break;
      }
      track.times.push_back(key.x);
      track.values.push_back(toValue({key.y, key.z, key.w}, static_cast<const T*>(nullptr)));
    }
  }
}

std::shared_ptr<const Clip> readClip(std::string_view name, Json json, const BindContext& context) {
  Clip clip;
  clip.name = name;
  ValueTraits<Clip>::read(clip, json, context);
  Joining joining = Joining::Linear;
  if (json["join"].exists()) ValueTraits<Joining>::read(joining, json["join"], context);
  readTracks(clip, json["move"], &BoneTracks::position, joining, context);
  readTracks(clip, json["turn"], &BoneTracks::rotation, joining, context);
  readTracks(clip, json["size"], &BoneTracks::scale, joining, context);
  // Needs the tracks and the wrap mode in place, as smooth tangents at the ends depend on whether
  // the clip loops.
  finishClip(clip);
  return std::make_shared<const Clip>(std::move(clip));
}

}  // namespace

std::shared_ptr<const ClipSet> readClips(std::string_view text, std::string_view name) {
  JsonDocument document;
  const bool readable = document.parse(text);
  if (!readable || !document.root().isObject()) {
    logWarning("Clips \"" + std::string(name) + "\": " + (readable ? "an object is expected" : document.error()));
    return nullptr;
  }
  auto set = std::make_shared<ClipSet>();
  set->name = name;
  const Json clips = document.root();
  for (std::size_t i = 0; i < clips.size(); ++i) {
    set->clips.push_back(
        readClip(clips.key(i), clips.member(i), {nullptr, set->name + "." + std::string(clips.key(i))}));
  }
  return set;
}

}  // namespace engine
