#include "net/socket/given_name.h"

#include <algorithm>
#include <utility>

#include "engine/core/text.h"
#include "engine/ui/markup.h"

namespace client {

std::string ShownName(std::string_view strName, std::size_t uLongest) {
  std::string name, rest(strName);
  // Repeated, since taking out one mark may join what stands around it to another.
  while (name != rest) name = std::exchange(rest, engine::stripMarkup(rest));
  std::ranges::replace_if(
      name, [](unsigned char c) { return c < ' '; }, ' ');
  return std::string(engine::firstCharacters(name, uLongest));
}

}  // namespace client
