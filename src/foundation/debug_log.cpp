/*
 * A log sink that fixes its path when it is made and then appends each line with a newline,
 * without the level.
 */
#include "foundation/debug_log.h"

#include "engine/files/files.h"
#include "engine/files/folders.h"

namespace client {

CWDFileAppender::CWDFileAppender(std::string_view strFile)
    : m_strPath(engine::Folders::current().data() + "/Logs/" + std::string(strFile)) {}

void CWDFileAppender::operator()(engine::LogLevel, std::string_view strLine) const {
  engine::appendFile(m_strPath, std::string(strLine) + "\n");
}

}  // namespace client
