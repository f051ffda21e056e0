#pragma once

#include <array>
#include <cstdint>

#include "engine/core/math.h"

namespace engine {
class Description;
}

namespace client {

// The clothing parts. A part's slot in the record is its number less 1.
enum class eMMOClothPart : std::int32_t {
  None,
  Tattoo_Lip,
  Tattoo_Eyes,
  Eye,
  Hair,
  Upper,
  Lower,
  Onepiece,
  InnerUpper,
  InnerLower,
  Socks,
  Shoes,
  Gloves,
  Hat,
  Glasses,
  Mask,
  Back,
  Transform,
  Weapon,
  Tattoo_Cheek,
  Pet,
  Unused1,
  Count
};

// Where an avatar carries things; the number is also the place among the record's held items.
enum class eMMOAttachableBone : std::int32_t {
  None,
  Head,
  Back,
  Weapon,
  Pet,
  LeftHand,
  RightHand,
  Count,
  Bait = 1000,  // a bag's equip slot, never a place in the record
};

// The two colours that a material uses for one of its colour channels. All zero unless set.
struct MMOColorData {
  static const MMOColorData Default;  // white with a grey shadow

  engine::Color baseColor{0, 0, 0, 0};
  engine::Color shadowColor{0, 0, 0, 0};

  friend bool operator==(const MMOColorData&, const MMOColorData&) = default;
};

inline constexpr int kClothSlotCount = static_cast<int>(eMMOClothPart::Count) - 1;
inline constexpr int kHeldItemCount = static_cast<int>(eMMOAttachableBone::Count);

// What is worn in one slot.
struct MMOUserClothData {
  static constexpr int MAX_COLOR_MASK = 4;
  static void describe(engine::Description& d);

  std::int32_t fashionID = 0;  // 0 = nothing
  std::int32_t clothID = 0;    // the cloth that the dressed avatar put on for that fashion
  std::array<MMOColorData, MAX_COLOR_MASK> colors;
  bool useOriginalColor = false;  // the cloth's own colours instead of these

  friend bool operator==(const MMOUserClothData&, const MMOUserClothData&) = default;
};

// Everything that makes one avatar look as it does. Copied and compared as a value.
struct MMOUserCustomData {
  static constexpr int MAX_BODY_VALUES = 20;
  static constexpr int MAX_FACE_VALUES = 30;
  enum class eSkinColorIndex : std::int32_t { Skin, Eyebrows, Eyelashes, Count };

  std::array<std::uint8_t, MAX_BODY_VALUES> bodyValues;  // slider positions, 128 is neutral
  std::array<std::uint8_t, MAX_FACE_VALUES> faceValues;
  std::array<MMOColorData, static_cast<int>(eSkinColorIndex::Count)> skinColors;
  std::array<MMOUserClothData, kClothSlotCount> clothData;
  std::array<std::int32_t, kHeldItemCount> equipItemID{};  // by eMMOAttachableBone; 0 = nothing

  MMOUserCustomData() { Initialilze(false); }
  explicit MMOUserCustomData(bool bUseOriginalColor) { Initialilze(bUseOriginalColor); }
  void Initialilze(bool bUseOriginalColor);

  MMOUserClothData& Cloth(eMMOClothPart ePart) { return clothData[static_cast<std::size_t>(ePart) - 1]; }
  const MMOUserClothData& Cloth(eMMOClothPart ePart) const { return clothData[static_cast<std::size_t>(ePart) - 1]; }

  friend bool operator==(const MMOUserCustomData&, const MMOUserCustomData&) = default;
};

}  // namespace client
