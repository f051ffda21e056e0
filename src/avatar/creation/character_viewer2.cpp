/*
 * Builds a private creation table that offers far more than the shared one, then starts the editor
 * on it. Load waits for bundles and game tables, copies the shared table, adds a clothing menu,
 * and fills in the fashions and user presets. The base class reads the result through GetTable, so
 * the copy has to be complete before StartEditing hands it to the panels.
 */
#include "avatar/creation/character_viewer2.h"

#include <algorithm>
#include <array>
#include <string>

#include "avatar/creation/random_avatar.h"
#include "avatar/mmo_custom_actor.h"
#include "engine/core/text.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "records/mmo_resource_table_manager.h"
#include "shell/bundles/bundle_manager.h"
#include "tables/game_table_data_loader.h"
#include "tables/game_table_data_util.h"

namespace client {
namespace {

constexpr const char* kClothIcon = "icon_clothingpng";

// Parts that share a menu; the others are on the menus that players see.
const std::vector<std::vector<eMMOClothPart>> kMenus = {
    {eMMOClothPart::InnerUpper, eMMOClothPart::InnerLower, eMMOClothPart::Socks},
    {eMMOClothPart::Upper, eMMOClothPart::Lower, eMMOClothPart::Onepiece},
    {eMMOClothPart::Shoes, eMMOClothPart::Gloves, eMMOClothPart::Hat},
    {eMMOClothPart::Glasses, eMMOClothPart::Mask, eMMOClothPart::Back},
    {eMMOClothPart::Transform, eMMOClothPart::Weapon, eMMOClothPart::Pet},
};

// Each part gives two detail ids made from its lower-cased enum name: a part named Upper gives
// "upper_id" and "upper_color".
MMOCustomMainMenuData ClothMenu() {
  MMOCustomMainMenuData menu;
  menu.icon = kClothIcon;
  for (const auto& parts : kMenus) {
    MMOCustomSubMenuData& sub = menu.subMenuData.emplace_back();
    sub.icon = kClothIcon;
    for (const eMMOClothPart part : parts) {
      const std::string name = engine::toLowerAscii(enumNames(part)[static_cast<std::size_t>(part)]);
      sub.detailMenuIds.push_back(name + "_id");
      sub.detailMenuIds.push_back(name + "_color");
    }
  }
  return menu;
}

std::vector<MMOFashionList> AllFashions() {
  std::vector<MMOFashionList> lists(kClothSlotCount);
  // List i holds the part with value i + 1, so part value 0 has no list.
  for (std::size_t i = 0; i < lists.size(); ++i) lists[i].type = static_cast<eMMOClothPart>(i + 1);
  const auto* table = GameTableDataUtil::GetGameDataList<Data_Fashion>();
  if (table == nullptr) return lists;
  for (const Data_Fashion& row : *table) {
    const MMOClothData* cloth = MMOResourceTableManager::Instance().FindClothData(row.Resource);
    // Two cases fail the range test below and are dropped: a row without cloth data gets
    // lists.size(), and part value 0 wraps round to a huge index when 1 is taken off.
    const auto slot = cloth ? static_cast<std::size_t>(cloth->clothPartType) - 1 : lists.size();
    if (slot < lists.size()) lists[slot].fashionIds.push_back(row.ID);
  }
  return lists;
}

}  // namespace

void MMOCharacterViewer2::onStart() { run(Load()); }

engine::Routine MMOCharacterViewer2::Load() {
  // The actor stays hidden while loading; StartEditing shows it again.
  if (m_kActor) m_kActor->object().setActive(false);
  co_await BundleManager::Initialize();
  GameTableDataLoader::Instance().RealStart();
  while (!GameTableDataLoader::ms_bDone) co_await engine::nextFrame();
  MMOResourceTableManager::Instance().Initialize();

  // This assignment copies, so the changes below leave the manager's table as it was.
  m_kCharacterCreationTable = MMOResourceTableManager::Instance().GetCharacterCreationTable();
  m_kCharacterCreationTable.customMenuData.push_back(ClothMenu());
  m_kCharacterCreationTable.fashionList = AllFashions();
  // The copied preset list is replaced, not extended, or presets in both tables would appear
  // twice.
  m_kCharacterCreationTable.presetList.clear();
  for (const MMOUserPresetData& preset : MMOResourceTableManager::Instance().GetUserPresetTable().userPresetData) {
    m_kCharacterCreationTable.presetList.push_back(preset.id);
  }
  StartEditing(DEFAULT_USER_PRESET_ID);
}

void MMOCharacterViewer2::Randomize(MMOUserCustomData& kRecord) const {
  RandomizeShape(kRecord);
  for (const MMOFashionList& list : m_kCharacterCreationTable.fashionList) {
    RandomizePart(kRecord, list.type, list.fashionIds, FacePaint::LikeClothes);
  }
}

}  // namespace client
