/*
 * Finds the path and name of a downloaded atlas by its enum value and gives that atlas to a sprite
 * widget.
 */
#include "ui/widgets/ui_sprite_expansion.h"

#include "engine/render/assets.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/bundle_asset.h"

namespace client::UISpriteExpansion {
namespace {

struct BundleAtlas {
  const char* strPath;
  const char* strName;
};
// The enum value is the index, so a new eBundleAtlas value needs its row at the same position.
constexpr BundleAtlas kAtlases[] = {{"mmo/icon", "MMOItemIcon"}};

}  // namespace

const char* GetBundlePath(eBundleAtlas eAtlas) { return kAtlases[static_cast<int>(eAtlas)].strPath; }
const char* GetBundleName(eBundleAtlas eAtlas) { return kAtlases[static_cast<int>(eAtlas)].strName; }

void LoadBundleAtlas(engine::SpriteWidget& kSprite, eBundleAtlas eAtlas) {
  kSprite.setAtlas(engine::findAtlas(BundlePath(GetBundlePath(eAtlas), GetBundleName(eAtlas))));
}

}  // namespace client::UISpriteExpansion
