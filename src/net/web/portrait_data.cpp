/*
 * Fetches users' portraits over the web, with one download for callers who ask while it runs.
 * LoadTexture answers from the kept texture, or queues the callback and starts the loader;
 * OnLoaded stores the result and empties the queue. The loading state steers this: Need starts a
 * download, Process joins the running one, Complete answers at once.
 */
#include "net/web/portrait_data.h"

#include <utility>

#include "engine/core/text.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/url_define.h"

namespace client {

void PortraitData::LoadTexture(const OnLoadTexture& _funcOnLoad) {
  CheckReload();
  if (m_eLoadingState == eLoadingState::Complete) return Call(_funcOnLoad, m_texturePortrait);
  m_funcOnLoad.push_back(_funcOnLoad);
  if (m_eLoadingState == eLoadingState::Process) return;
  CommonWebPacketProcess* loader = CommonWebPacketProcess::Instance();
  if (loader == nullptr) return;
  // Set before the call, so that an answer that comes at once isn't overwritten with Process.
  m_eLoadingState = eLoadingState::Process;
  // The captured pointer keeps this object alive until the answer, so a shared_ptr must own it.
  loader->LoadPortrait(GetPortraitFullPath(m_lUserIDX),
                       [self = shared_from_this()](const auto& kTexture) { self->OnLoaded(kTexture); });
}

void PortraitData::SetTexture(const std::shared_ptr<engine::Texture>& kTexture) {
  m_texturePortrait = kTexture;
  m_kTimer.emplace(true);
}

bool PortraitData::CheckReload() {
  // At 300 seconds another user's portrait counts as old. Its texture stays in place until a new
  // one arrives.
  const bool isOld = m_kTimer && m_kTimer->GetElapsedTime() >= kReloadSeconds;
  if (isOld && m_eLoadingState == eLoadingState::Complete && m_lUserIDX != RecvGlobalData::Instance().m_lIdx) {
    m_eLoadingState = eLoadingState::Need;
  }
  return m_eLoadingState == eLoadingState::Need;
}

void PortraitData::OnLoaded(const std::shared_ptr<engine::Texture>& kTexture) {
  // A failure goes back to Need, so that the next request tries again; those waiting get the
  // earlier texture, or null if there was none.
  m_eLoadingState = kTexture != nullptr ? eLoadingState::Complete : eLoadingState::Need;
  if (kTexture != nullptr) SetTexture(kTexture);
  // A waiting one may ask again at once.
  for (const OnLoadTexture& func : std::exchange(m_funcOnLoad, {})) Call(func, m_texturePortrait);
}

std::string PortraitData::GetPortraitFileName(std::int64_t lUserIDX) { return std::to_string(lUserIDX) + ".jpg"; }

std::string PortraitData::GetPortraitFullPath(std::int64_t lUserIDX) {
  const std::string& base = URLDefine::g_strPortraitURL;
  if (base.empty()) return {};  // without servers there is nothing to look for
  return base + (engine::endsWith(base, "/") ? "" : "/") + GetPortraitFileName(lUserIDX);
}

}  // namespace client
