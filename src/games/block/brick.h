#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Animator;
class Description;
class Label;
class SpriteWidget;
}  // namespace engine

namespace client {

enum class BrickType : std::int32_t { None, Normal, Strong1, Strong2, Strong3, Strong4, Count };

// A brick on the board. It comes from a pool and goes back there when it breaks.
class Brick : public engine::Component {
 public:
  using OnBrick = std::function<void(Brick& kBrick)>;

  void Initialize(int iDefaultHP, BrickType eType, OnBrick onDestroy);
  // False where it was dead already. The direction tells how it shakes.
  bool Damage(int iAttackPoint, const engine::Vec3& vPos, const engine::Vec3& vDir, bool bShowEffect);
  void Destroy(bool bNotify);
  int GetMaxHP() const { return maxHP; }
  int GetHP() const { return remainHP; }
  bool IsDead() const { return remainHP <= 0 || isDestroying; }
  int GetLife() const { return m_iLife; }  // another number each time it comes from the pool

  static void describe(engine::Description& d);
  void onEnable() override { run(ProcessIdle()); }

 private:
  engine::Routine ProcessIdle();
  void UpdateUI();
  using EffectNames = std::array<const char*, static_cast<std::size_t>(BrickType::Count)>;
  void PlayFX(const EffectNames& strNames, const engine::Vec3& vPos, const engine::Quat& qRot) const;

  int maxHP = 0, remainHP = 0;
  BrickType brickType = BrickType::None;
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::Label> hpText;
  engine::Ref<engine::SpriteWidget> brickSprite;
  std::string brickSpriteName;  // of its shape
  bool isDestroying = false;
  int m_iLife = 0;
  OnBrick onDestroy;
};

}  // namespace client
