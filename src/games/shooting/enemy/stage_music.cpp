/*
 * Hands a music name to SoundManager, changed to lower case first, so "Boss1" plays as "boss1".
 */
#include "games/shooting/enemy/stage_music.h"

#include "engine/core/text.h"
#include "foundation/sound/sound_manager.h"

namespace client {

void PlayStageMusic(const std::string& strBGM) {
  if (strBGM.empty()) return;
  if (strBGM == "off") return SoundManager::StopBGM(true);
  SoundManager::PlayBGM(engine::toLowerAscii(strBGM), false, true);
}

}  // namespace client
