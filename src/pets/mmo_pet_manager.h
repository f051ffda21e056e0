#pragma once

#include "engine/core/callbacks.h"
#include "foundation/singleton.h"
#include "net/web/recv_mmo_pet_data.h"

namespace client {

struct Data_Actor;

// Lets all of the player's pets get hungry and asks the server when one has grown or made a friend. A scene brings it
// along, and it stays for all later ones. Everybody else only listens.
class MMOPetManager : public SingletonMonoDontDestroy<MMOPetManager> {
 public:
  using PetEvent = engine::CallbackList<const MMOPetObjectPtr&>;
  inline static PetEvent onPetFeedValueChanged;  // twice a second for every pet
  inline static PetEvent onPetGrowValueChanged;
  inline static PetEvent onPetFriendshipValueChanged;
  inline static PetEvent onPetReward;
  inline static PetEvent onPetGrownUp;  // has another form now

  void OnClickRewardNotice();

  void onStart() override;

 private:
  engine::Routine Process();
  engine::Routine VisitPet(MMOPetObjectPtr kPet);
  void UpdateFeedValue(const MMOPetObjectPtr& kPet, const Data_Actor& kRow);
  void ShowRewardNotice(const MMOPetObject& kPet, const Data_Actor& kRow);
};

}  // namespace client
