/*
 * Applies a change to the materials of the renderers gathered from an object. onCreate collects
 * the renderers, and GetMaterials fetches their materials on the first call that needs them. Both
 * lists share one index, which the calls aimed at a single renderer rely on. The broad setters
 * hand a function to Each, which runs it on every material that isn't null.
 */
#include "games/run/actor/material_control.h"

#include "engine/graphics/material.h"
#include "engine/render/renderer.h"
#include "engine/scene/scene_object.h"

namespace client {
namespace {

using engine::Material;
using engine::PropertyId;

const PropertyId& ZTest() {
  static const PropertyId id("_ZTest");
  return id;
}
const PropertyId& Alpha() {
  static const PropertyId id("_Alpha");
  return id;
}
const PropertyId& AmbientColor() {
  static const PropertyId id("_AmbientColor");
  return id;
}

// Materials differ in the properties they have, so one without this property is left as it is.
void SetKnown(Material& kMaterial, PropertyId id, float fValue) {
  if (kMaterial.hasProperty(id)) kMaterial.setFloat(id, fValue);
}

}  // namespace

void MaterialControl::onCreate() {
  for (engine::Renderer* renderer : object().allBelow<engine::Renderer>()) {
    // A renderer that is off now isn't listed, so SetVisible(true) won't turn it on later.
    if (renderer->enabled()) m_arrRenderers.emplace_back(renderer);
  }
}

const std::vector<MaterialControl::Materials>& MaterialControl::GetMaterials() {
  // Fills the list once: with 3 renderers, 0 < 3 adds three entries, and afterwards 3 < 3 is
  // false. A renderer that is gone or has no material still adds an empty entry, or the later
  // indices would shift.
  if (m_arrMaterials.size() < m_arrRenderers.size()) {
    for (const auto& renderer : m_arrRenderers) {
      m_arrMaterials.push_back(renderer && renderer->sharedMaterial() ? renderer->materials() : Materials());
    }
  }
  return m_arrMaterials;
}

template <class Change>
void MaterialControl::Each(Change change) {
  for (const Materials& materials : GetMaterials()) {
    for (const auto& material : materials) {
      if (material) change(*material);
    }
  }
}

void MaterialControl::SetVisible(bool bVisible) {
  for (const auto& renderer : m_arrRenderers) {
    if (renderer) renderer->setEnabled(bVisible);
  }
}

void MaterialControl::SetZTest(CompareFunction eFunction) {
  Each([eFunction](Material& material) { SetKnown(material, ZTest(), static_cast<float>(eFunction)); });
}

void MaterialControl::SetZTest(CompareFunction eFunction, const engine::Renderer& kRenderer, std::int32_t iMaterial) {
  const std::vector<Materials>& all = GetMaterials();
  for (std::size_t i = 0; i < all.size(); ++i) {
    // An index outside the renderer's list, such as -1 or 2 when it has two materials, changes
    // nothing.
    if (m_arrRenderers[i] != &kRenderer || iMaterial < 0 || static_cast<std::size_t>(iMaterial) >= all[i].size())
      continue;
    SetKnown(*all[i][static_cast<std::size_t>(iMaterial)], ZTest(), static_cast<float>(eFunction));
  }
}

void MaterialControl::SetAlpha(float fAlpha) {
  Each([fAlpha](Material& material) { SetKnown(material, Alpha(), fAlpha); });
}

void MaterialControl::SetAmbientColor(const engine::Color& kColor) {
  Each([&kColor](Material& material) {
    if (!material.hasProperty(AmbientColor())) return;
    // The alpha is read back from the material, so kColor.a has no effect.
    material.setColor(AmbientColor(), {kColor.r, kColor.g, kColor.b, material.getColor(AmbientColor()).a});
  });
}

void MaterialControl::SetRenderQueue(int iQueue) {
  Each([iQueue](Material& material) { material.setRenderQueue(iQueue); });
}

void MaterialControl::AddRenderQueue(int iAmount) {
  // Amounts add up over calls, so -5 undoes an earlier 5.
  Each([iAmount](Material& material) { material.setRenderQueue(material.renderQueue() + iAmount); });
}

void MaterialControl::SetMainOffset(std::size_t uRenderer, engine::Vec2 vOffset) {
  // This call also fills m_arrMaterials, which is read directly below.
  if (uRenderer >= GetMaterials().size()) return;
  for (const auto& material : m_arrMaterials[uRenderer]) {
    if (material) material->setTextureOffset(Material::mainTexture(), vOffset);
  }
}

}  // namespace client
