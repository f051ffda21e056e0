#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "foundation/singleton.h"
#include "foundation/time_helper.h"
#include "services/advertisements.h"
#include "services/native_plugin.h"
#include "services/store_purchases.h"
#include "shell/server_info/server_info.h"

namespace engine {
class HttpTransfer;
class WebView;
}  // namespace engine

namespace client {

// The way to the device's services and to what the server has told about itself. Made at the first use, it stays for
// the whole run. The device's native side sends its answers to the object of this name.
class ServiceManager : public SingletonMonoDontDestroy<ServiceManager>,
                       public ServerInfo,
                       public Advertisements,
                       public NativePlugin,
                       public StorePurchases {
 public:
  inline static std::string m_strCDN_URL;      // the folder of the server information; the application sets it
  inline static std::string g_strAppSavePath;  // for files that may go at any time
  inline static std::string g_strMediaPath;    // the device's pictures; empty until it has told
  inline static std::int32_t g_iSceenTimeOut = 0;

  void LoadCDNInfo();  // until it is there; closed services are asked again at the next call

  static void SetSleepTimeOut(std::int32_t iSeconds);
  static void SetQualityLevel(std::int32_t iLevel);
  static void QuitApp();
  // Without a view the device's browser shows the page. Margins: left, top, right, bottom.
  static void OpenURL(engine::WebView* kWebView, const std::string& strURL,
                      const std::vector<std::int32_t>& listMargin);
  static void CloseWebview(engine::WebView* kWebView);

  static void describe(engine::Description& d);
  void onCreate() override;
  void onPause(bool bPause) override;

 private:
  static bool ReadCDNInfo(engine::HttpTransfer& kTransfer);
  static void InitPush();

  TimeHelperReal m_kResumeTimer{true};
  bool m_bApplicationPause = false;
};

}  // namespace client
