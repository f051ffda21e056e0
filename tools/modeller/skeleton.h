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
  float thick = 0;                  // 0: moves no flesh of its own
  bool above = false;               // a soft one pulls at all that lies higher than itself
  engine::Vec3 forward{0, 0, 1};    // of the bone's own axes
  engine::Vec3 up{0, 1, 0};
  std::string part;  // of the body, for the flesh that it moves most
};

// The bones of a figure. Those of the left side are made from those of the right.
class Skeleton {
 public:
  explicit Skeleton(std::vector<Bone> bones);

  const std::vector<Bone>& bones() const { return bones_; }
  int find(std::string_view name) const;  // -1 where there is none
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
};

}  // namespace content
