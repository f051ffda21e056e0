#pragma once

#include <array>
#include <cstdint>

#include "net/socket/message_fields.h"
#include "net/web/ready_params.h"

// The messages of the card battle. A player is a slot, 0 or 1.
namespace client::message {

// Short messages name their fields in one line.
// clang-format off

struct MatchUser {
  std::int64_t idx = 0;
  std::int32_t rating = 0;
  ReadyParams params{};  // the first six
  template <class Form>
  void Fields(Form& form) { form(idx, rating, params); }
};

struct MatchFound {
  std::uint8_t userCount = 0;  // any other than 2: nobody was found, and nothing follows
  std::array<MatchUser, 2> users{};
  std::int32_t seed = 0;
  std::int32_t room = -1;
  template <class Form>
  void Fields(Form& form) {
    form(userCount);
    if (userCount == users.size()) form(users, seed, room);
  }
};

struct MatchReconnect {
  std::int64_t idx = 0;
  std::int32_t room = -1;
  template <class Form>
  void Fields(Form& form) { form(idx, room); }
};

struct ChoiseCard {
  std::int64_t idx = 0;
  std::int32_t card = 0;
  template <class Form>
  void Fields(Form& form) { form(idx, card); }
};

struct CardSkill {
  std::uint8_t attacker = 0, target = 0;
  float damage = 0;
  template <class Form>
  void Fields(Form& form) { form(attacker, target, damage); }
};

struct UseReadyItem {
  std::uint8_t player = 0, item = 0;
  template <class Form>
  void Fields(Form& form) { form(player, item); }
};
// clang-format on

}  // namespace client::message
