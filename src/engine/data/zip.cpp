/*
 * Reads and writes zip archives through libzip, in memory or from a file. Both opening ways end in
 * openSource(), which settles who frees the libzip source, and put the result into a new Impl that
 * replaces the old one. Reading copies an entry out piece by piece under a size limit. writeZip()
 * goes the other way: it builds an archive over a growing memory buffer, closes it to have it
 * written, and then reads the buffer back.
 */
#include "engine/data/zip.h"

#include <zip.h>

#include <algorithm>

namespace engine {
namespace {

struct DropArchive {
  // Closes without writing, which suits archives opened for reading as well as those given up half
  // built.
  void operator()(zip_t* archive) const { zip_discard(archive); }
};
struct CloseEntry {
  void operator()(zip_file_t* file) const { zip_fclose(file); }
};
struct FreeSource {
  void operator()(zip_source_t* source) const { zip_source_free(source); }
};
using ArchivePtr = std::unique_ptr<zip_t, DropArchive>;
using SourcePtr = std::unique_ptr<zip_source_t, FreeSource>;

// Takes the source over.
ArchivePtr openSource(zip_source_t* source, int flags, std::string& error) {
  zip_error_t code;
  zip_error_init(&code);
  ArchivePtr archive(source != nullptr ? zip_open_from_source(source, flags, &code) : nullptr);
  // Once opened, the archive owns the source. After a failure it is still ours and has to be freed
  // here.
  if (!archive) {
    error = zip_error_strerror(&code);
    zip_source_free(source);
  }
  zip_error_fini(&code);
  return archive;
}

std::optional<std::string> readSource(zip_source_t* source) {
  if (zip_source_open(source) != 0) return std::nullopt;
  std::string bytes;
  // Seeking to the end tells the size for one single read. An empty buffer or a short read counts
  // as a failure.
  if (zip_source_seek(source, 0, SEEK_END) == 0) {
    bytes.resize(static_cast<std::size_t>(std::max<zip_int64_t>(zip_source_tell(source), 0)));
    zip_source_seek(source, 0, SEEK_SET);
  }
  const zip_int64_t count = zip_source_read(source, bytes.data(), bytes.size());
  zip_source_close(source);
  if (bytes.empty() || count != static_cast<zip_int64_t>(bytes.size())) return std::nullopt;
  return bytes;
}

// The last 0 tells libzip not to free the bytes; it doesn't copy them either, so the entry must
// stay unchanged until zip_close() has written it.
bool addEntry(zip_t* archive, const ZipEntry& entry) {
  zip_source_t* content = zip_source_buffer(archive, entry.bytes.data(), entry.bytes.size(), 0);
  const zip_int64_t index = zip_file_add(archive, entry.name.c_str(), content, ZIP_FL_ENC_UTF_8);
  // Only a successful add hands the content over to the archive.
  if (index < 0) {
    zip_source_free(content);
    return false;
  }
  // The first day a zip archive knows: the clock must not show in the bytes.
  constexpr zip_uint16_t kFirstDay = 1 << 5 | 1;
  // Day 1 sits in the low five bits and month 1 above them, making 33; the year bits stay 0, which
  // stands for 1980.
  return zip_file_set_dostime(archive, static_cast<zip_uint64_t>(index), 0, kFirstDay, 0) == 0;
}

}  // namespace

struct ZipArchive::Impl {
  // Declared before the archive and so destroyed after it, because the archive reads from these
  // bytes without owning them.
  std::shared_ptr<const std::string> bytes;
  ArchivePtr archive;
};

ZipArchive::ZipArchive() = default;
ZipArchive::~ZipArchive() = default;
ZipArchive::ZipArchive(ZipArchive&&) noexcept = default;
ZipArchive& ZipArchive::operator=(ZipArchive&&) noexcept = default;

bool ZipArchive::openBytes(std::string bytes) {
  if (bytes.empty()) {  // which would pass as an archive without entries
    impl_ = nullptr;
    error_ = "nothing in it";
    return false;
  }
  return openShared(std::make_shared<const std::string>(std::move(bytes)));
}

bool ZipArchive::openShared(std::shared_ptr<const std::string> bytes) {
  auto opened = std::make_unique<Impl>();
  opened->bytes = std::move(bytes);
  error_.clear();
  opened->archive = openSource(zip_source_buffer_create(opened->bytes->data(), opened->bytes->size(), 0, nullptr),
                               ZIP_RDONLY, error_);
  // A failure drops the archive that was open before, too.
  impl_ = opened->archive ? std::move(opened) : nullptr;
  return impl_ != nullptr;
}

bool ZipArchive::openFile(const std::string& path) {
  auto opened = std::make_unique<Impl>();
  error_.clear();
  // Start 0 and length -1 take the whole file. Impl::bytes stays null on this path, so a reader()
  // made from it gives none.
  opened->archive = openSource(zip_source_file_create(path.c_str(), 0, -1, nullptr), ZIP_RDONLY, error_);
  impl_ = opened->archive ? std::move(opened) : nullptr;
  return impl_ != nullptr;
}

std::vector<std::string> ZipArchive::names() const {
  std::vector<std::string> names;
  const zip_int64_t count = impl_ ? zip_get_num_entries(impl_->archive.get(), 0) : 0;
  for (zip_int64_t i = 0; i < count; ++i) {
    const char* name = zip_get_name(impl_->archive.get(), static_cast<zip_uint64_t>(i), 0);
    if (name != nullptr) names.emplace_back(name);
  }
  return names;
}

bool ZipArchive::has(std::string_view name) const {
  return impl_ && zip_name_locate(impl_->archive.get(), std::string(name).c_str(), 0) >= 0;
}

std::optional<std::string> ZipArchive::read(std::string_view name, std::size_t largest) const {
  if (!impl_) return std::nullopt;
  const std::unique_ptr<zip_file_t, CloseEntry> file(zip_fopen(impl_->archive.get(), std::string(name).c_str(), 0));
  if (!file) return std::nullopt;
  // The length that the archive claims is not to be trusted: read until the end.
  std::string bytes;
  char piece[32 * 1024];
  while (true) {
    const zip_int64_t count = zip_fread(file.get(), piece, sizeof piece);
    // The sign is tested first, because a negative count would turn huge in the cast. With a limit
    // of 40000, pieces of 32768 and 7232 bytes still pass; one byte more gives none.
    if (count < 0 || bytes.size() + static_cast<std::size_t>(count) > largest) return std::nullopt;
    if (count == 0) return bytes;
    bytes.append(piece, static_cast<std::size_t>(count));
  }
}

// An open archive is for one thread, its bytes are for all.
std::function<std::optional<std::string>()> ZipArchive::reader(std::string name) const {
  // Captures a share of the bytes instead of this, and each call opens an archive of its own over
  // them.
  return [bytes = impl_ ? impl_->bytes : nullptr, name = std::move(name)]() -> std::optional<std::string> {
    ZipArchive archive;
    return bytes && archive.openShared(bytes) ? archive.read(name) : std::nullopt;
  };
}

std::optional<std::string> writeZip(const std::vector<ZipEntry>& entries) {
  const SourcePtr target(zip_source_buffer_create(nullptr, 0, 0, nullptr));
  if (!target) return std::nullopt;
  // There are two shares now: target's, which keeps the buffer readable after closing, and one for
  // the archive, which openSource() gives back if opening fails.
  zip_source_keep(target.get());  // the archive drops its own share when it closes
  std::string error;
  ArchivePtr archive = openSource(target.get(), ZIP_TRUNCATE, error);
  if (!archive) return std::nullopt;
  for (const ZipEntry& entry : entries) {
    if (!addEntry(archive.get(), entry)) return std::nullopt;
  }
  if (zip_close(archive.get()) != 0) return std::nullopt;
  // A successful zip_close() has already freed the archive, so the pointer must let go of it.
  // After a failed one the archive still exists and is discarded on return.
  static_cast<void>(archive.release());
  return readSource(target.get());
}

}  // namespace engine
