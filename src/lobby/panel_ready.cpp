#include "lobby/panel_ready.h"

#include <algorithm>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/button.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tween_player.h"
#include "foundation/callbacks.h"
#include "foundation/client_front.h"
#include "foundation/sound/sound_manager.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/lobby.h"
#include "lobby/lobby_view.h"
#include "lobby/mini_video_player.h"
#include "lobby/ready_item.h"
#include "lobby/result_popup.h"
#include "lobby/string_ids.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/relay_manager.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_results.h"
#include "screens/people/ranking_item.h"
#include "services/advertisements.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/panel_changer.h"
#include "ui/show_object.h"
#include "ui/top_menu.h"
#include "ui/top_title.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"
#include "ui/windows/popup_custom_button.h"

namespace client {
namespace {

constexpr std::int32_t kCoinPopup = 2, kHeartPopup = 1;
constexpr double kLastHours = 2;  // of a season: whoever starts then is warned

constexpr engine::Color kGreenText{0x10 / 255.0f, 0x44 / 255.0f, 0x17 / 255.0f, 1};
constexpr engine::Color kYellowText{0x41 / 255.0f, 0x0D / 255.0f, 0x05 / 255.0f, 1};

void OpenBuyPopup(std::int32_t iType) { WindowManager::OpenBuyPopup(iType); }

void TellSeasonOver() {
  WindowManager::OpenDialogPopup(ePopupType::Popup_OK, string_id::SeasonOver, [] {
    if (TopTitle* title = TopTitle::Instance()) title->OnButtonHome();
  });
}

}  // namespace

void Panel_Ready::describe(engine::Description& d) {
  LobbyPanel::describe(d);
  using C = Panel_Ready;
  d.field("spritePortate", &C::spritePortate).field("m_objItemResource", &C::m_objItemResource);
  d.field("labelTitleName", &C::labelTitleName).field("spriteChoiseItem", &C::spriteChoiseItem);
  d.field("labelChoiseItem", &C::labelChoiseItem).field("labelChoiseItemDesc", &C::labelChoiseItemDesc);
  d.field("labelChoiseItemNextLevel", &C::labelChoiseItemNextLevel);
  d.field("labelChoiseItemCounter", &C::labelChoiseItemCounter).field("labelChoiseItemCoin", &C::labelChoiseItemCoin);
  d.field("labelBuyItemButton", &C::labelBuyItemButton).field("k1pReady", &C::k1pReady).field("k2pReady", &C::k2pReady);
  d.child("Items/Label_Tip", &C::m_labelTip).child("Items/Grid_Button", &C::m_kItemGrid);
  d.child("Items/Grid_Button/ItemAD", &C::m_kItemAD);
  d.child("Group_Ranking", &C::m_objGroupRanking).child("Group_Ranking/RankingItem", &C::m_kRankingItem);
  d.child("Group_Ranking/Label_Caption", &C::m_labelRanking);
  d.operation("SelectItem", &C::SelectItem).operation("OnLevelUpButton", &C::OnLevelUpButton);
  d.operation("OnReadyButton", &C::OnReadyButton).operation("OnButtonRanking", &C::OnButtonRanking);
  d.operation("OpenShopPanel_Coin", &C::OpenShopPanel_Coin);
}

void Panel_Ready::onCreate() {
  PanelBase::onCreate();
  Instance = this;
  SetLabelText(labelTitleName, string_id::Items);
  SetLabelText(m_labelTip, string_id::ItemsTip);
  SetLabelText(m_labelRanking, string_id::Ranking);
  if (m_kItemGrid) readyItems.Create(m_objItemResource, &m_kItemGrid->object());
}

Panel_Ready::Game Panel_Ready::GetGame() {
  return {DataManager::Instance().GetGameDataNowGame(), RecvGlobalData::Instance().GetRecvGameDataNowGame()};
}

std::size_t Panel_Ready::Game::ItemCount() const {
  return std::min(kRow->m_listReadyItemInfo.size(), kData->m_kParams.size());
}

// --- opening and closing ---

void Panel_Ready::OpenPanel(OnCommonFunc funcOnClose) {
  CommonGameManagerUtil::ReserveUserData();
  Show(std::move(funcOnClose));
  m_bStartMovie = m_bSendReady = false;
  if (spritePortate) spritePortate->setSprite("profile_pic_0" + std::to_string(Lobby::ms_iSelectCharacter + 1));
  const Game game = GetGame();
  if (!game) return;
  if (m_kItemAD) m_kItemAD->object().setActive(Advertisements::ms_bUseAD && !game.kRow->m_bBattle);
  m_iSelectItem = -1;
  RefreshUI();
  SelectItem(0);
  FitItems();
  ShowObject(k1pReady, false);
  ShowObject(k2pReady, false);
  AskRanking();
  Advertisements& adverts = Advertisements::current();
  if (ResultPopup::ms_iResultCallCount >= Advertisements::ms_iInterstiCount) {
    ResultPopup::ms_iResultCallCount = 0;
    adverts.Show_Intersiti();
  }
  adverts.JustShow_Banner();
}

void Panel_Ready::ShowTitle() {
  SetTitle(string_id::GetReady);
  if (LockStepManager::ms_singleGame) TopTitle::ShowButtonHome(true);
}

bool Panel_Ready::ClosePanel(bool bImmediate, bool bNotify) {
  if (!IsClosing() && bNotify) TopTitle::ShowButtonHome(false);
  Advertisements::current().Hide_Banner();
  return LobbyPanel::ClosePanel(bImmediate, bNotify);
}

void Panel_Ready::ClickBButton() {
  if (HasLaunched()) return;
  if (LockStepManager::ms_singleGame) return GoBack();
  if (!RelayManager::ms_bMaster) return LeaveRoom();
  if (LobbyView::Instance) LobbyView::Instance->Send_GoCharacterSelect();
}

// --- things to take along ---

std::int32_t Panel_Ready::GetValue(const Game& kGame, std::size_t uItem) {
  const auto& rows = kGame.kRow->m_listReadyItemInfo;
  const RecvGameData_Param& param = kGame.kData->m_kParams[uItem];
  return uItem < rows.size() && rows[uItem].IsShift ? param.GetParam(Lobby::ms_iSelectCharacter) : param.m_iParam;
}

std::int64_t Panel_Ready::GetPrice(const Game& kGame, std::size_t uItem) {
  const RecvGameData_Param& param = kGame.kData->m_kParams[uItem];
  const float level = static_cast<float>(GetValue(kGame, uItem)) + 1;
  const double price = static_cast<double>(param.m_iParam_BuyCoin_Const1) * static_cast<double>(level) +
                       param.m_iParam_BuyCoin_Init +
                       static_cast<double>(std::pow(level, param.m_iParam_BuyCoin_Const2));
  const auto full = static_cast<std::int64_t>(price);
  if (param.m_iParam_BuyCoin_Discount < 1) return full;
  return full - static_cast<std::int64_t>(static_cast<double>(full) * param.m_iParam_BuyCoin_Discount / 100.0);
}

void Panel_Ready::RefreshUI() {
  const Game game = GetGame();
  if (!game) return;
  readyItems.Show(game.ItemCount(), [&](ReadyItem& item, std::size_t uItem) {
    const auto index = static_cast<std::int32_t>(uItem);
    item.object().setName(std::to_string(index));
    item.object().setActive(uItem != ReadyParams::kAdItem);
    item.RefreshItem(index, GetValue(game, uItem), game.kRow->m_listReadyItemInfo[uItem]);
    item.ToggleItem(false);
    if (auto* button = item.object().get<engine::Button>()) {
      button->onClicked.handlers.set([this, index] { SelectItem(index); });
    }
  });
}

// A long row is drawn smaller, from the same left edge on.
void Panel_Ready::FitItems() const {
  constexpr float kFitting = 6;
  if (!m_kItemGrid) return;
  engine::SceneObject& items = m_kItemGrid->object();
  const auto count = static_cast<float>(engine::layoutChildren(items, false).size());
  const float scale = std::min(kFitting / count, 1.0f);
  const float shift = m_kItemGrid->cellWidth() / 2 * (scale - items.localScale().x);
  items.setLocalPosition(items.localPosition() + engine::Vec3(shift, 0, 0));
  items.setLocalScale(engine::Vec3(scale));
  m_kItemGrid->layoutNow();
}

void Panel_Ready::SelectItem(int iIndex) {
  if (iIndex == m_iSelectItem) return OnLevelUpButton();
  const auto place = static_cast<std::size_t>(iIndex);
  const Game game = GetGame();
  if (!game || place >= game.ItemCount()) return;
  m_iSelectItem = iIndex;
  for (std::size_t i = 0; i < readyItems.Count(); ++i) readyItems.At(i)->ToggleItem(i == place);
  ShowItem(game);
}

void Panel_Ready::ShowItem(const Game& kGame) {
  const auto place = static_cast<std::size_t>(m_iSelectItem);
  const GameReadyItem& row = kGame.kRow->m_listReadyItemInfo[place];
  const std::int32_t value = GetValue(kGame, place);
  if (const ReadyItem* item = readyItems.At(place)) SetIcon(spriteChoiseItem, item->GetSpriteName());
  std::string name = StringManager::GetString(row.iNameID);
  if (!row.IsShift && row.iShiftType == 0) name += " " + StringManager::GetString(string_id::ForAllHeroes);
  SetLabelText(labelChoiseItem, name);
  if (labelChoiseItemNextLevel) labelChoiseItemNextLevel->object().setActive(!row.IsConsume);
  if (labelChoiseItemCounter) labelChoiseItemCounter->object().setActive(row.IsConsume);
  SetLabelText(labelChoiseItemCounter, std::to_string(value));
  SetLabelText(labelChoiseItemNextLevel, "NextLV." + std::to_string(std::int64_t{value} + 2));
  SetLabelText(labelBuyItemButton, row.IsConsume ? string_id::BuyItem : string_id::Upgrade);
  m_iTargetCoin = GetPrice(kGame, place);
  SetLabelText(labelChoiseItemCoin, std::to_string(m_iTargetCoin));
  SetLabelText(labelChoiseItemDesc, CommonGameManagerUtil::GetNowGameReadyItemDesc(m_iSelectItem, value));
}

void Panel_Ready::OnLevelUpButton() {
  const Game game = GetGame();
  const auto place = static_cast<std::size_t>(m_iSelectItem);
  if (m_bSendLevelup || !game || place >= game.ItemCount()) return;
  if (RecvGlobalData::Instance().m_iCoin < m_iTargetCoin) return OpenBuyPopup(kCoinPopup);
  const GameReadyItem& row = game.kRow->m_listReadyItemInfo[place];
  if (GetValue(game, place) >= game.kData->m_kParams[place].m_iParam_Max) {
    return TellPlayer(row.IsConsume ? string_id::EnoughOfIt : string_id::FullyUpgraded, {});
  }
  m_bSendLevelup = true;
  const std::int32_t hero = row.IsShift ? Lobby::ms_iSelectCharacter : 0;
  m_kServer.Ask(
      [this, iItem = m_iSelectItem, hero, iGame = Lobby::GetNowGameID()](CommonWebPacketProcess& web,
                                                                         const ServerTalk::Answer& answer) {
        if (Lobby::GetNowGameID() == iGame)
          web.Send_Packet_BuyParam(iItem, hero, answer([this] { LevelupSuccess(); }), answer.Failure());
      },
      [this](int iResult) { LevelupError(iResult); });
}

void Panel_Ready::LevelupSuccess() {
  m_bSendLevelup = false;
  RefreshUI();
  SelectItem(std::exchange(m_iSelectItem, -1));
  ClientFront::current().PlayUISound(eUISound::Pay);
}

void Panel_Ready::LevelupError(int iResult) {
  m_bSendLevelup = false;
  const Game game = GetGame();
  const auto place = static_cast<std::size_t>(m_iSelectItem);
  if (game && iResult == result::ReadyItemTooDear) OpenBuyPopup(kCoinPopup);
  if (game && iResult == result::ReadyItemAtMaximum && place < game.kRow->m_listReadyItemInfo.size()) {
    TellPlayer(game.kRow->m_listReadyItemInfo[place].IsConsume ? string_id::EnoughOfIt : string_id::FullyUpgraded, {});
  }
  ClientFront::current().PlayUISound(eUISound::PopupClose);
}

// --- the own rank ---

void Panel_Ready::AskRanking() {
  const std::int32_t game = Lobby::GetNowGameID();
  if (!RecvGlobalData::Instance().GetNeedRankByMyRankRefresh(game)) return SetRankingItem();
  ShowObject(m_objGroupRanking, false);
  m_kServer.Ask(
      [this, game](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_MyRank(game, answer([this] { SetRankingItem(); }), answer.Failure());
      },
      [](int) { WindowManager::OpenDialogPopup_Internet({}); });
}

void Panel_Ready::SetRankingItem() {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  const FriendObjectPtr mine = store.GetMyRank();
  ShowObject(m_objGroupRanking, mine != nullptr);
  if (mine == nullptr || !m_kRankingItem) return;
  FriendObject row = *mine;
  row.m_strNick = row.m_strNick_Real = store.m_strNickname;
  row.m_isMe = true;
  if (row.m_Score <= 0) {
    row.m_iRank = -1;
    row.m_Score = 0;
    row.m_iCharNum = Lobby::ms_iSelectCharacter + 1;
    row.m_iDifficulty = CommonGameManagerUtil::ms_iDifficultyLevel - 1;
  }
  m_kRankingItem->SetRankItemData(1, row, {Lobby::ms_bNeedCharacterSelect, Lobby::ms_bNeedDifficultySelect});
}

void Panel_Ready::OnButtonRanking() { WindowManager::OpenRankingPopup(false); }

void Panel_Ready::OpenShopPanel_Coin() { PanelChanger::OpenShop(eShopCategory::Coin); }

// --- the start ---

void Panel_Ready::OnReadyButton() {
  const Game game = GetGame();
  if (m_bSendWebPacket || HasLaunched() || !game) return;
  const bool bPaid = CommonGameManagerUtil::IsStartPaid();
  if (!bPaid && RecvGlobalData::Instance().m_iHeart <= 0) return OpenBuyPopup(kHeartPopup);
  if (!game.kRow->m_bIsSeason || CheckSeason(game)) SendPacketGameStart();
}

bool Panel_Ready::CheckSeason(const Game& kGame) {
  if (RecvGlobalData::Instance().CheckSeasonState(Lobby::ms_iGameIndex) != 0) {
    TellSeasonOver();
    return false;
  }
  const engine::DateTime end = kGame.kRow->GetSeasonEndLocalTime();
  if (RecvGlobalData::Instance().GetNowLocalTime() < end.addHours(-kLastHours)) return true;
  const std::string message =
      engine::fill(StringManager::GetString(string_id::SeasonEndsAt), {end.format("yyyy.MM.dd HH:mm:ss")});
  const auto start = IfAlive(this, &Panel_Ready::SendPacketGameStart);
  const auto button = [](std::int64_t lTextID, const char* strSprite, engine::Color kColor, CommonCallBack func = {}) {
    return PopupCustomButtonData{std::move(func), strSprite, StringManager::GetString(lTextID), kColor};
  };
  WindowManager::OpenCustomPopup(message, {},
                                 {button(string_id::No, "common_btn_green", kGreenText),
                                  button(string_id::Yes, "common_btn_yellow", kYellowText, start)});
  return false;
}

void Panel_Ready::SendPacketGameStart() {
  if (const Game game = GetGame(); game && CommonGameManagerUtil::IsStartPaid()) return Begin(game);
  if (std::exchange(m_bSendWebPacket, true)) return;
  m_kServer.Ask(
      [this, game = Lobby::GetNowGameID()](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        if (Lobby::GetNowGameID() != game) return;
        web.Send_Packet_GameStart(answer([this, game] { GameStartPacket_Success(game); }), answer.Failure());
      },
      [this](int iResult) { GameStartPacket_Error(iResult); });
}

void Panel_Ready::GameStartPacket_Error(int iResult) {
  m_bSendWebPacket = false;
  if (RecvGlobalData::Instance().m_bSessionOver) return;
  if (iResult == result::SeasonOverAtStart) return TellSeasonOver();
  if (iResult == result::NoHeart) return OpenBuyPopup(kHeartPopup);
  CommonWebPacketProcess::ShowError({}, iResult);
}

// The server has allowed the start. Alone, a player who has left this screen meanwhile doesn't begin now: the next
// start is free.
void Panel_Ready::GameStartPacket_Success(std::int32_t iGameNum) {
  m_bSendWebPacket = false;
  CommonGameManagerUtil::SetStartPaid(iGameNum);
  const Game game = GetGame();
  if (game && iGameNum == Lobby::GetNowGameID() && (IsOpen() || !LockStepManager::ms_singleGame)) Begin(game);
}

void Panel_Ready::Begin(const Game& kGame) {
  ReadyData data{.lUserIDX = RecvGlobalData::Instance().m_lIdx};
  data.iParams.resize(kGame.kData->m_kParams.size());
  for (std::size_t i = 0; i < data.iParams.size(); ++i) data.iParams[i] = GetValue(kGame, i);
  Advertisements::current().Hide_Banner();
  if (!LockStepManager::ms_singleGame) {
    data.iPlayerID = LockStepManager::ms_iMyPlayerID;
    if (LobbyView::Instance) LobbyView::Instance->Send_OnReadyButton(data);
    return;
  }
  CommonGameManagerUtil::SetReadyData(data);
  OnReadyButtonReal();
}

void Panel_Ready::RecvReady(const ReadyData& kData) {
  const engine::Ref<engine::SceneObject>& mark = kData.iPlayerID == 0 ? k1pReady : k2pReady;
  if (mark) mark->setActive(!mark->activeSelf());
  CommonGameManagerUtil::SetReadyData(kData);
  if (k1pReady && k2pReady && k1pReady->activeSelf() && k2pReady->activeSelf()) OnReadyButtonReal();
}

void Panel_Ready::OnReadyButtonReal() {
  if (HasLaunched()) return;
  TopMenu::SetActive(false);
  TopTitle::SetActive(false);
  WindowManager::DisableEscape();
  WindowManager::CloseRankingPopup(false);
  SoundManager::PlayUISound(eUISound::Start, true);
  m_bStartMovie = true;
  RunHidden(GoIntoGame());
}

engine::Routine Panel_Ready::GoIntoGame() {
  const engine::Ref<MiniVideoPlayer> player = MiniVideoPlayer::Instance();
  if (Lobby::ms_bNeedTransformVideo && player) {
    if (m_playPopup) m_playPopup->playBackward();
    SoundManager::StopBGM(false);
    player->Play(0, true);
    while (player && !player->IsEnd()) co_await engine::nextFrame();
  }
  m_bSendReady = true;
  if (LockStepManager::ms_singleGame) {
    CommonGameManagerUtil::GoGameReal();
  } else if (LobbyView::Instance) {
    LobbyView::Instance->Send_ReadyLobby(LockStepManager::ms_iMyPlayerID);
  }
}

}  // namespace client
