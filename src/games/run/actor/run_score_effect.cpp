/*
 * Tells how much a block is worth and shows won points as text at the place where they were won.
 * SpawnScoreEffect takes a RunScoreEffect from its pool and has Show fill it. A routine that
 * starts with each enabling watches the clip and switches the object off when it is over. Values,
 * templates and colours come from RunGlobalData; without it a score is 0 and nothing is shown.
 */
#include "games/run/actor/run_score_effect.h"

#include "engine/animation/clip_player.h"
#include "engine/render/text_mesh.h"
#include "engine/scene/scene_object.h"
#include "foundation/object_pooling_manager.h"
#include "games/run/data/run_data_manager.h"
#include "tables/string_manager.h"

namespace client {

void RunScoreEffect::onCreate() {
  m_kText = object().getBelow<engine::TextMesh>();
  m_kAnimation = object().getBelow<engine::ClipPlayer>();
  if (!m_kText) return;
  m_kText->setOverlay(true);
  // Show multiplies this remembered scale. If it took the current one, a copy used again would
  // keep the growth of its earlier uses.
  m_vDefaultScale = m_kText->object().localScale();
}

void RunScoreEffect::Show(engine::Vec3 vPosition, const std::string& strText, const engine::Color& kColor,
                          float fFontScale) {
  object().setPosition(vPosition);
  if (m_kText) {
    m_kText->setText(strText);
    m_kText->setColor(kColor);
    m_kText->object().setLocalScale(m_vDefaultScale * fFontScale);
  }
  if (m_kAnimation && m_kAnimation->play()) m_kAnimation->sample();
}

engine::Routine RunScoreEffect::CheckIfAnimationIsPlaying() {
  constexpr float kPause = 0.2f;
  // The pause comes before the question, because enabling starts this routine and Show may start
  // the clip only afterwards. Without a clip player the object goes off after the first pause.
  do {
    co_await engine::waitSeconds(kPause);
  } while (m_kAnimation && m_kAnimation->playing());
  object().setActive(false);
}

// --- scores ---

std::int32_t RunUtil::GetScoreByType(eRunBlockType eBlockType, eRunItemType eItemType) {
  const RunGlobalData* global = RunDataManager::Instance().GetGlobalData();
  if (global == nullptr) return 0;
  using Item = eRunItemType;
  const auto within = [eItemType](Item eFirst, Item eLast) { return eItemType >= eFirst && eItemType <= eLast; };
  if (eBlockType != eRunBlockType::Item) return global->SCORE_OBSTACLE;
  // Taking 1 off turns the item into an index, so Score_1 has to be 1 and its five followers have
  // to come right after it.
  if (within(Item::Score_1, Item::Score_6)) return global->SCORE_ITEM[static_cast<std::size_t>(eItemType) - 1];
  if (within(Item::Bonus_1, Item::Bonus_9)) return global->SCORE_BONUS;
  const bool special = within(Item::Special_RecoverHP_1, Item::Special_ObstacleToItem);
  // An item outside all three ranges counts as much as an obstacle.
  return special ? global->SCORE_SPECIAL : global->SCORE_OBSTACLE;
}

void RunUtil::SpawnScoreEffect(eRunBlockType eBlockType, eRunItemType eItemType, engine::Vec3 vPosition,
                               std::int32_t iScore, IFloat fScoreMultiplier) {
  constexpr float kGrowth = 0.1f;
  const RunGlobalData* global = RunDataManager::Instance().GetGlobalData();
  if (global == nullptr) return;
  const auto show = [vPosition](const std::string& strTemplate, const std::string& strText, const engine::Color& kColor,
                                float fScale) {
    auto* effect = ObjectPoolingManager::GetObjectIfPooled<RunScoreEffect>(strTemplate);
    if (effect) effect->Show(vPosition, strText, kColor, fScale);
  };
  const bool item = eBlockType == eRunBlockType::Item;
  const std::int32_t usual = (IFloat::iTen * fScoreMultiplier).AsInt();
  // Each further usual score adds a tenth to the size. With a multiplier of 2 the usual score is
  // 20, so 100 points make (100 - 20) / 20 = 4 steps and a scale of 1.4. A usual score of 0 would
  // divide by zero and therefore gives no steps.
  const std::int32_t steps = usual == 0 ? 0 : (iScore - usual) / usual;
  show(item ? global->SCORE_EFFECT_RESOURCE_DEFAULT : global->SCORE_EFFECT_RESOURCE_OBSTACLE,
       "+" + std::to_string(iScore), item ? global->DEFAULT_SCORE_EFFECT_COLOR : global->OBSTACLE_SCORE_EFFECT_COLOR,
       1 + kGrowth * static_cast<float>(steps));
  if (!item || eItemType < eRunItemType::Special_RecoverHP_1) return;
  const auto name = static_cast<std::size_t>(eItemType) - static_cast<std::size_t>(eRunItemType::Special_RecoverHP_1);
  // A special item that has no entry among the names shows its points only.
  if (name >= global->SPECIAL_ITEM_STRING_IDS.size()) return;
  show(global->SCORE_EFFECT_RESOURCE_SPECIAL, StringManager::GetString(global->SPECIAL_ITEM_STRING_IDS[name]),
       global->SPECIAL_ITEM_EFFECT_COLORS[name], 1);
}

}  // namespace client
