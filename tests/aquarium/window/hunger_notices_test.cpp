#include "aquarium/window/mmo_water_tank_notifications.h"
#include "engine/device/stand_ins.h"
#include "engine/scene/world.h"
#include "foundation/kept.h"
#include "net/web/recv_global_data.h"
#include "tests/records/record_fixture.h"

namespace client {
namespace {

// At noon, with fish that were fed so many minutes ago.
class HungerNoticesTest : public RecordTest {
 protected:
  // The global data outlives a test, so it is dropped here and again in the destructor; otherwise
  // fish would pass from one test to another.
  HungerNoticesTest() {
    RecvGlobalData::SetInstance(nullptr);
    loadTable<Data_Item>(R"([{"ID": 131001, "TitleID": 7, "FeedCycle": 30, "FeedMaxCount": 2, "NextItemID": 131002},
                             {"ID": 131002, "TitleID": 8, "FeedCycle": 30},
                             {"ID": 131004, "TitleID": 9, "FeedCycle": 60, "NextItemID": 131005}])");
    world.clock().setUtcNow(kNoon);
  }
  ~HungerNoticesTest() override { RecvGlobalData::SetInstance(nullptr); }

  void add(std::int32_t item, double minutesAgo) {
    auto fish = std::make_shared<MMOWarehouseItemObject>();
    fish->m_iItemID = item;
    fish->m_kUpdateDate = kNoon.addSeconds(-60 * minutesAgo);
    auto& tank = RecvGlobalData::Instance().m_kRecvMMOWarehouseData.m_dicDatas;
    // Nothing is removed during a test, so the size plus one is a free key: 1, 2, 3 and so on.
    tank[static_cast<std::int64_t>(tank.size()) + 1] = fish;
  }
  // "id minutes", from the device.
  std::string notices() {
    std::string all;
    for (const auto& [id, notice] : phone.stage().notices) {
      all += std::to_string(id) + " " + std::to_string(std::lround(notice.time.secondsSince(kNoon) / 60)) + "; ";
    }
    return all;
  }

  const engine::DateTime kNoon = *engine::DateTime::parse("2026-06-01 12:00:00");
  engine::World world{engine::Clock::Source::Manual};
  engine::DeviceStandIns phone;
};

TEST_F(HungerNoticesTest, OneForEachKindWhenItsFirstFishGetsHungry) {
  for (const double minutesAgo : {20, 25, 10, 31}) add(131001, minutesAgo);  // the last one is hungry already
  add(131002, 5);                                                            // has grown up
  add(131004, 0);
  add(131099, 0);  // isn't in the table
  MMOWaterTankNotifications::SendNotifications();
  // With a cycle of 30 minutes the four fish have 10, 5, 20 and -1 left. The earliest still to
  // come is 5, and its notice is expected a minute later, at 6. Likewise 60 becomes 61 for 131004.
  EXPECT_EQ(notices(), "1101 6; 1104 61; ");
  kept::Notification.Set(0);
  MMOWaterTankNotifications::ClearNotifications();
  MMOWaterTankNotifications::SendNotifications();
  EXPECT_EQ(notices(), "");
  // The setting isn't part of the fixture, so it is put back for the tests that follow.
  kept::Notification.Set(1);
}

}  // namespace
}  // namespace client
