#pragma once

#include <cstdint>

#include "engine/scene/component.h"

namespace engine {
class Description;
class SceneObject;
class Widget;
}  // namespace engine

namespace client {

// A pet's figure within the interface, so much larger and turned, with its middle where the place is.
// None of an unknown pet, or one without a shape.
engine::SceneObject* PlacePetModel(std::int32_t iPetID, engine::SceneObject& kPlace, float fScale, float fTurn);

// Shows a pet. The ModelTurner on its child "Control" lets a finger turn it.
class MMOPetModelViewer : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void SetItemModelViewer(std::int32_t iItemID);  // a pet's row; an unknown one shows nothing

 private:
  engine::Ref<engine::Widget> m_widgetRenderqueueTarget;  // the model is drawn right before it
  float m_fModelScale = 360;
  engine::Ref<engine::SceneObject> m_transPivot;
  engine::Ref<engine::SceneObject> m_kModel;
  std::int32_t m_iOldItemID = -1;
};

}  // namespace client
