/*
 * Turns a model into the bytes of a binary glTF file, changing handedness, winding, texture
 * coordinates and colours on the way. ModelWriter writes the JSON from top to bottom, while
 * numeric data goes into one byte buffer, and the accessors and views that describe it are
 * collected aside. Those lists are written last, when nothing more can be added to the buffer. At
 * the end pack joins the JSON and the buffer into one file. A writer keeps its state, so it serves
 * for one model.
 */
#include "tools/modeller/model_writer.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/animation/clip.h"
#include "engine/data/json.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/render/model.h"
#include "tools/modeller/mesh_parts.h"

namespace content {
namespace {

using engine::JsonWriter;
using engine::Quat;
using engine::Vec2;
using engine::Vec3;

// The file's space is right-handed: its x runs the other way.
Vec3 turned(Vec3 v) { return {-v.x, v.y, v.z}; }
// Mirroring x leaves turns about x alone and reverses those about y and z: a quarter turn about y
// becomes one the other way.
Quat turned(const Quat& q) { return {q.w, q.x, -q.y, -q.z}; }
// Mirrors x both before and after the matrix. That negates the first row and the first column;
// their shared element would be negated twice, so the loop starts at 1 and leaves it alone.
engine::Mat4 turned(engine::Mat4 m) {
  for (int i = 1; i < 4; ++i) {
    m[i][0] = -m[i][0];
    m[0][i] = -m[0][i];
  }
  return m;
}

// Colours are linear in the file, which needs finer steps than we have.
struct LinearColor {
  std::array<std::uint16_t, 4> channels;
};
// A channel of 128 is about 0.5 as seen and about 0.22 as light, which is then spread over 0 to
// 65535. Alpha is no light, so it is scaled without the curve.
LinearColor linear(engine::Color32 color) {
  const auto part = [](float share) { return static_cast<std::uint16_t>(std::lround(share * 65535)); };
  const auto light = [part](std::uint8_t seen) { return part(std::pow(static_cast<float>(seen) / 255, 2.2f)); };
  return {{light(color.r), light(color.g), light(color.b), part(static_cast<float>(color.a) / 255)}};
}

// The codes by which glTF names the types of numbers.
enum ComponentType { kUint16 = 5123, kUint32 = 5125, kFloat = 5126 };

class ModelWriter {
 public:
  explicit ModelWriter(const engine::Model& model) : model_(model) {}

  std::string write() {
    json_.beginObject();
    json_.key("asset").beginObject().member("version", "2.0").endObject();
    json_.member("scene", 0).key("scenes").beginArray().beginObject().key("nodes").beginArray();
    // Nodes without a parent are the roots of the scene; the others are reached through their
    // parents' children.
    for (std::size_t i = 0; i < model_.nodes.size(); ++i) {
      if (model_.nodes[i].parent < 0) json_.value(static_cast<int>(i));
    }
    json_.endArray().endObject().endArray();
    writeNodes();
    writeMeshes();
    writeSkins();
    writeClips();
    // Must come after everything that calls add, since it writes the accessors, the views and the
    // final size of the buffer.
    writeBuffers();
    json_.endObject();
    return pack();
  }

 private:
  template <class List, class Write>
  void list(const char* key, const List& items, Write write) {
    // glTF allows no empty arrays here, so an empty list leaves out its key as well.
    if (items.empty()) return;
    json_.key(key).beginArray();
    for (std::size_t i = 0; i < items.size(); ++i) write(items[i], i);
    json_.endArray();
  }

  void numbers(const char* key, std::initializer_list<float> values) {
    json_.key(key).beginArray();
    for (const float value : values) json_.value(value);
    json_.endArray();
  }

  // Puts plain values into the buffer; answers their accessor.
  template <class T>
  int add(const std::vector<T>& values, const char* type, int componentType, bool withRange = false) {
    // Each call adds one view and one accessor. The view's number is taken before the view is
    // stored, so it is the current size of the list. The entry has a writer of its own, because
    // json_ may be in the middle of another object.
    std::string entry;
    JsonWriter json;
    json.beginObject().member("bufferView", static_cast<int>(views_.size()));
    json.member("componentType", componentType).member("count", static_cast<int>(values.size())).member("type", type);
    // Tells readers to take the integers as shares of 1: 65535 is read as 1.0.
    if constexpr (std::is_same_v<T, LinearColor>) json.member("normalized", true);
    // Other types are left out at compile time, since writeRange reads its values as floats.
    if constexpr (std::is_same_v<T, Vec3> || std::is_same_v<T, float>) {
      if (withRange && !values.empty()) writeRange(json, values);
    }
    accessors_.push_back(json.endObject().take());
    const std::size_t size = values.size() * sizeof(T);
    views_.emplace_back(bytes_.size(), size);
    bytes_.append(reinterpret_cast<const char*>(values.data()), size);
    // Fills up to a multiple of 4, so that the next view starts aligned: 6 bytes become 8. The
    // view's own size leaves the filling out.
    bytes_.resize((bytes_.size() + 3) / 4 * 4);
    return static_cast<int>(accessors_.size()) - 1;
  }

  template <class T>
  static void writeRange(JsonWriter& json, const std::vector<T>& values) {
    // Treats a value as a row of floats, three for a Vec3 and one for a float, and finds the edge
    // of each part by itself. The list must not be empty, as the first value is the starting
    // point.
    constexpr std::size_t kParts = sizeof(T) / sizeof(float);
    for (const bool low : {true, false}) {
      json.key(low ? "min" : "max").beginArray();
      for (std::size_t part = 0; part < kParts; ++part) {
        const auto at = [part](const T& v) { return reinterpret_cast<const float*>(&v)[part]; };
        float edge = at(values[0]);
        for (const T& value : values) edge = low ? std::min(edge, at(value)) : std::max(edge, at(value));
        json.value(edge);
      }
      json.endArray();
    }
  }

  void writeNodes() {
    list("nodes", model_.nodes, [this](const engine::ModelNode& node, std::size_t number) {
      const Vec3 at = turned(node.position);
      const Quat turn = turned(node.rotation);
      json_.beginObject().member("name", std::string_view(node.name));
      numbers("translation", {at.x, at.y, at.z});
      // glTF wants w last.
      numbers("rotation", {turn.x, turn.y, turn.z, turn.w});
      numbers("scale", {node.scale.x, node.scale.y, node.scale.z});
      if (node.mesh >= 0) json_.member("mesh", node.mesh);
      if (node.skin >= 0) json_.member("skin", node.skin);
      // The model knows the parent of a node, but glTF wants the children, so all nodes are
      // searched for those that name this one.
      std::vector<int> children;
      for (std::size_t i = 0; i < model_.nodes.size(); ++i) {
        if (model_.nodes[i].parent == static_cast<int>(number)) children.push_back(static_cast<int>(i));
      }
      list("children", children, [this](int child, std::size_t) { json_.value(child); });
      json_.endObject();
    });
  }

  void writeMeshes() {
    std::vector<std::string> materials;
    list("meshes", model_.meshes, [&](const std::shared_ptr<engine::Mesh>& mesh, std::size_t number) {
      json_.beginObject().member("name", std::string_view(mesh->name)).key("primitives").beginArray();
      for (std::size_t part = 0; part < mesh->data().subMeshes.size(); ++part) {
        // Each sub-mesh becomes a primitive with just the corners it uses, numbered from 0.
        const engine::MeshData data = partOf(mesh->data(), mesh->data().subMeshes[part]);
        std::vector<std::uint32_t> indices = data.subMeshes[0];
        // Mirroring x turns the triangles inside out; swapping two corners of each turns them
        // back: 0, 1, 2 becomes 0, 2, 1.
        for (std::size_t i = 0; i + 2 < indices.size(); i += 3) std::swap(indices[i + 1], indices[i + 2]);
        json_.beginObject().key("attributes");
        writeAttributes(data);
        json_.member("indices", add(indices, "SCALAR", kUint32));
        const auto& own = number < model_.materials.size() ? model_.materials[number] : kNoMaterials;
        if (part < own.size() && own[part]) {
          // The number the material gets in the list written below. Names aren't compared, so a
          // material used twice is listed twice.
          json_.member("material", static_cast<int>(materials.size()));
          materials.push_back(own[part]->name);
        }
        json_.endObject();
      }
      json_.endArray().endObject();
    });
    list("materials", materials, [this](const std::string& name, std::size_t) {
      json_.beginObject().member("name", std::string_view(name)).endObject();
    });
  }

  void writeAttributes(const engine::MeshData& data) {
    std::vector<Vec3> positions, normals;
    for (const Vec3 v : data.positions) positions.push_back(turned(v));
    for (const Vec3 v : data.normals) normals.push_back(turned(v));
    // glTF demands the range for positions; normals and the rest go without.
    json_.beginObject().member("POSITION", add(positions, "VEC3", kFloat, true));
    if (!normals.empty()) json_.member("NORMAL", add(normals, "VEC3", kFloat));
    for (std::size_t set = 0; set < data.uvs.size(); ++set) {
      if (data.uvs[set].empty()) continue;
      std::vector<Vec2> uv = data.uvs[set];
      // glTF counts v from the top of the image, so 0.25 becomes 0.75.
      for (Vec2& v : uv) v.y = 1 - v.y;
      json_.member("TEXCOORD_" + std::to_string(set), add(uv, "VEC2", kFloat));
    }
    if (!data.colors.empty()) {
      std::vector<LinearColor> colors;
      for (const engine::Color32 color : data.colors) colors.push_back(linear(color));
      json_.member("COLOR_0", add(colors, "VEC4", kUint16));
    }
    if (!data.weights.empty()) {
      std::vector<std::array<std::uint16_t, 4>> bones;
      std::vector<std::array<float, 4>> weights;
      for (const engine::BoneWeights& w : data.weights) {
        // In glTF these are places in the skin's list of joints, which writeSkins writes in the
        // order of the skin's bones. Changing that order would tie corners to the wrong bones.
        bones.push_back(w.bones);
        weights.push_back(w.weights);
      }
      json_.member("JOINTS_0", add(bones, "VEC4", kUint16)).member("WEIGHTS_0", add(weights, "VEC4", kFloat));
    }
    json_.endObject();
  }

  void writeSkins() {
    list("skins", model_.skins, [this](const engine::ModelSkin& skin, std::size_t number) {
      json_.beginObject().member("skeleton", skin.root);
      // The bind poses belong to meshes, but glTF keeps them with the skin. The first node that
      // has this skin and a mesh supplies them. Without such a node they are left out, which glTF
      // reads as identity matrices.
      for (const engine::ModelNode& node : model_.nodes) {
        if (node.skin != static_cast<int>(number) || node.mesh < 0) continue;
        std::vector<engine::Mat4> poses;
        for (const engine::Mat4& pose : model_.meshes[static_cast<std::size_t>(node.mesh)]->data().bindPoses) {
          poses.push_back(turned(pose));
        }
        json_.member("inverseBindMatrices", add(poses, "MAT4", kFloat));
        break;
      }
      list("joints", skin.bones, [this](int bone, std::size_t) { json_.value(bone); });
      json_.endObject();
    });
  }

  // Follows names separated by slashes down from a root, whose parent must be -1 here. For
  // "hip/leg" it looks for a root "hip", then for a child of it called "leg". Answers -1 as soon
  // as a name isn't found; among siblings of the same name the first wins.
  int nodeAt(const std::string& path) const {
    int found = -1;
    std::size_t start = 0;
    while (start <= path.size()) {
      const std::size_t end = std::min(path.find('/', start), path.size());
      const std::string name = path.substr(start, end - start);
      const auto next = std::find_if(model_.nodes.begin(), model_.nodes.end(), [&](const engine::ModelNode& node) {
        return node.parent == found && node.name == name;
      });
      if (next == model_.nodes.end()) return -1;
      found = static_cast<int>(next - model_.nodes.begin());
      start = end + 1;
    }
    return found;
  }

  template <class T, class Turn>
  void addTrack(const engine::Track<T>& track, int node, const char* path, const char* type, Turn turn) {
    if (track.empty()) return;
    const bool smooth = track.joining == engine::Joining::Smooth;
    std::vector<decltype(turn(track.values[0]))> values;
    for (std::size_t i = 0; i < track.values.size(); ++i) {
      // A cubic spline in glTF stores the incoming tangent, the value and the outgoing tangent for
      // each time, so 2 times need 6 values. A smooth track must therefore have as many tangents
      // as values.
      if (smooth) values.push_back(turn(track.inTangents[i]));
      values.push_back(turn(track.values[i]));
      if (smooth) values.push_back(turn(track.outTangents[i]));
    }
    // Written with its range, which glTF demands for the times of an animation.
    const int times = add(track.times, "SCALAR", kFloat, true);
    JsonWriter channel, sampler;
    // The channel refers to its sampler by number, so it has to be made before the sampler is
    // stored.
    channel.beginObject().member("sampler", static_cast<int>(samplers_.size())).key("target").beginObject();
    channels_.push_back(channel.member("node", node).member("path", path).endObject().endObject().take());
    sampler.beginObject().member("input", times).member("output", add(values, type, kFloat));
    // Without this member glTF joins values by straight lines, so nothing is written for that
    // case.
    if (smooth) sampler.member("interpolation", "CUBICSPLINE");
    if (track.joining == engine::Joining::Step) sampler.member("interpolation", "STEP");
    samplers_.push_back(sampler.endObject().take());
  }

  void writeClips() {
    list("animations", model_.clips, [this](const std::shared_ptr<const engine::Clip>& clip, std::size_t) {
      // Samplers are numbered within one animation, so both lists start afresh for each clip.
      channels_.clear();
      samplers_.clear();
      for (const engine::BoneTracks& bone : clip->bones) {
        const int node = nodeAt(bone.bone);
        // Tracks of a bone that the model lacks are left out.
        if (node < 0) continue;
        addTrack(bone.position, node, "translation", "VEC3", [](Vec3 v) { return turned(v); });
        addTrack(bone.rotation, node, "rotation", "VEC4", [](const Quat& q) {
          const Quat t = turned(q);
          // Puts the parts in glTF's order, whatever their order in memory.
          return engine::Vec4(t.x, t.y, t.z, t.w);
        });
        addTrack(bone.scale, node, "scale", "VEC3", [](Vec3 v) { return v; });
      }
      const auto raw = [this](const std::string& text, std::size_t) { json_.raw(text); };
      json_.beginObject().member("name", std::string_view(clip->name));
      list("channels", channels_, raw);
      list("samplers", samplers_, raw);
      // glTF leaves "extras" to the application. Wrapping and events go there, as the format has
      // no members for them.
      json_.key("extras").beginObject().member("loop", clip->wrap == engine::WrapMode::Loop);
      json_.member("stays", clip->wrap == engine::WrapMode::ClampForever);
      list("events", clip->events, [this](const engine::ClipEvent& event, std::size_t) {
        json_.beginObject().member("time", event.time).member("function", std::string_view(event.function));
        json_.member("text", std::string_view(event.text)).member("number", event.number);
        json_.member("value", event.value).endObject();
      });
      json_.endObject().endObject();
    });
  }

  void writeBuffers() {
    list("accessors", accessors_, [this](const std::string& text, std::size_t) { json_.raw(text); });
    list("bufferViews", views_, [this](const auto& view, std::size_t) {
      json_.beginObject().member("buffer", 0).member("byteOffset", static_cast<std::int64_t>(view.first));
      json_.member("byteLength", static_cast<std::int64_t>(view.second)).endObject();
    });
    json_.key("buffers").beginArray().beginObject();
    // Names no address, which in a binary file means the chunk behind the JSON. The size includes
    // the filling after the last view.
    json_.member("byteLength", static_cast<std::int64_t>(bytes_.size())).endObject().endArray();
  }

  std::string pack() {
    std::string text = json_.take();
    // Chunks must be multiples of 4 bytes long. The text is filled with spaces, which JSON
    // ignores; the buffer was already filled by add.
    text.resize((text.size() + 3) / 4 * 4, ' ');
    std::string file = "glTF";
    const auto number = [&file](std::size_t value) {
      const auto word = static_cast<std::uint32_t>(value);
      // Copies the word as it lies in memory. glTF wants the lowest byte first, so this relies on
      // a little-endian machine.
      file.append(reinterpret_cast<const char*>(&word), sizeof word);
    };
    constexpr std::size_t kVersion = 2, kHeader = 12, kChunkHeader = 8;
    number(kVersion);
    // The whole length with all headers: 1000 bytes of text and 240 of data make 12 + 8 + 1000 + 8
    // + 240 = 1268.
    number(kHeader + kChunkHeader + text.size() + kChunkHeader + bytes_.size());
    number(text.size());
    file += "JSON" + text;
    number(bytes_.size());
    // The explicit length keeps the zero byte, which belongs to the chunk's name.
    file.append("BIN\0", 4).append(bytes_);
    return file;
  }

  // A lasting object, so that writeMeshes can hold a reference to either list without a copy.
  static inline const std::vector<std::shared_ptr<engine::Material>> kNoMaterials;

  // Not owned; the model must outlive the writer.
  const engine::Model& model_;
  JsonWriter json_;
  std::string bytes_;
  std::vector<std::pair<std::size_t, std::size_t>> views_;  // offset and size
  std::vector<std::string> accessors_, channels_, samplers_;
};

}  // namespace

std::string writeModel(const engine::Model& model) { return ModelWriter(model).write(); }

}  // namespace content
