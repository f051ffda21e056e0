/*
 * Turns PNG and JPEG bytes into RGBA pictures and pictures back into bytes, through libpng's
 * simplified interface and libjpeg. decodeImage picks the decoder by the first bytes, and both
 * decoders hold the size in the header against the caller's pixel limit before they allocate the
 * picture. A failed decoding comes back as a reason in the result, a failed encoding as a logged
 * warning and an empty string. The JPEG code works in pairs: an outer function owns the library's
 * struct and the C++ objects, an inner one calls setjmp and then the library, and the outer one
 * cleans up whichever way the inner one ends.
 */
#include <png.h>

#include <algorithm>
#include <csetjmp>
#include <cstdio>
#include <cstdlib>
#include <cstring>

// Needs size_t and FILE from the headers above.
#include <jpeglib.h>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/graphics/image.h"

namespace engine {
namespace {

DecodedImage refused(std::string reason) { return {{}, std::move(reason)}; }

// The sides come from 32-bit fields, so their product can't overflow in 64 bits; in 32 bits, 65536
// x 65536 would come out as 0 and pass.
bool fits(std::uint64_t width, std::uint64_t height, std::size_t maxPixels) {
  return width > 0 && height > 0 && width * height <= maxPixels;
}

// The texts in a picture are of no use here, and a few bytes of packed ones take gigabytes.
std::string withoutTexts(std::string_view png) {
  // A PNG is an 8-byte signature followed by parts: 4 bytes of length, 4 of name, the content and
  // 4 of checksum, hence 12 bytes around each content.
  constexpr std::size_t kSignature = 8, kAroundContent = 12;
  std::string kept(png.substr(0, kSignature));
  png.remove_prefix(std::min(png.size(), kSignature));
  while (png.size() >= kAroundContent) {
    const std::size_t content = png_get_uint_32(reinterpret_cast<png_const_bytep>(png.data()));
    // The length is only the file's claim, so it is cut to what is left. A part takes at least 12
    // bytes, which makes the loop end; a shorter rest is dropped.
    const std::string_view part = png.substr(0, kAroundContent + std::min(content, png.size()));
    const std::string_view name = part.substr(4, 4);
    if (name != "zTXt" && name != "iTXt") kept += part;
    png.remove_prefix(part.size());
  }
  return kept;
}

DecodedImage decodePng(std::string_view file, std::size_t maxPixels) {
  const std::string bytes = withoutTexts(file);
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) return refused(png.message);
  if (!fits(png.width, png.height, maxPixels)) {
    // After a good header the library holds memory that the finishing read would release, so
    // turning back here has to release it.
    png_image_free(&png);
    return refused("too many pixels");
  }
  // Belongs between the two calls: the first fills in the file's own format, and changing it asks
  // the second to convert to four bytes a pixel.
  png.format = PNG_FORMAT_RGBA;
  Image image(static_cast<int>(png.width), static_cast<int>(png.height));
  if (!png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr)) return refused(png.message);
  return {std::move(image), {}};
}

// The manager has to stay the first member: the callbacks reach the other members by casting the
// pointer to it into one to the whole struct.
struct JpegErrors {
  jpeg_error_mgr manager;
  jpeg_progress_mgr progress;
  std::jmp_buf place;
  char message[JMSG_LENGTH_MAX];
};

void failJpeg(j_common_ptr info) {
  auto* errors = reinterpret_cast<JpegErrors*>(info->err);
  info->err->format_message(info, errors->message);
  std::longjmp(errors->place, 1);
}

// Ten scans or so make a picture. A small file can hold a million, and minutes of work.
void limitScans(j_common_ptr info) {
  constexpr int kMostScans = 100;
  if (reinterpret_cast<j_decompress_ptr>(info)->input_scan_number <= kMostScans) return;
  auto* errors = reinterpret_cast<JpegErrors*>(info->err);
  std::strcpy(errors->message, "too many scans");
  std::longjmp(errors->place, 1);
}

void prepare(JpegErrors& errors) {
  jpeg_std_error(&errors.manager);
  errors.manager.error_exit = failJpeg;
  errors.manager.output_message = [](j_common_ptr) {};  // damaged data is still shown as far as it goes
  errors.message[0] = 0;
}

// The library jumps out of these functions on an error: nothing in them may need a destructor.
bool readJpegHeader(jpeg_decompress_struct& info, JpegErrors& errors, std::string_view bytes) {
  if (setjmp(errors.place) != 0) return false;
  jpeg_create_decompress(&info);
  jpeg_mem_src(&info, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
  jpeg_read_header(&info, TRUE);
  return true;
}

bool readJpegRows(jpeg_decompress_struct& info, JpegErrors& errors, Image& image) {
  // The jump target is set anew because the one from readJpegHeader belongs to a function that has
  // already returned.
  if (setjmp(errors.place) != 0) return false;
  errors.progress.progress_monitor = limitScans;
  // Can't be attached earlier: jpeg_create_decompress clears the struct and keeps the error
  // manager.
  info.progress = &errors.progress;
  // Has to come after jpeg_read_header, which puts a default here, and before decompression
  // starts.
  info.out_color_space = JCS_EXT_RGBA;
  jpeg_start_decompress(&info);
  while (info.output_scanline < info.output_height) {
    JSAMPROW row = reinterpret_cast<JSAMPROW>(&image.at(0, static_cast<int>(info.output_scanline)));
    jpeg_read_scanlines(&info, &row, 1);
  }
  jpeg_finish_decompress(&info);
  return true;
}

DecodedImage decodeJpeg(std::string_view bytes, std::size_t maxPixels) {
  // Zeroed, so that the destroy call at the end also works when creating the struct has failed.
  jpeg_decompress_struct info{};
  JpegErrors errors;
  prepare(errors);
  info.err = &errors.manager;
  DecodedImage result;
  if (!readJpegHeader(info, errors, bytes)) {
    result.error = errors.message;
  } else if (!fits(info.image_width, info.image_height, maxPixels)) {
    result.error = "too many pixels";
  } else {
    result.image = Image(static_cast<int>(info.image_width), static_cast<int>(info.image_height));
    if (!readJpegRows(info, errors, result.image)) result = refused(errors.message);
  }
  jpeg_destroy_decompress(&info);
  return result;
}

bool writeJpeg(jpeg_compress_struct& info, JpegErrors& errors, const Image& image, int quality, unsigned char*& buffer,
               unsigned long& size) {
  if (setjmp(errors.place) != 0) return false;
  jpeg_create_compress(&info);
  jpeg_mem_dest(&info, &buffer, &size);
  info.image_width = static_cast<JDIMENSION>(image.width);
  info.image_height = static_cast<JDIMENSION>(image.height);
  // Four bytes a pixel with the last one ignored, so transparency is lost. Both fields must be set
  // before jpeg_set_defaults, which chooses the file's colour space by them.
  info.input_components = 4;
  info.in_color_space = JCS_EXT_RGBX;
  jpeg_set_defaults(&info);
  jpeg_set_quality(&info, quality, TRUE);
  jpeg_start_compress(&info, TRUE);
  while (info.next_scanline < info.image_height) {
    // The library only reads the row.
    auto* row = reinterpret_cast<JSAMPROW>(const_cast<Color32*>(&image.at(0, static_cast<int>(info.next_scanline))));
    jpeg_write_scanlines(&info, &row, 1);
  }
  jpeg_finish_compress(&info);
  return true;
}

}  // namespace

DecodedImage decodeImage(std::string_view bytes, std::size_t maxPixels) {
  if (startsWith(bytes, "\x89PNG")) return decodePng(bytes, maxPixels);
  if (startsWith(bytes, "\xff\xd8\xff")) return decodeJpeg(bytes, maxPixels);
  return refused("neither PNG nor JPEG");
}

std::string encodePng(const Image& image) {
  if (image.empty()) return {};
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  png.width = static_cast<png_uint_32>(image.width);
  png.height = static_cast<png_uint_32>(image.height);
  png.format = PNG_FORMAT_RGBA;
  png.flags = PNG_IMAGE_FLAG_FAST;
  // Room for the largest possible result; the writing call then puts the real length into size,
  // and the string is cut to it.
  std::string result(PNG_IMAGE_PNG_SIZE_MAX(png), '\0');
  png_alloc_size_t size = result.size();
  if (!png_image_write_to_memory(&png, result.data(), &size, 0, image.pixels.data(), 0, nullptr)) {
    logWarning(std::string("PNG: ") + png.message);
    return {};
  }
  result.resize(size);
  return result;
}

std::string encodeJpeg(const Image& image, int quality) {
  if (image.empty()) return {};
  jpeg_compress_struct info{};
  JpegErrors errors;
  prepare(errors);
  info.err = &errors.manager;
  // Starting from null makes the library allocate the output with malloc, hence std::free below.
  unsigned char* buffer = nullptr;
  unsigned long size = 0;
  std::string result;
  if (writeJpeg(info, errors, image, quality, buffer, size)) {
    result.assign(reinterpret_cast<const char*>(buffer), size);
  } else {
    logWarning(std::string("JPEG: ") + errors.message);
  }
  jpeg_destroy_compress(&info);
  std::free(buffer);
  return result;
}

}  // namespace engine
