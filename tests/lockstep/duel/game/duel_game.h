#pragma once

#include "engine/scene/component.h"
#include "lobby/match_start.h"
#include "lobby/mini_game.h"
#include "tests/lockstep/two_figures.h"

namespace engine {
class Description;
class Label;
}  // namespace engine

namespace client {

// Two figures on a meadow, each steered by a player on a device of their own.
class DuelGame : public engine::Component, public TwoFigures, private MatchStart {
 public:
  // Without a lobby before it. The first one creates the room.
  enum class eMeeting { InLobby, Creates, Joins };
  static inline eMeeting ms_eMeeting = eMeeting::InLobby;

  bool IsPlaying() const;  // with the friend
  bool IsAlone() const;    // who has left

  void OnItem();
  void OnContinue();
  void OnEnd();
  void UseReadyItem(int iPlayerID, int iItemIndex, bool bSuccess) override;

  static const MiniGame kRow;  // for the lobby

  static void describe(engine::Description& d);
  void onStart() override;
  void onFrame() override;

 private:
  void AddPlayers() override;
  static std::uint8_t GetChoice();
  engine::Routine Meet();
  engine::Routine Begin();
  void Show(const Figure& kFigure, engine::SceneObject* transFigure, engine::Label* kScore);

  bool m_bChoseAlike = true;  // both devices
  engine::Ref<engine::SceneObject> m_transFirst, m_transSecond;
  engine::Ref<engine::Label> m_kStatus, m_kFirstScore, m_kSecondScore;
};

}  // namespace client
