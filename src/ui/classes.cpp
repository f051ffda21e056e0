/*
 * Registers the interface's component classes with the engine, and creates the window manager and
 * the busy sign.
 */
#include "ui/classes.h"

#include "engine/scene/class_info.h"
#include "engine/scene/templates.h"
#include "engine/scene/world.h"
#include "ui/data_loading_popup.h"
#include "ui/panel_changer.h"
#include "ui/string_label.h"
#include "ui/top_menu.h"
#include "ui/top_title.h"
#include "ui/ui_root_setter.h"
#include "ui/widgets/classes.h"
#include "ui/window_manager.h"
#include "ui/windows/classes.h"

namespace client {

void RegisterInterfaceClasses() {
  RegisterUiWidgetsClasses();
  RegisterUiWindowsClasses();
  engine::registerClasses<WindowManager, UIRootSetter, DataLoadingPopup, StringLabel>();
  engine::registerClasses<PanelChanger, PanelBase, Panel_Empty, TopMenu, TopTitle>();
}

void openInterface(engine::World& world) {
  world.create("WindowManager")->add<WindowManager>();
  // Must follow the window manager: the sign is cloned from a template that it holds, and without
  // it Init makes nothing.
  DataLoadingPopup::Init();
}

}  // namespace client
