#include "avatar/portrait/classes.h"

#include "avatar/portrait/mmo_portrait_capture.h"
#include "engine/scene/class_info.h"
#include "net/web/recv_global_data.h"
#include "ui/lobby_hooks.h"

namespace client {
namespace {

bool CaptureOwnPortrait(bool bHasPortrait, const CommonCallBack& funcFinish) {
  const bool isWanted = !bHasPortrait || MMOPortraitCapture::ms_bForcePortraitCapture;
  if (!isWanted || MMOPortraitCapture::Instance() == nullptr) return false;
  const RecvGlobalData& player = RecvGlobalData::Instance();
  MMOPortraitCapture::CapturePortrait(player.m_lIdx, player.GetUserCustomData(), funcFinish);
  return true;
}

}  // namespace

void registerAvatarPortraitClasses() {
  engine::registerClasses<MMOPortraitCapture>();
  LobbyHooks::Instance().CapturePortrait = CaptureOwnPortrait;
}

}  // namespace client
