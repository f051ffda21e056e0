/*
 * Declares the component that queues table requests and limits how many run at once. It registers
 * itself with GameTableDataLoader on creation and withdraws on destruction; waiting requests lie
 * in m_listWaiting, while running ones are just counted.
 */
#pragma once

#include <deque>
#include <functional>
#include <string>

#include "engine/scene/component.h"
#include "tables/game_table_data_loader.h"

namespace engine {
class HttpTransfer;
}

namespace client {

// Brings the tables from the content server to their loader.
class HttpTableDownload : public engine::Component, public TableDownload {
 public:
  void Get(const std::string& strURL, float fPause, std::function<void(const TableReply&)> onReply) override;
  void SetMaxConnectionPerServer(int iCount) override { m_iMaxConnection = iCount; }

  void onCreate() override { GameTableDataLoader::Instance().SetDownload(this); }
  // Without this the loader would keep a pointer to a destroyed component.
  void onDestroy() override { GameTableDataLoader::Instance().SetDownload(nullptr); }

 private:
  struct Request {
    std::string strURL;
    std::function<void(const TableReply&)> onReply;
  };

  void StartNext();
  void OnAnswer(const Request& kRequest, engine::HttpTransfer& kTransfer);

  std::deque<Request> m_listWaiting;
  int m_iMaxConnection = 1;
  int m_iRunning = 0;
};

}  // namespace client
