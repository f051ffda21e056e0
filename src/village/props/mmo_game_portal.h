#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/component.h"

namespace engine {
class Description;
class Label;
}  // namespace engine

namespace client {

// Leads into a game that is no stage of the village, after a question where it has an information text.
class MMOGamePortal : public engine::Component {
 public:
  inline static float ms_fActiveTime = 3;  // before it works, at the start and after each "No"
  static void describe(engine::Description& d);

  void onStart() override;
  void onFrame() override;

 protected:
  virtual void OpenGameInfo(const std::string& strMessage);

 private:
  void PortalActive();
  engine::Routine ProcessActive();
  void GotoMMOGame();
  void GotoStageOk();
  void GotoStageCancel();

  engine::Ref<engine::Label> m_labelName;
  std::int64_t m_lNameID = 0;
  std::string m_strSceneName;
  std::int64_t m_lMMOGameInfoMessageID = 0;
  float m_fRange = 0;  // squared
  std::int32_t m_iActorManagerReturnPortalTargetIndex = -1;
  engine::RoutineHandle m_processActive;
  bool m_bActive = false;
};

class HideSeekPortal : public MMOGamePortal {
 private:
  void OpenGameInfo(const std::string& strMessage) override;
};

}  // namespace client
