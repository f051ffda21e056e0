#include "engine/graphics/picture_pages.h"

#include "engine/graphics/shelf_packer.h"
#include "engine/graphics/texture.h"

namespace engine {
namespace {

constexpr int kPageSize = 512;  // each new picture costs the smaller copies of its page
constexpr int kLargest = 256;
constexpr int kGap = 4;  // the border that smaller copies of the page may blend in

// The page that is being filled. It lives as long as its pictures do, as do those that are full.
struct Page {
  std::weak_ptr<Texture> texture;
  ShelfPacker packer{kPageSize, kPageSize};
};

struct Place {
  std::shared_ptr<Texture> page;
  int x, y;
};

Place takePlace(int width, int height) {
  static Page page;
  std::shared_ptr<Texture> texture = page.texture.lock();
  auto place = texture ? page.packer.add(width, height) : std::nullopt;
  if (!place) {
    texture = std::make_shared<Texture>(Image(kPageSize, kPageSize));
    page = {texture};
    place = page.packer.add(width, height);
  }
  return {std::move(texture), place->x, place->y};
}

}  // namespace

Sprite placeOnPage(Image image) {
  if (image.empty()) return {};
  image.bleedEdges();
  if (image.width > kLargest || image.height > kLargest) {
    return wholeTexture(std::make_shared<Texture>(std::move(image)));
  }
  const Image withFrame = image.framed(kGap);
  const Place place = takePlace(withFrame.width, withFrame.height);
  Sprite sprite;
  sprite.texture = place.page;
  sprite.texture->update(withFrame, place.x, place.y);
  sprite.size = Vec2(image.width, image.height);
  constexpr float kScale = 1.0f / kPageSize;
  sprite.uv = {static_cast<float>(place.x + kGap) * kScale,
               static_cast<float>(kPageSize - place.y - kGap - image.height) * kScale, sprite.size.x * kScale,
               sprite.size.y * kScale};
  return sprite;
}

}  // namespace engine
