#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/net/http.h"
#include "foundation/singleton.h"
#include "net/web/web_callbacks.h"

namespace engine {
class JsonWriter;
}

namespace client {

using RecvCallbackFun = std::function<void(const std::string& strPacket)>;
// How often this request has failed by now, and after how many times it is to be given up.
using RecvFailCallbackFun = std::function<void(const std::string& strError, int iFailCount, int iMaxFailCount)>;

// Carries the requests to the web game server, one at a time. File uploads run beside them.
class WebPacketModule : public SingletonMonoDontDestroy<WebPacketModule> {
 public:
  static constexpr int kMaxFailCount = 4;

  inline static bool ms_useCompress = true;
  inline static bool ms_bUseEngineWeb = true;  // look for the answer now and then, instead of being called
  inline static bool ms_bCallCallback = true;  // no request is on its way
  inline static bool ms_bFileUpload = false;   // a file is

  // The body is an open object, to which the running number is added. Exactly one of the callbacks
  // runs later. False, and nothing at all, while another request is on its way. The order's number tells the server
  // whether it has seen the same one before: its answer may have been lost.
  bool SendPacket(std::string_view strProtocol, engine::JsonWriter& kBody, RecvCallbackFun func,
                  RecvFailCallbackFun failFunc, bool bNeedLoadingIcon, int iOrder = 0);
  void UploadFile(std::string_view strProtocol, const std::string& strFileName, std::string binData,
                  const CommonCallBack& funcOnSuccess);

  // For pictures.
  static std::optional<std::string> CompressToByte(std::string_view binData);
  static std::optional<std::string> DecompressToByte(std::string_view binData);

  void onCreate() override;
  void onDestroy() override;

 private:
  engine::HttpTransferPtr Post(std::string_view strProtocol, std::string strBody, int iOrder) const;
  engine::Routine WaitForRequest(engine::HttpTransferPtr kTransfer, bool bNeedLoadingIcon);
  std::optional<std::string> ReadReply(engine::HttpTransfer& kTransfer, std::string& strError) const;
  void Succeed(const std::string& strPacket);
  void Fail(const std::string& strError);

  inline static int ms_sendIndex = 0;

  std::string m_Key;
  RecvCallbackFun m_funcSuccess;
  RecvFailCallbackFun m_funcFailed;
  int m_iFailCount = 0;  // of the request that is on its way
};

}  // namespace client
