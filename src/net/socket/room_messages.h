/*
 * Lays out the records of the room messages. Fields hands the members to a form in the order in
 * which they lie in the message, so changing that order, or a member's type, changes the format.
 * Members that are not read keep the defaults given here.
 */
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "net/socket/village_messages.h"

// The messages of the games in rooms: the voxel world and hide-and-seek.
namespace client::message {

// Short messages name their fields in one line.
// clang-format off

struct RoomConnect {
  std::int64_t idx = 0;
  // Only a view: the text must outlive the record.
  std::string_view name{};
  Pose pose{};
  std::int32_t stageOrRoom = 0;  // the stage at first, the room when coming back
  template <class Form>
  void Fields(Form& form) { form(idx, name, pose, stageOrRoom); }
};

struct RoomConnected {
  // Unused fields stay listed because they take up space; without this one, room would be read
  // from the wrong place.
  std::uint8_t unused = 0;
  std::int32_t room = -1;
  std::int32_t seat = 0;
  bool unusedFlag = false;
  std::uint8_t unused2 = 0;
  template <class Form>
  void Fields(Form& form) { form(unused, room, seat, unusedFlag, unused2); }
};

struct RoomReconnected {
  bool accepted = false;
  std::uint8_t unused = 0;
  std::int32_t room = -1;
  std::int32_t seat = 0;
  std::int32_t state = 0;
  std::int64_t param = 0;  // hide-and-seek: the seeker, 0 while there is none
  template <class Form>
  void Fields(Form& form) {
    // Read by itself first, since its value decides whether anything follows. After a refusal room
    // stays -1.
    form(accepted);
    if (accepted) form(unused, room, seat, state, param);
  }
};

struct RoomUser {
  std::int64_t idx = 0;
  std::int32_t seat = 0;
  Pose pose{};
  bool dead = false;
  Nickname name{};
  AvatarLook look{};
  template <class Form>
  void Fields(Form& form) { form(idx, seat, pose, dead, name, look); }
};
using RoomUserList = MessageList<RoomUser>;

struct RoomMoveStart {
  std::int64_t idx = 0;
  engine::Vec3 position{0}, velocity{0};
  engine::Quat rotation = engine::kNoRotation;
  template <class Form>
  void Fields(Form& form) { form(idx, position, velocity, rotation); }
};

// Serves both the end of a movement and the updates during it; unlike RoomMoveStart it has no
// velocity.
struct RoomTransform {
  std::int64_t idx = 0;
  Pose pose{};
  template <class Form>
  void Fields(Form& form) { form(idx, pose); }
};

struct RoomAction {
  std::int64_t idx = 0;
  // A plain number, because its meaning depends on the game: 7 is Attack among blocks but
  // Transform in hide-and-seek.
  std::uint8_t action = 0;
  Pose pose{};
  engine::Vec3 direction{0};
  std::array<std::int32_t, 4> params{};
  std::int64_t longParam = 0;
  template <class Form>
  void Fields(Form& form) { form(idx, action, pose, direction, params, longParam); }
};

struct RoomReward {
  std::int64_t idx = 0;
  std::int64_t amount = 0;
  template <class Form>
  void Fields(Form& form) { form(idx, amount); }
};

struct RoomRewards {
  std::uint8_t result = 0;
  CountedList<std::uint8_t, RoomReward> rewards{};
  template <class Form>
  void Fields(Form& form) { form(result, rewards); }
};
// clang-format on

}  // namespace client::message
