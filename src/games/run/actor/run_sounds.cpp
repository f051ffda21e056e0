#include "games/run/actor/run_sounds.h"

#include "foundation/sound/sound_manager.h"
#include "games/run/actor/run_field.h"
#include "games/run/actor/runner_base.h"
#include "games/run/data/run_data_manager.h"

namespace client::RunUtil {
namespace {

void Play(const RunSFXData& kRow) {
  if (SoundManager* sounds = SoundManager::Instance()) {
    sounds->PlaySFX(kRow.name, kRow.channel, false, kRow.volume, kRow.loop);
  }
}

const RunSFXData* FindRow(eRunSFXIndex eIndex, const RunnerBase* kPlayer) {
  const bool heard = eIndex != eRunSFXIndex::None && IsLocal(kPlayer);
  return heard ? RunDataManager::Instance().GetSFXData(eIndex) : nullptr;
}

}  // namespace

bool IsLocal(const RunnerBase* kPlayer) { return kPlayer == nullptr || kPlayer->IsMyPlayer(); }

bool PlaySFX(eRunSFXIndex eIndex, const RunnerBase* kPlayer) {
  const RunSFXData* row = FindRow(eIndex, kPlayer);
  if (row == nullptr || row->volume <= 0 || row->name.empty()) return false;
  if (row->delay > 0) {
    RunField::current().After(IFloat::Create(row->delay), [row] { Play(*row); });
  } else {
    Play(*row);
  }
  return true;
}

bool StopSFX(eRunSFXIndex eIndex, const RunnerBase* kPlayer) {
  const RunSFXData* row = FindRow(eIndex, kPlayer);
  SoundManager* sounds = SoundManager::Instance();
  if (row == nullptr || sounds == nullptr) return false;
  sounds->StopSFX(row->channel);
  return true;
}

bool PlayBGM(const std::string& strName, const RunnerBase* kPlayer, bool bFade) {
  SoundManager* sounds = SoundManager::Instance();
  if (!IsLocal(kPlayer) || sounds == nullptr) return false;
  if (!strName.empty()) return sounds->PlayBGM(strName, false, bFade);
  sounds->StopBGM(false);
  return false;
}

bool StopBGM(const RunnerBase* kPlayer, bool bFade) {
  SoundManager* sounds = SoundManager::Instance();
  if (!IsLocal(kPlayer) || sounds == nullptr) return false;
  sounds->StopBGM(bFade);
  return true;
}

}  // namespace client::RunUtil
