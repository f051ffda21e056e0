#pragma once

#include <functional>
#include <map>
#include <string>

#include "foundation/singleton.h"
#include "tables/game_data_type.h"

namespace client {

// How one file request ended.
struct TableReply {
  int iStatus = 0;  // 0: no answer came
  std::string strBody = {};
};

// The loader's way to the content host: asks after so many seconds. Replies come on the main thread, never within the
// call.
class TableDownload {
 public:
  virtual ~TableDownload() = default;
  virtual void Get(const std::string& strURL, float fPause, std::function<void(const TableReply&)> onReply) = 0;
  virtual void SetMaxConnectionPerServer(int iCount) = 0;
};

// Fetches the published tables, all at once, and asks again for those that failed until every one is there.
class GameTableDataLoader : public Singleton<GameTableDataLoader> {
 public:
  using OnProgress = std::function<void(float fDone, const std::string& strLabel)>;

  static bool ms_bDone;  // for the rest of the process
  static std::string FILE_URL;
  static std::string UPDATECOUNT;
  static int g_iUpdateCount;

  void SetDownload(TableDownload* kDownload) { m_kDownload = kDownload; }

  void RealStart(OnProgress onProgress = {});
  int GetDoneCount() const;
  // The server keeps saying that there is no such table: newer ones lie elsewhere by now.
  bool IsOutdated() const { return m_iRoundsNotFound >= 3; }
  void InitGameDataLoader();  // as after the start of the process

 private:
  struct DataLoaderObject {
    std::string strPath;
    bool bLoaded = false;
  };

  void LoadAllGameData();
  void DataDownloaded(const TableReply& kReply);
  void ReadFile(const std::string& strBytes);
  void FinishRound();
  void ShowProgress(const std::string& strCount) const;

  TableDownload* m_kDownload = nullptr;
  std::map<GameDataType, DataLoaderObject> m_listFile;
  int m_iCallbackCount = 0;
  int m_iSuccessTargetCount = 0;
  int m_iRoundsNotFound = 0;
  bool m_bNotFound = false;  // in this round
  float m_fPause = 0;        // before this round
  bool m_bNowLoading = false;
  OnProgress m_onProgress;
};

}  // namespace client
