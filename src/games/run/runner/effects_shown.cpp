/*
 * Plays particles and sounds, darkens the runner's ambient colour and blacks out the background.
 * OnInitialize turns away rows that aren't meant for this runner or name no sound, and OnStart
 * fails where there is nothing to show it on. What loops or stays on is ended in OnStop, while
 * single particles and sounds may run out by themselves.
 */
#include <cmath>
#include <memory>

#include "engine/core/math.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "engine/scene/world.h"
#include "foundation/game_util.h"
#include "games/run/actor/run_fx.h"
#include "games/run/actor/run_sounds.h"
#include "games/run/runner/run_effect.h"
#include "games/run/runner/run_effects.h"
#include "games/run/runner/run_player.h"
#include "games/run/track/run_camera.h"

// Effects that are only seen and heard. The game doesn't depend on them, so one device may lack them.
namespace client {
namespace {

class RunEffectPlayFX : public RunEffect {
 protected:
  bool OnInitialize() override {
    const auto hero = static_cast<eHeroDefine>(Data().intValue1);
    // None stands for every hero; any other value must be the runner's own. An effect on the
    // camera is kept to the player of this device, or other runners' effects would cover his view.
    if (Data().stringValue1.empty() || (hero != eHeroDefine::None && hero != m_kOwner->GetHeroType())) return false;
    return !IsOnCamera() || m_kOwner->IsMyPlayer();
  }
  bool OnStart() override {
    engine::SceneObject* target = FindTarget();
    // There may be no main camera, or no child of that name. After false, RunEffect::Start doesn't
    // report the effect to the runner.
    if (target == nullptr) return false;
    const engine::Vec3 offset(m_fFloatValue1.AsFloat(), m_fFloatValue2.AsFloat(), 0);
    // Only the free effect uses the offset; an attached one goes to the target as it is.
    m_kFX = Data().boolValue1 ? RunUtil::PlayFX_Attach(Data().stringValue1, *target)
                              : RunUtil::PlayFX(Data().stringValue1, target->position() + offset);
    return static_cast<bool>(m_kFX);
  }
  void OnStop() override {
    const engine::ParticleSystem* particles = m_kFX ? m_kFX->GetParticles() : nullptr;
    // Particles that don't loop are left to finish, even when the skill ends first.
    if (particles && particles->settings().loop) m_kFX->Stop();
  }

 private:
  bool IsOnCamera() const { return Data().stringValue2 == "Camera"; }
  // The camera, one of the runner's bones, or the runner.
  engine::SceneObject* FindTarget() const {
    if (IsOnCamera()) {
      const engine::Camera* camera = engine::Camera::main(m_kOwner->world());
      return camera ? &camera->object() : nullptr;
    }
    engine::SceneObject& runner = m_kOwner->object();
    return Data().stringValue2.empty() ? &runner : GameUtil::FindChildByName(Data().stringValue2, &runner, false);
  }

  engine::Ref<RunFX> m_kFX;
};

class RunEffectPlaySFX : public RunEffect {
 protected:
  bool OnInitialize() override { return GetSound() != eRunSFXIndex::None; }
  bool OnStart() override { return RunUtil::PlaySFX(GetSound(), m_kOwner); }
  void OnStop() override {
    // Without the flag the sound plays to its end, however short the effect is.
    if (Data().boolValue1) RunUtil::StopSFX(GetSound(), m_kOwner);
  }

 private:
  eRunSFXIndex GetSound() const { return static_cast<eRunSFXIndex>(m_iIntValue1); }
};

// Fades the runner's ambient colour to black, or to black and back.
class RunEffectFadeAmbientColor : public RunEffect {
 protected:
  bool OnStart() override {
    m_kOwner->SetAmbientColor(Data().colorValue1);
    return true;
  }
  void OnUpdate() override {
    const float time = GetElapsedTimeRate().AsFloat();
    // With the flag the share rises and falls in a triangle: 0 at the start, 0.5 at a quarter of
    // the time, 1 at half, 0.5 at three quarters, 0 at the end. Without a duration the rate stays
    // 0, and so does the share.
    Fade(Data().boolValue1 ? 1 - std::abs(std::fmod(2 * time, 2.0f) - 1) : time);
  }
  // The last update may come a little before the end, so the final colour is set exactly: the
  // original one after a way back, otherwise black.
  void OnStop() override { Fade(Data().boolValue1 ? 0 : 1); }

 private:
  void Fade(float fShare) const {
    const engine::Color& from = Data().colorValue1;
    const float left = 1 - engine::clamp01(fShare);
    // Colour goes to 0 while alpha goes to 1. At a share of 0.5, a red of 0.8 becomes 0.4 and an
    // alpha of 0.5 becomes 0.75.
    m_kOwner->SetAmbientColor({from.r * left, from.g * left, from.b * left, from.a * left + 1 - left});
  }
};

class RunEffectShowBlackBackground : public RunEffect {
 protected:
  bool OnStart() override {
    Show(true);
    return true;
  }
  void OnStop() override { Show(false); }

 private:
  static void Show(bool bShow) {
    if (const RunCamera* camera = RunCamera::Instance()) camera->ShowBlackBackground(bShow);
  }
};

}  // namespace

std::unique_ptr<RunEffect> RunEffectUtil::CreateShownEffect(eRunEffectType eType) {
  switch (eType) {
    case eRunEffectType::PlayFX:
      return std::make_unique<RunEffectPlayFX>();
    case eRunEffectType::PlaySFX:
      return std::make_unique<RunEffectPlaySFX>();
    case eRunEffectType::FadeAmbientColor:
      return std::make_unique<RunEffectFadeAmbientColor>();
    case eRunEffectType::ShowBlackBackground:
      return std::make_unique<RunEffectShowBlackBackground>();
    default:
      return nullptr;
  }
}

}  // namespace client
