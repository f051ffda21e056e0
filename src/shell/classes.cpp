/*
 * Makes the shell's components known to the engine, after those of the settings, so that one call
 * covers both. A new component that is to be registered here needs its header above and its name
 * in the list.
 */
#include "shell/classes.h"

#include "engine/scene/class_info.h"
#include "shell/common_bar.h"
#include "shell/entry_point.h"
#include "shell/fade_scene.h"
#include "shell/http_table_download.h"
#include "shell/lobby_patch_logic.h"
#include "shell/logo.h"
#include "shell/patch_logic.h"
#include "shell/scene_changer.h"
#include "shell/service_manager.h"
#include "shell/settings/classes.h"
#include "shell/title.h"

namespace client {

void RegisterShellClasses() {
  RegisterSettingClasses();
  engine::registerClasses<CommonBar, EntryPoint, FadeScene, HttpTableDownload, LobbyPatchLogic, Logo, PatchLogic,
                          SceneChanger, ServiceManager, Title>();
}

}  // namespace client
