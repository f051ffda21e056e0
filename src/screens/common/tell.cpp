/*
 * Puts results, names and counts into words for the player. TellFailure sorts a request that was
 * lost from one with a result number, which goes on to TellError; the functions after TellAbout
 * show nothing and only hand a text or its number back.
 */
#include "screens/common/tell.h"

#include "engine/core/text.h"
#include "foundation/client_front.h"
#include "foundation/game_util.h"
#include "screens/common/server_talk.h"
#include "screens/common/string_ids.h"
#include "tables/data_rows.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"

namespace client {

void TellError(int iResult, const CommonCallBack& funcOk, std::int64_t lMessage) {
  TellPlayer(lMessage, funcOk, "Error : " + std::to_string(iResult));
}

void TellFailure(int iResult) {
  if (iResult == ServerTalk::kLost) return ClientFront::current().OpenDialogPopup_Internet({});
  TellError(iResult);
}

void TellAbout(std::int64_t lTitleID, std::int64_t lDescID) {
  ClientFront::current().OpenDialogPopup(
      StringManager::GetString(lTitleID) + "\n\n" + StringManager::GetString(lDescID), {}, {});
}

std::string NameWithCount(const Data_Item& kItem, std::int32_t iCount) {
  const std::string name = StringManager::GetString(kItem.TitleID);
  // Goes by whether the item can stack, not by the count: a single one of a stacking item still
  // reads x1.
  return kItem.Overlap > 1 ? name + " x" + engine::grouped(std::int64_t{iCount}) : name;
}

std::string HowFull(std::int64_t lUsed, std::int64_t lMax) {
  if (lMax <= 0) return {};
  const std::string used = engine::grouped(lUsed);
  // Red once full: 29 of 30 stays plain, while 30 of 30 has its first number coloured.
  return (lUsed < lMax ? used : "[c][ff0000]" + used + "[-][/c]") + "/" + engine::grouped(lMax);
}

// Answers with the number of the text about the first fault, or 0 for none. Emptiness is looked at
// first, so a name of blanks alone is told as empty.
std::int64_t FindNicknameFault(std::string_view strName) {
  if (engine::trim(strName).empty()) return string_id::NicknameEmpty;
  if (!GameUtil::IsStringOnlyWord(strName)) return string_id::NicknameOnlyLetters;
  return StringManager::HasSLangWords(strName) ? string_id::UnfriendlyWord : 0;
}

}  // namespace client
