/*
 * Gathers the renderers and materials below its object once and from then on changes them all
 * together. Init keeps each material's shader, tint and outline colour as they stood at that
 * moment, and the calls that undo a change read those kept values. What joins the model later is
 * in neither list, so it is not tinted, faded or hidden.
 */
#include "games/shooting/actor/simple_material_control.h"

#include <utility>

#include "engine/graphics/material.h"
#include "engine/graphics/shader.h"
#include "engine/render/renderer.h"
#include "engine/scene/scene_object.h"

namespace client {
namespace {

constexpr const char* s_strHideShaderPath = "Run/Character";

const engine::PropertyId& Tint() {
  static const engine::PropertyId id("_AmbientColor");
  return id;
}
const engine::PropertyId& Outline() {
  static const engine::PropertyId id("_OutlineColor");
  return id;
}
const engine::PropertyId& Alpha() {
  static const engine::PropertyId id("_Alpha");
  return id;
}

}  // namespace

void SimpleMaterialControl::Init() {
  // A second run would list everything twice and keep colours already tinted as the ones to go
  // back to.
  if (std::exchange(m_bInit, true)) return;
  for (engine::Renderer* renderer : object().allBelow<engine::Renderer>(engine::Include::Inactive)) {
    if (renderer->kind() == engine::RendererKind::Particles) continue;
    m_listRenderer.emplace_back(renderer);
    for (const std::shared_ptr<engine::Material>& material : renderer->materials()) {
      if (!material) continue;
      m_listMaterial.push_back(
          {material, {material->shader(), material->getColor(Tint()), material->getColor(Outline())}});
    }
  }
}

// --- transparency ---

// Who has been given another shader keeps it while it fades.
void SimpleMaterialControl::SetAlpha(float fAlpha) {
  // Compares with the last value asked for, which starts at 1, so repeating a value touches no
  // material.
  if (fAlpha == m_fAlpha) return;
  m_fAlpha = fAlpha;
  for (const Entry& entry : m_listMaterial) {
    // Only a material still on its recorded shader is switched for fading; at 1 or more, whatever
    // differs from the record goes back to it.
    const bool own = entry.kMaterial->shader() == entry.kRevert._kShader;
    if (fAlpha < 1 && own) entry.kMaterial->setShader(s_strHideShaderPath);
    if (fAlpha >= 1 && !own) entry.kMaterial->setShader(entry.kRevert._kShader);
    // The material gets 0 to 1, while m_fAlpha keeps the value as asked: 1.5 is written as 1.
    entry.kMaterial->setFloat(Alpha(), engine::clamp01(fAlpha));
  }
}

void SimpleMaterialControl::ShowImm(bool bShow) {
  for (const auto& renderer : m_listRenderer) {
    if (renderer) renderer->setEnabled(bShow);
  }
}

// --- colours ---

void SimpleMaterialControl::SetMatColor(const engine::Color& kColor) {
  for (const Entry& entry : m_listMaterial) {
    entry.kMaterial->setColor(Tint(), kColor);
    entry.kMaterial->setColor(Outline(), kColor);
  }
}

void SimpleMaterialControl::SetMatColorFactor(const engine::Color& kFactor) {
  for (const Entry& entry : m_listMaterial) {
    for (const engine::PropertyId id : {Tint(), Outline()}) {
      // The factor works on the present colour, so calls add up: 0.5 twice leaves a quarter until
      // RestoreColor.
      if (!entry.kMaterial->hasProperty(id)) continue;
      const engine::Color now = entry.kMaterial->getColor(id);
      entry.kMaterial->setColor(id, {now.r * kFactor.r, now.g * kFactor.g, now.b * kFactor.b, now.a * kFactor.a});
    }
  }
}

void SimpleMaterialControl::RestoreColor() {
  for (const Entry& entry : m_listMaterial) {
    if (entry.kMaterial->hasProperty(Tint())) entry.kMaterial->setColor(Tint(), entry.kRevert._kColor);
    if (entry.kMaterial->hasProperty(Outline())) entry.kMaterial->setColor(Outline(), entry.kRevert._kOutColor);
  }
}

void SimpleMaterialControl::Restore() {
  // Lifts the lock on Show as well; ShowImm doesn't ask for it.
  m_bShowFuncEnable = true;
  ShowImm(true);
  SetAlpha(1);
  RestoreColor();
}

}  // namespace client
