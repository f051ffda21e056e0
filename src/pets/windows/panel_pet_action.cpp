/*
 * Lays a ring of buttons over a pet and turns a press into an action, and often words, of the
 * pet's owner. OpenWindow takes the pet, listens to its animation and starts the tween; onLate
 * keeps the ring over the pet or closes it. The listener outlives the closing, because a meal that
 * starts from here must lock the player's controls and be reported when it ends. It is removed
 * when the window opens again or is destroyed.
 */
#include "pets/windows/panel_pet_action.h"

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tween_player.h"
#include "engine/ui/ui_camera.h"
#include "net/socket/client.h"
#include "net/socket/tcp_packet_send.h"
#include "net/web/common_web_packet_process.h"
#include "pets/mmo_actor_pet.h"
#include "pets/windows/string_ids.h"
#include "screens/common/tell.h"
#include "tables/string_manager.h"
#include "ui/windows/label_text.h"
#include "village/actors/mmo_actor_controller.h"

namespace client {
namespace {

// The order counts: the icon at index i gets the sprite numbered i + 1 in UpdateSprites.
constexpr std::array kIcons{"Group_Button/Button_Sit/Icon", "Group_Button/Button_Feed/Icon",
                            "Group_Button/Button_Lie/Icon", "Group_Button/Button_Stroke/Icon"};

void ReportMeal(std::int64_t lPetIDX) {
  CommonWebPacketProcess* const web = CommonWebPacketProcess::Instance();
  if (web != nullptr) web->WhenFree([web, lPetIDX] { web->Send_Packet_PetFeed(lPetIDX, {}, TellFailure); });
}

}  // namespace

void Panel_PetAction::describe(engine::Description& d) {
  WindowBase::describe(d);
  d.operation("OnButtonAction", &Panel_PetAction::OnButtonAction);
}

void Panel_PetAction::onCreate() {
  m_kPlayTween = object().get<engine::TweenPlayer>();
  for (std::size_t i = 0; i < kIcons.size(); ++i) m_arrIconSprite[i] = object().find<engine::SpriteWidget>(kIcons[i]);
  const engine::SceneObject* const buttons = object().find("Group_Button");
  // Texts go by the order of the children in the scene: child 0 gets PetActions, child 2 gets
  // PetActions + 2.
  for (int i = 0; buttons != nullptr && i < buttons->childCount(); ++i) {
    SetLabelText(engine::Ref(buttons->child(i)->find<engine::Label>("Label")), string_id::PetActions + i);
  }
}

void Panel_PetAction::onDestroy() {
  // The listener holds a bare pointer to this window, so it must not stay with a pet that outlives
  // it.
  if (m_kPetActor) m_kPetActor->onAniStateChanged.remove(m_iListener);
}

// --- opening and closing ---

void Panel_PetAction::OpenWindow(const WindowArguments& kArguments) {
  // This has to come before m_kPetActor changes, since m_iListener belongs to the former pet.
  // Otherwise that pet's meals would still be handled here, as if they were the new one's.
  if (m_kPetActor) m_kPetActor->onAniStateChanged.remove(m_iListener);
  m_kPetActor = dynamic_cast<MMOActorPet*>(kArguments.kSubject.get());
  m_bIsClosing = false;
  if (!m_kPetActor) return OnButtonClose();
  m_iListener =
      m_kPetActor->onAniStateChanged.add([this](eMMOActorAnimationState eState, eMMOActorAnimationState ePrevState) {
        OnPetAniStateChanged(eState, ePrevState);
      });
  m_fOpenTime = world().clock().preciseRealTime();
  UpdateSprites();
  UpdatePosition();
  if (m_kPlayTween) m_kPlayTween->playForward();
}

void Panel_PetAction::OnCloseWindow() {
  m_bIsClosing = true;
  if (m_kPlayTween) m_kPlayTween->playBackward();
}

void Panel_PetAction::UpdateSprites() {
  const std::string kind = m_kPetActor->GetKind();
  // Names count from one with two digits: for a kind "dog", index 0 gives "btn_dog_pet01".
  for (std::size_t i = 0; i < m_arrIconSprite.size(); ++i) {
    if (m_arrIconSprite[i]) {
      m_arrIconSprite[i]->setSprite("btn_" + kind + "_pet" + engine::padded(static_cast<std::int64_t>(i) + 1, 2));
    }
  }
}

// --- over the pet ---

void Panel_PetAction::onLate() {
  if (!m_kPetActor || !m_kPetActor->IsPathAlive()) return;
  constexpr double kFollows = 1;
  // For the first second the ring follows a moving pet. After that it closes, unless the pet has
  // no owner, in which case it keeps following.
  if (world().clock().preciseRealTime() - m_fOpenTime > kFollows && m_kPetActor->GetOwner() != nullptr) {
    OnButtonClose();
  } else {
    UpdatePosition();
  }
}

void Panel_PetAction::UpdatePosition() {
  const engine::Camera* const camera = engine::Camera::main(world());
  const engine::UiCamera* const screen = engine::UiCamera::forLayer(object().layer());
  if (!m_kPetActor || camera == nullptr || screen == nullptr || object().parent() == nullptr) return;
  const engine::Vec3 pixels = camera->worldToScreen(m_kPetActor->GetCenter());
  // The point on the screen is turned into the parent's own coordinates, as the ring's local
  // position is set. Where there is no such point, the ring stays where it was.
  const auto place = screen->pointOn(*object().parent(), engine::Vec2(pixels));
  if (place) object().setLocalPosition({place->x, place->y, 0});
}

// --- what the pet does ---

void Panel_PetAction::OnButtonAction(std::int32_t iPetAction) {
  MMOActorPlayer* const owner = m_kPetActor ? m_kPetActor->GetOwner() : nullptr;
  // A press while the closing tween still runs is dropped, so one opening gives one action at
  // most.
  if (owner == nullptr || m_bIsClosing) return;
  // Actions count from one: 1 gives MMO_ACTOR_ACTION_PET1 itself, 3 the second one after it.
  const auto action = static_cast<std::uint8_t>(MMO_ACTOR_ACTION_PET1 + iPetAction - 1);
  const std::string words = StringManager::GetString(string_id::WordsForPet + iPetAction);
  const bool bSpeaks = words != "-";
  // With a connection the action and the words are only sent from here; without one the owner
  // plays and says them directly.
  if (Client::m_RealTimeConnected) {
    TcpPacketSend::Send_CLIENT_ACTION_REQ(action, owner->object().position(), owner->GetRotation(), engine::Vec3(0), 0);
    if (bSpeaks) TcpPacketSend::Send_CHATTING_REQ(false, words);
  } else {
    owner->PlayAction(action, engine::Vec3(0), 0);
    if (bSpeaks) owner->SetSpeech(words, 2);
  }
  OnButtonClose();
}

// Also after the ring has closed: while the pet eats, its owner stays with it.
void Panel_PetAction::OnPetAniStateChanged(eMMOActorAnimationState eState, eMMOActorAnimationState ePrevState) {
  if (eState == MMO_ACTOR_ANISTATE_EAT) MMOActorController::SetLock(eControlLock::PetMeal, true);
  // From here on the pet has just stopped eating. The lock goes whatever comes next, but the meal
  // is reported only if the pet falls back to idling, not if something else has interrupted it.
  if (ePrevState != MMO_ACTOR_ANISTATE_EAT) return;
  MMOActorController::SetLock(eControlLock::PetMeal, false);
  if (MMOActorBase::IsIdleAniState(eState)) ReportMeal(m_kPetActor->GetIdx());
}

}  // namespace client
