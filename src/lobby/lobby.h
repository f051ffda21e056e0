#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/routine.h"
#include "foundation/singleton.h"
#include "net/web/chosen_play.h"
#include "tables/data_manager.h"

namespace client {

// The scene in which mini-games are chosen, and what was chosen: all of that outlives it, since the games read it.
class Lobby : public SingletonMono<Lobby> {
 public:
  static inline bool& ms_bFirst = ChosenPlay::ms_bFirst;
  static inline bool ms_bLobby = false;  // it stands
  static inline std::int32_t& ms_iGameIndex = ChosenGame::ms_iGameIndex;
  static inline std::int32_t& ms_iSelectCharacter = ChosenPlay::ms_iSelectCharacter;  // place in the row of heroes
  // What the chosen game asks for
  static inline bool ms_bNeedTransformVideo = false;
  static inline bool ms_bNeedDifficultySelect = false;
  static inline bool ms_bNeedReadyPanel = false;
  static inline bool ms_bNeedCharacterSelect = false;

  static void ChoiseGame(std::int32_t iIndex);
  static std::int32_t GetNowGameID() { return ms_iGameIndex + 1; }  // the server's number
  static std::int32_t GetFirstPanel();                              // the first choice of the game's own
  // Leads on towards the match, also while its screen is covered. The end of the room ends it, too.
  static engine::RoutineHandle LeadOn(engine::Routine kWay);

  void ClickAButton();
  void ClickBButton();
  // Out of a room whose connection or friend has gone: back to the list, whatever is open.
  void GoGameList();
  void LeaveRoom();  // back to where one makes or enters one
  void TellFriendLeft();

  static void describe(engine::Description& d);
  void onCreate() override;
  void onStart() override;
  void Terminate() override { ms_bLobby = false; }

 private:
  engine::Routine Open();
  void ReturnFromGame();
  void StopLeadingOn();

  std::vector<engine::RoutineHandle> m_listWay;
};

}  // namespace client
