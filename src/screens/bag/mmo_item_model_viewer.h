#pragma once

#include <cstdint>
#include <string>

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
class SpriteWidget;
class Widget;
}  // namespace engine

namespace client {

class ModelTurner;
struct Data_Item;
struct MMOItemData;

// An item as a model that turns, or its icon where there is none. Fingers turn it by the ModelTurner on "Control".
class MMOItemModelViewer : public engine::Component {
 public:
  void SetItemModelViewer(std::int32_t iItemID);  // the same one again keeps its turn
  void SetFallback(const std::string& strIcon);   // empty: the model shows

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  bool ShowModel(const Data_Item& kItem);  // false where there is none
  void PlaceModel(const engine::Bounds& kBox, const MMOItemData& kLook);

  engine::Ref<engine::SpriteWidget> m_spriteFallbackIcon;
  engine::Ref<engine::Widget> m_widgetRenderqueueTarget;  // the model is drawn right before it
  float m_fModelScale = 360;
  float m_fModelWidth = 250, m_fModelHeight = 250;  // the box that it must fit
  engine::Ref<engine::SceneObject> m_transPivot;
  engine::Ref<ModelTurner> m_colControl;
  engine::Ref<engine::SceneObject> m_kModel;
  std::int32_t m_iItemID = -1;
};

}  // namespace client
