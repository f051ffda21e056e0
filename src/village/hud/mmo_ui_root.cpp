/*
 * Sets up the village's screen and lifts the curtain in front of it. onCreate hands the fade to
 * VillageFade and fits the screen, and the routine started by onStart waits for actors and camera
 * before it fades in. Each button closes the pet action first and then goes to its own window or
 * question.
 */
#include "village/hud/mmo_ui_root.h"

#include "engine/scene/description.h"
#include "engine/ui/tween_player.h"
#include "engine/ui/ui_root.h"
#include "net/web/recv_global_data.h"
#include "shell/fade_scene.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/target_attach_camera.h"
#include "village/common/village_fade.h"
#include "village/hud/mmo_screen_shot_viewer.h"
#include "village/hud/string_ids.h"
#include "village/props/mmo_portal.h"

namespace client {

void MMOUIRoot::describe(engine::Description& d) {
  d.field("m_kFade", &MMOUIRoot::m_kFade).field("m_bTent", &MMOUIRoot::m_bTent);
  d.field("m_bRescaleResolution", &MMOUIRoot::m_bRescaleResolution)
      .field("m_bOpensCurtain", &MMOUIRoot::m_bOpensCurtain);
  DescribeScreen<MMOUIRoot>(d);
  d.operation("OnButtonPetInventory", &MMOUIRoot::OnButtonPetInventory);
  d.operation("OnButtonWaterTank", &MMOUIRoot::OnButtonWaterTank).operation("OnButtonHome", &MMOUIRoot::OnButtonHome);
}

void MMOUIRoot::onCreate() {
  if (!Init()) return;
  VillageFade::Set(m_kFade.get());
  // Fits the screen at once instead of leaving it to the first frame update.
  onFrame();
  if (auto* buttons = object().find<engine::TweenPlayer>("BottomRight/Group_Buttons")) buttons->playForward();
}

void MMOUIRoot::onFrame() {
  if (m_bRescaleResolution) FitNarrowScreen(object());
}

// The scene shows once everything is in its place.
engine::Routine MMOUIRoot::OpenCurtain() {
  co_await engine::endOfFrame();
  // Done before the check below, so the preview gets its size also where the scene opens the
  // curtain itself.
  if (auto* viewer = MMOScreenShotViewer::Instance()) viewer->SettingFromUIRoot(object().get<engine::UiRoot>());
  if (!m_bOpensCurtain) co_return;
  // Instance() is asked anew at each check, and a missing manager counts as ready; otherwise a
  // scene without one would stay behind the curtain for good. The camera below is treated alike.
  co_await engine::waitUntil([] {
    const MMOActorManager* manager = MMOActorManager::Instance();
    return !manager || manager->IsStartEnd();
  });
  co_await engine::waitUntil([] {
    const TargetAttachCamera* camera = TargetAttachCamera::Instance();
    return !camera || camera->IsPlaced();
  });
  VillageFade::In();
}

// --- buttons ---

void MMOUIRoot::OnButtonPetInventory() {
  WindowManager::ClosePetAction(true);
  WindowManager::TogglePetInventory();
}

void MMOUIRoot::OnButtonWaterTank() {
  const RecvGlobalData& data = RecvGlobalData::Instance();
  WindowManager::ClosePetAction(true);
  WindowManager::OpenWaterTank(data.m_lIdx, data.m_strNickname, {});
}

void MMOUIRoot::OnButtonHome() {
  WindowManager::ClosePetAction(true);
  // GoMyRoom is only handed over here; the popup decides whether it runs.
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::AskGoHome, MMOPortal::GoMyRoom);
}

}  // namespace client
