#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/date_time.h"
#include "engine/core/random.h"
#include "peers/store/database.h"
#include "peers/store/game_tables.h"

namespace peers {

// What all servers know: accounts and everything that belongs to them, in one database, and the
// tables of the game. It is for the servers' thread only.
class Store {
 public:
  // Texts and looks of the seed accounts come from the folder that the content maker filled.
  explicit Store(const std::string& content, const std::string& file = ":memory:");

  Database database;
  const GameTables tables;
  engine::Random random;
  std::int32_t nextCatch = 0;       // of whoever fishes next; 0: by chance
  bool sellsUnknownJewels = false;  // a package that the device's store doesn't know, so that it has no price

  // The card battle's server: whether a player has won, by what his device tells; and that he starts another one
  std::function<bool(std::int64_t, bool)> hasWonBattle = [](std::int64_t, bool told) { return told; };
  std::function<void(std::int64_t)> beginsNextBattle = [](std::int64_t) {};

  engine::DateTime now() const;                         // UTC
  std::string today() const { return now().format(); }  // as dates are kept: "yyyy-MM-dd HH:mm:ss"
  void moveClock(double seconds) { clockOffset_ += seconds; }

 private:
  double clockOffset_ = 0;
};

}  // namespace peers
