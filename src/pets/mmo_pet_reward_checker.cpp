/*
 * Opens the reward window for a pet's gift, either when the manager announces one while this
 * component is enabled or, three seconds after the start, for one that was saved earlier.
 */
#include "pets/mmo_pet_reward_checker.h"

#include "goods/mmo_pet_utility.h"
#include "net/web/recv_global_data.h"
#include "pets/mmo_pet_manager.h"
#include "ui/window_manager.h"

namespace client {

void MMOPetRewardChecker::onEnable() {
  m_iListener = MMOPetManager::onPetReward.add([this](const MMOPetObjectPtr& kPet) { OnPetReward(kPet); });
}

void MMOPetRewardChecker::onDisable() { MMOPetManager::onPetReward.remove(m_iListener); }

void MMOPetRewardChecker::onStart() { run(ShowSavedReward()); }

void MMOPetRewardChecker::OnPetReward(const MMOPetObjectPtr& kPet) { WindowManager::OpenPetReward(kPet, {}); }

engine::Routine MMOPetRewardChecker::ShowSavedReward() {
  co_await engine::waitSeconds(3);
  std::int32_t iItemID = 0, iItemCount = 0;
  if (!MMOPetUtility::GetSavedPetReward(iItemID, iItemCount)) co_return;
  // Cleared before the window opens, so the same reward isn't shown again at a later start.
  MMOPetUtility::ClearSavedPetReward();
  const MMOPetObjectPtr pet = RecvGlobalData::Instance().GetEquipMMOPetData();
  if (pet == nullptr) co_return;
  // The window is given only the pet, so the saved item and count go into its record first.
  pet->m_iRewardItemID = iItemID;
  pet->m_iRewardCount = iItemCount;
  OnPetReward(pet);
}

}  // namespace client
