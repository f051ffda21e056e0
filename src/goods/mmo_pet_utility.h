#pragma once

#include <cstdint>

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

// A gift that came while nothing could show it.
void SavePetReward(std::int32_t iItemID, std::int32_t iItemCount);
bool GetSavedPetReward(std::int32_t& iItemID, std::int32_t& iItemCount);
void ClearSavedPetReward();

}  // namespace client::MMOPetUtility
