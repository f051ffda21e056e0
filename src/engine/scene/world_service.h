#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/scene/world.h"

namespace engine {

// The one Service of a world: made when first asked for and gone with the world. Its update(), if it has
// one, runs in the phase.
template <class Service>
Service& serviceOf(World& world, Phase phase = Phase::Deliveries) {
  static std::vector<std::pair<const World*, Service*>> known;
  for (const auto& [owner, service] : known) {
    if (owner == &world) return *service;
  }
  struct Holder {
    explicit Holder(World& owner) : service(owner) { known.emplace_back(&owner, &service); }
    ~Holder() {
      std::erase_if(known, [this](const auto& entry) { return entry.second == &service; });
    }
    Service service;
  };
  const auto holder = std::make_shared<Holder>(world);
  world.addPhase(phase, [holder] {
    if constexpr (requires { holder->service.update(); }) holder->service.update();
  });
  return holder->service;
}

}  // namespace engine
