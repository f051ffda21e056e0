/*
 * Fills a window with the kinds of fish to be caught at one place. Opening it takes the number of
 * a skill group, which FindFish follows through the reward tables to a sorted list of items. Each
 * item goes into one entry of the grid; entries are cloned when there are too few and hidden when
 * there are too many. The close callback is kept from opening to closing.
 */
#include "fishing/show/panel_fishing_info.h"

#include <algorithm>
#include <utility>

#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "fishing/show/string_ids.h"
#include "tables/game_table_data_util.h"
#include "ui/widgets/ui_sprite_expansion.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

// The three ages of a kind have numbers in a row. The middle one stands for the kind.
const Data_Item* FindKind(std::int32_t iItemID) {
  // A kind starts at a multiple of 3, so 300, 301 and 302 all give 301. What isn't a fish gives
  // null.
  const auto* const item = GameTableDataUtil::GetGameData<Data_Item>(iItemID);
  if (iItemID <= 0 || item == nullptr || item->Type != Data_Item::kFish) return nullptr;
  return iItemID % 3 == 1 ? item : GameTableDataUtil::GetGameData<Data_Item>(iItemID / 3 * 3 + 1);
}

void Fill(const engine::SceneObject& kEntry, const Data_Item& kFish) {
  if (auto* icon = kEntry.find<engine::SpriteWidget>("Sprite_Icon")) {
    UISpriteExpansion::LoadBundleAtlas(*icon, eBundleAtlas::MMOItemIcon);
    icon->setSprite(kFish.Icon);
  }
  SetLabelText(engine::Ref(kEntry.find<engine::Label>("Label_Name")), kFish.TitleID);
}

}  // namespace

void Panel_FishingInfo::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = Panel_FishingInfo;
  d.child("Grid", &C::m_kGrid).child("Label_Title", &C::m_labelTitle).child("Label_Info", &C::m_labelInfo);
}

void Panel_FishingInfo::OpenWindow(const WindowArguments& kArguments) {
  // Stored before the early return below, so that closing hands it on even when the grid is
  // missing.
  m_funcOnClose = kArguments.funcClose;
  SetLabelText(m_labelTitle, string_id::FishHere);
  SetLabelText(m_labelInfo, string_id::HowToFish);
  if (!m_kGrid || m_kGrid->object().childCount() == 0) return;
  engine::SceneObject& grid = m_kGrid->object();
  const std::vector<const Data_Item*> listFish = FindFish(kArguments.iType);
  // The first child is the pattern, so the grid must hold at least one. With 2 entries and 5 fish
  // three clones are added; if the next list has 1 fish, four of the five entries are hidden.
  for (int i = grid.childCount(); i < static_cast<int>(listFish.size()); ++i) world().clone(*grid.child(0), &grid);
  for (int i = 0; i < grid.childCount(); ++i) {
    const auto index = static_cast<std::size_t>(i);
    grid.child(i)->setActive(index < listFish.size());
    if (index < listFish.size()) Fill(*grid.child(i), *listFish[index]);
  }
  m_kGrid->layoutNow();
}

// The member is emptied before the call, so a second close doesn't run the same callback again.
void Panel_FishingInfo::OnCloseWindow() { Call(std::exchange(m_funcOnClose, {})); }

std::vector<const Data_Item*> Panel_FishingInfo::FindFish(std::int32_t iArea) {
  std::vector<const Data_Item*> listFish;
  const auto* const skills = GameTableDataUtil::GetGameData<Data_SkillGroup>(iArea);
  const auto* const draws = skills ? GameTableDataUtil::GetGameData<Data_RewardGroup>(skills->Skill1) : nullptr;
  if (draws == nullptr) return listFish;
  for (const std::int32_t draw : draws->Rewards()) {
    const auto* const reward = draw > 0 ? GameTableDataUtil::GetGameData<Data_Reward>(draw) : nullptr;
    if (reward == nullptr) continue;
    for (const std::int32_t item : reward->Items()) {
      if (const Data_Item* kind = FindKind(item)) listFish.push_back(kind);
    }
  }
  std::ranges::sort(listFish, {}, &Data_Item::ID);
  // Several ages of a kind yield the same row, and sorting has put them side by side. Addresses
  // are compared here, not contents.
  const auto doubles = std::ranges::unique(listFish);
  listFish.erase(doubles.begin(), doubles.end());
  return listFish;
}

}  // namespace client
