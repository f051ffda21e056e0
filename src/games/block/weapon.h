#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "foundation/time_helper.h"
#include "net/web/chosen_play.h"

namespace engine {
class Description;
class SpriteWidget;
struct RayHit2D;
}  // namespace engine

namespace client {

class ImageAlphaGradient;

// Shows where the balls will fly: up to their first bounce, and beyond. The higher the level, the less of it.
class Weapon : public engine::Component {
 public:
  void SetWeapon(eHeroDefine eHero);
  void SetActive(bool bActive, int iLevel);
  void SetAngle(float fAngle);  // from straight up
  // Balls leave at the launcher's tip, or at its root while something stands closer.
  void ResetFirePos() { m_transFirePos.reset(); }
  void CheckFirePos();
  engine::Vec3 GetLastFirePos() const;
  engine::Quat GetRotation() const;
  engine::Vec3 GetUp() const;

  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 private:
  struct Guide {
    engine::Ref<engine::SpriteWidget> kDots;
    engine::Ref<ImageAlphaGradient> kFade;
    bool bVisible = true;

    void Show(int iLevel, int iFadesFrom, int iEnds);
    void SetLength(float fLength) const;
  };

  std::optional<engine::RayHit2D> Look(const engine::Vec3& vFrom, const engine::Vec3& vDir, float fRadius) const;
  float LengthTo(const engine::Vec3& vPoint) const;  // in the guides' units

  engine::Ref<engine::SceneObject> m_transMuzzle;  // turns; balls fly along its up direction
  engine::Ref<engine::SceneObject> m_rectMuzzleDot1, m_rectMuzzleDot2, m_transMuzzleBall;
  std::vector<std::string> m_strDotAniSpriteName;  // the guides' moving pictures
  int m_iDotAniFrameRate = 10;
  std::array<Guide, 2> m_kGuides;
  std::size_t m_uDotAniIndex = 0;
  TimeHelper m_kTimer{true};
  engine::Ref<engine::SceneObject> m_transHeroFirePos, m_transFirePos;
};

}  // namespace client
