/*
 * Checks what becomes of a place that is described in JSON. The first tests look at the geometry
 * alone: the ground's mesh must be closed, and outlines must be filled exactly. The others use a
 * Workbench, which holds a palette, a few things and the list of faults told to it, and make a
 * place or a mesh from them. The result is judged by parsing the tree of objects and by reading
 * single pixels of the footstep and lamplight pictures.
 */
#include "tools/place_maker/place_maker.h"

#include <gtest/gtest.h>

#include <map>
#include <set>

#include "engine/scene/description.h"
#include "tools/place_maker/flat.h"
#include "tools/place_maker/ground_mesh.h"
#include "tools/place_maker/merged_meshes.h"

namespace content {
namespace {

using engine::Vec2;
using engine::Vec3;

// Turns a text into the record that a maker takes. A mistake in the syntax fails the test with the
// parser's own message, but the test goes on.
template <class Record>
Record read(std::string_view text) {
  engine::JsonDocument document;
  EXPECT_TRUE(document.parse(text)) << document.error();
  Record record;
  engine::readJson(record, document.root(), "test");
  return record;
}

// One stroke of each kind, set apart so that each can be asked for by itself: a round hill of 2 at
// (6, 6), a path from one edge to the other, and a sharp hollow at -1 around (-9, 7).
constexpr const char* kHills = R"({"size": 32, "strokes": [
  {"line": [[6, 6]], "width": 3, "slope": 4, "raise": 2},
  {"line": [[-16, -3], [0, 1], [16, -2]], "width": 1.4, "uneven": 0.1, "paint": "path", "rim": "rim"},
  {"area": [[-12, 4], [-6, 4], [-6, 10], [-12, 10]], "sharp": true, "level": -1, "slope": 1, "paint": "sand"}
]})";

TEST(PlaceMakerTest, GroundHasNoGapsAndKeepsItsColours) {
  const Ground ground(read<GroundSource>(kHills));
  const GroundMesh mesh(ground, 16);
  EXPECT_LT(mesh.triangles.size(), 4000u) << "even parts need few";
  // Edges are counted under the sorted pair of their points, since two neighbours run along a
  // shared edge in opposite directions.
  std::map<std::pair<std::uint32_t, std::uint32_t>, int> edges;
  float area = 0;
  for (const GroundMesh::Triangle& triangle : mesh.triangles) {
    const auto& [a, b, c] = triangle.corners;
    // The y of this product is twice the triangle's area as seen from above, and it is negative
    // for one that faces down. Upright triangles give 0, which is allowed.
    const Vec3 facing = glm::cross(mesh.points[b] - mesh.points[a], mesh.points[c] - mesh.points[a]);
    EXPECT_GE(facing.y, 0) << "seen from above";
    area += facing.y / 2;
    for (const auto& [from, to] : {std::pair(a, b), std::pair(b, c), std::pair(c, a)}) ++edges[std::minmax(from, to)];
    const Vec3 middle = (mesh.points[a] + mesh.points[b] + mesh.points[c]) / 3.0f;
    // Triangles that are nearly upright or tiny from above are left out, because the height there
    // changes too fast for the middle to be compared.
    if (facing.y > 0.05f) {
      EXPECT_NEAR(middle.y, ground.height({middle.x, middle.z}), 0.1f);
    }
  }
  // With no triangle facing down, holes would make the sum smaller than the square and overlaps
  // would make it larger.
  EXPECT_NEAR(area, 32 * 32, 0.1f);
  for (const auto& [edge, count] : edges) {
    const Vec3 middle = (mesh.points[edge.first] + mesh.points[edge.second]) * 0.5f;
    // The ground ends at 16 from the middle. An edge there belongs to one triangle and any other
    // to two; a 1 inside would be a gap.
    const bool outer = std::max(std::abs(middle.x), std::abs(middle.z)) > 15.99f;
    EXPECT_EQ(count, outer ? 1 : 2) << middle.x << " " << middle.z;
  }
  EXPECT_NEAR(ground.height({6, 6}), 2, 0.01f);
  EXPECT_NEAR(ground.height({-9, 7}), -1, 0.01f);
  EXPECT_EQ(ground.paint({0, 1}), "path");
  EXPECT_EQ(ground.paint({0, 12}), "grass");
}

TEST(PlaceMakerTest, OutlinesAreFilled) {
  // The outline is hollow at the back, with an area of 1.4. A plain fan from the first corner
  // would cover 2.6, as it fills the hollow as well.
  const std::vector<Vec2> arrow{{0, 0}, {2, 1}, {0, 2}, {0.5f, 1}, {0.5f, 0.6f}};
  const std::vector<std::uint32_t> triangles = trianglesIn(arrow);
  float area = 0;
  for (std::size_t i = 0; i < triangles.size(); i += 3) {
    area += std::abs(areaOf({arrow[triangles[i]], arrow[triangles[i + 1]], arrow[triangles[i + 2]]}));
  }
  EXPECT_NEAR(area, std::abs(areaOf(arrow)), 1e-5f);
}

struct Workbench {
  std::vector<std::string> faults;
  // The function keeps the address of this bench, so a bench must not be copied or moved once it
  // is made.
  ThingShelf::Fault fault = [this](const std::string& thing, const std::string& what) {
    faults.push_back(thing + ": " + what);
  };
  Palette palette = read<Palette>(R"({"colors": {"grass": "#00FF00", "red": "#FF0000", "path": "#FFFF00"},
                                      "footsteps": {"Grass": "grass", "Dirt": "path"}})");
  // The box and the lamp are in order. The other two are wrong on purpose: "odd" has an unknown
  // colour, an unknown thing and a part without a form, and "endless" contains itself.
  std::map<std::string, Thing> things{
      {"box", read<Thing>(R"({"parts": [{"box": [1, 1, 1], "color": "red", "solid": "Wall"}]})")},
      {"odd", read<Thing>(R"({"parts": [{"box": [1, 1, 1], "color": "rde"}, {"thing": "bxo"}, {"color": "red"}]})")},
      {"lamp", read<Thing>(R"({"parts": [{"ball": [0.2, 0.2, 0.2], "at": [0, 2, 0], "color": "red", "light": 3}]})")},
      {"endless", read<Thing>(R"({"parts": [{"thing": "endless"}]})")},
  };

  MadePlace make(std::string_view text) {
    ThingShelf shelf(things, fault);
    return makePlace("places/Test", read<Place>(text), palette, shelf, fault);
  }
};

TEST(PlaceMakerTest, ThingsWithANameStayObjectsAndTheGroundTellsItsSound) {
  Workbench bench;
  const MadePlace place = bench.make(R"({
    "ground": {"size": 16, "strokes": [{"line": [[-8, 4], [8, 4]], "width": 2, "paint": "path"}]},
    "things": [{"thing": "box", "at": [1, 2]}, {"thing": "box", "at": [-3, 2], "turn": 30, "name": "Gate"}]})");
  EXPECT_EQ(bench.faults, std::vector<std::string>{});
  engine::JsonDocument tree;
  ASSERT_TRUE(tree.parse(place.tree)) << tree.error();
  std::map<std::string, int> layers;
  const engine::Json children = tree.root()["children"];
  for (std::size_t i = 0; i < children.size(); ++i) {
    // A thing with a name is an object that holds its parts, so for the gate the layer is read
    // from the first child.
    const engine::Json child = children[i]["name"].asText() == "Gate" ? children[i]["children"][0] : children[i];
    layers[std::string(children[i]["name"].asText())] = child["layer"].asInt();
  }
  // The box without a name has no entry of its own, as such things are merged. The gate's part has
  // the same layer as the walls, since both come from a box that is solid as "Wall".
  const std::map<std::string, int> expected{
      {"Footsteps", 0}, {"Gate", 14}, {"Ground", 13}, {"Still", 0}, {"Walls", 14}};
  EXPECT_EQ(layers, expected);

  // The pixels asked for below depend on this size: 64 for 16 units makes 4 to a unit. The path at
  // z = 4 lies 4 units below the upper edge, so around row 16, and row 48 is z = -4, where grass
  // is.
  ASSERT_EQ(place.footsteps.width, 64);
  EXPECT_EQ(place.footsteps.at(32, 15), (engine::Color32{255, 255, 0, 255})) << "the path lies in the upper half";
  EXPECT_EQ(place.footsteps.at(32, 48), (engine::Color32{0, 255, 0, 255}));
}

TEST(PlaceMakerTest, WallsAreMarkedAndWhatStandsAtThemIsNot) {
  Workbench bench;
  // Three parts that must get three different marks: one of the wall itself, one that glows and a
  // thing that stands there.
  bench.things["room"] = read<Thing>(R"({"wall": true, "parts": [
    {"box": [4, 3, 0.2], "color": "red"}, {"box": [1, 1, 0.1], "color": "red", "glow": true}, {"thing": "box"}]})");
  ThingShelf shelf(bench.things, bench.fault);
  MergedMeshes meshes(bench.palette, bench.fault);
  Standing room;
  room.thing = shelf.find("room");
  meshes.add(room);
  std::set<int> marks;
  // The mark sits in the alpha of the corner colours. The set keeps each value once, however many
  // corners carry it.
  for (const engine::Color32 color : meshes.meshes().begin()->second.colors) marks.insert(color.a);
  EXPECT_EQ(marks, (std::set<int>{13, 204, 255})) << "as the shader of places tells them apart";
}

TEST(PlaceMakerTest, LampsLightUpWhatIsAroundThem) {
  Workbench bench;
  const MadePlace place = bench.make(R"({
    "ground": {"size": 32}, "water": [{"line": [[8, 8]], "width": 3, "level": -0.5}],
    "things": [{"thing": "lamp", "at": [-4, 5], "lift": 1}, {"thing": "lamp", "at": [6, -5]}]})");
  engine::JsonDocument tree;
  ASSERT_TRUE(tree.parse(place.tree)) << tree.error();
  const engine::Json area = tree.root()["Lamplight"];
  const float reach = area["reach"].asFloat();
  // Answers the lamplight at a place in the world. The picture covers reach to each side of its
  // middle, and its rows run against z: the middle gives a share of 0.5, and a place at middle +
  // reach gives 1, just past the last pixel, so places must lie within that.
  const auto at = [&](float x, float z) {
    const Vec2 share = (Vec2(x - area["middle"][0].asFloat(), area["middle"][1].asFloat() - z) / reach + 1.0f) * 0.5f;
    const Vec2 pixel = share * static_cast<float>(place.lamplight.width);
    return place.lamplight.at(static_cast<int>(pixel.x), static_cast<int>(pixel.y));
  };
  EXPECT_GT(at(-4, 5).r, 240);
  EXPECT_GT(at(6, -5).r, 240);
  // This point lies midway between the lamps, about 7 from both, and the next is 10 away from
  // both. Neither may get any light.
  EXPECT_EQ(at(1, 0).r, 0);
  EXPECT_EQ(at(-4, -5).r, 0);
  // Green tells the height of the light, 8 for each unit. The balls hang at 2 in both lamps, and
  // the lift of 1 makes the difference.
  EXPECT_EQ(at(-4, 5).g - at(6, -5).g, 8) << "one stands a unit higher";

  const engine::Json children = tree.root()["children"];
  // The water comes last but one among the children.
  const engine::Json water = children[children.size() - 2];
  EXPECT_EQ(water["name"].asText(), "Water");
  EXPECT_EQ(water["at"][1].asFloat(), -0.5f) << "where its mirror lies";
}

TEST(PlaceMakerTest, FaultsAreTold) {
  Workbench bench;
  // The making must come to an end in spite of the thing that contains itself, and one fault must
  // not keep the others from being told.
  bench.make(
      R"({"ground": {"size": 16, "paint": "gras"}, "things": [{"thing": "odd"}, {"thing": "endless"}, {"thing": "hose"}]})");
  const std::string all = [&] {
    std::string text;
    for (const std::string& fault : bench.faults) text += fault + "\n";
    return text;
  }();
  // Parts of messages are looked for, so neither their order nor further faults matter here.
  for (const char* expected : {"odd: there is no thing \"bxo\"", "odd: a part has no form", "\"rde\"", "\"gras\"",
                               "endless: it is a part of itself", "hose: there is no such thing"}) {
    EXPECT_NE(all.find(expected), std::string::npos) << expected << "\n" << all;
  }
}

}  // namespace
}  // namespace content
