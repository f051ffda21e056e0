/*
 * Ties the script's settings to the names under which a Description knows them. Each struct lists
 * its own members, and the outer one includes the four nested structs as fields. The quoted names
 * are what a text has to use, so changing one breaks existing texts even if the member keeps its
 * name.
 */
#include "engine/device/device_script.h"

#include "engine/scene/description.h"

namespace engine {

void DeviceScript::Account::describe(Description& d) {
  d.field("signedIn", &Account::signedIn).field("id", &Account::id).field("refusal", &Account::refusal);
}

void DeviceScript::Shop::describe(Description& d) {
  d.field("opensAfter", &Shop::opensAfter).field("buysAfter", &Shop::buysAfter).field("failure", &Shop::failure);
  d.field("prices", &Shop::prices).field("name", &Shop::name);
}

void DeviceScript::Adverts::describe(Description& d) {
  d.field("loadsAfter", &Adverts::loadsAfter).field("loadFails", &Adverts::loadFails);
  d.field("refusesToShow", &Adverts::refusesToShow).field("runsFor", &Adverts::runsFor);
  d.field("earned", &Adverts::earned);
}

void DeviceScript::Connector::describe(Description& d) {
  d.field("present", &Connector::present).field("grantsPermissions", &Connector::grantsPermissions);
}

// A new member needs its own field() here, or a text can't reach it; its default would then stay.
void DeviceScript::describe(Description& d) {
  d.field("id", &DeviceScript::id).field("language", &DeviceScript::language);
  d.field("version", &DeviceScript::version).field("online", &DeviceScript::online);
  d.field("pushToken", &DeviceScript::pushToken).field("account", &DeviceScript::account);
  d.field("store", &DeviceScript::store).field("adverts", &DeviceScript::adverts);
  d.field("connector", &DeviceScript::connector);
}

}  // namespace engine
