/*
 * Taps the village's action buttons through the robot and reads the result from the avatar and
 * from which buttons are active. The scene brings its own avatar and screen, so the fixture takes
 * the screen from the first UiRoot instead of calling open(). It waits for the controller's target
 * player before walking, because ann() dereferences that pointer.
 */
#include "engine/ui/sprite_widget.h"
#include "engine/ui/ui_root.h"
#include "tests/village/hud/hud_scene.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_projectile.h"
#include "village/common/fishing_front.h"

namespace client {
namespace {

// Without a connection the avatar does at once what is asked.
class ActionsTest : public HudScene {
 protected:
  ActionsTest() : HudScene(1280, 720, "VillageYard") {
    EXPECT_TRUE(robot.waitFor([] { return static_cast<bool>(MMOActorController::ms_kTargetPlayer); }));
    play("run 4");  // it walks out of the gate
    hud = &engine::UiRoot::first()->object();
  }
  static MMOActorPlayer& ann() { return *MMOActorController::ms_kTargetPlayer; }
  // Names are joined in list order with nothing between them, so both buttons together would read
  // "FishingFire".
  std::string shown() const {
    std::string names;
    for (const char* name : {"Fishing", "Fire"}) {
      if (hud->find(std::string("BottomRight/Actions/Button_") + name)->active()) names += name;
    }
    return names;
  }
};

TEST_F(ActionsTest, TheAvatarDoesWhatIsChosen) {
  play("tap Group_Buttons/Action\nrun 0.4\ntap Grid/07\nrun 0.1\nshot hello");
  EXPECT_EQ(ann().GetCurAniState(), MMO_ACTOR_ANISTATE_ACTION_HI);
  // This second choice comes 0.1 seconds after the first and is dropped. The same tap after one
  // more second is obeyed.
  play("tap Grid/04\nrun 0.1");
  EXPECT_EQ(ann().GetCurAniState(), MMO_ACTOR_ANISTATE_ACTION_HI) << "one a second";
  play("run 1\ntap Grid/04\nrun 0.2");
  EXPECT_EQ(ann().GetCurAniState(), MMO_ACTOR_ANISTATE_ACTION_SIT);
  play("tap 640,600\nrun 0.1\ntap Actions/Button_Jump\nrun 0.1");
  EXPECT_TRUE(ann().IsJump());
}

TEST_F(ActionsTest, AToyInTheHandWaitsBehindTheFishingRod) {
  constexpr std::int32_t kWaterGun = 140003, kOther = 140001;
  const auto fishing = [](int state) { FishingFront::current().onStateChanged.run(eMMOFishingState{state}); };
  EXPECT_EQ(shown(), "");
  // The toy is put in the hand once. State 1 hides its button and state 2 brings it back without
  // another equip call.
  ann().m_onEquipItem.run(kWaterGun);
  EXPECT_EQ(shown(), "Fire");
  const auto* icon = hud->find<engine::SpriteWidget>("BottomRight/Actions/Button_Fire/Icon");
  EXPECT_TRUE(icon->hasSprite(icon->sprite())) << icon->sprite();
  fishing(1);
  EXPECT_EQ(shown(), "Fishing");
  fishing(2);
  EXPECT_EQ(shown(), "Fire");
  play("tap Actions/Button_Fire\nrun 0.1\nshot fire");
  EXPECT_EQ(ann().GetCurAniState(), MMO_ACTOR_ANISTATE_ATTACK);
  EXPECT_TRUE(world.findFirst<MMOActorProjectile>());
  // An item that can't be fired has to take the button away again.
  ann().m_onEquipItem.run(kOther);
  EXPECT_EQ(shown(), "");
}

}  // namespace
}  // namespace client
