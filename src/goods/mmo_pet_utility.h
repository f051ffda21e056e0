#pragma once

#include <cstdint>

#include "engine/core/date_time.h"

namespace engine {
class SceneObject;
}

// What everything that shows or keeps pets needs of them. A pet is named by its row among the actors.
namespace client::MMOPetUtility {

// Its figure below that object, as large as the pet is; none where even the stand-in for missing ones is missing.
// Within the interface there is no light: there it is drawn without.
engine::SceneObject* CreatePetModel(std::int32_t iPetID, engine::SceneObject* kParent, bool bUseUnlitShader);

std::int32_t GetNextPetID(std::int32_t iPetID);  // what it grows into; 0: it is grown, or unknown
inline bool IsHungry(std::int32_t iFeedValue) { return iFeedValue <= 30; }

// By the server's clock, in the device's time zone, as the dates of pets are: the device's own clock may be wrong.
engine::DateTime GetNow();
// How much of a cycle of so many minutes has passed since then: 1 and more once it is due. One without length never is.
float GetCycleShare(engine::DateTime dateStart, std::int32_t iMinutes);
// Of what a value can reach; nothing where that isn't known.
inline float GetValueShare(std::int32_t iValue, std::int32_t iMax) {
  return iMax > 0 ? static_cast<float>(iValue) / static_cast<float>(iMax) : 0;
}

// A gift that came while nothing could show it.
void SavePetReward(std::int32_t iItemID, std::int32_t iItemCount);
bool GetSavedPetReward(std::int32_t& iItemID, std::int32_t& iItemCount);
void ClearSavedPetReward();

}  // namespace client::MMOPetUtility
