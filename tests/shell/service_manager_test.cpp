/*
 * Drives the ServiceManager singleton through pauses, a scene change, a delivered push token and
 * web pages, and looks at the effects on the world and the substitute phone. Much of the state is
 * static, so a test first sets what it depends on, such as ms_bUseAD.
 */
#include "shell/service_manager.h"

#include "engine/device/stand_ins.h"
#include "engine/device/web_view.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "net/web/recv_global_data.h"
#include "tests/net/web/web_api_fixture.h"

namespace client {
namespace {

class ServiceManagerTest : public WebApiTest {
 protected:
  // The clock moves between pause and resume, so the minutes count as absence; 61 minutes are 3660
  // seconds.
  void absent(float minutes) {
    world.pause(true);
    world.clock().advance(minutes * 60);
    world.pause(false);
  }

  engine::DeviceStandIns phone;
  ServiceManager& services = *ServiceManager::Instance();
};

TEST_F(ServiceManagerTest, AnHourInTheBackgroundEndsTheSession) {
  store().m_lIdx = 0;
  absent(61);
  EXPECT_EQ(seen(), "") << "nobody has logged in";
  store().m_lIdx = 1;
  // The 61 minutes spent without a login must not be added to these 59.
  absent(59);
  EXPECT_EQ(seen(), "");
  absent(61);
  EXPECT_EQ(seen(), "[session]");
  world.pause(false);
  EXPECT_EQ(seen(), "") << "once is enough";
}

// A portal may lead on while a window is open.
TEST_F(ServiceManagerTest, NoSceneShowsTheBannerOfTheLastOne) {
  Advertisements::ms_bUseAD = true;
  services.Req_Banner(true);
  world.step(0.1f, 0);
  EXPECT_TRUE(services.IsBannerShow());
  world.loadScene("Next");
  world.step(0.1f, 0);
  EXPECT_FALSE(services.IsBannerShow());
}

TEST_F(ServiceManagerTest, ThePushTokenIsKeptForTheLogin) {
  RecvGlobalData::ms_strDeviceToken.clear();
  phone.deliver();
  EXPECT_EQ(RecvGlobalData::ms_strDeviceToken, "local");
}

TEST_F(ServiceManagerTest, PagesOpenInTheViewOrInTheBrowser) {
  ServiceManager::OpenURL(nullptr, "http://127.0.0.1:1/a", {});
  EXPECT_EQ(phone.stage().openAddress, "http://127.0.0.1:1/a");
  auto& view = *world.create("View")->add<engine::WebView>();
  ServiceManager::OpenURL(&view, "http://127.0.0.1:1/b", {1, 2, 3, 4});
  EXPECT_EQ(view.margins()[3], 4);
  // Margins count only as a full set of four: given three, the view has 0 on the first side and
  // not the 1 passed here.
  ServiceManager::OpenURL(&view, "http://127.0.0.1:1/b", {1, 2, 3});
  EXPECT_EQ(view.margins()[0], 0);
  EXPECT_TRUE(view.visible());
  ServiceManager::CloseWebview(&view);
  EXPECT_FALSE(view.visible());
}

}  // namespace
}  // namespace client
