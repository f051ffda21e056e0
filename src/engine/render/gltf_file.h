#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/math.h"
#include "engine/data/json.h"
#include "engine/render/model.h"

namespace engine {

// A model file's JSON and the numbers in its buffers. A broken place empties the list that needs it
// and is kept as the file's fault.
class GltfFile {
 public:
  // False where the file can't be read at all.
  bool open(std::string_view bytes, const ModelFiles& files);

  Json json() const { return json_.root(); }
  const std::string& fault() const { return fault_; }
  void fail(std::string reason);

  // One list entry an element of the accessor, with so many numbers each; whole-number forms that stand
  // for 0..1 or -1..1 are brought there.
  std::vector<float> floats(Json accessor, int components);
  std::vector<std::uint32_t> integers(Json accessor, int components);
  std::vector<Vec3> vectors(Json accessor);

  // The bytes of an image or buffer.
  std::string_view view(int bufferView);
  std::string external(std::string_view uri);

 private:
  struct Numbers {
    const unsigned char* data = nullptr;
    std::size_t count = 0;
    std::size_t stride = 0;
    int type = 0;
    bool normalized = false;
  };
  bool readBinary(std::string_view bytes, std::string_view& text, std::string_view& rest);
  Numbers numbers(Json accessor, int components);

  JsonDocument json_;
  const ModelFiles* files_ = nullptr;
  std::vector<std::string> buffers_;
  std::string fault_;
};

}  // namespace engine
