/*
 * Checks how glTF models are read from memory. sample() builds a small but complete file as text,
 * with its binary data inside as base64. One test follows it through readModel() and buildModel()
 * to a clone in a world, and compares mesh, material, clip and pose with values worked out by
 * hand. The other damages the same text, by chosen replacements and by random characters, and
 * expects a fitting reason for each chosen fault and no crash from the random ones.
 */
#include "engine/render/model.h"

#include <gtest/gtest.h>

#include <cstring>

#include "engine/animation/clip.h"
#include "engine/core/random.h"
#include "engine/core/text.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// The values go in as raw memory, in the byte order of the machine. glTF data is little-endian, so
// the sample is right only on such a machine. Callers name T because it decides how many bytes
// each number takes.
template <class T>
void append(std::string& bytes, std::initializer_list<T> values) {
  for (const T value : values) bytes.append(reinterpret_cast<const char*>(&value), sizeof(T));
}

// One triangle on a bone, and a clip that moves the bone.
std::string sample() {
  std::string data;
  append<float>(data, {0, 0, 0, 1, 0, 0, 0, 1, 0});                  // 0: positions
  // Three indices take 6 bytes. The fourth value is padding that moves the next block from 42 to
  // 44, a multiple of four.
  append<std::uint16_t>(data, {0, 1, 2, 0});                         // 36: indices
  append<std::uint8_t>(data, {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0});  // 44: bones
  append<float>(data, {1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0});         // 56: weights
  append<float>(data, {0, 0.5f});                                    // 104: times
  append<float>(data, {0, 0, 0, 3, 1, 0});                           // 112: places
  // The offsets noted at the appends above come back here as byteOffset, all inside one view of
  // 136 bytes. A block that changes its size shifts the later offsets and both byteLength values.
  return R"json({"asset": {"version": "2.0"}, "scene": 0, "scenes": [{"nodes": [0]}],
    "nodes": [{"name": "hero", "children": [1, 2]}, {"name": "root", "translation": [2, 0, 0]}, {"name": "Body", "mesh": 0, "skin": 0}],
    "meshes": [{"name": "Body", "primitives": [{"attributes": {"POSITION": 0, "JOINTS_0": 2, "WEIGHTS_0": 3}, "indices": 1, "material": 0}]}],
    "materials": [{"name": "Cloth", "pbrMetallicRoughness": {"baseColorFactor": [1, 0, 0, 1]}, "doubleSided": true}],
    "skins": [{"joints": [1]}],
    "animations": [{"name": "jump", "channels": [{"sampler": 0, "target": {"node": 1, "path": "translation"}}],
      "samplers": [{"input": 4, "output": 5}], "extras": {"stays": true, "events": [{"time": 0.25, "function": "OnJump", "number": 3}]}}],
    "accessors": [{"bufferView": 0, "componentType": 5126, "count": 3, "type": "VEC3"},
      {"bufferView": 0, "byteOffset": 36, "componentType": 5123, "count": 3, "type": "SCALAR"},
      {"bufferView": 0, "byteOffset": 44, "componentType": 5121, "count": 3, "type": "VEC4"},
      {"bufferView": 0, "byteOffset": 56, "componentType": 5126, "count": 3, "type": "VEC4"},
      {"bufferView": 0, "byteOffset": 104, "componentType": 5126, "count": 2, "type": "SCALAR"},
      {"bufferView": 0, "byteOffset": 112, "componentType": 5126, "count": 2, "type": "VEC3"}],
    "bufferViews": [{"buffer": 0, "byteLength": 136}],
    "buffers": [{"byteLength": 136, "uri": "data:;base64,)json" +
         base64Encode(data) + "\"}]}";
}

TEST(Model, BecomesATreeInOurSpace) {
  Model model;
  ASSERT_EQ(readModel(sample(), {}, model), "");
  const MeshData& mesh = model.meshes.at(0)->data();
  // The file has (1, 0, 0) here: x changes its sign on the way into the engine.
  EXPECT_EQ(mesh.positions[1], Vec3(-1, 0, 0));
  // The sample brings no normals, so this one comes from the triangle. Mirroring x alone would
  // make it point backwards, hence the order of the corners has to turn as well.
  EXPECT_EQ(mesh.normals[0], Vec3(0, 0, 1)) << "the side that was seen still is";
  EXPECT_EQ(model.materials[0][0]->getColor("_Color"), (Color{1, 0, 0, 1}));

  const Clip& clip = *model.clips.at(0);
  EXPECT_EQ(clip.length, 0.5f);
  EXPECT_EQ(clip.bones.at(0).bone, "hero/root");
  EXPECT_EQ(clip.bones[0].position.sample(0.5f), Vec3(-3, 1, 0));
  EXPECT_EQ(clip.events.at(0).function, "OnJump");
  // This comes from "stays" in the extras of the animation.
  EXPECT_EQ(clip.wrap, WrapMode::ClampForever);

  World world(Clock::Source::Manual);
  SceneObject* object = world.clone(*buildModel(world, model, "Hero"));
  const auto* renderer = object->find<SkinnedMeshRenderer>("hero/Body");
  ASSERT_TRUE(renderer);
  EXPECT_EQ(renderer->bones().at(0), object->find("hero/root")) << "the clone's own bone";
  // The vertex at -1 and the bone's mirrored translation of -2 make -3. The skin has no inverse
  // bind matrices, so the whole offset of the bone moves the vertex.
  EXPECT_EQ(renderer->bake().positions[1], Vec3(-3, 0, 0));
}

TEST(Model, RefusesBrokenFiles) {
  struct Case {
    const char* from;
    const char* to;
    const char* fault;
  };
  // With offset 56 the indices are read from the weights: the bytes of 1.0f give 0 and 16256 as
  // 16-bit numbers, far beyond three vertices. With "children": [0] the first node is its own
  // child.
  for (const Case& c :
       {Case{"\"count\": 3, \"type\": \"SCALAR\"", "\"count\": 99999999, \"type\": \"SCALAR\"", "beyond its data"},
        Case{"\"byteLength\": 136}]", "\"byteLength\": 999}]", "beyond its buffer"},
        Case{"\"children\": [1, 2]", "\"children\": [0]", "form a tree"},
        Case{"\"byteOffset\": 36", "\"byteOffset\": 56", "beyond the vertices"},
        Case{"data:;base64,", "hero.bin?", "missing file"}, Case{"{\"asset\"", "{asset", ""}}) {
    Model model;
    const std::string fault = readModel(replaceAll(sample(), c.from, c.to), {}, model);
    EXPECT_FALSE(fault.empty()) << c.to;
    EXPECT_NE(fault.find(c.fault), std::string::npos) << fault;
  }
  // What lies behind the text is the first buffer; a long list of others mustn't copy it.
  const std::string text = R"json({"meshes": [{"primitives": [{"attributes": {"POSITION": 0}}]}],
    "accessors": [{"bufferView": 0, "componentType": 5126, "count": 1}],
    "bufferViews": [{"buffer": 1, "byteLength": 12}], "buffers": [{}, {}]})json";
  // A binary glTF: version, total length, then length and type of the text chunk. The binary chunk
  // after it holds 12 bytes, just what the view wants. The view names buffer 1, though, which has
  // no data, so the fault appears only if the chunk isn't given to that buffer, too.
  std::string file = "glTF";
  append<std::uint32_t>(file, {2, 0, static_cast<std::uint32_t>(text.size()), 0x4E4F534A});
  file += text;
  append<std::uint32_t>(file, {12, 0x004E4942, 0, 0, 0});
  Model other;
  EXPECT_EQ(readModel(file, {}, other), "a buffer view beyond its buffer");
  // Whatever the damage is, it ends in a model or a reason.
  Random random(3);
  const std::string whole = sample();
  for (int i = 0; i < 3000; ++i) {
    std::string text = whole;
    // Both draws pass a count as their upper end and rely on range() leaving it out: the list
    // below has 17 characters, at 0 to 16.
    const auto place = static_cast<std::size_t>(random.range(0, static_cast<int>(text.size())));
    text[place] = "0123456789-[]{},\""[random.range(0, 17)];
    Model model;
    readModel(text, {}, model);
  }
}

}  // namespace
}  // namespace engine
