#pragma once

#include <cstdint>
#include <map>
#include <memory>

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
  using Answered = std::shared_ptr<bool>;
  using LastAsked = std::map<std::int64_t, engine::DateTime>;  // by pet

  engine::Routine Process();
  engine::Routine VisitPet(MMOPetObjectPtr kPet);
  engine::Routine WaitForAnswer(Answered kAnswered);
  void UpdateFeedValue(const MMOPetObjectPtr& kPet, const Data_Actor& kRow);
  bool TakeTurn(LastAsked& dicAsked, std::int64_t lIDX, engine::DateTime& dateLast, std::int32_t iMinutes);
  Answered AskGrow(const MMOPetObjectPtr& kPet);
  Answered AskFriendship(const MMOPetObjectPtr& kPet);
  static void OnGrownUp(const MMOPetObjectPtr& kPet);
  void ShowRewardNotice(const MMOPetObject& kPet, const Data_Actor& kRow);

  LastAsked m_dicGrowAsked, m_dicFriendshipAsked;
};

}  // namespace client
