/*
 * Keeps the list of the local player's active effects and shows an icon for those found in the
 * table. Each newly created player empties the list and is subscribed to; its changes edit the
 * list and redraw the grid. Refresh also records which effect stands at which place, and a press
 * uses the icon's place to look up the description.
 */
#include "village/hud/mmo_effect_icon.h"

#include <algorithm>

#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/callbacks.h"
#include "tables/game_table_data_util.h"
#include "ui/windows/label_text.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_player.h"

namespace client {

void MMOEffectIcon::describe(engine::Description& d) {
  d.child("Grid_Icon", &MMOEffectIcon::m_kGrid).child("Label", &MMOEffectIcon::m_kLabel);
  d.operation("OnPressIcon", &MMOEffectIcon::OnPressIcon).operation("OnReleaseIcon", &MMOEffectIcon::OnReleaseIcon);
}

void MMOEffectIcon::onCreate() {
  Refresh();
  OnReleaseIcon();
}

void MMOEffectIcon::onEnable() {
  m_iPlayerCreated =
      MMOActorManager::ms_onLocalPlayerCreated.add([this](MMOActorPlayer& kPlayer) { OnLocalPlayerCreated(kPlayer); });
}

void MMOEffectIcon::onDisable() { MMOActorManager::ms_onLocalPlayerCreated.remove(m_iPlayerCreated); }

void MMOEffectIcon::OnLocalPlayerCreated(MMOActorPlayer& kPlayer) {
  // The effects of a former player don't count for the new one, which reports its own.
  m_listEffectID.clear();
  kPlayer.m_onEffectChanged.add(IfAlive(this, &MMOEffectIcon::OnLocalPlayerEffectChanged));
}

// Two clothes may have the same effect.
void MMOEffectIcon::OnLocalPlayerEffectChanged(std::int32_t iEffectID, bool bOn) {
  if (bOn) {
    m_listEffectID.push_back(iEffectID);
  } else if (const auto found = std::find(m_listEffectID.begin(), m_listEffectID.end(), iEffectID);
             found != m_listEffectID.end()) {
    // Removes a single entry: with 7 listed twice, one ending leaves the other and the icon stays.
    // An ending that isn't listed changes nothing.
    m_listEffectID.erase(found);
  }
  Refresh();
}

void MMOEffectIcon::Refresh() {
  m_listShownID.clear();
  // The first child serves as the pattern for further icons, so the grid needs at least one.
  if (!m_kGrid || m_kGrid->object().childCount() == 0) return;
  engine::SceneObject& grid = m_kGrid->object();
  for (const std::int32_t id : m_listEffectID) {
    const auto* effect = GameTableDataUtil::GetGameData<Data_Effect>(id);
    if (effect == nullptr) continue;
    // Effects without a table row leave no gap: of 7, 99 and 8 with 99 unknown, 8 gets place 1.
    const auto place = static_cast<int>(m_listShownID.size());
    engine::SceneObject* icon = grid.child(place);
    if (icon == nullptr) icon = world().clone(*grid.child(0), &grid);
    if (auto* sprite = icon->get<engine::SpriteWidget>()) sprite->setSprite(effect->Icon);
    m_listShownID.push_back(id);
  }
  // Surplus icons are only switched off, so they are there for later effects and the pattern is
  // kept even when nothing is shown.
  for (int i = 0; i < grid.childCount(); ++i) grid.child(i)->setActive(i < std::ssize(m_listShownID));
  m_kGrid->layoutNow();
}

void MMOEffectIcon::OnPressIcon() {
  const engine::Button* icon = engine::Button::current();
  // This works only while the grid's children are in the same order as m_listShownID, as Refresh
  // leaves them.
  const int place = icon ? icon->object().siblingIndex() : -1;
  if (!m_kLabel || place < 0 || place >= std::ssize(m_listShownID)) return;
  const auto* effect = GameTableDataUtil::GetGameData<Data_Effect>(m_listShownID[static_cast<std::size_t>(place)]);
  if (effect == nullptr) return;
  SetLabelText(m_kLabel, std::int64_t{effect->DescID});
  m_kLabel->object().setActive(true);
}

void MMOEffectIcon::OnReleaseIcon() {
  if (m_kLabel) m_kLabel->object().setActive(false);
}

}  // namespace client
