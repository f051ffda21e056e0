#pragma once

#include <memory>

#include "engine/core/math.h"

namespace engine {

// How far the nearest solid thing is in each direction, seen from the sun or from a camera.
class ShadowMap {
 public:
  enum class Use { Shadows, Distances };  // is a place behind it, or how far is it

  explicit ShadowMap(Use use, int size = 1024);
  ~ShadowMap();

  Use use() const { return use_; }
  int size() const { return size_; }
  // Makes it the place where depth is drawn, empty; false without a window.
  bool begin();
  void bind(int textureUnit) const;
  void release();  // its memory, until it is drawn again

 private:
  struct Impl;
  Use use_;
  int size_;
  std::unique_ptr<Impl> impl_;
};

}  // namespace engine
