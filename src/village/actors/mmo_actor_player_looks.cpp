// What an avatar wears and holds and what that does to it, its pet and its sounds.
#include <utility>

#include "avatar/mmo_custom_actor.h"
#include "engine/physics/collider.h"
#include "engine/scene/world.h"
#include "records/mmo_custom_utility.h"
#include "tables/game_table_data_util.h"
#include "village/actors/mmo_actor_fx_manager.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_pet_base.h"
#include "village/actors/mmo_actor_player.h"
#include "village/actors/mmo_ice_fx.h"
#include "village/actors/mmo_local_prop.h"

namespace client {

// Applies what the shown figure wears and holds to the avatar's weapon row, jump power and move
// speed, and runs its ice, sounds and pet. SetViewActor and SetUserCustomData let the base class
// take the change first, because DoCustomEffect and RefreshWeapon then read it back through the
// view actor. Clothes act through SwitchEffect, which shifts speed and jump by differences, so
// each switching on needs its switching off. The pet shares the avatar's speed: SpawnPet hands it
// over at the start and SwitchEffect after each known effect.
void MMOActorPlayer::SetViewActor(MMOCustomActor* kView) {
  MMOActorBase::SetViewActor(kView);
  DoCustomEffect();
  RefreshWeapon();
}

void MMOActorPlayer::SetUserCustomData(const MMOUserCustomData& kData) {
  MMOActorBase::SetUserCustomData(kData);
  m_bNeedUpdateUnitUIPosition = true;
  DoCustomEffect();
  RefreshWeapon();
}

// Without a view actor callers get one shared default record, static so that the reference stays
// valid after the return.
const MMOUserCustomData& MMOActorPlayer::GetUserCustomData() const {
  static const MMOUserCustomData kNothing;
  return GetViewActor() != nullptr ? GetViewActor()->GetCustomData() : kNothing;
}

// --- what it holds ---

void MMOActorPlayer::EquipItem(std::uint8_t byBone, std::int32_t iItemID) {
  MMOCustomActor* const view = GetViewActor();
  if (view == nullptr) return;
  const auto bone = static_cast<eMMOAttachableBone>(byBone);
  if (iItemID != 0) {
    view->EquipItem(bone, iItemID, true, true);
  } else {
    view->UnequipItem(bone, true, true);
  }
  // Runs for either hand or any other bone, but only ever reads the right hand again.
  RefreshWeapon();
}

void MMOActorPlayer::RefreshWeapon() {
  // Cleared before the check, so that no row of an earlier weapon stays behind when there is no
  // view actor.
  m_kEquipWeaponData = nullptr;
  if (GetViewActor() == nullptr) return;
  const std::int32_t item = GetViewActor()->GetEquipItemID(eMMOAttachableBone::RightHand);
  m_kEquipWeaponData = item > 0 ? GameTableDataUtil::GetGameData<Data_Item>(item) : nullptr;
  m_onEquipItem.run(item);
}

void MMOActorPlayer::ShootWater(std::int32_t iProjectile) {
  // Comes before the checks: the avatar makes the move even where no projectile can be fired.
  ChangeAniState(MMO_ACTOR_ANISTATE_ATTACK, true);
  MMOActorManager* const manager = MMOActorManager::Instance();
  if (GetViewActor() == nullptr || manager == nullptr) return;
  const std::string_view bone = MMOCustomUtility::GetBoneName(eMMOAttachableBone::RightHand);
  const engine::SceneObject* const hand = GetViewActor()->GetSkeleton().FindBone(bone);
  // The projectile starts at the hand but flies by the avatar's rotation, not by that of the hand,
  // which swings with the animation.
  if (hand != nullptr) manager->FireProjectile(iProjectile, hand->position(), GetRotation(), this);
}

// --- what its clothes do ---

void MMOActorPlayer::DoCustomEffect() {
  const MMOUserCustomData& record = GetUserCustomData();
  const auto switchFashion = [this](std::int32_t iFashionID, bool bOn) {
    const Data_Fashion* const row = GameTableDataUtil::GetGameData<Data_Fashion>(iFashionID);
    if (iFashionID <= 0 || row == nullptr) return;
    SwitchEffect(row->Effect, bOn);
    SwitchEffect(row->Effect2, bOn);
  };
  for (std::size_t i = 0; i < m_arrEquipFashionID.size(); ++i) {
    const std::int32_t worn = record.clothData[i].fashionID;
    // Remembers the new ID while fetching the old. With 5 remembered and 7 worn, 5 is switched off
    // and 7 on; the next call finds 7 twice and skips the slot, else its bonus would count again.
    const std::int32_t last = std::exchange(m_arrEquipFashionID[i], worn);
    if (last == worn) continue;
    switchFashion(last, false);
    switchFashion(worn, true);
  }
}

void MMOActorPlayer::SwitchEffect(std::int32_t iEffectID, bool bOn) {
  enum eEffectType { kSpeed = 1, kJump = 2 };
  const Data_Effect* const row = GameTableDataUtil::GetGameData<Data_Effect>(iEffectID);
  if (iEffectID <= 0 || row == nullptr) return;
  // Taking off subtracts what putting on added: a speed of 3 with a value of 0.5 becomes 3.5 and
  // then 3 again. Other types change neither number, but listeners still hear of them.
  const float value = bOn ? row->Value : -row->Value;
  if (row->Type == kJump) m_fJumpPower += value;
  if (row->Type == kSpeed) SetMoveSpeed(m_fMoveSpeed + value);
  m_onEffectChanged.run(iEffectID, bOn);
  if (m_kPet) m_kPet->SetMoveSpeed(m_fMoveSpeed);
}

// --- effects and sounds ---

void MMOActorPlayer::PlayFX(std::int32_t iEffect) {
  if (MMOActorFXManager* effects = MMOActorFXManager::Instance()) effects->PlayFX(*this, iEffect);
}

void MMOActorPlayer::ShowIce(bool bShow) {
  if (GetViewActor() != nullptr) GetViewActor()->SetAnimatorSpeed(bShow ? 0.0f : 1.0f);
  if (bShow) {
    // An effect that is still there is played again rather than made anew.
    if (!m_kIceFX) m_kIceFX = MMOIceFX::Create(object());
    if (m_kIceFX) m_kIceFX->Play();
  } else if (m_kIceFX) {
    m_kIceFX->Stop();
    m_kIceFX.reset();
  }
  Play3DAudio(bShow ? "ice" : "icebreak", 0, false);
}

void MMOActorPlayer::Play3DAudio(std::string_view strClip, int iChannel, bool bKeepPlaying) {
  m_kSounds.Play(strClip, iChannel, bKeepPlaying);
}

// --- its pet ---

MMOActorPetBase* MMOActorPlayer::GetPet() const { return m_kPet.get(); }

// False without a pet as well as when the pet declines, so a caller can offer it something else.
bool MMOActorPlayer::TellPet(eMMOActorPetEvent eKind, std::int32_t iAction) {
  return m_kPet && m_kPet->FireEvent({.eKind = eKind, .iAction = iAction});
}

// A new one takes the place of the last, also on what it rides.
bool MMOActorPlayer::SpawnPet(std::int64_t lIdx, std::int32_t iPetID, std::string_view strName, bool bCollider,
                              bool bProgress) {
  engine::Vec3 position = object().position() + 0.5f * GetViewTransform().right();
  engine::Quat rotation = GetRotation();
  engine::Ref<MMOLocalProp> ridden;
  if (m_kPet) {
    // All this must be read before DespawnPet, which destroys the old pet's object and lets go of
    // it.
    position = m_kPet->object().position();
    rotation = m_kPet->GetRotation();
    ridden = m_kPet->GetRidingLocalProp();
    DespawnPet();
  }
  const engine::ClassInfo* const kind = engine::findClass("MMOActorPet");
  if (kind == nullptr) return false;
  engine::SceneObject* const holder = world().create(object().name() + "_Pet", object().parent());
  auto* const pet = dynamic_cast<MMOActorPetBase*>(holder->add(*kind));
  if (pet == nullptr || !pet->InitPet(iPetID)) {
    // The holder is in the scene by now and would stay there empty. The old pet is gone in this
    // case, too.
    holder->destroy();
    return false;
  }
  m_kPet = pet;
  pet->SetIdx(lIdx);
  pet->SetUserName(strName, bProgress);
  pet->SetOwner(*this);
  pet->SetPosImm3(position);
  pet->SetRotImm3(rotation);
  pet->SetMoveSpeed(m_fMoveSpeed);
  pet->EnableCollider(bCollider);
  if (ridden) {
    pet->FireEvent({.eKind = eMMOActorPetEvent::Ride, .kProp = ridden.get()});
  } else if (m_kRidingLocalProp) {
    // Only for a pet that had no seat of its own: it joins its sitting owner.
    pet->FireEvent({.eKind = eMMOActorPetEvent::Ride, .bAtOnce = true});
  }
  if (MMOActorManager* manager = MMOActorManager::Instance()) manager->AttachFootFX(*pet);
  return true;
}

void MMOActorPlayer::DespawnPet() {
  if (!m_kPet) return;
  m_kPet->SetDestroyFlag(true);
  // The object is reached through the reference, so that is reset last.
  m_kPet->object().destroy();
  m_kPet.reset();
}

void MMOActorPlayer::GrowUpPet() {
  if (m_kPet) m_kPet->GrowUp();
}

}  // namespace client
