#include "shell/bundles/content_fetch.h"

#include <memory>
#include <utility>

#include "engine/core/log.h"
#include "engine/net/http.h"
#include "foundation/client_front.h"
#include "shell/bundles/string_ids.h"
#include "tables/string_manager.h"

namespace client {
namespace {

constexpr int kSilentFailures = 3;
constexpr double kTimeout = 3000;

void AskPlayer(const CommonCallBack& funcRetry) {
  ClientFront& front = ClientFront::current();
  const bool asked = front.OpenDialogPopup(StringManager::GetString(string_id::NoNetwork),
                                           StringManager::GetString(string_id::TryAgain), funcRetry);
  // This one waits until the other dialog has closed.
  if (!asked) front.OpenDialogPopup_Internet(funcRetry);
}

// Held by the request on its way, or by the dialog that offers the next one.
struct Fetch : std::enable_shared_from_this<Fetch> {
  std::string strURL;
  FetchIcon eIcon;
  TakeContent funcTake;
  std::function<bool()> funcIsAwaited;
  int iFailures = 0;
  bool bIconShown = false;

  bool IsAwaited() const { return !funcIsAwaited || funcIsAwaited(); }

  void ShowIcon(bool bShow) {
    if (bShow == bIconShown) return;
    bIconShown = bShow;
    ClientFront::current().ShowLoadingIcon(bShow);
  }

  void Start() {
    ShowIcon(eIcon == FetchIcon::Shown && IsAwaited());
    engine::HttpRequest request;
    request.url = strURL;
    request.connectTimeout = request.timeout = kTimeout;
    engine::HttpClient::current().send(std::move(request),
                                       [self = shared_from_this()](engine::HttpTransfer& t) { self->OnAnswer(t); });
  }

  void OnAnswer(engine::HttpTransfer& kTransfer) {
    ShowIcon(false);
    const bool finished = kTransfer.state() == engine::HttpState::Finished;
    if (finished && funcTake(kTransfer)) return;
    if (finished) {
      engine::logWarning("No content from " + strURL + ": answer " + std::to_string(kTransfer.response().status));
    }
    if (++iFailures <= kSilentFailures) return Start();
    if (!IsAwaited()) return;
    AskPlayer([self = shared_from_this()] { self->Start(); });
  }
};

}  // namespace

void FetchContent(const std::string& strURL, FetchIcon eIcon, TakeContent funcTake,
                  std::function<bool()> funcIsAwaited) {
  const auto fetch = std::make_shared<Fetch>();
  fetch->strURL = strURL;
  fetch->eIcon = eIcon;
  fetch->funcTake = std::move(funcTake);
  fetch->funcIsAwaited = std::move(funcIsAwaited);
  fetch->Start();
}

}  // namespace client
