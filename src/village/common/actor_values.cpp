/*
 * Turns an avatar's action into the text of its enumerator, through a table that the action's
 * number indexes. The result is a string literal, so a caller may keep the pointer and has nothing
 * to free.
 */
#include "village/common/actor_values.h"

namespace client {

const char* GetActionName(eMMOActorAction eAction) {
  // The number alone picks the entry, so the order here has to be that of eMMOActorAction. The
  // fishing steps begin with FISHING_IDLE at place 20, which fits FishingActor::ChangeState taking
  // the number less 20: FISHING_THROW is 21 and becomes state 1, Throw.
  static constexpr std::array kNames{"MMO_ACTOR_ACTION_NONE",
                                     "MMO_ACTOR_ACTION_JUMP",
                                     "MMO_ACTOR_ACTION_FISHING",
                                     "MMO_ACTOR_ACTION_GETOFF_LOCAL_PROP",
                                     "MMO_ACTOR_ACTION_SIT",
                                     "MMO_ACTOR_ACTION_STANDUP",
                                     "MMO_ACTOR_ACTION_LIE",
                                     "MMO_ACTOR_ACTION_HI",
                                     "MMO_ACTOR_ACTION_DANCE1",
                                     "MMO_ACTOR_ACTION_DANCE2",
                                     "MMO_ACTOR_ACTION_DANCE3",
                                     "MMO_ACTOR_ACTION_DANCE4",
                                     "MMO_ACTOR_ACTION_DANCE5",
                                     "MMO_ACTOR_ACTION_DICE1",
                                     "MMO_ACTOR_ACTION_DICE2",
                                     "MMO_ACTOR_ACTION_DICE3",
                                     "MMO_ACTOR_ACTION_DICE4",
                                     "MMO_ACTOR_ACTION_FREEZE",
                                     "MMO_ACTOR_ACTION_FREEZE_END",
                                     "MMO_ACTOR_ACTION_SNAPSHOT",
                                     "MMO_ACTOR_ACTION_FISHING_IDLE",
                                     "MMO_ACTOR_ACTION_FISHING_THROW",
                                     "MMO_ACTOR_ACTION_FISHING_TAKEBAIT",
                                     "MMO_ACTOR_ACTION_FISHING_PULL",
                                     "MMO_ACTOR_ACTION_FISHING_CATCH",
                                     "MMO_ACTOR_ACTION_FISHING_PUT",
                                     "MMO_ACTOR_ACTION_FISHING_MISS",
                                     "MMO_ACTOR_ACTION_FISHING_CANCEL",
                                     "MMO_ACTOR_ACTION_WATERGUN",
                                     "MMO_ACTOR_ACTION_PET1",
                                     "MMO_ACTOR_ACTION_PET2",
                                     "MMO_ACTOR_ACTION_PET3",
                                     "MMO_ACTOR_ACTION_PET4"};
  // Stops the build when an action is added without its name. It compares only the counts, so two
  // names in the wrong order would pass.
  static_assert(kNames.size() == MMO_ACTOR_ACTION_Count);
  // A number past the end gives an empty text and not null, so the result can be read as a string
  // without a check.
  return eAction < kNames.size() ? kNames[eAction] : "";
}

}  // namespace client
