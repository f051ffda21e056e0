#pragma once

#include <vector>

#include "engine/render/renderer.h"
#include "engine/ui/widget.h"

namespace client {

// Draws the models below it right before or behind a widget of the interface, wherever that is drawn.
class RenderQueueModifier : public engine::Component {
 public:
  static constexpr int kLateOrder = 950;  // after all that may put new models here
  enum RenderType { FRONT = 0, BACK = 1 };

  engine::Ref<engine::Widget> m_target;
  RenderType m_type = FRONT;
  bool m_bCloneMaterial = false;  // leaves the models' own materials as they are

  static void describe(engine::Description& d);
  static void PutBefore(engine::Widget* kTarget, engine::SceneObject& kModel, bool bCloneMaterial = false);
  void Reset();  // takes in models that came later; on an inactive object when it is switched on

  void onStart() override { CollectRenderers(); }
  void onEnable() override;
  void onLate() override { Excute(); }

 private:
  void CollectRenderers();
  void Excute();
  void Apply(engine::Renderer& kRenderer, const engine::WidgetDrawCall& kDrawCall) const;

  std::vector<engine::Ref<engine::Renderer>> _renderers;
  int _lastQueue = -1;
  bool m_bReserveReset = false;
};

}  // namespace client
