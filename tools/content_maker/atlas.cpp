/*
 * Packs many small pictures onto a few large pages and describes where each one lies. The pictures
 * are sorted by height, framed with a border and placed one by one; then the pages are cut to the
 * height in use and written as PNG files beside a JSON description. One JSON writer runs through
 * both loops, so sprites come before pages in the description.
 */
#include "tools/content_maker/atlas.h"

#include <algorithm>
#include <vector>

#include "engine/data/json.h"
#include "engine/graphics/shelf_packer.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

constexpr int kPageSide = 2048;
constexpr int kGap = 4;  // the border that smaller copies of the page may blend in

struct Page {
  engine::ShelfPacker packer{kPageSide, kPageSide};
  engine::Image image{kPageSide, kPageSide};
  int used = 0;  // from the top
};

// Tries only the last page and otherwise begins a new one; earlier pages aren't tried again.
// value() throws if the picture doesn't fit an empty page, so the caller must sort out larger ones
// first.
engine::ShelfPacker::Place placeOn(std::vector<Page>& pages, const engine::Image& framed) {
  const auto onLast = pages.empty() ? std::nullopt : pages.back().packer.add(framed.width, framed.height);
  const auto place = onLast ? *onLast : pages.emplace_back().packer.add(framed.width, framed.height).value();
  Page& page = pages.back();
  page.image.paste(framed, place.x, place.y);
  page.used = std::max(page.used, place.y + framed.height);
  return place;
}

}  // namespace

std::string writeAtlas(Workshop& workshop, const std::string& name, AtlasPictures pictures) {
  const std::string path = "pictures/" + name;
  // High ones first: rows are as high as what begins them.
  std::vector<AtlasPictures::pointer> order;
  // Pointers into the map, whose elements stay where they are, so no picture is copied for the
  // sorting.
  for (auto& picture : pictures) order.push_back(&picture);
  // Stable, so pictures of equal height stay in the order of their names and the same input gives
  // the same atlas.
  std::stable_sort(order.begin(), order.end(),
                   [](const auto* a, const auto* b) { return a->second.height > b->second.height; });
  std::vector<Page> pages;
  engine::JsonWriter json;
  json.beginObject().key("sprites").beginArray();
  for (auto* picture : order) {
    auto& [sprite, image] = *picture;
    // The border counts on both sides: 2040 + 2 * 4 = 2048 still fits, 2041 doesn't.
    if (std::max(image.width, image.height) + 2 * kGap > kPageSide) {
      workshop.fault(path, "\"" + sprite + "\" is too large for an atlas");
      continue;
    }
    image.bleedEdges();
    const auto place = placeOn(pages, image.framed(kGap));
    // placeOn() has just used the last page, so its index is the sprite's page.
    json.beginObject().member("name", std::string_view(sprite)).member("page", pages.size() - 1);
    // Names the picture without its border: a frame placed at 0, 0 gives 4, 4 and the picture's
    // own size.
    json.key("at").beginArray().value(place.x + kGap).value(place.y + kGap).value(image.width).value(image.height);
    json.endArray().endObject();
    workshop.offer(path + "#" + sprite);
  }
  json.endArray().key("pages").beginArray();
  for (std::size_t i = 0; i < pages.size(); ++i) {
    const std::string file = path + "." + std::to_string(i) + ".png";
    // Only the unused bottom is cut off, so the positions noted above stay right.
    workshop.writeBuiltIn(file, engine::encodePng(pages[i].image.cropped(0, 0, kPageSide, pages[i].used)));
    json.value(std::string_view(file));
  }
  json.endArray().endObject();
  std::string description = json.take();
  workshop.writeBuiltIn(path + ".json", description);
  return description;
}

}  // namespace content
