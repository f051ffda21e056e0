#include "engine/core/text.h"
#include "engine/data/compress.h"
#include "engine/data/json.h"
#include "engine/graphics/image.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "records/user_custom_json.h"
#include "tables/folder_table_source.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

using client::eMMOClothPart;

constexpr engine::Color32 kSky{0xBD, 0xE8, 0xF7};  // behind the portraits that clients take, too
constexpr int kPictureLevel = 8;                   // of compression

engine::Image onSky(engine::Image picture) {
  const auto mix = [](int above, int below, int alpha) {
    return static_cast<std::uint8_t>((above * alpha + below * (255 - alpha)) / 255);
  };
  for (engine::Color32& p : picture.pixels) p = {mix(p.r, kSky.r, p.a), mix(p.g, kSky.g, p.a), mix(p.b, kSky.b, p.a)};
  return picture;
}

// In the form in which clients upload theirs. The thumbnail is taken with this content's help, so it may be missing.
void writePortrait(Workshop& workshop, int look, int preset) {
  const std::string folder = "pictures/icons", name = "Preset_thum_" + engine::padded(preset, 2) + ".png";
  if (workshop.list(folder, name).empty()) return;
  const engine::DecodedImage thumbnail = engine::decodeImage(workshop.read(folder + "/" + name).value_or(""));
  if (!thumbnail) return workshop.fault(folder + "/" + name, thumbnail.error);
  const auto file = engine::compress(engine::encodeJpeg(onSky(thumbnail.image)), kPictureLevel);
  workshop.writeForServers("portraits/" + std::to_string(look) + ".jpg", file.value_or(""));
}

void writeLook(engine::JsonWriter& looks, const client::MMOResourceTableManager& tables,
               const client::MMOUserCustomData& record) {
  looks.beginObject().key("body").beginArray();
  for (const client::MMOItemCustomData& item : tables.GetAllItemCustomData()) {
    client::ToCustomJSON(item.id, record, looks);
  }
  looks.endArray().key("fashion").beginArray();
  for (int part = 1; part <= client::kClothSlotCount; ++part) {
    const client::MMOUserClothData& cloth = record.Cloth(static_cast<eMMOClothPart>(part));
    if (cloth.fashionID <= 0 || !client::MMOCustomUtility::IsServerFashionPart(static_cast<eMMOClothPart>(part)))
      continue;
    looks.beginObject().member("id", cloth.fashionID).endObject();
  }
  looks.endArray().endObject();
}

}  // namespace

// The ready-made avatars in the form of a sign-up, and their portraits: for the accounts that the local servers begin
// with.
void makeLooks(Workshop& workshop) {
  const client::FolderTableSource source(workshop.target());
  client::MMOResourceTableManager& tables = client::MMOResourceTableManager::Instance();
  tables.Initialize(false, true);
  engine::JsonWriter looks;
  looks.beginArray();
  int count = 0;
  for (const client::MMOUserPresetData& preset : tables.GetUserPresetTable().userPresetData) {
    writeLook(looks, tables, client::MMOCustomUtility::ConvertToUserCustomData(preset));
    writePortrait(workshop, count, preset.id);
    workshop.offer("look#" + std::to_string(count++));
  }
  workshop.writeForServers("looks.json", looks.endArray().take());
}

}  // namespace content
