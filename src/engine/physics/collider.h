#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/math.h"
#include "engine/physics/physics.h"
#include "engine/physics/solid_mesh.h"
#include "engine/scene/component.h"

class btCollisionShape;

namespace engine {

class Description;
class RigidBody;
struct PlacedCollider;

// A shape that rays, overlaps and bodies meet; part of the nearest rigid body on its object or above.
class Collider : public Component {
 public:
  Collider();
  ~Collider() override;

  bool trigger = false;  // bodies pass through it
  float friction = 0.6f;
  float bounce = 0;

  Vec3 center() const { return center_; }
  void setCenter(Vec3 center);
  Bounds worldBounds() const;
  // Against this collider alone, whatever its layer.
  std::optional<RayHit> raycast(const Ray& ray, float length = kUnlimited) const;
  RigidBody* body() const;

  static void describe(Description& d);
  void onEnable() override;
  void onDisable() override;

 protected:
  void changeShape();

 private:
  friend class ColliderTree;
  friend class Solver;
  friend void addColliderTriangles(const Collider& collider, std::vector<Vec3>& corners);
  // None where there is nothing to hit.
  virtual std::unique_ptr<btCollisionShape> makeShape(Vec3 scale) const = 0;
  PlacedCollider* placed() const;

  Vec3 center_{0};
  PlacedCollider* placed_ = nullptr;  // the tree's, while active
};

class BoxCollider : public Collider {
 public:
  Vec3 size() const { return size_; }
  void setSize(Vec3 size);
  static void describe(Description& d);

 private:
  std::unique_ptr<btCollisionShape> makeShape(Vec3 scale) const override;
  Vec3 size_{1};
};

class SphereCollider : public Collider {
 public:
  float radius() const { return radius_; }
  void setRadius(float radius);
  static void describe(Description& d);

 private:
  std::unique_ptr<btCollisionShape> makeShape(Vec3 scale) const override;
  float radius_ = 0.5f;
};

class CapsuleCollider : public Collider {
 public:
  enum Axis { X, Y, Z };

  float radius() const { return radius_; }
  void setRadius(float radius);
  void setHeight(float height);
  void setAxis(Axis axis);
  static void describe(Description& d);

 private:
  std::unique_ptr<btCollisionShape> makeShape(Vec3 scale) const override;
  float radius_ = 0.5f;
  float height_ = 2;
  int axis_ = Y;
};

// Triangles that are hit from the side on which their corners run clockwise.
class MeshCollider : public Collider {
 public:
  void setMesh(std::vector<Vec3> positions, std::vector<std::uint32_t> triangles);
  void setMesh(std::shared_ptr<const SolidMesh> mesh);
  const std::shared_ptr<const SolidMesh>& mesh() const { return mesh_; }  // none where there is nothing to hit
  static void describe(Description& d);

 private:
  std::unique_ptr<btCollisionShape> makeShape(Vec3 scale) const override;
  std::shared_ptr<const SolidMesh> mesh_;
};

}  // namespace engine
