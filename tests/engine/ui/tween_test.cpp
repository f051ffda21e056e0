/*
 * Tweens and the player that runs a group of them are driven here in steps of 0.1 seconds, and the
 * tests compare the shown values and count the calls of onFinished. A tween keeps its progress
 * apart from what the object shows: play() goes on from that progress in either direction,
 * rewind() resets it without showing anything, and sample() shows a value without changing it. A
 * player starts all tweens of its group and reports once, when the last is done.
 */
#include "engine/ui/tween_player.h"
#include "engine/ui/tweens.h"
#include "engine/ui/widget.h"
#include "tests/engine/ui/ui_scene.h"

namespace engine {
namespace {

class TweenTest : public UiScene {
 protected:
  void run(float seconds) {
    // The margin of 0.01 keeps rounding errors in t from adding a step: run(0.3f) takes exactly
    // three.
    for (float t = 0; t < seconds - 0.01f; t += 0.1f) step(0.1f);
  }
};

TEST_F(TweenTest, RewindSampleAndPlayAreSeparate) {
  SceneObject* object = add(R"({"name": "o", "TweenPosition": {"to": [100, 0, 0], "duration": 1, "enabled": false}})");
  TweenPosition* tween = object->get<TweenPosition>();
  int finished = 0;
  tween->onFinished.handlers.add([&] { ++finished; });
  const auto x = [object] { return object->localPosition().x; };

  tween->play();
  run(0.3f);
  EXPECT_NEAR(x(), 30, 0.01f);
  // Going back starts from the progress of 0.3, so a tenth of a second later x is 20 and not 90.
  tween->play(false);
  run(0.1f);
  EXPECT_NEAR(x(), 20, 0.01f) << "turned round where it was";
  tween->play(true);
  // From 0.2 the remaining way takes 0.8 seconds. The tween then switches itself off.
  run(0.8f);
  EXPECT_EQ(x(), 100);
  EXPECT_EQ(finished, 1);
  EXPECT_FALSE(tween->enabled());

  tween->play();
  run(0.1f);
  EXPECT_EQ(x(), 100) << "played again it has no way to go";
  // The handlers are called although nothing has moved, so whoever waits for the end of a play()
  // isn't left waiting.
  EXPECT_EQ(finished, 2);
  tween->rewind();
  EXPECT_EQ(x(), 100) << "rewinding shows nothing";
  tween->sample(0.5f);
  EXPECT_EQ(x(), 50);
  EXPECT_EQ(tween->factor(), 0) << "sampling moves nothing on";
  world.clock().setTimeScale(0);
  tween->play();
  tween->setDuration(0.5f);
  run(0.1f);
  // The time scale of 0 doesn't hold the tween up. A step of 0.1 out of the new 0.5 seconds is a
  // fifth of the way to 100.
  EXPECT_NEAR(x(), 20, 0.01f) << "a new duration counts from now on, in real time";
  // With a duration of 0 the target is reached within the call, without a step.
  startTween<TweenPosition>(*object, 0, Vec3(7, 0, 0));
  EXPECT_EQ(x(), 7);
  EXPECT_FALSE(tween->enabled());
}

TEST_F(TweenTest, AFinishHandlerMayStartTheNextRound) {
  SceneObject* object = add(R"({"name": "o", "Widget": {}, "TweenWidth": {"to": 1500, "duration": 0.2}})");
  TweenWidth* tween = object->get<TweenWidth>();
  tween->onFinished.handlers.add([tween] {
    // This ends the chain. The first finish sees 1500 and starts the way to 3000, the second sees
    // 3000 and returns; without the check each round would start another.
    if (tween->to > 2000) return;
    tween->from = 1500;
    tween->to = 3000;
    tween->restart();
  });
  run(0.2f);
  EXPECT_EQ(object->get<Widget>()->width(), 1500);
  run(0.2f);
  EXPECT_EQ(object->get<Widget>()->width(), 3000);
}

constexpr const char* kWindow = R"({"name": "w", "active": false, "TweenPlayer": {"group": 2},
    "TweenScale": {"from": [0, 0, 0], "to": [1, 1, 1], "group": 2, "duration": 0.2}, "children": [
    {"name": "a", "active": false, "Widget": {}, "TweenAlpha": {"to": 1, "group": 2, "duration": 0.1}},
    {"name": "b", "Widget": {}, "TweenAlpha": {"to": 1, "group": 2, "duration": 0.4}},
    {"name": "c", "Widget": {}, "TweenAlpha": {"to": 1, "duration": 9}}]})";

TEST_F(TweenTest, PlayersShowRunAndHideAGroup) {
  SceneObject* window = add(kWindow);
  TweenPlayer* player = window->get<TweenPlayer>();
  // The tween below the inactive child a is counted as well.
  EXPECT_EQ(player->tweens().size(), 3u);
  int finished = 0;
  player->onFinished.handlers.add([&] { ++finished; });
  player->play();
  EXPECT_TRUE(window->active()) << "forward switches the object on first";
  run(0.3f);
  EXPECT_EQ(finished, 0);
  run(0.1f);
  EXPECT_EQ(finished, 1);
  EXPECT_EQ(window->localScale(), Vec3(1));

  // The list stays, and may be changed by its own handlers.
  player->onFinished.handlers.set([&, player] {
    finished += 10;
    player->onFinished.handlers.clear();
  });
  player->play(false);
  run(0.4f);
  // One call came from the first handler and ten were added by the one that replaced it. That one
  // clears the list while it runs, so the later finish() leaves the count at 11.
  EXPECT_EQ(finished, 11);
  // Playing backwards hides the object once the group is done.
  EXPECT_FALSE(window->active());
  player->play(true);
  player->finish();
  EXPECT_EQ(window->localScale(), Vec3(1));
  EXPECT_FALSE(player->playing());
  EXPECT_EQ(finished, 11);
}

TEST_F(TweenTest, PlayersAlwaysFinish) {
  SceneObject* window = add(R"({"name": "w", "TweenPlayer": {}})");
  TweenPlayer* player = window->get<TweenPlayer>();
  int finished = 0;
  player->onFinished.handlers.add([&] { ++finished; });
  player->play(false);
  EXPECT_EQ(finished, 0) << "never inside the call";
  step();
  EXPECT_EQ(finished, 1) << "without a tween, too";
  EXPECT_FALSE(window->active());
  player->play(false);
  // A hidden object gets no updates, so in this one case the handlers run inside play() itself.
  EXPECT_EQ(finished, 2) << "what is hidden already has no frame to wait for";

  SceneObject* other = add(kWindow);
  other->get<TweenPlayer>()->onFinished.handlers.add([&] { finished = 100; });
  other->get<TweenPlayer>()->play();
  run(0.2f);
  // After 0.2 seconds b is only half done. Once its tween is stopped from outside, the player must
  // notice this at the next step and finish.
  for (Tween* tween : other->allBelow<Tween>(Include::Inactive)) tween->setEnabled(false);
  step();
  EXPECT_EQ(finished, 100) << "nor does it wait for a tween that somebody stopped";
}

}  // namespace
}  // namespace engine
