/*
 * Carries out the actions that enlarge the bag or the tank, move things into and out of the tank,
 * pitch a tent or change the nickname. Web requests go through m_kServer, and IsWaiting keeps a
 * second press from sending another. A tent takes a longer path: CheckCampsite, then a popup for
 * its name, the same popup for its password, and at last a request over the socket. m_kTentInput
 * is shared by the tent and the nickname, so each must open it anew before use.
 */
#include <utility>

#include "engine/core/text.h"
#include "foundation/callbacks.h"
#include "foundation/nickname.h"
#include "net/socket/client.h"
#include "net/socket/packet_process.h"
#include "net/socket/tcp_packet_send.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_results.h"
#include "screens/bag/panel_inventory.h"
#include "screens/bag/string_ids.h"
#include "screens/common/purchase.h"
#include "screens/common/tell.h"
#include "tables/data_rows.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/window_manager.h"
#include "ui/windows/input_popup.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/props/mmo_camping_area.h"
#include "village/signs/mmo_toast.h"

// What the bag does with things that are used up, kept in the water tank or pitched.
namespace client {
namespace {

constexpr std::int32_t kTankExtension = 120001;

void TellText(const std::string& strMessage, const CommonCallBack& funcOk = {}) {
  ClientFront::current().OpenDialogPopup(strMessage, {}, funcOk);
}

std::string TextWith(std::int64_t lText, std::int64_t lNumber) {
  return engine::fill(StringManager::GetString(lText), {engine::grouped(lNumber)});
}

void TellGrown(std::int64_t lText, std::int64_t lFrom, std::int64_t lTo) {
  TellText(engine::fill(StringManager::GetString(lText), {engine::grouped(lFrom), engine::grouped(lTo)}));
}

// What the player needs when the tank is too small, as long as it can grow.
void OfferLargerTank() {
  const bool bLargest =
      RecvGlobalData::Instance().m_kRecvMMOWarehouseData.m_iMaxSupply == RecvGlobalData::ms_iWarehouseSupplyMax;
  if (!bLargest) WindowManager::OpenItemBuyPopup(kTankExtension);
}

}  // namespace

// --- what grows ---

void Panel_Inventory::OnUsedUp() {
  // Lists what RecvGlobalData holds at this moment without asking the server, unlike
  // UpdateInventory, which may have to wait for an answer before the list is shown.
  CloseUIItemDetail();
  SetUIListItem(false);
}

bool Panel_Inventory::OnInvenExtend(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int) {
  const RecvGlobalData& player = RecvGlobalData::Instance();
  // An extension that would go past the limit is refused whole, not cut down: with 95 places, a
  // Value of 10 and a limit of 100, 105 is too many. Reaching exactly 100 is allowed.
  if (player.m_iMaxInvenCount + kItem.Value > player.m_iLimitInvenCount) {
    TellPlayer(string_id::CantGrow, {});
    return false;
  }
  // The old size is copied before the request, since the message names both sizes and the new one
  // is read only when the answer has come.
  const auto grown = [this, lBefore = player.m_iMaxInvenCount] {
    OnUsedUp();
    TellGrown(string_id::BagGrew, lBefore, RecvGlobalData::Instance().m_iMaxInvenCount);
  };
  UseUp(kStack, grown, result::BagAtLimit);
  return true;
}

bool Panel_Inventory::OnWarehouseExtend(const MMOItemObjectPtr& kStack, const Data_Item&, int) {
  // A lambda because it is needed twice: iBefore takes its value now, and grown calls it again
  // after the answer. No limit is checked here first; the server's TankAtLimit tells of it.
  const auto size = [] { return RecvGlobalData::Instance().m_kRecvMMOWarehouseData.m_iMaxSupply; };
  const auto grown = [this, size, iBefore = size()] {
    OnUsedUp();
    TellGrown(string_id::TankGrew, iBefore, size());
  };
  UseUp(kStack, grown, result::TankAtLimit);
  return true;
}

// One at a time, here and below: a second finger may press before the request is sent.
void Panel_Inventory::UseUp(const MMOItemObjectPtr& kStack, const CommonCallBack& funcSuccess, int iAtLimit) {
  if (m_kServer.IsWaiting()) return;
  m_kServer.Ask(
      [kStack, funcSuccess](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_UseInvenItem(kStack->m_IDX, kStack->m_iItemID, eMMOAttachableBone::None, answer(funcSuccess),
                                     answer.Failure());
      },
      [this, iAtLimit](int iResult) {
        // Bag and tank have different result codes for the same refusal, so the caller passes its
        // own. Other results take the common way through OnRefused.
        iResult == iAtLimit ? TellPlayer(string_id::CantGrow, {}) : OnRefused(iResult);
      });
}

// --- water tank ---

bool Panel_Inventory::IsInTank(const MMOItemObjectPtr& kStack) {
  const auto& fish = RecvGlobalData::Instance().m_kRecvMMOWarehouseData.m_dicDatas;
  const auto found = kStack ? fish.find(kStack->m_IDX) : fish.end();
  // A matching m_IDX is not enough; the entry must be the very same object, so that a stack of the
  // bag with an equal number is not taken for the tank's. A null stack gives end() and so false.
  return found != fish.end() && found->second == kStack;
}

bool Panel_Inventory::OnRegWarehouse(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int) {
  if (kStack == nullptr || kItem.Use != Data_Item::kKeepInTank || IsInTank(kStack)) return false;
  const RecvMMOWarehouseData& tank = RecvGlobalData::Instance().m_kRecvMMOWarehouseData;
  const std::int32_t iLargest = RecvGlobalData::ms_iWarehouseSupplyMax;
  // The room still free decides between the branches below. With a size of 50 and 45 in use, 5 are
  // left: a Supply of 5 goes in, a Supply of 8 gets the message with the numbers. The branches run
  // from the plainest reason to the longest, so the player reads only one, and a worn thing is
  // refused before room is considered.
  const std::int32_t iLeft = tank.m_iMaxSupply - tank.m_iSupply;
  if (kStack->m_iEquip != 0) {
    TellPlayer(string_id::WornNotIntoTank, {});
  } else if (tank.m_iSupply == iLargest) {
    TellPlayer(string_id::TankAtLargest, {});
  } else if (iLeft < kItem.Supply) {
    std::string text =
        TextWith(string_id::TankRoomLeft, iLeft) + "\n" + TextWith(string_id::SpaceNeeded, kItem.Supply) + "\n" +
        TextWith(string_id::TankSize, tank.m_iMaxSupply) + "\n" + TextWith(string_id::LargestTank, iLargest);
    // Growing is no way out here, so the text says so, and OfferLargerTank then opens nothing when
    // the message is closed.
    if (tank.m_iMaxSupply == iLargest) text += "\n[c][ff0000]" + StringManager::GetString(string_id::TankAtLargest);
    TellText(text, OfferLargerTank);
  } else if (!m_kServer.IsWaiting()) {
    m_kServer.Ask(
        [=, this](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
          web.Send_Packet_RegWarehouseItem(kStack->m_IDX, kStack->m_iItemID, answer([this] { UpdateInventory(false); }),
                                           answer.Failure());
        },
        [this, iLeft](int iResult) {
          // The server can still find too little room, as the check above knows only what this
          // client was last told. The player then gets the same offer as after that check.
          if (iResult != result::NoRoomInTank) return OnRefused(iResult);
          TellText(TextWith(string_id::TankRoomLeft, iLeft), OfferLargerTank);
        });
    return true;
  }
  return false;
}

bool Panel_Inventory::OnOutWarehouse(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int) {
  // IsInTank is false for a null stack, so kStack can be used below without a check of its own.
  if (kItem.Use != Data_Item::kKeepInTank || !IsInTank(kStack) || m_kServer.IsWaiting()) return false;
  Ask([=, this](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
    web.Send_Packet_OutWarehouseItem(kStack->m_IDX, answer([this] { UpdateInventory(false); }), answer.Failure());
  });
  return true;
}

// --- tent ---

namespace {

void ShowNoCamping() {
  constexpr float kSeconds = 2;
  MMOCampingManager* areas = MMOCampingManager::Instance();
  // Runs after the message about the place has been closed. The toast appears only if there is a
  // manager and its PlayNoArea returns true.
  if (areas && areas->PlayNoArea()) MMOToast::Toast(StringManager::GetString(string_id::NoTentAtMarks), kSeconds);
}

// False where no tent can stand; the player has been told why.
bool CheckCampsite() {
  constexpr float kTentRange = 3;
  constexpr std::int32_t kFirstSchoolStage = 3, kLastSchoolStage = 11;
  const MMOActorLocalPlayer* player = MMOActorManager::ms_kLocalPlayer.get();
  const std::int32_t iStage = MMOActorManager::ms_iNowStage;
  // The first reason that fits is told and the rest are not looked at. The distance check needs
  // the local player, so a missing one falls through to the next branch, which refuses for it, for
  // a lost connection and for a camping area alike.
  if (PacketProcess::ms_bInTent) {
    TellPlayer(string_id::TentInTent, {});
  } else if (player && MMOActorManager::GetIsExistTent(player->GetRenderPose().position, kTentRange)) {
    TellPlayer(string_id::TentTooClose, {});
  } else if (!Client::m_RealTimeConnected || player == nullptr || MMOCampingManager::ms_kCurCampingArea) {
    TellPlayer(string_id::NoTentHere, ShowNoCamping);
  } else if (iStage >= kFirstSchoolStage && iStage <= kLastSchoolStage) {
    TellPlayer(string_id::NoTentHere, {});
  } else {
    return true;
  }
  return false;
}

}  // namespace

bool Panel_Inventory::OnTentOpen(const MMOItemObjectPtr&, const Data_Item& kItem, int) {
  CloseUIItemDetail();
  const bool bFree = CheckCampsite();
  // Setting null drops a popup kept from an earlier tent or nickname, so the test below and the
  // result speak of this attempt only.
  m_kTentInput = bFree ? WindowManager::OpenInputPopup() : nullptr;
  if (m_kTentInput) {
    m_kTentInput->OpenPopup(
        string_id::AskTentName, RecvGlobalData::Instance().m_strNickname, string_id::NameTent, kLongestTentTitle,
        [this, iTable = kItem.ID](const std::string& strTitle) { CallbackTentTitle(iTable, strTitle); });
  }
  // The bag closes whether or not a tent can stand here. The popup's callbacks hold this and run
  // later, so the panel object has to outlast its closed window.
  CloseWindow();
  return static_cast<bool>(m_kTentInput);
}

void Panel_Inventory::CallbackTentTitle(std::int32_t iTentTableID, const std::string& strTitle) {
  constexpr int kLongestPassword = 8;
  // Trimming serves only as a test: a title of blanks becomes the nickname, while " Lake " is kept
  // with its blanks.
  const std::string title = engine::trim(strTitle).empty() ? RecvGlobalData::Instance().m_strNickname : strTitle;
  if (!m_kTentInput) return;
  // The same popup now asks for the password. The title travels in the lambda, since no member
  // keeps it between the two questions.
  m_kTentInput->OpenPopup(
      string_id::AskNewTentPassword, std::string(), string_id::Create, kLongestPassword,
      [this, iTentTableID, title](const std::string& strPassword) { SendTentUse(iTentTableID, title, strPassword); });
}

void Panel_Inventory::SendTentUse(std::int32_t iTentTableID, const std::string& strTitle,
                                  const std::string& strPassword) {
  // Leaves before anything is sent or the popup is closed, so a password of blanks does not use up
  // the attempt.
  if (engine::trim(strPassword).empty()) return TellPlayer(string_id::AskTentPassword, {});
  const MMOActorLocalPlayer* player = MMOActorManager::ms_kLocalPlayer.get();
  // The player is tested first, so that without one the flag stays as it was. The position is read
  // here, not when the popup opened, and so is where the player stands now.
  if (player && !std::exchange(m_bSendPacket, true)) {
    TcpPacketSend::Send_CLIENT_TENT_USE_REQ(iTentTableID, player->GetRenderPose().position, strTitle, strPassword);
  }
  if (m_kTentInput) m_kTentInput->OnButtonClose();
}

// --- a new name ---

bool Panel_Inventory::OnUseChangeName(const MMOItemObjectPtr& kStack, const Data_Item&, int) {
  m_kTentInput = WindowManager::OpenInputPopup();
  if (!m_kTentInput) return false;
  // The stack is copied into the callback, because the pane may let go of it while the player
  // types. The bag stays open here, unlike for a tent.
  m_kTentInput->OpenPopup(string_id::AskNewNickname, RecvGlobalData::Instance().m_strNickname, string_id::Ok,
                          kLongestNickname,
                          [this, kStack](const std::string& strName) { OnConfirmChangeNameInput(kStack, strName); });
  return true;
}

void Panel_Inventory::OnConfirmChangeNameInput(const MMOItemObjectPtr& kStack, const std::string& strName) {
  std::int64_t lFault = FindNicknameFault(strName);
  // Zero means no fault so far. The comparison with the present name comes last, so a badly formed
  // name is told as such, and a card is not spent on a name the player already has.
  if (lFault == 0 && strName == RecvGlobalData::Instance().m_strNickname) lFault = string_id::SameNickname;
  // The popup stays open, and the field takes the focus again once the message is closed.
  if (lFault != 0) return TellPlayer(lFault, IfAlive(m_kTentInput.get(), &InputPopup::FocusInput, true));
  if (m_kServer.IsWaiting()) return;
  m_kServer.Ask(
      [=, this](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_UseNameItem(kStack->m_IDX, kStack->m_iItemID, strName,
                                    answer([this](auto, auto, const std::string& strOld, const std::string& strNew) {
                                      OnUseNameItemSuccess(strOld, strNew);
                                    }),
                                    answer.Failure());
      },
      [this](int iResult) {
        if (iResult == ServerTalk::kLost) {
          CloseUIItemDetail(false);  // the card may be used up
          return WindowManager::OpenDialogPopup_Internet({});
        }
        // Does not use OnRefused, because a name that is taken needs its own words. The player can
        // then try another, as the popup is not closed on this path.
        const std::int64_t text = iResult == result::NewNameTaken ? string_id::NicknameTaken : string_id::Failed;
        CommonWebPacketProcess::ShowError(StringManager::GetString(text), iResult);
      });
}

void Panel_Inventory::OnUseNameItemSuccess(const std::string& strOld, const std::string& strNew) {
  if (m_kTentInput) m_kTentInput->OnButtonClose();
  // The card is gone, so the pane that offered it closes and the list is drawn again.
  OnUsedUp();
  // The usual title contains the nickname and is not bound to it, so it has to be built once more.
  SetTitle(0);
  TellText(engine::fill(StringManager::GetString(string_id::NicknameChanged), {strOld, strNew}));
}

}  // namespace client
