/*
 * Turns an avatar record into JSON and back. In the body part, meaning lies in the place alone:
 * one array for each custom item, holding one value for each of its detail menus, so both
 * directions walk the same tables and differ only in the form they give to ExchangeCustomField.
 * Fashions and held items are objects with an id, and the game tables tell which slot the id
 * belongs to. The resource manager must be initialized first, or the body is written as an empty
 * array and read without effect.
 */
#include "records/user_custom_json.h"

#include <algorithm>
#include <span>

#include "engine/data/json.h"
#include "records/custom_field.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/game_table_data_util.h"

namespace client {
namespace {

// Base and shadow colours by turns; pairs without texts keep what they have.
void ReadColors(const engine::Json& arrColor, std::span<MMOColorData> listColor) {
  // Text 0 is the base of pair 0, text 1 its shadow, text 5 the shadow of pair 2. Surplus texts
  // are ignored, and an odd count leaves the last shadow alone: three texts set pair 0 and the
  // base of pair 1.
  for (std::size_t i = 0; i < std::min(arrColor.size(), listColor.size() * 2); ++i) {
    engine::Color& color = i % 2 == 0 ? listColor[i / 2].baseColor : listColor[i / 2].shadowColor;
    color = engine::parseColor(arrColor[i].asText());
  }
}

// Offers the same method names as WriteForm, so ExchangeCustomField can take either; kReads tells
// at compile time which way the values go.
struct ReadForm {
  static constexpr bool kReads = true;
  engine::Json kValue;

  void Number(std::int32_t& iValue) { iValue = kValue.asInt(); }
  void Colors(std::span<MMOColorData> listColor) { ReadColors(kValue, listColor); }
};

struct WriteForm {
  static constexpr bool kReads = false;
  engine::JsonWriter& kWriter;

  void Number(std::int32_t iValue) { kWriter.value(iValue); }
  void Colors(std::span<const MMOColorData> listColor) { WriteColors(listColor, kWriter); }
};

void ReadFashion(const engine::Json& objFashion, MMOUserCustomData& kRecord) {
  // A missing "equip" counts as worn; only a present value of 0 or less skips the entry.
  if (objFashion["equip"].exists() && objFashion["equip"].asInt() <= 0) return;
  const std::int32_t id = objFashion["id"].asInt();
  const Data_Fashion* fashion = nullptr;
  // Cloth subtracts 1 without a range check, so a Kind of 0 or above 21 has to be turned away
  // before it is called.
  if (!GameTableDataUtil::Get_Data_Fashion(id, fashion) || fashion->Kind < 1 || fashion->Kind > kClothSlotCount) return;
  MMOUserClothData& cloth = kRecord.Cloth(static_cast<eMMOClothPart>(fashion->Kind));
  cloth.fashionID = id;
  cloth.useOriginalColor = !objFashion["color"].exists();
  if (cloth.useOriginalColor) return;
  // ReadColors leaves pairs without texts alone, so colours of an earlier entry for the same slot
  // would otherwise show through.
  cloth.colors = {};
  ReadColors(objFashion["color"], cloth.colors);
}

// Goes from item id to Data_Item, by its Resource to the model, and by the model's bone to the
// slot. The record stores the item id, and a later item on the same bone replaces the earlier one.
void ReadHeldItem(const engine::Json& objItem, MMOUserCustomData& kRecord) {
  const std::int32_t id = objItem["id"].asInt();
  const Data_Item* item = nullptr;
  if (!GameTableDataUtil::Get_Data_Item(id, item)) return;
  const MMOItemData* model = MMOResourceTableManager::Instance().FindItemData(item->Resource);
  if (model == nullptr) return;
  const auto slot = static_cast<std::size_t>(model->parentBone);
  // A negative bone becomes a huge number here, so this one test rejects it along with Bait.
  if (slot < kRecord.equipItemID.size()) kRecord.equipItemID[slot] = id;
}

}  // namespace

// Writes a flat array in the order that ReadColors expects; the four pairs of a cloth give eight
// texts.
void WriteColors(std::span<const MMOColorData> listColor, engine::JsonWriter& kWriter) {
  kWriter.beginArray();
  for (const MMOColorData& pair : listColor) {
    kWriter.value(engine::colorText(pair.baseColor)).value(engine::colorText(pair.shadowColor));
  }
  kWriter.endArray();
}

bool ToCustomJSON(std::int32_t iLinkType, const MMOUserCustomData& kRecord, engine::JsonWriter& kWriter) {
  const MMOResourceTableManager& tables = MMOResourceTableManager::Instance();
  const MMOItemCustomData* item = tables.FindItemCustomData(iLinkType);
  // Returns before the array is opened, so an unknown link type leaves the writer untouched.
  if (item == nullptr) return false;
  WriteForm form{kWriter};
  kWriter.beginArray();
  for (const std::string& id : item->detailMenuIds) {
    const MMOCustomDetailMenuData* menu = tables.FindCustomDetailMenuData(id);
    // An unknown field keeps its place, so that the ones behind it are found.
    if (menu == nullptr) {
      kWriter.null();
    } else {
      ExchangeCustomField(*menu, kRecord, form);
    }
  }
  kWriter.endArray();
  return true;
}

bool FromCustomJSON(std::int32_t iLinkType, const engine::Json& arrCustomValue, MMOUserCustomData& kRecord) {
  const MMOResourceTableManager& tables = MMOResourceTableManager::Instance();
  const MMOItemCustomData* item = tables.FindItemCustomData(iLinkType);
  if (item == nullptr) return false;
  // Stops at the shorter of the two lists: extra values are ignored, and fields without a value
  // keep what the record holds.
  for (std::size_t i = 0; i < std::min(item->detailMenuIds.size(), arrCustomValue.size()); ++i) {
    const MMOCustomDetailMenuData* menu = tables.FindCustomDetailMenuData(item->detailMenuIds[i]);
    ReadForm form{arrCustomValue[i]};
    // Null is what ToCustomJSON writes for an unknown field, so it means no value and leaves the
    // record unchanged.
    if (menu != nullptr && !form.kValue.isNull()) ExchangeCustomField(*menu, kRecord, form);
  }
  return true;
}

// The item's id is not written; the reader recovers it from the place in this array.
void WriteBody(const MMOUserCustomData& kRecord, engine::JsonWriter& kWriter) {
  kWriter.beginArray();
  for (const MMOItemCustomData& item : MMOResourceTableManager::Instance().GetAllItemCustomData()) {
    ToCustomJSON(item.id, kRecord, kWriter);
  }
  kWriter.endArray();
}

void WriteFashion(const MMOUserCustomData& kRecord, engine::JsonWriter& kWriter) {
  kWriter.beginArray();
  for (std::int32_t part = 1; part <= kClothSlotCount; ++part) {
    const auto clothPart = static_cast<eMMOClothPart>(part);
    const MMOUserClothData& cloth = kRecord.Cloth(clothPart);
    if (cloth.fashionID <= 0 || !MMOCustomUtility::IsServerFashionPart(clothPart)) continue;
    kWriter.beginObject().member("id", cloth.fashionID);
    // Leaving "color" out is how the cloth's own colours are expressed, since ReadFashion sets the
    // flag from its absence.
    if (!cloth.useOriginalColor) WriteColors(cloth.colors, kWriter.key("color"));
    kWriter.endObject();
  }
  kWriter.endArray();
}

MMOUserCustomData ParseUserCustomData(const engine::Json& objData) {
  // Starting with true lets slots that the data never mentions show their cloth's own colours.
  MMOUserCustomData record(true);
  const engine::Json body = objData["body"], fashions = objData["fashion"], items = objData["item"];
  // Place 0 is custom item 1. The body is read before the fashions, so if both name a slot, the
  // fashion list decides the fashion id. An entry with no matching item is passed over.
  for (std::size_t i = 0; i < body.size(); ++i) FromCustomJSON(static_cast<std::int32_t>(i) + 1, body[i], record);
  for (std::size_t i = 0; i < fashions.size(); ++i) ReadFashion(fashions[i], record);
  for (std::size_t i = 0; i < items.size(); ++i) ReadHeldItem(items[i], record);
  return record;
}

}  // namespace client
