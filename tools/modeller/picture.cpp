/*
 * Paints a details image and a channels image pixel by pixel. A callback tells where a pixel lies
 * on the worn thing, then the layers are laid over one another there in their order, so later ones
 * cover earlier ones. Layers with a channel below 0 bring a fixed colour, the others shift shares
 * between the garment's colours.
 */
#include "tools/modeller/picture.h"

#include <algorithm>
#include <array>

#include "engine/scene/description.h"

namespace content {

using engine::Vec2;
using engine::Vec3;

void PaintLayer::describe(engine::Description& d) {
  d.field("shape", &PaintLayer::shape).field("channel", &PaintLayer::channel).field("color", &PaintLayer::color);
  d.field("cover", &PaintLayer::cover).field("soft", &PaintLayer::soft).field("side", &PaintLayer::side);
}

const std::array<const char*, 3>& enumNames(PaintLayer::Side) {
  static constexpr std::array<const char*, 3> kNames{"Both", "Front", "Back"};
  return kNames;
}

namespace {

struct Pixel {
  Vec3 color{0};
  float cover = 0;
  std::array<float, 3> channels{};
};

void paint(Pixel& pixel, const PaintLayer& layer, float cover) {
  if (layer.channel < 0) {
    // Cover 0.5 over a half covered pixel gives a sum of 0.75, in which the new colour weighs 0.5
    // / 0.75, two thirds. The division keeps the cover out of the colour, as it is stored apart as
    // alpha.
    const float sum = cover + pixel.cover * (1 - cover);
    const Vec3 color(layer.color.r, layer.color.g, layer.color.b);
    if (sum > 0) pixel.color = (color * cover + pixel.color * pixel.cover * (1 - cover)) / sum;
    pixel.cover = sum;
    return;
  }
  // Channel paint also hides the fixed colours beneath it. Channel 0 has no share of its own, it
  // just lowers the other three.
  pixel.cover *= 1 - cover;
  for (int i = 0; i < 3; ++i) {
    float& share = pixel.channels[static_cast<std::size_t>(i)];
    share = share * (1 - cover) + (layer.channel == i + 1 ? cover : 0);
  }
}

}  // namespace

Pictures::Pictures(int size, const std::vector<PaintLayer>& layers, const FindPlace& findPlace,
                   const FindShape& findShape)
    : details(size, size), channels(size, size, {0, 0, 0, 255}) {
  std::vector<Shape> shapes;
  for (const PaintLayer& layer : layers) {
    shapes.emplace_back(layer.shape, findShape);
    (layer.channel < 0 ? hasDetails : hasChannels) = true;
  }
  const float step = 1.0f / static_cast<float>(size);
  for (int y = 0; y < size; ++y) {
    for (int x = 0; x < size; ++x) {
      const Vec2 uv((static_cast<float>(x) + 0.5f) * step, 1 - (static_cast<float>(y) + 0.5f) * step);
      const PaintPlace place = findPlace(uv);
      if (!place.used) continue;
      // From the pixel's middle to its corner, times 1.5: about one pixel where the picture isn't
      // stretched, so that hard edges come out smooth.
      const float width = glm::distance(place.point, findPlace(uv + Vec2(step * 0.5f)).point) * 1.5f;
      Pixel pixel;
      for (std::size_t i = 0; i < layers.size(); ++i) {
        const PaintLayer& layer = layers[i];
        if (layer.side != PaintLayer::Side::Both && place.back != (layer.side == PaintLayer::Side::Back)) continue;
        // A shape without steps would be far from everywhere and paint nothing, so an empty one
        // counts as deep inside.
        const float distance = layer.shape.empty() ? -1 : shapes[i].distance(Vec3(place.point, 0));
        const float edge = std::max(layer.soft, width);
        // Half the cover on the outline itself, all of it from half an edge inwards, none from
        // half an edge outwards.
        paint(pixel, layer, engine::clamp01(0.5f - distance / edge) * layer.cover);
      }
      details.at(x, y) = engine::toColor32({pixel.color.x, pixel.color.y, pixel.color.z, pixel.cover});
      channels.at(x, y) = engine::toColor32({pixel.channels[0], pixel.channels[1], pixel.channels[2], 1});
    }
  }
  details.bleedEdges();
}

void Pictures::takeDetails(engine::Image image) {
  if (image.empty()) return;
  details = std::move(image);
  hasDetails = true;
}

}  // namespace content
