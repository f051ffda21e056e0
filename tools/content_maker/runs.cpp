/*
 * Turns the written blocks and stages of the run game into what the client loads. A block's
 * "touch" list becomes colliders, bounds and obstacle cells, while the rest of its template goes
 * to a bundle as it is. The shapes are gathered in one table, written after the last block. The
 * same shapes, found by block name, then go with the global run data to makeRunStage, so the
 * blocks must be made before the stages.
 */
#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "foundation/fixed_values.h"
#include "games/run/data/run_global_data.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/run_stages.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

using namespace client;
using engine::Json;

// The name must end in ".json", which the pattern of the listing ensures: "Crate.json" gives
// "Crate".
std::string templateName(const std::string& file) { return file.substr(0, file.size() - std::string(".json").size()); }

// A template as the client reads it: without the shapes that others touch.
std::string withoutTouch(Json block) {
  std::string text = "{";
  for (std::size_t i = 0; i < block.size(); ++i) {
    if (block.key(i) == "touch") continue;
    // Text longer than the opening brace means that a member is there already and a comma is due.
    // Counting by i would go wrong when "touch" comes first.
    text += (text.size() > 1 ? ",\"" : "\"") + std::string(block.key(i)) + "\":" + block.member(i).write();
  }
  return text + "}";
}

IVector2 point(Json list, std::size_t first) {
  return IVector2::Create(list[first].asFloat(), list[first + 1].asFloat());
}

struct Bounds {
  void add(IVector2 at) {
    low = {IFloat::Min(low.X, at.X), IFloat::Min(low.Y, at.Y)};
    high = {IFloat::Max(high.X, at.X), IFloat::Max(high.Y, at.Y)};
  }
  // Starts inside out, so that the first point sets both corners. Without a point, high stays
  // below low, and shapeOf tests for that.
  IVector2 low{IFloat::MaxValue, IFloat::MaxValue}, high = low * IFloat::iMinusOne;
};

// The middles of the cells that a block covers, in rows from the lower left.
std::vector<IVector3> cellsOf(const Bounds& bounds) {
  constexpr float kCell = 0.5f;
  // At least one, so that a thin shape still has a cell and nothing is divided by zero.
  const auto count = [](IFloat length) { return std::max(std::lround(length.AsFloat() / kCell), 1L); };
  const IVector2 size = bounds.high - bounds.low;
  const long columns = count(size.X), rows = count(size.Y);
  std::vector<IVector3> cells;
  for (long i = 0; i < columns * rows; ++i) {
    // Cells stretch to fill the width: 1.6 gives lround(3.2) = 3 columns, with middles at 1/6, 3/6
    // and 5/6 of it.
    const float x = (static_cast<float>(i % columns) + 0.5f) / static_cast<float>(columns);
    const float y = (static_cast<float>(i / columns) + 0.5f) / static_cast<float>(rows);
    cells.push_back((bounds.low + IVector2{size.X * x, size.Y * y}).ToIVector3());
  }
  return cells;
}

RunBlockExtraData shapeOf(Workshop& workshop, const std::string& file, Json touch) {
  RunBlockExtraData shape;
  Bounds all, obstacle;
  for (std::size_t i = 0; i < touch.size(); ++i) {
    const Json part = touch[i], box = part["box"], circle = part["circle"], line = part["line"];
    eRunCollisionLayer layer{};
    engine::ValueTraits<eRunCollisionLayer>::read(layer, part["layer"], {nullptr, file});
    Bounds own;
    if (box.size() == 4) {  // left, bottom, width, height
      // A box of 1, 0, 2, 3 reaches from (1, 0) to (3, 3). Its corners are listed counterclockwise
      // from the lower left.
      const IVector2 low = point(box, 0), high = low + point(box, 2);
      shape.polygonColliders.push_back({layer, {low, {high.X, low.Y}, high, {low.X, high.Y}}});
      own.add(low);
      own.add(high);
    } else if (circle.size() == 3) {  // middle, radius
      const IFloat radius = IFloat::Create(circle[2].asFloat());
      const IVector2 middle = point(circle, 0), reach{radius, radius};
      shape.circleColliders.push_back({layer, radius, middle});
      own.add(middle - reach);
      own.add(middle + reach);
    } else if (line.size() == 4) {  // both ends
      shape.segmentColliders.push_back({layer, point(line, 0), point(line, 2)});
      own.add(point(line, 0));
      own.add(point(line, 2));
    } else {
      workshop.fault(file, "a shape is a \"box\" of 4, a \"circle\" of 3 or a \"line\" of 4 numbers");
      // Skips the bounds below, since own is still inside out here.
      continue;
    }
    all.add(own.low);
    all.add(own.high);
    if (layer != eRunCollisionLayer::Obstacle) continue;
    obstacle.add(own.low);
    obstacle.add(own.high);
  }
  // No shape was read, so the bounds keep their defaults. An upright line has equal X on both
  // sides and passes.
  if (all.high.X < all.low.X) return shape;
  shape.minBound = all.low;
  shape.maxBound = all.high;
  shape.center = ((all.low + all.high) * IFloat::iHalf).ToIVector3();
  if (obstacle.high.X >= obstacle.low.X) shape.cellPositions = cellsOf(obstacle);
  return shape;
}

RunShapes makeBlocks(Workshop& workshop) {
  RunShapes shapes;
  RunBlockExtraTable table;
  for (const std::string& file : workshop.list("runs/blocks", "*.json")) {
    const std::string source = "runs/blocks/" + file, name = templateName(file);
    const engine::JsonDocument document = readJsonSource(workshop, source);
    shapes[name] = shapeOf(workshop, source, document.root()["touch"]);
    // Names and shapes belong together by their index, so both lists must grow in step.
    table.ids.push_back(name);
    table.datas.push_back(shapes[name]);
    workshop.writeToBundle("run/block", file, withoutTouch(document.root()));
  }
  workshop.writeToBundle("table", "RunBlockExtra.json", engine::writeJson(table));
  return shapes;
}

}  // namespace

void makeRuns(Workshop& workshop) {
  const RunShapes shapes = makeBlocks(workshop);
  const auto global = readRecord<RunGlobalData>(workshop, "bundles/table/RunGlobal.json");
  for (const std::string& file : workshop.list("runs/stages", "RunStage*.json")) {
    makeRunStage(workshop, shapes, global, file);
  }
}

}  // namespace content
