/*
 * Opens a glTF model, as plain JSON or in its binary form, and hands out the numbers in its
 * buffers as bounds-checked lists. open() comes first: it parses the JSON and loads each buffer,
 * and what is read later refers to both. A list is found by going from an accessor to its buffer
 * view to the buffer's bytes; numbers() checks the range, and floats() and integers() then convert
 * element by element. Trouble on the way leaves a reason in the shared fault and an empty result,
 * so callers can carry on and look at the fault at the end.
 */
#include "engine/render/gltf_file.h"

#include <algorithm>
#include <cstring>

#include "engine/core/text.h"

namespace engine {
namespace {

// Elements may begin at any byte, and reading a wider type through a cast pointer there is
// undefined; memcpy has no such need.
template <class T>
T readAs(const unsigned char* data) {
  T value;
  std::memcpy(&value, data, sizeof(T));
  return value;
}

// These are glTF's own numbers, so a "componentType" can be compared with them directly.
enum ComponentType { kInt8 = 5120, kUint8 = 5121, kInt16 = 5122, kUint16 = 5123, kUint32 = 5125, kFloat = 5126 };

std::size_t sizeOf(int type) {
  switch (type) {
    case kInt8:
    case kUint8:
      return 1;
    case kInt16:
    case kUint16:
      return 2;
    case kUint32:
    case kFloat:
      return 4;
    default:
      return 0;
  }
}

// The value, and what it is divided by where it stands for a share.
std::pair<double, double> valueAt(const unsigned char* data, int type) {
  // A double holds each of these types exactly, also the largest 32-bit whole number, so
  // integers() loses nothing by passing through here.
  switch (type) {
    case kInt8:
      return {readAs<std::int8_t>(data), 127};
    case kUint8:
      return {readAs<std::uint8_t>(data), 255};
    case kInt16:
      return {readAs<std::int16_t>(data), 32767};
    case kUint16:
      return {readAs<std::uint16_t>(data), 65535};
    case kUint32:
      return {readAs<std::uint32_t>(data), 1};
    // Only floats arrive here: sizeOf() gives 0 for unknown types, and numbers() refuses those
    // before a value is read.
    default:
      return {readAs<float>(data), 1};
  }
}

}  // namespace

void GltfFile::fail(std::string reason) {
  // The first reason stays, since later ones may merely follow from it.
  if (fault_.empty()) fault_ = std::move(reason);
}

bool GltfFile::open(std::string_view bytes, const ModelFiles& files) {
  // Only the address is kept, so the caller's files must outlive this object's last call of
  // external(), which also comes after open() for pictures.
  files_ = &files;
  std::string_view text = bytes, rest;
  if (startsWith(bytes, "glTF") && !readBinary(bytes, text, rest)) {
    fail("a cut off file");
    return false;
  }
  if (!json_.parse(text)) {
    fail(json_.error());
    return false;
  }
  const Json buffers = json()["buffers"];
  for (std::size_t i = 0; i < buffers.size(); ++i) {
    const Json uri = buffers[i]["uri"];
    // Only the first buffer can lie in the binary file itself. A buffer that fails to load still
    // takes its place as an empty string, so that the numbers of those behind it stay right, and
    // open() goes on.
    buffers_.push_back(uri.isText() ? external(uri.asText()) : std::string(i == 0 ? rest : std::string_view()));
  }
  return true;
}

bool GltfFile::readBinary(std::string_view bytes, std::string_view& text, std::string_view& rest) {
  constexpr std::size_t kHeader = 12, kChunkHeader = 8;
  std::size_t place = kHeader;
  // Each chunk has 4 bytes of length and 4 of type before its data; the type is skipped, not
  // looked at. With 100 bytes of JSON, the length is at 12, the text at 20 to 119 and the next
  // chunk's header at 120.
  for (std::string_view* part : {&text, &rest}) {
    if (place + kChunkHeader > bytes.size()) return part == &rest;  // buffers needn't be inside
    const std::size_t size = readAs<std::uint32_t>(reinterpret_cast<const unsigned char*>(bytes.data()) + place);
    place += kChunkHeader;
    // The check above keeps place within the bytes, so this subtraction can't wrap around.
    if (size > bytes.size() - place) return false;
    *part = bytes.substr(place, size);
    place += size;
  }
  return true;
}

std::string GltfFile::external(std::string_view uri) {
  if (startsWith(uri, "data:")) {
    const std::size_t comma = uri.find(',');
    const auto decoded = base64Decode(comma == std::string_view::npos ? std::string_view() : uri.substr(comma + 1));
    if (!decoded) fail("a buffer inside the text that can't be read");
    return decoded.value_or(std::string());
  }
  std::optional<std::string> bytes = *files_ ? (*files_)(std::string(uri)) : std::nullopt;
  if (!bytes) fail("the missing file " + std::string(uri));
  return std::move(bytes).value_or(std::string());
}

std::string_view GltfFile::view(int bufferView) {
  const Json view = json()["bufferViews"][bufferView];
  const std::size_t buffer = static_cast<std::size_t>(view["buffer"].asInt());
  const std::int64_t offset = view["byteOffset"].asInt64(), length = view["byteLength"].asInt64();
  const auto size = buffer < buffers_.size() ? static_cast<std::int64_t>(buffers_[buffer].size()) : 0;
  // The length is compared with what is left behind the offset, not added to it, so that huge
  // numbers can't overflow: of 100 bytes, offset 90 leaves 10, and a length of 20 is refused.
  if (bufferView < 0 || !view.exists() || offset < 0 || length < 0 || offset > size || length > size - offset) {
    fail("a buffer view beyond its buffer");
    return {};
  }
  return std::string_view(buffers_[buffer]).substr(static_cast<std::size_t>(offset), static_cast<std::size_t>(length));
}

GltfFile::Numbers GltfFile::numbers(Json accessor, int components) {
  // An input that isn't named is simply empty and no fault, because many of them are optional.
  if (!accessor.exists()) return {};
  const Json data = json()["accessors"][accessor.asInt()];
  const Json viewNumber = data["bufferView"];
  if (!viewNumber.isNumber()) {
    fail("an accessor without data");
    return {};
  }
  const std::string_view bytes = view(viewNumber.asInt());
  Numbers result;
  result.type = data["componentType"].asInt();
  result.normalized = data["normalized"].asBool();
  const std::size_t element = sizeOf(result.type) * static_cast<std::size_t>(components);
  const std::int64_t stride = json()["bufferViews"][viewNumber.asInt()]["byteStride"].asInt64();
  const std::int64_t offset = data["byteOffset"].asInt64(), count = data["count"].asInt64();
  // Without a stride the elements lie directly one after another.
  result.stride = stride > 0 ? static_cast<std::size_t>(stride) : element;
  const auto size = static_cast<std::int64_t>(bytes.size());
  // Dividing avoids the overflow that count * stride could bring. With 100 bytes, elements of 12
  // and a stride of 16, (100 - 12) / 16 = 5, so up to 6 elements fit, the last at 80 to 91. The
  // final condition is needed for a single element: with 10 bytes left, (10 - 12) / 12 rounds to 0
  // and would let it pass.
  const bool fits =
      element > 0 && result.stride >= element && offset >= 0 && offset <= size && count >= 0 &&
      (count == 0 ||
       (size - offset - static_cast<std::int64_t>(element)) / static_cast<std::int64_t>(result.stride) >= count - 1) &&
      (count == 0 || size - offset >= static_cast<std::int64_t>(element));
  if (!fits) {
    fail("an accessor beyond its data");
    return {};
  }
  result.data = reinterpret_cast<const unsigned char*>(bytes.data()) + offset;
  result.count = static_cast<std::size_t>(count);
  return result;
}

std::vector<float> GltfFile::floats(Json accessor, int components) {
  const Numbers from = numbers(accessor, components);
  std::vector<float> result;
  result.reserve(from.count * static_cast<std::size_t>(components));
  for (std::size_t i = 0; i < from.count; ++i) {
    for (int k = 0; k < components; ++k) {
      const auto [value, whole] =
          valueAt(from.data + i * from.stride + sizeOf(from.type) * static_cast<std::size_t>(k), from.type);
      // Signed types reach one step further down than up: -128 / 127 is about -1.008 and is held
      // at -1. An unsigned byte of 51 becomes 51 / 255 = 0.2.
      result.push_back(static_cast<float>(from.normalized ? std::max(value / whole, -1.0) : value));
    }
  }
  return result;
}

std::vector<std::uint32_t> GltfFile::integers(Json accessor, int components) {
  const Numbers from = numbers(accessor, components);
  std::vector<std::uint32_t> result;
  if (from.type == kFloat) {
    fail("fractions where whole numbers are needed");
    return result;
  }
  result.reserve(from.count * static_cast<std::size_t>(components));
  for (std::size_t i = 0; i < from.count; ++i) {
    for (int k = 0; k < components; ++k) {
      const double value =
          valueAt(from.data + i * from.stride + sizeOf(from.type) * static_cast<std::size_t>(k), from.type).first;
      // Turning a negative double into an unsigned number is undefined, so it becomes 0.
      result.push_back(value < 0 ? 0 : static_cast<std::uint32_t>(value));
    }
  }
  return result;
}

std::vector<Vec3> GltfFile::vectors(Json accessor) {
  const std::vector<float> numbers = floats(accessor, 3);
  std::vector<Vec3> result;
  for (std::size_t i = 0; i + 2 < numbers.size(); i += 3)
    result.emplace_back(numbers[i], numbers[i + 1], numbers[i + 2]);
  return result;
}

}  // namespace engine
