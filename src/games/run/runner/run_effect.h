#pragma once

#include <cstdint>

#include "engine/core/recycled.h"
#include "games/run/data/run_skill_rows.h"
#include "games/run/data/run_timer.h"

namespace client {

class RunPlayer;
class RunSkill;

// What a skill does to a runner as long as it is used. Some kinds do nothing but be there: others ask for them.
class RunEffect : public engine::Recycled {
 public:
  virtual ~RunEffect() = default;

  bool Initialize(RunPlayer& kOwner, const RunEffectData& kData, RunSkill& kGroup, IFloat fDuration,
                  std::int32_t iUpgradeLevel);
  bool Start();
  void Stop(bool bCheckGroup);  // with its group: the whole skill ends
  void Update();                // once a game frame

 protected:
  // False: its row lacks a value that it needs, or it isn't meant for this runner.
  virtual bool OnInitialize() { return true; }
  virtual bool OnStart() { return true; }  // with a cycle again and again
  virtual void OnStop() {}
  virtual void OnUpdate() {}

  const RunEffectData& Data() const { return *m_kData; }
  IFloat GetElapsedTime() const { return m_kTimer.GetElapsedTime(); }
  IFloat GetElapsedTimeRate() const;  // of the skill's duration; 0 where it has none

  RunPlayer* m_kOwner = nullptr;
  // The row's values with the skill's upgrades
  std::int32_t m_iIntValue1 = 0, m_iIntValue2 = 0;
  IFloat m_fFloatValue1, m_fFloatValue2, m_fFloatValue3;

 private:
  void Upgrade(std::int32_t iUpgradeLevel);

  RunSkill* m_kGroup = nullptr;
  const RunEffectData* m_kData = nullptr;
  IFloat m_fCycle, m_fDuration;
  RunTimer m_kTimer;
};

}  // namespace client
