// Buying, keeping and selling pets.
#include "engine/data/json.h"
#include "foundation/client_front.h"
#include "foundation/game_util.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/reply_reader.h"
#include "net/web/string_ids.h"
#include "net/web/sums.h"
#include "net/web/web_request.h"
#include "tables/tell_player.h"

namespace client {
namespace {

using Change = void (*)(MMOPetObject& kPet, const engine::Json& objReply);

// Keeps the stored pets in step with the server. Buying and selling do not touch the pet list
// itself; they take the money and mark the list, and Send_Packet_PetList fills it and clears the
// mark. Feeding, growing and friendship share ChangePet, which finds the pet named in the reply
// and hands it to a small function for that one change. Dates pass through a temporary, so a date
// that can't be read leaves the old one in place, and a date that is read is turned into local
// time.
void ReadLocalDate(engine::DateTime& date, const engine::Json& kValue) {
  engine::DateTime sent;
  if (ReadDate(sent, kValue)) date = ToLocalTime(sent);
}

// Shared by the friendship and reward replies, which carry the same two fields.
void SetFriendship(MMOPetObject& kPet, const engine::Json& objReply) {
  kPet.m_iFriendshipValue = objReply["friendship_value"].asInt();
  ReadLocalDate(kPet.m_kFriendshipDate, objReply["friendship_date"]);
}

// One was bought or sold.
void TakeTrade(const engine::Json& objReply) {
  RecvGlobalData::Instance().TakeMoney(objReply);
  RecvGlobalData::Instance().SetNeedRefreshMMOPetData(true);
}

// For replies that name the pet which they change.
auto ChangePet(Change change, const CommonCallBack& funcSuccess) {
  // The change is a plain function pointer, so the functions passed in may not capture anything;
  // what they need must come from the pet or the reply.
  return [=](const engine::Json& objReply, int) {
    const MMOPetObjectPtr pet = RecvGlobalData::Instance().GetMMOPetData(objReply["idx"].asInt64());
    // The pet may have left the list while the request was under way. Then there is nothing to
    // change, but the request itself succeeded and the caller is told so.
    if (pet != nullptr) change(*pet, objReply);
    Call(funcSuccess);
  };
}

}  // namespace

void CommonWebPacketProcess::Send_Packet_PetList(CommonCallBack funcFinish) {
  const auto done = [=](const engine::Json& objReply, int) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    store.GetRecvMMOPetData().SetData(objReply["pets"]);
    // The mark is cleared only after the new list is in place, so a failed request leaves it as it
    // was.
    store.SetNeedRefreshMMOPetData(false);
    ClientFront::current().RefreshOwnAvatar(0);
    Call(funcFinish);
  };
  // The same callback ends success and failure, so the caller can go on either way but can't tell
  // them apart.
  Send({packet::PetList, {}, done, WithoutCode(funcFinish)});
}

void CommonWebPacketProcess::Send_Packet_PetBuy(std::int32_t iPetID, const std::string& strName,
                                                CommonCallBack funcSuccess, CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    TakeTrade(objReply);
    Call(funcSuccess);
  };
  // The name is sent in Base64, which carries letters of any script as plain ASCII.
  Send({packet::PetBuy, {iPetID, GameUtil::Base64Encoding(strName)}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_PetSell(std::int64_t lPetIDX, CommonCallBack funcSuccess,
                                                 CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    TakeTrade(objReply);
    // The success callback is handed to the message instead of being called here.
    TellPlayer(string_id::PetSold, funcSuccess);
  };
  Send({packet::PetSell, {lPetIDX}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_PetEquip(std::int64_t lPetIDX, bool bEquip, CommonCallBack funcSuccess,
                                                  CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json&, int) {
    RecvMMOPetData& pets = RecvGlobalData::Instance().GetRecvMMOPetData();
    // Looked up when the reply comes, not when the request is sent, since the list may have been
    // filled anew in between.
    const MMOPetObjectPtr pet = pets.GetData(lPetIDX);
    // The local list follows bEquip once the server has agreed; a refusal leaves it unchanged.
    bEquip ? pets.EquipItem(pet) : pets.UnEquipItem(pet);
    ClientFront::current().RefreshOwnAvatar(0);
    Call(funcSuccess);
  };
  Send({packet::PetEquip, {lPetIDX}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_PetFeed(std::int64_t lPetIDX, CommonCallBack funcSuccess,
                                                 CommonCallBackInt funcFail) {
  const Change change = [](MMOPetObject& kPet, const engine::Json& objReply) {
    kPet.m_iFeedValue = objReply["feed_value"].asInt();
    ReadLocalDate(kPet.m_kFeedDate, objReply["feed_date"]);
  };
  Send({packet::PetFeed, {lPetIDX}, ChangePet(change, funcSuccess), funcFail});
}

void CommonWebPacketProcess::Send_Packet_PetGrow(std::int64_t lPetIDX, CommonCallBack funcSuccess,
                                                 CommonCallBackInt funcFail) {
  const Change change = [](MMOPetObject& kPet, const engine::Json& objReply) {
    // Growing can turn the pet into another kind, so its item number is replaced along with the
    // grow value.
    kPet.m_iItemID = objReply["pet_id"].asInt();
    kPet.m_iGrowValue = objReply["grow_value"].asInt();
    ReadLocalDate(kPet.m_kGrowDate, objReply["grow_date"]);
  };
  Send({packet::PetGrow, {lPetIDX}, ChangePet(change, funcSuccess), funcFail, {}, false});
}

void CommonWebPacketProcess::Send_Packet_PetFriendship(std::int64_t lPetIDX, CommonCallBack funcSuccess,
                                                       CommonCallBackInt funcFail) {
  const Change change = [](MMOPetObject& kPet, const engine::Json& objReply) {
    SetFriendship(kPet, objReply);
    kPet.m_bRewardFlag = objReply["reward_flag"].asBool();
  };
  Send({packet::PetFriendship, {lPetIDX}, ChangePet(change, funcSuccess), funcFail, {}, false});
}

void CommonWebPacketProcess::Send_Packet_PetReward(std::int64_t lPetIDX, CommonCallBack funcSuccess,
                                                   CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    // Only the pet's own fields depend on finding it. The reward below is booked even if the pet
    // is no longer in the list.
    if (const MMOPetObjectPtr pet = store.GetMMOPetData(lPetIDX)) {
      pet->m_iRewardItemID = objReply["item_id"].asInt();
      pet->m_iRewardCount = objReply["item_count"].asInt();
      SetFriendship(*pet, objReply);
    }
    // An item number below 1 means that the reward is coins. With item_id 0 and item_count 50 the
    // player gets 50 coins; with item_id 12 and item_count 2 the coins stay and the items come
    // with the bag's next refresh.
    if (objReply["item_id"].asInt() < 1) Add(store.m_iCoin, objReply["item_count"].asInt());
    store.SetNeedRefreshMMOItemData(true);
    Call(funcSuccess);
  };
  Send({packet::PetReward, {lPetIDX}, done, funcFail});
}

}  // namespace client
