/*
 * Turns a mesh's separate lists into one interleaved vertex buffer and one index buffer. Normals
 * and bone weights are packed into small integers first; then VertexWeaver works out where each
 * list sits inside a vertex and copies them together. The upload hands the resulting layout to
 * describeVertices and notes where each submesh starts among the indices. Drawing starts with
 * bind, which also supplies values for missing normals and colours.
 */
#include "engine/graphics/gpu_mesh.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/graphics/gpu_program.h"
#include "engine/graphics/mesh.h"

namespace engine {
namespace {

// While a buffer is bound, the device reads the pointer argument as a byte offset into it.
const void* asOffset(std::size_t bytes) { return reinterpret_cast<const void*>(bytes); }

// Each part becomes a signed 10-bit number, x in the lowest bits, as GL_INT_2_10_10_10_REV wants
// it. 1 gives 511; -1 gives -511, which the mask turns into its two's complement, 513. The top two
// bits stay zero.
std::uint32_t packNormal(Vec3 n) {
  const auto part = [](float v) {
    return static_cast<std::uint32_t>(static_cast<int>(std::lround(std::clamp(v, -1.0f, 1.0f) * 511.0f))) & 1023u;
  };
  return part(n.x) | part(n.y) << 10 | part(n.z) << 20;
}

struct PackedWeights {
  std::uint16_t bones[4];
  std::uint8_t weights[4];
};

// Makes the four bytes add up to 255 by giving the rounding error to the strongest weight. 0.5,
// 0.25, 0.25 and 0 round to 128, 64, 64 and 0, which is 256, so the first drops to 127. If all
// weights are zero, the first slot gets the full 255.
PackedWeights packWeights(const BoneWeights& from) {
  PackedWeights to{};
  int rest = 255, strongest = 0;
  for (int i = 0; i < 4; ++i) {
    const auto k = static_cast<std::size_t>(i);
    to.bones[i] = std::min<std::uint16_t>(from.bones[k], kMaxBones - 1);  // the shader has no more
    to.weights[i] = static_cast<std::uint8_t>(std::clamp(std::lround(from.weights[k] * 255.0f), 0L, 255L));
    rest -= to.weights[i];
    if (to.weights[i] > to.weights[strongest]) strongest = i;
  }
  // Rounding mustn't shrink the figure.
  to.weights[strongest] = static_cast<std::uint8_t>(std::clamp(to.weights[strongest] + rest, 0, 255));
  return to;
}

// Collects the parts that a mesh has and weaves them into one buffer.
class VertexWeaver {
 public:
  // Sources are kept as bare pointers, so the lists must stay alive and unchanged until weave has
  // run, and each needs at least count entries.
  explicit VertexWeaver(std::size_t count) : count_(count) {}

  template <class T>
  void add(const std::vector<T>& list, std::initializer_list<VertexPart> parts) {
    // Offsets come in relative to T and are moved behind what was added before. At a stride of 16,
    // PackedWeights puts its bones at 16 and its weights at 24, and the stride grows to 28.
    for (VertexPart part : parts) {
      part.offset += stride_;
      parts_.push_back(part);
    }
    sources_.push_back({reinterpret_cast<const char*>(list.data()), sizeof(T), stride_});
    stride_ += sizeof(T);
  }

  std::vector<char> weave() const {
    std::vector<char> bytes(count_ * stride_);
    for (const Source& source : sources_) {
      for (std::size_t i = 0; i < count_; ++i) {
        std::memcpy(bytes.data() + i * stride_ + source.offset, source.data + i * source.size, source.size);
      }
    }
    return bytes;
  }

  const std::vector<VertexPart>& parts() const { return parts_; }
  std::size_t stride() const { return stride_; }

 private:
  struct Source {
    const char* data;
    std::size_t size;
    std::size_t offset;
  };
  std::size_t count_;
  std::size_t stride_ = 0;
  std::vector<VertexPart> parts_;
  std::vector<Source> sources_;
};

}  // namespace

void describeVertices(const std::vector<VertexPart>& parts, std::size_t stride) {
  for (const VertexPart& part : parts) {
    const auto place = static_cast<GLuint>(part.input);
    glEnableVertexAttribArray(place);
    // Bone numbers have to reach the shader as integers; the other call would convert them to
    // floats.
    if (part.type == GL_UNSIGNED_SHORT && !part.normalized) {
      glVertexAttribIPointer(place, part.size, part.type, static_cast<GLsizei>(stride), asOffset(part.offset));
    } else {
      glVertexAttribPointer(place, part.size, part.type, part.normalized ? GL_TRUE : GL_FALSE,
                            static_cast<GLsizei>(stride), asOffset(part.offset));
    }
  }
}

GpuMesh::GpuMesh() : array_(gl::makeVertexArray()), vertices_(gl::makeBuffer()), indices_(gl::makeBuffer()) {}

void GpuMesh::upload(const MeshData& data) {
  VertexWeaver weaver(data.positions.size());
  // Declared out here because the weaver points into them until weave is called.
  std::vector<std::uint32_t> normals;
  std::vector<PackedWeights> weights;

  weaver.add(data.positions, {{VertexInput::Position, 3, GL_FLOAT, false, 0}});
  hasNormals_ = !data.normals.empty();
  if (hasNormals_) {
    std::transform(data.normals.begin(), data.normals.end(), std::back_inserter(normals), packNormal);
    weaver.add(normals, {{VertexInput::Normal, 4, GL_INT_2_10_10_10_REV, true, 0}});
  }
  for (std::size_t set = 0; set < data.uvs.size(); ++set) {
    // Sets 0, 1 and 2 land on Uv0, Uv1 and Uv2; the next place after those belongs to Color.
    const auto input = static_cast<VertexInput>(static_cast<GLuint>(VertexInput::Uv0) + set);
    if (!data.uvs[set].empty()) weaver.add(data.uvs[set], {{input, 2, GL_FLOAT, false, 0}});
  }
  hasColors_ = !data.colors.empty();
  if (hasColors_) weaver.add(data.colors, {{VertexInput::Color, 4, GL_UNSIGNED_BYTE, true, 0}});
  if (!data.weights.empty()) {
    std::transform(data.weights.begin(), data.weights.end(), std::back_inserter(weights), packWeights);
    weaver.add(weights, {{VertexInput::Bones, 4, GL_UNSIGNED_SHORT, false, offsetof(PackedWeights, bones)},
                         {VertexInput::Weights, 4, GL_UNSIGNED_BYTE, true, offsetof(PackedWeights, weights)}});
  }

  array_ = gl::makeVertexArray();  // an old description may name parts that are gone
  glBindVertexArray(array_.id());
  const std::vector<char> bytes = weaver.weave();
  glBindBuffer(GL_ARRAY_BUFFER, vertices_.id());
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(bytes.size()), bytes.data(), GL_STATIC_DRAW);
  describeVertices(weaver.parts(), weaver.stride());

  parts_.clear();
  std::vector<std::uint32_t> indices;
  for (const auto& subMesh : data.subMeshes) {
    // Taken before the indices are appended, so it's where this part begins. Submeshes of 36 and 6
    // indices give offsets 0 and 144.
    parts_.push_back({indices.size() * sizeof(std::uint32_t), static_cast<GLsizei>(subMesh.size())});
    indices.insert(indices.end(), subMesh.begin(), subMesh.end());
  }
  // Bound while the vertex array still is, so that the array remembers it for drawing.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_.id());
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(std::uint32_t)), indices.data(),
               GL_STATIC_DRAW);
  glBindVertexArray(0);
}

void GpuMesh::bind() const {
  glBindVertexArray(array_.id());
  // An attribute without an array takes this constant. It belongs to the context and not to the
  // vertex array, so it's set again at each bind.
  if (!hasNormals_) glVertexAttrib4f(static_cast<GLuint>(VertexInput::Normal), 0, 1, 0, 0);
  if (!hasColors_) glVertexAttrib4f(static_cast<GLuint>(VertexInput::Color), 1, 1, 1, 1);
}

}  // namespace engine
