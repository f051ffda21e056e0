/*
 * Replaces the materials of all models below the object by one for each name, then changes those
 * together. Init fills three lists: m_listMaterial and m_listRevertValue go slot by slot,
 * m_listSharedMaterial holds each material once. Changes run over the shared list, keeping and
 * restoring over the other two, so Init has to come before any of them.
 */
#include "foundation/scene/material_collection.h"

#include <algorithm>
#include <cstddef>
#include <utility>

#include "engine/graphics/material.h"
#include "engine/graphics/shader.h"
#include "engine/render/renderer.h"
#include "engine/scene/scene_object.h"

namespace client {
namespace {

RevertMaterial LookOf(const engine::Material& kMaterial) {
  // The outline's colour isn't read and keeps its default.
  return {kMaterial.shader(), kMaterial.getColor(engine::Material::mainColor()), {}};
}

}  // namespace

void MaterialCollection::Init() {
  // A second run would enter every slot again.
  if (std::exchange(m_bInit, true)) return;
  for (engine::Renderer* renderer : object().allBelow<engine::Renderer>(engine::Include::Inactive)) {
    std::vector<std::shared_ptr<engine::Material>> materials = renderer->materials();
    for (std::shared_ptr<engine::Material>& material : materials) {
      if (!material) continue;
      // Noted before the shared material takes the slot, so this is the look of the slot's own
      // one. Empty slots are left out of both lists, which keeps their indexes equal.
      m_listRevertValue.push_back(LookOf(*material));
      material = Shared(material);
      m_listMaterial.push_back(material);
    }
    // The whole list goes back, empty slots included, so each material keeps its place.
    renderer->setMaterials(std::move(materials));
  }
}

const std::shared_ptr<engine::Material>& MaterialCollection::Shared(
    const std::shared_ptr<engine::Material>& kMaterial) {
  // The first material met under a name stands for all later ones, even if they look different.
  // Two models with a "Skin" each give two entries in m_listMaterial but one here.
  const auto same = std::ranges::find(m_listSharedMaterial, kMaterial->name, [](const auto& m) { return m->name; });
  // The reference points into the list and may not outlive the next addition; Init copies it at
  // once.
  return same != m_listSharedMaterial.end() ? *same : m_listSharedMaterial.emplace_back(kMaterial);
}

void MaterialCollection::SetAmbientColor(const engine::Color& kColor) { SetMatColor("_AmbColor", kColor); }

void MaterialCollection::ChangeShader(std::string_view strShader) {
  for (const auto& material : m_listSharedMaterial) material->setShader(strShader);
}

void MaterialCollection::SetMatColor(std::string_view strProperty, const engine::Color& kColor) {
  for (const auto& material : m_listSharedMaterial) material->setColor(strProperty, kColor);
}

void MaterialCollection::SetMatAlpha(float fAlpha) {
  const engine::PropertyId id = engine::Material::mainColor();
  for (const auto& material : m_listSharedMaterial) {
    // Materials without a main colour don't fade.
    if (!material->hasProperty(id)) continue;
    engine::Color color = material->getColor(id);
    color.a = fAlpha;
    material->setColor(id, color);
  }
}

void MaterialCollection::KeepMaterial() {
  // Writes over the existing entries without adding any, which works because Init made both lists
  // equally long.
  std::ranges::transform(m_listMaterial, m_listRevertValue.begin(), [](const auto& m) { return LookOf(*m); });
}

// Where slots share a material, the look of the last one stays.
void MaterialCollection::RestoreMaterial() {
  for (std::size_t i = 0; i < m_listMaterial.size(); ++i) {
    engine::Material& material = *m_listMaterial[i];
    // The shader goes back first, so that the check for a main colour is made with it in place.
    material.setShader(m_listRevertValue[i]._kShader);
    if (material.hasProperty(engine::Material::mainColor())) {
      material.setColor(engine::Material::mainColor(), m_listRevertValue[i]._kColor);
    }
  }
}

}  // namespace client
