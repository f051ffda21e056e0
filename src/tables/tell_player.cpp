/*
 * Looks the message up by its id and offers it to the client front's dialog, with the function for
 * its button.
 */
#include "tables/tell_player.h"

#include "foundation/client_front.h"
#include "tables/string_manager.h"

namespace client {

void TellPlayer(std::int64_t lMessage, const CommonCallBack& funcOk, const std::string& strSubMessage) {
  const std::string message = StringManager::GetString(lMessage);
  if (!ClientFront::current().OpenDialogPopup(message, strSubMessage, funcOk)) Call(funcOk);
}

}  // namespace client
