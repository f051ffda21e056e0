/*
 * Packs and unpacks texts as raw deflate streams with zlib. compress puts the plain length in
 * front of the stream, and decompress uses it both as the limit for inflateRaw and as a check on
 * the result. deflateRaw and inflateRaw handle the bare stream, for which the caller gives the
 * limit.
 */
#include "engine/data/compress.h"

#include <zlib.h>

#include <algorithm>
#include <cstdint>
#include <limits>

#include "engine/data/bytes.h"

namespace engine {
namespace {

// Negative window bits tell zlib to leave out its header and checksum.
constexpr int kNoWrapper = -MAX_WBITS;
// A deflate stream can't hold more than this for each of its bytes.
constexpr std::size_t kBestRatio = 1032;

Bytef* input(std::string_view text) { return reinterpret_cast<Bytef*>(const_cast<char*>(text.data())); }

// Appends the deflate stream to the result.
bool deflateInto(std::string& result, std::string_view plain, int level) {
  // zlib counts its input in uInt. This also keeps compress from handing out a length that was cut
  // to 32 bits.
  if (plain.size() > std::numeric_limits<uInt>::max()) return false;
  z_stream stream{};
  if (deflateInit2(&stream, std::clamp(level, 0, 9), Z_DEFLATED, kNoWrapper, 8, Z_DEFAULT_STRATEGY) != Z_OK) {
    return false;
  }
  const std::size_t start = result.size();
  // With deflateBound's room a single Z_FINISH call can complete the stream. What was in result
  // before, such as the length from compress, stays in front.
  result.resize(start + deflateBound(&stream, plain.size()));
  stream.next_in = input(plain);
  stream.avail_in = static_cast<uInt>(plain.size());
  stream.next_out = reinterpret_cast<Bytef*>(result.data() + start);
  stream.avail_out = static_cast<uInt>(result.size() - start);
  const bool done = deflate(&stream, Z_FINISH) == Z_STREAM_END;
  result.resize(start + stream.total_out);
  deflateEnd(&stream);
  return done;
}

}  // namespace

std::optional<std::string> compress(std::string_view plain, int level) {
  ByteWriter header;
  header.write<std::uint32_t>(static_cast<std::uint32_t>(plain.size()));
  std::string result = header.take();
  if (!deflateInto(result, plain, level)) return std::nullopt;
  return result;
}

std::optional<std::string> decompress(std::string_view packed, std::size_t largest) {
  ByteReader reader(packed);
  const std::size_t size = reader.read<std::uint32_t>();
  if (reader.failed() || size > largest) return std::nullopt;
  // A stream longer than its stated length fails in inflateRaw, a shorter one in the comparison
  // below.
  std::optional<std::string> plain = inflateRaw(packed.substr(reader.position()), size);
  return plain && plain->size() == size ? plain : std::nullopt;
}

std::optional<std::string> deflateRaw(std::string_view plain, int level) {
  std::string result;
  if (!deflateInto(result, plain, level)) return std::nullopt;
  return result;
}

std::optional<std::string> inflateRaw(std::string_view packed, std::size_t largest) {
  if (packed.size() > std::numeric_limits<uInt>::max()) return std::nullopt;
  z_stream stream{};
  if (inflateInit2(&stream, kNoWrapper) != Z_OK) return std::nullopt;
  stream.next_in = input(packed);
  stream.avail_in = static_cast<uInt>(packed.size());

  // One byte of room more than allowed shows a text that goes on behind the largest length.
  const std::size_t room = std::min(largest, packed.size() * kBestRatio) + 1;
  std::string plain;
  int state = Z_OK;
  while (state == Z_OK && plain.size() < room) {
    const std::size_t start = plain.size();
    // Starts with a guess and then doubles, up to room: 100 packed bytes try 464, then 928, then
    // 1856. A stream that breaks off ends the loop, since inflate reports an error once it can't
    // go on.
    plain.resize(std::min(room, std::max<std::size_t>(start * 2, packed.size() * 4 + 64)));
    stream.next_out = reinterpret_cast<Bytef*>(plain.data() + start);
    stream.avail_out = static_cast<uInt>(plain.size() - start);
    state = inflate(&stream, Z_NO_FLUSH);
    plain.resize(plain.size() - stream.avail_out);
  }
  inflateEnd(&stream);
  if (state != Z_STREAM_END || plain.size() > largest) return std::nullopt;
  return plain;
}

}  // namespace engine
