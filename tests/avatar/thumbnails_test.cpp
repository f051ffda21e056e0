/*
 * Looks for a PNG for the icon of each fashion row and for each preset, so that a row added
 * without a picture fails under that picture's name. The file has to be readable; what is in it is
 * not checked.
 */
#include <gtest/gtest.h>

#include "engine/core/text.h"
#include "engine/files/files.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/game_table_data_util.h"
#include "tools/avatar_studio/avatar_studio.h"

namespace client {
namespace {

// Missing ones are made by the build's target "thumbnails".
TEST(Thumbnails, ShowAllClothesAndReadyMadeAvatars) {
  const AvatarStudio studio(CLIENT_CONTENT);
  const auto expectPicture = [](const std::string& name) {
    EXPECT_TRUE(engine::readFile(CLIENT_ROOT "/content/pictures/icons/" + name + ".png")) << name;
  };
  for (const Data_Fashion& fashion : *GameTableDataUtil::GetGameDataList<Data_Fashion>()) expectPicture(fashion.Icon);
  for (const MMOUserPresetData& preset : MMOResourceTableManager::Instance().GetUserPresetTable().userPresetData) {
    // Preset 3 needs Preset_thum_03.
    expectPicture("Preset_thum_" + engine::padded(preset.id, 2));
  }
}

}  // namespace
}  // namespace client
