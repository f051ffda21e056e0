#include "tools/content_maker/content_maker.h"

#include <array>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "tools/content_maker/workshop.h"

namespace content {

std::vector<std::string> makeContent(const std::string& source, const std::string& target) {
  constexpr std::array kKinds{makeDataTables, makeXmlTables,    makeAvatarTables, makeStrings,    makeWordList,
                              makeTrees,      makeBundledFiles, makeRuns,         makePictures,   makeEmoji,
                              makeFigures,    makePlaces,       makeSounds,       makeFilms,      makeServerInfo,
                              makeLooks,      makeShaders,      makeBundles,      checkReferences};
  Workshop workshop(source, target);
  // Readers of values tell their faults to the log.
  const engine::LogCapture log;
  for (const auto make : kKinds) make(workshop);
  std::vector<std::string> faults = workshop.faults();
  const std::string lines = log.text();
  for (const std::string_view line : engine::split(lines, '\n')) {
    if (!line.empty()) faults.emplace_back(line);
  }
  if (faults.empty()) workshop.removeLeftovers();
  return faults;
}

}  // namespace content
