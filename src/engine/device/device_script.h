#pragma once

#include <string>
#include <vector>

namespace engine {

class Description;

// How the stand-ins for a phone's services behave. May change at any time; readJson() changes what a text names.
// Seconds below 0 mean: it never happens.
struct DeviceScript {
  struct Account {
    bool signedIn = false;
    std::string id;       // empty: made from the device's id
    std::string refusal;  // not empty: signing in fails with it
    static void describe(Description& d);
  };
  struct Shop {
    float opensAfter = 0.2f;
    float buysAfter = 0.5f;
    int failure = -1;                                // a reason's number
    std::vector<float> prices{0.99f, 4.99f, 9.99f};  // the last one holds for all further products
    std::string name = "GooglePlay";
    static void describe(Description& d);
  };
  struct Adverts {
    float loadsAfter = 0.3f;
    bool loadFails = false;
    bool refusesToShow = false;
    float runsFor = 1;
    bool earned = true;
    static void describe(Description& d);
  };
  struct Connector {
    bool present = true;
    bool grantsPermissions = true;
    static void describe(Description& d);
  };

  std::string id;    // empty: made at the first start and kept
  int language = 0;  // a system number; 0: the system's
  std::string version = "1.0.0";
  bool online = true;
  std::string pushToken = "local";  // empty: push messages can't be used
  Account account;
  Shop store;
  Adverts adverts;
  Connector connector;
  static void describe(Description& d);
};

}  // namespace engine
