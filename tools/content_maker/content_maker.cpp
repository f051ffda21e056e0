/*
 * Runs the makers one after another on a shared workshop, then the checks, and answers the faults
 * found. The makers come first because the checks look at what they have made, and bundles follow
 * the makers that fill them.
 */
#include "tools/content_maker/content_maker.h"

#include <algorithm>
#include <array>

#include "tools/content_maker/workshop.h"

namespace content {

std::vector<std::string> makeContent(const std::string& source, const std::string& target, Thumbnails thumbnails) {
  constexpr std::array kKinds{makeDataTables,   makeXmlTables,  makeAvatarTables, makeStrings, makeWordList, makeTrees,
                              makeBundledFiles, makeRuns,       makePictures,     makeEmoji,   makeFigures,  makePlaces,
                              makeSounds,       makeServerInfo, makeLooks,        makeShaders};
  Workshop workshop(source, target);
  for (const auto make : kKinds) make(workshop);
  const bool isWhole = thumbnails == Thumbnails::Taken;
  if (isWhole) {
    makeFilms(workshop);
    makeBundles(workshop);
  } else {
    offerThumbnails(workshop);
  }
  checkReferences(workshop);
  checkSeats(workshop);
  std::vector<std::string> faults = workshop.faults();
  // Only a whole run without faults knows all that belongs in the target; after any other, files
  // still wanted could pass for leftovers.
  if (isWhole && faults.empty()) workshop.removeLeftovers();
  // Parts that read the same source tell the same.
  std::ranges::sort(faults);
  // std::unique drops only equal neighbours, hence the sorting before it.
  faults.erase(std::unique(faults.begin(), faults.end()), faults.end());
  return faults;
}

}  // namespace content
