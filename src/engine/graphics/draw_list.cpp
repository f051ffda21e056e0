/*
 * Gathers what one camera shall draw and turns it into few OpenGL calls. The add methods only
 * store items, bone rows and streamed triangles. Drawing then sorts the items by a 64-bit key,
 * groups neighbours that can share a call, uploads their matrices to the shared DrawDevice and
 * draws each group once per shader pass. From sorting on, items are found by index through the
 * sorted order, so the list must not change until the drawing is done. Solid items stay listed
 * afterwards, so clear has to come before the next filling.
 */
#include "engine/graphics/draw_list.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <vector>

#include "engine/graphics/camera_view.h"
#include "engine/graphics/canvas.h"
#include "engine/graphics/draw_device.h"
#include "engine/graphics/gpu_canvas.h"
#include "engine/graphics/gpu_mesh.h"
#include "engine/graphics/gpu_program.h"
#include "engine/graphics/gpu_texture.h"
#include "engine/graphics/letters.h"
#include "engine/graphics/lighting.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/shader.h"
#include "engine/graphics/shadow_map.h"

namespace engine {
namespace {

// Queues from here on count as see-through: keyOf sorts them by layer and order first, and
// drawDepth leaves them out.
constexpr int kFirstSeeThrough = 2500;

// A sub-mesh if mesh is set, a range if canvas is set, streamed triangles if neither is.
struct Item {
  std::uint64_t key = 0;
  const Material* material = nullptr;
  const Mesh* mesh = nullptr;
  const Canvas* canvas = nullptr;
  Texture* texture = nullptr;  // in place of the material's
  int part = 0;                // sub-mesh, or range of the canvas
  int bones = -1;              // first row of its bones
  std::size_t firstIndex = 0;  // of streamed triangles
  std::size_t indexCount = 0;
  int queue = 0;
  DrawPlace place;
  Mat4 matrix{1};
  Vec3 center{0};
  bool mirrored = false;

  // Skinned items never join, as a call has just one set of bones bound. Canvases and streams have
  // no mesh and don't join either.
  bool joins(const Item& other) const {
    return mesh != nullptr && mesh == other.mesh && bones < 0 && other.bones < 0 && part == other.part &&
           material == other.material && mirrored == other.mirrored;
  }
};

// Items that one draw call serves.
struct Group {
  // Index into order, not into items.
  std::size_t first = 0;
  std::size_t count = 0;
  std::size_t firstRow = 0;
};

// Two pointers may get the same number. That only costs order, since joins compares the pointers
// themselves.
std::uint64_t shortened(const void* pointer, int bits) {
  return static_cast<std::uint64_t>(std::bit_cast<std::uintptr_t>(pointer)) * 0x9e3779b97f4a7c15ull >> (64 - bits);
}

// Keeps the order of positive floats in few bits.
std::uint64_t depthBits(float depth, int bits) {
  // The bits of a positive float sort like its value, as the exponent stands above the fraction.
  // Ten bits keep the exponent and two bits of fraction: depths from 4 to just under 5 give 516,
  // and 5 gives 517. Negative depths count as 0.
  return std::bit_cast<std::uint32_t>(std::max(depth, 0.0f)) >> (31 - bits);
}

// Smaller keys are drawn first. The top bit is 0 for solid items and 1 for see-through ones. Below
// it a solid key holds 13 bits of queue, 10 of depth, 20 of material and 20 of mesh; a see-through
// key holds 8 of layer, 16 of order, 13 of queue and 26 of inverted depth.
std::uint64_t keyOf(const Item& item, const Mat4& view) {
  const float depth = (view * Vec4(item.center, 1)).z;
  const auto queue = static_cast<std::uint64_t>(std::clamp(item.queue, 0, 8191));
  if (item.queue < kFirstSeeThrough) {
    // Near things first in a few steps, and within a step what can share a draw call.
    return queue << 50 | depthBits(depth, 10) << 40 | shortened(item.material, 20) << 20 | shortened(item.mesh, 20);
  }
  // Shifted so that negative layers sort before 0: -1 becomes 127 and 0 becomes 128. Layers out of
  // range share the nearest end.
  const auto layer = static_cast<std::uint64_t>(std::clamp(item.place.sortingLayer + 128, 0, 255));
  const auto order = static_cast<std::uint64_t>(std::clamp(item.place.sortingOrder + 32768, 0, 65535));
  constexpr int kDepthBits = 26;
  // What lies equally far keeps the order in which it was added, as the panels of a screen do.
  const std::uint64_t farFirst = (1ull << kDepthBits) - 1 - depthBits(depth, kDepthBits);
  return 1ull << 63 | layer << 55 | order << 39 | queue << 26 | farFirst;
}

// Serves canvas ranges that name no material. It is static because items keep its address until
// they are drawn.
const Material& interfaceMaterial() {
  static const Material material("Interface");
  return material;
}

}  // namespace

struct DrawList::Impl {
  std::vector<Item> items;
  std::vector<std::uint32_t> order;
  std::vector<Group> groups;
  std::vector<Vec4> boneRows;
  std::vector<Vec4> objectRows;
  std::vector<StreamVertex> streamVertices;
  std::vector<std::uint32_t> streamIndices;
  DrawCounts counts;
  const Shader* replacement = nullptr;

  Item& add(const Material& material, const Mat4& matrix, DrawPlace place);
  void draw(const CameraView& camera, const Lighting& lighting);
  void sort(const Mat4& view);
  void group();
  void drawGroup(DrawDevice& device, const Group& group);
  void drawPass(DrawDevice& device, const Item& item, const Shader& shader, int pass, GLsizei instances);
  void drawShape(DrawDevice& device, const Item& item, const GpuProgram& program, GLsizei instances);
};

DrawList::DrawList() : impl_(std::make_unique<Impl>()) {}
DrawList::~DrawList() = default;

void DrawList::clear() {
  impl_->items.clear();
  impl_->boneRows.clear();
  impl_->streamVertices.clear();
  impl_->streamIndices.clear();
}

// The reference holds only until the next item is added, which may move the vector.
Item& DrawList::Impl::add(const Material& material, const Mat4& matrix, DrawPlace place) {
  Item& item = items.emplace_back();
  item.material = &material;
  item.queue = material.renderQueue();
  item.matrix = matrix;
  item.place = place;
  item.center = Vec3(matrix[3]);
  return item;
}

// Returns the row to hand to addSkinned, good until clear. Each set starts on a block boundary: 20
// bones fill 60 rows, so the next set starts at row 64. Matrices beyond kMaxBones are dropped.
int DrawList::addBones(std::span<const Mat4> matrices) {
  padToBlock(impl_->boneRows);
  const int first = static_cast<int>(impl_->boneRows.size());
  for (const Mat4& matrix : matrices.first(std::min<std::size_t>(matrices.size(), kMaxBones))) {
    appendRows(impl_->boneRows, matrix);
  }
  return first;
}

void DrawList::add(const Mesh& mesh, int subMesh, const Material& material, const Mat4& matrix, DrawPlace place) {
  Item& item = impl_->add(material, matrix, place);
  item.mesh = &mesh;
  item.part = subMesh;
  // Replaces the matrix's origin, since a mesh may lie far from its own origin and depth is
  // measured at this point.
  item.center = transformPoint(matrix, mesh.bounds().center());
  item.mirrored = glm::determinant(glm::mat3(matrix)) < 0;
}

void DrawList::addSkinned(const Mesh& mesh, int subMesh, const Material& material, int bones, Vec3 center,
                          DrawPlace place) {
  // The bones already bring the vertices to the world, so the matrix changes nothing. It can't
  // tell the center either, which the caller therefore gives.
  Item& item = impl_->add(material, Mat4(1), place);
  item.mesh = &mesh;
  item.part = subMesh;
  item.bones = bones;
  item.center = center;
}

void DrawList::add(std::span<const StreamVertex> vertices, std::span<const std::uint32_t> indices,
                   const Material& material, const Mat4& matrix, DrawPlace place,
                   const std::shared_ptr<Texture>& texture) {
  if (indices.empty()) return;
  // Indices count from 0 within their own batch, but all batches share one vector: after 4 earlier
  // vertices, index 0 becomes 4.
  const auto first = static_cast<std::uint32_t>(impl_->streamVertices.size());
  Item& item = impl_->add(material, matrix, place);
  item.firstIndex = impl_->streamIndices.size();
  item.indexCount = indices.size();
  item.texture = texture.get();
  impl_->streamVertices.insert(impl_->streamVertices.end(), vertices.begin(), vertices.end());
  for (const std::uint32_t index : indices) impl_->streamIndices.push_back(first + index);
}

void DrawList::add(const Canvas& canvas, const Mat4& matrix, int renderQueue, DrawPlace place) {
  int part = 0;
  for (const Canvas::Range& range : canvas.ranges()) {
    Item& item = impl_->add(range.material != nullptr ? *range.material : interfaceMaterial(), matrix, place);
    item.canvas = &canvas;
    // drawShape looks the range up again by this number, so the canvas must keep its ranges until
    // the drawing.
    item.part = part++;
    item.queue = renderQueue + range.queueOffset;
  }
}

void DrawList::Impl::sort(const Mat4& view) {
  order.resize(items.size());
  for (std::uint32_t i = 0; i < order.size(); ++i) {
    order[i] = i;
    items[i].key = keyOf(items[i], view);
  }
  // Comparing the indices settles equal keys by order of adding, which std::sort alone doesn't
  // promise.
  std::sort(order.begin(), order.end(), [this](std::uint32_t a, std::uint32_t b) {
    return items[a].key != items[b].key ? items[a].key < items[b].key : a < b;
  });
}

// Compares each item only with the one sorted just before it, and starts a new group if they don't
// join or the group is full. Groups start on block boundaries: a single object takes 3 rows, yet
// the next group starts 16 rows further on.
void DrawList::Impl::group() {
  groups.clear();
  objectRows.clear();
  for (std::size_t i = 0; i < order.size(); ++i) {
    const Item& item = items[order[i]];
    const bool joins = i > 0 && item.joins(items[order[i - 1]]) && groups.back().count < kObjectsPerCall;
    if (!joins) {
      padToBlock(objectRows);
      groups.push_back({i, 0, objectRows.size()});
    }
    ++groups.back().count;
    appendRows(objectRows, item.matrix);
  }
}

void DrawList::draw(const CameraView& camera, const Lighting& lighting) {
  impl_->counts = {};
  if (!gl::ready()) return;
  // Comes before Impl::draw, which returns early for an empty list, so that the target is cleared
  // even then.
  beginCamera(camera);
  impl_->draw(camera, lighting);
}

// Removes the see-through items from the list itself, so a later draw without refilling would lack
// them.
void DrawList::drawDepth(ShadowMap& map, const CameraView& from) {
  static const std::shared_ptr<const Shader> kShadow = findShader("Shadow");
  impl_->counts = {};
  if (!map.begin()) return;
  std::erase_if(impl_->items, [](const Item& item) { return item.queue >= kFirstSeeThrough; });
  CameraView view = from;
  view.replacement = kShadow.get();
  // Shadows begin a little deeper, so that lit faces don't shade themselves.
  if (map.use() == ShadowMap::Use::Shadows) glEnable(GL_POLYGON_OFFSET_FILL);
  glPolygonOffset(3, 6);
  impl_->draw(view, Lighting());
  glDisable(GL_POLYGON_OFFSET_FILL);
}

// Grouping looks only at neighbours and so needs the sorted order. All rows and triangles are
// uploaded before the first group is drawn.
void DrawList::Impl::draw(const CameraView& camera, const Lighting& lighting) {
  if (items.empty()) return;
  replacement = camera.replacement;
  sort(camera.view);
  group();
  DrawDevice& device = DrawDevice::current();
  device.beginPicture(camera, lighting);
  device.loadObjects(objectRows);
  if (!boneRows.empty()) device.loadBones(boneRows);
  if (!streamIndices.empty()) device.loadStream(streamVertices, streamIndices);
  for (const Group& part : groups) drawGroup(device, part);
  // A vertex array records its index buffer, so none stays bound for later buffer bindings to
  // change.
  glBindVertexArray(0);
  counts.items = static_cast<int>(items.size());
}

const DrawCounts& DrawList::counts() const { return impl_->counts; }

// The first item speaks for the group, whose members differ only in matrix and place. Each pass
// draws the whole group, so 2 passes cost 2 calls however many objects it has.
void DrawList::Impl::drawGroup(DrawDevice& device, const Group& group) {
  const Item& item = items[order[group.first]];
  const Shader* shader = replacement != nullptr ? replacement : item.material->shader().get();
  if (shader == nullptr) return;
  device.bindObjects(group.firstRow);
  if (item.bones >= 0) device.bindBones(static_cast<std::size_t>(item.bones));
  const int passes = static_cast<int>(shader->passes().size());
  for (int pass = 0; pass < passes; ++pass) drawPass(device, item, *shader, pass, static_cast<GLsizei>(group.count));
}

void DrawList::Impl::drawPass(DrawDevice& device, const Item& item, const Shader& shader, int pass, GLsizei instances) {
  const Material& material = *item.material;
  const GpuProgram* program = shader.program(pass, material.keywordBits(shader), item.bones >= 0);
  if (program == nullptr) return;
  program->use();
  // Must come before drawShape, which may set another main texture than the material's.
  program->apply(material);
  device.setState(material.state(shader, pass), item.mirrored);
  drawShape(device, item, *program, instances);
}

void DrawList::Impl::drawShape(DrawDevice& device, const Item& item, const GpuProgram& program, GLsizei instances) {
  // The offset is in bytes. Drawing 36 indices for 5 instances adds 1 call and 60 triangles to the
  // counts.
  const auto drawn = [this, instances](std::size_t indexCount, std::size_t offset) {
    glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(indexCount), GL_UNSIGNED_INT,
                            reinterpret_cast<const void*>(offset), instances);
    ++counts.calls;
    counts.triangles += static_cast<int>(indexCount) / 3 * instances;
  };
  if (item.mesh != nullptr) {
    const GpuMesh* mesh = item.mesh->gpu();
    if (mesh == nullptr || item.part < 0 || static_cast<std::size_t>(item.part) >= mesh->parts().size()) return;
    const GpuMesh::Part& part = mesh->parts()[static_cast<std::size_t>(item.part)];
    mesh->bind();
    drawn(static_cast<std::size_t>(part.count), part.offset);
  } else if (item.canvas != nullptr) {
    const Canvas::Range& range = item.canvas->ranges()[static_cast<std::size_t>(item.part)];
    program.setClip(range.clip, range.clipSoftness);
    if (range.texture) program.setMainTexture(*range.texture);
    letterPage(range.letterPage)->bind(kGlyphUnit, TextureFilter::Linear, TextureWrap::Clamp);
    item.canvas->gpu()->bind();
    drawn(range.indexCount, range.firstIndex * sizeof(std::uint32_t));
  } else {
    if (item.texture != nullptr) program.setMainTexture(*item.texture);
    device.bindStream();
    drawn(item.indexCount, item.firstIndex * sizeof(std::uint32_t));
  }
}

}  // namespace engine
