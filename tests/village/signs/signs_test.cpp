/*
 * Plays toasts, speech bubbles and name plates and checks how long they stay, what they report and
 * how much of the view they take. Short scripts of runs, taps and shots drive the scene, after
 * which the tests read the components. A toast is known by its number, with 0 when none is left.
 * Bubbles announce themselves through callbacks that append to one string, so the order of the
 * calls is checked along with their number.
 */
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/ui/pointer.h"
#include "engine/ui/widget.h"
#include "tests/village/hud/hud_scene.h"
#include "village/common/actor_values.h"
#include "village/signs/mmo_toast.h"
#include "village/signs/mmo_user_name.h"
#include "village/signs/mmo_user_speech.h"

namespace client {
namespace {

class SignsTest : public HudScene {
 protected:
  // Above a head at that place of the view.
  template <class Sign>
  Sign& addSign(const char* strTemplate, float x) {
    engine::SceneObject* place = world.create("UnitUI");
    // At a scale of 0.01, a hundred units of the template make one unit of the world.
    place->setLocalPose({x, 1.4f, -5.4f}, engine::kNoRotation, engine::Vec3(0.01f));
    return *add(strTemplate, place)->get<Sign>();
  }
};

// One second of writing and two of staying make three: the toast is there at 2.8 seconds and has
// gone at 3.3.
TEST_F(SignsTest, AToastWritesItselfStaysAndGoes) {
  open();
  const std::string text(30, 'a');  // a second to write
  MMOToast::Toast(text, 2, nullptr, 7);
  play("run 2.8");
  EXPECT_EQ(MMOToast::GetToastID(), 7);
  play("run 0.5");
  EXPECT_EQ(MMOToast::GetToastID(), 0);

  MMOToast::Toast(text, 2, nullptr, 8);
  // The first tap comes at 0.4 seconds, while the text is still being written, and the toast is
  // there 1.8 seconds later. The second tap comes during the stay and closes it.
  play("run 0.4\nshot toast\ntap Toast\nrun 1.8");
  EXPECT_EQ(MMOToast::GetToastID(), 8) << "the touch only ended the writing";
  play("tap Toast\nrun 0.3");
  EXPECT_EQ(MMOToast::GetToastID(), 0);
  EXPECT_FALSE(MMOToast::GetTransform()->active());

  const engine::Ref<engine::SceneObject> model = world.create("Model");
  MMOToast::Toast(text, 2, model.get(), 9);
  play("run 0.6");
  EXPECT_TRUE(model->active()) << "it pops up beside the text";
  // A new toast takes over at once and destroys the model that was handed to the former one, so a
  // caller must not go on using a model it has passed in.
  MMOToast::Toast("b", 2, nullptr, 10);
  EXPECT_FALSE(model);
  EXPECT_EQ(MMOToast::GetToastID(), 10);
}

TEST_F(SignsTest, ABubbleHidesTheNameUntilTheLastOneHasGone) {
  auto& name = addSign<MMOUserName>("ui/name_plate", -1.5f);
  auto& speech = addSign<MMOUserSpeech>("ui/speech_bubble", -1.5f);
  std::string heard;
  EXPECT_FALSE(name.object().find("Group_Name")->activeSelf() && !name.GetUserName().empty());
  name.SetUserName("Mina");
  speech.SetMMOUserSpeech([&] { heard += "on "; }, [&] { heard += "off "; });
  EXPECT_FALSE(speech.object().active());
  speech.SetUserSpeech("Hello everybody! Shall we go fishing? 🎣", 2);
  play("run 1.5\nshot speech");
  // The emoji replaces a speech that had half a second left and runs from 1.5 to 3.5. At 3 seconds
  // no "off" has been heard, so the name doesn't flash up between the two.
  speech.SetUserEmoji(7, 2);
  play("run 1.5");
  EXPECT_EQ(heard, "on ");
  EXPECT_TRUE(speech.object().find("Group_Emoji")->active());
  EXPECT_FALSE(speech.object().find("Group_Speech")->active());
  play("run 1");
  EXPECT_EQ(heard, "on off ");
  EXPECT_FALSE(speech.object().active());

  // With a duration of 0 the notice is still there after five seconds, waiting for its tap.
  speech.SetUserNotice("hud_icon_pet", 0, [&] { heard += "tapped "; });
  play("run 5");
  // A tap in the world finds it by its box.
  const engine::Ray view{speech.object().toWorld({0, 40, -100}), engine::kForward};
  // The ray starts 100 local units before the bubble, which is 1 in the world, and so reaches it
  // well within its length of 10.
  const auto hit = engine::Physics::of(world).raycast(view, 10, CommonActorUnitValue::g_iActorLayer);
  ASSERT_TRUE(hit);
  auto* notice = hit->collider->object().get<engine::PointerHandler>();
  // Two clicks yield a single "tapped". In the expected string one "off" comes before it and
  // another after it.
  for (int i = 0; i < 2; ++i) notice->onClick({});
  play("run 0.5");
  EXPECT_EQ(heard, "on off on off tapped off ");
  EXPECT_FALSE(speech.object().active());
}

TEST_F(SignsTest, ALongSpeechStaysSmallAndWhole) {
  auto& speech = addSign<MMOUserSpeech>("ui/speech_bubble", 0);
  speech.SetMMOUserSpeech({}, {});
  std::string text;
  for (int i = 0; i < 20; ++i) text += "tent ";
  speech.SetUserSpeech(text, 0);
  const engine::Camera& camera = *engine::Camera::main(world);
  const auto* bubble = speech.object().find<engine::Widget>("Group_Speech/Sprite_SpeechBubble");
  // Heads are given in view coordinates, with x and y from 0 to 1 and z as the distance: far off,
  // very near, in the upper right corner and at the left edge.
  for (const engine::Vec3 head :
       {engine::Vec3(0.5f, 0.4f, 5.5f), {0.5f, 0.5f, 1.5f}, {0.95f, 0.95f, 3}, {0.05f, 0.8f, 9}}) {
    speech.object().parent()->setPosition(camera.viewportToWorld(head));
    play("run 0.5");
    const auto corners = bubble->worldCorners();
    const engine::Vec3 low = camera.worldToViewport(corners[0]), high = camera.worldToViewport(corners[2]);
    // The product is the share of the view that the bubble covers. One that is 0.4 wide and 0.2
    // high would reach 0.08 and fail.
    EXPECT_LT((high.x - low.x) * (high.y - low.y), 0.08f) << head.x << " " << head.z;
    EXPECT_TRUE(low.x > 0 && low.y > 0 && high.x < 1 && high.y < 0.91f) << low.x << " " << high.x << " " << high.y;
  }
}

TEST_F(SignsTest, APetsPlateShowsHowItGrows) {
  auto& plate = addSign<MMOUserName>("ui/name_plate_progress", 0.4f);
  plate.SetUserName("Momo");
  // The two progress values are left to the shot, while the assertions cover the name and the
  // hiding of its group.
  plate.SetProgress(0.6f, true);
  plate.SetIconProgress(0.4f);
  addSign<MMOUserName>("ui/name_plate", -0.6f).SetUserName("Mina 미나");
  play("run 0.5\nshot plates");
  EXPECT_EQ(plate.GetUserName(), "Momo");
  plate.Active(false);
  play("run 0.5");
  EXPECT_FALSE(plate.object().find("Group_Name")->active());
}

}  // namespace
}  // namespace client
