#include "games/shooting/enemy/stage_music.h"

#include "engine/core/text.h"
#include "foundation/sound/sound_manager.h"

namespace client {

void PlayStageMusic(const std::string& strBGM) {
  SoundManager* sounds = SoundManager::Instance();
  if (sounds == nullptr || strBGM.empty()) return;
  if (strBGM == "off") return sounds->StopBGM(true);
  sounds->PlayBGM(engine::toLowerAscii(strBGM), false, true);
}

}  // namespace client
