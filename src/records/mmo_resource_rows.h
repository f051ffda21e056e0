#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "records/mmo_user_custom_data.h"

// Rows of the avatar's data assets.
namespace client {

enum class eMMOBodyPart : std::int32_t {
  None,
  Body_Neck,
  Body_Torso,
  Body_Arm,
  Body_Hand,
  Body_Pelvis,
  Body_Thigh,
  Body_Foot,
  Body_Head,
  Body_Bald,
  Body_Forearm,
  Body_Leg,
  Count
};

enum class eMMOScalableBone : std::int32_t { None, UnderHat, Count };

enum class eMMORightArmAnimation : std::int32_t { Snack, Weapon, FishingRod, Fish };

enum class eMMOColorPaletteType : std::int32_t {
  None,
  Skin,
  Hair,
  Eye,
  Cloth,
  Dark,
  Shadow_Skin = 101,
  Shadow_Hair,
  Shadow_Eye,
  Shadow_Cloth,
  Shadow_Dark,
  Count
};

enum class eMMOColorPaletteType2 : std::int32_t { None, Skin, Hair, Eye, Cloth, Dark, Count };

// Content may write the names instead of the numbers.
const std::array<const char*, 22>& enumNames(eMMOClothPart);
const std::array<const char*, 7>& enumNames(eMMOAttachableBone);
const std::array<const char*, 12>& enumNames(eMMOBodyPart);
const std::array<const char*, 2>& enumNames(eMMOScalableBone);
const std::array<const char*, 4>& enumNames(eMMORightArmAnimation);
const std::array<const char*, 6>& enumNames(eMMOColorPaletteType2);

struct MMOColorArray {
  static void describe(engine::Description& d);

  std::array<MMOColorData, MMOUserClothData::MAX_COLOR_MASK> colors;
};

// One wearable cloth.
struct MMOClothData {
  static void describe(engine::Description& d);

  std::int32_t id = 0;
  std::string name;
  eMMOClothPart clothPartType{};
  std::string meshPath;  // empty = the renderer keeps its mesh
  std::string materialPath;
  std::int32_t materialIndex = 0;
  std::string texturePath;  // of a tattoo's mask
  std::uint8_t uvIndex = 0;
  engine::Color color;              // of a tattoo
  float weight = 0;                 // of the right arm's animation while worn as a weapon
  float heightOffset = 0;           // lifts the avatar while worn as shoes
  eMMOAttachableBone parentBone{};  // None = skinned to the skeleton
  std::vector<std::uint8_t> changeableColorIndices;
  std::vector<eMMOBodyPart> hiddenBodyParts;
  std::vector<eMMOClothPart> hiddenClothParts;
  std::vector<eMMOScalableBone> scaledBones;
  std::vector<MMOColorArray> defaultColors;
  std::string fxPath;
  eMMOAttachableBone fxParentBone{};
};

struct MMOClothDataGroup {
  static void describe(engine::Description& d);

  eMMOClothPart type{};
  std::vector<MMOClothData> data;
};

// One bone that a slider moves: from minValue at position 0 to maxValue at 255.
struct MMOBoneCustomData {
  enum class eAxis : std::int32_t { None = 0, X = 1, Y = 2, XY = 3, Z = 4, XZ = 5, YZ = 6, All = 7 };
  enum class eTransform : std::int32_t { None, Scale, Position, Rotation };
  static void describe(engine::Description& d);

  std::string boneName;
  eAxis axis{};
  eTransform transform{};
  float minValue = 0;
  float maxValue = 0;
};
const std::array<const char*, 8>& enumNames(MMOBoneCustomData::eAxis);
const std::array<const char*, 4>& enumNames(MMOBoneCustomData::eTransform);

struct MMOBodyCustomData {
  static void describe(engine::Description& d);

  std::string name;
  std::vector<MMOBoneCustomData> boneCustomData;
};

struct MMOBodyPresetData {
  static void describe(engine::Description& d);

  std::string name;
  std::vector<std::uint8_t> values;
};

// A complete ready-made avatar.
struct MMOUserPresetData {
  static void describe(engine::Description& d);

  MMOUserPresetData() { bodyValues.fill(128), faceValues.fill(128); }

  std::int32_t id = 0;
  std::array<std::uint8_t, MMOUserCustomData::MAX_BODY_VALUES> bodyValues;
  std::array<std::uint8_t, MMOUserCustomData::MAX_FACE_VALUES> faceValues;
  decltype(MMOUserCustomData::skinColors) skinColors;
  decltype(MMOUserCustomData::clothData) clothData;
};

// A ready-made outfit.
struct MMOClothPresetData {
  static void describe(engine::Description& d);

  std::int32_t id = 0;
  decltype(MMOUserCustomData::clothData) clothData;
};

struct MMOColorPaletteData {
  static void describe(engine::Description& d);

  eMMOColorPaletteType paletteType{};
  std::vector<engine::Color> colorData;
};

struct MMOColorPaletteData2 {
  static void describe(engine::Description& d);

  eMMOColorPaletteType2 paletteType{};
  std::vector<MMOColorData> colorData;
};

// One field of a custom item: which value of the record it changes.
struct MMOCustomDetailMenuData {
  enum class eDetailType : std::int32_t { Body, Face, SkinColor, Cloth, ClothColor, Count };
  static void describe(engine::Description& d);

  std::string id;
  std::int64_t nameID = 0;
  eDetailType type{};
  std::int32_t index = 0;  // of the slider or skin colour; for clothes the eMMOClothPart
};
const std::array<const char*, 5>& enumNames(MMOCustomDetailMenuData::eDetailType);

// One kind of custom item. Rows and ids in table order are the order on the wire.
struct MMOItemCustomData {
  static void describe(engine::Description& d);

  std::int32_t id = 0;  // a Data_Item.LinkType
  std::string devName;
  std::vector<std::string> detailMenuIds;
};

// The model of a thing that can be held.
struct MMOItemData {
  static void describe(engine::Description& d);

  std::int32_t id = 0;  // a Data_Item.Resource
  std::string name;
  std::string meshPath;
  std::string materialPath;
  float weight = 0;
  eMMOAttachableBone parentBone{};  // also its place among the held items
  eMMORightArmAnimation rightArmAnimation{};
  bool useBothArms = false;
  float scale = 1;
  float uiScale = 1;
  engine::Vec3 uiRotation{0, 0, 0};
  float moveSpeed = 0;
  std::vector<std::uint8_t> area;  // where it can be fished
};

struct MMOFashionList {
  static void describe(engine::Description& d);

  eMMOClothPart type{};
  std::vector<std::int32_t> fashionIds;
};

struct MMOCustomSubMenuData {
  static void describe(engine::Description& d);

  std::string icon;
  std::vector<std::string> detailMenuIds;
  bool hasScrollBar = false;
};

struct MMOCustomMainMenuData {
  static void describe(engine::Description& d);

  std::string icon;
  std::vector<MMOCustomSubMenuData> subMenuData;
};

}  // namespace client
