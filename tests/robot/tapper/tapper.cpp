/*
 * Plays the client with drawn touches, keys and windows while the servers are told to misbehave,
 * then checks that the game is still usable and that client and servers agree on what the player
 * owns. play calls act again and again; act goes through step for the player and order for the
 * servers. Both append to script_ the lines that replay can read again. Either way ends in check,
 * which closes the windows, tries the bags and compares the belongings. named_ gathers the names
 * of touched objects until the next step writes them down as a remark.
 */
#include "tests/robot/tapper/tapper.h"

#include <algorithm>
#include <glm/common.hpp>
#include <iterator>
#include <utility>

#include "engine/core/text.h"
#include "engine/graphics/window.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "engine/ui/event_system.h"
#include "engine/ui/touch_area.h"
#include "engine/ui/ui_camera.h"
#include "net/web/recv_global_data.h"
#include "tests/robot/tapper/belongings.h"
#include "ui/panel_changer.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_actor_controller.h"

namespace robot {
namespace {

using namespace client;
using engine::Vec2;

// Words for the "window" step, a name and for some an argument. open draws from this list in each
// scene other than Lobby and MyRoom.
constexpr const char* kVillageWindows[] = {
    "bag",        "bag 1",      "bag 3",       "itemshop 0",     "itemshop 1", "itemshop 2",     "itemshop 3",
    "itemshop 4", "itemshop 5", "itemshop -1", "itembuy 140001", "shop 0",     "shop 1",         "shop 2",
    "quickbuy 0", "quickbuy 1", "mail",        "box 140006",     "petgift 0",  "petgift 140006", "customitem 120001",
    "profile",    "profile 6",  "friends",     "feed",           "feed 6",     "quiz",           "quiz 1",
    "ranking",    "pets",       "petshop",     "petaction",      "tank",       "tank 6",         "caught 131001",
    "fishing 1",  "option",     "channel"};
constexpr const char* kLobbyWindows[] = {"lobbyshop",  "lobbymail",  "cafe", "ranking",
                                         "quickbuy 0", "quickbuy 1", "bag",  "itembuy 140001",
                                         "friends",    "profile",    "pets"};
constexpr const char* kHomeWindows[] = {"wardrobe", "bag", "pets", "tank", "shop 1", "feed"};
// Requests that change what the player owns.
constexpr const char* kOrders[] = {"Packet_BuyInvenItem",     "Packet_SellInvenItem",    "Packet_UseInvenItem",
                                   "Packet_BuyCoin",          "Packet_BuyHeart",         "Packet_BuyJewel",
                                   "Packet_BuyFashion",       "Packet_EquipFashion",     "Packet_PetBuy",
                                   "Packet_PetSell",          "Packet_PetEquip",         "Packet_PostChoice",
                                   "Packet_GiftToFriend",     "Packet_InvenItemList",    "Packet_PetList",
                                   "Packet_RegWarehouseItem", "Packet_OutWarehouseItem", "Packet_ChangeFashionColor",
                                   "Packet_ChangeBaseBody",   "Packet_UseNameItem"};
// Pages of the lobby; its others lead into games.
constexpr ePanelType kPages[] = {ePanelType::Panel_Shop, ePanelType::Panel_Post, ePanelType::Panel_Cafe,
                                 ePanelType::Panel_Wardrobe};

std::string shortName(const engine::SceneObject& object) {
  return (object.parent() ? object.parent()->name() + "/" : "") + object.name();
}

bool standsInWindow(const engine::SceneObject& object) {
  if (shortName(object).starts_with("Group_Social/")) return false;  // it would sign in to another account
  // Something in a window counts whatever page lies around it; outside windows only the pages in
  // kPages do. The test for Group_Social has to come first, or a window around it would let it
  // through.
  if (object.getAbove<WindowBase>()) return true;
  const PanelBase* page = object.getAbove<PanelBase>();
  return page && std::find(std::begin(kPages), std::end(kPages), page->GetPanelType()) != std::end(kPages);
}

struct Target {
  Vec2 place;
  std::string name;
};

bool leadsOn(const Target& target) {
  constexpr const char* kButtons[] = {"Button_Yes", "Button_Confirm", "Button_Buy",  "Button_Use",
                                      "Button_1",   "Button_2",       "Button_Apply"};
  // Only the end of the name is compared, so the parent doesn't matter: "yesnoPopup/Button_Yes"
  // matches, "List/Button_11" doesn't.
  return std::any_of(std::begin(kButtons), std::end(kButtons),
                     [&target](const char* name) { return target.name.ends_with(name); });
}

// What a finger can reach in windows.
std::vector<Target> targets(engine::World& world) {
  std::vector<Target> found;
  const engine::EventSystem& events = engine::EventSystem::current();
  const Vec2 screen = engine::screenSize();
  for (const engine::TouchArea& area : engine::TouchArea::allOn()) {
    const engine::SceneObject& object = area.object();
    const engine::UiCamera* camera = engine::UiCamera::forLayer(object.layer());
    if (camera == nullptr || !standsInWindow(object)) continue;
    const engine::Rect box = area.box();
    const Vec2 middle(box.x + box.width / 2, box.y + box.height / 2);
    // Rounded before the test below, because text writes whole pixels: the pixel that is tested is
    // then the one that is touched. Without it 639.6 would be tested but cut to 639 in the script.
    const Vec2 place = glm::round(Vec2(camera->worldToScreen(object.toWorld({middle, 0}))));
    const bool isOnScreen = place.x >= 0 && place.y >= 0 && place.x < screen.x && place.y < screen.y;
    // What lies under another object at its middle is left out, as the touch would reach that
    // other one.
    if (isOnScreen && events.interfaceAt(world, place) == &object) found.push_back({place, shortName(object)});
  }
  return found;
}

std::string text(Vec2 place) {
  return std::to_string(static_cast<int>(place.x)) + "," + std::to_string(static_cast<int>(place.y));
}

// Windows and pages that stand open.
std::string openWindows() {
  std::string names;
  for (int i = 0; i < kWindowCount; ++i) {
    const auto kind = static_cast<eWindow>(i);
    // The loading window isn't one that a player opens or leaves. If it counted, act would touch
    // around in it instead of opening a window.
    if (WindowManager::IsShown(kind) && kind != eWindow::DataLoading) names += std::string(RowOf(kind).strName) + " ";
  }
  const PanelBase* page = PanelChanger::GetCurPanel();
  if (page && std::find(std::begin(kPages), std::end(kPages), page->GetPanelType()) != std::end(kPages)) {
    names += page->object().name();
  }
  return names;
}

bool canSteer() {
  const auto& areas = engine::TouchArea::allOn();
  return areas.first([](const engine::TouchArea& area) { return area.object().name() == "Stick"; }) != nullptr;
}

std::string difference(const std::string& here, const std::string& there) {
  std::string lines;
  const auto missing = [&lines](const std::string& from, const std::string& in, const std::string& who) {
    for (const std::string_view line : engine::split(from, '\n')) {
      // The line breaks on both sides make only whole lines match; else "coins 5" would be found
      // in "coins 50". With 5 coins here and 7 there, both calls below report their own line.
      if (!line.empty() && ("\n" + in).find("\n" + std::string(line) + "\n") == std::string::npos) {
        lines += who + std::string(line) + "\n";
      }
    }
  };
  missing(here, there, "only the client has: ");
  missing(there, here, "only the server has: ");
  return lines;
}

}  // namespace

bool Tapper::isIn() const {
  // Scenes before the game proper. Touches may lead back to them, and there is neither a bag to
  // open nor anything to compare, so play stops and check passes over its remaining parts.
  constexpr const char* kBefore[] = {"Entry", "Logo", "Title", "CharacterCreation"};
  return std::find(std::begin(kBefore), std::end(kBefore), client_.application.world().activeScene()) ==
         std::end(kBefore);
}

std::string Tapper::play(int taps) {
  // Only play begins a new script; the steps and orders of check are added to the same one.
  script_.clear();
  for (int i = 0; i < taps && isIn(); ++i) act();
  return check();
}

std::string Tapper::replay(std::string_view script) {
  for (const std::string_view line : engine::split(script, '\n')) {
    constexpr std::string_view kOrder = "servers ";
    // The prefix is the one that order writes; other lines go to the player. A step that can't be
    // done doesn't end the replay, just as it doesn't end play.
    line.starts_with(kOrder) ? order(std::string(line.substr(kOrder.size())))
                             : static_cast<void>(step(std::string(line)));
  }
  return check();
}

std::string Tapper::check() {
  order("sound");
  if (!isIn()) return {};
  // The order matters: leave brings the client to rest with no window open, openBags starts from
  // there, and compare reads the belongings last. A fault skips the parts after it, but the
  // question about double payment is asked all the same.
  std::string fault = leave();
  if (fault.empty() && isIn()) fault = openBags();
  if (fault.empty() && isIn()) fault = compare();
  if (const std::string doubles = client_.servers.command("paidtwice"); doubles != "ok")
    fault += "paid twice: " + doubles;
  return fault;
}

bool Tapper::step(const std::string& words) {
  // Written before it is performed, so a step that fails stands in the script too. The exchange
  // empties named_ for the next step: a touch gives "poke 640,360 # yesnoPopup/Button_Yes".
  script_ += words + (named_.empty() ? "" : " #" + std::exchange(named_, {})) + "\n";
  return client_.player.perform(words).empty();
}

void Tapper::order(const std::string& words) {
  // The servers' answer is dropped here; check asks for "paidtwice" directly because it needs the
  // answer.
  script_ += "servers " + words + "\n";
  client_.servers.command(words);
}

void Tapper::spoil() {
  constexpr const char* kMishaps[] = {"late {0} 0.05",  "late {0} 0.2",         "never {0}",
                                      "garble {0}",     "breakoff {0} 3",       "status {0} 500",
                                      "status {0} 404", "misread {0} nonsense", "misread {0} {}"};
  constexpr int kTries = 4;  // of the client, before it gives up
  const std::string operation = oneOf(kOrders);
  if (draw(4) == 0) return order("refuse " + operation + " -98000");
  // Either one request is hit, or the mishap is given the start that the names in kOrders share.
  const std::string mishap = engine::fill(oneOf(kMishaps), {draw(2) == 0 ? operation : "Packet_"});
  // With four in a row the client may run out of tries and has to give up; with fewer, a later try
  // can still succeed.
  for (int times = draw(2) == 0 ? kTries : 1 + draw(kTries); times > 0; --times) order(mishap);
}

std::string Tapper::place() {
  std::vector<Target> seen = targets(client_.application.world());
  // Beside the lobby's windows lie the ways into games.
  if (seen.empty() || (draw(12) == 0 && client_.application.world().activeScene() != "Lobby")) {
    // A blind touch anywhere on the screen. In the lobby it happens only where no target was
    // found.
    const Vec2 screen = engine::screenSize();
    return text({draw(static_cast<int>(screen.x)), draw(static_cast<int>(screen.y))});
  }
  // Half of the touches lead on to where something is bought, sold or used.
  const auto others = std::partition(seen.begin(), seen.end(), leadsOn);
  // Without a target that leads on, the whole list stays. The other half of the draws also chooses
  // from all targets, leading ones included.
  if (others != seen.begin() && draw(2) == 0) seen.erase(others, seen.end());
  const Target& target = oneOf(seen);
  named_ += " " + target.name;
  return text(target.place);
}

void Tapper::touch() {
  std::string words = "poke " + place();
  // A draw of 4 adds two fingers, 3 adds one, and less adds none, so most touches are with one
  // finger.
  for (int more = std::max(0, draw(5) - 2); more > 0; --more) words += " " + place();
  step(words);
}

void Tapper::open() {
  const std::string& scene = client_.application.world().activeScene();
  step("window " + std::string(scene == "Lobby"    ? oneOf(kLobbyWindows)
                               : scene == "MyRoom" ? oneOf(kHomeWindows)
                                                   : oneOf(kVillageWindows)));
}

void Tapper::act() {
  if (openWindows().empty()) return open();
  // A mishap doesn't use up the turn: the touch after it is what may send the request that it
  // spoils.
  if (draw(8) == 0) spoil();
  if (client_.application.input().textWanted() && draw(2) == 0) step("type \"Ab\"");
  // Draws without a case of their own are touches, which keeps these by far the most frequent.
  switch (draw(16)) {
    case 0:
      step("drag " + place() + " " + place());
      break;
    case 1:
      step("pinch " + place() + " " + std::to_string(50 + draw(300)) + " " + std::to_string(50 + draw(300)));
      break;
    case 2:
      step("type \"7\"");
      break;
    case 3:
      // Unlike "key", these two don't wait until nothing loads, so the back key also comes in the
      // middle of a request.
      step("keydown Escape");
      step("keyup Escape");
      break;
    case 4:
    case 5:
      step("run 0.5");
      break;
    default:
      touch();
  }
}

// Back to where no window is open.
std::string Tapper::leave() {
  constexpr float kLongest = 60;  // a request that is given up takes 42 seconds
  constexpr int kMostSteps = 40;
  const std::string yes = "yesnoPopup/Button_Yes";
  const engine::World& world = client_.application.world();
  // Each round waits for calm first, since a window on its way out would still be counted and a
  // key pressed too early might be lost. Leaving the game altogether also ends the loop without a
  // fault.
  for (int i = 0; i < kMostSteps; ++i) {
    if (!client_.player.waitForCalm({}, kLongest)) return "it loads for ever above " + openWindows() + "\n";
    if (openWindows().empty()) return {};
    if (!isIn()) return {};
    // Some windows ask whether one really wants to leave, others whether one wants to stay and pay.
    step(draw(3) == 0 && findPlace(world, yes) ? "tap " + yes : "key Escape");
  }
  step("shot stuck");
  return "the back key doesn't lead out of " + openWindows() + "in " + world.activeScene() + "\n";
}

// Through the buttons of the village, which no window may have left locked.
std::string Tapper::openBags() {
  const std::string& scene = client_.application.world().activeScene();
  for (const char* bag : {"Bag", "Pet"}) {
    step("run 2");  // a photo may cover the buttons for a while, and a touch may have opened a door
    // Asked anew for each bag and after the wait, since the scene may have changed meanwhile. The
    // lobby gets its bags through the "window" step, other scenes through their buttons.
    const bool inLobby = scene == "Lobby";
    step(inLobby ? (bag[0] == 'B' ? "window bag" : "window pets") : "tap Group_Buttons/" + std::string(bag));
    // The result of the step isn't looked at; what counts is whether a window stands open
    // afterwards.
    if (openWindows().empty()) return "nothing opens: " + std::string(bag) + "\n";
    if (std::string fault = leave(); !fault.empty()) return fault;
  }
  const bool hasStick = scene != "Lobby" && !MMOActorController::ms_bTouchMoveMode;
  // Where the player walks by touching the ground no stick is expected, so its absence is a fault
  // only in the other mode.
  return hasStick && !canSteer() ? "the stick stays locked\n" : "";
}

std::string Tapper::compare() {
  std::string there;
  // The store is used only inside the callback; what leaves it is text. The client's own m_lIdx
  // chooses the account, so both sides speak of the same player.
  client_.servers.look([&](peers::Store& store) { there = belongingsIn(store, RecvGlobalData::Instance().m_lIdx); });
  return difference(belongingsHere(), there);
}

}  // namespace robot
