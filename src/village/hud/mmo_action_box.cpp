/*
 * Fills a picker with a button for avatar actions that have a picture, and carries out the one
 * tapped. The button's prefab supplies the atlas that decides which actions are offered. A tap
 * calls back into the box, which takes a screenshot or passes the action on to the actor
 * controller.
 */
#include "village/hud/mmo_action_box.h"

#include "engine/graphics/sprite.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_player.h"
#include "village/hud/mmo_action_item.h"
#include "village/hud/mmo_screen_shot_viewer.h"

namespace client {

void MMOActionBox::describe(engine::Description& d) {
  d.field("m_objMMOActionItemResource", &MMOActionBox::m_objMMOActionItemResource);
  DescribePicker<MMOActionBox>(d);
}

void MMOActionBox::onCreate() {
  if (Init()) Create(object());
}

void MMOActionBox::CreateItems(engine::SceneObject& kGrid) {
  const auto* example = m_objMMOActionItemResource ? m_objMMOActionItemResource->get<MMOActionItem>() : nullptr;
  const auto atlas = example ? example->GetActionAtlas() : nullptr;
  if (!atlas) return;
  for (int i = MMO_ACTOR_ACTION_JUMP; i < MMO_ACTOR_ACTION_Count; ++i) {
    const auto action = static_cast<eMMOActorAction>(i);
    // The name tested here is also the sprite the button will show, so an action without a picture
    // gets no button.
    if (!atlas->has(GetActionName(action))) continue;
    if (auto* item = CreateItem<MMOActionItem>(m_objMMOActionItemResource, kGrid, i)) {
      item->SetMMOActionItem(action, [this](eMMOActorAction eAction) { OnButtonActionItemFunc(eAction); });
    }
  }
}

void MMOActionBox::OnButtonActionItemFunc(eMMOActorAction eAction) {
  RestartCloseTimer();
  if (eAction == MMO_ACTOR_ACTION_SNAPSHOT) {
    MMOScreenShotViewer::Snapshot(true);
    return;
  }
  MMOActorController* controller = MMOActorController::Instance();
  const MMOActorPlayer* player = MMOActorController::ms_kTargetPlayer.get();
  const bool bRolls = player && player->GetCurAniState() == MMO_ACTOR_ANISTATE_ACTION_DICE;
  // TakeTurn is asked last, so a tap without a controller or during a dice roll never reaches it.
  if (!controller || bRolls || !TakeTurn()) return;
  // An avatar that sits gets up when it is told to sit once more.
  controller->JustAction(eAction == MMO_ACTOR_ACTION_STANDUP ? MMO_ACTOR_ACTION_SIT : eAction, 0);
}

}  // namespace client
