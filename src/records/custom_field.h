#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <span>

#include "records/mmo_resource_rows.h"
#include "records/mmo_user_custom_data.h"

// The fields of custom items travel as JSON and in socket messages, both ways. What a field is
// stands here once; a form only says how a number and colour pairs are written or read:
//
//   static constexpr bool kReads;                      // whether the values come from outside
//   void Number(std::int32_t& iValue);
//   void Colors(std::span<MMOColorData> listColor);
namespace client {

using eDetailType = MMOCustomDetailMenuData::eDetailType;

// Whether the field's place lies inside the record.
inline bool HasPlace(const MMOCustomDetailMenuData& kMenu) {
  const std::int32_t index = kMenu.index;
  switch (kMenu.type) {
    case eDetailType::Body:
      return index >= 0 && index < MMOUserCustomData::MAX_BODY_VALUES;
    case eDetailType::Face:
      return index >= 0 && index < MMOUserCustomData::MAX_FACE_VALUES;
    case eDetailType::SkinColor:
      return index >= 0 && index < static_cast<int>(MMOUserCustomData::eSkinColorIndex::Count);
    case eDetailType::Cloth:
    case eDetailType::ClothColor:
      return index >= 1 && index <= kClothSlotCount;
    default:
      return false;
  }
}

// Writes the field, or reads it. One without a place is exchanged all the same, so that both ends
// stay in step; its value is 0 on the way out and dropped on the way in. False for an unknown type.
template <class Record, class Form>
bool ExchangeCustomField(const MMOCustomDetailMenuData& kMenu, Record& kRecord, Form& kForm) {
  const bool placed = HasPlace(kMenu);
  const auto index = static_cast<std::size_t>(placed ? kMenu.index : 0);
  const auto number = [&](auto& field) {
    std::int32_t value = placed ? static_cast<std::int32_t>(field) : 0;
    kForm.Number(value);
    if constexpr (Form::kReads) {
      if (placed) field = static_cast<std::remove_reference_t<decltype(field)>>(value);
    }
  };
  const auto colors = [&](auto* first, std::size_t count) {
    std::array<MMOColorData, MMOUserClothData::MAX_COLOR_MASK> values{};
    if (placed) std::copy_n(first, count, values.begin());
    kForm.Colors(std::span(values).first(count));
    if constexpr (Form::kReads) {
      if (placed) std::copy_n(values.begin(), count, first);
    }
  };
  switch (kMenu.type) {
    case eDetailType::Body:
      number(kRecord.bodyValues[index]);
      return true;
    case eDetailType::Face:
      number(kRecord.faceValues[index]);
      return true;
    case eDetailType::SkinColor:
      colors(&kRecord.skinColors[index], 1);
      return true;
    case eDetailType::Cloth:
      number(kRecord.clothData[placed ? index - 1 : 0].fashionID);
      return true;
    case eDetailType::ClothColor: {
      auto& cloth = kRecord.clothData[placed ? index - 1 : 0];
      colors(cloth.colors.data(), cloth.colors.size());
      if constexpr (Form::kReads) {
        if (placed) cloth.useOriginalColor = false;
      }
      return true;
    }
    default:
      return false;
  }
}

}  // namespace client
