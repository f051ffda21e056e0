#pragma once

#include <cstdint>
#include <vector>

#include "lobby/lobby_panel.h"
#include "screens/common/server_talk.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Toggle;
class Typewriter;
}  // namespace engine

namespace client {

class AvatarPreview;
class GameListItem;
class LobbyPatchLogic;
class SeasonPopup;

// The lobby's first screen: the games, the own room, and the player as he looks now. A second tap enters.
class Panel_GamesNew : public LobbyPanel {
 public:
  void OpenPanel(OnCommonFunc funcOnClose) override;
  void OpenAgain(const PanelBase&) override { OpenPanel(GetCloseCallBack()); }
  bool ClosePanel(bool bImmediate, bool bNotify) override;
  void ClickAButton() override { OnButtonChoiceGame(); }
  void ClickBButton() override { GoBack(); }
  void SetUIString() override;

  bool SelectGame(std::int32_t iGame, bool bOnCenter);
  void OnClickPage(int iGameIndex);
  void OnButtonMyRoom();
  void OnButtonChoiceGame();

  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 protected:
  void ShowTitle() override;

 private:
  static constexpr std::int32_t kMyRoom = -1;
  static constexpr std::int32_t kNothing = -2;

  void ShowPlayer();
  void ShowGames();
  void SortGames();
  void CheckScroll(const GameListItem& kItem);
  void CheckScrollCenter(const GameListItem& kItem);

  // The way into a game: its files, what the server keeps of the player, then season or friends.
  void CheckBundle();
  void AskDetails();
  void Success_DetailList();
  void AskFriends();
  void EnterSeason();

  engine::Ref<engine::Label> gameDesc, myRoomTitle;
  engine::Ref<engine::Typewriter> m_kDescEffect;
  engine::Ref<SeasonPopup> popupSeason;
  engine::Ref<engine::SceneObject> m_objListArrowUp, m_objListArrowDown;
  engine::Ref<LobbyPatchLogic> m_kPatchLogic;
  engine::Ref<engine::ScrollView> m_scList;
  engine::Ref<engine::Grid> m_uiGrid;
  engine::Ref<engine::Toggle> m_toggleButtonMyRoom;
  engine::Ref<AvatarPreview> m_kPreview;

  ServerTalk m_kServer;
  std::vector<engine::Ref<GameListItem>> m_listGameItem;  // in the order in which they stand
  std::vector<engine::Ref<GameListItem>> m_listValidGameItem;
  std::int32_t m_iSelectGame = kMyRoom;
  bool m_bCheckBundle = false;
  bool m_bFirst = true;
};

}  // namespace client
