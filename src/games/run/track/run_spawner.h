#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "fixed/ivector3.h"
#include "games/run/data/run_stage_rows.h"
#include "games/run/data/run_timer.h"

namespace engine {
class Light;
class SceneObject;
class World;
}  // namespace engine

namespace client {

class RunCamera;
class RunnerBase;

// The track of one runner: stage after stage, whose blocks come when he is near. Each runner has one of his own.
class RunSpawner {
 public:
  std::function<void(std::int32_t iStageID)> onStageChanged;

  // Only the own runner's shows its backgrounds. In a match of two the letters of the bonus time don't come.
  void Initialize(engine::World& kWorld, RunCamera* kCamera, RunnerBase& kPlayer, bool bAllowSpawnBonusItem);
  bool SetStage(std::int32_t iStageID, bool bInitialStage);  // false: there is none; the old one goes on
  bool GoToNextStage();
  bool StartBonusStage();
  bool EndBonusStage();  // back to where the bonus time began
  void Simulate();       // once a game frame

  std::int32_t GetStageID() const { return m_iStageID; }
  std::int32_t GetLastStage() const;                  // not counting bonus stages
  std::int32_t GetCycle() const { return m_iCycle; }  // how often all stages have been run
  // Which stage a place belongs to, -1 before the first one, and where in that stage it lies.
  std::int32_t GetStage(IFloat fPositionX) const;
  IFloat GetRelativePositionX(IFloat fPositionX) const;

 private:
  struct Entered {
    std::int32_t iStageID;
    IFloat fOffsetX;
  };
  const Entered* FindEntered(IFloat fPositionX) const;
  void BlendColors() const;
  void SpawnBlocks();
  const std::string& ChooseTemplate(const std::string& strTemplate);
  std::int32_t DrawBonusStage();

  engine::Ref<engine::SceneObject> m_kStageObject;  // above all its blocks
  engine::Ref<engine::Light> m_kMainLight;
  engine::Ref<RunCamera> m_kCamera;
  RunnerBase* m_kPlayer = nullptr;  // its owner
  bool m_bAllowSpawnBonusItem = false;

  const RunStageData* m_kStage = nullptr;
  std::int32_t m_iStageID = 0;
  std::size_t m_uBlockSpawnIndex = 0;
  IFloat m_fStageOffsetX;                                   // where the stage begins
  IFloat m_fStartOffsetX;                                   // in it; what stands before is left out
  std::string m_strGroundTemplate, m_strScoreItemTemplate;  // the stage's first ones
  std::vector<Entered> m_listEntered;
  RunTimer m_kColorChangeTimer;
  std::int32_t m_iCycle = 0;
  IFloat m_fLastStageProgress;
  std::int32_t m_iLastStageIDBackup = 0;
};

}  // namespace client
