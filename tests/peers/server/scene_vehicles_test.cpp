#include "peers/server/scene_vehicles.h"

#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "engine/files/files.h"

namespace peers {
namespace {

// Two piers that face each other, twelve units apart, in a bay that is turned and moved.
constexpr const char* kBay = R"({"children": [{"name": "Bay", "at": [30, 0, 5], "turn": [0, 90, 0], "children": [
  {"name": "Boat", "MMOActorNetProp": {"Idx": 71, "ePropType": "MMO_NET_PROP_VEHICLE", "dockOffset": 3,
    "stations": ["../Piers/West", "/Bay/Piers/East"]}},
  {"name": "Piers", "children": [
    {"name": "West", "at": [0, 0, -6], "turn": [0, 180, 0]},
    {"name": "East", "at": [0, 0, 6]}
  ]},
  {"name": "Ball", "MMOActorNetProp": {"Idx": 72}},
  {"name": "Wreck", "MMOActorNetProp": {"Idx": 73, "stations": ["../Piers/Nowhere"]}}
]}]})";

TEST(SceneVehiclesTest, AreReadWithTheTimesTheyTake) {
  const std::string content = testing::TempDir() + "vehicles";
  engine::createFolder(content + "/bundles/scenes");
  ASSERT_TRUE(engine::writeFile(content + "/bundles/scenes/Bay.json", kBay));
  const engine::LogCapture log;
  const auto vehicles = readSceneVehicles(content);
  ASSERT_EQ(vehicles.size(), 1u);
  const Vehicle& boat = vehicles.at(71);
  ASSERT_EQ(boat.approaches.size(), 2u);
  // Back out of the dock, over the open water, into the other one: 3 + 6 + 3 units.
  EXPECT_NEAR(boat.travelTime(0, 1), 12 / 1.5, 1e-4);
  EXPECT_EQ(log.text(), "Bay.json: the servers don't find station ../Piers/Nowhere\n");
}

}  // namespace
}  // namespace peers
