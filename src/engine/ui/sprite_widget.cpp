#include "engine/ui/sprite_widget.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/texture.h"

namespace engine {
namespace {

Color shaded(const Color& c, float shade) { return {c.r * shade, c.g * shade, c.b * shade, c.a}; }
Color grayed(const Color& c) {
  // The weights add up to 1, so white stays white and a gray keeps its value, while green counts
  // far more than blue.
  const float gray = c.r * 0.3f + c.g * 0.59f + c.b * 0.11f;
  return {gray, gray, gray, c.a};
}

// Pale, whatever the colour was.
Color faded(const Color& c) {
  // With 85 % of the pale tone the result stays in a narrow band: red ends at 0.68 for black and
  // at 0.83 for white.
  const Color pale{0.80f, 0.79f, 0.84f, c.a};
  return lerp(grayed(c), pale, 0.85f);
}

Color tinted(const Color& a, const Color& b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

// What a straight filling leaves of a box; round ones are left to the drawing.
Rect filledPart(Rect box, FillDirection direction, float amount) {
  // Both sizes are worked out before the switch overwrites the box. A box at x 0, 100 wide and
  // filled to 0.25, becomes x 75 and width 25 for Left, which holds the right edge; Right keeps x
  // 0.
  const float width = box.width * amount, height = box.height * amount;
  switch (direction) {
    case FillDirection::Left:
      box.x += box.width - width;
      [[fallthrough]];
    case FillDirection::Right:
      box.width = width;
      break;
    case FillDirection::Down:
      box.y += box.height - height;
      [[fallthrough]];
    case FillDirection::Up:
      box.height = height;
      break;
    // None and the two round directions keep the whole box, whatever the amount.
    default:
      break;
  }
  return box;
}

}  // namespace

void SpriteWidget::describe(Description& d) {
  Widget::describe(d);
  d.field("atlas", &SpriteWidget::atlas_).field("sprite", &SpriteWidget::sprite_);
  d.field("picture", &SpriteWidget::own_).field("shape", &SpriteWidget::shape_);
  d.field("sliced", &SpriteWidget::sliced_).field("tiled", &SpriteWidget::tiled_);
  d.field("radius", &SpriteWidget::radius_);
  d.field("fill", &SpriteWidget::fill_).field("fillAmount", &SpriteWidget::fillAmount_);
  d.field("flipX", &SpriteWidget::flipX_).field("flipY", &SpriteWidget::flipY_);
  d.field("gray", &SpriteWidget::gray_);
  d.field("mask", &SpriteWidget::mask_).field("maskAmount", &SpriteWidget::maskAmount_);
}

void SpriteWidget::onCreate() {
  // Loading fills in the shape's name alone, so its look is fetched here. The pointer is borrowed
  // from the current style, which has to outlive its use.
  if (!shape_.empty()) look_ = &Style::current().shape(shape_);
}

void SpriteWidget::setAtlas(std::shared_ptr<SpriteAtlas> atlas) {
  if (atlas == atlas_) return;
  atlas_ = std::move(atlas);
  markChanged();
}

void SpriteWidget::setSprite(std::string_view name) {
  // The same name still counts as a change while an own picture is set, because that one hides the
  // atlas sprite.
  if (name == sprite_ && !own_) return;
  sprite_ = name;
  own_ = {};
  markChanged();
}

void SpriteWidget::setPicture(const Sprite& picture) {
  own_ = picture;
  markChanged();
}

void SpriteWidget::setShape(std::string_view name) {
  shape_ = name;
  // Without a name there is no look either, and a widget that has no picture then draws nothing.
  look_ = name.empty() ? nullptr : &Style::current().shape(name);
  markChanged();
}

void SpriteWidget::setFillAmount(float amount) {
  amount = clamp01(amount);
  if (amount == fillAmount_) return;
  fillAmount_ = amount;
  markChanged();
}

void SpriteWidget::setPushed(bool pushed, bool faded) {
  if (pushed == pushed_ && faded == faded_) return;
  pushed_ = pushed;
  faded_ = faded;
  markChanged();
}

const Sprite* SpriteWidget::picture() const {
  // An own picture wins over the atlas. The pointer leads into this widget, so the next setPicture
  // or setSprite changes what it shows.
  if (own_) return &own_;
  return atlas_ && !sprite_.empty() ? atlas_->find(sprite_) : nullptr;
}

bool SpriteWidget::hasSprite(std::string_view name) const { return atlas_ && atlas_->has(name); }

Vec2 SpriteWidget::pictureSize() const {
  const Sprite* picture = this->picture();
  return picture ? picture->size : Vec2(0);
}

void SpriteWidget::draw(Canvas& canvas) const {
  const Sprite* picture = this->picture();
  if (picture == nullptr) {
    // A named sprite that is missing shows nothing.
    if (look_ != nullptr && sprite_.empty()) drawShape(canvas);
    return;
  }
  PictureStyle style;
  Color tint = color();
  // A faded picture loses its gray and 40 % of its alpha; a faded shape instead turns pale in
  // drawShape and keeps its alpha.
  if (faded_) tint.a *= 0.6f;
  style.tint = tint;
  style.direction = fill_;
  style.amount = fillAmount_;
  style.gray = gray_ || faded_ ? 1 : 0;
  style.mask = mask_ ? maskAmount_ : 0;
  style.radius = radius_;
  // Slicing applies to an unfilled picture; as soon as a fill direction is set, the picture is
  // drawn unsliced.
  style.sliced = sliced_ && fill_ == FillDirection::None;
  style.flipX = flipX_;
  style.flipY = flipY_;
  if (tiled_) return drawTiles(canvas, *picture, style);
  canvas.picture(area(), *picture, style);
}

void SpriteWidget::drawTiles(Canvas& canvas, const Sprite& picture, PictureStyle style) const {
  Rect tile = area();
  const float end = tile.y + tile.height;
  // Each tile is as wide as the widget and keeps the picture's proportions: 100 x 50 pixels on a
  // width of 200 give a height of 100. The lower bound of 1 prevents a division by zero for an
  // empty picture.
  tile.height = tile.width * picture.size.y / std::max(picture.size.x, 1.0f);
  // A height of zero would keep the loop below from ever ending, and a tiny one would draw a huge
  // number of tiles.
  if (tile.height < 1) return;
  // Direction and amount are taken over here to cut off the topmost tile, so the widget's own
  // filling has no part in tiles.
  style.direction = FillDirection::Up;
  for (; tile.y < end; tile.y += tile.height) {
    // In an area 250 high, tiles of 100 get the amounts 1, 1 and 0.5.
    style.amount = std::min((end - tile.y) / tile.height, 1.0f);
    canvas.picture(tile, picture, style);
  }
}

void SpriteWidget::drawShape(Canvas& canvas) const {
  const ShapeStyle& look = *look_;
  const Rect whole = filledPart(area(), fill_, fillAmount_);
  if (whole.width <= 0 || whole.height <= 0) return;
  // A radius set on the widget replaces that of the look; zero means the look decides.
  const float radius = radius_ > 0 ? radius_ : look.radius;
  if (look.shadow > 0) {
    // The shadow goes first so that the box covers it. It is lowered by the drop, as y grows
    // upwards, and takes the widget's alpha to vanish along with it.
    Rect below = whole;
    below.y -= look.shadowDrop;
    canvas.shadow(below, radius, look.shadow, tinted(look.shadowColor, {1, 1, 1, alpha()}));
  }
  Color fill = tinted(look.fill, color());
  if (gray_) fill = grayed(fill);
  if (faded_) fill = faded(fill);
  // A round filling can't be expressed as a smaller box, so a white picture is tinted and filled
  // instead. It returns early, without lip, border or shine.
  if (fill_ == FillDirection::Clockwise || fill_ == FillDirection::CounterClockwise) {
    PictureStyle part;
    part.tint = fill;
    part.direction = fill_;
    part.amount = fillAmount_;
    part.radius = radius;
    return canvas.picture(whole, Texture::white(), {0, 0, 1, 1}, part);
  }
  BoxStyle box;
  box.radius = radius;
  Rect face = whole;
  // The lip is a darker box behind the face. With a lip of 10 on a box 50 high, the face spans 10
  // to 50 at rest. Pushed, it spans 3 to 43 and the lip box shrinks to 43, so both tops still meet
  // and 3 units of lip remain visible.
  if (look.lip > 0) {
    box.fill = shaded(fill, look.lipShade);
    Rect lip = whole;
    if (pushed_) lip.height -= look.lip * 0.7f;
    canvas.box(lip, box);
    face.height -= look.lip;
    face.y += pushed_ ? look.lip * 0.3f : look.lip;
  }
  box.fill = Fill(shaded(fill, look.shade), fill);
  box.border = look.border;
  box.borderColor = tinted(look.borderColor, color());
  canvas.box(face, box);
  // The band is inset by 0.8 of the radius on both sides to clear the round corners. Requiring
  // more than three radii of width leaves it over 1.4 radii long; it lies 5 to 8 units below the
  // top.
  if (look.shine > 0 && !faded_ && face.width > 3 * radius) {
    BoxStyle shine;
    shine.fill = Color{1, 1, 1, look.shine * alpha()};
    shine.radius = 2;
    const float inset = radius * 0.8f;
    canvas.box({face.x + inset, face.y + face.height - 8, face.width - 2 * inset, 3}, shine);
  }
}

void TextureWidget::describe(Description& d) {
  Widget::describe(d);
  d.field("texture", &TextureWidget::texture_).field("material", &TextureWidget::material_);
  d.field("uv", &TextureWidget::uv_).field("radius", &TextureWidget::radius_);
}

void TextureWidget::setTexture(std::shared_ptr<Texture> texture) {
  if (texture == texture_) return;
  texture_ = std::move(texture);
  markChanged();
}

void TextureWidget::setMaterial(std::shared_ptr<Material> material) {
  material_ = std::move(material);
  markChanged();
}

void TextureWidget::setUv(const Rect& uv) {
  uv_ = uv;
  markChanged();
}

void TextureWidget::draw(Canvas& canvas) const {
  if (!texture_ && !material_) return;
  PictureStyle style;
  style.tint = color();
  style.radius = radius_;
  if (material_) canvas.setMaterial(material_.get());
  // A material may draw without a picture.
  canvas.picture(area(), texture_ ? texture_ : Texture::white(), uv_, style);
  // The material is a state of the canvas, so it is taken off again; otherwise whatever is drawn
  // next would use it too.
  if (material_) canvas.setMaterial(nullptr);
}

}  // namespace engine
