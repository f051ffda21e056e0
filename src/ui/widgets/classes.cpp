/*
 * Makes the widget components known to the engine's class registry through one call. The types are
 * named as template arguments, with their headers included above. A new component that is to be
 * registered here needs its include and a place in one of the lists.
 */
#include "ui/widgets/classes.h"

#include "engine/scene/class_info.h"
#include "ui/widgets/anchor_resolution_checker.h"
#include "ui/widgets/app_version_label.h"
#include "ui/widgets/camera_picture.h"
#include "ui/widgets/canvas_sprite_animation.h"
#include "ui/widgets/emoji_label.h"
#include "ui/widgets/image_alpha_gradient.h"
#include "ui/widgets/ingame_ui_root.h"
#include "ui/widgets/panel_align.h"
#include "ui/widgets/pointer_event_catcher.h"
#include "ui/widgets/scroll_view_keeper.h"
#include "ui/widgets/tween_count.h"
#include "ui/widgets/ui_smooth_progress.h"
#include "ui/widgets/ui_texture_uv.h"
#include "ui/widgets/wheel.h"

namespace client {

void RegisterUiWidgetsClasses() {
  engine::registerClasses<EmojiLabel, TweenCount, UISmoothProgress, AppVersionLabel, UITextureUV>();
  engine::registerClasses<CameraPicture, CanvasSpriteAnimation, ImageAlphaGradient>();
  engine::registerClasses<PanelAlign, ScrollViewKeeper, AnchorResolutionChecker, PointerEventCatcher, Wheel,
                          IngameUIRoot>();
}

}  // namespace client
