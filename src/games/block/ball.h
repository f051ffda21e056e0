#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "games/block/block_game_const.h"

namespace engine {
class Description;
class ParticleSystem;
}  // namespace engine

namespace client {

class Brick;
class Item;

// What a ball tells on its way. Any of them may be empty.
struct BallCalls {
  std::function<void(class Ball& kBall, Brick& kBrick)> onTouchBrick;
  std::function<void(Ball& kBall)> onTouchGround;             // once
  std::function<void(Ball& kBall, Item& kItem)> onTouchItem;  // at each entry
  std::function<void(Ball& kBall)> onTouchWall;
};

struct BallStart {
  BallType eType = BallType::Normal;
  float fSpeed = 0;  // 0: a ball that only lies there
  bool bIsClone = false;
  int iCustomAttackPoint = 0;  // 0: the type's
  std::string strBounceFX{};
};

// A ball of the block game. It flies by itself from bounce to bounce, along its up direction at first, on a flat board
// whose floor is the zero height of its parent.
class Ball : public engine::Component {
 public:
  void Initialize(const BallStart& kStart, BallCalls kCalls = {});
  void Destroy();  // back to its pool

  void SetDirection(const engine::Vec3& vDirection) { direction = vDirection; }
  const engine::Vec3& GetDirection() const { return direction; }
  float GetSpeed() const { return speed; }
  int GetAttackPoint() const { return attackPoint; }
  BallType GetBallType() const { return ballType; }
  bool IsClone() const { return isClone; }

  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 private:
  void Move(float fSeconds);
  void TouchItems(float fLength);
  void Bounce(const struct BallContact& kContact);
  engine::Vec3 SteerAway(const engine::Vec3& vReflected);

  std::vector<engine::Ref<engine::ParticleSystem>> m_listBall;  // how it looks, by type from Normal on
  float speed = 0;
  int attackPoint = 0;
  engine::Vec3 direction{0};
  bool m_bMoving = false;
  engine::Vec3 oldPosition{0};
  std::vector<engine::Ref<Item>> collidingItems, m_listNowColliding;
  BallType ballType = BallType::None;
  bool isClone = false;
  BallCalls m_kCalls;
  float m_fRotateSpeed = 0;
  std::string m_strBounceResourceName;
  int m_iObstacleCount = 0;  // bounces to and fro between the same walls
};

}  // namespace client
