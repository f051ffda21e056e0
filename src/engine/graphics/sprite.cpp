/*
 * Puts named sprites into an atlas, either made from a picture that placeOnPage puts on a page or
 * ready-made, and finds them again through an index from name to position.
 */
#include "engine/graphics/sprite.h"

#include "engine/graphics/picture_pages.h"
#include "engine/graphics/texture.h"

namespace engine {

Sprite wholeTexture(std::shared_ptr<Texture> texture) {
  Sprite sprite;
  if (texture) sprite.size = texture->size();
  sprite.texture = std::move(texture);
  return sprite;
}

const Sprite& SpriteAtlas::add(std::string_view spriteName, Image image, Vec4 border) {
  Sprite sprite = placeOnPage(std::move(image));
  sprite.name = spriteName;
  sprite.border = border;
  return add(std::move(sprite));
}

const Sprite& SpriteAtlas::add(Sprite sprite) {
  // emplace leaves an existing name alone, so find keeps returning the first sprite added under
  // it.
  places_.emplace(sprite.name, sprites_.size());
  return sprites_.emplace_back(std::move(sprite));
}

const Sprite* SpriteAtlas::find(std::string_view spriteName) const {
  const auto found = places_.find(spriteName);
  return found == places_.end() ? nullptr : &sprites_[found->second];
}

}  // namespace engine
