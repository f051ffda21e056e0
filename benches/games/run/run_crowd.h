/*
 * Steps a RunMatch and afterwards renews the runners' health and skills and tops up the blocks, so
 * that the load stays about even. The constructor plays 15000 such frames, so a RunCrowd is slow
 * to make and its match is well under way when the caller gets it. The match is held by reference
 * and must outlive the crowd.
 */
#pragma once

#include <cstddef>
#include <iterator>

#include "benches/games/run/run_match.h"
#include "foundation/object_pooling_manager.h"
#include "games/run/actor/run_block.h"
#include "games/run/data/run_types.h"

// Keeps 300 blocks around two runners who are large and have a magnet: a third of them to pick up, the others just out
// of reach.
class RunCrowd {
 public:
  explicit RunCrowd(RunMatch& match) : m_kMatch(match) {
    using client::ObjectPoolingManager::ExpandPool;
    for (const Kind& kind : kKinds) ExpandPool(kind.name, kBlocks, 2 * kBlocks);
    for (int frame = 0; frame < 15000; ++frame) this->frame();  // until everything has been in use
  }

  void frame() {
    m_kMatch.frame();
    for (client::RunPlayer* runner : m_kMatch.runners()) {
      runner->SetHP(runner->GetMaxHP());
      if (!runner->IsMagnet()) runner->StartCommonSkill(client::eRunCommonSkillID::Item_Magnet);
      if (!runner->IsGiant()) runner->StartCommonSkill(client::eRunCommonSkillID::Item_Giant);
    }
    // With three blocks a frame, an empty field needs at least 100 frames to fill.
    for (int i = 0; i < kNew && m_kMatch.game->GetBlocks().size() < kBlocks; ++i) add();
  }

 private:
  struct Kind {
    const char* name;
    float low, high;
  };
  static constexpr Kind kKinds[] = {
      {"item_score_star", 0.5f, 4}, {"obstacle_stone", 4.5f, 7}, {"ground_meadow", -8, -4}};
  static constexpr std::size_t kBlocks = 300;
  static constexpr int kNew = 3;  // a frame

  void add() {
    const Kind& kind = kKinds[m_uCount % std::size(kKinds)];
    // The runner changes after three blocks, so both get all three kinds.
    client::RunPlayer* runner = m_kMatch.runners()[m_uCount / 3 % 2];
    // The factor 7 scatters the heights over ten steps: 0, 7, 4, 1 and so on. Block 1 is a stone
    // at 4.5 + 2.5 * 0.7 = 6.25; high itself is never reached.
    const float height = kind.low + (kind.high - kind.low) * static_cast<float>(m_uCount * 7 % 10) / 10;
    client::IVector3 place = runner->GetPosition() + client::IVector3::Create(10, 0, 0);
    place.Y = client::IFloat::Create(height);
    client::RunUtil::SpawnBlock(kind.name, place, client::IFloat::Zero, nullptr, runner);
    ++m_uCount;
  }

  RunMatch& m_kMatch;
  std::size_t m_uCount = 0;
};
