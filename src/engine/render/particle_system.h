#pragma once

#include <vector>

#include "engine/graphics/draw_list.h"
#include "engine/render/particle_simulation.h"
#include "engine/render/renderer.h"

namespace engine {

enum class WithChildren { No, Yes };  // particle systems on objects below this one, too

// Plays a particle effect. Everything but the drawing works without a window.
class ParticleSystem : public Renderer {
 public:
  static constexpr int kLateOrder = 800;  // when everything has moved
  static void describe(Description& d);
  RendererKind kind() const override { return RendererKind::Particles; }

  ParticleSettings& settings() { return settings_; }
  const ParticleSettings& settings() const { return settings_; }

  void play(WithChildren children = WithChildren::Yes);
  void stop(WithChildren children = WithChildren::Yes);  // living particles run out
  void stopAndClear(WithChildren children = WithChildren::Yes);
  void emit(int count);
  void simulate(float seconds);  // at once what playing for so long would show

  bool emitting() const { return simulation_.emitting(); }
  bool alive(WithChildren children = WithChildren::Yes) const;  // particles live or more will come
  int particleCount() const { return simulation_.count(); }
  const ParticleSimulation& simulation() const { return simulation_; }

  void onEnable() override;
  void onDisable() override;
  void onLate() override;
  void draw(DrawContext& context) override;
  Bounds bounds() const override;

 private:
  template <class Visit>
  void each(WithChildren children, Visit visit);
  ParticlePlace place() const;
  void begin();
  void finish();

  ParticleSettings settings_;
  ParticleSimulation simulation_;
  bool unfinished_ = false;  // has begun and not yet come to its end
  std::vector<StreamVertex> vertices_;
  std::vector<std::uint32_t> indices_;
};

}  // namespace engine
