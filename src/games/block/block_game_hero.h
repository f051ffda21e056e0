#pragma once

#include "engine/scene/component.h"
#include "net/web/chosen_play.h"

namespace engine {
class Animator;
class Description;
}  // namespace engine

namespace client {

// The hero who stands beside the board and helps.
class BlockGameHero : public engine::Component {
 public:
  void DoSkill();
  void DoCeremony();
  void DoDead();
  void DoRevive();

  static void describe(engine::Description& d);

 private:
  void Play(const char* strState);

  eHeroDefine m_eHeroType = eHeroDefine::None;
  engine::Ref<engine::Animator> m_kAnimator;
};

// What the hero's quiet movements call at their end: now and then the other one follows.
class BlockHeroAnimationEvent : public engine::Component {
 public:
  void PlayRandomIdle();
  void PlayIdle0();
  void PlayIdle1();

  static void describe(engine::Description& d);

 private:
  engine::Ref<engine::Animator> m_kAnimator;
  int m_iMinIdle1PlayCount = 1;  // of the usual one before that
  int m_iIdleRating = 50;        // percent of chances that the usual one goes on
  int m_iIdle1PlayCount = 1;
};

}  // namespace client
