#pragma once

#include <cstdint>

#include "engine/scene/component.h"

namespace engine {
class Description;
class SceneObject;
class Widget;
}  // namespace engine

namespace client {

// Shows a pet within the interface. The ModelTurner on its child "Control" lets a finger turn it.
class MMOPetModelViewer : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void Init();
  void SetItemModelViewer(std::int32_t iItemID);  // a pet's row; an unknown one shows nothing

 private:
  engine::Ref<engine::Widget> m_widgetRenderqueueTarget;  // the model is drawn right before it
  float m_fModelScale = 360;
  engine::Ref<engine::SceneObject> m_transPivot;
  bool m_bInit = false;
  std::int32_t m_iOldItemID = -1;
};

}  // namespace client
