#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string_view>

namespace engine {

// Reads the sound of an Ogg file piece by piece. The bytes must outlive it.
class VorbisReader {
 public:
  explicit VorbisReader(std::string_view bytes);
  ~VorbisReader();
  VorbisReader(const VorbisReader&) = delete;
  VorbisReader& operator=(const VorbisReader&) = delete;

  bool valid() const { return valid_; }
  int channels() const;
  int rate() const;
  std::size_t frames() const;
  // Fills the list with samples of all channels in turn; answers how many. 0 at the end or where it is broken.
  std::size_t read(std::span<std::int16_t> samples);
  bool seek(std::size_t frame);

 private:
  struct File;
  std::unique_ptr<File> file_;
  bool valid_ = false;
};

}  // namespace engine
