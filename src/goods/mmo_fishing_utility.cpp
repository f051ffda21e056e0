/*
 * Builds the descriptions of fishing items and finds their looks. The item's row decides the way:
 * a rod gets a line for each value in kRodLines that differs from its base, others get their own
 * text, and a fish also the names of its habitats. DescribeRod walks the table and leaves the
 * arithmetic, and the dropping of unchanged values, to the longer MakeFishingDescription.
 */
#include "goods/mmo_fishing_utility.h"

#include "engine/core/text.h"
#include "goods/string_ids.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/game_table_data_util.h"
#include "tables/string_manager.h"

namespace client {
namespace {

struct RodLine {
  std::int64_t lStringID;
  float Data_Fishing::*value;
  float fBase = 0;
  float fMultiplier = 1;
  bool bPercent = false;
};

// The order here is the order of the lines shown. Fields left out mean base 0, factor 1 and no
// percent.
constexpr RodLine kRodLines[] = {
    {string_id::RodWaitingTime, &Data_Fishing::WaitingDuration, 10},
    {string_id::RodTimeToHook, &Data_Fishing::HookTouchLimit},
    {string_id::RodStrength, &Data_Fishing::HP},
    {string_id::RodFirstPull, &Data_Fishing::StartDamage, 0, 100},
    {string_id::RodPull, &Data_Fishing::Damage, 0, 100},
    {string_id::RodRecovery, &Data_Fishing::Recovery},
    {string_id::RodReach, &Data_Fishing::DamageRange, 0.1f, 100, true},
    {string_id::RodBounce, &Data_Fishing::PullVelocityBounce, 0.9f, 100, true},
    {string_id::RodSpeed, &Data_Fishing::FishSpeed, 0, 100},
    {string_id::RodShortestRun, &Data_Fishing::FishMoveRangeMin},
    {string_id::RodLongestRun, &Data_Fishing::FishMoveRangeMax},
    {string_id::RodShortestTurn, &Data_Fishing::FishMoveCycleMin},
    {string_id::RodLongestTurn, &Data_Fishing::FishMoveCycleMax},
};

std::string DescribeRod(const Data_Fishing& kRod) {
  std::string text;
  for (const RodLine& line : kRodLines) {
    text += MMOFishingUtility::MakeFishingDescription(line.lStringID, kRod.*line.value, line.fBase, line.fMultiplier,
                                                      line.bPercent);
  }
  // Lines come with a newline at their end; the last one has nothing to part.
  if (!text.empty()) text.pop_back();
  return text;
}

std::string GetHabitatName(int iHabitat) {
  constexpr int kFirstLater = 13;
  // Habitat 12 gives 20100274 and 13 gives 20100302; 0 would give the heading itself.
  return StringManager::GetString((iHabitat < kFirstLater ? string_id::Habitat : string_id::LaterHabitats) + iHabitat);
}

std::string DescribeHabitats(const Data_Item& kFish) {
  const MMOItemData* const model = MMOResourceTableManager::Instance().FindItemData(kFish.Resource);
  if (model == nullptr || model->area.empty()) return {};
  std::string names;
  for (const std::uint8_t& habitat : model->area) {
    // Addresses are compared, not values, so a repeat of the first habitat still gets its comma.
    names += (&habitat != &model->area.front() ? ", " : "") + GetHabitatName(habitat);
  }
  return engine::fill("\n[c][33aa00]({0}: {1})", {StringManager::GetString(string_id::Habitat), names});
}

}  // namespace

const MMOItemData* MMOFishingUtility::FindLook(std::int32_t iItemID) {
  const Data_Item* const item = GameTableDataUtil::GetGameData<Data_Item>(iItemID);
  return item != nullptr && item->Resource > 0 ? MMOResourceTableManager::Instance().FindItemData(item->Resource)
                                               : nullptr;
}

std::string MMOFishingUtility::MakeFishingDescription(std::int32_t iItemID) {
  const Data_Item* const item = GameTableDataUtil::GetGameData<Data_Item>(iItemID);
  if (item == nullptr) return {};
  const Data_Fishing* const rod =
      item->Type == Data_Item::kRod ? GameTableDataUtil::GetGameData<Data_Fishing>(iItemID) : nullptr;
  // A rod without a row in Data_Fishing falls through to its own text.
  if (rod != nullptr) return DescribeRod(*rod);
  return StringManager::GetString(item->DescID) + (item->Type == Data_Item::kFish ? DescribeHabitats(*item) : "");
}

std::string MMOFishingUtility::MakeFishingDescription(std::int64_t lStringID, float fValue, float fBase,
                                                      float fMultiplier, bool bPercent) {
  // In percent the base must not be 0. A reach of 0.12 against 0.1 gives 0.2, which is shown as
  // +20%.
  const float difference = bPercent ? fValue / fBase - 1 : fValue - fBase;
  // The first test also catches 0 against 0 in percent, which would be no number; the second
  // catches a quotient that rounds to 1.
  if (fValue == fBase || difference == 0) return {};
  const float shown = difference * fMultiplier;
  // With base 0 the value is an amount and not a change, so it gets no plus.
  const std::string sign = fBase != 0 && shown > 0 ? "+" : "";
  return StringManager::GetString(lStringID) + " " + sign + engine::upTo(shown, 1) + (bPercent ? "%" : "") + "\n";
}

}  // namespace client
