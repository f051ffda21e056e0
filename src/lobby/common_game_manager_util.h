#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>

#include "foundation/callbacks.h"
#include "lobby/mini_game.h"

namespace client {

// Leads from the lobby, its bars and popups to the game that was chosen.
class CommonGameManagerUtil {
 public:
  static inline std::int32_t& ms_iDifficultyLevel = ChosenPlay::ms_iDifficultyLevel;  // from 1
  static inline HeroMap ms_dicPlayerSelect;                                           // who plays with which hero

  static void Enter(const MiniGame& kGame, std::initializer_list<eGameDefine> listGame);  // the row stays the game's
  static bool HasNowGame();                                                               // false: it is still to come
  static const MiniGame& GetNowGame();  // an empty row for a game that isn't there

  // The server has taken a heart for the chosen game, which hasn't begun yet. If it never does, because the friend left
  // or the player went back, the next start is free.
  static bool IsStartPaid();
  static void SetStartPaid(std::int32_t iGameNum);

  // For two, the relay must be connected; false where it isn't.
  static bool SetSingleMode(bool bSingle);
  static void ReserveUserData();
  static void SetReadyData(const ReadyData& kData);
  static void GoGameReal();

  static std::string GetNowGameName();
  static std::string GetNowGameReadyItemDesc(std::int32_t iItemIndex, std::int32_t iUpgradeCount);  // of the next level

  // A game's scene around its loading.
  static void LoadingStart();
  static void LoadingEnd();

  static std::int64_t GetNowScore();
  static eHeroDefine GetNowHeroType();
  static std::string GetWinnerName();
  static bool HasWon();  // a battle
  static std::string GetPingViewString();

  static void GameEnd();  // reports the score, then shows the result
  // Once a play. Where the score doesn't arrive, the player tries again, or goes on without what it would have brought.
  static void ReportGame(CommonCallBack funcReported);
};

}  // namespace client
