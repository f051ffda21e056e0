/*
 * Ties the enums and rows of the avatar tables to the names used in content. Each enumNames
 * overload returns the names of one enum, chosen by the type of its unnamed parameter, whose value
 * is not used. Each describe function registers the members of one row through FIELD, which needs
 * a local alias called Row. The ValueTraits specialisation for colour pairs has to be included
 * before any field that holds such a pair is described.
 */
#include "records/mmo_resource_rows.h"

#include "engine/scene/description.h"
#include "engine/scene/fixed_list.h"
#include "records/color_pair_value.h"

// Each function below names the fields of its Row once, as content writes them.
#define FIELD(name) .field(#name, &Row::name)

namespace client {

// The same order as kPartFacts, which has to grow together with this list. With too few names the
// array would end in null pointers; with too many it would not compile.
const std::array<const char*, 22>& enumNames(eMMOClothPart) {
  // Static, so the returned reference stays valid after the call.
  static constexpr std::array<const char*, 22> kNames{
      "None",       "Tattoo_Lip", "Tattoo_Eyes", "Eye",          "Hair",   "Upper",  "Lower",   "Onepiece",
      "InnerUpper", "InnerLower", "Socks",       "Shoes",        "Gloves", "Hat",    "Glasses", "Mask",
      "Back",       "Transform",  "Weapon",      "Tattoo_Cheek", "Pet",    "Unused1"};
  return kNames;
}

// The same order as kBoneNames, where LeftHand, for example, has "cc_weapon.l" at the same place.
const std::array<const char*, 7>& enumNames(eMMOAttachableBone) {
  static constexpr std::array<const char*, 7> kNames{"None", "Head", "Back", "Weapon", "Pet", "LeftHand", "RightHand"};
  return kNames;
}

// Forearm and Leg stand at the end, away from Arm and Thigh, which is why IsUpperBody and
// IsLowerBody test them outside their ranges.
const std::array<const char*, 12>& enumNames(eMMOBodyPart) {
  static constexpr std::array<const char*, 12> kNames{"None",      "Body_Neck",   "Body_Torso",   "Body_Arm",
                                                      "Body_Hand", "Body_Pelvis", "Body_Thigh",   "Body_Foot",
                                                      "Body_Head", "Body_Bald",   "Body_Forearm", "Body_Leg"};
  return kNames;
}

const std::array<const char*, 2>& enumNames(eMMOScalableBone) {
  static constexpr std::array<const char*, 2> kNames{"None", "UnderHat"};
  return kNames;
}

// There is no None here: the first place already is a real animation.
const std::array<const char*, 4>& enumNames(eMMORightArmAnimation) {
  static constexpr std::array<const char*, 4> kNames{"Snack", "Weapon", "FishingRod", "Fish"};
  return kNames;
}

const std::array<const char*, 6>& enumNames(eMMOColorPaletteType2) {
  static constexpr std::array<const char*, 6> kNames{"None", "Skin", "Hair", "Eye", "Cloth", "Dark"};
  return kNames;
}

// Places add up like bits: X is 1, Y is 2 and Z is 4, so XZ stands at 1 + 4 = 5 and All at 1 + 2 +
// 4 = 7. Reordering the names would break this.
const std::array<const char*, 8>& enumNames(MMOBoneCustomData::eAxis) {
  static constexpr std::array<const char*, 8> kNames{"None", "X", "Y", "XY", "Z", "XZ", "YZ", "All"};
  return kNames;
}

const std::array<const char*, 4>& enumNames(MMOBoneCustomData::eTransform) {
  static constexpr std::array<const char*, 4> kNames{"None", "Scale", "Position", "Rotation"};
  return kNames;
}

// Starts with Body and has no None, so the first place is already a usable field type.
const std::array<const char*, 5>& enumNames(MMOCustomDetailMenuData::eDetailType) {
  static constexpr std::array<const char*, 5> kNames{"Body", "Face", "SkinColor", "Cloth", "ClothColor"};
  return kNames;
}

void MMOColorArray::describe(engine::Description& d) {
  using Row = MMOColorArray;
  // Expands to d.field("colors", &Row::colors). The member's name is also its key in content, so
  // renaming a member changes the key that is looked for.
  d FIELD(colors);
}

void MMOClothData::describe(engine::Description& d) {
  using Row = MMOClothData;
  // One chain of calls on d; the deeper indentation of the following lines carries no meaning.
  d FIELD(id) FIELD(name) FIELD(clothPartType) FIELD(meshPath) FIELD(materialPath) FIELD(materialIndex)
      FIELD(texturePath) FIELD(uvIndex) FIELD(color) FIELD(weight) FIELD(heightOffset) FIELD(parentBone)
          FIELD(changeableColorIndices) FIELD(hiddenBodyParts) FIELD(hiddenClothParts) FIELD(scaledBones)
              FIELD(defaultColors) FIELD(fxPath) FIELD(fxParentBone);
}

void MMOClothDataGroup::describe(engine::Description& d) {
  using Row = MMOClothDataGroup;
  d FIELD(type) FIELD(data);
}

void MMOBoneCustomData::describe(engine::Description& d) {
  using Row = MMOBoneCustomData;
  d FIELD(boneName) FIELD(axis) FIELD(transform) FIELD(minValue) FIELD(maxValue);
}

void MMOBodyCustomData::describe(engine::Description& d) {
  using Row = MMOBodyCustomData;
  d FIELD(name) FIELD(boneCustomData);
}

void MMOBodyPresetData::describe(engine::Description& d) {
  using Row = MMOBodyPresetData;
  d FIELD(name) FIELD(values);
}

void MMOUserPresetData::describe(engine::Description& d) {
  using Row = MMOUserPresetData;
  // ConvertToUserCustomData copies the four lists one by one, so a list added here reaches a
  // user's record only if it is copied there as well.
  d FIELD(id) FIELD(bodyValues) FIELD(faceValues) FIELD(skinColors) FIELD(clothData);
}

void MMOClothPresetData::describe(engine::Description& d) {
  using Row = MMOClothPresetData;
  d FIELD(id) FIELD(clothData);
}

void MMOColorPaletteData::describe(engine::Description& d) {
  using Row = MMOColorPaletteData;
  // The next row type has the same two keys but is described separately, so a key added to one
  // does not appear in the other.
  d FIELD(paletteType) FIELD(colorData);
}

void MMOColorPaletteData2::describe(engine::Description& d) {
  using Row = MMOColorPaletteData2;
  d FIELD(paletteType) FIELD(colorData);
}

void MMOCustomDetailMenuData::describe(engine::Description& d) {
  using Row = MMOCustomDetailMenuData;
  // Type and index together choose a place in the user's record. For Body, Face and SkinColor the
  // index counts from 0; for Cloth and ClothColor it counts from 1, so index 1 means clothData[0].
  d FIELD(id) FIELD(nameID) FIELD(type) FIELD(index);
}

void MMOItemCustomData::describe(engine::Description& d) {
  using Row = MMOItemCustomData;
  d FIELD(id) FIELD(devName) FIELD(detailMenuIds);
}

void MMOItemData::describe(engine::Description& d) {
  using Row = MMOItemData;
  d FIELD(id) FIELD(name) FIELD(meshPath) FIELD(materialPath) FIELD(weight) FIELD(parentBone) FIELD(rightArmAnimation)
      FIELD(useBothArms) FIELD(scale) FIELD(uiScale) FIELD(uiRotation) FIELD(moveSpeed) FIELD(area);
}

void MMOFashionList::describe(engine::Description& d) {
  using Row = MMOFashionList;
  d FIELD(type) FIELD(fashionIds);
}

void MMOCustomSubMenuData::describe(engine::Description& d) {
  using Row = MMOCustomSubMenuData;
  // The key detailMenuIds also occurs in MMOItemCustomData; Row is a different type in each
  // function, so the two are bound independently.
  d FIELD(icon) FIELD(detailMenuIds) FIELD(hasScrollBar);
}

void MMOCustomMainMenuData::describe(engine::Description& d) {
  using Row = MMOCustomMainMenuData;
  d FIELD(icon) FIELD(subMenuData);
}

}  // namespace client
