#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/scene/component.h"
#include "foundation/kept.h"
#include "foundation/time_helper.h"
#include "shell/bundles/bundle_manager.h"

namespace engine {
class Description;
class Label;
}  // namespace engine

namespace client {

class CommonBar;
struct DownloadingError;

// Downloads what a bundle list names, one after the other. What differs between the lists is left to subclasses.
class BundlePatch : public engine::Component {
 public:
  bool GetIsDone() const { return m_eState == eState::Done; }

  static void describe(engine::Description& d);

 protected:
  using LoadInfo = void(OnBundleInfo funcInfo, CommonCallBack funcLost);
  enum class ePatience : std::uint8_t { Endless, Limited };  // with a server that is silent or only fails

  // How its list comes, and where the versions of that are kept.
  BundlePatch(LoadInfo* funcLoadInfo, const KeptInt& kCleanVer, const KeptInt& kTryVer, ePatience eGiven)
      : m_funcLoadInfo(funcLoadInfo), m_kCleanVer(kCleanVer), m_kTryVer(kTryVer), m_ePatience(eGiven) {}

  void Begin();
  bool IsRunning() const { return m_eState == eState::Running; }  // neither done nor given up
  engine::Routine CoLoadInfo();
  // All of m_kInfo. It still runs afterwards where the server has other content by now: then newer lists are needed.
  engine::Routine CoLoadBundle();
  void ShowGauge(bool bShow);
  void SetPatchDesc(std::string_view strText);

  virtual bool Wants(const BundleInfoEntry& /*kEntry*/) const { return true; }
  virtual int CountFiles() const = 0;
  virtual void OnNewContent() {}  // the list isn't the one of last time

  BundleInfo m_kInfo;
  engine::Ref<CommonBar> m_kPatchGauge;
  engine::Ref<engine::Label> m_labelLoading;

 private:
  enum class eState : std::uint8_t { Running, Done, GivenUp };

  void End(eState eEnd);
  void AskInfo();
  CommonCallBack WhenLost();
  bool IsHopeless(const DownloadingError& kError);
  engine::Routine Download(const std::string& strBundle);
  bool TakeCleanVer(std::int32_t iCleanVer) const;
  void TakeTryVer(std::int32_t iTryVer);
  void SetGauge(const std::string& strBundle, const std::string& strError);

  LoadInfo* m_funcLoadInfo;
  const KeptInt& m_kCleanVer;
  const KeptInt& m_kTryVer;
  ePatience m_ePatience;
  eState m_eState = eState::Running;
  std::optional<TimeHelper> m_kFailing;  // since the first failure after the last bundle that came
  bool m_bHasInfo = false;
  bool m_bIsOutdated = false;  // this list, or that of all bundles
  float m_fInterval = 0;
  int m_iFileIndex = 0;
  int m_iFileCount = 0;
};

}  // namespace client
