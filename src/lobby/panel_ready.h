#pragma once

#include <cstdint>

#include "lobby/lobby_panel.h"
#include "lobby/mini_game.h"
#include "screens/common/row_list.h"
#include "screens/common/server_talk.h"

namespace engine {
class Grid;
class Label;
class SpriteWidget;
}  // namespace engine

namespace client {

class RankingItem;
class ReadyItem;
class ReadyItemAD;
struct GameInfo;
class RecvGameData;

// The last screen before a game: what is taken along, the own rank, and the start.
class Panel_Ready : public LobbyPanel {
 public:
  static inline engine::Ref<Panel_Ready> Instance;

  void OpenPanel(OnCommonFunc funcOnClose) override;
  bool ClosePanel(bool bImmediate, bool bNotify) override;
  void ClickAButton() override { OnReadyButton(); }
  void ClickBButton() override;

  // After an order without an answer: what there is to take along, and the money. Else nothing happens.
  void ReadWhatIsInDoubt();
  void SelectItem(int iIndex);  // the selected one is bought
  void OnLevelUpButton();
  void OnReadyButton();
  void OnButtonRanking();
  void OpenShopPanel_Coin();
  void RecvReady(const ReadyData& kData);  // of a player in a room of two

  static void describe(engine::Description& d);
  void onCreate() override;

 protected:
  void ShowTitle() override;

 private:
  // Both are there as long as the screen can do anything.
  struct Game {
    const GameInfo* kRow;
    RecvGameData* kData;
    explicit operator bool() const { return kRow && kData; }
    std::size_t ItemCount() const;  // that both know
  };
  static Game GetGame();
  static std::int32_t GetValue(const Game& kGame, std::size_t uItem);
  static std::int64_t GetPrice(const Game& kGame, std::size_t uItem);

  void RefreshUI();
  void ShowItems();  // and what the selected one costs now
  void FitItems() const;
  void ShowItem(const Game& kGame);
  void LevelupSuccess();
  void LevelupError(int iResult);

  void AskRanking();
  void SetRankingItem();

  bool CheckSeason(const Game& kGame);
  void SendPacketGameStart();
  void GameStartPacket_Success(std::int32_t iGameNum);
  void Begin(const Game& kGame);
  void GameStartPacket_Error(int iResult);
  void OnReadyButtonReal();
  engine::Routine GoIntoGame();
  bool HasLaunched() const { return m_bStartMovie || m_bSendReady; }

  engine::Ref<engine::SpriteWidget> spritePortate, spriteChoiseItem;
  engine::Ref<engine::SceneObject> m_objItemResource;
  RowList<ReadyItem> readyItems;  // one for each row of the game's table
  engine::Ref<engine::Label> labelTitleName, labelChoiseItem, labelChoiseItemDesc, labelChoiseItemNextLevel;
  engine::Ref<engine::Label> labelChoiseItemCounter, labelChoiseItemCoin, labelBuyItemButton, m_labelTip,
      m_labelRanking;
  engine::Ref<engine::SceneObject> k1pReady, k2pReady, m_objGroupRanking;
  engine::Ref<RankingItem> m_kRankingItem;
  engine::Ref<engine::Grid> m_kItemGrid;
  engine::Ref<ReadyItemAD> m_kItemAD;

  ServerTalk m_kServer, m_kItemList;
  std::int32_t m_iSelectItem = -1;
  std::int64_t m_iTargetCoin = 0;
  bool m_bSendLevelup = false;
  bool m_bSendWebPacket = false;  // the start is asked for
  bool m_bStartMovie = false;
  bool m_bSendReady = false;
};

}  // namespace client
