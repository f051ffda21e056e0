// Compression, cipher, archives, hash and byte access.
#include <gtest/gtest.h>

#include <cstdint>
#include <filesystem>
#include <fstream>

#include "engine/core/random.h"
#include "engine/data/bytes.h"
#include "engine/data/cipher.h"
#include "engine/data/compress.h"
#include "engine/data/hash.h"
#include "engine/data/zip.h"
#include "mutations.h"

namespace engine {
namespace {

using namespace std::string_literals;

// The seed is fixed, so every call gives the same bytes, and a shorter noise is the beginning of a
// longer one. Such bytes hardly compress, which makes them the counterpart to the repeated 'x'.
std::string noise(std::size_t size) {
  Random random(5);
  std::string bytes;
  while (bytes.size() < size) bytes += static_cast<char>(random.next());
  return bytes;
}

TEST(Compress, EveryLevelReadsBack) {
  const std::string texts[] = {"", "a", std::string(1'000'000, 'x'), noise(100'000)};
  // Levels outside the usual 0 to 9 must work too instead of failing.
  for (int level : {-3, 0, 2, 9, 10, 99}) {
    for (const std::string& plain : texts) {
      const auto packed = compress(plain, level);
      ASSERT_TRUE(packed);
      // The packed form starts with the plain size as four bytes, and the raw stream of
      // deflateRaw() has no such header.
      EXPECT_EQ(packed->substr(0, 4),
                ByteWriter().write<std::uint32_t>(static_cast<std::uint32_t>(plain.size())).view());
      EXPECT_EQ(decompress(*packed), plain);
      EXPECT_EQ(inflateRaw(*deflateRaw(plain, level)), plain);
    }
  }
}

TEST(Compress, NeverGivesMoreThanAllowed) {
  const std::string bomb = *compress(std::string(50'000'000, '\0'), 9);
  EXPECT_TRUE(decompress(bomb, 50'000'000));
  // The limit is inclusive: exactly the plain size passes, one byte less is refused.
  EXPECT_FALSE(decompress(bomb, 49'999'999));
  // Without the size header, the limit has to hold while inflating, as nothing announces the size.
  const std::string_view stream = std::string_view(bomb).substr(4);
  EXPECT_FALSE(inflateRaw(stream, 1000));
  // The low byte comes first, so the header claims 268,435,455 bytes while the stream holds
  // 50,000,000.
  EXPECT_FALSE(decompress("\xff\xff\xff\x0f"s + std::string(stream)));  // claims more than it holds
  EXPECT_FALSE(decompress("\x01\x00\x00\x00"s + std::string(stream)));  // and less
  // Nothing at all, half a header, a header without a stream, and a stream lacking its last byte.
  for (const std::string& broken : {""s, "\x01"s, bomb.substr(0, 4), bomb.substr(0, bomb.size() - 1)}) {
    EXPECT_FALSE(decompress(broken));
  }
}

TEST(Compress, SurvivesMutations) {
  // A changed input may be refused or may still unpack, but it must never exceed the limit.
  forMutations(*compress("some text, some text, some more text", 9), 20000,
               [](const std::string& packed) { EXPECT_LE(decompress(packed, 1000).value_or("").size(), 1000u); });
}

TEST(Cipher, FillsUpToWholeBlocks) {
  const std::string key(32, 'k');
  for (std::size_t size : {0, 1, 15, 16, 17, 1000}) {
    const std::string plain = noise(size);
    const auto sealed = encipher(plain, key);
    ASSERT_TRUE(sealed);
    // Filler is added even to whole blocks, so that its count is there to be read: 15 gives 16, 16
    // gives 32 and 1000 gives 1008.
    EXPECT_EQ(sealed->size(), size / 16 * 16 + 16);
    EXPECT_EQ(decipher(*sealed, key), plain);
  }
  EXPECT_NE(encipher("same", key), encipher("same", key));  // random filler
}

TEST(Cipher, KnownBlock) {
  // The published AES-256 example: key 00..1f, plain 00112233..ff.
  std::string key;
  for (int i = 0; i < 32; ++i) key += static_cast<char>(i);
  std::string plain;
  for (int i = 0; i < 16; ++i) plain += static_cast<char>(i * 0x11);
  // A plain text of 16 bytes fills the first block without random filler, so that block is
  // predictable. The second holds only filler and is left out.
  EXPECT_EQ(encipher(plain, key)->substr(0, 16), "\x8e\xa2\xb7\xca\x51\x67\x45\xbf\xea\xfc\x49\x90\x4b\x49\x60\x89"s);
}

TEST(Cipher, RefusesWhatWasNotEncipheredSo) {
  const std::string key(32, 'k');
  const std::string sealed = *encipher(std::string(20, 'p'), key);
  EXPECT_FALSE(encipher("a", "short key"));
  EXPECT_FALSE(decipher(sealed, "short key"));
  EXPECT_FALSE(decipher("", key));
  // 31 bytes are no whole number of blocks.
  EXPECT_FALSE(decipher(sealed.substr(1), key));
  // Each value of the last byte turns the last block into something else, and one of the 256 is
  // the original. About 16 possible counts among 256 byte values let some others pass, so the test
  // asks for few and not for one.
  int accepted = 0;
  for (int i = 0; i < 256; ++i) {
    std::string changed = sealed;
    changed.back() = static_cast<char>(i);
    if (decipher(changed, key)) ++accepted;
  }
  EXPECT_LT(accepted, 64);  // a wrong last block seldom ends with a possible count
}

TEST(Zip, WritesTheSameBytesAndReadsByName) {
  const std::vector<ZipEntry> entries{{"b/한글.txt", "first"}, {"a.xml", std::string(100'000, 'x')}, {"empty", ""}};
  const auto bytes = writeZip(entries);
  ASSERT_TRUE(bytes);
  // Nothing that varies between calls, such as the time, may enter the archive.
  EXPECT_EQ(writeZip(entries), bytes);
  ZipArchive archive;
  ASSERT_TRUE(archive.openBytes(*bytes)) << archive.error();
  EXPECT_EQ(archive.names(), (std::vector<std::string>{"b/한글.txt", "a.xml", "empty"}));
  for (const ZipEntry& entry : entries) EXPECT_EQ(archive.read(entry.name), entry.bytes);
  EXPECT_FALSE(archive.has("A.xml"));
  EXPECT_FALSE(archive.read("missing"));
  // The limit counts unpacked bytes and is inclusive.
  EXPECT_FALSE(archive.read("a.xml", 99'999));
  EXPECT_TRUE(archive.read("a.xml", 100'000));
  // Readers must stay usable after the archive they came from is emptied. One for a missing name
  // can be made, but gives nothing when called.
  const auto later = archive.reader("a.xml"), missing = archive.reader("missing");
  archive = {};
  EXPECT_EQ(later(), entries[1].bytes);
  EXPECT_FALSE(missing());

  const auto path = std::filesystem::temp_directory_path() / ("zip_test_" + contentHash(*bytes));
  // The temporary stream is closed at the end of this statement, so the file is complete before it
  // is opened below.
  std::ofstream(path, std::ios::binary) << *bytes;
  ZipArchive fromFile;
  EXPECT_TRUE(fromFile.openFile(path.string()));
  EXPECT_EQ(fromFile.read("b/한글.txt"), "first");
  std::filesystem::remove(path);
  EXPECT_FALSE(fromFile.openFile(path.string()));
  EXPECT_FALSE(fromFile.error().empty());
  // A failed open also drops what the archive held before, though a.xml could be read until then.
  EXPECT_FALSE(fromFile.read("a.xml"));
}

TEST(Zip, SurvivesMutations) {
  const std::string good = *writeZip({{"a.txt", "some text, some text"}, {"b.txt", noise(50)}});
  forMutations(good, 20000, [](const std::string& bytes) {
    ZipArchive archive;
    if (!archive.openBytes(bytes)) return;
    // Names and entries of a damaged archive may be anything, so results are ignored. What counts
    // is that reading ends without a crash.
    for (const std::string& name : archive.names()) archive.read(name, 1000);
  });
}

TEST(ContentHash, IsStable) {
  // The expected text is written out, so a change of the algorithm or the length shows here even
  // if the hash still agrees with itself.
  EXPECT_EQ(contentHash(""), "e3b0c44298fc1c149afbf4c8996fb924");
  EXPECT_NE(contentHash("a"), contentHash("b"));
}

TEST(Bytes, ReadBackWhatWasWritten) {
  ByteWriter writer;
  writer.write<std::uint16_t>(0x0201).write<std::int64_t>(-5).write<float>(0.1f).write<bool>(true).bytes("abc");
  const std::string bytes = writer.take();
  // Numbers are stored low byte first: 0x0201 gives 01 02, and -5 starts with fb.
  EXPECT_EQ(bytes.substr(0, 3), "\x01\x02\xfb");
  ByteReader reader(bytes);
  EXPECT_EQ(reader.read<std::uint16_t>(), 0x0201);
  EXPECT_EQ(reader.read<std::int64_t>(), -5);
  EXPECT_EQ(reader.read<float>(), 0.1f);
  EXPECT_TRUE(reader.read<bool>());
  EXPECT_EQ(reader.bytes(3), "abc");
  EXPECT_EQ(reader.remaining(), 0u);
  EXPECT_FALSE(reader.failed());
  // Reading nothing at the very end is no failure.
  EXPECT_EQ(reader.bytes(0), "");
  EXPECT_FALSE(reader.failed());
}

TEST(Bytes, NothingIsReadBehindAFailure) {
  ByteReader reader("\x01\x02\x03");
  EXPECT_EQ(reader.read<std::uint32_t>(), 0u);
  // A failure sticks: the first read wanted four bytes of three, and from then on each read gives
  // zero.
  EXPECT_EQ(reader.read<std::uint8_t>(), 0u);  // although three bytes were left
  EXPECT_TRUE(reader.failed());
  ByteReader huge("ab");
  // Added to the position, such a count could wrap around and seem to fit, so it has to be
  // compared with what remains.
  EXPECT_EQ(huge.bytes(SIZE_MAX), "");
  EXPECT_TRUE(huge.failed());
}

}  // namespace
}  // namespace engine
