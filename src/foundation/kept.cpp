/*
 * Reads, writes and removes preference values, each through a row that fills the given name into
 * its key. Set and Remove end in Written, which saves at once or leaves that for later. Account
 * rows enter themselves in a shared list, which ForgetAccount walks to remove their values.
 */
#include "foundation/kept.h"

#include <type_traits>
#include <vector>

#include "engine/core/text.h"
#include "engine/files/preferences.h"

namespace client {
namespace {

constexpr std::string_view kName = "{0}";  // of whom or what a value tells

engine::Preferences& Stored() { return engine::Preferences::current(); }

// The rows enter themselves while the program starts, in no known order.
std::vector<const KeptKey*>& AccountRows() {
  // Created at the first call, so a row that is constructed before this file's own statics still
  // finds the list.
  static std::vector<const KeptKey*> rows;
  return rows;
}

}  // namespace

std::string KeptKey::Name(std::string_view strOf) const { return engine::fill(m_strKey, {strOf}); }

bool KeptKey::Has(std::string_view strOf) const { return Stored().has(Name(strOf)); }

void KeptKey::Remove(std::string_view strOf) const {
  Stored().remove(Name(strOf));
  Written();
}

// Only the address is kept, so an account row has to live as long as the list is used.
void KeptKey::EnterAccountRows() const { AccountRows().push_back(this); }

void KeptKey::Written() const {
  // Saving covers the whole store, so a row written at once also takes earlier, waiting values to
  // the disk.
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
  // With a range of 0 to 4 and a default of 0, a stored 7 reads as 0. A NaN fails both comparisons
  // and gives the default too.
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

// The member definitions are in this file, so each number type in use needs its instance here.
template class KeptNumber<std::int32_t>;
template class KeptNumber<float>;

std::string KeptText::Get(std::string_view strOf) const { return Stored().getText(Name(strOf), m_strDefault); }

void KeptText::Set(std::string_view strValue, std::string_view strOf) const {
  Stored().setText(Name(strOf), strValue);
  Written();
}

void ForgetAccount() {
  for (const KeptKey* row : AccountRows()) {
    const std::string_view key = row->m_strKey;
    const std::size_t name = key.find(kName);
    if (name == std::string_view::npos) {
      Stored().remove(key);
    } else {
      // The names once filled in aren't known here, so keys are matched by what surrounds the
      // name: for "{0}_Start_Scene", by the ending "_Start_Scene".
      Stored().removeAll(key.substr(0, name), key.substr(name + kName.size()));
    }
  }
  Stored().save();
}

}  // namespace client
