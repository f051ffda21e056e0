/*
 * Declares the screen component that joins one viewer actor to the panels that change it. It holds
 * references only; the state of the avatar stays in the actor's record.
 */
#pragma once

#include <span>

#include "avatar/viewer/viewer_panels.h"

namespace client {

class MMOCharacterViewerActor;
class MMOCharacterViewerRandomUI;

// Shows an avatar in any cloth and colour of the tables, for those who make them. Nothing is saved.
class MMOCharacterViewer : public engine::Component {
 public:
  void OnCategorySelected(eMMOCharacterViewerClothCategory eCategory);

  static void describe(engine::Description& d);
  void onStart() override;

 private:
  // Runs over several frames, started by onStart.
  engine::Routine Load();
  void HidePanels();
  void InitializeBodyUI(bool bFace);
  void InitializeSkinColorUI();
  void InitializeClothUI(std::span<const eMMOClothPart> arrPart);
  void InitializeItemUI();
  void OnClothSelected(int iClothID, bool bSelected, int iClothColorIndex, bool bRevertToOriginalColor);
  void ShowClothColors(const MMOClothData& kCloth);

  // Required: without it Load gives up. Each panel below may be absent and is checked before use.
  engine::Ref<MMOCharacterViewerActor> viewerActor;
  // Chooses the cloth table when Load initialises the resource tables.
  bool useOldClothTable = true;
  engine::Ref<MMOCharacterViewerCategoryUI> m_kCategoryUI;
  engine::Ref<MMOCharacterViewerRandomUI> m_kRandomUI;
  engine::Ref<MMOCharacterViewerBodyUI> m_kBodyUI;
  engine::Ref<MMOCharacterViewerClothUI> m_kClothUI;
  engine::Ref<MMOCharacterViewerItemUI> m_kItemUI;
  engine::Ref<MMOCharacterViewerColorUI> m_kColorUI;
  engine::Ref<MMOCharacterViewerAnimationUI> m_kAnimationUI;
  // Kept here just to be hidden with the panels; the colour panel opens it through a reference of
  // its own.
  engine::Ref<MMOCharacterViewerColorSelectorUI> m_kColorSelector;
};

}  // namespace client
