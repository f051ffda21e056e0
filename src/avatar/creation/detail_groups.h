#pragma once

#include "avatar/creation/creation_events.h"
#include "engine/scene/component.h"
#include "records/mmo_resource_rows.h"

namespace engine {
class Description;
class Label;
}  // namespace engine

namespace client {

class MMOCharacterCreationColorSelectorPanel;

// What a group shows and whom it tells.
struct DetailContext {
  IMMOCharacterCustomUIEventHandler* kEventHandler = nullptr;
  MMOCharacterCreationColorSelectorPanel* kColorSelectorPanel = nullptr;
  const MMOCustomDetailMenuData* kDetail = nullptr;
  const MMOUserCustomData* kRecord = nullptr;
};

// One block of the customising view.
class MMOCharacterCreationDetailGroup : public engine::Component {
 public:
  virtual bool Initialize(const DetailContext& kContext) = 0;
  float Height() const;

  static void describe(engine::Description& d);

 protected:
  void ShowTitle(const MMOCustomDetailMenuData& kDetail);
  static std::string TitleOf(const MMOCustomDetailMenuData& kDetail);
  void SetHeight(float fHeight);

  engine::Ref<engine::SceneObject> m_kGrid;
  engine::Ref<engine::Label> m_kTitleText;
};

// Body and face sliders, as many as follow each other.
class MMOCharacterCreationDetailSliderGroup : public MMOCharacterCreationDetailGroup {
 public:
  bool Initialize(const DetailContext& kContext) override;
  bool AddMenuData(const DetailContext& kContext);
};

// The fashions of one part.
class MMOCharacterCreationDetailClothGroup : public MMOCharacterCreationDetailGroup {
 public:
  bool Initialize(const DetailContext& kContext) override;

 private:
  void AddFashion(const DetailContext& kContext, int iFashionID, const std::string& strIcon, int iToggleGroup);
};

// The colours of the skin or of what is worn on one part.
class MMOCharacterCreationDetailColorGroup : public MMOCharacterCreationDetailGroup {
 public:
  bool Initialize(const DetailContext& kContext) override;
  void OnSelectColor(int iIndex, bool bResetColorSelectorTab);

 private:
  void ShowPair(int iIndex, const MMOColorData& kColorData);
  void OnPairChanged(int iIndex, const MMOColorData& kColorData, bool bComplete);

  DetailContext m_kContext;
  std::vector<MMOColorData> m_listColorData;
  int m_iLastSelectedColorIndex = 0;
};

}  // namespace client
