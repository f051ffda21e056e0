/*
 * Aims the weapon, draws the path a ball would take, and picks the point where balls leave.
 * SetAngle() turns the muzzle and sweeps for the first obstacle; the first guide runs to that
 * contact and the second follows the bounce. SetActive() decides by level which guides are seen,
 * and SetAngle() reads that result, so it should run first. CheckFirePos() uses the same sweep to
 * choose between the hero's own tip and the muzzle.
 */
#include "games/block/weapon.h"

#include <algorithm>
#include <optional>

#include "engine/physics2d/collider2d.h"
#include "engine/physics2d/physics2d.h"
#include "engine/scene/description.h"
#include "engine/ui/sprite_widget.h"
#include "games/block/block_game_const.h"
#include "ui/show_object.h"
#include "ui/widgets/image_alpha_gradient.h"

namespace client {

namespace {

using Const = BlockGameConst;

// Children of the muzzle, indexed by the number of the hero.
constexpr const char* kTips[] = {"", "PosZunder", "PosTobbel", "PosKorrin", "PosPemma"};

// Where a ball stands in contact.
engine::Vec3 CentreAt(const engine::RayHit2D& kHit) { return {kHit.point + kHit.normal * Const::BALL_RADIUS, 0}; }

}  // namespace

void Weapon::describe(engine::Description& d) {
  using C = Weapon;
  d.field("m_transMuzzle", &C::m_transMuzzle).field("m_rectMuzzleDot1", &C::m_rectMuzzleDot1);
  d.field("m_rectMuzzleDot2", &C::m_rectMuzzleDot2).field("m_transMuzzleBall", &C::m_transMuzzleBall);
  d.field("m_strDotAniSpriteName", &C::m_strDotAniSpriteName).field("m_iDotAniFrameRate", &C::m_iDotAniFrameRate);
}

void Weapon::onCreate() {
  const std::array rects{m_rectMuzzleDot1, m_rectMuzzleDot2};
  for (std::size_t i = 0; i < rects.size(); ++i) {
    if (!rects[i]) continue;
    m_kGuides[i].kDots = rects[i]->get<engine::SpriteWidget>();
    m_kGuides[i].kFade = rects[i]->get<ImageAlphaGradient>();
  }
  if (!m_kGuides[0].kDots) return;
  // Names that the sprite doesn't have are dropped, so the animation never steps onto a missing
  // frame; with none left, onFrame() does nothing.
  std::erase_if(m_strDotAniSpriteName,
                [this](const std::string& strName) { return !m_kGuides[0].kDots->hasSprite(strName); });
}

void Weapon::SetWeapon(eHeroDefine eHero) {
  // m_transFirePos still holds the old point, and that difference makes the next CheckFirePos()
  // choose again.
  if (m_transMuzzle) m_transHeroFirePos = m_transMuzzle->find(kTips[static_cast<std::size_t>(eHero)]);
}

engine::Quat Weapon::GetRotation() const { return m_transMuzzle ? m_transMuzzle->rotation() : engine::kNoRotation; }
engine::Vec3 Weapon::GetUp() const { return GetRotation() * engine::kUp; }

void Weapon::onFrame() {
  // A step is due once time times rate reaches 1: at 10 frames a second, after 0.1 seconds.
  if (m_strDotAniSpriteName.empty() || m_kTimer.GetElapsedTime() * static_cast<float>(m_iDotAniFrameRate) < 1) return;
  m_kTimer.Reset();
  m_uDotAniIndex = (m_uDotAniIndex + 1) % m_strDotAniSpriteName.size();
  for (const Guide& guide : m_kGuides) {
    if (guide.kDots) guide.kDots->setSprite(m_strDotAniSpriteName[m_uDotAniIndex]);
  }
}

// --- the guides ---

void Weapon::Guide::Show(int iLevel, int iFadesFrom, int iEnds) {
  bVisible = iLevel <= iEnds;
  if (kDots) kDots->object().setActive(bVisible);
  if (!kFade) return;
  const bool fades = iLevel >= iFadesFrom;
  // Fades the far levels out in steps: from 5 to 8, level 6 gives (8 - 6) / (8 - 5) = 0.67 and
  // level 8 gives 0. The two limits must differ, or this divides by zero.
  kFade->BottomColor = fades ? static_cast<float>(iEnds - iLevel) / static_cast<float>(iEnds - iFadesFrom) : 1;
  kFade->TopColor = fades ? 0 : 1;
  if (kDots) kDots->markChanged();
}

void Weapon::Guide::SetLength(float fLength) const {
  if (kDots) kDots->setSize({kDots->size().x, std::max(fLength, 0.0f)});
}

void Weapon::SetActive(bool bActive, int iLevel) {
  object().setActive(bActive);
  m_kGuides[0].Show(iLevel, Const::MUZZLE_ACTIVE_1, Const::MUZZLE_ACTIVE_1_SHORT);
  m_kGuides[1].Show(iLevel, Const::MUZZLE_ACTIVE_2, Const::MUZZLE_ACTIVE_2_SHORT);
  ShowObject(m_transMuzzleBall, iLevel < Const::MUZZLE_ACTIVE_2_SHORT);
}

std::optional<engine::RayHit2D> Weapon::Look(const engine::Vec3& vFrom, const engine::Vec3& vDir, float fRadius) const {
  return engine::Physics2D::of(world()).sweepCircle({vFrom.x, vFrom.y}, fRadius, {vDir.x, vDir.y},
                                                    Const::MAX_MUZZLE_DISTANCE, Const::kObstacles);
}

// Measured in the muzzle's own space, the unit in which the guides are sized. Callers must have
// checked m_transMuzzle.
float Weapon::LengthTo(const engine::Vec3& vPoint) const { return glm::length(m_transMuzzle->toLocal(vPoint)); }

void Weapon::SetAngle(float fAngle) {
  if (!m_transMuzzle) return;
  m_transMuzzle->setRotation(engine::fromEuler({0, 0, fAngle}));
  if (!m_kGuides[0].bVisible) return;
  const engine::Vec3 up = GetUp();
  const bool showsBall = m_transMuzzleBall && m_transMuzzleBall->activeSelf();
  // With the ball shown, the sweep is as wide as a ball; otherwise it is a thin ray.
  const auto hit = Look(m_transMuzzle->position(), up, showsBall ? Const::BALL_RADIUS : 0);
  // With no obstacle in reach, the guides keep their last length and place.
  if (!hit) return;
  const engine::Vec3 centre = CentreAt(*hit);
  // The guide starts a little way up the muzzle, so that offset is taken off: 300 to the contact
  // with a y of 40 leaves 260.
  if (m_rectMuzzleDot1) m_kGuides[0].SetLength(LengthTo(centre) - m_rectMuzzleDot1->localPosition().y);
  if (m_transMuzzleBall) m_transMuzzleBall->setPosition(centre);
  if (!m_kGuides[1].bVisible || !m_rectMuzzleDot2) return;
  const engine::Vec3 normal(hit->normal, 0);
  // Mirrors the direction at the surface: (0.6, 0.8) against a wall with normal (-1, 0) has a dot
  // product of -0.6 and becomes (-0.6, 0.8).
  const engine::Vec3 reflected = up - 2 * glm::dot(up, normal) * normal;
  m_rectMuzzleDot2->setPose(centre, engine::lookRotation(engine::kForward, reflected));
  const auto next = Look(centre, reflected, 0);
  const float scale = m_transMuzzle->worldScale().y;
  // This distance is in world units, so it is divided by the scale: 2 at a scale of 0.01 is a
  // length of 200.
  m_kGuides[1].SetLength(next ? glm::distance(next->point, engine::Vec2(centre)) / scale : 0);
}

// --- where balls leave ---

void Weapon::CheckFirePos() {
  // Once the hero's tip is in use it stays so; while the muzzle stands in for it, each call tests
  // again.
  if (!m_transMuzzle || (m_transFirePos && m_transFirePos == m_transHeroFirePos)) return;
  const auto hit = Look(m_transMuzzle->position(), GetUp(), Const::BALL_RADIUS);
  // The tip counts as free if a ball sent from the muzzle would pass it before touching anything.
  // With the tip 80 away, a contact at 120 allows it and one at 60 falls back to the muzzle, so
  // balls don't start beyond an obstacle.
  const bool free =
      m_transHeroFirePos && (!hit || LengthTo(CentreAt(*hit)) > glm::length(m_transHeroFirePos->localPosition()));
  m_transFirePos = free ? m_transHeroFirePos : m_transMuzzle;
}

// Until CheckFirePos() has chosen a point, the weapon's own position is used.
engine::Vec3 Weapon::GetLastFirePos() const { return (m_transFirePos ? *m_transFirePos : object()).position(); }

}  // namespace client
