// Money for money, store receipts, and clothes.
#include "engine/data/json.h"
#include "foundation/client_front.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/sums.h"
#include "net/web/web_request.h"

namespace client {
namespace {

// Loads the shop lists, buys coins, hearts, jewels and clothes, and puts clothes on. Each list
// request goes through SendShopList, which asks only when that category needs a refresh. The three
// money purchases compare the total before and after the reply is booked and hand the gain to the
// caller. Jewels are the purchase backed by a store receipt, so that request can wait and start
// again with the same receipt. Clothes are sent as a JSON list of numbers, and the reply updates
// the stored wardrobe.
WebJson WriteFashions(const char* strKey, const std::vector<std::int64_t>& listID) {
  engine::JsonWriter list;
  list.beginArray();
  // With the key "idx" and the numbers 5 and 9 this gives [{"idx":5},{"idx":9}]. An empty list
  // gives [].
  for (const std::int64_t id : listID) list.beginObject().member(strKey, id).endObject();
  list.endArray();
  return {list.take()};
}

}  // namespace

bool CommonWebPacketProcess::SendShopList(const WebOperation& kOperation, eShopCategory eCategory,
                                          const CommonCallBack& funcSuccess, const CommonCallBack& funcFail) {
  // False also covers the case where the list at hand is still good. No callback runs then, so the
  // caller must show what it has.
  if (!RecvGlobalData::Instance().GetNeedShopDataRefresh(eCategory)) return false;
  const auto done = [=](const engine::Json& objReply, int) {
    // The shop is looked up when the reply comes. If there is none for the category, the data is
    // dropped and the success callback still runs.
    if (RecvShopData* shop = RecvGlobalData::Instance().GetShopData(eCategory)) shop->SetData(objReply, "data");
    Call(funcSuccess);
  };
  return Send({kOperation, {}, done, WithoutCode(funcFail)});
}

bool CommonWebPacketProcess::Send_Packet_ShopCoinList(CommonCallBack funcSuccess, CommonCallBack funcFail) {
  return SendShopList(packet::ShopCoinList, eShopCategory::Coin, funcSuccess, funcFail);
}

bool CommonWebPacketProcess::Send_Packet_ShopHeartList(CommonCallBack funcSuccess, CommonCallBack funcFail) {
  return SendShopList(packet::ShopHeartList, eShopCategory::Heart, funcSuccess, funcFail);
}

bool CommonWebPacketProcess::Send_Packet_ShopJewelList(CommonCallBack funcSuccess, CommonCallBack funcFail) {
  return SendShopList(packet::ShopJewelList, eShopCategory::Jewel, funcSuccess, funcFail);
}

bool CommonWebPacketProcess::Send_Packet_BuyCoin(std::int64_t lShopIdx, OnBuySuccess funcSuccess,
                                                 CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    // Read inside the reply's handler, so that changes made while the request was under way are
    // not counted as bought.
    const std::int64_t previous = store.m_iCoin;
    store.TakeMoney(objReply);
    Call(funcSuccess, eShopCategory::Coin, Difference(store.m_iCoin, previous));
  };
  return Send({packet::BuyCoin, {static_cast<std::int32_t>(lShopIdx)}, done, funcFail});
}

bool CommonWebPacketProcess::Send_Packet_BuyHeart(std::int64_t lShopIdx, OnBuySuccess funcSuccess,
                                                  CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    const std::int64_t previous = store.m_iHeart;
    // Hearts are taken separately, and only if the reply has them; otherwise an absent field would
    // be read as a number and replace the count. The gain is measured after both steps.
    if (objReply["heart"].exists()) store.m_iHeart = objReply["heart"].asInt64();
    store.TakeMoney(objReply);
    Call(funcSuccess, eShopCategory::Heart, Difference(store.m_iHeart, previous));
  };
  return Send({packet::BuyHeart, {static_cast<std::int32_t>(lShopIdx)}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_BuyJewel(const std::string& strProductID, const std::string& strSign,
                                                  const std::string& strOrderID, OnBuySuccess funcSuccess,
                                                  CommonCallBackInt funcFail) {
  // If the request has to wait, the whole call is repeated later with copies of the receipt's
  // values, so nothing is lost when the caller's strings are gone.
  if (Waits([=, this] { Send_Packet_BuyJewel(strProductID, strSign, strOrderID, funcSuccess, funcFail); })) return;
  const auto done = [=](const engine::Json& objReply, int iResult) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    const std::int64_t previous = store.m_iJewel;
    // A receipt that was credited earlier brings no new money. The total stays, the gain comes out
    // as 0, and the caller still gets its success, so it can finish the purchase.
    if (iResult != result::CreditedBefore) store.TakeMoney(objReply);
    Call(funcSuccess, eShopCategory::Jewel, Difference(store.m_iJewel, previous));
  };
  // The player's number and session are read after the wait, so a repeated call sends the ones
  // that are valid by then.
  const RecvGlobalData& store = RecvGlobalData::Instance();
  Send({packet::BuyJewel,
        {static_cast<std::int32_t>(store.m_lIdx), strProductID, strSign, strOrderID, store.m_lSession, 1},
        done,
        funcFail});
}

bool CommonWebPacketProcess::Send_Packet_BuyFashion(const std::vector<std::int64_t>& listFashionIDs,
                                                    CommonCallBack funcSuccess, CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    store.TakeMoney(objReply);
    store.GetRecvMMOFashionData().SetData(objReply["fashion"], false);
    Call(funcSuccess);
  };
  // Buying names each piece by "id", while putting on names it by "idx"; the two keys are not
  // interchangeable.
  return Send({packet::BuyFashion, {WriteFashions("id", listFashionIDs)}, done, funcFail});
}

bool CommonWebPacketProcess::Send_Packet_EquipFashion(const std::vector<std::int64_t>& listFashionIDs,
                                                      CommonCallBack funcSuccess, CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    // Everything is taken off first, and the reply then says what is worn. The other way round,
    // the pieces just put on would be taken off again.
    store.GetRecvMMOFashionData().SetAllUnEquip();
    store.GetRecvMMOFashionData().SetData(objReply["fashion"], false);
    store.RefreshUserFashion();
    // Portrait and avatar are renewed after the stored clothes, so that they can pick up the new
    // look.
    ClientFront::current().RequestPortrait();
    ClientFront::current().RefreshOwnAvatar(0);
    Call(funcSuccess);
  };
  return Send({packet::EquipFashion, {WriteFashions("idx", listFashionIDs)}, done, funcFail});
}

}  // namespace client
