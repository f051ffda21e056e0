/*
 * Puts the word filter in force, at the start from the device and later from the server's zip.
 */
#include "shell/word_list.h"

#include <optional>

#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "tables/string_manager.h"

namespace client {
namespace {

std::string KeptFile() { return engine::Folders::current().data() + "/slang.zip"; }

}  // namespace

void WordList::Restore() {
  // The kept list goes first, and the client's own is tried only if that one is missing or
  // refused.
  for (const std::string& file : {KeptFile(), engine::Folders::current().content() + "/slang.zip"}) {
    const std::optional<std::string> list = engine::readFile(file);
    if (list && StringManager::InitSLangFilter(*list)) break;
  }
  StringManager::ms_bLoadedSLangData = false;  // the server's is still to come
}

bool WordList::Take(const std::string& strZip) {
  if (!StringManager::InitSLangFilter(strZip)) return false;
  // A failed write is only logged, because the new list is in force already.
  if (!engine::writeFile(KeptFile(), strZip)) engine::logWarning("The word list can't be kept in " + KeptFile());
  return true;
}

}  // namespace client
