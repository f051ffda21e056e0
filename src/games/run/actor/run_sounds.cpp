/*
 * Lets a sound through only if it belongs to this device's runner or to none, and hands it to
 * SoundManager. Effects pass through FindRow, which gives null for None and for other runners;
 * music asks IsLocal directly.
 */
#include "games/run/actor/run_sounds.h"

#include "foundation/sound/sound_manager.h"
#include "games/run/actor/run_field.h"
#include "games/run/actor/runner_base.h"
#include "games/run/data/run_data_manager.h"

namespace client::RunUtil {
namespace {

void Play(const RunSFXData& kRow) { SoundManager::PlaySFX(kRow.name, kRow.channel, false, kRow.volume, kRow.loop); }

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
    // The waiting call holds a pointer to the row, so the row has to stay where it is until the
    // delay is over. The result is true before anything sounds.
    RunField::current().After(IFloat::Create(row->delay), [row] { Play(*row); });
  } else {
    Play(*row);
  }
  return true;
}

bool StopSFX(eRunSFXIndex eIndex, const RunnerBase* kPlayer) {
  const RunSFXData* row = FindRow(eIndex, kPlayer);
  if (row == nullptr) return false;
  // Stopping goes by the row's channel, not by its name.
  SoundManager::StopSFX(row->channel);
  return true;
}

bool PlayBGM(const std::string& strName, const RunnerBase* kPlayer, bool bFade) {
  if (!IsLocal(kPlayer)) return false;
  if (!strName.empty()) return SoundManager::PlayBGM(strName, false, bFade);
  // Here the music stops without a fade, whatever bFade says.
  SoundManager::StopBGM(false);
  return false;
}

bool StopBGM(const RunnerBase* kPlayer, bool bFade) {
  if (!IsLocal(kPlayer)) return false;
  SoundManager::StopBGM(bFade);
  return true;
}

}  // namespace client::RunUtil
