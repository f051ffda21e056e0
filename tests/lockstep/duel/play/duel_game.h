#pragma once

#include "engine/scene/component.h"
#include "tests/lockstep/two_figures.h"

namespace engine {
class Description;
class Label;
}  // namespace engine

namespace client {

// Two figures on a meadow, each steered by a player on a device of their own.
class DuelGame : public engine::Component, public TwoFigures {
 public:
  static inline bool ms_bCreate = true;  // the room; the other one joins it

  bool IsPlaying() const;  // with the friend
  bool IsAlone() const;    // who has left

  void OnItem();
  void OnContinue();

  static void describe(engine::Description& d);
  void onStart() override;
  void onFrame() override;

 private:
  engine::Routine Meet();
  engine::Routine Begin();
  void Show(const Figure& kFigure, engine::SceneObject* transFigure, engine::Label* kScore);

  engine::Ref<engine::SceneObject> m_transFirst, m_transSecond;
  engine::Ref<engine::Label> m_kStatus, m_kFirstScore, m_kSecondScore;
};

}  // namespace client
