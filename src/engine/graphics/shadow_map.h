#pragma once

#include <memory>

#include "engine/core/math.h"

namespace engine {

// The distance that sunlight travels before it meets something, seen from the sun.
class ShadowMap {
 public:
  explicit ShadowMap(int size = 1024);
  ~ShadowMap();

  int size() const { return size_; }
  // Makes it the place where depth is drawn, empty; false without a window.
  bool begin();
  void bind(int textureUnit) const;

 private:
  struct Impl;
  int size_;
  std::unique_ptr<Impl> impl_;
};

}  // namespace engine
