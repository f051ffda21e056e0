/*
 * Turns an opened glTF file into a draft of a model: nodes, paints, pictures, meshes, skins and
 * clips. Each step goes from the file's JSON through GltfFile's number lists into the engine's own
 * types, and on the way mirrors x, since the file's space has the other handedness. The nodes come
 * first because they fill places_, the table from the file's node numbers to the model's, which
 * skins and clips look up. Faults collect in the file and don't stop the other steps, so a draft
 * can be partly filled and still carry a fault.
 */
#include "engine/render/gltf_reader.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/clip.h"
#include "engine/graphics/image.h"
#include "engine/graphics/mesh.h"

namespace engine {
namespace {

// The file's space is right-handed: its x runs the other way.
Vec3 turned(Vec3 v) { return {-v.x, v.y, v.z}; }
// Mirroring x keeps a turn about x and reverses those about y and z: 90 degrees about y become
// -90.
Quat turned(const Quat& q) { return {q.w, q.x, -q.y, -q.z}; }

// The same as mirroring x before and after the matrix. Row 0 and column 0 change sign, among them
// the x of the position in m[3][0]; m[0][0] is in both, would change twice and so stays.
Mat4 turned(Mat4 m) {
  for (int i = 1; i < 4; ++i) {
    m[i][0] = -m[i][0];
    m[0][i] = -m[0][i];
  }
  return m;
}

// Colours are linear in the file; we mix them as they are seen.
float seen(float linear) { return std::pow(std::max(linear, 0.0f), 1 / 2.2f); }

// Alpha is a share and no brightness, so it isn't bent like the others: 0.5 gives about 0.73 as a
// colour but stays 0.5 as alpha.
Color colorFrom(const float* c, bool withAlpha) { return {seen(c[0]), seen(c[1]), seen(c[2]), withAlpha ? c[3] : 1}; }

// The file lists x, y, z, w, while the constructor takes w first.
Quat quatFrom(const float* v) { return {v[3], v[0], v[1], v[2]}; }

// Both sides go column by column: number 13 lands in m[3][1], the y of the position.
Mat4 matrixFrom(const float* v) {
  Mat4 m;
  for (int i = 0; i < 16; ++i) m[i / 4][i % 4] = v[i];
  return m;
}

// Of another part of the file; -1 where none is named.
int numberIn(Json json) { return json.isNumber() ? json.asInt() : -1; }

std::vector<float> listOf(Json json) {
  std::vector<float> list;
  for (std::size_t i = 0; i < json.size(); ++i) list.push_back(json[i].asFloat());
  return list;
}

// The lengths of the first three columns are the scale. They are divided out before quat_cast,
// which needs a pure rotation; the tiny lower limit keeps a scale of 0 from dividing by zero.
void placeByMatrix(ModelNode& node, const Mat4& m) {
  node.position = Vec3(m[3]);
  node.scale = {glm::length(Vec3(m[0])), glm::length(Vec3(m[1])), glm::length(Vec3(m[2]))};
  glm::mat3 turn(m);
  for (int i = 0; i < 3; ++i) turn[i] /= std::max(node.scale[i], 1e-9f);
  node.rotation = glm::quat_cast(turn);
}

}  // namespace

ModelDraft readModelDraft(std::string_view bytes, const ModelFiles& files) {
  GltfFile file;
  ModelDraft draft;
  if (file.open(bytes, files)) GltfReader(file, draft).read();
  draft.fault = file.fault();
  return draft;
}

// Pictures need the paints that name them, and skins write bind poses into the meshes, so the
// bounds are worked out only when all of that is done.
void GltfReader::read() {
  readNodes();
  readMaterials();
  readPictures();
  readMeshes();
  readSkins();
  readClips();
  // Counted here, because this may be a worker.
  for (const std::shared_ptr<Mesh>& mesh : model_.meshes) {
    mesh->bounds();
    mesh->boneBounds();
  }
}

void GltfReader::readNodes() {
  const Json json = file_.json();
  // -1 marks a node not yet reached; those outside the chosen scene keep it to the end.
  places_.assign(json["nodes"].size(), -1);
  const Json roots = json["scenes"][json["scene"].asInt()]["nodes"];
  for (std::size_t i = 0; i < roots.size(); ++i) addNode(roots[i].asInt(), -1);
}

// Adds a node and then its children, so a parent always stands before them in the list. A number
// that is out of range, was already added or lies too deep is left out with all below it, while
// its siblings go on.
void GltfReader::addNode(int number, int parent) {
  constexpr std::size_t kDeepest = 200;
  std::size_t depth = 0;
  for (int above = parent; above >= 0; above = model_.nodes[static_cast<std::size_t>(above)].parent) ++depth;
  if (number < 0 || static_cast<std::size_t>(number) >= places_.size() ||
      places_[static_cast<std::size_t>(number)] >= 0 || depth > kDeepest) {
    return file_.fail("nodes that don't form a tree");
  }
  const int place = static_cast<int>(model_.nodes.size());
  // Noted before the children are visited, so that a node naming itself or one above it as a child
  // is refused instead of recursing without end.
  places_[static_cast<std::size_t>(number)] = place;
  const Json json = file_.json()["nodes"][number];
  ModelNode node;
  node.name = json["name"].isText() ? std::string(json["name"].asText()) : "node" + std::to_string(number);
  node.parent = parent;
  const std::vector<float> matrix = listOf(json["matrix"]), position = listOf(json["translation"]),
                           rotation = listOf(json["rotation"]), scale = listOf(json["scale"]);
  // Separate values come after the matrix and replace its parts where the file has both.
  if (matrix.size() == 16) placeByMatrix(node, turned(matrixFrom(matrix.data())));
  if (position.size() == 3) node.position = turned(Vec3(position[0], position[1], position[2]));
  if (rotation.size() == 4) node.rotation = turned(quatFrom(rotation.data()));
  if (scale.size() == 3) node.scale = {scale[0], scale[1], scale[2]};
  node.mesh = numberIn(json["mesh"]);
  node.skin = numberIn(json["skin"]);
  // The node must be in the list before its children, whose depth is counted by climbing through
  // it.
  model_.nodes.push_back(std::move(node));
  const Json children = json["children"];
  for (std::size_t i = 0; i < children.size(); ++i) addNode(children[i].asInt(), place);
}

void GltfReader::readMaterials() {
  const Json list = file_.json()["materials"];
  for (std::size_t i = 0; i < list.size(); ++i) {
    const Json json = list[i], look = json["pbrMetallicRoughness"];
    // One paint for each material, in the file's order, because the meshes' parts refer to them by
    // number.
    ModelPaint& paint = draft_.paints.emplace_back();
    paint.name = json["name"].asText();
    paint.shader = json["alphaMode"].asText() == "BLEND" ? "ToonTransparent" : "Toon";
    // The drawing program of an artist can't know our shaders, but it keeps its "extras".
    paint.ownShader = json["extras"]["shader"].asText();
    const std::vector<float> color = listOf(look["baseColorFactor"]);
    if (color.size() == 4) paint.color = colorFrom(color.data(), true);
    paint.twoSided = json["doubleSided"].asBool();
    const Json texture = look["baseColorTexture"];
    // The way to a picture has two steps: the material names a texture, and the texture names the
    // image.
    if (texture.exists()) paint.picture = file_.json()["textures"][texture["index"].asInt()]["source"].asInt();
  }
}

void GltfReader::readPictures() {
  const Json list = file_.json()["images"];
  draft_.pictures.resize(list.size());
  // Goes by the paints and not by the images, so a picture that no paint uses stays empty. One
  // shared by several paints is decoded once, since the later ones find it filled.
  for (const ModelPaint& paint : draft_.paints) {
    const auto number = static_cast<std::size_t>(paint.picture);
    if (paint.picture < 0) continue;
    if (number >= draft_.pictures.size()) return file_.fail("a picture that isn't there");
    if (!draft_.pictures[number].empty()) continue;
    const Json image = list[number];
    const bool outside = image["uri"].isText();
    // Holds the outside file's bytes while decodeImage() reads them through a view.
    const std::string file = outside ? file_.external(image["uri"].asText()) : std::string();
    DecodedImage decoded = decodeImage(outside ? std::string_view(file) : file_.view(numberIn(image["bufferView"])));
    // The first bad picture ends the step; those not decoded by then stay empty.
    if (!decoded) return file_.fail("a picture: " + decoded.error);
    draft_.pictures[number] = std::move(decoded.image);
  }
}

void GltfReader::readMeshes() {
  const Json list = file_.json()["meshes"];
  for (std::size_t i = 0; i < list.size(); ++i) {
    MeshData data;
    std::vector<int>& paints = draft_.meshPaints.emplace_back();
    const Json primitives = list[i]["primitives"];
    for (std::size_t k = 0; k < primitives.size(); ++k) {
      const Json primitive = primitives[k];
      constexpr int kTriangles = 4;
      // Points and lines are skipped before both addPrimitive() and the paint, so that sub-meshes
      // and paints stay in step. A part that names no mode consists of triangles.
      if (primitive["mode"].isNumber() && primitive["mode"].asInt() != kTriangles) continue;
      addPrimitive(primitive, data);
      paints.push_back(numberIn(primitive["material"]));
    }
    // Only where no part brought normals: as soon as one does, addPrimitive() has filled the
    // others with kUp.
    if (data.normals.empty() && data.fault().empty()) data.recalculateNormals();
    const std::string fault = data.fault();
    if (!fault.empty()) {
      file_.fail(fault);
      // A faulty mesh is emptied but still added, because nodes refer to meshes by their number in
      // the file.
      data.clear();
    }
    auto mesh = std::make_shared<Mesh>(std::move(data));
    mesh->name = list[i]["name"].asText();
    model_.meshes.push_back(std::move(mesh));
  }
}

// Parts that lack a list which others have are filled up, so that all lists stay as long as the positions.
void GltfReader::addPrimitive(Json primitive, MeshData& data) {
  const Json inputs = primitive["attributes"];
  // The parts of a mesh share one set of lists, and this is where the new part begins in them.
  const std::size_t first = data.positions.size();
  for (const Vec3 position : file_.vectors(inputs["POSITION"])) data.positions.push_back(turned(position));
  const std::size_t count = data.positions.size();

  if (inputs["NORMAL"].exists() || !data.normals.empty()) {
    // If an earlier part left 4 positions without normals and this one brings 3 with them, 4 times
    // kUp go in first, then the 3. The resize to 7 below evens out a list that came too short or
    // too long. The other lists work the same way.
    data.normals.resize(first, kUp);
    for (const Vec3 normal : file_.vectors(inputs["NORMAL"])) data.normals.push_back(turned(normal));
    data.normals.resize(count, kUp);
  }
  for (std::size_t set = 0; set < data.uvs.size(); ++set) {
    const Json input = inputs["TEXCOORD_" + std::to_string(set)];
    if (!input.exists() && data.uvs[set].empty()) continue;
    data.uvs[set].resize(first, Vec2(0));
    const std::vector<float> uv = file_.floats(input, 2);
    // The file counts v from the picture's upper edge, we from the lower one: 0.25 becomes 0.75.
    for (std::size_t i = 0; i + 1 < uv.size(); i += 2) data.uvs[set].emplace_back(uv[i], 1 - uv[i + 1]);
    data.uvs[set].resize(count, Vec2(0));
  }
  if (inputs["COLOR_0"].exists() || !data.colors.empty()) {
    data.colors.resize(first);
    // Decides how many numbers a colour takes; with the wrong step, each colour after the first
    // would be read from the wrong place.
    const bool alpha = file_.json()["accessors"][inputs["COLOR_0"].asInt()]["type"].asText() == "VEC4";
    const std::vector<float> colors = file_.floats(inputs["COLOR_0"], alpha ? 4 : 3);
    for (std::size_t i = 0; i + 2 < colors.size(); i += alpha ? 4 : 3) {
      data.colors.push_back(toColor32(colorFrom(&colors[i], alpha)));
    }
    data.colors.resize(count);
  }
  if (inputs["JOINTS_0"].exists() || !data.weights.empty()) {
    data.weights.resize(first);
    const std::vector<std::uint32_t> bones = file_.integers(inputs["JOINTS_0"], 4);
    const std::vector<float> weights = file_.floats(inputs["WEIGHTS_0"], 4);
    for (std::size_t i = 0; i + 3 < std::min(bones.size(), weights.size()); i += 4) {
      BoneWeights& to = data.weights.emplace_back();
      for (std::size_t k = 0; k < 4; ++k) {
        to.bones[k] = static_cast<std::uint16_t>(bones[i + k]);
        to.weights[k] = weights[i + k];
      }
    }
    data.weights.resize(count);
  }

  std::vector<std::uint32_t>& indices = data.subMeshes.emplace_back();
  if (primitive["indices"].exists()) {
    indices = file_.integers(primitive["indices"], 1);
  } else {
    for (std::size_t i = first; i < count; ++i) indices.push_back(static_cast<std::uint32_t>(i - first));
  }
  // The file counts each part's corners from 0, but they now lie behind those of earlier parts:
  // with first = 4, the corners 0, 1, 2 become 4, 5, 6.
  for (std::uint32_t& index : indices) index += static_cast<std::uint32_t>(first);
  // In the turned space the corners run the other way round.
  for (std::size_t i = 0; i + 2 < indices.size(); i += 3) std::swap(indices[i + 1], indices[i + 2]);
}

void GltfReader::readSkins() {
  const auto placeOf = [this](Json node) {
    const std::size_t number = static_cast<std::size_t>(node.asInt());
    // A negative number turns into a huge one by the cast and fails the comparison, so it gives -1
    // like a node outside the tree.
    return node.isNumber() && number < places_.size() ? places_[number] : -1;
  };
  const Json list = file_.json()["skins"];
  for (std::size_t i = 0; i < list.size(); ++i) {
    ModelSkin& skin = model_.skins.emplace_back();
    const Json joints = list[i]["joints"];
    for (std::size_t k = 0; k < joints.size(); ++k) skin.bones.push_back(placeOf(joints[k]));
    skin.root = placeOf(list[i]["skeleton"]);
    // Without a usable "skeleton", the first joint serves as the root.
    if (skin.root < 0 && !skin.bones.empty()) skin.root = skin.bones[0];

    const std::vector<float> poses = file_.floats(list[i]["inverseBindMatrices"], 16);
    for (const ModelNode& node : model_.nodes) {
      const auto mesh = static_cast<std::size_t>(node.mesh);
      // The file keeps bind poses with the skin, we keep them with the mesh, so they go to the
      // mesh of each node that uses this skin.
      if (node.skin != static_cast<int>(i) || node.mesh < 0 || mesh >= model_.meshes.size()) continue;
      std::vector<Mat4>& bindPoses = model_.meshes[mesh]->edit().bindPoses;
      // Every bone gets a pose, also where the file has too few or none: the rest keep the
      // identity.
      bindPoses.assign(skin.bones.size(), Mat4(1));
      for (std::size_t k = 0; k < bindPoses.size() && (k + 1) * 16 <= poses.size(); ++k) {
        bindPoses[k] = turned(matrixFrom(&poses[k * 16]));
      }
    }
  }
}

// Joins the names from the root down, as in "Body/Arm/Hand". It ends because a parent always has a
// lower place than its child.
std::string GltfReader::pathOf(int node) const {
  const ModelNode& own = model_.nodes[static_cast<std::size_t>(node)];
  return own.parent < 0 ? own.name : pathOf(own.parent) + "/" + own.name;
}

void GltfReader::readClips() {
  const Json list = file_.json()["animations"];
  for (std::size_t i = 0; i < list.size(); ++i) {
    auto clip = std::make_shared<Clip>();
    clip->name = list[i]["name"].asText();
    std::vector<int> moved;  // the node of each of the clip's bones
    const Json channels = list[i]["channels"];
    for (std::size_t k = 0; k < channels.size(); ++k) {
      const Json target = channels[k]["target"];
      const std::size_t number = static_cast<std::size_t>(target["node"].asInt());
      if (!target["node"].isNumber() || number >= places_.size() || places_[number] < 0) continue;
      // The file has a channel each for position, rotation and scale. Those of one node are
      // gathered in one entry, and moved runs parallel to clip->bones to find it again.
      const auto known = std::find(moved.begin(), moved.end(), places_[number]);
      const auto bone = static_cast<std::size_t>(known - moved.begin());
      if (known == moved.end()) {
        moved.push_back(places_[number]);
        clip->bones.emplace_back().bone = pathOf(places_[number]);
      }
      readTrack(list[i]["samplers"][channels[k]["sampler"].asInt()], target["path"].asText(), clip->bones[bone]);
    }
    const Json extras = list[i]["extras"];
    if (extras["stays"].asBool()) clip->wrap = WrapMode::ClampForever;
    // Comes second, so "loop" wins where both are set.
    if (extras["loop"].asBool()) clip->wrap = WrapMode::Loop;
    const Json events = extras["events"];
    for (std::size_t k = 0; k < events.size(); ++k) {
      const Json event = events[k];
      clip->events.push_back({event["time"].asFloat(), std::string(event["function"].asText()),
                              std::string(event["text"].asText()), event["number"].asInt(), event["value"].asFloat()});
    }
    finishClip(*clip);
    model_.clips.push_back(std::move(clip));
  }
}

void GltfReader::readTrack(Json sampler, std::string_view path, BoneTracks& tracks) {
  const std::string_view joining = sampler["interpolation"].asText();
  // Works for all three tracks; convert gets a pointer to as many numbers as one value has and
  // brings them into our space.
  const auto fill = [&](auto& track, int components, auto convert) {
    track.times = file_.floats(sampler["input"], 1);
    track.joining = joining == "STEP" ? Joining::Step : joining == "CUBICSPLINE" ? Joining::Smooth : Joining::Linear;
    const std::vector<float> numbers = file_.floats(sampler["output"], components);
    const auto size = static_cast<std::size_t>(components);
    std::size_t place = 0;
    const auto next = [&](auto& list) {
      // Reads only where a whole value is left, so a short output list is never overrun.
      if (place + size <= numbers.size()) list.push_back(convert(&numbers[place]));
      place += size;
    };
    // A smooth key holds three values: the tangent in, the value and the tangent out. For
    // positions that makes 9 numbers a key, so the second key's own value begins at 9 + 3 = 12.
    // The other forms hold just the value, and there it begins at 3.
    for (std::size_t i = 0; i < track.times.size(); ++i) {
      if (track.joining == Joining::Smooth) next(track.inTangents);
      next(track.values);
      if (track.joining == Joining::Smooth) next(track.outTangents);
    }
  };
  if (path == "translation") fill(tracks.position, 3, [](const float* v) { return turned(Vec3(v[0], v[1], v[2])); });
  if (path == "rotation") fill(tracks.rotation, 4, [](const float* v) { return turned(quatFrom(v)); });
  if (path == "scale") fill(tracks.scale, 3, [](const float* v) { return Vec3(v[0], v[1], v[2]); });
}

}  // namespace engine
