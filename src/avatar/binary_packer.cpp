/*
 * Places blocks in the given order by splitting free space into a binary tree, taking the first
 * free node that fits.
 */
#include "avatar/binary_packer.h"

namespace client {

BinaryPacker::BinaryPacker(int width, int height) : root{0, 0, width, height, false, nullptr, nullptr} {}

void BinaryPacker::Fit(std::span<Block> arrBlock) {
  for (Block& block : arrBlock) {
    if (Node* node = FindNode(root, block.w, block.h)) block.fit = SplitNode(*node, block.w, block.h);
  }
}

BinaryPacker::Node* BinaryPacker::FindNode(Node& root, int width, int height) {
  if (!root.used) return width <= root.w && height <= root.h ? &root : nullptr;
  // A used node always has both children, as SplitNode sets them together.
  Node* found = FindNode(*root.right, width, height);
  return found != nullptr ? found : FindNode(*root.down, width, height);
}

BinaryPacker::Node* BinaryPacker::SplitNode(Node& node, int width, int height) {
  node.used = true;
  const auto rest = [](int x, int y, int w, int h) {
    return std::unique_ptr<Node>(new Node{x, y, w, h, false, nullptr, nullptr});
  };
  // A 40x30 block in a 100x100 node leaves 100x70 below and 60x30 to its right.
  node.down = rest(node.x, node.y + height, node.w, node.h - height);
  node.right = rest(node.x + width, node.y, node.w - width, height);
  return &node;
}

}  // namespace client
