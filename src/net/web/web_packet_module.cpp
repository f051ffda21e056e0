/*
 * Sends requests to the web game server and hands each outcome to one of two callbacks. SendPacket
 * takes the only slot by clearing ms_bCallCallback and starts WaitForRequest, which waits for the
 * transfer that Post made, reads the reply and ends in Succeed or Fail. Both free the slot before
 * they call back, so a callback can send the next request itself. Uploads go past all this: they
 * neither take the slot nor count as failures. The key is decoded in onCreate, so URLDefine has to
 * be filled by then.
 */
#include "net/web/web_packet_module.h"

#include <utility>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/data/compress.h"
#include "engine/data/json.h"
#include "foundation/client_front.h"
#include "net/web/recv_global_data.h"
#include "net/web/url_define.h"
#include "net/web/web_body.h"
#include "net/web/web_operations.h"

namespace client {
namespace {

constexpr float kSendTimeout = 10;
constexpr float kLookInterval = 0.1f;
constexpr float kResendDelay = 0.5f;  // after the first failure, when called back
constexpr double kForgetAfter = 60;   // an answer that nobody waits for any more
constexpr int kPictureLevel = 8;

// Empty where no answer came: of that the HTTP client tells, once for all requests.
std::string Describe(const engine::HttpTransfer& kTransfer) {
  if (!kTransfer.done()) return "no answer in time";
  if (kTransfer.state() != engine::HttpState::Finished) return {};
  const engine::HttpResponse& response = kTransfer.response();
  return "the server answered " + std::to_string(response.status) + " " + response.message;
}

engine::HttpRequest MakePost(std::string_view strProtocol, std::string strBody) {
  engine::HttpRequest request;
  request.url = URLDefine::g_strGameServerDomain + std::string(strProtocol);
  request.method = "POST";
  request.body = std::move(strBody);
  request.connectTimeout = kSendTimeout;
  request.timeout = kSendTimeout;
  request.largestBody = kLargestReply;
  return request;
}

}  // namespace

void WebPacketModule::onCreate() {
  if (Init()) m_Key = DecodeWebKey(URLDefine::g_strKey);
}

void WebPacketModule::onDestroy() {
  SingletonMonoDontDestroy::onDestroy();
  // These flags are static and outlive the module: a request still open here would otherwise keep
  // a later module from sending.
  ms_bCallCallback = true;
  ms_bFileUpload = false;
}

bool WebPacketModule::SendPacket(std::string_view strProtocol, engine::JsonWriter& kBody, RecvCallbackFun func,
                                 RecvFailCallbackFun failFunc, bool bNeedLoadingIcon, int iOrder) {
  // Runs before the check, so a refused call also uses up a number and closes kBody; whoever tries
  // again needs a new body.
  kBody.member("send_index", ms_sendIndex++).endObject();
  if (!ms_bCallCallback) return false;
  ms_bCallCallback = false;
  m_funcSuccess = std::move(func);
  m_funcFailed = std::move(failFunc);
  if (bNeedLoadingIcon) ClientFront::current().ShowLoadingIcon(true);
  // A null transfer from Post goes in as well: the routine reports it through failFunc, and
  // SendPacket still returns true.
  run(WaitForRequest(Post(strProtocol, kBody.take(), iOrder), bNeedLoadingIcon));
  return true;
}

// None when the body can't be enciphered.
engine::HttpTransferPtr WebPacketModule::Post(std::string_view strProtocol, std::string strBody, int iOrder) const {
  auto body = PackWebBody(std::move(strBody), {ms_useCompress, URLDefine::g_bEncoding, m_Key});
  if (!body) return nullptr;
  engine::HttpRequest request = MakePost(strProtocol, std::move(*body));
  if (URLDefine::g_bEncoding) request.headers.emplace_back("enc", "1");
  // Counted after packing: the size of what travels, not of the JSON text.
  request.headers.emplace_back("binsize", std::to_string(request.body.size()));
  if (!ms_useCompress) request.headers.emplace_back("ori", "1");
  if (iOrder > 0) request.headers.emplace_back("order", std::to_string(iOrder));
  // The routine stops waiting by its own clock after 10 seconds, so the transfer may last up to 60
  // without holding up the caller.
  if (ms_bUseEngineWeb) request.timeout = kForgetAfter;
  return engine::HttpClient::current().send(std::move(request));
}

engine::Routine WebPacketModule::WaitForRequest(engine::HttpTransferPtr kTransfer, bool bNeedLoadingIcon) {
  // Real time, so that a paused game doesn't stretch the limit.
  const engine::Clock& clock = world().clock();
  const double start = clock.preciseRealTime();
  // Puts a frame between SendPacket and its callbacks, even where kTransfer is null and there is
  // nothing to wait for.
  co_await engine::nextFrame();
  while (kTransfer != nullptr && !kTransfer->done()) {
    // This branch doesn't look at the clock: it relies on the transfer's own timeout of 10
    // seconds, set in MakePost, to end the loop.
    if (!ms_bUseEngineWeb) {
      co_await engine::nextFrame();
      continue;
    }
    if (clock.preciseRealTime() - start >= kSendTimeout) break;
    co_await engine::waitRealSeconds(kLookInterval);
  }
  // What is reported as failed must not leave later, and be paid for.
  if (kTransfer != nullptr) kTransfer->abortUnlessSent();
  if (bNeedLoadingIcon) ClientFront::current().ShowLoadingIcon(false);
  // Stays only for a null kTransfer: ReadReply replaces it whenever it returns none.
  std::string error = "the cipher's key isn't valid";
  if (const auto packet = kTransfer != nullptr ? ReadReply(*kTransfer, error) : std::nullopt) {
    Succeed(*packet);
    co_return;
  }
  // Nobody else's request may slip in before this one has heard of its failure.
  if (m_iFailCount > 0 && !ms_bUseEngineWeb) co_await engine::waitRealSeconds(kResendDelay);
  Fail(error);
}

std::optional<std::string> WebPacketModule::ReadReply(engine::HttpTransfer& kTransfer, std::string& strError) const {
  if (!kTransfer.succeeded()) {
    strError = Describe(kTransfer);
    return std::nullopt;
  }
  // Answers are always compressed.
  std::string body = kTransfer.takeBody();
  // An empty body counts as unreadable and isn't unpacked.
  auto packet = body.empty() ? std::nullopt : UnpackWebBody(std::move(body), {true, URLDefine::g_bEncoding, m_Key});
  if (!packet) strError = "the answer can't be read";
  return packet;
}

void WebPacketModule::Succeed(const std::string& strPacket) {
  m_iFailCount = 0;
  ms_bCallCallback = true;
  // Taken out of the member first, because func may call SendPacket, which fills both members for
  // the next request.
  const RecvCallbackFun func = std::exchange(m_funcSuccess, {});
  m_funcFailed = {};  // let go before the call: they keep the request alive, and others wait for its end
  if (func) func(strPacket);
}

void WebPacketModule::Fail(const std::string& strError) {
  ++m_iFailCount;
  ms_bCallCallback = true;
  const RecvFailCallbackFun func = std::exchange(m_funcFailed, {});
  m_funcSuccess = {};
  if (func) func(strError, m_iFailCount, kMaxFailCount);
  // The count goes on only where the same request was sent again.
  if (m_iFailCount >= kMaxFailCount || ms_bCallCallback) m_iFailCount = 0;
}

void WebPacketModule::UploadFile(std::string_view strProtocol, const std::string& strFileName, std::string binData,
                                 const CommonCallBack& funcOnSuccess) {
  // The bytes go out without PackWebBody, and as there is no JSON body, the headers tell whose
  // file it is.
  engine::HttpRequest request = MakePost(strProtocol, std::move(binData));
  const RecvGlobalData& player = RecvGlobalData::Instance();
  request.headers = {{std::string(packet::FileUploadName), strFileName},
                     {std::string(packet::FileUploadSize), std::to_string(request.body.size())},
                     {std::string(packet::FileUploadUser), std::to_string(player.m_lIdx)},
                     {std::string(packet::FileUploadSession), std::to_string(player.m_lSession)}};
  ms_bFileUpload = true;
  engine::HttpClient::current().send(
      std::move(request), [self = engine::Ref(this), strFileName, funcOnSuccess](engine::HttpTransfer& transfer) {
        // The answer may come after the module is gone; onDestroy has reset the flag by then.
        if (!self) return;
        ms_bFileUpload = false;
        if (transfer.succeeded()) return Call(funcOnSuccess);
        const std::string fault = Describe(transfer);
        // A failure ends here, at most with a line in the log: funcOnSuccess doesn't run, and the
        // caller isn't told.
        if (!fault.empty()) engine::logWarning("The upload of " + strFileName + " didn't succeed: " + fault);
      });
}

std::optional<std::string> WebPacketModule::CompressToByte(std::string_view binData) {
  return engine::compress(binData, kPictureLevel);
}

std::optional<std::string> WebPacketModule::DecompressToByte(std::string_view binData) {
  // The limit of 2 << 20 = 2,097,152 bytes is for the picture after decompression.
  return engine::decompress(binData, kLargestPicture);
}

}  // namespace client
