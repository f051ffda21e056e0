#pragma once

#include <cstdint>

namespace engine {
class SpriteWidget;
}

namespace client {

// Atlases that are downloaded.
enum class eBundleAtlas : std::int32_t { MMOItemIcon };

namespace UISpriteExpansion {

const char* GetBundlePath(eBundleAtlas eAtlas);
const char* GetBundleName(eBundleAtlas eAtlas);
void LoadBundleAtlas(engine::SpriteWidget& kSprite, eBundleAtlas eAtlas);

}  // namespace UISpriteExpansion
}  // namespace client
