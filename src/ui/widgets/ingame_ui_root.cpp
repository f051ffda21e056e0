/*
 * Offers three operations with empty bodies by name, so that buttons which refer to them find
 * something to call.
 */
#include "ui/widgets/ingame_ui_root.h"

#include "engine/scene/description.h"

namespace client {

void IngameUIRoot::describe(engine::Description& d) {
  d.operation("OnPressJump", &IngameUIRoot::OnPressJump).operation("OnReleaseJump", &IngameUIRoot::OnReleaseJump);
  d.operation("OnPressDash", &IngameUIRoot::OnPressDash);
}

}  // namespace client
