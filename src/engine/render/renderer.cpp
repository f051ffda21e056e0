/*
 * Keeps a renderer's materials by slot and tells shared ones from its own. slots_ holds the
 * materials and own_ a flag for each; material() and materials() go through makeOwn(), which
 * replaces a shared material by a copy, while setMaterials() and addMaterial() mark what they are
 * given as own at once.
 */
#include "engine/render/renderer.h"

#include <algorithm>

#include "engine/graphics/material.h"
#include "engine/scene/description.h"

namespace engine {

void Renderer::describe(Description& d) {
  d.field("materials", &Renderer::slots_);
  d.field("sortingLayer", &Renderer::sortingLayer_).field("sortingOrder", &Renderer::sortingOrder_);
  d.field("castsShadow", &Renderer::castsShadow_).field("farthest", &Renderer::farthest);
}

std::shared_ptr<Material> Renderer::sharedMaterial(int slot) const {
  return slot >= 0 && slot < materialCount() ? slots_[static_cast<std::size_t>(slot)] : nullptr;
}

void Renderer::setSharedMaterials(std::vector<std::shared_ptr<Material>> materials) {
  slots_ = std::move(materials);
  // Without flags each slot counts as shared again, so the next access makes a new copy.
  own_.clear();
}

void Renderer::makeOwn(std::size_t slot) {
  // Flags may be missing here; those added are 0, which means shared.
  own_.resize(slots_.size());
  if (own_[slot] != 0 || !slots_[slot]) return;
  slots_[slot] = std::make_shared<Material>(*slots_[slot]);
  slots_[slot]->name += " (Instance)";
  own_[slot] = 1;
}

std::shared_ptr<Material> Renderer::material(int slot) {
  if (slot < 0 || slot >= materialCount()) return nullptr;
  makeOwn(static_cast<std::size_t>(slot));
  return slots_[static_cast<std::size_t>(slot)];
}

std::vector<std::shared_ptr<Material>> Renderer::materials() {
  for (std::size_t slot = 0; slot < slots_.size(); ++slot) makeOwn(slot);
  return slots_;
}

void Renderer::setMaterials(std::vector<std::shared_ptr<Material>> materials) {
  slots_ = std::move(materials);
  own_.assign(slots_.size(), 1);
}

void Renderer::addMaterial(std::shared_ptr<Material> material) {
  // Fills up the flags first, so that the new one lands on the new slot: with two shared slots,
  // own_ goes from {} to {0, 0} to {0, 0, 1}.
  own_.resize(slots_.size());
  slots_.push_back(std::move(material));
  own_.push_back(1);
}

}  // namespace engine
