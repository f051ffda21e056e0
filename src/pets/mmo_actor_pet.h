#pragma once

#include <cstdint>

#include "net/web/recv_mmo_pet_data.h"
#include "pets/mmo_actor_pet_state_machine.h"
#include "village/actors/mmo_actor_pet_base.h"
#include "village/actors/sign_fade.h"

namespace client {

struct Data_Actor;

// A pet that walks with an avatar, the player's own or another's. Its owner makes it.
class MMOActorPet : public MMOActorPetBase {
 public:
  bool InitPet(std::int32_t iPetID) override;
  bool FireEvent(const Event& kEvent) override;
  void GrowUp() override;  // into its next form; a grown one stays as it is

  std::int32_t GetTableID() const override { return m_iPetID; }
  const Data_Actor* GetTableData() const { return m_kData; }
  bool IsBaby() const;
  const char* GetKind() const;  // "cat" or "dog", as its sounds and pictures are called
  engine::SceneObject* GetModel() const { return m_kPetModel.get(); }
  void PlayPetSound(int iType);  // 0: three times

  bool IsAboardWithOwner() const;
  void SetMoveSpeed(float fSpeed) override;

 protected:
  void InitUnit() override;
  void Terminate() override;
  void OnUpdate() override;
  void PlaceUnitUI() override;
  void OnArriveTargetLocalProp(MMOLocalProp& kProp, std::uint8_t bySeat, bool bCheckRange) override;
  engine::NavPath GetWayTo(const engine::Vec3& vTarget) const override;

 private:
  void OnPetValueChanged(const MMOPetObjectPtr& kPet);  // shows them above its head
  engine::Routine PlayThreeTimes(std::string strClip);

  MMOActorPetStateMachine m_kBrain;
  std::int32_t m_iPetID = 0;
  engine::Ref<engine::SceneObject> m_kPetModel;
  const Data_Actor* m_kData = nullptr;
  SignFade m_kPlateFade;
  int m_iFeedListener = 0, m_iGrowListener = 0, m_iFriendshipListener = 0;
};

}  // namespace client
