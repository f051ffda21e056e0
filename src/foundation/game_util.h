#pragma once

#include <cstddef>
#include <cstdint>
#include <iterator>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/math.h"
#include "engine/core/random.h"
#include "engine/scene/scene_object.h"

// Small helpers that every part of the client uses. Missing input gives a neutral result.
namespace client::GameUtil {

// Preferences in which several screens look.

// --- scene tree ---

// Depth first, the object itself included. Without inactive children only the object's direct
// ones are left out: what stands below the others is always searched.
engine::SceneObject* FindChildByName(std::string_view strName, engine::SceneObject* kObject, bool bInactiveToo);
bool IsChildObject(const engine::SceneObject* kParent, const engine::SceneObject* kChild);
// The sum of the local positions from the object up to the root, without it.
engine::Vec3 GetLocalPos(const engine::SceneObject* kRoot, const engine::SceneObject* kNow);

// --- texts ---

std::string Base64Encoding(std::string_view strText);
std::string Base64Decoding(std::string_view strBase64);  // the text itself where it isn't Base64
// The server wants its quotes inside a JSON value escaped once more.
std::string EncodingJsonStringValue(std::string strValue);
std::string DecodingJsonStringValue(std::string strValue);
std::string GetLineFeed(std::string strText);  // written-out "\n" become line feeds, other backslashes go
bool IsStringOnlyWord(std::string_view strText);

// The member of that exact name, for enumerations that know their names.
template <class E>
E ConvertStringToEnum(std::string_view strName, E eDefault) {
  const auto& names = enumNames(eDefault);
  for (std::size_t i = 0; i < std::size(names); ++i) {
    if (strName == std::data(names)[i]) return static_cast<E>(i);
  }
  return eDefault;
}

// Texts in the client's cache folder; what was never saved reads as empty.
std::string LoadTextFromFile(const std::string& strFileName);
void SaveTextToFile(const std::string& strFileName, std::string_view strText);

// --- numbers ---

inline constexpr float g_fTwoPi = 6.2831855f;

inline int GetRandom(int iMin, int iMax) { return engine::Random::shared().range(iMin, iMax); }  // below iMax

// The items in random order; the given list is left empty.
template <class T>
std::vector<T> RandomizeList(std::vector<T>& list) {
  std::vector<T> mixed;
  mixed.reserve(list.size());
  while (!list.empty()) {
    const auto picked = list.begin() + GetRandom(0, static_cast<int>(list.size()));
    mixed.push_back(std::move(*picked));
    list.erase(picked);
  }
  return mixed;
}

// The direction's turn away from forward, seen from above: 0 to 2 pi, in degrees, or to either side alike.
float CalcYaw(engine::Vec3 vDir);
float CalcYawDeg(engine::Vec3 vDir);
float CalcYawDeg2(engine::Vec3 vDir);

// Colours as messages carry them: 0xAARRGGBB.
std::uint32_t Color32ToUInt(engine::Color32 color);
engine::Color32 UIntToColor32(std::uint32_t iColor);

}  // namespace client::GameUtil
