/*
 * Fills the board row by row and keeps track of the bricks that are left. GenerateBrick lets
 * FillRow put ball, bricks and items into a row, then slides the board down by one brick height,
 * and so on for each row. Bricks report their end to OnBrickDestroy, which adds the score, looks
 * for an empty board and refreshes the warning.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/core/random.h"
#include "foundation/object_pooling_manager.h"
#include "foundation/sound/sound_manager.h"
#include "games/block/block_game_hero.h"
#include "games/block/block_game_manager.h"
#include "games/block/panel_block_hud.h"
#include "games/block/weapon.h"
#include "ui/show_object.h"

namespace client {

namespace {

using Const = BlockGameConst;

// The shuffle in FillRow relies on iTo being left out: Draw(0, i + 1) must not go past index i.
int Draw(int iFrom, int iTo) { return engine::Random::shared().range(iFrom, iTo); }

// Strong bricks come with the levels: each kind from its own on, and more and more often.
struct StrongBrick {
  BrickType eType;
  // fMost is the percentage that the chance approaches, fBase sets how quickly (smaller is
  // quicker), and above fFromLevel the chance is greater than zero.
  float fMost, fBase, fFromLevel;
};

constexpr std::array kStrongBricks{
    StrongBrick{BrickType::Strong4, 100, 0.85f, 100},
    StrongBrick{BrickType::Strong3, 95, 0.7f, 72},
    StrongBrick{BrickType::Strong2, 90, 0.5f, 43},
    StrongBrick{BrickType::Strong1, 85, 0.2f, 15},
};

// One roll is held against each kind in turn, strongest first, and the first threshold above it
// wins. At level 115 the thresholds are about 2.4, 13.5, 35.4 and 68, so a roll of 20 gives
// Strong2 and one of 80 Normal. Up to fFromLevel the share is zero or negative and can't beat a
// roll.
BrickType DrawBrickType(int iLevel) {
  const auto roll = static_cast<float>(Draw(0, 100));
  for (const StrongBrick& brick : kStrongBricks) {
    const float share = 1 - std::pow(brick.fBase, (static_cast<float>(iLevel) - brick.fFromLevel) * 0.01f);
    if (brick.fMost * share > roll) return brick.eType;
  }
  return BrickType::Normal;
}

}  // namespace

// --- a new row ---

engine::Routine BlockGameManager::GenerateBrick(int iRowCount) {
  constexpr float kClose = 0.1f;
  for (int row = 0; row < iRowCount; ++row) {
    // Filled before the slide, which then clears the place for the next row.
    FillRow();
    const engine::Vec3 target = m_transBrickBoard->localPosition() - engine::kUp * Const::BRICK_HEIGHT;
    while (glm::distance(m_transBrickBoard->localPosition(), target) > kClose) {
      const float step = Const::BOARD_MOVE_SPEED * engine::Clock::current().deltaTime();
      m_transBrickBoard->setLocalPosition(engine::moveTowards(m_transBrickBoard->localPosition(), target, step));
      co_await engine::nextFrame();
    }
    // The loop stops a little short; setting the exact target keeps that error from adding up over
    // the rows.
    m_transBrickBoard->setLocalPosition(target);
  }
  RefreshWarning();
}

void BlockGameManager::FillRow() {
  const auto level = static_cast<float>(m_iLevel);
  const int least = std::min(4, engine::roundToInt(level * 0.025f + 1.2f));
  const int most = std::min(6, engine::roundToInt(level * 0.06f + 2.2f));
  // The upper bound is left out. At level 40 least is 2 (from 2.2) and most is 5 (from 4.6), so
  // two to four bricks come; at high levels it is four or five.
  const int bricks = Draw(least, most);
  // The first column gets the ball, the next ones bricks.
  std::array<int, Const::BOARD_COLUMN_COUNT> columns{};
  for (int i = 0; i < Const::BOARD_COLUMN_COUNT; ++i) columns[static_cast<std::size_t>(i)] = i;
  // A Fisher-Yates shuffle: each column appears exactly once, so no two things share a place.
  for (int i = Const::BOARD_COLUMN_COUNT - 1; i > 0; --i) {
    std::swap(columns[static_cast<std::size_t>(i)], columns[static_cast<std::size_t>(Draw(0, i + 1))]);
  }
  for (int i = 0; i < Const::BOARD_COLUMN_COUNT; ++i) {
    const engine::Vec3 place = GetColumnPos(columns[static_cast<std::size_t>(i)]);
    if (i == 0) {
      CreateItem(ItemType::Ball, place);
    } else if (i <= bricks) {
      CreateRandomBrick(m_iLevel + 1, place);
    } else if (std::min(level * 0.45f, 95.0f) > static_cast<float>(Draw(0, 100))) {
      CreateRandomItem(place);
    }
  }
}

engine::Vec3 BlockGameManager::GetColumnPos(int iColumn) const {
  // Places are in world space, so the brick width has to follow the container's scale.
  const float width = Const::BRICK_WIDTH * m_transBrickContainer->worldScale().x;
  return m_vecBrickPosition + engine::kRight * (static_cast<float>(iColumn) * width);
}

// Returns null if the pool gives nothing, which callers must check. The pose is set last, because
// a change of parent that keeps local values would move the object.
engine::SceneObject* BlockGameManager::PutOnBoard(const std::string& strPool, engine::SceneObject& kContainer,
                                                  const engine::Vec3& vPos, const engine::Quat& qRot) {
  engine::SceneObject* object = ObjectPoolingManager::GetObject(strPool);
  if (object == nullptr) return nullptr;
  object->setParent(&kContainer, engine::Keep::Local);
  object->setLocalScale(engine::Vec3(1));
  object->setPose(vPos, qRot);
  return object;
}

void BlockGameManager::CreateRandomBrick(int iLevel, const engine::Vec3& vPos) {
  // Half a percent per level, at most 70: 20 percent at level 40. Shape 0 is the straight brick,
  // the slanted ones start at 1.
  const bool slanted = std::min(static_cast<float>(iLevel) * 0.5f, 70.0f) > static_cast<float>(Draw(0, 100));
  const int shape = slanted ? Draw(1, Const::BRICK_SHAPE_COUNT) : 0;
  const BrickType type = DrawBrickType(iLevel);
  const engine::SceneObject* brick = PutOnBoard("Brick" + std::to_string(shape), *m_transBrickContainer, vPos);
  if (brick == nullptr) return;
  brick->get<Brick>()->Initialize(iLevel, type, [this](Brick& kBrick) { OnBrickDestroy(kBrick); });
}

void BlockGameManager::CreateRandomItem(const engine::Vec3& vPos) {
  constexpr int kSpreadPercent = 31;
  // 31 of 100 draws give Spread; the rest are shared evenly by the types with the values 3 to 6.
  const auto type = Draw(0, 100) < kSpreadPercent ? ItemType::Spread : static_cast<ItemType>(Draw(3, 7));
  CreateItem(type, vPos);
}

Item* BlockGameManager::CreateItem(ItemType eType, const engine::Vec3& vPos) {
  // The type is used as an index, so kItemTypeNames must keep the order of ItemType.
  const std::string pool = std::string("Item_") + kItemTypeNames[static_cast<std::size_t>(eType)];
  const engine::SceneObject* item = PutOnBoard(pool, *m_transItemContainer, vPos);
  return item ? item->get<Item>() : nullptr;
}

// --- the bricks that are left ---

bool BlockGameManager::HasBricks() const { return m_transBrickContainer->childCount() > 0; }

// Hands out references rather than plain pointers, since ProcessXPower keeps the list over many
// frames and has to notice bricks that are gone.
std::vector<engine::Ref<Brick>> BlockGameManager::GetBricks() const {
  std::vector<engine::Ref<Brick>> bricks;
  for (Brick* brick : m_transBrickContainer->allBelow<Brick>()) bricks.emplace_back(brick);
  return bricks;
}

// The oldest brick stands lowest.
float BlockGameManager::GetLowestEdge() const {
  const auto height = [this](const engine::SceneObject& kObject) {
    return m_transBoard->toLocal(kObject.position()).y;
  };
  // Without a warning line the answer is 1, which RefreshWarning takes as no danger. Otherwise at
  // least one brick must exist, as child 0 is read.
  if (!m_spriteWarning) return 1;
  const float edge = height(*m_transBrickContainer->child(0)) - Const::BRICK_HEIGHT / 2;
  // Measured in brick heights above the warning line: 0 touches it, 0.5 is half a brick above, and
  // below it the value is negative.
  return (edge - height(*m_spriteWarning)) / Const::BRICK_HEIGHT;
}

void BlockGameManager::RefreshWarning() {
  const float edge = HasBricks() ? GetLowestEdge() : 1;
  ShowWarning(edge >= 0 && edge < 1);
}

void BlockGameManager::ShowWarning(bool bShow) {
  constexpr int kAlarm = 16;
  // Nothing happens if the state stays the same, so repeated refreshes don't start the looping
  // alarm again.
  if (!m_spriteWarning || bShow == m_spriteWarning->activeSelf()) return;
  m_spriteWarning->setActive(bShow);
  if (bShow) {
    SoundManager::PlaySFX("shoot_xpower_charging_loop_hero1", kAlarm, true, 0.5f, true);
  } else {
    SoundManager::StopSFX(kAlarm);
  }
}

void BlockGameManager::OnBrickDestroy(Brick& kBrick) {
  m_iScore += kBrick.GetMaxHP();
  // The volley's own score is kept apart as the base of the clear bonus, and has to grow before
  // CheckClearance so that the last brick counts.
  m_iLastRoundScore += kBrick.GetMaxHP();
  ShowScore();
  m_kLastBrickTouchTime.Reset();
  CheckClearance();
  if (state == State::Fire) m_kWeapon->CheckFirePos();
}

void BlockGameManager::CheckClearance() {
  // The exchange allows one celebration until ProcessControl or ProcessXPower resets m_bCleared.
  if (!HasBricks() && !std::exchange(m_bCleared, true)) {
    if (m_kHero) m_kHero->DoCeremony();
    PlayFX("FX_Block_AllClear01", m_transBoard->position());
    PlaySound("ClearReward", 0);
    if (m_iLastRoundScore > 0) {
      // Fractions are dropped, but a volley that scored gets at least 1.
      const int bonus = std::max(1, static_cast<int>(m_iLastRoundScore * double{Const::CLEAR_BONUS_SCORE}));
      m_iScore += bonus;
      m_iLastRoundScore = 0;
      m_kHUD->PlayClearBonus(bonus, [this] { ShowScore(); });
    }
  }
  RefreshWarning();
}

}  // namespace client
