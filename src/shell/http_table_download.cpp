/*
 * Queues the requests for tables and sends them over HTTP, no more at a time than m_iMaxConnection
 * allows. Get appends to m_listWaiting, StartNext sends the oldest, and OnAnswer frees the place,
 * starts the next and only then replies.
 */
#include "shell/http_table_download.h"

#include <utility>

#include "engine/net/http.h"

namespace client {

void HttpTableDownload::Get(const std::string& strURL, float fPause, std::function<void(const TableReply&)> onReply) {
  const auto ask = [this, request = Request{strURL, std::move(onReply)}] {
    m_listWaiting.push_back(request);
    StartNext();
  };
  fPause > 0 ? callLater(fPause, ask) : ask();
}

void HttpTableDownload::StartNext() {
  if (m_listWaiting.empty() || m_iRunning >= m_iMaxConnection) return;
  ++m_iRunning;
  Request next = std::move(m_listWaiting.front());
  m_listWaiting.pop_front();
  engine::HttpRequest request;
  request.url = next.strURL;
  request.connectTimeout = request.silence = engine::kLongestSilence;
  // If the component is gone when the answer comes, the answer is dropped and onReply isn't
  // called.
  engine::HttpClient::current().send(
      std::move(request), [self = engine::Ref(this), next = std::move(next)](engine::HttpTransfer& kTransfer) {
        if (self) self->OnAnswer(next, kTransfer);
      });
}

void HttpTableDownload::OnAnswer(const Request& kRequest, engine::HttpTransfer& kTransfer) {
  // The place is freed before onReply runs, so a Get from within the reply finds the count right.
  --m_iRunning;
  StartNext();
  const bool answered = kTransfer.state() == engine::HttpState::Finished;
  kRequest.onReply({answered ? kTransfer.response().status : 0, kTransfer.takeBody()});
}

}  // namespace client
