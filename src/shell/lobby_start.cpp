/*
 * Prepares the lobby when its scene starts: it notes the lobby as start scene, plays the music,
 * opens panel 0 and starts the services. A manager without an instance is skipped.
 */
#include "shell/lobby_start.h"

#include "foundation/sound/sound_manager.h"
#include "shell/scene_changer.h"
#include "shell/service_manager.h"
#include "ui/panel_changer.h"

namespace client {

void LobbyStart::onStart() {
  SceneChanger::SetStartScene("Lobby");
  if (SoundManager* sounds = SoundManager::Instance()) sounds->PlayBGM("LocalBGM2", true, true);
  if (PanelChanger* panels = PanelChanger::Instance()) panels->OpenPanel(0);
  if (ServiceManager* services = ServiceManager::Instance()) {
    services->InitIAP();
    services->Load_Intersiti();
  }
}

}  // namespace client
