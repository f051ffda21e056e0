#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace peers {

// How a player looks, in the order of the game's messages.
struct PlayerLook {
  struct Fashion {
    std::int32_t id = 0;
    std::optional<std::array<std::int32_t, 8>> colors;  // none = its own
  };
  struct Held {
    std::uint8_t slot = 0;  // 1 to 6
    std::int32_t item = 0;
  };

  std::vector<std::int32_t> body;  // the values of all custom items; colours as 0xFFRRGGBB
  std::vector<Fashion> fashions;   // worn
  std::vector<Held> held;

  std::string bytes() const;  // as they stand in a message
};

struct Player {
  std::string name;  // empty for one who isn't known: then the look is the default one
  PlayerLook look;
  std::int32_t pet = 0;  // 0 = none walks along
  std::string petName;
};

// What others are told of a player.
struct Appearance {
  std::string name;
  std::string look;  // as it stands in a message
  std::int32_t pet = 0;
  std::string petName;
};

// What the game server needs of the store that all servers share. Asked on the server's thread only.
class PlayerDirectory {
 public:
  virtual ~PlayerDirectory() = default;
  virtual Player player(std::int64_t idx) = 0;
  virtual void addCoins(std::int64_t idx, std::int64_t amount) = 0;
  virtual void loseCardBattle(std::int64_t idx) = 0;  // nothing when the play has ended already

  // With the name that the client gave where the store has none.
  std::string nameOf(std::int64_t idx, std::string_view givenName);
  Appearance appearance(std::int64_t idx, const std::string& givenName);
};

// A few players in memory.
class PlayerList : public PlayerDirectory {
 public:
  Player fallback;
  std::map<std::int64_t, Player> players;
  std::map<std::int64_t, std::int64_t> coins;
  std::map<std::int64_t, int> defeats;

  Player player(std::int64_t idx) override;
  void addCoins(std::int64_t idx, std::int64_t amount) override { coins[idx] += amount; }
  void loseCardBattle(std::int64_t idx) override { ++defeats[idx]; }
};

}  // namespace peers
