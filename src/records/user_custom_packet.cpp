/*
 * Turns an avatar record into the bare numbers of a socket message and back. The custom-item table
 * gives the order: ExchangeItem walks the fields of an item for either direction, with ReadForm or
 * WriteForm moving the values, so one loop keeps both ends in step. In a whole record the custom
 * items come first, then the worn fashions, then the held items, the last two each behind a count
 * byte. Nothing marks a field, so one value too few or too many shifts all that follows.
 */
#include "records/user_custom_packet.h"

#include <array>
#include <span>
#include <string>
#include <vector>

#include "engine/core/log.h"
#include "engine/core/math.h"
#include "records/custom_field.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/game_table_data_util.h"

namespace client {
namespace {

// A colour travels as one number, 0xAARRGGBB.
engine::Color FromWord(std::int32_t iWord) {
  const auto word = static_cast<std::uint32_t>(iWord);
  // For 0xFF102030 the shifts by 16, 8, 0 and 24 give red 0x10, green 0x20, blue 0x30 and alpha
  // 0xFF, as the cast to a byte drops the higher bits.
  const auto byte = [word](int shift) { return static_cast<std::uint8_t>(word >> shift); };
  return engine::toColor({byte(16), byte(8), byte(0), byte(24)});
}

std::int32_t ToWord(const engine::Color& kColor) {
  const engine::Color32 c = engine::toColor32(kColor);
  // Widened before the shift: a byte would become a signed int, and an alpha of 0x80 or more
  // shifted by 24 doesn't fit into one.
  return static_cast<std::int32_t>(std::uint32_t{c.a} << 24 | std::uint32_t{c.r} << 16 | std::uint32_t{c.g} << 8 | c.b);
}

// Has the same operations as WriteForm, so a template over the form serves both directions; kReads
// tells at compile time which one it is.
struct ReadForm {
  static constexpr bool kReads = true;
  RecordReader& kReader;

  void Number(std::int32_t& iValue) { iValue = kReader.ReadInt(); }
  void Colors(std::span<MMOColorData> listColor) {
    for (MMOColorData& pair : listColor) {
      pair.baseColor = FromWord(kReader.ReadInt());
      pair.shadowColor = FromWord(kReader.ReadInt());
    }
  }
};

struct WriteForm {
  static constexpr bool kReads = false;
  RecordWriter& kWriter;

  void Number(std::int32_t iValue) { kWriter.WriteInt(iValue); }
  void Colors(std::span<const MMOColorData> listColor) {
    for (const MMOColorData& pair : listColor) {
      kWriter.WriteInt(ToWord(pair.baseColor));
      kWriter.WriteInt(ToWord(pair.shadowColor));
    }
  }
};

// False when a field is unknown; the others are exchanged all the same.
template <class Record, class Form>
bool ExchangeItem(const MMOItemCustomData& kItem, Record& kRecord, Form& kForm) {
  bool complete = true;
  for (const std::string& id : kItem.detailMenuIds) {
    const MMOCustomDetailMenuData* menu = MMOResourceTableManager::Instance().FindCustomDetailMenuData(id);
    // The null test has to come first, as the exchange takes the menu by reference. In the log, 1
    // stands for an id without a menu and 2 for a menu that ExchangeCustomField refuses.
    if (menu != nullptr && ExchangeCustomField(*menu, kRecord, kForm)) continue;
    engine::logWarning(std::string("ParseItemCustomData Error") + (menu == nullptr ? "1" : "2") + ": custom item " +
                       std::to_string(kItem.id) + ", field " + id);
    complete = false;
  }
  return complete;
}

bool ReadFashions(RecordReader& kReader, MMOUserCustomData& kRecord) {
  const int count = kReader.ReadByte();
  // A count equal to kClothSlotCount is refused too, so a writer must stay below it.
  if (count >= kClothSlotCount) return false;
  for (int i = 0; i < count; ++i) {
    const std::int32_t id = kReader.ReadInt();
    const bool colored = kReader.ReadByte() != 0;
    decltype(MMOUserClothData::colors) colors;
    // Read before the fashion is looked up: an entry that is then dropped must still be consumed
    // to its end, or the next id would be taken from its colours.
    if (colored) ReadForm{kReader}.Colors(colors);
    const Data_Fashion* fashion = nullptr;
    if (!GameTableDataUtil::Get_Data_Fashion(id, fashion) || fashion->Kind < 1 || fashion->Kind > kClothSlotCount) {
      continue;
    }
    // The place follows from the table's Kind and not from the message, so of two fashions of one
    // kind the later one stays.
    MMOUserClothData& cloth = kRecord.Cloth(static_cast<eMMOClothPart>(fashion->Kind));
    cloth.fashionID = id;
    cloth.useOriginalColor = !colored;
    if (colored) cloth.colors = colors;
  }
  return true;
}

bool ReadHeldItems(RecordReader& kReader, MMOUserCustomData& kRecord) {
  const int count = kReader.ReadByte();
  if (count >= kHeldItemCount) return false;
  for (int i = 0; i < count; ++i) {
    const std::size_t slot = kReader.ReadByte();
    const std::int32_t id = kReader.ReadInt();
    // A slot out of range costs only its own entry, as both its values have been read by now.
    if (slot < kRecord.equipItemID.size()) kRecord.equipItemID[slot] = id;
  }
  return true;
}

}  // namespace

eUserCustomResult ParseUserCustomPacket(RecordReader& kReader, MMOUserCustomData& kRecord) {
  kRecord.Initialilze(false);
  ReadForm form{kReader};
  for (const MMOItemCustomData& item : MMOResourceTableManager::Instance().GetAllItemCustomData()) {
    ExchangeItem(item, kRecord, form);
  }
  if (!ReadFashions(kReader, kRecord) || !ReadHeldItems(kReader, kRecord)) {
    engine::logWarning("An avatar record has too many fashions or held items");
    return eUserCustomResult::Broken;
  }
  // Checked only after the whole record has been read, so with LacksParts the reader already
  // stands behind it.
  for (const eMMOClothPart part : {eMMOClothPart::Eye, eMMOClothPart::InnerUpper, eMMOClothPart::InnerLower}) {
    if (kRecord.Cloth(part).fashionID <= 0) return eUserCustomResult::LacksParts;
  }
  return eUserCustomResult::Complete;
}

void WriteUserCustomPacket(RecordWriter& kWriter, const MMOUserCustomData& kRecord) {
  WriteForm form{kWriter};
  for (const MMOItemCustomData& item : MMOResourceTableManager::Instance().GetAllItemCustomData()) {
    ExchangeItem(item, kRecord, form);
  }
  std::vector<const MMOUserClothData*> worn;
  for (const MMOUserClothData& cloth : kRecord.clothData) {
    // Stops one short of the number of places, since the reader refuses a full count: with ten
    // places a ninth still goes in (8 + 1 < 10), a tenth is left out.
    if (cloth.fashionID > 0 && worn.size() + 1 < kRecord.clothData.size()) worn.push_back(&cloth);
  }
  kWriter.WriteByte(static_cast<std::uint8_t>(worn.size()));
  for (const MMOUserClothData* cloth : worn) {
    kWriter.WriteInt(cloth->fashionID);
    kWriter.WriteByte(cloth->useOriginalColor ? 0 : 1);
    // After a flag of 0 no colours follow, and the reader counts on that to find the next id.
    if (!cloth->useOriginalColor) form.Colors(cloth->colors);
  }
  // The place without a bone is never shown, and with it the list could be too long for its reader.
  const std::span held = std::span(kRecord.equipItemID).subspan(1);
  kWriter.WriteByte(static_cast<std::uint8_t>(held.size()));
  for (std::size_t i = 0; i < held.size(); ++i) {
    // The span begins at place 1, so held[0] travels as slot 1.
    kWriter.WriteByte(static_cast<std::uint8_t>(i + 1));
    kWriter.WriteInt(held[i]);
  }
}

bool ParseUseCustomItemPacket(RecordReader& kReader, std::int32_t iLinkType, MMOUserCustomData& kRecord) {
  const MMOItemCustomData* item = MMOResourceTableManager::Instance().FindItemCustomData(iLinkType);
  if (item == nullptr) return false;
  ReadForm form{kReader};
  // An unknown field is only logged here; the result is true as long as the item exists.
  ExchangeItem(*item, kRecord, form);
  return true;
}

bool WriteUseCustomItemPacket(RecordWriter& kWriter, std::int32_t iLinkType, const MMOUserCustomData& kRecord) {
  const MMOItemCustomData* item = MMOResourceTableManager::Instance().FindItemCustomData(iLinkType);
  WriteForm form{kWriter};
  // When a field fails, the others have been written to the message all the same.
  return item != nullptr && ExchangeItem(*item, kRecord, form);
}

}  // namespace client
