/*
 * Hands the engine the component classes of mail and community; a new one joins this list.
 */
#include "screens/mail/classes.h"

#include "engine/scene/class_info.h"
#include "screens/mail/panel_cafe.h"
#include "screens/mail/panel_post.h"
#include "screens/mail/post_item.h"

namespace client {

void RegisterScreensMailClasses() { engine::registerClasses<Panel_Post, Panel_MMOPost, PostItem, Panel_Cafe>(); }

}  // namespace client
