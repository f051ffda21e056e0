/*
 * Makes the component classes shared by several screens known to the engine; a new one has to be
 * added to this list.
 */
#include "screens/common/classes.h"

#include "engine/scene/class_info.h"
#include "screens/common/avatar_preview.h"
#include "screens/common/inven_category.h"
#include "screens/common/long_list.h"
#include "screens/common/model_turner.h"
#include "screens/common/studio_light.h"

namespace client {

void RegisterScreensCommonClasses() {
  engine::registerClasses<InvenCategory, LongList, ModelTurner, AvatarPreview, StudioLight>();
}

}  // namespace client
