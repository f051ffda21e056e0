#include "foundation/kept.h"

#include <type_traits>

#include "engine/core/text.h"
#include "engine/files/preferences.h"

namespace client {
namespace {

engine::Preferences& Stored() { return engine::Preferences::current(); }

}  // namespace

std::string KeptKey::Name(std::string_view strOf) const { return engine::fill(m_strKey, {strOf}); }

bool KeptKey::Has(std::string_view strOf) const { return Stored().has(Name(strOf)); }

void KeptKey::Remove(std::string_view strOf) const {
  Stored().remove(Name(strOf));
  Written();
}

void KeptKey::Written() const {
  if (m_eWritten == eWritten::AtOnce) Stored().save();
}

template <class Number>
Number KeptNumber<Number>::Get(std::string_view strOf) const {
  const std::string name = Name(strOf);
  Number value = m_Default;
  if constexpr (std::is_same_v<Number, float>) {
    value = Stored().getFloat(name, m_Default);
  } else {
    value = Stored().getInt(name, m_Default);
  }
  return value >= m_Least && value <= m_Most ? value : m_Default;
}

template <class Number>
void KeptNumber<Number>::Set(Number Value, std::string_view strOf) const {
  if constexpr (std::is_same_v<Number, float>) {
    Stored().setFloat(Name(strOf), Value);
  } else {
    Stored().setInt(Name(strOf), Value);
  }
  Written();
}

template class KeptNumber<std::int32_t>;
template class KeptNumber<float>;

std::string KeptText::Get(std::string_view strOf) const { return Stored().getText(Name(strOf), m_strDefault); }

void KeptText::Set(std::string_view strValue, std::string_view strOf) const {
  Stored().setText(Name(strOf), strValue);
  Written();
}

void ForgetPlayer() {
  std::array<std::int32_t, kept::kVersions.size()> versions{};
  for (std::size_t i = 0; i < versions.size(); ++i) versions[i] = kept::kVersions[i]->Get();
  Stored().removeAll();
  for (std::size_t i = 0; i < versions.size(); ++i) {
    if (versions[i] != 0) kept::kVersions[i]->Set(versions[i]);
  }
}

}  // namespace client
