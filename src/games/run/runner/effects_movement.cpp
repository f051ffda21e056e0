/*
 * Changes the runner's speed, motion, height and model while an effect lasts, and lays bridges
 * under him. The effects work on m_kOwner from the row's values, which RunEffect has copied and
 * upgraded before OnInitialize judges them. OnStart applies a change and OnStop takes it back:
 * factors by their reciprocal, switches by the opposite flag. The dashes build on one another, so
 * each calls its parent's hooks before adding its own steps. The factory at the end turns a kind
 * into its class.
 */
#include "games/run/actor/run_block.h"
#include "games/run/actor/run_sounds.h"
#include "games/run/runner/run_effect.h"
#include "games/run/runner/run_effects.h"
#include "games/run/runner/run_hero.h"
#include "games/run/runner/run_player.h"

// Effects that change how a runner moves, or his body. What they change when they begin, they give back at their end,
// so that several may lie over each other.
namespace client {
namespace {

// --- speed ---

class RunEffectChangeMoveSpeed : public RunEffect {
 protected:
  // One factor is enough. Zero or less means that this one isn't to be changed, and a row with
  // neither would do nothing, so it is refused.
  bool OnInitialize() override { return m_fFloatValue1 > IFloat::Zero || m_fFloatValue2 > IFloat::Zero; }
  bool OnStart() override {
    if (m_fFloatValue1 > IFloat::Zero) m_kOwner->SetMoveSpeed(m_fFloatValue1, m_iIntValue1 != 0);
    if (m_fFloatValue2 > IFloat::Zero) m_kOwner->SetSpeedScale(m_fFloatValue2);
    return true;
  }
  void OnStop() override {
    // The reciprocal undoes the factor from OnStart: after 1.25 comes 0.8, and the product is 1
    // again. The tests mirror those in OnStart, so a factor that was never applied isn't taken
    // back, and nothing is divided by zero.
    if (m_fFloatValue1 > IFloat::Zero) m_kOwner->SetMoveSpeed(IFloat::iOne / m_fFloatValue1, false);
    if (m_fFloatValue2 > IFloat::Zero) m_kOwner->SetSpeedScale(IFloat::iOne / m_fFloatValue2);
  }
};

// A safe one keeps bridges below the runner.
class RunEffectDash : public RunEffectChangeMoveSpeed {
 protected:
  // The flag is read the other way round: a row that leaves boolValue1 false gets the safe dash.
  bool IsSafe() const { return !Data().boolValue1; }
  bool OnStart() override {
    // The override hides the parent's hook, so the speed factors must be applied by hand here and
    // taken back in OnStop. The parent's result is always true and can be dropped.
    RunEffectChangeMoveSpeed::OnStart();
    m_kOwner->SetLocomotion(eRunLocomotionType::Dash, true);
    RunUtil::PlaySFX(eRunSFXIndex::Dash_Loop, m_kOwner);
    return true;
  }
  void OnUpdate() override {
    if (IsSafe()) m_kOwner->SetPreventFall();
  }
  void OnStop() override {
    RunEffectChangeMoveSpeed::OnStop();
    m_kOwner->SetLocomotion(eRunLocomotionType::Dash, false);
    RunUtil::StopSFX(eRunSFXIndex::Dash_Loop, m_kOwner);
    if (IsSafe()) m_kOwner->SetInvalid();
  }
};

// Holds the runner at the nearest row of cells.
class RunEffectShortDash : public RunEffectDash {
 protected:
  bool OnStart() override {
    RunEffectDash::OnStart();
    m_kOwner->DoJump(0, IFloat::Zero, false);
    m_kOwner->EnableGravity(false);
    // Rounds to the nearest row: from 2.6 cells up he gets row 3, from 2.4 row 2. Below the
    // ground, say at -0.7 cells, the row would be -1, and Max makes the base 0.
    const std::int32_t row = IFloat::RoundToInt(m_kOwner->GetPosition().Y / RunBlock::CELL_SIZE);
    m_fBasePositionY = IFloat::Max(IFloat::Zero, row * RunBlock::CELL_SIZE);
    return true;
  }
  void OnUpdate() override {
    constexpr IFloat FIX_POSITION_SPEED = IFloat::iTen;
    RunEffectDash::OnUpdate();
    const IFloat height = m_kOwner->GetPosition().Y;
    // Only lifts. A runner rounded down from 2.4 to row 2 is already above his base and stays
    // where he is, and an unsafe dash isn't corrected at all.
    if (!IsSafe() || height >= m_fBasePositionY) return;
    m_kOwner->SetPositionY(height + FIX_POSITION_SPEED * RunTimer::ms_fOneFrameTick());
  }
  void OnStop() override {
    RunEffectDash::OnStop();
    // Gravity stays off from OnStart until here, so a way out of the effect that skipped OnStop
    // would leave the runner hanging.
    m_kOwner->EnableGravity(true);
  }

 private:
  IFloat m_fBasePositionY;
};

// --- flying ---

// Between two heights; his buttons take the runner up.
class RunEffectFly : public RunEffect {
 protected:
  bool OnStart() override {
    // The handler is bound to this effect, so OnStop has to remove it before the effect goes away.
    m_kOwner->MoveHandler.Add<&RunEffectFly::HandleMove>(*this, 0, false);
    m_kOwner->SetTopmost(true);
    // Launches him only from low down. With heights of 2 and 8 the limit is 3: at 2.5 he is sent
    // up first, at 4 HandleMove can take over without a launch.
    if (m_kOwner->GetPosition().Y < (m_fFloatValue1 + m_fFloatValue2) * IFloat::ZeroDot3) {
      m_kOwner->DoJump(0, IFloat::Create(m_iIntValue1), false);
    }
    m_kOwner->SetLocomotion(eRunLocomotionType::Fly, true);
    // Comes after SetLocomotion, because the locomotion state plays the motion that the runner
    // wants at that time. There may be no model.
    if (RunHero* model = m_kOwner->GetActor()) {
      model->DoAnimationState(eActorAnimationState::ACTOR_ANISTATE_LOCOMOTION);
    }
    RunUtil::PlaySFX(eRunSFXIndex::Fly_Loop, m_kOwner);
    return true;
  }
  void OnStop() override {
    m_kOwner->MoveHandler.Remove<&RunEffectFly::HandleMove>(*this);
    m_kOwner->SetTopmost(false);
    m_kOwner->SetLocomotion(eRunLocomotionType::Fly, false);
    // In another state, such as Escape, none of the three is called, so the end of the flight
    // doesn't start a fall there.
    if (m_kOwner->GetState() == RunPlayer::ePlayerState::Active) {
      m_kOwner->SetInvalid();
      m_kOwner->SetPreventFall();
      m_kOwner->DoFall();
    }
    RunUtil::StopSFX(eRunSFXIndex::Fly_Loop, m_kOwner);
  }

 private:
  // Once the launch is over.
  bool HandleMove() {
    // Above -1 the launch still carries him, and false is returned with the height untouched. From
    // -1 down the height is set here.
    if (m_kOwner->GetVelocity() > IFloat::iMinusOne) return false;
    const bool up = m_kOwner->IsJumpButtonPressing() || m_kOwner->IsSlideButtonPressing();
    const IFloat way = m_fFloatValue3 * RunTimer::ms_fOneFrameTick();
    const IFloat height = m_kOwner->GetPosition().Y;
    // Without a button he sinks, so he never hovers between the limits. With limits 2 and 8 and a
    // way of 0.3, from 7.9 he goes to 8 instead of 8.2, or down to 7.6.
    m_kOwner->SetPositionY(IFloat::Clamp(up ? height + way : height - way, m_fFloatValue1, m_fFloatValue2));
    return true;
  }
};

// --- the body ---

class RunEffectSlide : public RunEffect {
 protected:
  // OnStop divides by this factor, so it must be above zero.
  bool OnInitialize() override { return m_fFloatValue1 > IFloat::Zero; }
  bool OnStart() override {
    m_kOwner->SetHeight(m_fFloatValue1);
    m_kOwner->SetLocomotion(eRunLocomotionType::Slide, true);
    RunUtil::PlaySFX(eRunSFXIndex::Slide_Loop, m_kOwner);
    RunUtil::PlaySFX(OfHero(eRunSFXIndex::Voice_Slide_Hero1, m_kOwner->GetHeroType()), m_kOwner);
    return true;
  }
  void OnStop() override {
    m_kOwner->SetLocomotion(eRunLocomotionType::Slide, false);
    m_kOwner->SetHeight(IFloat::iOne / m_fFloatValue1);
    RunUtil::StopSFX(eRunSFXIndex::Slide_Loop, m_kOwner);
  }
};

// Changes no size itself: it keeps the runner topmost while it lasts and calls SetInvalid at its
// end.
class RunEffectGiant : public RunEffect {
 protected:
  bool OnStart() override {
    m_kOwner->SetTopmost(true);
    return true;
  }
  void OnStop() override {
    m_kOwner->SetTopmost(false);
    m_kOwner->SetInvalid();
  }
};

class RunEffectTransform : public RunEffect {
 protected:
  bool OnStart() override {
    m_kOwner->SetActiveActor(false);
    if (m_fFloatValue1 <= IFloat::Zero) return true;
    // The callback may run when the runner is gone, so it holds him by a Ref and tests that first.
    // It captures nothing of this effect, which may be gone by then too.
    RunField::current().After(m_fFloatValue1, [owner = engine::Ref(m_kOwner)] {
      if (owner) owner->SetActiveActor(false);
    });
    return true;
  }
  void OnStop() override { m_kOwner->SetActiveActor(true); }
};

// --- bridges ---

// Lays bridges below the runner, which stay when the effect is over.
class RunEffectPreventFall : public RunEffect {
 protected:
  bool OnInitialize() override {
    m_fBridgeOffsetX = m_fFloatValue2 * RunTimer::ms_fGameSpeed;
    // The width must be above zero, since the loop in OnUpdate steps by it and would otherwise
    // never reach its end.
    return !Data().stringValue1.empty() && m_fFloatValue1 > IFloat::Zero;
  }
  bool OnStart() override {
    // One unit behind him, so that the first update finds nothing laid ahead and starts at once.
    m_fLastBridgeX = m_kOwner->GetPosition().X - IFloat::iOne;
    return true;
  }
  void OnUpdate() override {
    constexpr IFloat BRIDGE_OFFSET_MAX = IFloat::iFive;
    const IFloat x = m_kOwner->GetPosition().X, width = m_fFloatValue1;
    // A faster runner gets bridges further ahead, a slowed one never fewer than the plain offset.
    // With an offset of 2, a multiplier of 1.5 gives 3, 0.5 gives 2, and 4 is cut to 5.
    const IFloat ahead =
        IFloat::Clamp(m_fBridgeOffsetX * m_kOwner->GetBlockSpeedMultiplier(), m_fBridgeOffsetX, BRIDGE_OFFSET_MAX);
    if (m_fLastBridgeX - x >= ahead) return;
    // Goes on after the last bridge, or at the runner if he has got past that place, so no bridges
    // are laid behind him. At x = 10 with width 1 and a reach of 3, the first update lays them at
    // 10, 11 and 12.
    IFloat bridge = IFloat::Max(m_fLastBridgeX + width, x);
    do {
      RunUtil::SpawnBlock(Data().stringValue1, {bridge, IFloat::Zero, IFloat::Zero}, IFloat::Zero, nullptr, m_kOwner);
      bridge += width;
    } while (bridge - x < ahead);
    // The loop leaves the next free place in bridge, so the last one laid is a width back.
    m_fLastBridgeX = bridge - width;
  }

 private:
  IFloat m_fBridgeOffsetX;  // so far ahead they reach
  IFloat m_fLastBridgeX;
};

}  // namespace

std::unique_ptr<RunEffect> RunEffectUtil::CreateMovementEffect(eRunEffectType eType) {
  switch (eType) {
    case eRunEffectType::ChangeMoveSpeed:
      return std::make_unique<RunEffectChangeMoveSpeed>();
    case eRunEffectType::Dash:
      return std::make_unique<RunEffectDash>();
    case eRunEffectType::ShortDash:
      return std::make_unique<RunEffectShortDash>();
    case eRunEffectType::Fly:
      return std::make_unique<RunEffectFly>();
    case eRunEffectType::Slide:
      return std::make_unique<RunEffectSlide>();
    case eRunEffectType::Giant:
      return std::make_unique<RunEffectGiant>();
    case eRunEffectType::Transform:
      return std::make_unique<RunEffectTransform>();
    case eRunEffectType::PreventFall:
      return std::make_unique<RunEffectPreventFall>();
    default:
      return nullptr;
  }
}

}  // namespace client
