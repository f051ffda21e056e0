#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "tables/id_index.h"

namespace client {

// The texts of one language by id.
class StringTable {
 public:
  // Takes the texts of one file, in place of earlier ones with the same id; false when it isn't readable.
  bool Add(std::string_view strXml, std::string_view strName);
  const std::string* Find(std::int64_t lID) const {
    const std::uint32_t place = m_kIndex.Find(lID);
    return place != IdIndex::kNone ? &m_listText[place] : nullptr;
  }
  std::size_t Size() const { return m_listText.size(); }

 private:
  IdIndex m_kIndex;
  std::vector<std::string> m_listText;
};

}  // namespace client
