/*
 * Photographs an avatar's head with a camera of its own, then stores the picture locally and
 * uploads it. The static functions find the instance and hand over to Capture, which stops a
 * routine that still runs, wakes the object, dresses the avatar and starts ProcessCapture. That
 * routine aims, renders, reads the picture back and publishes it over several frames. One handle
 * holds whichever routine runs, so there is never more than one.
 */
#include "avatar/portrait/mmo_portrait_capture.h"

#include <utility>

#include "avatar/avatar_frame.h"
#include "avatar/mmo_custom_actor.h"
#include "engine/graphics/image.h"
#include "engine/graphics/render_target.h"
#include "engine/render/camera.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_packet_module.h"

namespace client {
namespace {

constexpr float kRoom = 0.345f;  // to each side of the middle of the head
constexpr int kPixels = 128;
constexpr int kSamples = 4;
constexpr const char* kFolder = "Portrait";  // on the server

}  // namespace

void MMOPortraitCapture::describe(engine::Description& d) {
  d.field("m_kCamera", &MMOPortraitCapture::m_kCamera).field("m_kActor", &MMOPortraitCapture::m_kActor);
}

void MMOPortraitCapture::onCreate() {
  if (!Init()) return;
  if (m_kCamera) {
    m_kCamera->target = std::make_shared<engine::RenderTarget>(kPixels, kPixels, kSamples);
    // Switched off, since ProcessCapture renders it by hand.
    m_kCamera->setEnabled(false);
  }
  // Kept in the same handle as a capture, so that Capture can stop it. Otherwise it could hide the
  // object in the middle of an early portrait.
  m_processCapture = run(HideAfterStart());
}

// The avatar has to be there once, so that it is complete.
engine::Routine MMOPortraitCapture::HideAfterStart() {
  co_await engine::endOfFrame();
  object().setActive(false);
}

void MMOPortraitCapture::CapturePortrait(std::int64_t _lIDX, const MMOUserCustomData& _kData,
                                         CommonCallBack _funcOnFinish) {
  MMOPortraitCapture* capture = Instance();
  if (capture == nullptr) return Call(_funcOnFinish);
  // Cleared only once there is an instance, so the wish outlasts scenes that can't make portraits.
  ms_bForcePortraitCapture = false;
  capture->Capture(_lIDX, _kData, std::move(_funcOnFinish));
}

bool MMOPortraitCapture::CaptureOwnPortrait(bool bHasPortrait, const CommonCallBack& funcFinish) {
  const bool isWanted = !bHasPortrait || ms_bForcePortraitCapture;
  if (!isWanted || Instance() == nullptr) return false;
  const RecvGlobalData& player = RecvGlobalData::Instance();
  CapturePortrait(player.m_lIdx, player.GetUserCustomData(), funcFinish);
  return true;
}

void MMOPortraitCapture::Capture(std::int64_t lIDX, const MMOUserCustomData& kData, CommonCallBack funcOnFinish) {
  m_processCapture.stop();
  object().setActive(true);
  if (!m_kActor || !m_kCamera) return Call(funcOnFinish);
  Dress(kData);
  m_processCapture = run(ProcessCapture(lIDX, std::move(funcOnFinish)));
}

void MMOPortraitCapture::Dress(const MMOUserCustomData& kData) {
  // Only the first look goes through Initialize; later ones just exchange the data.
  if (m_bInit) {
    m_kActor->SetCustomData(kData);
    return;
  }
  m_bInit = true;
  if (const auto* head = m_kActor->GetHeadRenderer()) {
    // Measured before Initialize gives the avatar its first look, as the offset belongs to the
    // figure that the scene was built with. Aim scales it for others.
    m_vecCameraOffset = m_kCamera->object().position() - head->bounds().center();
  }
  m_kActor->Initialize(kData, false, true);
}

engine::Routine MMOPortraitCapture::ProcessCapture(std::int64_t lIDX, CommonCallBack funcOnFinish) {
  co_await engine::endOfFrame();
  Aim();
  m_kCamera->render();
  co_await engine::nextFrame();
  engine::Image picture = m_kCamera->target->read();
  co_await engine::nextFrame();
  object().setActive(false);
  Publish(lIDX, std::move(picture));
  Call(funcOnFinish);
}

// The head is elsewhere, and of another size, in every shape of a body.
void MMOPortraitCapture::Aim() {
  const AvatarFrame frame = FrameHead(*m_kActor, kRoom, m_kCamera->object().rotation());
  // With a scale of 1.1 the camera stands 1.1 times as far from the head's middle, in the same
  // direction.
  m_kCamera->object().setPosition(frame.vCenter + m_vecCameraOffset * frame.fScale);
}

void MMOPortraitCapture::Publish(std::int64_t lIDX, engine::Image kPicture) {
  // Encoding has to come first, because the next line moves the picture away.
  const auto file = WebPacketModule::CompressToByte(engine::encodeJpeg(kPicture));
  RecvGlobalData::Instance().SetPortraitTexture(lIDX, std::make_shared<engine::Texture>(std::move(kPicture)));
  // The picture is already stored by now, so it can be shown here even if it can't be compressed
  // or there is nothing to send it with.
  CommonWebPacketProcess* web = CommonWebPacketProcess::Instance();
  if (file && web != nullptr)
    web->Send_Packet_FileUpload({kFolder, PortraitData::GetPortraitFileName(lIDX), *file, {}});
}

}  // namespace client
