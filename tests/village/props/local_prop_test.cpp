/*
 * Builds small props from JSON, seats avatars on them and steps the world to see what the props do
 * to their riders. A ride begins with DoRideLocalProp and ends with DoGetOffLocalProp, a direct
 * detach or the loss of the avatar. The prop's behaviors and events follow these moments. The
 * Counter component counts the "Up" and "Down" calls, so a test can tell how often an event ran.
 */
#include <gtest/gtest.h>

#include "tests/village/props/prop_world.h"
#include "village/actors/mmo_local_prop.h"
#include "village/actors/target_attach_camera.h"

namespace client {
namespace {

using engine::Vec3;

struct LocalPropTest : testing::Test, PropWorld {
  LocalPropTest() { ground({0, 0, 0}, {40, 40}); }

  // The seat must exist, because GetPlayPos gives null for others and the result is dereferenced
  // here.
  void ride(MMOActorPlayer& who, MMOLocalProp& prop, int seat) { who.DoRideLocalProp(prop, *prop.GetPlayPos(seat)); }
};

TEST_F(LocalPropTest, AMerryGoRoundTurnsItsRidersFromTheFirstToTheLast) {
  engine::SceneObject& object = place(R"({"name": "wheel", "layer": 16, "Counter": {},
      "BoxCollider": {"center": [0, 0.2, 0], "size": [2.4, 0.2, 2.4]},
      "MMOLocalProp": {"playPos": ["A", "B"], "getOffType": "Jump", "getOffPower": 9},
      "MMOLocalPropBehavior_Rotate": {"maxSpeed": 90, "accel": 90},
      "MMOLocalPropBehavior_PlaceActor": {"applyRotation": true},
      "MMOLocalPropBehavior_TriggerEvent": {"onPlay": "Up", "onStop": "Down"},
      "children": [{"name": "A", "at": [1, 0.3, 0]}, {"name": "B", "at": [-1, 0.3, 0]}]})");
  auto& wheel = *object.get<MMOLocalProp>();
  const Counter& events = *object.get<Counter>();
  MMOActorPlayer &ann = user(1), &ben = user(2);
  ride(ann, wheel, 0);
  run(1);
  // Ben joins while the wheel is turning. This must not start it anew, so "Up" is counted once at
  // the end.
  ride(ben, wheel, 1);
  for (int i = 0; i < 60; ++i) {
    world.step(1 / 60.0f);
    // Checked after each frame, since a rider who lags behind the turning seat could still be
    // right at the end.
    ASSERT_LT(glm::distance(ann.object().position(), wheel.GetPlayPos(0)->position()), 0.001f);
    ASSERT_LT(glm::distance(ben.object().position(), wheel.GetPlayPos(1)->position()), 0.001f);
  }
  // Speeding up by 90 degrees per second squared covers 45 degrees in the first second. The next
  // one at full speed adds 90. The tolerance covers the steps of the frames.
  EXPECT_NEAR(object.localEuler().y, 45 + 90, 3);
  EXPECT_LT(engine::angleBetween(ann.GetRotation(), object.rotation()), 0.1f);

  ann.DoGetOffLocalProp();
  EXPECT_TRUE(ann.IsJump());
  // Ben still rides, so the wheel hasn't been told to stop.
  EXPECT_EQ(std::pair(events.ups, events.downs), std::pair(1, 0));
  run(2);
  EXPECT_GT(levelDistance(ann.object().position(), Vec3(0)), 1.5f);
  // Destroying the avatar must free its seat like getting off, or the wheel would turn for nobody.
  ben.object().destroyNow();  // whose user has left the village
  EXPECT_EQ(std::pair(events.ups, events.downs), std::pair(1, 1));
  // Braking from 90 degrees per second at the same rate takes one second, so the wheel rests after
  // 1.1.
  run(1.1f);
  const float still = object.localEuler().y;
  run(0.5f);
  EXPECT_EQ(object.localEuler().y, still);
}

TEST_F(LocalPropTest, WhatASeatStartsWaitsForTheOwnAvatarAlone) {
  engine::SceneObject& object = place(R"({"name": "bench", "Counter": {},
      "MMOLocalProp": {"m_fExcuteDelay": 1, "m_funcOnActorAttach": "Up", "onDetach": "Down"}})");
  auto& bench = *object.get<MMOLocalProp>();
  const Counter& events = *object.get<Counter>();
  // Without a list of seats the prop itself is seat 0. Other indexes, negative ones too, give
  // null.
  ASSERT_EQ(bench.GetPlayPos(0), &object);
  EXPECT_EQ(bench.GetPlayPos(1), nullptr);
  EXPECT_EQ(bench.GetPlayPos(-1), nullptr);
  MMOActorPlayer &ann = user(1), &ben = user(2);
  ride(ben, bench, 0);
  // Longer than the delay of one second, but Ben isn't the own avatar and starts nothing.
  run(1.5f);
  EXPECT_EQ(events.ups, 0);
  ride(ann, bench, 0);
  run(0.5f);
  ben.DoGetOffLocalProp();
  // Ann has now sat for 0.9 seconds, and the next 0.2 take her past the delay.
  run(0.4f);
  EXPECT_EQ(events.ups, 0);
  run(0.2f);
  EXPECT_EQ(events.ups, 1) << "another's leaving changes nothing";
  ann.DoGetOffLocalProp();
  ride(ann, bench, 0);
  run(0.5f);
  // She leaves halfway through the delay, which must cancel the start for good.
  ann.DoGetOffLocalProp();
  run(2);
  EXPECT_EQ(events.ups, 1);
  bench.DetachPlayer(ann);
  // The three are Ben's leaving and Ann's two. Unlike the start, the event for leaving runs for
  // others as well.
  EXPECT_EQ(events.downs, 3) << "who isn't there can't leave";
}

TEST_F(LocalPropTest, ASpringThrowsEveryoneAndASeatGivesItsPoseBackAfterActions) {
  engine::SceneObject& spring = place(R"({"name": "spring", "at": [5, 0, 5], "MMOLocalProp": {},
      "MMOLocalPropBehavior_DoForce": {"pitch": 60, "power": 8, "useGravity": true}})");
  engine::SceneObject& swing = place(R"({"name": "swing", "MMOLocalProp": {},
      "MMOLocalPropBehavior_ChangeActorAniState": {"aniState": 103}})");
  // The spring has to work for whoever sits down, not just for the first one.
  for (const int idx : {1, 2}) {
    MMOActorPlayer& thrown = user(idx, {5, 0, 5});
    ride(thrown, *spring.get<MMOLocalProp>(), 0);
    run(0.2f);
    EXPECT_GT(thrown.object().position().y, 0.5f);
  }
  MMOActorPlayer& cid = user(3);
  ride(cid, *swing.get<MMOLocalProp>(), 0);
  EXPECT_EQ(cid.GetCurAniState(), MMO_ACTOR_ANISTATE_RIDE_SWING);
  cid.PlayAction(MMO_ACTOR_ACTION_HI, Vec3(0), 0);
  EXPECT_EQ(cid.GetCurAniState(), MMO_ACTOR_ANISTATE_ACTION_HI);
  // The end of the action is reported by hand here. The prop answers it by giving its own pose
  // back.
  swing.get<MMOLocalProp>()->OnActorEndAction(cid);
  EXPECT_EQ(cid.GetCurAniState(), MMO_ACTOR_ANISTATE_RIDE_SWING);
}

TEST_F(LocalPropTest, ADoorWithoutAScreenGivesTheStickBack) {
  place(R"({"name": "Stick", "MMOAnalogMoveHandler": {}})");
  engine::SceneObject& door = place(R"({"name": "Door", "MMOPropOpenPanel": {"m_ePanelType": "Panel_Wardrobe"}})");
  // Opening twice must not block the stick twice. It is still blocked after 0.4 seconds and free
  // after 0.6, although no panel ever appears.
  door.call("OpenPanel");
  door.call("OpenPanel");
  run(0.4f);
  EXPECT_FALSE(TargetAttachCamera::ms_bEnableZoom) << "the stick is blocked, and with it the zoom";
  run(0.2f);
  EXPECT_TRUE(TargetAttachCamera::ms_bEnableZoom);
}

}  // namespace
}  // namespace client
