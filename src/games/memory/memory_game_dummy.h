#pragma once

#include <cstdint>

#include "engine/scene/component.h"
#include "foundation/one_routine.h"
#include "games/memory/memory_dummy_brain.h"
#include "games/memory/memory_game_user_data.h"

namespace client {

class MemoryGameManager;
struct MemoryGameArenaData;

enum class eMemoryGameDummyState : std::int32_t { STATE_NONE, STATE_IDLE, STATE_THINK, STATE_PLAY };

// Plays for a participant whom nobody else plays, with a memory and a skill that grow with the arena. It draws from the
// general random numbers only: those of the match belong to the deal.
class MemoryGameDummy : public engine::Component {
 public:
  void InitState(MemoryGameManager& kManager, MemoryGameUserDataPtr kUserData);
  void ChangeState(eMemoryGameDummyState eState);
  MemoryDummyBrain& GetBrain() { return m_kBrain; }

  // Brings the first three levels of its participant near those of the player.
  static void AdjustParams(const MemoryGameArenaData& kArena, const MemoryGameUserData& kOwn,
                           MemoryGameUserData& kDummy);

 private:
  engine::Routine STATE_IDLE();
  engine::Routine STATE_THINK();
  engine::Routine STATE_PLAY();
  engine::Routine Think();
  engine::Routine ChooseAnyCard(MemoryGameCard** kChosen);
  void ArenaSettingForDummy();
  std::int32_t ChoiseItem() const;
  void Choise(const MemoryGameCard& kCard) const;

  engine::Ref<MemoryGameManager> m_kManager;
  MemoryGameUserDataPtr m_kUserData;
  OneRoutine m_kNowState;
  MemoryDummyBrain m_kBrain;
  MemoryGameCard* m_kFirstChoiseCard = nullptr;
  MemoryGameCard* m_kSecondChoiseCard = nullptr;
  std::int32_t m_iItemUse = 0;  // chosen in place of cards
  std::int32_t m_iArena = -1;
};

}  // namespace client
