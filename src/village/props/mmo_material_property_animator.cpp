/*
 * Animates floats and colors of one material along curves and then restores the original. Creation
 * makes a private copy of the material; Play puts it on the renderer and enables the component,
 * which otherwise rests. Each frame blends from the original's values to the targets and writes
 * the result into the copy. When the duration is over, the original goes back and the component
 * disables itself.
 */
#include "village/props/mmo_material_property_animator.h"

#include "engine/graphics/material.h"
#include "engine/render/renderer.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"

namespace client {

void MMOMaterialPropertyCurveData::SingleCurveData::describe(engine::Description& d) {
  using C = SingleCurveData;
  d.field("propertyName", &C::propertyName).field("propertyType", &C::propertyType);
  d.field("targetValue", &C::targetValue).field("targetColor", &C::targetColor).field("curve", &C::curve);
}

void MMOMaterialPropertyCurveData::describe(engine::Description& d) {
  d.field("curves", &MMOMaterialPropertyCurveData::curves).field("duration", &MMOMaterialPropertyCurveData::duration);
}

void MMOMaterialPropertyAnimator::describe(engine::Description& d) {
  using A = MMOMaterialPropertyAnimator;
  d.field("targetRenderer", &A::targetRenderer).field("targetMaterialIndex", &A::targetMaterialIndex);
  d.field("curveData", &A::curveData).operation("Play", &A::Play);
}

void MMOMaterialPropertyAnimator::onCreate() {
  if (!targetRenderer) targetRenderer = object().get<engine::Renderer>();
  if (targetRenderer) m_kOriginalMaterial = targetRenderer->sharedMaterial(targetMaterialIndex);
  if (m_kOriginalMaterial) m_kTempMaterial = std::make_shared<engine::Material>(*m_kOriginalMaterial);
  setEnabled(false);
}

void MMOMaterialPropertyAnimator::Play() {
  // Without a renderer or a material there is no copy and nothing to play. A call during a run
  // starts again from time 0.
  if (!m_kTempMaterial) return;
  m_kTimer.Reset();
  PutMaterial(m_kTempMaterial);
  setEnabled(true);
}

void MMOMaterialPropertyAnimator::PutMaterial(const std::shared_ptr<engine::Material>& kMaterial) {
  if (!targetRenderer || targetMaterialIndex >= targetRenderer->materialCount()) return;
  auto materials = targetRenderer->sharedMaterials();
  materials[static_cast<std::size_t>(targetMaterialIndex)] = kMaterial;
  targetRenderer->setSharedMaterials(std::move(materials));
}

void MMOMaterialPropertyAnimator::onFrame() {
  using enum MMOMaterialPropertyCurveData::ePropertyType;
  const float elapsed = m_kTimer.GetElapsedTime();
  // Play enables the component only if the copy exists, and the copy is made only from an
  // original, so this pointer is set by then.
  const engine::Material& own = *m_kOriginalMaterial;
  for (const auto& curve : curveData.curves) {
    // With a duration of 2, the curve is read at 0.5 after one second. If it gives 0.25 there, a
    // float goes from 1 towards 3 as far as 1.5. Curves that overshoot are held between 0 and 1.
    const float share = engine::clamp01(curve.curve.evaluate(elapsed / curveData.duration));
    const engine::PropertyId id(curve.propertyName);
    if (curve.propertyType == Float) {
      m_kTempMaterial->setFloat(id, engine::lerp(own.getFloat(id), curve.targetValue, share));
    } else if (curve.propertyType == Color) {
      m_kTempMaterial->setColor(id, engine::lerp(own.getColor(id), curve.targetColor, share));
    }
  }
  if (elapsed < curveData.duration) return;
  PutMaterial(m_kOriginalMaterial);
  setEnabled(false);
}

}  // namespace client
