/*
 * Dresses a villager in the world of an avatar studio, puts a player actor on it and checks what
 * the two do together: animation states, actions, signs over the head, ice, and the effects of
 * clothes. Requests go in through the actor, and the results are read from the actor, from the
 * animator of its view or from objects below it. Most of them need some steps of the world before
 * they show, so the tests alternate between a request, a run and a check.
 */
#include <gtest/gtest.h>

#include "avatar/mmo_custom_actor.h"
#include "engine/animation/animator.h"
#include "engine/physics/classes.h"
#include "engine/physics/collider.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "engine/ui/classes.h"
#include "foundation/sound/classes.h"
#include "records/mmo_custom_utility.h"
#include "tables/game_table_data_util.h"
#include "tools/avatar_studio/avatar_studio.h"
#include "ui/widgets/classes.h"
#include "village/actors/classes.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_player.h"
#include "village/actors/mmo_ice_fx.h"
#include "village/signs/classes.h"
#include "village/signs/mmo_user_name.h"

namespace client {
namespace {

// An avatar with the project's own figure, clothes and movements.
class ActorFigureTest : public testing::Test {
 protected:
  // The component classes are registered before the template is cloned, since the clone is made of
  // them. The view gets its look first, and only then is the actor added to the same object and
  // tied to it.
  ActorFigureTest() {
    engine::registerPhysicsClasses();
    engine::registerUiClasses();
    RegisterSoundClasses();
    RegisterUiWidgetsClasses();
    RegisterVillageSignsClasses();
    RegisterVillageActorsClasses();
    engine::SceneObject* ground = studio.world().create("ground");
    // The box is 1 high with its centre at -0.5, so its top lies at height 0, where the avatar
    // stands.
    ground->setPosition({0, -0.5f, 0});
    ground->setLayer(13);
    ground->add<engine::BoxCollider>()->setSize({20, 1, 20});
    view = studio.world().clone(*studio.world().templates().find("things/villager"))->get<MMOCustomActor>();
    view->Initialize(MMOCustomUtility::GetDefaultUserCustomData(), false, false);
    ann = view->object().add<MMOActorPlayer>();
    ann->SetViewActor(view);
    run(0.2f);
  }
  void run(float seconds) {
    // Steps of 1/30 s, rounded to the nearest count: 0.2 s makes 6.
    for (int i = 0; i < static_cast<int>(seconds * 30 + 0.5f); ++i) studio.world().step(1 / 30.0f);
  }

  // Owns the world in which the view and the actor live, so both pointers are good only as long as
  // it is.
  AvatarStudio studio{CLIENT_CONTENT};
  MMOCustomActor* view;
  MMOActorPlayer* ann;
};

TEST_F(ActorFigureTest, HasAMovementForEachState) {
  int entered = 0;
  // Only the base layer counts; movements entered on other layers would blur the number.
  view->GetAnimator()->stateEntered.add([&entered](const engine::Animator::Notice& notice) {
    if (notice.layer == 0) ++entered;
  });
  int changes = 0;
  ann->onAniStateChanged.add([&changes](eMMOActorAnimationState, eMMOActorAnimationState) { ++changes; });
  for (int state = MMO_ACTOR_ANISTATE_NONE; state <= MMO_ACTOR_ANISTATE_RIDE_END; ++state) {
    // The values between these two belong to no state that is tested here.
    if (state > MMO_ACTOR_ANISTATE_FEED && state < MMO_ACTOR_ANISTATE_RIDE_START) continue;
    // These three are markers rather than movements: the actor changes to them, but the animator
    // enters nothing.
    const bool silent = state == MMO_ACTOR_ANISTATE_NONE || state == MMO_ACTOR_ANISTATE_ACTION_END ||
                        state == MMO_ACTOR_ANISTATE_RIDE_END;
    entered = changes = 0;
    // Asked for twice before one step, a state must still be entered once and reported once,
    // although the request is forced.
    for (int i = 0; i < 2; ++i) ann->ChangeAniState(static_cast<eMMOActorAnimationState>(state), true);
    studio.world().step(0.01f);
    EXPECT_EQ(entered, silent ? 0 : 1) << state;
    EXPECT_EQ(changes, 1) << state;
  }
}

TEST_F(ActorFigureTest, ActionsEndByThemselvesAndRestingGoesOn) {
  struct Case {
    eMMOActorAction action;
    eMMOActorAnimationState now, later;
  };
  // The rows share one avatar, so their order matters. Lying down straight from sitting skips the
  // first movement and is at once in the loop; after standing up, the same action begins with
  // ACTION_LIE and reaches the loop later.
  for (const Case& c : {
           Case{MMO_ACTOR_ACTION_HI, MMO_ACTOR_ANISTATE_ACTION_HI, MMO_ACTOR_ANISTATE_IDLE},
           Case{MMO_ACTOR_ACTION_DANCE5, MMO_ACTOR_ANISTATE_ACTION_DANCE5, MMO_ACTOR_ANISTATE_IDLE},
           Case{MMO_ACTOR_ACTION_DICE4, MMO_ACTOR_ANISTATE_ACTION_DICE, MMO_ACTOR_ANISTATE_IDLE},
           Case{MMO_ACTOR_ACTION_WATERGUN, MMO_ACTOR_ANISTATE_ATTACK, MMO_ACTOR_ANISTATE_IDLE},
           Case{MMO_ACTOR_ACTION_SIT, MMO_ACTOR_ANISTATE_ACTION_SIT, MMO_ACTOR_ANISTATE_ACTION_SIT_LOOP},
           Case{MMO_ACTOR_ACTION_LIE, MMO_ACTOR_ANISTATE_ACTION_LIE_LOOP, MMO_ACTOR_ANISTATE_ACTION_LIE_LOOP},
           Case{MMO_ACTOR_ACTION_STANDUP, MMO_ACTOR_ANISTATE_ACTION_STANDUP, MMO_ACTOR_ANISTATE_IDLE},
           Case{MMO_ACTOR_ACTION_LIE, MMO_ACTOR_ANISTATE_ACTION_LIE, MMO_ACTOR_ANISTATE_ACTION_LIE_LOOP},
           Case{MMO_ACTOR_ACTION_STANDUP, MMO_ACTOR_ANISTATE_ACTION_STANDUP, MMO_ACTOR_ANISTATE_IDLE},
       }) {
    ann->PlayAction(c.action, engine::Vec3(0), 0);
    EXPECT_EQ(ann->GetCurAniState(), c.now) << c.action;
    // That is 360 steps, enough for each of these actions to run out.
    run(12);
    EXPECT_EQ(ann->GetCurAniState(), c.later) << c.action;
    EXPECT_TRUE(ann->GetIsEnableMove()) << "after " << c.action << " the stick is dead";
  }
  // The state of the actor alone could be right while the figure still plays something else, so
  // the animator is asked too.
  EXPECT_TRUE(view->GetAnimator()->inState("Idle"));
}

// The name plate hangs above the head, also of who is dressed only later.
TEST_F(ActorFigureTest, SignsStandAsHighAsTheAvatarIsTall) {
  // Makes a fresh avatar for each stature and asks for its signs before any step has run, when the
  // figure may not be there yet. The height is read a second later, so it has to follow the
  // finished body.
  const auto heightOf = [this](std::uint8_t stature) {
    MMOUserCustomData record = MMOCustomUtility::GetDefaultUserCustomData();
    record.bodyValues[0] = stature;
    auto* look = studio.world().clone(*studio.world().templates().find("things/villager"))->get<MMOCustomActor>();
    look->InitializeLater(record, false, false);
    auto* ben = look->object().add<MMOActorPlayer>();
    ben->SetViewActor(look);
    engine::SceneObject& signs = ben->GetUnitUI();
    run(1);
    return signs.position().y;
  };
  // The two ends of the byte, 0 and 255, must differ by more than 0.1 in height.
  EXPECT_GT(heightOf(255), heightOf(0) + 0.1f);
}

TEST_F(ActorFigureTest, ABubbleTakesThePlaceOfTheNameForAWhile) {
  // The templates for the name and the bubble come from a manager, so one is put into the world
  // just to supply them.
  const engine::SceneObject* stage =
      engine::readTemplate(studio.world(), R"({"MMOActorManager": {"actorNameTemplate": "template:ui/name_plate",
                           "actorSpeechTemplate": "template:ui/speech_bubble"}})",
                           "stage");
  studio.world().clone(*stage)->get<MMOActorManager>()->setEnabled(false);  // it would enter a stage
  ann->SetUserName("Ann", false);
  EXPECT_EQ(ann->GetUserName(), "Ann");
  // The plate is judged by the scale of its first child, as it is hidden by shrinking and not by
  // being removed.
  const auto nameShows = [this] { return ann->GetNamePlate()->object().child(0)->worldScale().x > 0.005f; };
  run(0.5f);
  EXPECT_TRUE(nameShows());
  // The bubble lasts 1 s: the look after 0.5 s falls within it, the one after 1.5 s behind it.
  ann->SetSpeech("Hello", 1);
  run(0.5f);
  EXPECT_FALSE(nameShows());
  run(1);
  EXPECT_TRUE(nameShows());
}

TEST_F(ActorFigureTest, IceHoldsItUntilItBreaks) {
  // Away from the origin and turned, so that ice left at a default place or direction would be
  // noticed.
  ann->SetPosImm3({3, 0, 2});
  ann->SetRotImm3(engine::fromEuler({0, 90, 0}));
  // Freezing again while frozen must not add more ice: three requests, one block.
  for (int i = 0; i < 3; ++i) ann->PlayAction(MMO_ACTOR_ACTION_FREEZE, engine::Vec3(0), 0);
  run(2);
  const auto ice = ann->object().allBelow<MMOIceFX>();
  ASSERT_EQ(ice.size(), 1u);
  EXPECT_LT(glm::distance(ice[0]->object().position(), ann->object().position()), 0.2f);
  EXPECT_GT(glm::dot(ice[0]->object().forward(), ann->GetForward()), 0.99f);
  EXPECT_EQ(view->GetAnimator()->speed, 0);
  ann->PlayAction(MMO_ACTOR_ACTION_FREEZE_END, engine::Vec3(0), 0);
  // The figure moves again at once, without a step in between, while the ice itself gets 2 s to
  // disappear.
  EXPECT_EQ(view->GetAnimator()->speed, 1);
  run(2);
  EXPECT_TRUE(ann->object().allBelow<MMOIceFX>().empty());
}

TEST_F(ActorFigureTest, ClothesChangeSpeedAndJumpForAsLongAsTheyAreWorn) {
  // Finds the first piece of clothing in the game tables whose effect has the given type, or null
  // if there is none. The test thus depends on no fixed ids; type 1 is expected to raise speed and
  // type 2 the jump.
  const auto withEffect = [](int type) -> const Data_Fashion* {
    for (const Data_Fashion& fashion : *GameTableDataUtil::GetGameDataList<Data_Fashion>()) {
      const Data_Effect* effect = GameTableDataUtil::GetGameData<Data_Effect>(fashion.Effect);
      if (fashion.Effect > 0 && effect != nullptr && effect->Type == type) return &fashion;
    }
    return nullptr;
  };
  const Data_Fashion* fast = withEffect(1);
  const Data_Fashion* high = withEffect(2);
  ASSERT_TRUE(fast != nullptr && high != nullptr);
  MMOUserCustomData record = ann->GetUserCustomData();
  // Default clothes may have effects of their own, so all are taken off before the plain values
  // are measured.
  for (MMOUserClothData& cloth : record.clothData) cloth.fashionID = 0;
  ann->SetUserCustomData(record);
  const float speed = ann->GetMoveSpeed(), power = ann->GetJumpPower();
  // Counts each effect up when it is switched on and down when it is switched off. Above 0 it is
  // working; back at 0, every start was matched by an end.
  std::map<int, int> working;
  ann->m_onEffectChanged.add([&working](std::int32_t id, bool on) { working[id] += on ? 1 : -1; });

  record.clothData[0].fashionID = fast->ID;
  record.clothData[1].fashionID = high->ID;
  ann->SetUserCustomData(record);
  EXPECT_GT(ann->GetMoveSpeed(), speed);
  EXPECT_GT(ann->GetJumpPower(), power);
  EXPECT_GT(working[fast->Effect], 0);
  EXPECT_GT(working[high->Effect], 0);

  record.clothData[0].fashionID = record.clothData[1].fashionID = 0;
  ann->SetUserCustomData(record);
  // Compared with a small tolerance, since adding a bonus to a float and taking it away again may
  // leave a rounding error.
  EXPECT_NEAR(ann->GetMoveSpeed(), speed, 1e-5f);
  EXPECT_NEAR(ann->GetJumpPower(), power, 1e-5f);
  EXPECT_EQ(working[fast->Effect], 0);
  EXPECT_EQ(working[high->Effect], 0);
}

}  // namespace
}  // namespace client
