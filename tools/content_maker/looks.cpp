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

constexpr engine::Color32 kSky{0xBD, 0xE8, 0xF7};  // behind the portraits that clients take, too
constexpr int kPictureLevel = 8;                   // of compression

engine::Image onSky(engine::Image picture) {
  const auto mix = [](int above, int below, int alpha) {
    return static_cast<std::uint8_t>((above * alpha + below * (255 - alpha)) / 255);
  };
  for (engine::Color32& p : picture.pixels) p = {mix(p.r, kSky.r, p.a), mix(p.g, kSky.g, p.a), mix(p.b, kSky.b, p.a)};
  return picture;
}

// In the form in which clients upload theirs. The picture is taken with this content's help, so it may be missing.
void writePortrait(Workshop& workshop, int look, int preset) {
  const std::string folder = "portraits", name = std::to_string(preset) + ".png";
  if (workshop.list(folder, name).empty()) return;
  const engine::DecodedImage picture = engine::decodeImage(workshop.read(folder + "/" + name).value_or(""));
  if (!picture) return workshop.fault(folder + "/" + name, picture.error);
  const auto file = engine::compress(engine::encodeJpeg(onSky(picture.image)), kPictureLevel);
  workshop.writeForServers("portraits/" + std::to_string(look) + ".jpg", file.value_or(""));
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
    const client::MMOUserCustomData look = client::MMOCustomUtility::ConvertToUserCustomData(preset);
    client::WriteBody(look, looks.beginObject().key("body"));
    client::WriteFashion(look, looks.key("fashion"));
    looks.endObject();
    writePortrait(workshop, count, preset.id);
    workshop.offer("look#" + std::to_string(count++));
  }
  workshop.writeForServers("looks.json", looks.endArray().take());
}

}  // namespace content
