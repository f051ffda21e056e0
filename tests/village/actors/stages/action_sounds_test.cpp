/*
 * Has the player perform actions in the real village and checks that each one starts the sound
 * object below its view.
 */
#include "foundation/sound/sound_object.h"
#include "tests/village/actors/stages/real_village.h"

namespace client {
namespace {

TEST_F(RealVillageTest, WhoDancesWavesOrThrowsADieIsHeard) {
  arrive();
  const auto* sounds = player().GetViewTransform().getBelow<SoundObject>();
  ASSERT_TRUE(sounds);
  for (const eMMOActorAction action :
       {MMO_ACTOR_ACTION_HI, MMO_ACTOR_ACTION_DANCE1, MMO_ACTOR_ACTION_DANCE2, MMO_ACTOR_ACTION_DANCE3,
        MMO_ACTOR_ACTION_DANCE4, MMO_ACTOR_ACTION_DANCE5, MMO_ACTOR_ACTION_DICE1}) {
    // Silence first, or the sound of the action before would pass for this one; going back to idle
    // below cuts that action short.
    ASSERT_TRUE(until([&] { return !sounds->IsPlay(); }));
    player().PlayAction(action, engine::Vec3(0), 0);
    EXPECT_TRUE(until([&] { return sounds->IsPlay(); })) << GetActionName(action);
    player().ChangeAniState(MMO_ACTOR_ANISTATE_IDLE, true);
  }
}

}  // namespace
}  // namespace client
