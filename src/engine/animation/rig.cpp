/*
 * Mixes clips into one pose per bone and writes it to the scene objects. bind() turns a clip's
 * paths into indices into bones_ and pointers to fields. A frame then runs through beginPose(),
 * beginLayer(), mix() and endLayer() for a layer, add() for changes on top, and writePose();
 * writeValues() sets numbers at once but leaves switches to writePose(). pose_ and layer_ run
 * parallel to bones_ and get their size in the begin calls, so a clip has to be bound before
 * these. A part with weight 0 is one that nothing has touched.
 */
#include "engine/animation/rig.h"

#include <algorithm>
#include <utility>

#include "engine/core/log.h"
#include "engine/scene/class_info.h"
#include "engine/scene/description.h"

namespace engine {
namespace {

bool isControlBone(const std::string& name) {
  return name.find("cc_") != std::string::npos || name.find("_twist") != std::string::npos;
}

void gather(Vec3& sum, const Vec3& value, float weight) { sum += value * weight; }
// Opposite signs mean the same rotation but would cancel out in a sum, so each value is added on
// the side where the sum already lies.
void gather(Quat& sum, const Quat& value, float weight) {
  sum += value * (glm::dot(sum, value) < 0 ? -weight : weight);  // a rotation has two signs
}

Vec3 average(const Vec3& sum, float weight) { return sum / weight; }
// Normalizing takes the total weight out again, so it needn't be passed on.
Quat average(const Quat& sum, float) { return glm::normalize(sum); }

Vec3 between(const Vec3& from, const Vec3& to, float share) { return lerp(from, to, share); }
Quat between(const Quat& from, const Quat& to, float share) { return nlerp(from, to, share); }

template <class Part, class T>
void mixPart(Part& part, const Track<T>& track, float time, float weight) {
  if (track.empty()) return;
  // The sum must begin with zero in each component; an identity rotation left in it would pull at
  // the average.
  if (part.weight == 0) part.value = T{} * 0.0f;
  gather(part.value, track.sample(time), weight);
  part.weight += weight;
}

template <class Part>
void coverPart(Part& below, const Part& above, float weight) {
  // Clips of 0.25 and 0.5 add up to 0.75, and with a layer weight of 0.5 they cover 0.375 of what
  // lies below. Sums above 1 count as 1.
  const float cover = std::min(above.weight, 1.0f) * weight;
  if (cover <= 0) return;
  const auto value = average(above.value, above.weight);
  // With nothing below to blend with, the layer's value is taken whole, however small its cover.
  below.value = below.weight > 0 && cover < 1 ? between(below.value, value, cover) : value;
  below.weight = 1;
}

}  // namespace

// --- the mask ---

void BoneMask::add(SceneObject& bone, bool withChildren) {
  entries_.push_back({&bone, withChildren});
  // The answers kept per bone belong to the old entries; visitBones() works them out anew.
  chosen_.clear();
}

void BoneMask::remove(const SceneObject& bone) {
  std::erase_if(entries_, [&bone](const Entry& entry) { return entry.bone == &bone; });
  chosen_.clear();
}

bool BoneMask::covers(const SceneObject& bone) const {
  return std::any_of(entries_.begin(), entries_.end(), [&bone](const Entry& entry) {
    // An entry whose bone is gone covers nothing but stays in the list, so the mask doesn't turn
    // into an empty one that means all.
    return entry.bone && (entry.withChildren ? bone.isBelow(*entry.bone) : entry.bone == &bone);
  });
}

// --- bones ---

void Rig::takeSkeleton() {
  if (SceneObject* root = object_->find("root")) takeBones(*root);
}

void Rig::takeBones(SceneObject& bone) {
  bones_[static_cast<std::size_t>(indexOf(bone))].inSkeleton = !isControlBone(bone.name());
  for (const auto& child : bone.children()) takeBones(*child);
}

int Rig::indexOf(SceneObject& object) {
  for (std::size_t i = 0; i < bones_.size(); ++i) {
    if (bones_[i].object == &object) return static_cast<int>(i);
  }
  // The pose at first sight becomes the rest pose, so an object should be met before anything
  // moves it.
  bones_.push_back({&object, object.localPosition(), object.localRotation(), object.localScale()});
  return static_cast<int>(bones_.size()) - 1;
}

void Rig::findAgain() {
  // Later bones move down into the gaps, which shifts the indices that bound clips hold.
  std::erase_if(bones_, [](const Bone& bone) { return !bone.object; });
}

SceneObject* Rig::findBone(std::string_view path) const { return path.empty() ? object_ : object_->find(path); }

BoundClip Rig::bind(std::shared_ptr<const Clip> clip) {
  BoundClip bound{std::move(clip), {}, {}};
  if (!bound.clip) return bound;
  for (const BoneTracks& tracks : bound.clip->bones) {
    SceneObject* object = findBone(tracks.bone);
    // A missing bone still takes a place, because visitBones() walks these indices side by side
    // with the clip's tracks.
    bound.bones.push_back(object ? indexOf(*object) : -1);
    if (!object) continue;
    // Taken only after indexOf(), which may grow bones_ and move its elements.
    Bone& bone = bones_[static_cast<std::size_t>(bound.bones.back())];
    // These flags add up over all bound clips and tell beginPose() which parts to bring back to
    // rest.
    bone.moved |= !tracks.position.empty();
    bone.turned |= !tracks.rotation.empty();
    bone.scaled |= !tracks.scale.empty();
  }
  for (const ValueTrack& track : bound.clip->values) {
    SceneObject* object = findBone(track.object);
    if (!object) continue;
    // The pointer into the clip stays good as long as the bound clip shares ownership of it.
    BoundClip::Value value{object, nullptr, nullptr, &track.curve};
    if (!track.component.empty()) {
      const ClassInfo* info = findClass(track.component);
      Component* component = info ? object->get(*info) : nullptr;
      const Field* field = component ? info->description->findField(track.field) : nullptr;
      // writeValues() writes through a float pointer without looking again, so kind and size must
      // both fit here.
      if (!field || field->type->kind != ValueKind::Float || field->type->size != sizeof(float)) {
        logWarning("Clip \"" + bound.clip->name + "\": no number " + track.component + "." + track.field + " at " +
                   object->path());
        continue;
      }
      value.component = component;
      value.number = field->in(component);
    }
    bound.values.push_back(value);
  }
  return bound;
}

// --- the pose ---

void Rig::beginPose(Bottom bottom) {
  pose_.assign(bones_.size(), {});
  if (bottom == Bottom::Nothing) return;
  for (std::size_t i = 0; i < bones_.size(); ++i) {
    const Bone& bone = bones_[i];
    if (bone.moved || bone.inSkeleton) pose_[i].position = {bone.restPosition, 1};
    if (bone.turned) pose_[i].rotation = {bone.restRotation, 1};
    if (bone.scaled) pose_[i].scale = {bone.restScale, 1};
  }
}

void Rig::beginLayer() { layer_.assign(bones_.size(), {}); }

template <class Visit>
void Rig::visitBones(const BoundClip& clip, BoneMask& mask, Visit visit) {
  if (!clip.clip) return;
  const bool all = mask.entries_.empty();
  // Goes on where the mask left off: with 40 answers kept and 42 bones known, just the last two
  // are asked about.
  for (std::size_t i = mask.chosen_.size(); !all && i < bones_.size(); ++i) {
    mask.chosen_.push_back(bones_[i].object && mask.covers(*bones_[i].object));
  }
  for (std::size_t i = 0; i < clip.bones.size(); ++i) {
    if (clip.bones[i] < 0) continue;
    const auto bone = static_cast<std::size_t>(clip.bones[i]);
    if (all || mask.chosen_[bone]) visit(bone, clip.clip->bones[i]);
  }
}

void Rig::mix(const BoundClip& clip, float time, float weight, BoneMask& mask) {
  if (weight <= 0) return;
  visitBones(clip, mask, [&](std::size_t bone, const BoneTracks& tracks) {
    mixPart(layer_[bone].position, tracks.position, time, weight);
    mixPart(layer_[bone].rotation, tracks.rotation, time, weight);
    mixPart(layer_[bone].scale, tracks.scale, time, weight);
  });
}

void Rig::add(const BoundClip& clip, float time, float weight, BoneMask& mask) {
  visitBones(clip, mask, [&](std::size_t bone, const BoneTracks& tracks) {
    Pose& pose = pose_[bone];
    // A change needs something to add to; where neither the rest pose nor a layer gave a value,
    // the bone is left alone.
    if (!tracks.position.empty() && pose.position.weight > 0) {
      // A track that began at 1 and is now at 1.5 adds 0.25 at weight 0.5.
      pose.position.value += (tracks.position.sample(time) - tracks.position.values.front()) * weight;
    }
    if (!tracks.rotation.empty() && pose.rotation.weight > 0) {
      // The turn since the first key, in the bone's own axes, hence multiplied from the right. The
      // conjugate is the inverse for rotations of unit length.
      const Quat change = glm::conjugate(tracks.rotation.values.front()) * tracks.rotation.sample(time);
      pose.rotation.value = pose.rotation.value * nlerp(kNoRotation, change, weight);
    }
  });
}

void Rig::endLayer(float weight) {
  for (std::size_t i = 0; i < layer_.size(); ++i) {
    coverPart(pose_[i].position, layer_[i].position, weight);
    coverPart(pose_[i].rotation, layer_[i].rotation, weight);
    coverPart(pose_[i].scale, layer_[i].scale, weight);
  }
}

void Rig::writePose() {
  for (std::size_t i = 0; i < pose_.size(); ++i) {
    const Pose& pose = pose_[i];
    SceneObject* object = bones_[i].object.get();
    // Parts without weight keep what the object has now; a bone without any isn't written at all.
    if (!object || pose.position.weight + pose.rotation.weight + pose.scale.weight == 0) continue;
    object->setLocalPose(pose.position.weight > 0 ? pose.position.value : object->localPosition(),
                         pose.rotation.weight > 0 ? pose.rotation.value : object->localRotation(),
                         pose.scale.weight > 0 ? pose.scale.value : object->localScale());
  }
  // The list is emptied before the first switch, so whatever setActive() sets off can queue new
  // ones without disturbing this loop.
  for (const Switch& change : std::exchange(switches_, {})) {
    if (change.object) change.object->setActive(change.on);
  }
}

void Rig::writeValues(const BoundClip& clip, float time) {
  for (const BoundClip::Value& value : clip.values) {
    const float number = value.curve->evaluate(time);
    // A number whose component is gone matches neither branch and is dropped, rather than taken
    // for a switch.
    if (value.number && value.component) {
      *static_cast<float*>(value.number) = number;
    } else if (!value.number && value.object) {
      switches_.push_back({value.object, number > 0.5f});
    }
  }
}

void Rig::resetPose() {
  // The flags from bind() choose the parts, so this also works when no clip plays any more.
  beginPose(Bottom::RestPose);
  writePose();
}

}  // namespace engine
