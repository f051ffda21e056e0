/*
 * Keeps models drawn just before or just behind a widget by copying that widget's sorting layer,
 * sorting order and render queue to their renderers. PutBefore attaches the component and calls
 * Reset, which collects the renderers, forgets the last queue and has Excute apply the new one.
 * From then on Excute runs late in the frame and touches the materials only when the queue has
 * changed. On an inactive object Reset only leaves a mark, and onEnable makes up for it.
 */
#include "foundation/scene/render_queue_modifier.h"

#include <memory>
#include <optional>
#include <utility>

#include "engine/graphics/material.h"

namespace client {

void RenderQueueModifier::describe(engine::Description& d) {
  d.field("m_target", &RenderQueueModifier::m_target).field("m_type", &RenderQueueModifier::m_type);
  d.field("m_bCloneMaterial", &RenderQueueModifier::m_bCloneMaterial);
}

void RenderQueueModifier::PutBefore(engine::Widget* kTarget, engine::SceneObject& kModel, bool bCloneMaterial) {
  if (kTarget == nullptr) return;
  // The type stays FRONT here. Target and clone flag must be set before Reset, because Reset may
  // apply them at once.
  auto* order = kModel.add<RenderQueueModifier>();
  order->m_target = kTarget;
  order->m_bCloneMaterial = bCloneMaterial;
  order->Reset();
}

void RenderQueueModifier::Reset() {
  m_bReserveReset = !object().active();
  if (m_bReserveReset) return;
  CollectRenderers();
  // No longer equal to the widget's queue, so Excute applies even where the widget itself hasn't
  // changed and new renderers get their order too.
  _lastQueue = -1;
  Excute();
}

void RenderQueueModifier::onEnable() {
  if (m_bReserveReset) Reset();
}

void RenderQueueModifier::CollectRenderers() {
  // Inactive renderers are taken in as well, so that they already have the right order when they
  // are shown.
  const std::vector<engine::Renderer*> found = object().allBelow<engine::Renderer>(engine::Include::Inactive);
  _renderers.assign(found.begin(), found.end());
}

void RenderQueueModifier::Excute() {
  std::optional<engine::WidgetDrawCall> drawCall = m_target ? m_target->drawCall() : std::nullopt;
  // Without a target or a draw call nothing is changed, _lastQueue included, so a later frame
  // simply tries again.
  if (!drawCall) return;
  drawCall->renderQueue += m_type == FRONT ? 1 : -1;
  // exchange stores the new queue and returns the old one. A widget at 3000 gives 3001 in FRONT
  // and 2999 in BACK; the next frame finds the same number and stops here.
  if (std::exchange(_lastQueue, drawCall->renderQueue) == drawCall->renderQueue) return;
  for (const auto& renderer : _renderers) {
    if (renderer) Apply(*renderer, *drawCall);
  }
}

void RenderQueueModifier::Apply(engine::Renderer& kRenderer, const engine::WidgetDrawCall& kDrawCall) const {
  kRenderer.setSortingLayer(kDrawCall.sortingLayer);
  kRenderer.setSortingOrder(kDrawCall.sortingOrder);
  std::vector<std::shared_ptr<engine::Material>> materials =
      m_bCloneMaterial ? kRenderer.sharedMaterials() : kRenderer.materials();
  for (std::shared_ptr<engine::Material>& material : materials) {
    if (!material) continue;
    // The copy replaces the shared material in the list only, so other users of that material keep
    // their queue. The renderer gets the copies through setMaterials below; empty slots stay in
    // place, which keeps the order of the slots.
    if (m_bCloneMaterial) material = std::make_shared<engine::Material>(*material);
    material->setRenderQueue(kDrawCall.renderQueue);
  }
  if (m_bCloneMaterial) kRenderer.setMaterials(std::move(materials));
}

}  // namespace client
