#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/assets.h"
#include "engine/render/visual.h"

namespace engine {

class Description;
class Material;

enum class RendererKind { Mesh, Skinned, Sprite, Line, Trail, Particles };

// A visual with materials, one a slot. Shared materials belong to everyone who uses them; the first
// access to material() makes copies that belong to this renderer.
class Renderer : public Visual {
 public:
  static void describe(Description& d);
  virtual RendererKind kind() const = 0;

  int materialCount() const { return static_cast<int>(slots_.size()); }
  std::shared_ptr<Material> sharedMaterial(int slot = 0) const;  // none outside the slots
  const std::vector<std::shared_ptr<Material>>& sharedMaterials() const { return slots_; }
  void setSharedMaterials(std::vector<std::shared_ptr<Material>> materials);
  void setSharedMaterial(std::shared_ptr<Material> material) { setSharedMaterials({std::move(material)}); }

  // None where the slot has no material.
  std::shared_ptr<Material> material(int slot = 0);
  std::vector<std::shared_ptr<Material>> materials();
  // From now on these belong to this renderer.
  void setMaterials(std::vector<std::shared_ptr<Material>> materials);
  void addMaterial(std::shared_ptr<Material> material);

  // Layers and orders decide what see-through things cover.
  int sortingLayer() const { return sortingLayer_; }
  void setSortingLayer(int layer) { sortingLayer_ = layer; }
  int sortingOrder() const { return sortingOrder_; }
  void setSortingOrder(int order) { sortingOrder_ = order; }

  bool castsShadow() const { return castsShadow_; }
  void setCastsShadow(bool on) { castsShadow_ = on; }

 private:
  void makeOwn(std::size_t slot);

  std::vector<std::shared_ptr<Material>> slots_;
  std::vector<char> own_;  // by slot
  int sortingLayer_ = 0;
  int sortingOrder_ = 0;
  bool castsShadow_ = true;
};

}  // namespace engine
