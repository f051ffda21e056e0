#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/data/json.h"
#include "engine/scene/description.h"
#include "fixed/ifloat.h"

// An authored object, its record in a stage and the stage's text hold the same values. A list names them once:
//
//   struct Movement {
//     template <class Visit>
//     static void Values(Visit&& visit) {
//       visit("m_fMoveSpeed", "val", &UnitObject::m_fMoveSpeed, &UnitData::m_fMoveSpeed);
//     }
//   };
namespace client {

// How a flag stands in the text.
enum class FlagForm { Bool, Number, BoolWhenSet, NumberWhenSet };

// The shortest number that reads as the same fixed-point value: 0.55 stays 0.55 however often a stage is stored.
double GetShortNumber(float fValue);
// A JSON list, an entry a line, so that a change to a stored stage shows as what it is.
std::string WriteLines(const std::vector<std::string>& listEntry, int iIndent);

template <class Own, class Other>
void TakeValue(Own& own, const Other& other) {
  if constexpr (std::is_same_v<Other, IFloat>) {
    own = other.AsFloat();
  } else {
    own = other;
  }
}

template <class List>
void DescribeValues(engine::Description& d) {
  List::Values([&d](const char* strName, const char*, auto own, auto, FlagForm = {}) { d.field(strName, own); });
}

template <class List, class Object, class Record>
void TakeValues(Object& kObject, const Record& kRecord) {
  List::Values(
      [&](const char*, const char*, auto own, auto other, FlagForm = {}) { TakeValue(kObject.*own, kRecord.*other); });
}

class ValueWriter {
 public:
  explicit ValueWriter(engine::JsonWriter& kWriter) : m_kWriter(kWriter) {}

  template <class T>
  void Write(std::string_view strKey, const T& value, FlagForm eForm = {}) {
    if constexpr (std::is_same_v<T, bool>) {
      const bool always = eForm == FlagForm::Bool || eForm == FlagForm::Number;
      if (!value && !always) return;
      const bool asBool = eForm == FlagForm::Bool || eForm == FlagForm::BoolWhenSet;
      m_kWriter.key(strKey);
      asBool ? m_kWriter.value(value) : m_kWriter.value(value ? 1 : 0);
    } else if constexpr (std::is_same_v<T, float>) {
      m_kWriter.member(strKey, GetShortNumber(value));
    } else {
      m_kWriter.key(strKey);
      engine::ValueTraits<T>::write(value, m_kWriter);
    }
  }
  template <class List, class Object>
  void WriteAll(const Object& kObject) {
    List::Values([&](const char*, const char* strKey, auto own, auto, FlagForm eForm = {}) {
      Write(strKey, kObject.*own, eForm);
    });
  }

 private:
  engine::JsonWriter& m_kWriter;
};

}  // namespace client
