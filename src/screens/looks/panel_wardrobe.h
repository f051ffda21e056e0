#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "avatar/creation/custom_history.h"
#include "screens/common/inven_category.h"
#include "screens/common/row_list.h"
#include "screens/common/server_talk.h"
#include "tables/data_rows.h"
#include "ui/panel_base.h"

namespace engine {
class Button;
class Label;
class TextureWidget;
class Toggle;
}  // namespace engine

namespace client {

class AvatarPreview;
class WardrobeListItem;

// A kind of clothing at the wardrobe's left edge.
class WardrobeCategory : public engine::Component {
 public:
  void SetToggle(eMMOUICategory eTarget);
  eMMOUICategory GetCategory() const { return m_eCategory; }

  static void describe(engine::Description& d);

 private:
  eMMOUICategory m_eCategory = eMMOUICategory::None;
  engine::Ref<engine::Toggle> m_toggleSelect;
};

// Tries clothes on, goes back and forth among what was tried, buys what is missing and saves what is worn.
class Panel_Wardrobe : public PanelBase {
 public:
  enum eOwned { All, Owned, NotOwned };  // the numbers of the tabs above the list

  void OpenPanel(OnCommonFunc funcOnClose) override;
  bool ClosePanel(bool bImmediate, bool bNotify) override;  // refused while something isn't saved, after a question
  void ClickBButton() override;
  void SetUIString() override;

  void OnButtonCategory();  // of the WardrobeCategory that was touched
  void OnButtonCategoryFunc(eMMOUICategory eCategory);
  void OnButtonInvenCategoryFunc(std::int32_t iOwned);
  void OnButtonUndo();
  void OnButtonRedo();
  void OnButtonReset();
  void OnButtonApply();
  void OnButtonClose();

  static void describe(engine::Description& d);

 private:
  void Init();
  bool IsChanged() const;  // what is worn isn't saved
  void ShowCurrent();
  void UpdateItems();
  void OnSelectItemFunc(WardrobeListItem& kItem);
  void LoadWardrobeData();
  void OnClothesRead();
  void SortRows();
  void SetUISelectListItem();
  void SetUIButtons();
  void AddBackupData();
  void ResetPreviewActor();
  void StartHistory();  // with what the preview wears
  void OnBuySuccess();
  void EquipFashionItem();
  void OnApplySuccess();

  engine::Ref<AvatarPreview> m_kPreview;
  engine::Ref<engine::SceneObject> m_objListItemResource, m_kCategories, m_kOwnedTabs, m_grid;
  engine::Ref<engine::TextureWidget> m_kClippingArea;
  engine::Ref<engine::Label> m_labelTitle, m_labelApply;
  RowList<WardrobeListItem> m_listItem;
  std::vector<engine::Ref<WardrobeCategory>> m_listCategory;
  InvenCategories m_arrInvenCategorys;
  engine::Ref<engine::Button> m_buttonUndo, m_buttonRedo, m_buttonReset, m_buttonApply;
  std::map<eMMOUICategory, std::vector<const Data_Fashion*>> m_dicFashionData;
  CustomHistory m_kHistory;
  MMOUserCustomData m_kSaved;  // as the preview wears it
  eMMOUICategory m_eCurrCategory = eMMOUICategory::None;
  std::int32_t m_iInvenCategory = -1;  // an eOwned
  int m_iModelClippingGroup = 1234;
  std::vector<std::int64_t> m_listEquipFashionID;  // that are being saved
  ServerTalk m_kServer;
  bool m_bSend = false;
  bool m_bCloseIgnoreChange = false;
  bool m_bInit = false;
};

}  // namespace client
