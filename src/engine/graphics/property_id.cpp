/*
 * Gives each name a small number, the next free one at its first use, from one table that grows as
 * long as the program runs.
 */
#include "engine/graphics/property_id.h"

#include <deque>
#include <unordered_map>

namespace engine {
namespace {

struct Names {
  std::deque<std::string> list;  // never moves its texts
  std::unordered_map<std::string_view, int> numbers;
};

Names& names() {
  static Names instance;
  return instance;
}

}  // namespace

PropertyId::PropertyId(std::string_view name) {
  Names& known = names();
  const auto found = known.numbers.find(name);
  if (found != known.numbers.end()) {
    index_ = found->second;
    return;
  }
  index_ = static_cast<int>(known.list.size());
  // The key is a view of the text in the list, since the caller's own text may be gone later.
  known.numbers.emplace(known.list.emplace_back(name), index_);
}

const std::string& PropertyId::name() const {
  static const std::string kNone;
  return index_ < 0 ? kNone : names().list[static_cast<std::size_t>(index_)];
}

}  // namespace engine
