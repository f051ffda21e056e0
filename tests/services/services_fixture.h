#pragma once

#include <string>

#include "engine/device/stand_ins.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"
#include "services/advertisements.h"
#include "services/native_plugin.h"
#include "services/store_purchases.h"
#include "tests/net/web/web_api_fixture.h"

namespace client {

// The services alone, on the object to which the device's native side talks.
class ServiceHost : public engine::Component, public Advertisements, public NativePlugin, public StorePurchases {
 public:
  static void describe(engine::Description& d) {
    d.operation<ServiceHost>("onResonseComplete", &ServiceHost::onResonseComplete);
    d.operation<ServiceHost>("onResonseComplete2", &ServiceHost::onResonseComplete2);
    d.operation<ServiceHost>("onResonseComplete3", &ServiceHost::onResonseComplete3);
    d.operation<ServiceHost>("onResonseError", &ServiceHost::onResonseError);
  }
};

// Device stand-ins, a small game server, and whatever the player is told.
class ServicesTest : public WebApiTest {
 protected:
  // Runs once host has been added but before its first step.
  ServicesTest() { Advertisements::ms_bUseAD = true; }
  ~ServicesTest() override {  // its adverts must go before the device
    host.object().destroyNow();
    world.step(0, 0);
  }

  std::optional<std::string> LoadBuiltInText(const std::string& path) override {
    if (path != "Strings/english/UI_english") return WebApiTest::LoadBuiltInText(path);
    // Product 2 names this text with its descid of 3, and its parts 5000 and 10 fill the two
    // places.
    return R"(<?xml version="1.0"?><texts s20100020="jewels " s20200019="cancelled" s20200053="no login"
        s20200060="not bought" s3="{0} and {1}"/>)";
  }
  std::optional<std::string> LoadBundleText(const std::string& bundle, const std::string& asset) override {
    if (asset != "IAP") return WebApiTest::LoadBundleText(bundle, asset);
    return R"(<?xml version="1.0"?><products><product id="1" android_pid="small"><part value="1500"/></product>
        <product id="2" android_pid="large" descid="3"><part value="5000"/><part value="10"/></product>
        <product id="3" android_pid="small"/></products>)";
  }

  // So many seconds, with the device's answers.
  void pass(float seconds) {
    // The device goes first, so the step that follows already sees its answer.
    for (float passed = 0; passed < seconds; passed += 0.1f) {
      phone.deliver();
      world.step(0.1f, 0);
    }
  }
  engine::DeviceScript& script() { return phone.stage().script; }

  engine::DeviceStandIns phone;
  // Declared after phone, so that the device exists when the services are created.
  ServiceHost& host = *world.create("ServiceManager")->add<ServiceHost>();
};

}  // namespace client
