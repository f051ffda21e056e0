/*
 * Writes the template of a place as JSON: what belongs to the whole place first, then its
 * children, which are solids, still squares, own objects, water and the footsteps picture.
 * TreeWriter reads PlaceParts and changes nothing in it. Its helpers write into the object or list
 * that is open when they are called, so the order of calls is the order in the file. Meshes are
 * told by file and name, and those names have to be the keys of the maps in PlaceParts.
 */
#include "tools/place_maker/place_tree.h"

#include <array>

#include "engine/data/json.h"

namespace content {
namespace {

using engine::JsonWriter;
using engine::Vec3;

constexpr int kWaterLayer = 4;
constexpr float kDetailsSeen = 28;  // from how far

struct SolidKind {
  const char* name;
  int layer;
};
// Indexed by Solid, so the order has to be that of the enum. The names serve both as names of
// children and, through solidName(), as names of meshes.
constexpr std::array<SolidKind, kSolidKinds> kKinds{{{"", 0}, {"Ground", 13}, {"Walls", 14}, {"Props", 15}}};

class TreeWriter {
 public:
  explicit TreeWriter(const PlaceParts& parts) : parts_(parts) {}

  std::string write() {
    json_.beginObject();
    if (!parts_.isScenery) {
      json_.key("NavSurface").beginObject().member("mesh", std::string_view(parts_.path)).endObject();
    }
    if (parts_.lamps.reach > 0) writeLamplight();
    json_.key("children").beginArray();
    writeSolids({});
    writeStill();
    for (const PlaceParts::Own& own : parts_.own) writeOwn(own);
    if (parts_.meshes.contains("Water")) writeWater();
    if (parts_.hasGround) writeFootsteps();
    json_.endArray().endObject();
    return json_.take();
  }

 private:
  // Leaves the object open: the caller has to end it.
  void begin(const std::string& name) { json_.beginObject().member("name", std::string_view(name)); }

  void vector(const char* key, Vec3 value) {
    json_.key(key).beginArray().value(value.x).value(value.y).value(value.z).endArray();
  }

  // With seenFrom at 0 neither distance nor shadow is mentioned. Above 0 both are: the mesh is
  // left out beyond that distance and casts no shadow.
  void renderer(const std::string& mesh, const std::string& material, float seenFrom = 0) {
    json_.key("MeshRenderer").beginObject().member("mesh", std::string_view(parts_.path + ".glb#" + mesh));
    json_.key("materials").beginArray().value(std::string_view("places/materials/" + material)).endArray();
    if (seenFrom > 0) json_.member("farthest", seenFrom).member("castsShadow", false);
    json_.endObject();
  }

  void collider(const std::string& mesh) {
    json_.key("MeshCollider").beginObject();
    json_.member("mesh", std::string_view(parts_.path + ".solid.glb#" + mesh)).endObject();
  }

  // Needs an open list of children. An empty name writes the place's own solids. The first kind is
  // skipped, and so is each kind without a mesh.
  void writeSolids(const std::string& thing) {
    for (std::size_t kind = 1; kind < kSolidKinds; ++kind) {
      const std::string mesh = solidName(thing, static_cast<Solid>(kind));
      if (!parts_.solids.contains(mesh)) continue;
      begin(kKinds[kind].name);
      json_.member("layer", kKinds[kind].layer);
      collider(mesh);
      json_.endObject();
    }
  }

  void writeStill() {
    begin("Still");
    json_.key("children").beginArray();
    for (const auto& [name, mesh] : parts_.meshes) {
      // "Details 3" gives "Details". Without a space find() returns npos and substr() the whole
      // name, which is how the other meshes are told apart.
      const std::string kind = name.substr(0, name.find(' '));
      if (kind == name) continue;  // an own object's or the water
      const bool details = kind == "Details";
      begin(name);
      renderer(name, "matter", details ? kDetailsSeen : 0);
      json_.endObject();
    }
    json_.endArray().endObject();
  }

  void writeOwn(const PlaceParts::Own& own) {
    const std::string& name = own.placed->name;
    begin(name);
    // The position comes from the matrix, since placed->at knows no height.
    vector("at", own.at);
    vector("turn", {0, own.placed->turn, 0});
    vector("size", own.placed->size);
    // The object is written even if nothing is drawn under its name, as it may have solids, and a
    // scene may refer to it.
    if (parts_.meshes.contains(name)) renderer(name, "matter");
    json_.key("children").beginArray();
    writeSolids(name);
    json_.endArray().endObject();
  }

  void writeLamplight() {
    json_.key("Lamplight").beginObject().member("picture", std::string_view(parts_.path + ".lamplight.png"));
    json_.key("middle").beginArray().value(parts_.lamps.middle.x).value(parts_.lamps.middle.y).endArray();
    json_.member("reach", parts_.lamps.reach).endObject();
  }

  void writeWater() {
    begin("Water");
    vector("at", {0, parts_.waterLevel, 0});
    json_.member("layer", kWaterLayer);
    renderer("Water", "water");
    // Scenery has had its solids cleared, so there would be no such mesh to name.
    if (!parts_.isScenery) collider("Water");
    json_.endObject();
  }

  // A flat picture over the ground that is read, never drawn.
  void writeFootsteps() {
    begin("Footsteps");
    vector("turn", {90, 0, 0});
    // Twice the reach, because the picture covers the ground from -reach to reach: a reach of 32
    // needs a quad 64 wide. The size is given in the quad's own x and y, which the turn lays flat.
    vector("size", {parts_.reach * 2, parts_.reach * 2, 1});
    json_.key("MeshRenderer").beginObject().member("enabled", false);
    json_.key("mesh").beginObject().member("shape", "quad").endObject();
    json_.key("materials").beginArray().beginObject().member("shader", "Unlit");
    json_.member("_MainTex", std::string_view(parts_.path + ".footsteps.png")).endObject().endArray();
    json_.endObject().endObject();
  }

  const PlaceParts& parts_;
  JsonWriter json_;
};

}  // namespace

// The one place where these names are made: makePlace() stores solids under them and writeSolids()
// looks them up. The place's own walls are "Walls", those of an object named "Gate" are "Gate
// Walls".
std::string solidName(const std::string& thing, Solid kind) {
  const char* name = kKinds[static_cast<std::size_t>(kind)].name;
  return thing.empty() ? name : thing + " " + name;
}

std::string writePlaceTree(const PlaceParts& parts) { return TreeWriter(parts).write(); }

}  // namespace content
