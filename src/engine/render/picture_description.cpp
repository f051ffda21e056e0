/*
 * Gives the wrap and filter of a picture their names in content, with each table in the order of
 * its enumerators.
 */
#include "engine/render/picture_description.h"

#include "engine/scene/description.h"

namespace engine {

constexpr const char* kWrapNames[] = {"Clamp", "Repeat"};
const auto& enumNames(TextureWrap) { return kWrapNames; }
constexpr const char* kFilterNames[] = {"Point", "Linear", "Mipmaps"};
const auto& enumNames(TextureFilter) { return kFilterNames; }

void PictureDescription::describe(Description& d) {
  d.field("wrap", &PictureDescription::wrap).field("filter", &PictureDescription::filter);
}

}  // namespace engine
