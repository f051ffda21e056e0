/*
 * Finds the font files of a fixed chain and opens them as they are needed, to tell which font has
 * a given character. fontFor walks the chain through face, which searches the folders once, opens
 * a file with both FreeType and HarfBuzz and remembers the outcome in a slot. A font's number is
 * its place in faces_, where fonts stay until the set ends, so numbers remain good.
 */
#include "engine/graphics/font_set.h"

#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <array>
#include <filesystem>
#include <map>
#include <string_view>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/graphics/fonts.h"

namespace engine {
namespace {

struct FontRow {
  std::string_view plain;
  std::string_view bold;
  std::string_view family;  // in files that hold several
};

// In the order in which they are asked for a character.
constexpr FontRow kChain[] = {
    {"NotoSans-Regular.ttf", "NotoSans-Bold.ttf", ""},
    {"NotoSansThai-Regular.ttf", "NotoSansThai-Bold.ttf", ""},
    {"NotoSansCJK-Regular.ttc", "NotoSansCJK-Bold.ttc", "Noto Sans CJK KR"},
    {"NotoSansArabic-Regular.ttf", "NotoSansArabic-Bold.ttf", ""},
    {"NotoSansHebrew-Regular.ttf", "NotoSansHebrew-Bold.ttf", ""},
    {"NotoSansSymbols-Regular.ttf", "NotoSansSymbols-Regular.ttf", ""},
    {"NotoSansSymbols2-Regular.ttf", "NotoSansSymbols2-Regular.ttf", ""},
    {"NotoColorEmoji.ttf", "NotoColorEmoji.ttf", ""},
};
// The emoji row has to stay last in the chain for this to find it.
constexpr std::size_t kPictures = std::size(kChain) - 1;

}  // namespace

struct FontSet::Files {
  std::vector<std::string> folders{"/usr/share/fonts", "/system/fonts"};
  std::map<std::string, std::string, std::less<>> paths;  // by file name
  bool searched = false;
  FT_Library library = nullptr;
  // The face of each row, plain and bold; tried once.
  struct Slot {
    bool tried = false;
    std::uint16_t number = kNone;
  };
  std::array<std::array<Slot, 2>, std::size(kChain)> slots;

  void search();
  FT_Face open(const std::string& path, std::string_view family);
};

void FontSet::Files::search() {
  if (searched) return;
  searched = true;
  for (const std::string& folder : folders) {
    std::error_code error;
    using Walk = std::filesystem::recursive_directory_iterator;
    for (Walk file(folder, std::filesystem::directory_options::skip_permission_denied, error); !error && file != Walk();
         file.increment(error)) {
      // emplace keeps the first file of a name, so earlier folders win over later ones.
      paths.emplace(file->path().filename().string(), file->path().string());
    }
  }
}

FT_Face FontSet::Files::open(const std::string& path, std::string_view family) {
  FT_Face face = nullptr;
  // Tries the faces of a file in turn and settles for the last if no family matches. A file with a
  // single face is thus taken whatever its family. Faces passed over are freed before the next one
  // is opened; the one returned belongs to the caller.
  for (FT_Long index = 0; FT_New_Face(library, path.c_str(), index, &face) == 0; ++index) {
    const bool last = index + 1 >= face->num_faces;
    if (last || family.empty() || (face->family_name != nullptr && family == face->family_name)) return face;
    FT_Done_Face(face);
  }
  return nullptr;
}

FontSet& FontSet::shared() {
  static FontSet instance;
  return instance;
}

FontSet::FontSet() : files_(std::make_unique<Files>()) {
  if (FT_Init_FreeType(&files_->library) != 0) logError("letters can't be drawn");
}

// The faces go before the library, which would otherwise free them itself.
FontSet::~FontSet() {
  for (const auto& font : faces_) {
    hb_font_destroy(font->shaper);
    FT_Done_Face(font->face);
  }
  FT_Done_FreeType(files_->library);
}

// May search the folders and open the first font, as it counts widths as fixed when that font is
// missing.
bool FontSet::fixedWidths() { return fixedWidths_ || face(0, false) == nullptr; }

const FontFace* FontSet::face(std::size_t row, bool bold) {
  Files::Slot& slot = files_->slots[row][bold ? 1 : 0];
  if (!slot.tried) {
    // Set before the attempt, so a missing font is looked for and warned about only once. Its
    // number stays kNone.
    slot.tried = true;
    files_->search();
    const FontRow& names = kChain[row];
    const std::string_view file = bold ? names.bold : names.plain;
    const auto path = files_->paths.find(file);
    FT_Face opened = path == files_->paths.end() ? nullptr : files_->open(path->second, names.family);
    if (opened == nullptr) {
      logWarning("font missing: " + std::string(file));
      return nullptr;
    }
    hb_blob_t* blob = hb_blob_create_from_file(path->second.c_str());
    // Both libraries must open the same face of a collection, so that glyph numbers found by one
    // fit the other.
    hb_face_t* shapes = hb_face_create(blob, static_cast<unsigned>(opened->face_index));
    auto font = std::make_unique<FontFace>();
    font->shaper = hb_font_create(shapes);
    font->face = opened;
    font->unitsPerEm = static_cast<float>(hb_face_get_upem(shapes));
    font->hasColors = FT_HAS_COLOR(opened);
    // The shaper keeps its own references to the face and its data, so these can be let go.
    hb_face_destroy(shapes);
    hb_blob_destroy(blob);
    slot.number = static_cast<std::uint16_t>(faces_.size());
    faces_.push_back(std::move(font));
  }
  return slot.number == kNone ? nullptr : faces_[slot.number].get();
}

// Each has call opens the row's font if need be, so the slot's number is settled before it is
// read. With asPicture the emoji font is asked first, then the chain from its start. If no font
// has the character and the first row's file is missing, the result is kNone, which font() doesn't
// accept.
std::uint16_t FontSet::fontFor(char32_t character, bool bold, bool asPicture) {
  const auto has = [&](std::size_t row) {
    const FontFace* font = face(row, bold);
    hb_codepoint_t glyph = 0;
    return font != nullptr && hb_font_get_nominal_glyph(font->shaper, character, &glyph) != 0;
  };
  const auto number = [&](std::size_t row) { return files_->slots[row][bold ? 1 : 0].number; };
  if (asPicture && has(kPictures)) return number(kPictures);
  for (std::size_t row = 0; row < std::size(kChain); ++row) {
    if (has(row)) return number(row);
  }
  return number(0);  // its box for unknown characters
}

void useFixedLetterWidths(bool on) { FontSet::shared().setFixedWidths(on); }

}  // namespace engine
