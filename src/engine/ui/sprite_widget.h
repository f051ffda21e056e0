#pragma once

#include <memory>
#include <string>

#include "engine/graphics/canvas.h"
#include "engine/render/assets.h"
#include "engine/ui/widget.h"

namespace engine {

inline constexpr const char* kFillNames[] = {"None", "Right", "Left", "Up", "Down", "Clockwise", "CounterClockwise"};
inline const auto& enumNames(FillDirection) { return kFillNames; }

// A picture from an atlas, or a plain shape of the style as long as it has none.
class SpriteWidget : public Widget {
 public:
  const std::shared_ptr<SpriteAtlas>& atlas() const { return atlas_; }
  void setAtlas(std::shared_ptr<SpriteAtlas> atlas);
  const std::string& sprite() const { return sprite_; }
  void setSprite(std::string_view name);        // an unknown name draws nothing
  void setPicture(const Sprite& picture);       // without an atlas
  bool hasSprite(std::string_view name) const;  // in its atlas
  Vec2 pictureSize() const;                     // in pixels, zero without one

  void setShape(std::string_view name);
  FillDirection fill() const { return fill_; }
  float fillAmount() const { return fillAmount_; }
  void setFillAmount(float amount);
  void setFlip(bool x, bool y) { flipX_ = x, flipY_ = y, markChanged(); }
  void setMaskAmount(float amount) { maskAmount_ = amount, markChanged(); }
  // Lowered onto its lower edge, as a pushed button, or without its colours, as one that can't be used.
  void setPushed(bool pushed, bool faded);

  static void describe(Description& d);
  void onCreate() override;

 protected:
  void draw(Canvas& canvas) const override;

 private:
  const Sprite* picture() const;
  void drawTiles(Canvas& canvas, const Sprite& picture, PictureStyle style) const;
  void drawShape(Canvas& canvas) const;

  std::shared_ptr<SpriteAtlas> atlas_;
  std::string sprite_;
  Sprite own_;
  std::string shape_;
  bool sliced_ = false;
  bool tiled_ = false;  // keeps its proportions and is repeated upwards
  FillDirection fill_ = FillDirection::None;
  float fillAmount_ = 1;
  float radius_ = 0;
  bool flipX_ = false, flipY_ = false;
  bool gray_ = false;
  bool mask_ = false;
  float maskAmount_ = 0;
  bool pushed_ = false;
  bool faded_ = false;
  const ShapeStyle* look_ = nullptr;
};

// A texture, or a camera's picture, or nothing until one is set.
class TextureWidget : public Widget {
 public:
  const std::shared_ptr<Texture>& texture() const { return texture_; }
  void setTexture(std::shared_ptr<Texture> texture);
  const std::shared_ptr<Material>& material() const { return material_; }
  void setMaterial(std::shared_ptr<Material> material);
  const Rect& uv() const { return uv_; }
  void setUv(const Rect& uv);

  static void describe(Description& d);

 protected:
  void draw(Canvas& canvas) const override;

 private:
  std::shared_ptr<Texture> texture_;
  std::shared_ptr<Material> material_;
  Rect uv_{0, 0, 1, 1};
  float radius_ = 0;
};

}  // namespace engine
