#pragma once

#include <vector>

#include "engine/render/trail_renderer.h"
#include "engine/scene/scene_object.h"

// The bands that flying things draw behind them. One from a pool begins where it comes out.
namespace client {

using Trails = std::vector<engine::Ref<engine::TrailRenderer>>;

inline Trails FindTrails(const engine::SceneObject& kObject) {
  Trails found;
  for (auto* trail : kObject.allBelow<engine::TrailRenderer>(engine::Include::Inactive)) found.emplace_back(trail);
  return found;
}

inline void StartTrails(const Trails& listTrail) {
  for (const auto& trail : listTrail) {
    trail->clear();
    trail->setEmitting(true);
  }
}

inline void StopTrails(const Trails& listTrail) {
  for (const auto& trail : listTrail) trail->setEmitting(false);
}

}  // namespace client
