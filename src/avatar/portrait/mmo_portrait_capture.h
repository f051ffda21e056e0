#pragma once

#include <cstdint>

#include "foundation/singleton.h"
#include "net/web/web_callbacks.h"

namespace engine {
class Camera;
class Texture;
struct Image;
}  // namespace engine

namespace client {

class MMOCustomActor;
struct MMOUserCustomData;

// Makes the players' portraits: pictures of an avatar's head, which are shown at once and sent to the
// server for all others. A scene that can make them brings this with a camera and an avatar of its own;
// they are there only while a portrait is being made.
class MMOPortraitCapture : public SingletonMono<MMOPortraitCapture> {
 public:
  inline static bool ms_bForcePortraitCapture = false;  // the player's look is new, so the next bar wants a new one

  static void describe(engine::Description& d);

  // The function is called as soon as the portrait can be shown, or at once where none can be made.
  static void CapturePortrait(std::int64_t _lIDX, const MMOUserCustomData& _kData, CommonCallBack _funcOnFinish);

  // The player's own, where one is wanted and the scene can make it; else false.
  static bool CaptureOwnPortrait(bool bHasPortrait, const CommonCallBack& funcFinish);

  void onCreate() override;

 private:
  engine::Routine HideAfterStart();
  // Takes the place of one that still runs, whose function is never called.
  void Capture(std::int64_t lIDX, const MMOUserCustomData& kData, CommonCallBack funcOnFinish);
  engine::Routine ProcessCapture(std::int64_t lIDX, CommonCallBack funcOnFinish);
  void Dress(const MMOUserCustomData& kData);
  void Aim();
  static void Publish(std::int64_t lIDX, engine::Image kPicture);

  engine::Ref<engine::Camera> m_kCamera;
  engine::Ref<MMOCustomActor> m_kActor;
  engine::Vec3 m_vecCameraOffset{0};  // from the middle of the head, as the scene was built
  engine::RoutineHandle m_processCapture;
  bool m_bInit = false;
};

}  // namespace client
