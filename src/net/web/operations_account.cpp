// Logging in, signing up, and what belongs to the player's own person.
#include "engine/core/text.h"
#include "engine/data/json.h"
#include "foundation/client_front.h"
#include "foundation/game_util.h"
#include "foundation/kept.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/session_reply.h"
#include "net/web/string_ids.h"
#include "net/web/url_define.h"
#include "net/web/web_request.h"
#include "records/user_custom_json.h"
#include "tables/game_table_data_util.h"
#include "tables/tell_player.h"

namespace client {
namespace {

// Sends the requests for logging in, signing up, renaming and changing looks, and puts what comes
// back into RecvGlobalData before the caller's callback runs. Each request is a packet, a list of
// values whose order matters, and handlers that copy what they need because the answer comes
// later. Login keeps the ID that sign-up sends again, so login has to come first. The two
// item-based changes of looks check local data before sending and return false, calling nobody, if
// it doesn't fit. A device without a push token sends an empty value instead of an empty string.
WebValue DeviceToken() {
  if (RecvGlobalData::ms_strDeviceToken.empty()) return {};
  return RecvGlobalData::ms_strDeviceToken;
}

// Gives the writer function a fresh JsonWriter and wraps what it wrote, so body and fashion can
// each fill a place of their own in the sign-up list.
WebJson Written(void (*funcWrite)(const MMOUserCustomData&, engine::JsonWriter&), const MMOUserCustomData& kData) {
  engine::JsonWriter list;
  funcWrite(kData, list);
  return {list.take()};
}

}  // namespace

void CommonWebPacketProcess::Send_Packet_Login(const std::string& strID, eSiteType eType,
                                               CommonCallBackBool funcSuccess, CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int iResult) {
    // Nothing of the reply is stored for a client that is too old, and this handler calls neither
    // callback: the player gets the message and the update page.
    if (iResult == result::ClientTooOld) {
      return TellPlayer(string_id::UpdateNeeded, [] { ClientFront::current().OpenUpdatePage(); });
    }
    // An account without a character still counts as a successful login. Its character data is
    // skipped, and funcSuccess gets true so that the caller can go on to sign-up.
    const bool needsCharacter = iResult == result::NeedsCharacter;
    TakeAccount(objReply);
    RecvGlobalData::Instance().m_strID = strID;
    if (!needsCharacter) TakeCharacter(objReply);
    Call(funcSuccess, needsCharacter);
  };
  // A version text that can't be parsed goes out as 0.
  const auto version = static_cast<std::int32_t>(engine::parseInt(BundleVersion::g_strBundleVersion).value_or(0));
  const std::int32_t pushOn = kept::Notification.Get();
  Send({packet::Login, {strID, static_cast<std::int32_t>(eType), version, DeviceToken(), pushOn}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_IDChange(const std::string& strLoginID, const std::string& strOldIdx,
                                                  eSiteType eType, CommonCallBack funcSuccess,
                                                  CommonCallBackInt funcFail) {
  // The old index goes first here, although the method takes it second.
  Send({packet::IDChange, {strOldIdx, strLoginID, static_cast<std::int32_t>(eType)}, JustCall(funcSuccess), funcFail});
}

void CommonWebPacketProcess::Send_Packet_Name(const std::string& strName, CommonCallBackBool funcSuccess,
                                              CommonCallBack funcFail) {
  // Any answer that reaches this handler ends in funcSuccess, with true for Done and false for
  // another result. Callers have to look at the bool to know whether the name was taken over.
  const auto done = [=](const engine::Json&, int iResult) { Call(funcSuccess, iResult == result::Done); };
  Send({packet::Name, {GameUtil::Base64Encoding(strName)}, done, WithoutCode(funcFail)});
}

void CommonWebPacketProcess::Send_Packet_SignUp(const std::string& strName, const MMOUserCustomData& kData,
                                                CommonCallBack funcSuccess, CommonCallBack funcFail) {
  // The store is filled first, then BeginAccount runs, then the caller, who can therefore read the
  // new account and character at once.
  const auto done = [=](const engine::Json& objReply, int) {
    TakeAccount(objReply);
    TakeCharacter(objReply);
    BeginAccount();
    Call(funcSuccess);
  };
  // The ID is the one Login stored. Body and fashion are both written from the same kData but
  // travel as separate values.
  Send({packet::SignUp,
        {RecvGlobalData::Instance().m_strID, ClientFront::current().IsGameServiceUser() ? 1 : 0, 1,
         GameUtil::Base64Encoding(strName), DeviceToken(), Written(WriteBody, kData), Written(WriteFashion, kData),
         kept::Notification.Get()},
        done,
        WithoutCode(funcFail)});
}

void CommonWebPacketProcess::Send_Packet_CharacterInfo(std::int64_t lUserIDX, CommonCallBack funcSuccess,
                                                       CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    RecvGlobalData::Instance().m_kRecvCharacterInfoData.SetData(lUserIDX, objReply);
    Call(funcSuccess);
  };
  Send({packet::CharacterInfo, {lUserIDX}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_MyMessage(const std::string& strMessage, CommonCallBack funcSuccess,
                                                   CommonCallBackInt funcFail) {
  Send({packet::MyMessage, {GameUtil::EncodingJsonStringValue(strMessage)}, JustCall(funcSuccess), funcFail});
}

bool CommonWebPacketProcess::Send_Packet_ChangeBaseBody(std::int64_t lIDX, std::int32_t iItemID,
                                                        const MMOUserCustomData& kData, CommonCallBack funcSuccess,
                                                        CommonCallBackInt funcFail) {
  const Data_Item* row = nullptr;
  engine::JsonWriter body;
  // The lookup has to come first, since it fills the row whose LinkType decides what ToCustomJSON
  // writes. If either fails, nothing is sent and neither callback runs.
  if (!GameTableDataUtil::Get_Data_Item(iItemID, row) || !ToCustomJSON(row->LinkType, kData, body)) return false;
  // kData is a reference parameter, but the capture copies the object itself, so the caller's may
  // be gone when the answer comes.
  const auto done = [=](const engine::Json&, int) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    store.GetRecvMMOItemData().SubtractItem(lIDX, iItemID);
    store.SetUserCustomData(kData);
    // Asked for after the store has the new look, as the portrait and avatar belong to the
    // player's current one.
    ClientFront::current().RequestPortrait();
    ClientFront::current().RefreshOwnAvatar(iItemID);
    Call(funcSuccess);
  };
  return Send({packet::ChangeBaseBody, {lIDX, WebJson{body.take()}}, done, funcFail});
}

bool CommonWebPacketProcess::Send_Packet_ChangeFashionColor(std::int64_t lIDX, std::int32_t iItemID,
                                                            const MMOUserClothData& kData, CommonCallBack funcSuccess,
                                                            CommonCallBackInt funcFail) {
  // The server is told the owned piece's m_IDX, not its fashionID, so the player must own it for
  // the request to be built.
  const MMOFashionObjectPtr owned = RecvGlobalData::Instance().GetFashionData(kData.fashionID);
  if (owned == nullptr) return false;
  const auto done = [=](const engine::Json&, int) {
    RecvGlobalData& store = RecvGlobalData::Instance();
    store.GetRecvMMOItemData().SubtractItem(lIDX, iItemID);
    // Looked up again because the owned list may have changed during the wait. If the piece is
    // gone, the colour is skipped, but the used item is still taken off and funcSuccess still
    // runs.
    if (const MMOFashionObjectPtr fashion = store.GetFashionData(kData.fashionID)) fashion->m_color = kData.colors;
    store.RefreshUserFashion();
    ClientFront::current().RequestPortrait();
    ClientFront::current().RefreshOwnAvatar(iItemID);
    Call(funcSuccess);
  };
  engine::JsonWriter colors;
  WriteColors(kData.colors, colors);
  return Send({packet::ChangeFashionColor, {lIDX, owned->m_IDX, WebJson{colors.take()}}, done, funcFail});
}

}  // namespace client
