/*
 * Moves the account and character replies into RecvGlobalData, the store that the functions here
 * share. TakeAccount takes the account's numbers, dates and name; TakeCharacter takes the
 * character's limits, look and belongings and then notes the account on the device. Two tables tie
 * reply keys to members of the store, so a further plain number needs only a row.
 */
#include "net/web/session_reply.h"

#include <variant>

#include "engine/data/json.h"
#include "foundation/client_front.h"
#include "foundation/game_util.h"
#include "foundation/kept.h"
#include "net/web/recv_global_data.h"
#include "net/web/reply_reader.h"
#include "records/user_custom_json.h"

namespace client {
namespace {

// The variant lets one table hold members of 32 and of 64 bits; std::visit picks the ReadNumber
// that fits the member.
struct SessionNumber {
  const char* strKey;
  std::variant<std::int32_t RecvGlobalData::*, std::int64_t RecvGlobalData::*> pTarget;
};

const SessionNumber kAccountNumbers[] = {
    {"idx", &RecvGlobalData::m_lIdx},     {"session_seq", &RecvGlobalData::m_lSession},
    {"coin", &RecvGlobalData::m_iCoin},   {"heart", &RecvGlobalData::m_iHeart},
    {"jewel", &RecvGlobalData::m_iJewel}, {"mail_total_count", &RecvGlobalData::m_iMailCount},
};

// TakeCharacter writes these even where the key is missing, unlike the account's numbers. The key
// mail_total_count stands in both tables but goes to different members, m_iMailCount there and
// m_iMailTotalCount here.
const SessionNumber kCharacterNumbers[] = {
    {"heart_max_count", &RecvGlobalData::m_iMaxHeart},
    {"heart_charge_time", &RecvGlobalData::m_iHeartChargeSeconds},
    {"limit_inven_count", &RecvGlobalData::m_iLimitInvenCount},
    {"max_inven_count", &RecvGlobalData::m_iMaxInvenCount},
    {"max_store_count", &RecvGlobalData::m_iMaxStoreCount},
    {"mail_total_count", &RecvGlobalData::m_iMailTotalCount},
    {"mission_count", &RecvGlobalData::m_iMissionCount},
};

template <class Number>
void ReadNumber(Number& iTarget, const engine::Json& kValue) {
  iTarget = static_cast<Number>(kValue.asInt64());
}
template <class Number>
void ReadNumberIfThere(Number& iTarget, const engine::Json& kValue) {
  if (kValue.exists()) ReadNumber(iTarget, kValue);
}

MMOUserCustomData ReadLook(const engine::Json& arrBody) {
  MMOUserCustomData look(true);
  // The numbers passed on start at 1: the element at index 0 is read as 1.
  for (std::size_t i = 0; i < arrBody.size(); ++i) FromCustomJSON(static_cast<std::int32_t>(i) + 1, arrBody[i], look);
  return look;
}

// Notes the account as the last one on this device. It has an avatar, so the game service's may log in by itself.
void SaveLastLogin() {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  const bool social = store.m_eLoginSiteType != eSiteType::Guest;
  kept::LastLoginID.Set(store.m_strID);
  kept::LastLoginSocial.Set(social ? 1 : 0);
  // A guest's login leaves AutoLogin at what it was.
  if (social) kept::AutoLogin.Set(1);
}

}  // namespace

void TakeAccount(const engine::Json& objReply) {
  RecvGlobalData& store = RecvGlobalData::Instance();
  store.m_bSessionOver = false;  // as a late answer may have said of the last one
  for (const SessionNumber& number : kAccountNumbers) {
    std::visit([&](auto pTarget) { ReadNumberIfThere(store.*pTarget, objReply[number.strKey]); }, number.pTarget);
  }
  // Both dates are stored as sent, without the shift to local time.
  ReadDate(store.m_dateLastHeart, objReply["last_heart_upd_date"]);
  ReadDate(store.m_dateWorkbookSolvingTime, objReply["workbook_time"]);
  const std::string_view name = objReply["name"].asText();
  // An empty name keeps the nickname that is there.
  if (!name.empty()) store.m_strNickname = GameUtil::Base64Decoding(name);
}

void TakeCharacter(const engine::Json& objReply) {
  RecvGlobalData& store = RecvGlobalData::Instance();
  for (const SessionNumber& number : kCharacterNumbers) {
    std::visit([&](auto pTarget) { ReadNumber(store.*pTarget, objReply[number.strKey]); }, number.pTarget);
  }
  ReadNumberIfThere(store.m_iHeartRemaining, objReply["heart_remaining"]);
  // The server's sum replaces the one that RecvMMOWarehouseData has carried on by itself.
  ReadNumber(store.m_kRecvMMOWarehouseData.m_iSupply, objReply["warehouse_supply"]);
  ReadNumber(store.m_kRecvMMOWarehouseData.m_iMaxSupply, objReply["warehouse_supply_limit"]);
  ReadNumberIfThere(RecvGlobalData::ms_iWarehouseSupplyMax, objReply["warehouse_supply_max"]);
  store.SetServerTime(objReply["now"]);
  engine::DateTime missionCompleted;
  // Without a readable date the next mission time isn't set anew.
  if (ReadDate(missionCompleted, objReply["complete_date"])) store.SetNextMissionTime(missionCompleted);

  store.SetUserCustomData(ReadLook(objReply["body"]));
  // Here and for the items and pets below, a list that the reply lacks keeps its contents, and no
  // refresh is run for it.
  if (objReply["fashion"].exists()) {
    store.GetRecvMMOFashionData().SetData(objReply["fashion"], true);
    store.RefreshUserFashion();
  }
  if (objReply["item"].exists()) {
    store.GetRecvMMOItemData().SetData(objReply["item"]);
    store.RefreshUserEquipItem();
  }
  if (objReply["pet"].exists()) store.GetRecvMMOPetData().SetData(objReply["pet"]);

  SaveLastLogin();
  if (objReply["push_on"].exists()) ClientFront::current().SetPushOn(objReply["push_on"].asInt() > 0);
}

void BeginAccount() {
  ForgetAccount();
  ClientFront::current().RequestPortrait();
}

}  // namespace client
