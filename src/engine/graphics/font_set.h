#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct FT_FaceRec_;
struct hb_font_t;

namespace engine {

// One font file: hb measures and shapes, face draws.
struct FontFace {
  hb_font_t* shaper = nullptr;
  FT_FaceRec_* face = nullptr;
  float unitsPerEm = 1000;
  bool hasColors = false;
};

// The chain of fonts that texts fall back along. Files are opened when first needed.
class FontSet {
 public:
  static constexpr std::uint16_t kNone = 0xffff;

  static FontSet& shared();
  ~FontSet();

  void setFixedWidths(bool on) { fixedWidths_ = on; }
  // True where letters can only be counted, not measured.
  bool fixedWidths();

  // The first font of the chain that has the character.
  std::uint16_t fontFor(char32_t character, bool bold, bool asPicture);
  const FontFace& font(std::uint16_t number) const { return *faces_[number]; }

 private:
  FontSet();
  const FontFace* face(std::size_t row, bool bold);

  struct Files;
  std::unique_ptr<Files> files_;
  std::vector<std::unique_ptr<FontFace>> faces_;
  bool fixedWidths_ = false;
};

}  // namespace engine
