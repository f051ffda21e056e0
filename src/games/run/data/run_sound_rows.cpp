/*
 * Ties the members of a sound row and of the table holding such rows to the text names under which
 * the engine's description knows them.
 */
#include "games/run/data/run_sound_rows.h"

#include "engine/scene/description.h"

namespace client {

void RunSFXData::describe(engine::Description& d) {
  using C = RunSFXData;
  d.field("index", &C::index)
      .field("channel", &C::channel)
      .field("name", &C::name)
      .field("loop", &C::loop)
      .field("volume", &C::volume)
      .field("delay", &C::delay);
}

void RunSoundTable::describe(engine::Description& d) {
  using C = RunSoundTable;
  d.field("sfxData", &C::sfxData);
}

}  // namespace client
