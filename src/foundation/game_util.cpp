/*
 * Searches the scene tree, converts texts and colours, keeps texts in the cache folder and
 * measures yaw angles, in free functions that share no state of their own. Loading and saving meet
 * through CachePath, and the three yaw functions build on AngleFromForward.
 */
#include "foundation/game_util.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/core/text.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"

namespace client::GameUtil {

engine::SceneObject* FindChildByName(std::string_view strName, engine::SceneObject* kObject, bool bInactiveToo) {
  // A null object ends here as a null result. The starting object may match even when it is
  // inactive.
  if (kObject == nullptr || kObject->name() == strName) return kObject;
  for (const auto& child : kObject->children()) {
    if (!bInactiveToo && !child->activeSelf()) continue;
    if (engine::SceneObject* found = FindChildByName(strName, child.get(), true)) return found;
  }
  return nullptr;
}

bool IsChildObject(const engine::SceneObject* kParent, const engine::SceneObject* kChild) {
  return kParent && kChild && kChild->isBelow(*kParent);
}

engine::Vec3 GetLocalPos(const engine::SceneObject* kRoot, const engine::SceneObject* kNow) {
  engine::Vec3 sum(0);
  // Turns and scales of the parents don't enter the sum. If kRoot isn't above kNow, the walk goes
  // on to the top of the tree.
  for (; kNow && kNow != kRoot; kNow = kNow->parent()) sum += kNow->localPosition();
  return sum;
}

std::string Base64Encoding(std::string_view strText) { return engine::base64Encode(strText); }

std::string Base64Decoding(std::string_view strBase64) {
  // Backslashes aren't Base64 characters; they come in where a slash was escaped as \/ in JSON.
  const std::optional<std::string> bytes = engine::base64Decode(engine::replaceAll(std::string(strBase64), "\\", ""));
  // What isn't UTF-8 becomes readable on the way there and back.
  return bytes ? engine::toUtf8(engine::toUtf16(*bytes)) : std::string(strBase64);
}

std::string EncodingJsonStringValue(std::string strValue) {
  return engine::replaceAll(std::move(strValue), "\"", "\\\"");
}

std::string DecodingJsonStringValue(std::string strValue) {
  return engine::replaceAll(std::move(strValue), "\\\"", "\"");
}

std::string GetLineFeed(std::string strText) {
  // Has to come before the erasing, which would leave a plain n of each written-out line feed.
  std::string text = engine::replaceAll(std::move(strText), "\\n", "\n");
  std::erase(text, '\\');
  return text;
}

bool IsStringOnlyWord(std::string_view strText) {
  // Judged by whole code points, so a letter of several UTF-8 bytes counts as one. An empty text
  // passes.
  return std::ranges::all_of(engine::toUtf32(strText), engine::isWordCharacter);
}

namespace {

std::string CachePath(const std::string& strFileName) { return engine::Folders::current().cache() + "/" + strFileName; }

}  // namespace

std::string LoadTextFromFile(const std::string& strFileName) {
  return engine::readFile(CachePath(strFileName)).value_or(std::string());
}

void SaveTextToFile(const std::string& strFileName, std::string_view strText) {
  engine::writeFile(CachePath(strFileName), strText);
}

namespace {

// The z of a unit direction is its cosine to forward. Rounding can push it just past 1, where acos
// would give NaN, hence the clamp.
float AngleFromForward(engine::Vec3 vDir) { return std::acos(std::clamp(engine::flatDirection(vDir).z, -1.0f, 1.0f)); }

}  // namespace

float CalcYaw(engine::Vec3 vDir) {
  const float angle = AngleFromForward(vDir);
  // acos gives the same angle to the left and to the right, so the sign of x decides: (-1, 0, 0)
  // has the angle pi/2 and the yaw 3/2 pi, or 270 degrees.
  return vDir.x < 0 ? g_fTwoPi - angle : angle;
}

float CalcYawDeg(engine::Vec3 vDir) { return CalcYaw(vDir) * engine::kRadToDeg; }
float CalcYawDeg2(engine::Vec3 vDir) { return AngleFromForward(vDir) * engine::kRadToDeg; }

std::uint32_t Color32ToUInt(engine::Color32 color) {
  // Widened before the shift, as an alpha of 128 or more would otherwise reach the sign bit of an
  // int.
  return std::uint32_t{color.a} << 24 | std::uint32_t{color.r} << 16 | std::uint32_t{color.g} << 8 | color.b;
}

engine::Color32 UIntToColor32(std::uint32_t iColor) {
  const auto byte = [iColor](int shift) { return static_cast<std::uint8_t>(iColor >> shift); };
  // Red comes first here though alpha is the top byte: 0x80FF0000 gives red 255 and alpha 128.
  return {byte(16), byte(8), byte(0), byte(24)};
}

}  // namespace client::GameUtil
