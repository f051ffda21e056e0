/*
 * Requests a file until its content is accepted or the fetch is given up. FetchContent fills a
 * Fetch and starts it; OnAnswer then ends it, starts it again, tells funcLost or leaves the choice
 * to the player. No one else owns a Fetch: the callbacks of the request and of the dialog keep it
 * alive.
 */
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
  Awaited eAwaited;
  TakeContent funcTake;
  CommonCallBack funcLost;
  int iFailures = 0;

  void ShowSign(bool bShow) const {
    if (eAwaited == Awaited::WithSign) ClientFront::current().ShowLoadingIcon(bShow);
  }

  void Start() {
    ShowSign(true);
    engine::HttpRequest request;
    request.url = strURL;
    request.connectTimeout = request.silence = engine::kLongestSilence;
    // shared_from_this needs an object that a shared_ptr already owns, so a Fetch has to come from
    // make_shared.
    engine::HttpClient::current().send(std::move(request),
                                       [self = shared_from_this()](engine::HttpTransfer& t) { self->OnAnswer(t); });
  }

  void OnAnswer(engine::HttpTransfer& kTransfer) {
    // Comes first because each way out of here must leave the sign off; Start shows it again.
    ShowSign(false);
    const bool finished = kTransfer.state() == engine::HttpState::Finished;
    // funcTake sees finished transfers only, but with any status, so it has to check for success
    // itself.
    if (finished && funcTake(kTransfer)) return;
    if (finished) {
      engine::logWarning("No content from " + strURL + ": answer " + std::to_string(kTransfer.response().status));
    }
    // Without a funcLost, silence counts like any other failure.
    const bool hopeless = funcLost && IsSilence(kTransfer);
    // Failures 1 to 3 start the next request at once, and the 4th goes on below. The count isn't
    // set back, so after a retry by the player the 5th asks again directly.
    if (++iFailures <= kSilentFailures && !hopeless) return Start();
    if (funcLost) return funcLost();
    if (eAwaited == Awaited::ByNobody) return;
    AskPlayer([self = shared_from_this()] { self->Start(); });
  }
};

}  // namespace

bool IsSilence(const engine::HttpTransfer& kTransfer) {
  const engine::HttpState state = kTransfer.state();
  return state == engine::HttpState::ConnectTimedOut || state == engine::HttpState::RequestTimedOut;
}

void FetchContent(const std::string& strURL, Awaited eAwaited, TakeContent funcTake, CommonCallBack funcLost) {
  const auto fetch = std::make_shared<Fetch>();
  fetch->strURL = strURL;
  fetch->eAwaited = eAwaited;
  fetch->funcTake = std::move(funcTake);
  fetch->funcLost = std::move(funcLost);
  fetch->Start();
}

}  // namespace client
