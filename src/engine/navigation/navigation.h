#pragma once

#include <memory>
#include <optional>

#include "engine/core/active_list.h"
#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "engine/navigation/nav_mesh.h"
#include "engine/scene/component.h"
#include "engine/scene/shared_asset.h"

namespace engine {

class Description;
class NavLink;

// The way through one world: its mesh and the links that are switched on.
class Navigation {
 public:
  explicit Navigation(World&) {}
  static Navigation& of(World& world);  // made when first asked for

  const std::shared_ptr<const NavMesh>& mesh() const { return mesh_; }
  void setMesh(std::shared_ptr<const NavMesh> mesh) { mesh_ = std::move(mesh); }

  // Without a mesh every path is invalid and no point is near.
  NavPath findPath(Vec3 from, Vec3 to) const;
  std::optional<Vec3> nearest(Vec3 point, float radius) const;

 private:
  friend class NavLink;
  std::shared_ptr<const NavMesh> mesh_;
  ActiveList<const NavLink> links_;
};

// Brings the scene's mesh along.
class NavSurface : public Component {
 public:
  std::shared_ptr<const NavMesh> mesh;
  static void describe(Description& d);
  void onEnable() override;
  void onDisable() override;
};

// A way between two points that the mesh doesn't join, open while the object is active: a door.
class NavLink : public Component {
 public:
  Ref<SceneObject> start;  // none: this object
  Ref<SceneObject> end;
  bool bothWays = true;

  static void describe(Description& d);
  void onEnable() override;
  void onDisable() override;
};

}  // namespace engine
