#pragma once

#include <cstdint>
#include <optional>

#include "engine/core/callbacks.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_event.h"
#include "foundation/time_helper.h"

namespace engine {
class ClipPlayer;
}

namespace client {

// Leads the player who steps into it to another stage, or out of a tent. Who arrives in it has to leave it first.
class MMOPortal : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void Enter();  // at once, as if the player had just stepped into it
  void GoToStage();
  static void GoMyRoom();  // from wherever the player is; only with a curtain
  static void GoMyRoomReal();

  void onCreate() override;
  void onStart() override { m_kTimer.Reset(); }
  void onFrame() override;
  void onDestroy() override;

 private:
  // What a departure changes before the server has agreed.
  struct Before {
    std::int32_t iNextScene;
    std::int32_t iNextScenePortal;
    bool bInTent;
    std::int64_t lTentSeq;
  };

  bool IsPlayerInside() const;
  void Depart();
  void ContinueDeparture();
  void AskOwner();
  void CancelCallback();
  void GotoStageReal();
  void ChangeScene();
  void StayHere();
  void Reset();  // with a new time of grace

  std::int32_t targetStage = 0;   // negative: none, but home
  std::int32_t targetPortal = 0;  // where one arrives; -1: where one was before
  float portalRange = 0;
  engine::Ref<engine::ClipPlayer> m_kTargetAnim;  // plays before one leaves
  bool isTent = false;
  engine::SceneEvent onEnter;

  bool m_bChange = false;  // a departure runs
  bool m_bPlayAnim = false;
  bool m_bFirstIn = false;  // the player was here before the portal worked
  TimeHelper m_kTimer{true};
  std::optional<Before> m_kBefore;  // while the server is asked
  engine::CallbackList<>::Id m_iStageKept = 0;
};

}  // namespace client
