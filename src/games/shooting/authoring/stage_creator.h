#pragma once

#include "games/shooting/authoring/chunk_main.h"
#include "games/shooting/authoring/environment_object.h"
#include "games/shooting/authoring/group_object.h"
#include "games/shooting/authoring/unit_object.h"
#include "games/shooting/authoring/wave_boss_object.h"
#include "games/shooting/authoring/wave_object.h"

namespace client {

// Where stages and templates come from, and where a stage's text goes. Who lays out stages sets it; the game has none.
struct StageStore {
  std::function<std::optional<StageData>(std::int32_t iStageID)> GetStage;
  FindTemplate GetResource;
  std::function<bool(std::int32_t iStageID, const std::string& strText)> Write;
};

// A stage laid out as objects along its track, to be changed by hand or stretched, and written as a stage's text again.
class StageCreator : public engine::Component {
 public:
  bool FirstLoadData = true;  // else the objects are in the scene already
  std::int32_t m_iStageID = 0;
  std::int32_t m_iVisibleChunkCount = 2;
  float m_fBulletSpeedScale = 1;
  float m_fScale = 1;  // 1 or more

  void SetStore(StageStore kStore) { m_kStore = std::move(kStore); }
  void LoadData();
  bool SaveData();  // false: nothing was written
  const ChunkMain* GetChunkMain() const { return m_kChunkMain.get(); }

  // Reports for the author, into the log.
  void CheckItem();
  void CheckEnemy();
  void CheckEnemyID();
  void CheckWaveTime();

  static void describe(engine::Description& d);
  void onStart() override;
  void onFrame() override;

 private:
  engine::Routine FindMains();
  std::string Compose(const std::vector<std::string>& listChunk) const;

  StageStore m_kStore;
  engine::Ref<GroupMain> m_kGroupMain;
  engine::Ref<ChunkMain> m_kChunkMain;
  engine::Ref<EnvironmentMain> m_kEnvMain;
  engine::Ref<WaveBossMain> m_kWaveBossMain;
  float m_fLastScale = 1;
};

}  // namespace client
