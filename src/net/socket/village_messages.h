#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string_view>

#include "foundation/nickname.h"
#include "net/socket/avatar_look.h"
#include "net/socket/given_name.h"
#include "net/socket/message_fields.h"
#include "net/socket/village_values.h"

// The messages of the village. Most requests come back to everybody in the room with the same
// fields, so one record serves both ways. idx is a user's index.
namespace client::message {

// Short messages name their fields in one line.
// clang-format off

using Nickname = GivenName<kLongestNickname>;
using PetName = GivenName<kLongestPetName>;

struct Pose {
  engine::Vec3 position{0};
  engine::Quat rotation = engine::kNoRotation;
  template <class Form>
  void Fields(Form& form) { form(position, rotation); }
};

struct Chatting {
  Nickname name{};
  std::string_view text{};
  std::int64_t idx = 0;
  template <class Form>
  void Fields(Form& form) { form(name, text, idx); }
};

// --- coming, going, and who is there ---

struct TentPitch {
  std::int32_t itemID = 0;
  engine::Vec3 position{0};
  std::string_view title{}, password{};
  template <class Form>
  void Fields(Form& form) {
    form(itemID, position, title);
    form.Optional(password, !password.empty());
  }
};

// Asks for a place in the village, or for the one that a lost connection had.
struct EnterVillage {
  std::int64_t idx = 0;
  std::string_view name{};
  Pose pose{};
  std::int32_t stage = 0;
  std::int16_t channel = -1;         // -1 = any
  std::int64_t tent = -1;            // -1 = none
  std::optional<TentPitch> ownTent{};  // to be pitched again; then channel and tent are always there
  template <class Form>
  void Fields(Form& form) {
    form(idx, name, pose, stage);
    form.Optional(channel, ownTent || channel != -1, sizeof tent);
    form.Optional(tent, ownTent || tent != -1);
    form.Optional(ownTent, ownTent.has_value());
  }
};

struct RoomChange {
  std::uint8_t stage = 0;
  std::int16_t channel = -1;
  template <class Form>
  void Fields(Form& form) {
    form(stage);
    form.Optional(channel, channel != -1);
  }
};

// A ball or a vehicle that isn't where the scene put it.
struct NetPropState {
  std::int64_t prop = 0;
  engine::Vec3 position{0};
  std::uint8_t station = 0;
  CountedList<std::uint8_t, std::int64_t> riders{};
  template <class Form>
  void Fields(Form& form) { form(prop, position, station, riders); }
};

struct StageEntry {
  std::int32_t channel = 0;
  bool day = true;
  std::uint8_t weather = 0;
  CountedList<std::uint8_t, NetPropState> props{};
  template <class Form>
  void Fields(Form& form) { form(channel, day, weather, props); }
};

struct VillageEntry {
  std::uint8_t server = 0;  // the place of the chat server in the region's list
  StageEntry entry{};
  template <class Form>
  void Fields(Form& form) { form(server, entry); }
};

struct VillageUser {
  std::int64_t idx = 0;
  Pose pose{};
  std::int32_t aniState = 0;
  std::int32_t localProp = 0;  // the seat that is taken, and the place on it
  std::uint8_t playPos = 0;
  Nickname name{};
  AvatarLook look{};
  template <class Form>
  void Fields(Form& form) { form(idx, pose, aniState, localProp, playPos, name, look); }
};

struct VillageUserIn {
  VillageUser user{};
  bool hasPet = false;
  std::int32_t petID = 0;
  PetName petName{};
  template <class Form>
  void Fields(Form& form) {
    form(user, hasPet);
    if (hasPet) form(petID, petName);
  }
};

struct VillageUserPet {
  std::int64_t idx = 0;
  std::int32_t petID = 0;
  PetName petName{};
  template <class Form>
  void Fields(Form& form) { form(idx, petID, petName); }
};

using VillageUserList = MessageList<VillageUser>;
using VillagePetList = MessageList<VillageUserPet>;

// --- what users do ---

struct MoveStop {
  std::int64_t idx = 0;
  Pose pose{};
  std::int32_t aniState = -1;  // -1 = not told
  template <class Form>
  void Fields(Form& form) {
    form(idx, pose);
    form.Optional(aniState, aniState >= 0);
  }
};

struct MovePos {
  std::int64_t idx = 0;
  engine::Vec3 target{0};
  bool run = false;
  template <class Form>
  void Fields(Form& form) { form(idx, target, run); }
};

struct Action {
  std::int64_t idx = 0;
  std::uint8_t action = 0;
  Pose pose{};
  engine::Vec3 direction{0};
  std::int32_t param = 0;
  template <class Form>
  void Fields(Form& form) { form(idx, action, pose, direction, param); }
};

// The actions that throw dice of 4, 6, 12 and 20 sides.
inline constexpr std::array<std::uint8_t, 4> kDiceSides{4, 6, 12, 20};
inline bool IsDiceAction(std::uint8_t byAction) {
  return byAction >= MMO_ACTOR_ACTION_DICE1 && byAction <= MMO_ACTOR_ACTION_DICE4;
}

struct ActionEcho {
  Action action{};
  std::uint8_t die = 0;
  template <class Form>
  void Fields(Form& form) {
    form(action);
    if (IsDiceAction(action.action)) form(die);
  }
};

struct CatchProp {
  std::int64_t idx = 0;
  std::int64_t prop = 0;
  engine::Vec3 position{0}, direction{0};
  bool shot = false;
  template <class Form>
  void Fields(Form& form) { form(idx, prop, position, direction, shot); }
};

struct PropPos {
  std::int64_t prop = 0;
  engine::Vec3 position{0};
  template <class Form>
  void Fields(Form& form) { form(prop, position); }
};

struct PropAddUser {
  std::int32_t prop = 0;
  engine::Vec3 position{0};
  template <class Form>
  void Fields(Form& form) { form(prop, position); }
};

struct PropPath {
  std::int32_t prop = 0;
  std::uint8_t station = 0;
  template <class Form>
  void Fields(Form& form) { form(prop, station); }
};

struct ClickProp {
  std::int64_t idx = 0;
  std::int32_t prop = 0;
  std::uint8_t playPos = 0;
  engine::Vec3 position{0};
  bool checkRange = false;
  template <class Form>
  void Fields(Form& form) { form(idx, prop, playPos, position, checkRange); }
};

struct Emoticon {
  std::int64_t idx = 0;
  std::int32_t emoticon = 0;
  template <class Form>
  void Fields(Form& form) { form(idx, emoticon); }
};

// --- looks, pets and names ---

struct ItemEquip {
  std::int64_t idx = 0;
  std::uint8_t bone = 0;
  std::int32_t itemID = 0;  // 0 = taken off
  template <class Form>
  void Fields(Form& form) { form(idx, bone, itemID); }
};

// The values of the custom item follow: the item's own list names them.
struct UseCustomItem {
  std::int64_t idx = 0;
  std::uint8_t linkType = 0;
  template <class Form>
  void Fields(Form& form) { form(idx, linkType); }
};

struct UseFashionItem {
  std::int64_t idx = 0;
  std::int32_t fashionItemID = 0;
  std::array<std::int32_t, 8> colors{};  // four pairs of base and shadow, 0xAARRGGBB
  template <class Form>
  void Fields(Form& form) { form(idx, fashionItemID, colors); }
};

struct PetEquip {
  std::int32_t petID = 0;  // 0 = no pet
  PetName petName{};
  template <class Form>
  void Fields(Form& form) {
    form(petID);
    if (petID > 0) form(petName);
  }
};

struct PetEquipEcho {
  std::int64_t idx = 0;
  PetEquip pet{};
  template <class Form>
  void Fields(Form& form) { form(idx, pet); }
};

struct NameChangeEcho {
  std::int64_t idx = 0;
  Nickname name{};
  template <class Form>
  void Fields(Form& form) { form(idx, name); }
};

// --- tents ---

struct TentUse {
  engine::Vec3 position{0};
  std::int32_t itemID = 0;
  std::string_view title{}, password{};
  template <class Form>
  void Fields(Form& form) {
    form(position, itemID, title);
    form.Optional(password, !password.empty());
  }
};

struct TentClick {
  std::int64_t tent = 0;
  std::string_view password{};
  template <class Form>
  void Fields(Form& form) {
    form(tent);
    form.Optional(password, !password.empty());
  }
};

enum class eTentResult : std::uint8_t { Full, Entered, Refused };

struct TentClickResult {
  std::uint8_t result = 0;  // an eTentResult
  std::int32_t itemID = 0;
  std::int64_t tent = 0;
  template <class Form>
  void Fields(Form& form) {
    form(result);
    if (result == static_cast<std::uint8_t>(eTentResult::Entered)) form(itemID, tent);
  }
};

struct TentState {
  std::int64_t tent = 0;
  engine::Vec3 position{0};
  std::int32_t itemID = 0;
  std::uint8_t users = 0, maxUsers = 0;
  GivenName<kLongestTentTitle> title{};
  template <class Form>
  void Fields(Form& form) { form(tent, position, itemID, users, maxUsers, title); }
};
using TentList = MessageList<TentState>;

struct TentUserCount {
  std::int64_t tent = 0;
  std::uint8_t users = 0;
  template <class Form>
  void Fields(Form& form) { form(tent, users); }
};

struct DayChange {
  bool day = true;
  std::uint8_t weather = 0;
  template <class Form>
  void Fields(Form& form) { form(day, weather); }
};
// clang-format on

}  // namespace client::message
