#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/scene/scene_object.h"

namespace engine {

// A clip and where its tracks lead to in one model.
struct BoundClip {
  struct Value {
    Ref<SceneObject> object;
    Ref<Component> component;
    void* number = nullptr;  // the component's field; none for the object's activity
    const Curve* curve = nullptr;
  };

  std::shared_ptr<const Clip> clip;
  std::vector<int> bones;  // by the clip's bone tracks; -1 where the model lacks the bone
  std::vector<Value> values;
};

// Limits a clip to some bones of a model; empty it means all.
class BoneMask {
 public:
  void add(SceneObject& bone, bool withChildren = true);
  void remove(const SceneObject& bone);

 private:
  friend class Rig;
  struct Entry {
    Ref<SceneObject> bone;
    bool withChildren;
  };
  bool covers(const SceneObject& bone) const;

  std::vector<Entry> entries_;
  std::vector<bool> chosen_;  // by the rig's bones, filled as they become known
};

// The bones of one model, and the pose that is mixed from clips and then written to them.
class Rig {
 public:
  explicit Rig(SceneObject& object) : object_(&object) {}

  // Takes in the skeleton: the child "root" and all below it. From then on each write sets the position of
  // these bones anew, even where no clip moves them, so that offsets added to them last for one frame only.
  // Control bones ("cc_", "_twist") are left to those who place them.
  void takeSkeleton();
  // Forgets bones that are gone. What was bound before must be bound anew.
  void findAgain();

  BoundClip bind(std::shared_ptr<const Clip> clip);
  SceneObject* findBone(std::string_view path) const;

  // A pose is made of layers, each of clips by weight. Where a layer's weights add up to less than 1 the
  // layers below shine through; at the bottom lies the rest pose, or nothing.
  enum class Bottom { RestPose, Nothing };
  void beginPose(Bottom bottom);
  void beginLayer();
  void mix(const BoundClip& clip, float time, float weight, BoneMask& mask);
  void endLayer(float weight = 1);
  // Adds what the clip changes since its beginning to the pose so far.
  void add(const BoundClip& clip, float time, float weight, BoneMask& mask);
  void writeValues(const BoundClip& clip, float time);
  void writePose();  // then switches objects on and off, as the values say

  void resetPose();  // every bone that this rig has ever moved

 private:
  template <class T>
  struct Part {
    T value{};
    float weight = 0;
  };
  struct Pose {
    Part<Vec3> position;
    Part<Quat> rotation;
    Part<Vec3> scale;
  };
  struct Bone {
    Ref<SceneObject> object;
    Vec3 restPosition;
    Quat restRotation;
    Vec3 restScale;
    bool moved = false, turned = false, scaled = false;  // by a clip so far
    bool inSkeleton = false;
  };

  void takeBones(SceneObject& bone);
  int indexOf(SceneObject& bone);
  template <class Visit>
  void visitBones(const BoundClip& clip, BoneMask& mask, Visit visit);

  SceneObject* object_;
  std::vector<Bone> bones_;
  std::vector<Pose> pose_;
  std::vector<Pose> layer_;
  struct Switch {
    Ref<SceneObject> object;
    bool on;
  };
  std::vector<Switch> switches_;
};

}  // namespace engine
