// The bag and the water tank.
#include <utility>

#include "engine/data/json.h"
#include "foundation/client_front.h"
#include "foundation/game_util.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/string_ids.h"
#include "net/web/web_request.h"
#include "tables/game_table_data_util.h"
#include "tables/tell_player.h"

namespace client {
namespace {

// Sends the requests for the bag and the tank and brings the copies in RecvGlobalData up to date
// when the answers come. Some handlers change the local copy themselves, while others mark the bag
// with SetNeedRefreshMMOItemData because the reply isn't used to change its items.
// Send_Packet_InvenItemList fetches the owned things and hands them to TakeOwned. Using an item
// and putting on bait share one packet and the helpers here. The bag size is replaced when the
// reply has the field, and otherwise the last known size stays.
void ReadBagSize(const engine::Json& objReply) {
  const engine::Json size = objReply["max_inven_count"];
  if (size.exists()) RecvGlobalData::Instance().m_iMaxInvenCount = size.asInt();
}

// Worn in that part, or taken off.
void WearItem(const MMOItemObjectPtr& kItem, eMMOAttachableBone eParts) {
  RecvMMOItemData& bag = RecvGlobalData::Instance().GetRecvMMOItemData();
  // None stands for taking off. The callers send the same part value to the server, so both sides
  // follow one rule.
  eParts != eMMOAttachableBone::None ? bag.EquipItem(eParts, kItem) : bag.UnEquipItem(kItem);
}

// One of them, and what it is good for. The bag's new size comes with the answer, the water tank's doesn't.
void UseUpItem(std::int64_t lItemIDX, const Data_Item& kItem) {
  RecvGlobalData& store = RecvGlobalData::Instance();
  store.GetRecvMMOItemData().SubtractItem(lItemIDX, kItem.ID);
  store.SetNeedRefreshMMOItemData(true);
  // The tank's new limit isn't in the answer, so it is worked out here from the Value in the
  // item's table row.
  if (kItem.Type == Data_Item::kTankExtension) store.m_kRecvMMOWarehouseData.IncreaseMaxSupply(kItem.Value);
}

}  // namespace

// funcFinish runs after failure as well as success, so it means that the attempt is over, not that
// the bag is fresh.
void CommonWebPacketProcess::Send_Packet_InvenItemList(CommonCallBack funcFinish, bool bSilent) {
  const auto done = [=](const engine::Json& objReply, int) {
    RecvGlobalData::Instance().TakeOwned(objReply);
    ClientFront::current().RefreshOwnAvatar(0);
    Call(funcFinish);
  };
  // Naming the fields lets bSilent be set while those left out keep their defaults.
  Send({.kOperation = packet::InvenItemList,
        .listValue = {},
        .funcDone = done,
        .funcFail = WithoutCode(funcFinish),
        .bSilent = bSilent});
}

void CommonWebPacketProcess::Send_Packet_BuyInvenItem(std::int32_t iItemID, std::int32_t iCount,
                                                      CommonCallBack funcSuccess, CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    // Money is all that is read from the reply. The bought goods aren't added here, which is why
    // the bag is marked for a refresh.
    store.TakeMoney(objReply);
    store.SetNeedRefreshMMOItemData(true);
    Call(funcSuccess);
  };
  Send({packet::BuyInvenItem, {iItemID, iCount}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_SellInvenItem(std::int64_t lItemIDX, std::int32_t iCount,
                                                       CommonCallBack funcSuccess, CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    store.TakeMoney(objReply);
    store.SetNeedRefreshMMOItemData(true);
    // The callback is handed over with the message instead of being called here, so it is up to
    // TellPlayer when it runs.
    TellPlayer(string_id::ItemSold, funcSuccess);
  };
  Send({packet::SellInvenItem, {lItemIDX, iCount}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_UseInvenItem(std::int64_t lItemIDX, std::int32_t iItemID,
                                                      eMMOAttachableBone eParts, CommonCallBack funcSuccess,
                                                      CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    const Data_Item* row = nullptr;
    GameTableDataUtil::Get_Data_Item(iItemID, row);
    // The table row decides what using means. Things that can be held are put on or taken off and
    // stay in the bag; other things lose one from their count, and eParts plays no part in that
    // branch.
    if (row->CanBeHeld()) {
      WearItem(store.GetMMOItemData(lItemIDX, iItemID), eParts);
      // The worn items are worked out again before the avatar is refreshed, so that it can show
      // the change.
      store.RefreshUserEquipItem();
      ClientFront::current().RefreshOwnAvatar(0);
    } else {
      UseUpItem(lItemIDX, *row);
    }
    ReadBagSize(objReply);
    Call(funcSuccess);
  };
  // The server gets the item's index and the part. iItemID stays on this side, for the table row
  // and the local bag.
  Send({packet::UseInvenItem, {lItemIDX, static_cast<std::int32_t>(eParts)}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_EquipBait(std::int64_t lItemIDX, std::int32_t iItemID, bool bEquip,
                                                   CommonCallBack funcSuccess, CommonCallBackInt funcFail) {
  // With bEquip false the part is None, so the server is told to take the bait off and WearItem
  // calls UnEquipItem. Unlike Send_Packet_UseInvenItem, this needs no table row and leaves the
  // avatar alone.
  const eMMOAttachableBone part = bEquip ? eMMOAttachableBone::Bait : eMMOAttachableBone::None;
  const auto done = [=](const engine::Json& objReply, int) {
    WearItem(RecvGlobalData::Instance().GetMMOItemData(lItemIDX, iItemID), part);
    ReadBagSize(objReply);
    Call(funcSuccess);
  };
  Send({packet::UseInvenItem, {lItemIDX, static_cast<std::int32_t>(part)}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_RegWarehouseItem(std::int64_t lItemIDX, std::int32_t iItemID,
                                                          CommonCallBack funcSuccess, CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json&, int) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    store.GetRecvMMOItemData().SubtractItem(lItemIDX, iItemID);
    // The reply isn't read, so there is no tank index to store. A placeholder made from the item
    // ID alone fills the tank for now.
    store.m_kRecvMMOWarehouseData.AddDummyItem(iItemID);
    store.SetNeedRefreshMMOItemData(true);
    Call(funcSuccess);
  };
  Send({packet::RegWarehouseItem, {lItemIDX}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_OutWarehouseItem(std::int64_t lWarehouseIDX, CommonCallBack funcSuccess,
                                                          CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json&, int) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    // The tank's entry can be removed by its index, but what returns to the bag isn't known here,
    // so the bag is just marked for a refresh.
    store.m_kRecvMMOWarehouseData.RemoveItem(lWarehouseIDX);
    store.SetNeedRefreshMMOItemData(true);
    Call(funcSuccess);
  };
  Send({packet::OutWarehouseItem, {lWarehouseIDX}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_WarehouseItemList(std::int64_t lUserIDX, CommonCallBack funcSuccess,
                                                           CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    // The player's own tank and a visited one are kept apart. If m_lIdx is 4, asking for user 7
    // fills the friend's tank and leaves the own one untouched. Visited players share that one
    // place, so m_lUserIDX records whose it is.
    const bool isOwn = lUserIDX == store.m_lIdx;
    RecvMMOWarehouseData& tank = isOwn ? store.m_kRecvMMOWarehouseData : store.m_kRecvMMOFriendWarehouseData;
    tank.m_lUserIDX = lUserIDX;
    tank.SetData(objReply["item"]);
    Call(funcSuccess);
  };
  Send({packet::WarehouseItemList, {lUserIDX}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_WarehouseItemFeed(std::int64_t lWarehouseIDX, CommonCallBack funcSuccess,
                                                           CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    // The feeding answer goes to the player's own tank, not to the visited one.
    RecvGlobalData::Instance().m_kRecvMMOWarehouseData.UpdateData(objReply);
    Call(funcSuccess);
  };
  Send({packet::WarehouseItemFeed, {lWarehouseIDX}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_UseNameItem(std::int64_t lItemIDX, std::int32_t iItemID,
                                                     const std::string& strName, OnNameChanged funcSuccess,
                                                     CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json&, int) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    // Stores the new name and hands back the old one in a single step, because funcSuccess is
    // given both.
    const std::string oldName = std::exchange(store.m_strNickname, strName);
    store.GetRecvMMOItemData().SubtractItem(lItemIDX, iItemID);
    ClientFront::current().RefreshOwnAvatar(0);
    Call(funcSuccess, lItemIDX, iItemID, oldName, strName);
  };
  // The name is encoded just for the trip; the store and the callback get it as typed.
  Send({packet::UseNameItem, {lItemIDX, GameUtil::Base64Encoding(strName)}, done, funcFail});
}

}  // namespace client
