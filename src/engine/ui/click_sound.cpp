/*
 * Passes a click on its object to one replaceable player function, shared by all click sounds like
 * the global volume.
 */
#include "engine/ui/click_sound.h"

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"

namespace engine {
namespace {

float g_volume = 1;

ClickSound::Player& player() {
  static ClickSound::Player instance;
  return instance;
}

}  // namespace

void ClickSound::describe(Description& d) { d.field("sound", &ClickSound::sound).field("volume", &ClickSound::volume); }

void ClickSound::setGlobalVolume(float volume) { g_volume = clamp01(volume); }
void ClickSound::setPlayer(Player newPlayer) { player() = std::move(newPlayer); }

void ClickSound::onClick(const Pointer&) {
  const auto* button = object().get<Button>();
  if (button != nullptr && !button->enabled()) return;
  // An empty std::function throws when called, hence the test. The volumes multiply: 0.5 of its
  // own and 0.5 globally play at 0.25.
  if (player() && g_volume > 0) player()(sound, volume * g_volume);
}

}  // namespace engine
