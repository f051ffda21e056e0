/*
 * Gives a pet its figure, voice and name plate and lets its state machine steer it. Events enter
 * through FireEvent and the machine is updated every frame in OnUpdate; MMOPetManager's three
 * value signals end in OnPetValueChanged, which redraws the plate. InitPet builds the figure for a
 * table id, and GrowUp uses it again to swap a baby's figure for the next form.
 */
#include "pets/mmo_actor_pet.h"

#include <memory>

#include "engine/physics/collider.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "goods/mmo_pet_utility.h"
#include "pets/mmo_pet_manager.h"
#include "tables/game_table_data_util.h"
#include "village/actors/mmo_local_prop.h"
#include "village/signs/mmo_user_name.h"

namespace client {

void MMOActorPet::InitUnit() {
  MMOActorPlayer::InitUnit();
  // The machine needs its actor and transitions before Start, because CreateState returns nothing
  // without an actor.
  m_kBrain.Initialize(*this);
  m_kBrain.Start();
  const auto show = [this](const MMOPetObjectPtr& kPet) { OnPetValueChanged(kPet); };
  m_iFeedListener = MMOPetManager::onPetFeedValueChanged.add(show);
  m_iGrowListener = MMOPetManager::onPetGrowValueChanged.add(show);
  m_iFriendshipListener = MMOPetManager::onPetFriendshipValueChanged.add(show);
}

void MMOActorPet::Terminate() {
  MMOActorPlayer::Terminate();
  ChangeAniState(MMO_ACTOR_ANISTATE_NONE, true);  // whoever waits for the end of its meal is told
  // The listeners captured this pet's pointer, so they must be gone before the pet is.
  MMOPetManager::onPetFeedValueChanged.remove(m_iFeedListener);
  MMOPetManager::onPetGrowValueChanged.remove(m_iGrowListener);
  MMOPetManager::onPetFriendshipValueChanged.remove(m_iFriendshipListener);
}

void MMOActorPet::OnUpdate() {
  m_kBrain.Update(world().clock().deltaTime());
  const MMOUserName* plate = GetNamePlate();
  // Looked for on each update until found, since the plate may appear later than the pet.
  if (plate != nullptr && !m_kPlateFade.HasSign()) m_kPlateFade.SetSign(plate->object());
  m_kPlateFade.Process(world());
}

bool MMOActorPet::FireEvent(const Event& kEvent) {
  // An event with nothing beyond its kind travels as null, which CreateState reads as no prop,
  // action 0 and not at once.
  const bool bBrings = kEvent.kProp != nullptr || kEvent.iAction != 0 || kEvent.bAtOnce;
  return m_kBrain.Fire(kEvent.eKind, bBrings ? std::make_shared<const Event>(kEvent) : nullptr);
}

// --- its form ---

bool MMOActorPet::IsBaby() const { return MMOPetUtility::GetNextPetID(m_iPetID) > 0; }

const char* MMOActorPet::GetKind() const {
  constexpr std::int32_t kCat = 1;
  // Any other value, or a pet without table data, counts as a dog.
  return m_kData != nullptr && m_kData->Tap == kCat ? "cat" : "dog";
}

bool MMOActorPet::InitPet(std::int32_t iPetID) {
  // The new figure brings its own collider, so whether the old one could be touched is noted
  // before the old figure is destroyed. Without an old collider the answer is yes.
  const bool bTouchable = !m_kCollider || m_kCollider->enabled();
  if (m_kPetModel) m_kPetModel->destroyNow();
  m_kPetModel = MMOPetUtility::CreatePetModel(iPetID, &object(), false);
  // On failure the old figure is already gone, while the id and table data still belong to it.
  if (!m_kPetModel) return false;
  m_iPetID = iPetID;
  m_kData = GameTableDataUtil::GetGameData<Data_Actor>(iPetID);
  TakeModel(*m_kPetModel);
  // Taps look for pets on the actors' layer.
  m_kPetModel->setLayerBelow(CommonActorUnitValue::g_iActorLayerNumber);
  m_kCollider = m_kPetModel->getBelow<engine::Collider>(engine::Include::Inactive);
  EnableCollider(bTouchable);
  m_bNeedUpdateUnitUIPosition = true;
  return true;
}

void MMOActorPet::GrowUp() {
  const std::int32_t iNext = MMOPetUtility::GetNextPetID(m_iPetID);
  if (iNext <= 0) return;
  // Turn and animation state are read before InitPet replaces the figure.
  const engine::Quat turn = GetViewTransform().localRotation();
  const eMMOActorAnimationState state = GetCurAniState();
  if (!InitPet(iNext)) return;
  m_kPetModel->setLocalRotation(turn);
  if (IsIdleAniState(state)) return;
  // The new figure doesn't know yet what it does.
  ChangeAniState(MMO_ACTOR_ANISTATE_NONE, false);
  ChangeAniState(state, true);
}

// Above its head its name would cover its owner's face.
void MMOActorPet::PlaceUnitUI() {
  constexpr float kBelowFeet = 0.22f;
  MMOActorPlayer::PlaceUnitUI();
  if (MMOUserName* plate = GetNamePlate()) plate->object().setPosition(object().position() - kBelowFeet * engine::kUp);
}

void MMOActorPet::SetMoveSpeed(float fSpeed) {
  constexpr float kShortLegs = 0.65f;
  // A baby told to move at 4 goes at 2.6.
  MMOActorPlayer::SetMoveSpeed(IsBaby() ? fSpeed * kShortLegs : fSpeed);
}

// --- what it does ---

// Somebody may sit there by now.
void MMOActorPet::OnArriveTargetLocalProp(MMOLocalProp& kProp, std::uint8_t bySeat, bool bCheckRange) {
  const int seat = kProp.GetFreePlayPos(bySeat, *this);
  if (seat < 0) {
    FireEvent({.eKind = eMMOActorPetEvent::Follow});
  } else {
    // If the seat isn't the one it walked to, the range is checked even when the caller didn't
    // ask: sent to seat 1 but given seat 2, it may stand too far off.
    DoLocalPropPlay(kProp, static_cast<std::uint8_t>(seat), bCheckRange || seat != bySeat);
  }
}

bool MMOActorPet::IsAboardWithOwner() const { return GetOwner() != nullptr && GetOwner()->IsOnDeck() && IsOnDeck(); }

// On a boat the place beside its owner may lie beyond the rail, so it takes one on the deck.
engine::NavPath MMOActorPet::GetWayTo(const engine::Vec3& vTarget) const {
  constexpr float kBeside = 2;
  const auto place = IsAboardWithOwner() ? GetPlaceOnDeck(vTarget, kBeside) : std::nullopt;
  // The plain target serves both when they aren't aboard together and when the deck offers no
  // place.
  return MMOActorPlayer::GetWayTo(place.value_or(vTarget));
}

void MMOActorPet::PlayPetSound(int iType) {
  if (m_kData == nullptr) return;
  // Gives names such as "cat_baby" or "dog_adult".
  const std::string clip = std::string(GetKind()) + (IsBaby() ? "_baby" : "_adult");
  if (iType == 0) {
    run(PlayThreeTimes(clip));
  } else {
    Play3DAudio(clip, 0, false);
  }
}

// Takes the name by value because the routine outlives the caller's string. The pauses put the
// sounds at about 0.5, 1.5 and 2.5 seconds.
engine::Routine MMOActorPet::PlayThreeTimes(std::string strClip) {
  for (const float fPause : {0.5f, 1.0f, 1.0f}) {
    co_await engine::waitSeconds(fPause);
    Play3DAudio(strClip, 0, false);
  }
}

void MMOActorPet::OnPetValueChanged(const MMOPetObjectPtr& kPet) {
  // The signals reach every pet's listener, so each one picks out its own by index.
  if (kPet->m_IDX != GetIdx() || m_kData == nullptr) return;
  const bool bHungry = MMOPetUtility::IsHungry(kPet->m_iFeedValue);
  // Set before the plate is looked for, so hunger is kept up to date without a plate too.
  SetHungry(bHungry);
  MMOUserName* const plate = GetNamePlate();
  if (plate == nullptr) return;
  constexpr float kFull = 100;
  // A feed value of 40 fills the bar to 0.4.
  plate->SetProgress(static_cast<float>(kPet->m_iFeedValue) / kFull, false);
  plate->SetProgressColor(bHungry ? engine::Color{1, 0, 0} : engine::Color{});
  plate->SetIcon(IsBaby() ? "pet_icon01" : "pet_icon02");
  // A baby's icon fills with the time to its growth, a grown pet's with its friendship cycle.
  plate->SetIconProgress(IsBaby() ? MMOPetUtility::GetCycleShare(kPet->m_kGrowDate, m_kData->GrowCycle)
                                  : MMOPetUtility::GetCycleShare(kPet->m_kFriendshipDate, m_kData->FriendshipCycle));
}

}  // namespace client
