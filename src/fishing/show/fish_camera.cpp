/*
 * Takes over the main camera while the player fishes. Throw stores the present view and starts
 * mode 1, a catch brings mode 2 and after a while mode 3, and End puts the view back. In between,
 * Process is called through onDriveCamera and draws the camera a share of the way towards the
 * mode's place beside the player.
 */
#include "fishing/show/fish_camera.h"

#include <utility>

#include "avatar/avatar_frame.h"
#include "engine/render/camera.h"
#include "engine/scene/description.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/actors/mmo_actor_player.h"

namespace client {
namespace {

void ShowNamePlates(bool bShow) {
  if (MMOActorController* control = MMOActorController::Instance()) control->NameUIPanelAlpha(bShow ? 1 : 0.01f);
}

engine::Mat4 GetBoatPlace(const MMOActorPlayer& kPlayer) {
  const MMOActorNetProp* const boat = kPlayer.GetRidingNetProp();
  // Ashore the place is the identity, the same in each frame, so RideAlong finds no movement.
  return boat != nullptr ? boat->object().matrix() : engine::Mat4(1.0f);
}

}  // namespace

void FishCamera::describe(engine::Description& d) {
  using C = FishCamera;
  d.field("m_vPosOffset", &C::m_vPosOffset).field("m_vRotOffset", &C::m_vRotOffset);
  d.field("m_vPosOffset2", &C::m_vPosOffset2).field("m_vRotOffset2", &C::m_vRotOffset2);
  d.field("m_vPosOffset3", &C::m_vPosOffset3).field("m_vRotOffset3", &C::m_vRotOffset3);
  d.field("m_vPosOffset4", &C::m_vPosOffset4).field("m_vRotOffset4", &C::m_vRotOffset4);
  d.field("m_fFOV", &C::m_fFOV).field("m_fMode2Duration", &C::m_fMode2Duration);
  d.field("m_fLerpSpeed", &C::m_fLerpSpeed).field("m_fLerpSpeed2", &C::m_fLerpSpeed2);
  d.field("m_fLerpSpeed4", &C::m_fLerpSpeed4);
}

void FishCamera::onCreate() {
  if (!Init()) return;
  m_iStateListener =
      FishingFront::current().onStateChanged.add([this](eMMOFishingState eState) { OnFishingStateChanged(eState); });
}

void FishCamera::Terminate() {
  // Both listeners hold this object, so they must be gone before it is; SetMode(0) removes the one
  // that drives the camera.
  FishingFront::current().onStateChanged.remove(m_iStateListener);
  SetMode(0);
}

void FishCamera::OnFishingStateChanged(eMMOFishingState eState) {
  if (eState == eMMOFishingState::Throw) ChangeFishMode();
  if (eState == eMMOFishingState::Succeed_Step1 && IsOn()) SetMode(2);
  if (eState == eMMOFishingState::End) Restore();
}

void FishCamera::ChangeFishMode() {
  const MMOActorPlayer* const player = MMOActorController::ms_kTargetPlayer.get();
  m_kCamera = engine::Camera::main(world());
  if (player == nullptr || !m_kCamera) return;
  const engine::SceneObject& place = m_kCamera->object();
  // Kept relative to the player, so that after a boat trip the view comes back to where the player
  // is then.
  m_vKeepPos = place.position() - player->object().position();
  m_qKeepRot = place.rotation();
  // The target is the present value too, so the field of view holds still until mode 2 sets its
  // own.
  m_fKeepFOV = m_fTargetFOV = m_kCamera->fieldOfView;
  m_mtxBoat = GetBoatPlace(*player);
  // The sign tells to which side of the player the camera looks. With the player facing (0, 0, 1)
  // and the camera (1, 0, 0), y is 1 and the left view is taken; 0 counts as left as well.
  m_bLeft = glm::cross(player->GetForward(), place.forward()).y >= 0;
  SetMode(1);
  ShowNamePlates(false);
}

void FishCamera::SetMode(int iMode) {
  FishingFront& front = FishingFront::current();
  // Added only on the way out of mode 0 and removed on the way back, so modes 1 to 3 share one
  // driver.
  if (iMode != 0 && m_iMode == 0) m_iDriver = front.onDriveCamera.add([this] { Process(); });
  if (iMode == 0 && m_iMode != 0) front.onDriveCamera.remove(m_iDriver);
  m_iMode = iMode;
  m_kTimer.Reset();
  if (iMode == 2) m_fTargetFOV = m_fFOV;
}

void FishCamera::Restore() {
  if (!IsOn()) return;
  // Stops the driver first, so that Process no longer pulls at the view which is put back here.
  SetMode(0);
  if (m_kCamera) {
    const MMOActorPlayer* const player = MMOActorController::ms_kTargetPlayer.get();
    m_kCamera->fieldOfView = m_fKeepFOV;
    if (player != nullptr) m_kCamera->object().setPose(player->object().position() + m_vKeepPos, m_qKeepRot);
  }
  ShowNamePlates(true);
  FishingFront::current().onCameraEnd.run();
}

FishCamera::View FishCamera::GetView() const {
  switch (m_iMode) {
    case 2:
      return {m_vPosOffset3, m_vRotOffset3, m_fLerpSpeed2};
    case 3:
      return {m_vPosOffset4, m_vRotOffset4, m_fLerpSpeed4};
    default:
      return m_bLeft ? View{m_vPosOffset2, m_vRotOffset2, m_fLerpSpeed}
                     : View{m_vPosOffset, m_vRotOffset, m_fLerpSpeed};
  }
}

// On a boat under way the view would stay behind.
void FishCamera::RideAlong(const MMOActorPlayer& kPlayer) {
  const engine::Mat4 now = GetBoatPlace(kPlayer);
  if (now == m_mtxBoat) return;
  // Undoes the boat's old place and applies the new one. A boat that went from x = 10 to x = 12
  // without turning shifts the camera by 2.
  const engine::Mat4 moved = now * glm::inverse(std::exchange(m_mtxBoat, now));
  engine::SceneObject& place = m_kCamera->object();
  place.setPose(engine::transformPoint(moved, place.position()), glm::quat_cast(moved) * place.rotation());
}

void FishCamera::Process() {
  const MMOActorPlayer* const player = MMOActorController::ms_kTargetPlayer.get();
  if (player == nullptr || !m_kCamera) return;
  // Comes before the blending, which then starts from a place that has already moved with the
  // boat.
  RideAlong(*player);
  const View view = GetView();
  const engine::SceneObject& model = player->GetViewTransform();
  // The picture with the fish shows all of its angler, also a tall one with a high hat.
  constexpr float kHighest = 1.24f;
  const MMOCustomActor* const avatar = player->GetViewActor();
  // Stretches the offset from the player; 1 leaves it as set.
  const float distance = m_iMode == 1 || avatar == nullptr ? 1 : GetDistanceFor(*avatar, kHighest);
  // At a speed of 5, a frame of 0.02 seconds covers a tenth of what is left, so the camera slows
  // down as it arrives.
  const float share = world().clock().deltaTime() * view.fLerpSpeed;
  engine::SceneObject& place = m_kCamera->object();
  place.setPose(engine::lerp(place.position(), model.toWorld(view.vPosOffset * distance), share),
                engine::slerp(place.rotation(), model.rotation() * engine::fromEuler(view.vRotOffset), share));
  m_kCamera->fieldOfView = engine::lerp(m_kCamera->fieldOfView, m_fTargetFOV, share);
  // The timer began with mode 2. The new view counts from the next call on.
  if (m_iMode == 2 && m_kTimer.GetElapsedTime() >= m_fMode2Duration) SetMode(3);
}

}  // namespace client
