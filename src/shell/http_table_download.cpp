#include "shell/http_table_download.h"

#include <utility>

#include "engine/net/http.h"

namespace client {

void HttpTableDownload::Get(const std::string& strURL, std::function<void(const TableReply&)> onReply) {
  m_listWaiting.push_back({strURL, std::move(onReply)});
  StartNext();
}

void HttpTableDownload::StartNext() {
  if (m_listWaiting.empty() || m_iRunning >= m_iMaxConnection) return;
  ++m_iRunning;
  Request next = std::move(m_listWaiting.front());
  m_listWaiting.pop_front();
  engine::HttpRequest request;
  request.url = next.strURL;
  request.connectTimeout = request.silence = engine::kLongestSilence;
  engine::HttpClient::current().send(
      std::move(request), [self = engine::Ref(this), next = std::move(next)](engine::HttpTransfer& kTransfer) {
        if (self) self->OnAnswer(next, kTransfer);
      });
}

void HttpTableDownload::OnAnswer(const Request& kRequest, engine::HttpTransfer& kTransfer) {
  --m_iRunning;
  StartNext();
  const bool answered = kTransfer.state() == engine::HttpState::Finished;
  TableReply reply{answered ? kTransfer.response().status : 0, kTransfer.takeBody()};
  if (kTransfer.succeeded()) return kRequest.onReply(reply);
  // The loader asks again at once, which wouldn't help a server that is gone.
  constexpr float kPause = 0.5f;
  callLater(kPause, [onReply = kRequest.onReply, reply = std::move(reply)] { onReply(reply); });
}

}  // namespace client
