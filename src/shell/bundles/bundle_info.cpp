/*
 * Turns the XML of a bundle list into entries, in the order of the text. One wrong node refuses
 * the whole list. A number that is missing or can't be read stays without a value, which differs
 * from 0.
 */
#include "shell/bundles/bundle_info.h"

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/data/xml.h"

namespace client {
namespace {

// What the lists may ask of a device.
constexpr std::size_t kMostEntries = 10000;

std::optional<std::int32_t> ReadNumber(engine::Xml kEntry, std::string_view strName) {
  const auto text = kEntry.attribute(strName);
  const auto number = text ? engine::parseInt(*text) : std::nullopt;
  return number ? std::optional(static_cast<std::int32_t>(*number)) : std::nullopt;
}

}  // namespace

std::optional<BundleInfo> ReadBundleInfo(std::string_view strXml) {
  engine::XmlDocument document;
  const bool parsed = document.parse(strXml);
  // Text that can't be parsed leaves the root empty, so the check after the loop handles it
  // together with a missing root.
  const engine::Xml root = parsed ? document.dataRoot() : engine::Xml();
  BundleInfo info;
  for (const engine::Xml node : root) {
    // The limit is checked before an entry is added: 10000 pass, and one more refuses the list.
    if (!node.isElement() || info.size() == kMostEntries) {
      engine::logWarning("Bundle list refused: there is something in it that is no entry");
      return {};
    }
    info.push_back({std::string(node.text("FileName")), ReadNumber(node, "Game"), ReadNumber(node, "CleanVer"),
                    ReadNumber(node, "TryVer")});
  }
  if (!root.isElement()) {
    engine::logWarning("Bundle list refused: " + (parsed ? std::string("it is empty") : document.error()));
    return {};
  }
  return info;
}

}  // namespace client
