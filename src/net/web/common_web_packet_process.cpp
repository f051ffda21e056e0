// What all web operations have in common. The operations themselves stand in the files operations_*.cpp.
#include "net/web/common_web_packet_process.h"

#include <utility>

#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/data/json.h"
#include "foundation/client_front.h"
#include "net/web/recv_global_data.h"
#include "net/web/string_ids.h"
#include "net/web/web_packet_module.h"
#include "net/web/web_request.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"

namespace client {
namespace {

// ShowError compares against this value to leave out the code line, so it has to differ from the
// results the server gives.
constexpr int kNotDelivered = -1;

// True when the session is over, and the player has been told so.
bool EndsSession(eSessionEnd eSession, int iResult) {
  // The usual result ends the session under each rule but Never; Either and LogOut add further
  // results to it. With 803, for example, LogOut ends the session while Usual lets the reply be
  // handled as any other.
  const bool usual = iResult == result::SessionOver;
  switch (eSession) {
    case eSessionEnd::Never:
      return false;
    case eSessionEnd::Usual:
      if (!usual) return false;
      break;
    case eSessionEnd::Either:
      if (!usual && iResult != -41000) return false;
      break;
    case eSessionEnd::LogOut:
      if (!usual && iResult != -40001 && iResult != 803) return false;
      // Returns here so that EndSession doesn't run as well: this way neither sets m_bSessionOver
      // nor opens the session dialog.
      CommonWebPacketProcess::CommonSessionError();
      return true;
  }
  CommonWebPacketProcess::EndSession();
  return true;
}

// The order may have been carried out all the same, or refused because the client knows too little.
void DoubtOwned(const WebRequest& kRequest) {
  RecvGlobalData& store = RecvGlobalData::Instance();
  if (kRequest.kOperation.kRules.bChangesOwned) store.SetNeedRefreshOwned();
  // Null where no game's ready items are concerned; then only the owned things are fetched anew.
  if (RecvGameData* game = store.GetRecvGameData(GetGameOfReadyItems(kRequest))) game->m_bItemsInDoubt = true;
}

void Refuse(const WebRequest& kRequest, int iResult) {
  const CommonCallBackInt& fail = kRequest.funcFail;
  // A silent request opens no dialog, whatever its operation's rules say, and its caller hears of
  // the refusal at once. With eRefused::Dialog the failure callback is handed to the dialog
  // instead.
  const eRefused refusal = kRequest.bSilent ? eRefused::Caller : kRequest.kOperation.kRules.eRefusal;
  if (refusal != eRefused::Caller) {
    CommonWebPacketProcess::ShowError({}, iResult, [fail, iResult] { Call(fail, iResult); });
  }
  if (refusal != eRefused::Dialog) Call(fail, iResult);
}

}  // namespace

// Shared by the queued call and each request sent under it. When the last holder lets go, the
// destructor hands funcEnded to the owner's list instead of calling it, since that can happen in
// the middle of handling a reply. It can't be copied, as two copies would report the end twice.
struct CommonWebPacketProcess::Watch {
  engine::Ref<CommonWebPacketProcess> kOwner;
  CommonCallBack funcEnded;

  Watch(CommonWebPacketProcess* owner, CommonCallBack ended) : kOwner(owner), funcEnded(std::move(ended)) {}
  Watch(const Watch&) = delete;
  Watch& operator=(const Watch&) = delete;
  ~Watch() {
    if (kOwner && funcEnded) kOwner->m_listEnded.push_back(std::move(funcEnded));
  }
};

void CommonWebPacketProcess::WhenFree(CommonCallBack funcSend, CommonCallBack funcEnded) {
  const auto watch = std::make_shared<Watch>(this, std::move(funcEnded));
  m_queWaiting.push_back([this, watch, funcSend = std::move(funcSend)] {
    // Set only while funcSend runs, so that Send() attaches it to those requests and to no others.
    // If funcSend sends nothing, the watch ends with this queue entry and funcEnded still runs in
    // a later frame.
    m_kWatch = watch;
    Call(funcSend);
    m_kWatch.reset();
  });
}

bool CommonWebPacketProcess::Send(WebRequest kRequest) {
  kRequest.kWatch = m_kWatch;
  // A repeat keeps its order and leaves the counter alone: after order 7 a new request gets 8, but
  // a repeat of 7 stays 7. For a purchase m_kUnanswered has the last word.
  kRequest.iOrder = m_iRepeated > 0 ? m_iRepeated : ++ms_iLastOrder;
  if (kRequest.kOperation.kRules.bPurchase) kRequest.iOrder = m_kUnanswered.GetOrder(kRequest, kRequest.iOrder);
  return Post(std::make_shared<const WebRequest>(std::move(kRequest)));
}

bool CommonWebPacketProcess::Post(const std::shared_ptr<const WebRequest>& kRequest) {
  WebPacketModule* transport = WebPacketModule::Instance();
  if (transport == nullptr) return false;
  engine::JsonWriter body;
  WriteRequest(body, *kRequest);
  // Both callbacks hold the request, which keeps its watch alive until the transport has dropped
  // them.
  return transport->SendPacket(
      kRequest->kOperation.strName, body,
      [this, kRequest](const std::string& strPacket) { Receive(kRequest, strPacket); },
      [this, kRequest](const std::string& strError, int iFailCount, int iMaxFailCount) {
        Fail(kRequest, strError, iFailCount, iMaxFailCount);
      },
      kRequest->bNeedLoadingIcon, kRequest->iOrder);
}

void CommonWebPacketProcess::Receive(const std::shared_ptr<const WebRequest>& kRequest, const std::string& strPacket) {
  const WebOperation& operation = kRequest->kOperation;
  const WebRules& rules = operation.kRules;
  engine::JsonDocument document;
  const bool isObject = document.parse(strPacket) && document.root().isObject();
  const engine::Json reply = document.root();
  const bool isTold = isObject && reply["result"].exists();
  if (!isObject || (rules.bNeedsResult && !isTold)) {
    engine::logWarning("The reply to " + std::string(operation.strName) + " can't be read. " + document.error());
    return GiveUp(kRequest);
  }
  const int result = reply["result"].asInt();
  const auto& done = operation.listDone;
  // An empty list hands each result to funcDone. With 1 and 2 in the list, 2 goes to funcDone and
  // 5 to Refuse.
  const bool isHandled = done.empty() || engine::contains(done, result);
  // Comes before the callbacks, so that they already find the marks set. A result of 0 or less
  // raises doubt even where funcDone handles it.
  if (result <= 0 || !isHandled) DoubtOwned(*kRequest);
  // Any result settles the purchase, a refusal too. This must come before the session check, which
  // may leave the method.
  if (rules.bPurchase && isTold) m_kUnanswered.SetAnswered(*kRequest);
  // Neither callback of the request runs then; only its watch still reports the end.
  if (EndsSession(rules.eSession, result)) return;
  isHandled ? kRequest->funcDone(reply, result) : Refuse(*kRequest, result);
}

void CommonWebPacketProcess::Fail(const std::shared_ptr<const WebRequest>& kRequest, const std::string& strError,
                                  int iFailCount, int iMaxFailCount) {
  if (!strError.empty()) engine::logWarning(std::string(kRequest->kOperation.strName) + ": " + strError);
  // With a maximum of 3, failures 1 and 2 are repeated and the third gives up.
  if (iFailCount >= iMaxFailCount) return GiveUp(kRequest);
  Repeat(kRequest);
}

void CommonWebPacketProcess::Repeat(const std::shared_ptr<const WebRequest>& kRequest) {
  // Without funcAgain the same request goes out unchanged.
  if (!kRequest->funcAgain) return static_cast<void>(Post(kRequest));
  m_kWatch = kRequest->kWatch;
  // funcAgain builds the request anew and comes back through Send(), which takes the order and the
  // watch from these members. Both are cleared afterwards, or the next request would pass for a
  // repeat. Zero can mean "none" because orders begin at 1.
  m_iRepeated = kRequest->iOrder;
  kRequest->funcAgain();
  m_iRepeated = 0;
  m_kWatch.reset();
}

void CommonWebPacketProcess::GiveUp(const std::shared_ptr<const WebRequest>& kRequest) {
  // A purchase isn't marked as answered here, so its order stays with m_kUnanswered for another
  // try.
  DoubtOwned(*kRequest);
  const CommonCallBack fail = [kRequest] { Call(kRequest->funcFail, kNotDelivered); };
  switch (kRequest->bSilent ? eUndelivered::Caller : kRequest->kOperation.kRules.eGiveUp) {
    case eUndelivered::Caller:
      return fail();
    case eUndelivered::ShortDialog:
      return ShowError({}, kNotDelivered, fail);
    case eUndelivered::Dialog:
      return ShowError(GetUndeliveredText(), kNotDelivered, fail);
    case eUndelivered::CountsAsDone:
      // funcDone gets an empty reply here, so an operation with this rule must cope with missing
      // fields.
      return kRequest->funcDone({}, result::Done);
  }
}

bool CommonWebPacketProcess::Waits(CommonCallBack funcSend) {
  // On false the caller sends at once itself; on true it must return, as the queue now holds the
  // call.
  if (WebPacketModule::ms_bCallCallback) return false;
  m_queWaiting.push_back(std::move(funcSend));
  return true;
}

void CommonWebPacketProcess::onFrame() {
  // The list is emptied before the calls, because they may cause new entries; those wait for the
  // next frame.
  for (const CommonCallBack& ended : std::exchange(m_listEnded, {})) ended();
  if (!WebPacketModule::ms_bCallCallback) return;
  if (!m_queWaiting.empty()) {
    // Taken out of the queue before it runs, since it may queue further calls. One call leaves per
    // frame, and files get their turn only when no call is waiting.
    const CommonCallBack send = std::move(m_queWaiting.front());
    m_queWaiting.pop_front();
    send();
  } else if (!m_queFileUploadPacket.empty() && !WebPacketModule::ms_bFileUpload) {
    const FileUploadInfo file = std::move(m_queFileUploadPacket.front());
    m_queFileUploadPacket.pop_front();
    Send_Packet_FileUpload(file);
  }
}

void CommonWebPacketProcess::Send_Packet_FileUpload(const FileUploadInfo& kFileInfo) {
  if (!WebPacketModule::ms_bCallCallback || WebPacketModule::ms_bFileUpload) {
    m_queFileUploadPacket.push_back(kFileInfo);
  } else if (WebPacketModule* transport = WebPacketModule::Instance()) {
    transport->UploadFile(packet::FileUpload, kFileInfo.m_strDir + "/" + kFileInfo.m_strFileName, kFileInfo.m_data,
                          kFileInfo.m_funcOnSuccess);
  }
}

void CommonWebPacketProcess::ShowError(const std::string& strMessage, int iResult, const CommonCallBack& funcOk,
                                       const std::string& strCustomCode) {
  const std::string message = strMessage.empty() ? StringManager::GetString(string_id::Failed) : strMessage;
  const std::string code = strCustomCode.empty() ? std::to_string(iResult) : strCustomCode;
  // Result 803 gives "Code : 803", or the custom code in its place. For -1 even a custom code
  // stays hidden.
  const std::string subMessage = iResult == kNotDelivered ? "" : "Code : " + code;
  // A dialog that doesn't open has no button, so the function is called here and the caller's flow
  // goes on.
  if (!ClientFront::current().OpenDialogPopup(message, subMessage, funcOk)) Call(funcOk);
}

void CommonWebPacketProcess::EndSession() {
  RecvGlobalData::Instance().m_bSessionOver = true;
  ClientFront::current().OpenDialogPopup_SessionError();
}

void CommonWebPacketProcess::CommonSessionError() {
  TellPlayer(string_id::LoggedOut, [] { ClientFront::current().LogOut(); });
}

std::string CommonWebPacketProcess::GetUndeliveredText() {
  return StringManager::GetString(string_id::Failed) + "\n" + StringManager::GetString(string_id::ConnectionLost);
}

}  // namespace client
