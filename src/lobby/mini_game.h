#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "net/web/chosen_play.h"
#include "net/web/ready_params.h"

namespace client {

enum class eGameDefine : std::int32_t {
  Shooting,
  Run,
  Shooting_Season,
  Run_Season,
  Memory,
  Block,
  Action,
  Action_Season,
  Count
};

// What a player takes into a match.
struct ReadyData {
  std::int32_t iPlayerID = 0;
  ReadyParams iParams{};
  std::int64_t lUserIDX = 0;
};

using HeroMap = std::map<std::int32_t, eHeroDefine>;  // by player

// A mini-game as the lobby sees it. Each game has one such row and enters it, for its season's race, too. What it lacks
// is left out.
struct MiniGame {
  const char* strScene = "";
  const char* strVideo = "";  // folder of its heroes' films
  // Fills a ready item's text with what it does at that level. Items count from 0.
  std::string (*GetReadyItemDesc)(const std::string& strText, std::int32_t iItem, std::int32_t iLevel) = nullptr;
  void (*ReserveUserData)(const HeroMap& dicHero) = nullptr;
  void (*SetReadyData)(const ReadyData& kData) = nullptr;
  // The local player's, while the game runs
  std::int64_t (*GetScore)() = nullptr;
  eHeroDefine (*GetHeroType)() = nullptr;
  std::string (*GetWinnerName)() = nullptr;
  bool (*HasWon)() = nullptr;  // of a battle, which counts in place of a score
};

// Such a question, answered by the manager of a game's scene; emptily while that isn't there.
template <class Answer, class Manager, auto Question>
Answer AskManager() {
  const Manager* manager = Manager::Instance();
  return manager ? Answer((manager->*Question)()) : Answer();
}

}  // namespace client
