#include "engine/graphics/picture_pages.h"

#include "engine/graphics/shelf_packer.h"
#include "engine/graphics/texture.h"

namespace engine {
namespace {

constexpr int kPageSize = 2048;
constexpr int kLargest = 512;
constexpr int kGap = 4;  // the border that smaller copies of the page may blend in

struct Page {
  std::shared_ptr<Texture> texture;
  ShelfPacker packer{kPageSize, kPageSize};
};

std::vector<Page>& pages() {
  static std::vector<Page> list;
  return list;
}

ShelfPacker::Place takePlace(int width, int height) {
  if (!pages().empty()) {
    if (const auto place = pages().back().packer.add(width, height)) return *place;
  }
  Page& page = pages().emplace_back();
  page.texture = std::make_shared<Texture>(Image(kPageSize, kPageSize));
  return *page.packer.add(width, height);
}

}  // namespace

Sprite placeOnPage(Image image) {
  if (image.empty()) return {};
  image.bleedEdges();
  if (image.width > kLargest || image.height > kLargest) {
    return wholeTexture(std::make_shared<Texture>(std::move(image)));
  }
  const Image withFrame = image.framed(kGap);
  const ShelfPacker::Place place = takePlace(withFrame.width, withFrame.height);
  Sprite sprite;
  sprite.texture = pages().back().texture;
  sprite.texture->update(withFrame, place.x, place.y);
  sprite.size = Vec2(image.width, image.height);
  constexpr float kScale = 1.0f / kPageSize;
  sprite.uv = {static_cast<float>(place.x + kGap) * kScale,
               static_cast<float>(kPageSize - place.y - kGap - image.height) * kScale, sprite.size.x * kScale,
               sprite.size.y * kScale};
  return sprite;
}

}  // namespace engine
