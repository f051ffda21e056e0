#pragma once

#include <functional>

#include "engine/scene/component.h"
#include "engine/scene/routine.h"
#include "net/web/recv_mmo_fashion_data.h"

namespace engine {
class Description;
class Label;
class MeshRenderer;
class SpriteWidget;
class Toggle;
}  // namespace engine

namespace client {

class MMOCustomActor;
struct Data_Fashion;
struct MMOClothData;

// A piece of clothing as a model, posed on an avatar and cut off at its list's edge. It turns while it is chosen.
class WardrobeListItem : public engine::Component {
 public:
  using OnSelectWardrobeListItem = std::function<void(WardrobeListItem& kItem)>;
  enum class Marks { Exclusive, Free };  // whether one a part of the body can be chosen, or any number

  // A clipping group below 0 cuts nothing off.
  void SetWardrobeListItem(const Data_Fashion& kFashionData, MMOCustomActor* kCustomActor,
                           OnSelectWardrobeListItem funcOnSelect, int iClippingGroup, Marks eMarks);
  void UpdateWardRobeListItem();  // it may have been bought or put on
  void SetSelect(bool bSelect);
  void OnButtonItem();
  void OnButtonInfo();
  const Data_Fashion& GetFashionData() const { return *m_kFashionData; }
  const MMOFashionObjectPtr& GetRecvFashionData() const { return m_kRecvData; }
  bool IsOwn() const { return m_kRecvData != nullptr; }

  static void describe(engine::Description& d);
  void onEnable() override;
  void onFrame() override;

 private:
  bool IsInView() const;
  engine::Routine ProcessSetModel();
  void SetMaterials();
  void SetModelTransform();
  void SetDefaultRotation();
  void SetColor();

  engine::Ref<engine::SceneObject> m_transPivot, m_objGroupPrice;
  engine::Ref<engine::MeshRenderer> m_kRenderer;
  engine::Ref<engine::Toggle> m_toggleSelect, m_toggleEquip;
  engine::Ref<engine::SpriteWidget> m_spritePrice;
  engine::Ref<engine::Label> m_labelPrice;
  float m_fModelRotateSpeed = 2;  // degrees a frame
  engine::Ref<MMOCustomActor> m_kCustomActor;
  const Data_Fashion* m_kFashionData = nullptr;
  const MMOClothData* m_kClothData = nullptr;
  MMOFashionObjectPtr m_kRecvData;  // none: not owned
  OnSelectWardrobeListItem m_funcOnSelect;
  Marks m_eMarks = Marks::Exclusive;
  int m_iClippingGroup = -1;
  engine::RoutineHandle m_kModelRoutine;
  bool m_bRotateModel = false;
};

}  // namespace client
