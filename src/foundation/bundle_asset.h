#pragma once

#include <string>
#include <string_view>

#include "engine/scene/templates.h"
#include "engine/scene/world.h"

namespace client {

// Content is found by its bundle's name and its own: "shoot/fx" and "Spark" are "shoot/fx/Spark".
inline std::string BundlePath(std::string_view strBundle, std::string_view strAsset) {
  return std::string(strBundle).append("/").append(strAsset);
}

// The template to clone, or none.
inline engine::SceneObject* LoadTemplate(std::string_view strBundle, std::string_view strAsset) {
  return engine::World::current().templates().find(BundlePath(strBundle, strAsset));
}

}  // namespace client
