#pragma once

#include <string>
#include <vector>

#include "avatar/creation/avatar_editor.h"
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
class Panel_CustomItem_Canvas : public engine::Component, public AvatarEditor {
 public:
  enum eClothVisiblePart { Hat, Hair, Outer };

  // False where nothing can be changed with it; the player has been told why.
  bool OpenCustomItem(const MMOItemObjectPtr& kItem, CommonCallBack funcApply, CommonCallBack funcClose);
  bool IsChanged() const;
  bool CloseColors();  // false where no colour is being chosen

  void OnClothSelected(int iFashionID, bool bSelected, bool bRevertToOriginalColor) override;

  void OnCustomUndo() { Undo(); }
  void OnCustomRedo() { Redo(); }
  void OnCustomReset();
  void OnToggleClothVisible();
  void OnButtonApply();
  void OnButtonClose();

  static void describe(engine::Description& d);

 private:
  static std::vector<std::string> FindMenus(const Data_Item& kItem);
  void ShowClothes();
  MMOCustomActor* GetEdited() const override;
  void RefreshDetail() override;
  void SetUIButtons() override;

  engine::Ref<MMOCharacterCreationCustomView> m_kCustomView;
  engine::Ref<MMOCharacterCreationColorSelectorPanel> m_kColorSelectorPanel;
  engine::Ref<AvatarPreview> m_kPreview;
  engine::Ref<engine::Label> m_kTitleText, m_labelApply;
  engine::Ref<engine::SceneObject> m_kClothVisible;
  engine::Ref<engine::Button> m_buttonUndo, m_buttonRedo, m_buttonReset, m_buttonApply;
  std::vector<engine::Ref<engine::Toggle>> m_arrClothVisibleToggle;  // by eClothVisiblePart
  const Data_Item* m_kItemData = nullptr;
  std::vector<std::string> m_arrDetailMenuIds;
  MMOUserCustomData m_kOwn;  // before any change
  CommonCallBack m_kApplyCallback, m_kCloseCallback;
};

}  // namespace client
