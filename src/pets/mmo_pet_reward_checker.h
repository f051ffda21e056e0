#pragma once

#include "engine/scene/component.h"
#include "net/web/recv_mmo_pet_data.h"

namespace client {

// Stands in an interface that can show what a pet gives, also what it gave before.
class MMOPetRewardChecker : public engine::Component {
 public:
  void OnPetReward(const MMOPetObjectPtr& kPet);

  void onEnable() override;
  void onDisable() override;
  void onStart() override;

 private:
  engine::Routine ShowSavedReward();

  int m_iListener = 0;
};

}  // namespace client
