/*
 * Turns a padded copy of a chunk's blocks into one mesh with two sub-meshes, and into grids to
 * bump into. MeshMaker walks over the chunk without its padding and adds, block by block, the
 * faces that no opaque or unknown neighbour hides, with their corners shaded by what stands around
 * them. See-through blocks go another way: they are drawn whole once a side touches air, and fill
 * a grid of their own. The ground's grid comes last, because the walk has to show first whether
 * the chunk needs one. Make moves the result out, so a maker serves for one call.
 */
#include "games/voxel/blocks/chunk_mesh.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <utility>
#include <vector>

namespace client {
namespace {

using enum BlockVoxel_BlockType;
using enum BlockVoxel_Direction;
using engine::Vec3;

// A face and its corners, as they are seen from outside in clockwise order from the lower left one.
struct Face {
  IVec3 vWay;
  std::array<IVec3, 4> arrCorner;  // each -1 or 1
};
constexpr Face kFaces[] = {
    {GetVector(backward), {IVec3{-1, -1, -1}, {-1, 1, -1}, {1, 1, -1}, {1, -1, -1}}},
    {GetVector(down), {IVec3{-1, -1, -1}, {1, -1, -1}, {1, -1, 1}, {-1, -1, 1}}},
    {GetVector(forward), {IVec3{1, -1, 1}, {1, 1, 1}, {-1, 1, 1}, {-1, -1, 1}}},
    {GetVector(left), {IVec3{-1, -1, 1}, {-1, 1, 1}, {-1, 1, -1}, {-1, -1, -1}}},
    {GetVector(right), {IVec3{1, -1, -1}, {1, 1, -1}, {1, 1, 1}, {1, -1, 1}}},
    {GetVector(up), {IVec3{-1, 1, -1}, {-1, 1, 1}, {1, 1, 1}, {1, 1, -1}}},
};
constexpr std::array<std::uint8_t, 4> kShades{255, 214, 180, 150};  // by how many blocks stand around a corner

class MeshMaker {
 public:
  MeshMaker(const ChunkCopy& kChunk, const BlockLooks& kLooks) : m_kChunk(kChunk), m_kLooks(kLooks) {
    // AddFace indexes the sub-meshes by kBlocks and kWater, so both have to be there even if one
    // stays empty.
    m_kMesh.kShape.subMeshes.resize(2);
  }

  BlockVoxel_MeshData Make() {
    IVec3 block;
    for (block.z = 0; block.z < m_kChunk.iSize; ++block.z) {
      for (block.y = 0; block.y < m_kChunk.iHeight; ++block.y) {
        // The padding makes a stored row longer than iSize, so its start is looked up anew; along
        // x the blocks then follow each other.
        const std::size_t row = m_kChunk.GetIndex({0, block.y, block.z});
        for (block.x = 0; block.x < m_kChunk.iSize; ++block.x) {
          const BlockVoxel_BlockType type = m_kChunk.blocks[row + static_cast<std::size_t>(block.x)];
          if (type > Air) AddBlock(block, type);
        }
      }
    }
    if (m_bSolid) m_kMesh.kSolid = MakeGround();
    m_kMesh.kSeeThrough = std::move(m_kSeeThrough);
    return std::move(m_kMesh);
  }

 private:
  const BlockLook& LookOf(BlockVoxel_BlockType eType) const { return m_kLooks[static_cast<std::size_t>(eType)]; }
  bool IsOpaque(BlockVoxel_BlockType eType) const { return LookOf(eType).bSolid && !LookOf(eType).bSeeThrough; }

  void AddBlock(IVec3 vBlock, BlockVoxel_BlockType eType) {
    const BlockLook& look = LookOf(eType);
    bool open = false;  // beside air
    for (const Face& face : kFaces) {
      const BlockVoxel_BlockType next = m_kChunk.Get(vBlock + face.vWay);
      if (next == Nothing || IsOpaque(next)) continue;
      open = open || next == Air;
      // See-through blocks wait, as it takes all six neighbours to tell whether they are open.
      // Water shows against air alone, so there are no walls between it and the water or leaves
      // beside it.
      if (look.bSeeThrough || (eType == Water && next != Air)) continue;
      AddFace(vBlock, face, eType == Water ? BlockVoxel_MeshData::kWater : BlockVoxel_MeshData::kBlocks, look);
      m_bSolid = m_bSolid || look.bSolid;
    }
    if (!look.bSeeThrough || !open) return;
    // Faces against opaque neighbours are drawn too, since they can be seen through the gaps from
    // the other side. The inner layer is added just where air lets somebody look in.
    for (const Face& face : kFaces) {
      AddFace(vBlock, face, BlockVoxel_MeshData::kBlocks, look);
      if (m_kChunk.Get(vBlock + face.vWay) == Air) AddInnerLeaves(vBlock, face, look);
    }
    // Made by the first such block, so that a chunk without any hands out null.
    if (!m_kSeeThrough) m_kSeeThrough = MakeGrid();
    m_kSeeThrough->innerFaces = true;
    m_kSeeThrough->fill(vBlock.x, vBlock.y, vBlock.z);
  }

  void AddFace(IVec3 vBlock, const Face& kFace, std::size_t uSubMesh, const BlockLook& kLook) {
    engine::MeshData& shape = m_kMesh.kShape;
    // Taken before the corners go in, because indices count through the whole mesh: with 8
    // positions there already, the triangles are 8, 9, 10 and 8, 10, 11.
    const auto first = static_cast<std::uint32_t>(shape.positions.size());
    for (const IVec3 corner : kFace.arrCorner) {
      // Blocks are centred on whole numbers: block 3 reaches from 2.5 to 3.5.
      shape.positions.push_back(Vec3(vBlock) + Vec3(corner) * 0.5f);
      const std::uint8_t shade = kShades[static_cast<std::size_t>(CountAround(vBlock, kFace.vWay, corner))];
      shape.colors.push_back(MakeColor(shade, kFace));
    }
    const BlockLook::Tile& tile = kFace.vWay.y > 0 ? kLook.kUp : kFace.vWay.y < 0 ? kLook.kDown : kLook.kSide;
    // Has to keep to the order of arrCorner, one entry for each corner pushed above.
    shape.uvs[0].insert(shape.uvs[0].end(),
                        {{tile.vHigh.x, tile.vLow.y}, tile.vHigh, {tile.vLow.x, tile.vHigh.y}, tile.vLow});
    std::vector<std::uint32_t>& triangles = shape.subMeshes[uSubMesh];
    triangles.insert(triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
  }

  // Its other parts tell the shader where the face looks: normals of their own would take a lot of room.
  static engine::Color32 MakeColor(std::uint8_t uShade, const Face& kFace) {
    // -1, 0 and 1 become 0, 127 and 254, so a face that looks up gets 127, 254, 127 after its
    // shade.
    const auto part = [](int iWay) { return static_cast<std::uint8_t>((iWay + 1) * 127); };
    return {uShade, part(kFace.vWay.x), part(kFace.vWay.y), part(kFace.vWay.z)};
  }

  // A second, darker face behind the first: it shows through the gaps between the leaves, but not to somebody who
  // stands inside.
  void AddInnerLeaves(IVec3 vBlock, const Face& kFace, const BlockLook& kLook) {
    constexpr float kDepth = 0.14f;
    constexpr std::uint8_t kShade = 130;
    engine::MeshData& shape = m_kMesh.kShape;
    // AddFace appends four corners at the end, so those from here on can be changed in place:
    // pulled back into the block, and given one flat shade instead of one by corner.
    const std::size_t first = shape.positions.size();
    AddFace(vBlock, kFace, BlockVoxel_MeshData::kBlocks, kLook);
    for (std::size_t i = first; i < first + 4; ++i) {
      shape.positions[i] -= Vec3(kFace.vWay) * kDepth;
      shape.colors[i].r = kShade;
    }
    // The picture upside down, or its gaps would lie behind each other.
    std::rotate(shape.uvs[0].end() - 4, shape.uvs[0].end() - 2, shape.uvs[0].end());
  }

  // Corners are darker where other blocks stand close.
  int CountAround(IVec3 vBlock, IVec3 vWay, IVec3 vCorner) const {
    const IVec3 front = vBlock + vWay;
    // The two steps from the block in front, along the face, towards this corner. For the upper
    // face and the corner 1, 1, -1 they are 1, 0, 0 and 0, 0, -1.
    IVec3 sides[2]{IVec3{0}, IVec3{0}};
    int count = 0;
    for (int axis = 0; axis < 3; ++axis) {
      if (vWay[axis] == 0) sides[count++][axis] = vCorner[axis];
    }
    const auto isOpaqueAt = [this](IVec3 vPlace) { return IsOpaque(m_kChunk.Get(vPlace)); };
    const bool first = isOpaqueAt(front + sides[0]), second = isOpaqueAt(front + sides[1]);
    // Two opaque sides hide the block between them, so it isn't asked and the corner gets the
    // darkest shade. Otherwise the sum is 0 to 2, which keeps the result a valid index into
    // kShades.
    if (first && second) return 3;
    return first + second + isOpaqueAt(front + sides[0] + sides[1]);
  }

  std::shared_ptr<engine::BlockGrid> MakeGrid() const {
    return std::make_shared<engine::BlockGrid>(m_kChunk.iSize, m_kChunk.iHeight, m_kChunk.iSize);
  }
  // Unknown neighbours count as ground, so that faces that aren't drawn have no collider either.
  std::shared_ptr<const engine::BlockGrid> MakeGround() const {
    const std::shared_ptr<engine::BlockGrid> grid = MakeGrid();
    std::size_t place = 0;
    // The loops have to run in the order of GetIndex, x innermost and from -1 on, since place just
    // counts up through the copy, padding included.
    for (int z = -1; z <= m_kChunk.iSize; ++z) {
      for (int y = -1; y <= m_kChunk.iHeight; ++y) {
        for (int x = -1; x <= m_kChunk.iSize; ++x) {
          const BlockVoxel_BlockType type = m_kChunk.blocks[place++];
          if (type == Nothing || IsOpaque(type)) grid->fill(x, y, z);
        }
      }
    }
    return grid;
  }

  // Held by reference, so the chunk's copy and the looks must outlive the maker.
  const ChunkCopy& m_kChunk;
  const BlockLooks& m_kLooks;
  BlockVoxel_MeshData m_kMesh;
  // Set by a drawn face of a solid block that isn't see-through. Without one, MakeGround doesn't
  // run and kSolid stays null, even in a chunk full of buried stone.
  bool m_bSolid = false;
  std::shared_ptr<engine::BlockGrid> m_kSeeThrough;
};

}  // namespace

BlockVoxel_MeshData GetChunkMeshData(const ChunkCopy& kChunk, const BlockLooks& kLooks) {
  return MeshMaker(kChunk, kLooks).Make();
}

}  // namespace client
