/*
 * Brings the device's bundles up to date from a list and shows the progress. CoLoadInfo fetches
 * the list into m_kInfo, and CoLoadBundle walks it in order; an entry names a bundle or carries a
 * clean or a try version. Begin sets the state to Running and End leaves it. If the list proves
 * outdated, CoLoadBundle returns with the state still Running, and the next CoLoadInfo renews
 * BundleManager before it asks again.
 */
#include "shell/bundle_patch.h"

#include <algorithm>
#include <string_view>
#include <utility>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "shell/bundles/asset_bundle_manager.h"
#include "shell/common_bar.h"
#include "shell/string_ids.h"
#include "tables/string_manager.h"

namespace client {
namespace {

constexpr float kInterval = 0.1f;
constexpr float kShortInterval = 0.01f;  // for bundles that the device has already

// Voices are listed once for all languages.
std::string BundleOf(const std::string& strFileName) {
  constexpr std::string_view kVoices[] = {"0", "1", "2", "3", "4", "5", "voice"};
  // "3" gets the voice prefix in front; other names stay as they are.
  const bool voice = std::find(std::begin(kVoices), std::end(kVoices), strFileName) != std::end(kVoices);
  return voice ? StringManager::ms_strBundleVoiceStart + strFileName : strFileName;
}

}  // namespace

void BundlePatch::describe(engine::Description& d) {
  d.field("m_kPatchGauge", &BundlePatch::m_kPatchGauge).field("m_labelLoading", &BundlePatch::m_labelLoading);
}

void BundlePatch::Begin() {
  m_eState = eState::Running;
  // Failures of an earlier run must not count against the patience of this one.
  m_kFailing.reset();
}

void BundlePatch::End(eState eEnd) {
  ShowGauge(false);
  SetPatchDesc({});
  m_eState = eEnd;
}

CommonCallBack BundlePatch::WhenLost() {
  // With endless patience a lost answer ends nothing, and CoLoadInfo keeps waiting.
  if (m_ePatience == ePatience::Endless) return {};
  return IfAlive(this, &BundlePatch::End, eState::GivenUp);
}

// The list comes through a callback, so this looks once a frame whether it is there or the run has
// ended.
engine::Routine BundlePatch::CoLoadInfo() {
  m_bHasInfo = false;
  // Clears the flag as it reads it, so one outdated list leads to one renewal. AskInfo then waits
  // for that to succeed.
  if (std::exchange(m_bIsOutdated, false)) {
    BundleManager::Renew(IfAlive(this, &BundlePatch::AskInfo), WhenLost());
  } else {
    AskInfo();
  }
  while (!m_bHasInfo && IsRunning()) co_await engine::nextFrame();
}

void BundlePatch::AskInfo() {
  const auto take = [self = engine::Ref(this)](const BundleInfo& kInfo) {
    if (!self || self->m_bHasInfo) return;  // a late answer to an earlier request
    self->m_kInfo = kInfo;
    self->m_bHasInfo = true;
  };
  m_funcLoadInfo(take, WhenLost());
}

engine::Routine BundlePatch::CoLoadBundle() {
  m_fInterval = kInterval;
  m_iFileIndex = 1;
  m_iFileCount = CountFiles();
  for (const BundleInfoEntry& entry : m_kInfo) {
    if (!entry.strFileName.empty()) {
      const std::string bundle = BundleOf(entry.strFileName);
      if (Wants(entry)) co_await Download(bundle);
      // Leaves without End, since Done would replace the GivenUp that Download may have set.
      if (m_bIsOutdated || !IsRunning()) co_return;
    } else if (entry.iCleanVer) {
      // A clean version taken before costs no time; only a new one shows the gauge for two
      // seconds.
      if (!TakeCleanVer(*entry.iCleanVer)) continue;
      ShowGauge(true);
      co_await engine::waitSeconds(2);
    } else if (entry.iTryVer) {
      TakeTryVer(*entry.iTryVer);
    }
  }
  End(eState::Done);
}

engine::Routine BundlePatch::Download(const std::string& strBundle) {
  AssetBundleManager& bundles = AssetBundleManager::Instance();
  constexpr int kPatience = 3;
  std::string error;
  for (int misses = 0; !bundles.IsLoaded(strBundle);) {
    // Asked again on each turn, which is also how a failed download gets its next try.
    bundles.LoadAssetBundle(strBundle);
    SetGauge(strBundle, error);
    co_await engine::waitSeconds(m_fInterval);
    // Taking the error out of the map makes it count once.
    const auto failed = bundles.m_DownloadingErrors.extract(strBundle);
    if (!failed) {
      // A bundle that has come ends the spell of failures that IsHopeless measures.
      if (bundles.IsLoaded(strBundle)) m_kFailing.reset();
      continue;
    }
    if (IsHopeless(failed.mapped())) co_return End(eState::GivenUp);
    error = failed.mapped().strText;
    // Only errors marked as outdated raise misses. The third for the same bundle ends the
    // download; other errors in between neither count nor start the count anew.
    m_bIsOutdated = failed.mapped().bIsOutdated && ++misses == kPatience;
    if (m_bIsOutdated) co_return;
  }
  // Also reached at once for a bundle that is loaded already, so the label's count stays in step.
  ++m_iFileIndex;
}

bool BundlePatch::IsHopeless(const DownloadingError& kError) {
  if (m_ePatience == ePatience::Endless) return false;
  // Starts at the first failure and runs on across retries, so the limit applies to the whole
  // spell and not to a single try. A silence gives up without waiting for it.
  if (!m_kFailing) m_kFailing.emplace(true);
  return kError.bIsSilence || m_kFailing->GetElapsedTime() > engine::kLongestSilence;
}

void BundlePatch::SetGauge(const std::string& strBundle, const std::string& strError) {
  std::string label = std::to_string(m_iFileIndex) + " / " + std::to_string(m_iFileCount);
  if (!strError.empty()) label += StringManager::GetString(string_id::Retry) + " -  " + strError;
  ShowGauge(true);
  if (!m_kPatchGauge) return;
  m_kPatchGauge->SetLabel(label);
  // The whole list fills the bar once.
  const float done = static_cast<float>(m_iFileIndex - 1) + AssetBundleManager::Instance().GetProgress(strBundle);
  // The third of 10 files at half its progress gives (2 + 0.5) / 10 = 0.25. A count of 0 is taken
  // as 1, to avoid dividing by zero.
  m_kPatchGauge->SetPercent(done / static_cast<float>(std::max(m_iFileCount, 1)));
}

bool BundlePatch::TakeCleanVer(std::int32_t iCleanVer) const {
  // With 5 stored, a 5 in the list changes nothing, while a 6 is stored and drops the kept bundles
  // of this list.
  if (m_kCleanVer.Get() >= iCleanVer) return false;
  m_kCleanVer.Set(iCleanVer);
  // Bundles of other lists stay: those have versions of their own.
  for (const BundleInfoEntry& entry : m_kInfo) {
    if (!entry.strFileName.empty()) AssetBundleManager::Instance().DropKept(BundleOf(entry.strFileName));
  }
  return true;
}

void BundlePatch::TakeTryVer(std::int32_t iTryVer) {
  // A known version shortens the wait for the entries after this one, until CoLoadBundle starts
  // again. Zero or less never counts as known, so it reports new content each time.
  if (iTryVer > 0 && m_kTryVer.Get() >= iTryVer) {
    m_fInterval = kShortInterval;
    return;
  }
  m_kTryVer.Set(iTryVer);
  OnNewContent();
}

void BundlePatch::ShowGauge(bool bShow) {
  // The gauge and the label may both be unset; the patch then runs without showing anything.
  if (m_kPatchGauge) m_kPatchGauge->object().setActive(bShow);
}

void BundlePatch::SetPatchDesc(std::string_view strText) {
  if (m_labelLoading) m_labelLoading->setText(strText);
}

}  // namespace client
