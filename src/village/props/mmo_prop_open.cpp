/*
 * Opens screens from things in the scene. A door runs through a cycle: OpenPanel plays the
 * opening, a routine waits and asks PanelChanger for the panel, and PlayCloseDoor ends it, called
 * back by the panel or directly if none opened. m_bOpen guards that cycle, and the stick's
 * collider is off for as long as the flag is set. The popup component keeps no state and hands its
 * operations on to WindowManager.
 */
#include "village/props/mmo_prop_open.h"

#include <utility>

#include "engine/animation/clip_player.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "foundation/callbacks.h"
#include "foundation/sound/sound_manager.h"
#include "net/web/recv_global_data.h"
#include "ui/panel_changer.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_analog_move_handler.h"

namespace client {
namespace {

void PlaySound(const char* strName) { SoundManager::PlayMMOSFX(strName, 0); }

void EnableStick(bool bEnable) {
  // Without a stick in the scene there is nothing to switch, and the door works all the same.
  if (auto* stick = MMOAnalogMoveHandler::Instance()) stick->SetCollider(bEnable);
}

}  // namespace

// --- doors ---

void MMOPropOpenPanel::describe(engine::Description& d) {
  d.field("m_ePanelType", &MMOPropOpenPanel::m_ePanelType).operation("OpenPanel", &MMOPropOpenPanel::OpenPanel);
}

void MMOPropOpenPanel::onCreate() { m_kAnimation = object().get<engine::ClipPlayer>(); }

void MMOPropOpenPanel::OpenPanel() {
  // Sets the flag and tests its old value in one step, so a second tap while the door is open
  // starts neither the clip nor another routine.
  if (std::exchange(m_bOpen, true)) return;
  PlayOpenDoor();
  run(ProcessOpenPanel());
}

void MMOPropOpenPanel::PlayOpenDoor() {
  EnableStick(false);
  if (m_kAnimation) m_kAnimation->play("FXAnim_Closet_Door_Open");
  PlaySound("Open5");
}

engine::Routine MMOPropOpenPanel::ProcessOpenPanel() {
  // Gives the opening clip half a second before the panel covers it.
  co_await engine::waitSeconds(0.5f);
  // On a false return the door is closed right here. Otherwise m_bOpen would stay set and the
  // stick off, and no further tap would get past OpenPanel.
  if (!PanelChanger::OpenPanel(m_ePanelType, IfAlive(this, &MMOPropOpenPanel::PlayCloseDoor))) PlayCloseDoor();
}

void MMOPropOpenPanel::PlayCloseDoor() {
  // The flag and the stick are released before the closing clip, not after it.
  m_bOpen = false;
  EnableStick(true);
  run(ProcessCloseDoor());
}

engine::Routine MMOPropOpenPanel::ProcessCloseDoor() {
  if (m_kAnimation) m_kAnimation->play("FXAnim_Closet_Door_Close");
  // The sound belongs to the end of the movement, so it comes 0.6 seconds after the clip has
  // started.
  co_await engine::waitSeconds(0.6f);
  PlaySound("DoorClose");
}

// --- windows ---

void MMOPropOpenPopup::describe(engine::Description& d) {
  using P = MMOPropOpenPopup;
  d.operation("OpenInventory", &P::OpenInventory).operation("OpenPetInventory", &P::OpenPetInventory);
  d.operation("OpenItemShop", &P::OpenItemShop).operation("OpenPetShop", &P::OpenPetShop);
  // These operations take no argument; the template parameter supplies it. OpenItemShopToy, for
  // example, ends in OpenItemShop(3).
  d.operation("OpenItemShopLifting", &P::OpenShopOf<0>).operation("OpenItemShopMakeUp", &P::OpenShopOf<1>);
  d.operation("OpenItemShopFishing", &P::OpenShopOf<2>).operation("OpenItemShopToy", &P::OpenShopOf<3>);
  d.operation("OpenItemShopSnack", &P::OpenShopOf<4>).operation("OpenItemShopDyeing", &P::OpenShopOf<5>);
  // OpenWorkbook takes its grade from the caller, while the others have it built in: SelectGrade
  // passes 0, Grade4 passes 4.
  d.operation("OpenWorkbook", &P::OpenWorkbook).operation("OpenWorkbook_SelectGrade", &P::OpenGrade<0>);
  d.operation("OpenWorkbook_Grade1", &P::OpenGrade<1>).operation("OpenWorkbook_Grade2", &P::OpenGrade<2>);
  d.operation("OpenWorkbook_Grade3", &P::OpenGrade<3>).operation("OpenWorkbook_Grade4", &P::OpenGrade<4>);
  d.operation("OpenWorkbook_Grade5", &P::OpenGrade<5>).operation("OpenWorkbook_Grade6", &P::OpenGrade<6>);
  d.operation("OpenMMOFeed", &P::OpenMMOFeed).operation("OpenFishingInfo", &P::OpenFishingInfo);
  d.operation("OpenWaterTank", &P::OpenWaterTank);
}

void MMOPropOpenPopup::OpenInventory() { WindowManager::OpenInventory(); }

void MMOPropOpenPopup::OpenPetInventory() { WindowManager::OpenPetInventory(); }

void MMOPropOpenPopup::OpenItemShop(std::int32_t iItemShopType) { WindowManager::OpenItemShop(iItemShopType, {}); }

void MMOPropOpenPopup::OpenPetShop() { WindowManager::OpenPetShop(true, {}); }

void MMOPropOpenPopup::OpenWorkbook(std::int32_t iGrade) {
  // Looks for the word anywhere in the scene's name, with its capital letter: "School" and
  // "OldSchool" would both count, "MyRoom" doesn't.
  const bool inSchool = world().activeScene().find("School") != std::string::npos;
  WindowManager::OpenMMOWorkbook(inSchool, iGrade);
}

void MMOPropOpenPopup::OpenMMOFeed() { WindowManager::OpenMMOFeed(); }

void MMOPropOpenPopup::OpenFishingInfo(std::int32_t iArea) { WindowManager::OpenFishingInfo(iArea, {}); }

void MMOPropOpenPopup::OpenWaterTank() {
  const RecvGlobalData& data = RecvGlobalData::Instance();
  // The tank is opened with the number and nickname held in RecvGlobalData, that is, for the
  // player himself.
  WindowManager::OpenWaterTank(data.m_lIdx, data.m_strNickname, {});
}

}  // namespace client
