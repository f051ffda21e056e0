/*
 * Starts the lobby's music and opens the panel at index 0, each where its manager exists.
 */
#include "ui/lobby_start.h"

#include "foundation/sound/sound_manager.h"
#include "ui/panel_changer.h"

namespace client {

void LobbyStart::onStart() {
  if (SoundManager* sounds = SoundManager::Instance()) sounds->PlayBGM("LocalBGM2", true, true);
  if (PanelChanger* panels = PanelChanger::Instance()) panels->OpenPanel(0);
}

}  // namespace client
