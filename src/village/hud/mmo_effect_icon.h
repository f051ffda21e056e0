#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Description;
class Grid;
class Label;
}  // namespace engine

namespace client {

class MMOActorPlayer;

// A row of icons: what the avatar's clothes can do. One that is held tells about itself.
class MMOEffectIcon : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void OnLocalPlayerEffectChanged(std::int32_t iEffectID, bool bOn);
  void OnPressIcon();
  void OnReleaseIcon();

  void onCreate() override;
  void onEnable() override;
  void onDisable() override;

 private:
  void OnLocalPlayerCreated(MMOActorPlayer& kPlayer);
  void Refresh();

  engine::Ref<engine::Grid> m_kGrid;
  engine::Ref<engine::Label> m_kLabel;
  std::vector<std::int32_t> m_listEffectID;  // in the order of their beginning
  std::vector<std::int32_t> m_listShownID;   // those that have an icon
  int m_iPlayerCreated = 0;
};

}  // namespace client
