#pragma once

#include <string>
#include <vector>

#include "avatar/creation/creation_events.h"
#include "avatar/creation/custom_history.h"
#include "engine/scene/component.h"
#include "foundation/callbacks.h"
#include "net/web/recv_mmo_item_data.h"

namespace engine {
class Button;
class Description;
class Label;
class Toggle;
}  // namespace engine

namespace client {

class AvatarPreview;
class MMOCharacterCreationColorSelectorPanel;
class MMOCharacterCreationCustomView;
struct Data_Item;

// Edits what the used item may change, on a copy of the player's look.
class Panel_CustomItem_Canvas : public engine::Component, public IMMOCharacterCustomUIEventHandler {
 public:
  enum eClothVisiblePart { Hat, Hair, Outer };

  // False where nothing can be changed with it; the player has been told why.
  bool OpenCustomItem(const MMOItemObjectPtr& kItem, CommonCallBack funcApply, CommonCallBack funcClose);
  bool IsChanged() const;

  void OnBodyChanged(int iIndex, std::uint8_t byValue) override;
  void OnFaceChanged(int iIndex, std::uint8_t byValue) override;
  void OnSkinColorChanged(int iIndex, const MMOColorData& kColorData) override;
  void OnClothSelected(int iFashionID, bool bSelected, bool bRevertToOriginalColor) override;
  void OnClothColorChanged(eMMOClothPart ePartType, int iColorIndex, const MMOColorData& kColorData) override;
  void OnCustomBackup() override;
  const MMOUserCustomData* GetUserCustomData() const override { return m_kHistory.Current(); }

  void OnCustomUndo();
  void OnCustomRedo();
  void OnCustomReset();
  void OnToggleClothVisible();
  void OnButtonApply();
  void OnButtonClose();

  static void describe(engine::Description& d);

 private:
  static std::vector<std::string> FindMenus(const Data_Item& kItem);
  void LookAtHead();
  void ShowClothes();
  void SetUIButtons();
  void ShowCurrent();

  engine::Ref<MMOCharacterCreationCustomView> m_kCustomView;
  engine::Ref<MMOCharacterCreationColorSelectorPanel> m_kColorSelectorPanel;
  engine::Ref<AvatarPreview> m_kPreview;
  engine::Ref<engine::Label> m_kTitleText, m_labelApply;
  engine::Ref<engine::SceneObject> m_kClothVisible;
  engine::Ref<engine::Button> m_buttonUndo, m_buttonRedo, m_buttonReset, m_buttonApply;
  std::vector<engine::Ref<engine::Toggle>> m_arrClothVisibleToggle;  // by eClothVisiblePart
  const Data_Item* m_kItemData = nullptr;
  std::vector<std::string> m_arrDetailMenuIds;
  CustomHistory m_kHistory;
  MMOUserCustomData m_kOwn;  // before any change
  CommonCallBack m_kApplyCallback, m_kCloseCallback;
};

}  // namespace client
