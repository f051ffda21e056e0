#pragma once

#include <string>
#include <string_view>

#include "engine/core/log.h"

namespace client {

// The client's front for diagnostics. Nothing may depend on what is written here.
namespace DebugLog {

inline void Log(std::string_view strMessage) { engine::logInfo(strMessage); }
inline void LogWarning(std::string_view strMessage) { engine::logWarning(strMessage); }
inline void LogError(std::string_view strMessage) { engine::logError(strMessage); }

}  // namespace DebugLog

// Appends every line to a file in the folder "Logs" of the client's data: setLogSink(CWDFileAppender("client.log")).
class CWDFileAppender {
 public:
  explicit CWDFileAppender(std::string_view strFile);
  const std::string& File() const { return m_strPath; }
  void operator()(engine::LogLevel eLevel, std::string_view strLine) const;

 private:
  std::string m_strPath;
};

}  // namespace client
