#include "engine/data/json.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "records/user_custom_json.h"
#include "tables/folder_table_source.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

using client::eMMOClothPart;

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

// The ready-made avatars in the form of a sign-up, for the accounts that the local servers begin with.
void makeLooks(Workshop& workshop) {
  const client::FolderTableSource source(workshop.target());
  client::MMOResourceTableManager& tables = client::MMOResourceTableManager::Instance();
  tables.Initialize(false, true);
  engine::JsonWriter looks;
  looks.beginArray();
  for (const client::MMOUserPresetData& preset : tables.GetUserPresetTable().userPresetData) {
    writeLook(looks, tables, client::MMOCustomUtility::ConvertToUserCustomData(preset));
  }
  workshop.writeForServers("looks.json", looks.endArray().take());
}

}  // namespace content
