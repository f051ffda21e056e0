/*
 * Connects the interface to the engine in two independent steps: one registers its component
 * classes, the other hooks input and widget updates into the phases of a world's frame. Input and
 * events share one phase, while widgets are updated in AfterLate.
 */
#include "engine/ui/classes.h"

#include "engine/input/input.h"
#include "engine/scene/class_info.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/anchor.h"
#include "engine/ui/button.h"
#include "engine/ui/center_on_child.h"
#include "engine/ui/click_sound.h"
#include "engine/ui/event_system.h"
#include "engine/ui/grid.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/popup_list.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "engine/ui/touch_area.h"
#include "engine/ui/tween_player.h"
#include "engine/ui/tweens.h"
#include "engine/ui/typewriter.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/ui_root.h"
#include "engine/ui/widget_update.h"

namespace engine {

void registerUiClasses() {
  registerClasses<UiRoot, UiCamera, Panel, Anchor, TouchArea>();
  registerClasses<Widget, Label, Typewriter, SpriteWidget, TextureWidget>();
  registerClasses<ClickSound, Button, Toggle, ProgressBar, Slider, ScrollBar, InputField, PopupList>();
  registerClasses<ScrollView, Grid, Table, CenterOnChild>();
  registerClasses<TweenPosition, TweenScale, TweenRotation, TweenAlpha, TweenWidth, TweenFill, TweenPlayer>();
}

void attachInterface(World& world) {
  world.addPhase(Phase::Input, [&world] {
    // The input has to start its frame first, because step() reads touches, typed keys and the
    // wheel from it. The world is held by reference and must live as long as its phases may run.
    Input::current().beginFrame();
    EventSystem::current().step(world);
  });
  world.addPhase(Phase::AfterLate, [] { WidgetUpdate::run(); });
}

}  // namespace engine
