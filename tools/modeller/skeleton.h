#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/mesh.h"
#include "engine/render/model.h"

namespace engine {
class Description;
}

namespace content {

// A bone as content writes it. It moves the flesh around the way from "from" (or "at", where it is hinged)
// to "to", "thick" to all sides.
struct Bone {
  static void describe(engine::Description& d);

  std::string name;
  std::string parent;
  engine::Vec3 at{0, 0, 0};  // in the figure's space, as all places here
  engine::Vec3 from{0, 0, 0}, to{0, 0, 0};
  float thick = 0;                // 0: moves no flesh of its own
  bool above = false;             // a soft one pulls at all that lies higher than itself
  engine::Vec3 forward{0, 0, 1};  // of the bone's own axes
  engine::Vec3 up{0, 1, 0};
  std::string part;  // of the body, for the flesh that it moves most
};

// Three bones whose last one is put somewhere while the others follow, as arms and legs do.
struct Limb {
  static void describe(engine::Description& d);

  std::string end;             // the last bone: a hand, a foot
  std::string with;            // the bone that its places go along with; none: they stay where they are
  engine::Vec3 rest{0, 0, 0};  // where it hangs by itself; none: as in the bones' own places
  engine::Vec3 bend{0, 0, 1};  // the way that the joint between points
  engine::Vec3 fold{0, 0, 0};  // the same in the bones' own places, where that differs
  bool level = false;          // it turns against the ground and not against the limb
};

// The bones of a figure. Those of the left side are made from those of the right.
class Skeleton {
 public:
  explicit Skeleton(std::vector<Bone> bones, std::vector<Limb> limbs = {});

  const std::vector<Bone>& bones() const { return bones_; }
  const std::vector<Limb>& limbs() const { return limbs_; }
  int find(std::string_view name) const;  // -1 where there is none
  std::string path(int bone) const;       // with all above it: "root/arm.r"
  engine::Mat4 place(int bone) const;     // in the figure's space

  // Who moves what, by how near the bones are. Soft ones only pull at what surrounds them.
  struct Pull {
    std::vector<std::string> bones;  // none: all that have flesh, but control bones
    std::vector<std::string> soft;
  };
  void addWeights(engine::MeshData& mesh, const Pull& pull) const;
  std::vector<engine::Mat4> bindPoses() const;

  // The bones as nodes below each other; answers the skin that lists them all.
  int addTo(engine::Model& model) const;

 private:
  std::vector<Bone> bones_;
  std::vector<Limb> limbs_;
};

inline bool isRight(std::string_view bone) { return bone.ends_with(".r"); }
inline bool isLeft(std::string_view bone) { return bone.ends_with(".l"); }
// The same bone on the other side; what lies in the middle is its own.
std::string otherSide(std::string bone);

}  // namespace content
