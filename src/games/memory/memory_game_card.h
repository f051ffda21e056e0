#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "foundation/one_routine.h"
#include "foundation/time_helper.h"

namespace engine {
class Description;
class SpriteWidget;
class TouchArea;
class TweenAlpha;
}  // namespace engine

namespace client {

class MemoryGameManager;
struct MemoryGameCardData;

enum class eMemoryGameCardState : std::int32_t {
  STATE_NONE,
  STATE_SPAWN,   // flies to its place
  STATE_IDLE,    // face down
  STATE_FRONT,   // open
  STATE_MERGE,   // meets the other one of its pair
  STATE_RESULT,  // uses the pair's skill
  STATE_END      // gone until the next deal
};

// How far an open card has come.
enum class eMemoryGameCardFrontState : std::int32_t {
  NONE,
  FRONT_STARTING,
  FRONT_READY,  // waits for the board's verdict
  FRONT_MISS,
  FRONT_RESTORE_START,
  FRONT_RESTORE_PROCESS,
  FRONT_SUCCESS
};

// A card on the board. The manager tells it when to open and what came of it; the card shows that, and of a found pair
// the one that was opened first uses the skill.
class MemoryGameCard : public engine::Component {
 public:
  void SetManager(MemoryGameManager& kManager);
  void Initialize(std::int32_t iIndex, std::int32_t iArena, const engine::Vec3& vCardPos, int iImageWidth,
                  int iImageHeight, std::int32_t iCardID);
  void ResetCard(std::int32_t iCardID, const engine::Vec3& vSpawnPos);  // dealt again
  void ChangeState(eMemoryGameCardState eState);
  void TurnBack();  // whatever it has begun is over
  void OnClick_Card();

  std::int32_t GetIndex() const { return m_iIndex; }
  std::int32_t GetCardIndex() const;  // the kind: equal ones are a pair
  const MemoryGameCardData* GetCardData() const { return m_kData; }
  eMemoryGameCardState GetLogicState() const { return m_eState; }
  eMemoryGameCardFrontState GetFrontState() const { return m_eFrontState; }
  void SetFrontState(eMemoryGameCardFrontState eState) { m_eFrontState = eState; }
  bool GetIsBack() const { return m_bBack; }  // face down
  void SetBack(bool bBack) { m_bBack = bBack; }
  void SetCardPosition(const engine::Vec3& vPos) { m_vCardPosition = vPos; }  // where the pair meets
  void SetResultCard(bool bResult) { m_bResultCard = bResult; }

  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 private:
  void SetCard(std::int32_t iCardID);
  void SetImageSize(int iWidth, int iHeight);
  void Refresh();
  void ScaleOff();
  void ScaleRestore();
  void StartScale(const engine::Vec3& vTarget);
  void ShowSelectFX(int iIndex);
  void HideSelectFX();
  void StepFront();

  engine::Routine STATE_SPAWN();
  engine::Routine STATE_IDLE();
  engine::Routine STATE_FRONT();
  engine::Routine STATE_MERGE();
  engine::Routine STATE_RESULT();
  engine::Routine STATE_END();

  engine::Routine RunSkill();
  engine::Routine ProcessCommonAttackSkill();
  engine::Routine ProcessAttack();
  engine::Routine ProccessCommonAddSkill();
  engine::Routine SKILL_ATTACK_SHUFFLE();
  engine::Routine SKILL_ATTACK_RESET();

  engine::Ref<MemoryGameManager> m_kManager;
  engine::Ref<engine::SpriteWidget> m_kCardImage;
  engine::Ref<engine::TouchArea> m_kCollider;
  std::int32_t m_iIndex = 0;
  int m_iImgWidth = 0, m_iImgHeight = 0;
  engine::Vec3 m_vSpawnPosition{0};  // of its place on the board
  engine::Vec3 m_vCardPosition{0};
  const MemoryGameCardData* m_kData = nullptr;
  OneRoutine m_kNowState;
  TimeHelper m_kScaleTimer{true};
  engine::Vec3 m_vScaleFrom{0}, m_vScaleTarget{0};
  engine::Ref<engine::TweenAlpha> m_kAlphaTween;
  std::string m_strBackImage;
  bool m_bBack = true;
  bool m_bScaleing = false;
  bool m_bResultCard = false;                                     // uses the pair's skill
  std::array<engine::Ref<engine::SceneObject>, 2> m_objSelectFX;  // opened by the player, by the other one
  eMemoryGameCardFrontState m_eFrontState = eMemoryGameCardFrontState::NONE;
  eMemoryGameCardState m_eState = eMemoryGameCardState::STATE_NONE;
};

}  // namespace client
