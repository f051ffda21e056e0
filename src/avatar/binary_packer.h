#pragma once

#include <memory>
#include <span>

namespace client {

// Finds places for rectangles on a picture: along a strip as long as they fit, then below it.
class BinaryPacker {
 public:
  struct Node {
    int x = 0, y = 0, w = 0, h = 0;
    bool used = false;  // something lies in its corner; the rest is split
    std::unique_ptr<Node> right, down;
  };
  struct Block {
    int w = 0, h = 0;
    const Node* fit = nullptr;  // none where there was no room
  };

  BinaryPacker(int width, int height);

  void Fit(std::span<Block> arrBlock);  // places stay valid as long as the packer
  static Node* FindNode(Node& root, int width, int height);
  static Node* SplitNode(Node& node, int width, int height);

 private:
  Node root;
};

}  // namespace client
