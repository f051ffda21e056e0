/*
 * Sets up the service manager and brings in the server information. LoadCDNInfo fetches a zip and
 * leaves the answer to ReadCDNInfo, which unpacks the xml of the same name, gives it to
 * LoadCDNStringReal and then acts on ms_iOpen. The static ms_bCDNLoaded links the two: once it is
 * true, nothing is fetched again.
 */
#include "shell/service_manager.h"

#include <optional>
#include <utility>

#include "engine/data/zip.h"
#include "engine/device/device.h"
#include "engine/files/folders.h"
#include "engine/net/http.h"
#include "engine/scene/world.h"
#include "foundation/callbacks.h"
#include "net/web/url_define.h"
#include "shell/bundles/content_fetch.h"
#include "shell/open_shell.h"
#include "shell/string_ids.h"
#include "tables/string_manager.h"
#include "ui/window_manager.h"

namespace client {

void ServiceManager::onCreate() {
  if (!SingletonMonoDontDestroy::Init()) return;
  g_strAppSavePath = engine::Folders::current().cache();
  g_iSceenTimeOut = engine::Device::current().sleepTimeout();
  InitPush();
  // A scene may end with windows open that show it.
  world().sceneOpened.add(IfAlive(this, &ServiceManager::Hide_Banner));
}

void ServiceManager::LoadCDNInfo() {
  if (ms_bCDNLoaded) return;
  FetchContent(m_strCDN_URL + URLDefine::m_strCDNInfo + ".zip", Awaited::WithSign, ReadCDNInfo);
}

bool ServiceManager::ReadCDNInfo(engine::HttpTransfer& kTransfer) {
  engine::ZipArchive archive;
  if (!kTransfer.succeeded() || !archive.openBytes(kTransfer.takeBody())) return false;
  const std::optional<std::string> text = archive.read(std::string(URLDefine::m_strCDNInfo) + ".xml");
  if (!text || !LoadCDNStringReal(*text)) return false;

  constexpr int kClosed = 0, kOpen = 1, kClosedWithNotice = 100;
  // Only 0 leaves this false, so that the next LoadCDNInfo fetches anew. With 100 it becomes true,
  // although the dialog below opens all the same.
  ms_bCDNLoaded = ms_iOpen != kClosed;
  ms_iVersionCheck = ms_iOpen == kOpen ? GetVersionCheck() : -1;
  if (ms_iOpen == kOpen) return true;
  const std::int64_t why = ms_iOpen == kClosedWithNotice ? string_id::ServiceClosedNotice : string_id::ServiceClosed;
  WindowManager::OpenWaitingDialog(StringManager::GetString(why), startAnew);
  // True even for closed services: the answer tells whether the information could be read.
  return true;
}

}  // namespace client
