/*
 * Turns the fishing states of an avatar into what is seen: its animation, the rod's line, the fish
 * at the bobber and the catch in the hand. ChangeState is the entry; it finds the player first,
 * and the helpers it calls rely on that. Throw looks up the rod and creates the fish below the
 * bobber, later states pass commands on to both, and onFrame moves the line's target while
 * throwing or pulling. The fish in the water and the one in the hand belong to this class and are
 * removed when a state ends them or the actor is destroyed.
 */
#include "fishing/show/mmo_fishing_actor.h"

#include "avatar/avatar_assets.h"
#include "avatar/mmo_custom_actor.h"
#include "engine/animation/clip_player.h"
#include "engine/graphics/material.h"
#include "engine/graphics/shader.h"
#include "engine/render/renderer.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "fishing/play/mmo_fishing_rod.h"
#include "fishing/show/mmo_dummy_fish.h"
#include "foundation/bundle_asset.h"
#include "goods/mmo_fishing_utility.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/game_table_data_util.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_pet_base.h"

namespace client {
namespace {

// An item without a row in the table counts as a fish.
bool IsTrash(std::int32_t iItemID) {
  const auto* const item = GameTableDataUtil::GetGameData<Data_Item>(iItemID);
  return item != nullptr && item->Type == Data_Item::kOtherCatch;
}

// Drawn over everything, so that nothing hides the player's own catch.
void DrawOnTop(const engine::SceneObject& kFish) {
  auto* const surface = kFish.getBelow<engine::Renderer>();
  const auto material = surface != nullptr ? surface->material() : nullptr;
  // The other shader is found by name, the present one's with a suffix, so a model's shader needs
  // a counterpart called that way.
  if (material != nullptr && material->shader() != nullptr)
    material->setShader(material->shader()->name() + "_TopMost");
}

// In a hand, as large as its kind is, whatever the avatar's bones are scaled by.
engine::SceneObject* CreateResultFish(std::int32_t iItemID, engine::SceneObject& kParentBone) {
  const MMOItemData* const look = MMOFishingUtility::FindLook(iItemID);
  engine::SceneObject* const model =
      look != nullptr && !look->meshPath.empty() ? LoadTemplate(AvatarAssets::kFish, look->meshPath) : nullptr;
  // Without a look, a mesh path or a template there is nothing to hold up, and the caller keeps an
  // empty reference.
  if (model == nullptr) return nullptr;
  engine::SceneObject* const fish = engine::World::current().clone(*model, &kParentBone);
  const engine::Vec3 turn = IsTrash(iItemID) ? engine::Vec3(0, 90, 90) : engine::Vec3(0, 0, -135);
  // Dividing by the bone's world scale cancels it: a look of scale 2 on a bone scaled by 0.5 gets
  // the local scale 4 and is seen at 2.
  fish->setLocalPose(engine::Vec3(0), engine::fromEuler(turn), engine::Vec3(look->scale) / kParentBone.worldScale());
  const engine::SceneObject* const body = fish->child(0);
  if (auto* clips = body != nullptr ? body->get<engine::ClipPlayer>() : nullptr) clips->play("Flop");
  return fish;
}

}  // namespace

void MMOFishingActor::describe(engine::Description& d) {
  using C = MMOFishingActor;
  d.field("lineLength", &C::lineLength).field("pullingCurve", &C::pullingCurve);
  d.field("pullingSpeed", &C::pullingSpeed).field("pullingLineLengthFactor", &C::pullingLineLengthFactor);
  d.field("pullingAnimatorStrengthFactor", &C::pullingAnimatorStrengthFactor);
  d.field("pullingTargetDelay", &C::pullingTargetDelay);
}

void MMOFishingActor::onDestroy() {
  RemoveResultFish();
  // The fish in the water is cloned without a parent, so it would not go together with the avatar.
  RemoveDummyFish();
}

MMOActorPlayer* MMOFishingActor::GetPlayer() {
  // Looked up at the first use and then kept. The other methods read m_kPlayer directly, which is
  // why ChangeState calls this before anything else.
  if (!m_kPlayer) m_kPlayer = object().get<MMOActorPlayer>();
  return m_kPlayer.get();
}

// Without a player the state is neither stored nor announced. The parameter matters to Throw and
// Catch alone, and the listeners run last, when the rod and the fish are already in their new
// state.
void MMOFishingActor::ChangeState(std::int32_t iState, std::int32_t iParam) {
  MMOActorPlayer* const player = GetPlayer();
  if (player == nullptr) return;
  m_eState = static_cast<eState>(iState);
  switch (m_eState) {
    case eState::Idle:
      Rest();
      break;
    case eState::Throw:
      Throw(iParam);
      break;
    case eState::TakeBait:
      if (m_kDummyFish) m_kDummyFish->ChangeState(MMODummyFish::eState::TakeBait);
      break;
    case eState::Pull:
      Pull();
      break;
    case eState::Catch:
      player->ChangeAniState(MMO_ACTOR_ANISTATE_FISHING_CATCH, true);
      RemoveDummyFish();
      HoldUp(iParam);
      break;
    case eState::Put:
      player->ChangeAniState(MMO_ACTOR_ANISTATE_FISHING_PUT, true);
      break;
    case eState::Miss:
      player->ChangeAniState(MMO_ACTOR_ANISTATE_FISHING_MISS, true);
      RemoveDummyFish();
      break;
    case eState::Cancel:
      player->ChangeAniState(MMO_ACTOR_ANISTATE_FISHING_CANCEL, true);
      RemoveDummyFish();
      break;
  }
  onStateChanged.run(iState);
}

// The line hangs from the rod again, or it would stay in the water.
void MMOFishingActor::Rest() {
  m_kPlayer->ChangeAniState(m_kPlayer->IsHungry() ? MMO_ACTOR_ANISTATE_IDLE_HUNGRY : MMO_ACTOR_ANISTATE_IDLE, true);
  if (m_kFishingRod) {
    m_kFishingRod->SetLoose(false);
    m_kFishingRod->EnableSimulation(true);
  }
  RemoveResultFish();
  RemoveDummyFish();
}

void MMOFishingActor::Throw(std::int32_t iItemID) {
  // Comes before GetTargetOffset is used below; otherwise the fish would be placed by the length
  // that the last pull left behind.
  m_fLineLength = lineLength;
  m_kPlayer->ChangeAniState(MMO_ACTOR_ANISTATE_FISHING_THROW, true);
  const MMOCustomActor* const view = m_kPlayer->GetViewActor();
  const engine::SceneObject* const held =
      view != nullptr ? view->GetEquipItemObject(eMMOAttachableBone::RightHand) : nullptr;
  // Looked up at each throw, since the avatar may hold another rod by now. With no rod there is no
  // fish either, but the animation and the pet's event still take place.
  m_kFishingRod = held != nullptr ? held->getBelow<MMOFishingRod>() : nullptr;
  RemoveDummyFish();
  if (m_kFishingRod) {
    m_kFishingRod->SetLoose(true);
    const engine::SceneObject* const model = LoadTemplate(AvatarAssets::kFish, "Fish_Dummy");
    engine::SceneObject* const bobber = m_kFishingRod->GetBobber();
    if (model != nullptr && bobber != nullptr) m_kDummyFish = world().clone(*model)->get<MMODummyFish>();
    if (m_kDummyFish) {
      // The fish gets its place and the bobber first; Wait then starts the timer for its first
      // nibble.
      m_kDummyFish->Initialize(object(), GetTargetOffset(), *bobber, WATER_HEIGHT, IsTrash(iItemID));
      m_kDummyFish->ChangeState(MMODummyFish::eState::Wait);
    }
  }
  if (MMOActorPetBase* pet = m_kPlayer->GetPet()) pet->FireEvent({.eKind = eMMOActorPetEvent::WaitForFishing});
}

void MMOFishingActor::Pull() {
  m_kPlayer->ChangeAniState(MMO_ACTOR_ANISTATE_FISHING_PULL, true);
  // The pulling curve starts from its beginning with each pull.
  m_kPullingTimer.Reset();
  if (m_kFishingRod) m_kFishingRod->SetLoose(false);
  if (m_kDummyFish) m_kDummyFish->ChangeState(MMODummyFish::eState::Drag);
}

void MMOFishingActor::HoldUp(std::int32_t iItemID) {
  // A catch still in the hand from before would otherwise stay there next to the new one.
  RemoveResultFish();
  const MMOCustomActor* const view = m_kPlayer->GetViewActor();
  engine::SceneObject* const hand =
      view != nullptr ? view->GetSkeleton().FindBone(MMOCustomUtility::GetBoneName(eMMOAttachableBone::LeftHand))
                      : nullptr;
  if (hand != nullptr) m_kResultFish = CreateResultFish(iItemID, *hand);
  if (m_kResultFish && MMOActorManager::ms_kLocalPlayer.get() == m_kPlayer.get()) DrawOnTop(*m_kResultFish);
}

void MMOFishingActor::RemoveResultFish() {
  if (m_kResultFish) m_kResultFish->destroy();
  m_kResultFish.reset();
}

void MMOFishingActor::RemoveDummyFish() {
  // Vanish destroys the object, and the reference is dropped right after it so that no later state
  // is sent to it.
  if (m_kDummyFish) m_kDummyFish->ChangeState(MMODummyFish::eState::Vanish);
  m_kDummyFish.reset();
}

// --- the line ---

void MMOFishingActor::onFrame() {
  // The player is empty until the first change of state, and GetTargetOffset needs it.
  if (!m_kPlayer || (m_eState != eState::Pull && m_eState != eState::Throw)) return;
  if (m_eState == eState::Pull) {
    const float time = m_kPullingTimer.GetElapsedTime() * pullingSpeed;
    const float strength = pullingAnimatorStrengthFactor;
    // Blends between a steady 1 and the curve: with a factor of 0.4 and a curve value of 0.5 the
    // result is 0.8, and with a factor of 0 it stays at 1.
    m_kPlayer->SetAnimatorParameter("PullStrength", pullingCurve.evaluateRepeated(time) * strength + 1 - strength);
    // The line is shortest where the curve is highest: a length of 2 and a factor of 0.5 give 1.5
    // at a curve value of 1. The delay is added after the scaling by pullingSpeed, so it counts in
    // the curve's time.
    m_fLineLength = lineLength - pullingCurve.evaluateRepeated(pullingTargetDelay + time) * pullingLineLengthFactor;
  }
  if (!m_kFishingRod) return;
  const engine::Vec3 target = object().position() + GetTargetOffset();
  // The target lies one radius above the water, at 0.28, so that the bobber rests on the surface.
  m_kFishingRod->SetTargetPosition({target.x, WATER_HEIGHT + BOBBER_RADIUS, target.z});
}

// Who stands higher throws farther.
engine::Vec3 MMOFishingActor::GetTargetOffset() const {
  // An avatar at a height of 1.28 stands 1 above the bobber, so a line of 2 reaches 3 ahead. The
  // callers take just the horizontal part and set the height themselves.
  const float height = object().position().y - (WATER_HEIGHT + BOBBER_RADIUS);
  return m_kPlayer->GetForward() * (height + m_fLineLength);
}

}  // namespace client
