/*
 * Turns a text's number into a dialog; funcOk goes either to its button or to Call, not both.
 */
#include "net/web/web_front_end.h"

#include "shell/tables/string_manager.h"

namespace client {

void TellPlayer(std::int64_t lMessage, const CommonCallBack& funcOk, const std::string& strSubMessage) {
  const std::string message = StringManager::GetString(lMessage);
  if (!WebFrontEnd::current().OpenDialogPopup(message, strSubMessage, funcOk)) Call(funcOk);
}

}  // namespace client
