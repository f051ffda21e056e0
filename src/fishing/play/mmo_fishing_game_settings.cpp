/*
 * Describes the settings to the engine and adds them up from a list of items. One table pairs a
 * setting with its column in Data_Fishing and serves both to clear and to sum, so a value listed
 * there comes from the rows alone, while the others, such as the time limit, the pull speed limits
 * and the curves, keep the default.
 */
#include "fishing/play/mmo_fishing_game_settings.h"

#include <cstdint>
#include <span>

#include "engine/scene/description.h"
#include "fishing/play/mmo_fishing_manager.h"
#include "tables/game_table_data_util.h"

namespace client {
namespace {

using Settings = MMOFishingGameSettings;
using Row = Data_Fishing;

struct Summand {
  float Settings::*value;
  float Row::*column;
};

// A new column needs one line here; both loops in CreateGameSettings() follow.
constexpr Summand kSummands[] = {
    {&Settings::waitingDurationMax, &Row::WaitingDuration},
    {&Settings::hookTouchLimit, &Row::HookTouchLimit},
    {&Settings::hp, &Row::HP},
    {&Settings::startDamage, &Row::StartDamage},
    {&Settings::damage, &Row::Damage},
    {&Settings::recovery, &Row::Recovery},
    {&Settings::damageRange, &Row::DamageRange},
    {&Settings::pullVelocityBounce, &Row::PullVelocityBounce},
    {&Settings::fishSpeed, &Row::FishSpeed},
    {&Settings::fishMoveRangeMin, &Row::FishMoveRangeMin},
    {&Settings::fishMoveRangeMax, &Row::FishMoveRangeMax},
    {&Settings::fishMoveCycleMin, &Row::FishMoveCycleMin},
    {&Settings::fishMoveCycleMax, &Row::FishMoveCycleMax},
    {&Settings::fishSpeed2, &Row::FishSpeed2},
    {&Settings::fishMoveRangeMin2, &Row::FishMoveRangeMin2},
    {&Settings::fishMoveRangeMax2, &Row::FishMoveRangeMax2},
    {&Settings::fishPattern2Rate, &Row::FishPattern2Rate},
};

}  // namespace

// The name is taken from the member itself, so renaming a member also renames its described field.
// The leading dot lets several follow one d as a chain.
#define FIELD(name) .field(#name, &Settings::name)

void MMOFishingGameSettings::describe(engine::Description& d) {
  d FIELD(waitingDurationMax) FIELD(hookTouchLimit) FIELD(hp) FIELD(startDamage) FIELD(damage) FIELD(recovery);
  d FIELD(damageRange) FIELD(pullVelocityBounce) FIELD(fishSpeed) FIELD(fishMoveRangeMin) FIELD(fishMoveRangeMax);
  d FIELD(fishMoveCycleMin) FIELD(fishMoveCycleMax) FIELD(fishSpeed2) FIELD(fishMoveRangeMin2);
  d FIELD(fishMoveRangeMax2) FIELD(fishPattern2Rate) FIELD(timeLimit) FIELD(waitingDurationMin);
  d FIELD(pullStartVelocity) FIELD(pullMaxVelocity) FIELD(pullMinVelocity) FIELD(pullInputAccel);
  d FIELD(pullOppositeAccel) FIELD(fishJitterSpeed) FIELD(fishJitterRange) FIELD(fishJitterCurve) FIELD(fishMoveCurve);
}

#undef FIELD

MMOFishingGameSettings MMOFishingManager::CreateGameSettings(const MMOFishingGameSettings& kDefault,
                                                             std::span<const std::int32_t> arrItemID) {
  MMOFishingGameSettings settings = kDefault;
  // Cleared before the sum, or the defaults would count as one more item; without a known row
  // these values stay 0.
  for (const Summand& summand : kSummands) settings.*summand.value = 0;
  for (const std::int32_t item : arrItemID) {
    const Row* const row = GameTableDataUtil::GetGameData<Row>(item);
    if (row == nullptr) continue;
    // Rows of 60 and 40 HP make 100, and an item listed twice counts twice.
    for (const Summand& summand : kSummands) settings.*summand.value += row->*summand.column;
  }
  return settings;
}

}  // namespace client
