/*
 * Opens windows and screens by a short name, for tests that don't want to walk there. openWindow()
 * looks the name up in kOpeners and hands the entry the window manager, a number and a text, which
 * each entry reads in its own way or ignores. The helpers before the table make up what some
 * windows need to be given: a stack, a pet with a gift, a user.
 */
#include "tests/robot/window_steps.h"

#include <algorithm>
#include <iterator>
#include <memory>

#include "lobby/common_game_manager_util.h"
#include "net/web/recv_global_data.h"
#include "ui/panel_changer.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_pet_base.h"

namespace robot {
namespace {

using namespace client;

// A plain function pointer is enough, as the entries' lambdas capture nothing; their auto
// parameters take their types from this signature.
struct Opener {
  const char* name;
  bool (*open)(WindowManager& windows, std::int32_t number, const std::string& text);
};

bool openScreen(ePanelType type) { return PanelChanger::OpenPanel(type); }

// Null both where the store has no list for the item and where the list is empty.
MMOItemObjectPtr firstStack(std::int32_t item) {
  const auto* stacks = RecvGlobalData::Instance().GetMMOItemDataList(item);
  return stacks && !stacks->empty() ? stacks->front() : nullptr;
}

// The player's companion, as it would be after it has brought that; 0: coins.
MMOPetObjectPtr petWithGift(std::int32_t item) {
  const MMOPetObjectPtr own = RecvGlobalData::Instance().GetEquipMMOPetData();
  // A copy, so that the gift doesn't show on the pet in the store. Without a pet of his own the
  // player gets a blank one.
  auto pet = std::make_shared<MMOPetObject>(own ? *own : MMOPetObject());
  pet->m_iRewardItemID = item;
  // An item comes as 3 pieces, coins as 150.
  pet->m_iRewardCount = item > 0 ? 3 : 150;
  return pet;
}

// There is no avatar outside the village, and so no pet either; both cases give null.
MMOActorPetBase* ownPet() {
  const MMOActorLocalPlayer* const me = MMOActorManager::ms_kLocalPlayer.get();
  return me ? me->GetPet() : nullptr;
}

// With 0 or less it is the player himself, so "profile" and "tank" work without a number. "feed"
// passes its number on as it is.
std::int64_t userOr(std::int32_t number) { return number > 0 ? number : RecvGlobalData::Instance().m_lIdx; }

// The names must differ, since the first match is taken. Most entries are true if a window came
// back; some pass on the answer of the call itself, and "gameover" is true whatever happens, as
// GameEnd() isn't asked for a result. "petaction" looks for the pet first, so without one it is
// refused before any window is tried. "customitem" has no such check and hands on a null stack
// where the item isn't owned.
constexpr Opener kOpeners[] = {
    {"bag", [](auto& w, auto category, auto&) { return w.OpenInventory(category) != nullptr; }},
    {"itemshop", [](auto& w, auto type, auto&) { return w.OpenItemShop(type, {}) != nullptr; }},
    {"itembuy", [](auto& w, auto item, auto&) { return w.OpenItemBuyPopup(item); }},
    {"shop", [](auto& w, auto tab, auto&) { return w.OpenMMOShop(static_cast<eShopCategory>(tab), {}) != nullptr; }},
    {"quickbuy", [](auto& w, auto type, auto&) { return w.OpenBuyPopup(type); }},
    {"mail", [](auto& w, auto, auto&) { return w.OpenMMOPost() != nullptr; }},
    {"box", [](auto& w, auto item, auto&) { return w.OpenTreasureBoxResult(item, 3, nullptr, {}) != nullptr; }},
    {"petgift", [](auto& w, auto item, auto&) { return w.OpenPetReward(petWithGift(item), {}) != nullptr; }},
    {"customitem", [](auto& w, auto item, auto&) { return w.OpenCustomItem(firstStack(item), {}) != nullptr; }},
    {"profile", [](auto& w, auto user, auto& name) { return w.OpenProfile(userOr(user), name) != nullptr; }},
    {"friends", [](auto& w, auto, auto&) { return w.OpenMMOFriend() != nullptr; }},
    {"feed", [](auto& w, auto user, auto&) { return w.OpenMMOFeed(user) != nullptr; }},
    {"quiz", [](auto& w, auto grade, auto&) { return w.OpenMMOWorkbook(true, grade) != nullptr; }},
    {"wardrobe", [](auto&, auto, auto&) { return openScreen(ePanelType::Panel_Wardrobe); }},
    {"lobbyshop", [](auto&, auto, auto&) { return openScreen(ePanelType::Panel_Shop); }},
    {"lobbymail", [](auto&, auto, auto&) { return openScreen(ePanelType::Panel_Post); }},
    {"ranking", [](auto& w, auto, auto&) { return w.OpenRankingPopup(true); }},
    {"continue", [](auto& w, auto, auto&) { return w.OpenContinuePopup(0, {}, {}); }},
    {"gameover", [](auto&, auto, auto&) { return CommonGameManagerUtil::GameEnd(), true; }},
    {"cafe", [](auto&, auto, auto&) { return openScreen(ePanelType::Panel_Cafe); }},
    {"pets", [](auto& w, auto, auto&) { return w.OpenPetInventory() != nullptr; }},
    {"petshop", [](auto& w, auto, auto&) { return w.OpenPetShop(false, {}) != nullptr; }},
    {"petaction", [](auto& w, auto, auto&) { return ownPet() && w.OpenPetAction(ownPet()) != nullptr; }},
    {"tank", [](auto& w, auto user, auto& name) { return w.OpenWaterTank(userOr(user), name, {}) != nullptr; }},
    {"caught", [](auto& w, auto item, auto&) { return w.OpenFishingResult(item, {}) != nullptr; }},
    {"fishing", [](auto& w, auto area, auto&) { return w.OpenFishingInfo(area, {}) != nullptr; }},
    {"option", [](auto& w, auto, auto&) { return w.OpenMMOOption() != nullptr; }},
    {"setting", [](auto& w, auto, auto&) { return w.OpenSettingWindow(); }},
    {"channel", [](auto& w, auto, auto&) { return w.OpenChannel() != nullptr; }},
};

}  // namespace

bool openWindow(const std::string& name, std::int32_t number, const std::string& text) {
  WindowManager* windows = WindowManager::Instance();
  const auto opener = std::find_if(std::begin(kOpeners), std::end(kOpeners),
                                   [&name](const Opener& candidate) { return candidate.name == name; });
  // The order matters: without a window manager or a matching name, neither pointer may be
  // followed. openWindow("bag", 2, "") ends in OpenInventory(2), and an unknown name is simply
  // false.
  return windows && opener != std::end(kOpeners) && opener->open(*windows, number, text);
}

}  // namespace robot
