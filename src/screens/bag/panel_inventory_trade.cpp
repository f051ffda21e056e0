/*
 * Carries out the pane's actions for selling, wearing, using and giving. Each checks what can be
 * known beforehand, and sales and gifts also wait for the player's yes. Requests go through Ask,
 * which gives them a common way to fail in OnRefused, while success leads to
 * UpdateInventory(false), so the pane closes and the list keeps its place. Lambdas that run later
 * take copies of IDs and counts, since the pane may show something else by then.
 */
#include "engine/core/text.h"
#include "foundation/callbacks.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/bag/panel_inventory.h"
#include "screens/bag/string_ids.h"
#include "screens/common/purchase.h"
#include "screens/common/tell.h"
#include "tables/data_rows.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/window_manager.h"
#include "village/common/fishing_front.h"

// What the bag does with things that are sold, worn, used or given away.
namespace client {
namespace {

bool AskPlayer(const std::string& strQuestion, DialoguePopupCallback funcYes) {
  return WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, strQuestion, {}, std::move(funcYes));
}

}  // namespace

void Panel_Inventory::Ask(ServerTalk::Send funcSend) {
  // For requests whose failure needs no words of its own; others call m_kServer.Ask with their own
  // handler and may still end in OnRefused.
  m_kServer.Ask(std::move(funcSend), [this](int iResult) { OnRefused(iResult); });
}

// Without an answer it may have happened all the same: nobody should press once more before the list is read anew.
void Panel_Inventory::OnRefused(int iResult) {
  if (iResult == ServerTalk::kLost) CloseUIItemDetail(false);
  TellError(iResult);
}

// --- selling ---

bool Panel_Inventory::OnItemShopSell(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iCount) {
  // Nothing is sent before the yes. The stack is named by its m_IDX alone, so the request does not
  // depend on what the pane shows when the answer comes.
  const auto sell = [this, lIDX = kStack->m_IDX, iCount] {
    Ask([=, this](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
      web.Send_Packet_SellInvenItem(lIDX, iCount, answer([this] { UpdateInventory(false); }), answer.Failure());
    });
  };
  return AskPlayer(NameWithCount(kItem, iCount) + "\n" + StringManager::GetString(string_id::AskSell), sell);
}

// --- wearing ---

bool Panel_Inventory::OnItemEquip(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iPart) {
  if (kStack == nullptr || !kItem.CanBeHeld()) return false;
  // Only the rod is tied to fishing; other things that can be held may be changed meanwhile.
  if (kItem.Type == Data_Item::kRod && FishingFront::current().IsFishing()) {
    TellPlayer(string_id::RodInUse, {});
    return false;
  }
  // The item's ID is captured by itself, because naming kItem inside the lambda would copy the
  // whole table row.
  Ask([=, this, iItemID = kItem.ID](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
    web.Send_Packet_UseInvenItem(kStack->m_IDX, iItemID, static_cast<eMMOAttachableBone>(iPart),
                                 answer([this] { UpdateInventory(false); }), answer.Failure());
  });
  return true;
}

bool Panel_Inventory::OnBaitEquip(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iPart) {
  if (kStack == nullptr || kItem.Type != Data_Item::kBait) return false;
  if (FishingFront::current().IsFishing()) {
    TellPlayer(string_id::BaitInUse, {});
    return false;
  }
  Ask([=, this, iItemID = kItem.ID](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
    // Only whether iPart is 0 matters here, unlike in OnItemEquip, where it names the bone.
    web.Send_Packet_EquipBait(kStack->m_IDX, iItemID, iPart != 0, answer([this] { UpdateInventory(false); }),
                              answer.Failure());
  });
  return true;
}

// --- using ---

bool Panel_Inventory::OnItemUse(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int) {
  // There is nothing to open for these, so the press acts as the close button: it closes the pane,
  // or the window if no pane is open.
  if (kStack == nullptr || kItem.Use == Data_Item::kHold) {
    OnButtonClose();
    return false;
  }
  return WindowManager::OpenCustomItem(kStack, IfAlive(this, &Panel_Inventory::UpdateInventory, false));
}

// --- giving ---

bool Panel_Inventory::OnItemGift(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iCount) {
  if (m_strGiftTarget.empty()) return false;
  // The friend's name is copied now, as closing the bag clears m_strGiftTarget while the question
  // may still be open.
  const auto give = [this, strFriend = m_strGiftTarget, lIDX = kStack->m_IDX, iCount] {
    Ask([=, this](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
      web.Send_Packet_GiftToFriend(strFriend, lIDX, iCount, answer([=, this] { OnItemGiftSuccess(strFriend); }),
                                   answer.Failure());
    });
  };
  return AskPlayer(engine::fill(StringManager::GetString(string_id::AskGive), {NameWithCount(kItem, iCount)}), give);
}

void Panel_Inventory::OnItemGiftSuccess(const std::string& strFriend) {
  TellPlayer(string_id::GiftSent, IfAlive(this, &Panel_Inventory::UpdateInventory, false));
  // The gift has already gone through, so this message to the friend is sent without OnRefused:
  // its failure must not look like a failed gift.
  m_kServer.Ask([strFriend](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
    const std::string message = StringManager::GetString(string_id::GiftSent);
    web.Send_Packet_Push(strFriend, RecvGlobalData::Instance().m_strNickname, message, answer([] {}), answer.Failure());
  });
}

}  // namespace client
