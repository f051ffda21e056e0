/*
 * Reads the instruments and turns the written parts of a sound into notes, reporting to the
 * workshop what can't be played; a fault never stops the reading, so callers still get a Part for
 * each text.
 */
#include "tools/content_maker/music.h"

#include <algorithm>

#include "engine/scene/description.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

struct InstrumentList {
  static void describe(engine::Description& d) { d.field("instruments", &InstrumentList::instruments); }
  std::vector<Instrument> instruments;
};

}  // namespace

std::vector<Instrument> readInstruments(Workshop& workshop) {
  return readRecord<InstrumentList>(workshop, kInstrumentFile).instruments;
}

std::vector<Part> readParts(Workshop& workshop, const std::string& place, const Sound& sound,
                            const std::vector<Instrument>& instruments) {
  std::vector<Part> parts;
  for (const std::string& text : sound.play) {
    // The reference holds only until the next emplace_back, which may move the parts, so it isn't
    // kept beyond this round.
    const Part& part = parts.emplace_back(readPart(text));
    if (!part.fault.empty()) workshop.fault(place, part.fault);
    const auto isPlayed = [&](const Instrument& one) { return one.name == part.instrument; };
    if (std::none_of(instruments.begin(), instruments.end(), isPlayed)) {
      workshop.fault(place, "there is no instrument \"" + part.instrument + "\"");
    }
    // The first part sets the length for a loop, and the others must match it exactly.
    if (sound.loop && part.length != parts[0].length) workshop.fault(place, "the parts of a loop differ in length");
  }
  if (parts.empty()) workshop.fault(place, "a sound without notes");
  return parts;
}

}  // namespace content
