#pragma once

#include <cstddef>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/math.h"

namespace engine {

class Material;
class Texture;
struct Image;

// A picture on a texture, with the borders that keep their size when it is stretched.
struct Sprite {
  std::string name;
  std::shared_ptr<Texture> texture;
  Rect uv{0, 0, 1, 1};        // from the lower left corner, 0..1
  Vec2 size{0};               // in pixels
  Vec4 border{0};             // left, bottom, right, top, in pixels
  Vec2 pivot{0.5f, 0.5f};     // share of its size, from the lower left corner
  float pixelsPerUnit = 100;  // where it stands in the world

  explicit operator bool() const { return texture != nullptr; }
};

Sprite wholeTexture(std::shared_ptr<Texture> texture);

// Sprites in the order they were added, and the material that all of them share.
class SpriteAtlas {
 public:
  std::string name;

  // Puts the picture on a page that many atlases share, so that one draw call serves them all.
  const Sprite& add(std::string_view spriteName, Image image, Vec4 border = Vec4(0));
  const Sprite& add(Sprite sprite);

  const Sprite* find(std::string_view spriteName) const;
  bool has(std::string_view spriteName) const { return find(spriteName) != nullptr; }
  const std::vector<Sprite>& sprites() const { return sprites_; }

  void setMaterial(std::shared_ptr<Material> material) { material_ = std::move(material); }

 private:
  std::vector<Sprite> sprites_;
  std::map<std::string, std::size_t, std::less<>> places_;
  std::shared_ptr<Material> material_;
};

}  // namespace engine
