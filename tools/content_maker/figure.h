#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/image.h"
#include "tools/modeller/shape.h"
#include "tools/modeller/skeleton.h"

namespace engine {
struct Clip;
}

namespace content {

class Workshop;

// What all figures have, as content writes it: bones, and the shapes that their bodies and clothes refer to.
struct FigureSource {
  struct NamedShape {
    static void describe(engine::Description& d);
    std::string name;
    std::vector<ShapeStep> steps;
  };
  static void describe(engine::Description& d);

  float size = 1;
  std::string bundle;     // for its bodies and movements
  std::string materials;  // the bundle for their colours
  std::vector<NamedShape> shapes;
  std::vector<Bone> bones;
  std::vector<Limb> limbs;
};

// One folder below "figures", with the bones ready to be dressed and moved.
class Figure {
 public:
  Figure(Workshop& workshop, std::string name, const FigureSource& source);

  const std::string& name() const { return name_; }
  std::string folder() const { return "figures/" + name_; }
  float size() const { return size_; }
  const Skeleton& skeleton() const { return skeleton_; }
  std::shared_ptr<const Shape> shape(const std::string& name) const;  // none where there is none
  FindShape finder() const;

  // From a file as movements.json and those in a folder of that name, or from an artist's .glb.
  std::vector<std::shared_ptr<const engine::Clip>> readClips(Workshop& workshop, const std::string& file) const;
  // The states that show these clips, from animator.json; empty where the figure has none.
  std::string readAnimator(Workshop& workshop, const std::vector<std::shared_ptr<const engine::Clip>>& clips) const;

 private:
  std::string name_;
  float size_;
  Skeleton skeleton_;
  std::map<std::string, std::shared_ptr<const Shape>> shapes_;
};

bool hasSource(const Workshop& workshop, const std::string& path);
// The things of a folder by name, be they text or an artist's model.
std::vector<std::string> thingsIn(const Workshop& workshop, const std::string& folder);
// A .png of this name, which takes the place of what is painted from text; empty where there is none.
engine::Image artistsPicture(Workshop& workshop, const std::string& file);

}  // namespace content
