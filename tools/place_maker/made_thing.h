#pragma once

#include <array>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/graphics/mesh.h"
#include "tools/place_maker/thing.h"

namespace content {

// One part as triangles, before its colours are known.
struct MadePart {
  engine::MeshData mesh;
  std::string color, top;
  bool glow = false;
  float light = 0;
  bool wall = false;
};

using Corners = std::vector<engine::Vec3>;        // three a triangle
using Solids = std::array<Corners, kSolidKinds>;  // by what they are

// A thing as it can be set anywhere.
struct MadeThing {
  std::vector<MadePart> parts;
  Solids solids;
  Names colors;
  bool detail = false;

  float radius() const;  // that it takes up on the ground
};

// All things by name. Each is made when it is first asked for.
class ThingShelf {
 public:
  using Fault = std::function<void(const std::string& thing, const std::string& what)>;
  ThingShelf(std::map<std::string, Thing> things, Fault fault) : things_(std::move(things)), fault_(std::move(fault)) {}

  const MadeThing* find(const std::string& name);  // none for an unknown one

 private:
  MadeThing make(const std::string& name, const Thing& thing);
  void addPart(MadeThing& to, const std::string& name, const Thing& thing, const Part& part);

  std::map<std::string, Thing> things_;
  std::map<std::string, MadeThing> made_;
  std::vector<std::string> beingMade_;
  Fault fault_;
};

// Moves a shape; its triangles stay visible when the matrix mirrors it.
void move(engine::MeshData& mesh, const engine::Mat4& matrix);
void addCorners(Corners& to, const Corners& from, const engine::Mat4& matrix);

}  // namespace content
