/*
 * Lays the track of one runner: enters stages, spawns their blocks as he comes near, and blends
 * the scene's fog and light towards the stage's. SetStage picks the data, places the stage in the
 * world and restarts the block index; Simulate moves that index on each game frame and goes to the
 * next stage after the last block. A bonus stage interrupts this, and EndBonusStage resumes from
 * the number and progress that StartBonusStage kept.
 */
#include "games/run/track/run_spawner.h"

#include <algorithm>

#include "engine/core/random.h"
#include "engine/render/render_settings.h"
#include "engine/scene/world.h"
#include "foundation/effects/cache_manager.h"
#include "games/run/actor/run_block.h"
#include "games/run/actor/run_sounds.h"
#include "games/run/data/run_cache_util.h"
#include "games/run/data/run_data_manager.h"
#include "games/run/data/run_stage_ids.h"
#include "games/run/track/run_camera.h"

namespace client {
namespace {

const RunGlobalData& Global() { return *RunDataManager::Instance().GetGlobalData(); }

bool Contains(const std::string& strText, const char* strPart) { return strText.find(strPart) != std::string::npos; }

}  // namespace

void RunSpawner::Initialize(engine::World& kWorld, RunCamera* kCamera, RunnerBase& kPlayer, bool bAllowSpawnBonusItem) {
  m_kStageObject = kWorld.create("Stage");
  m_kMainLight = engine::Light::first(kWorld);
  m_kCamera = kCamera;
  m_kPlayer = &kPlayer;
  m_bAllowSpawnBonusItem = bAllowSpawnBonusItem;
}

// --- stages ---

bool RunSpawner::SetStage(std::int32_t iStageID, bool bInitialStage) {
  m_iStageID = iStageID;
  // Blocks up to 2 before the stage's beginning still count; EndBonusStage sets a start of its
  // own.
  m_fStartOffsetX = IFloat::iMinusTwo;
  const std::int32_t found = RunUtil::FindStage(iStageID);
  const RunStageData* stage = RunDataManager::Instance().LoadStageData(found);
  if (stage == nullptr) return false;
  if (CacheManager* pools = CacheManager::Instance()) pools->Cache(RunCacheUtil::GetStageCacheData(found));
  m_kStage = stage;
  if (m_kCamera) m_kCamera->SetBackground(stage->backgroundTemplate);
  m_kColorChangeTimer.Reset();
  m_uBlockSpawnIndex = 0;
  if (bInitialStage) {
    m_iCycle = 0;
    m_fStageOffsetX = IFloat::Zero;
    RunUtil::PlaySFX(eRunSFXIndex::Voice_Game_Start, m_kPlayer);
  } else {
    m_fStageOffsetX = m_kPlayer->GetPosition().X + Global().STAGE_OFFSET_X;
  }
  m_listEntered.push_back({iStageID, m_fStageOffsetX});
  // A bonus stage keeps the templates of the stage it interrupts, for ChooseTemplate to use.
  if (!RunUtil::IsBonusStage(iStageID)) {
    m_strGroundTemplate.clear();
    m_strScoreItemTemplate.clear();
  }
  if (!stage->backgroundMusic.empty()) RunUtil::PlayBGM(stage->backgroundMusic, m_kPlayer, false);
  if (onStageChanged) onStageChanged(iStageID);
  return true;
}

bool RunSpawner::GoToNextStage() {
  RunUtil::PlaySFX(eRunSFXIndex::Stage_Clear, m_kPlayer);
  RunUtil::PlaySFX(OfHero(eRunSFXIndex::Voice_Start_Hero1, m_kPlayer->GetHeroType()), m_kPlayer);
  if (RunUtil::IsLastStage(m_iStageID)) ++m_iCycle;
  return SetStage(RunUtil::GetNextStageID(m_iStageID), false);
}

// Where two play, a skill of theirs may bring the letters after all: then both devices must draw the same stage.
std::int32_t RunSpawner::DrawBonusStage() {
  const float chance = m_kStage ? m_kStage->specialBonusStageChance : 0;
  const std::int32_t first = Global().BONUS_STAGE_START_ID, count = Global().BONUS_STAGE_COUNT;
  if (m_bAllowSpawnBonusItem) {
    engine::Random& random = engine::Random::shared();
    // Without the first test a draw of exactly 0 would win even at a chance of 0.
    const bool special = chance > 0 && random.unit() <= chance;
    return special ? Global().SPECIAL_BONUS_STAGE_ID : random.range(first, first + count);
  }
  // At a chance of 0 no number is drawn from the runner's sequence here, so both devices need the
  // same chance to stay in step.
  const bool special = chance > 0 && m_kPlayer->RandomInRange(IFloat::Zero, IFloat::iOne) <= IFloat::Create(chance);
  return special ? Global().SPECIAL_BONUS_STAGE_ID : m_kPlayer->RandomInRange(first, first + count - 1);
}

bool RunSpawner::StartBonusStage() {
  m_iLastStageIDBackup = m_iStageID;
  // Taken before SetStage, which moves the offset to the bonus stage.
  m_fLastStageProgress = m_kPlayer->GetPosition().X - m_fStageOffsetX;
  return SetStage(DrawBonusStage(), false);
}

bool RunSpawner::EndBonusStage() {
  constexpr IFloat kGap = IFloat::iFive;
  if (!SetStage(m_iLastStageIDBackup, false)) return false;
  // A runner who hadn't reached that stage yet comes to its beginning, without the way that was left before it.
  const IFloat progress = IFloat::Max(m_fLastStageProgress, m_fStartOffsetX - kGap);
  // With the runner at 1000, a progress of 300 and both STAGE_OFFSET_X and the range at 50,
  // SetStage begins the stage at 1050 and this moves it to 700: he is at 300 again, and blocks
  // start at 305.
  m_fStageOffsetX -= progress + Global().BLOCK_VISIBLE_RANGE;
  m_fStartOffsetX = progress + kGap;
  // SetStage has already listed the stage with its first offset.
  m_listEntered.back().fOffsetX = m_fStageOffsetX;
  return true;
}

std::int32_t RunSpawner::GetLastStage() const {
  return RunUtil::IsBonusStage(m_iStageID) ? m_iLastStageIDBackup : m_iStageID;
}

// The list isn't sorted: a stage that goes on after a bonus stage may have begun before that one.
const RunSpawner::Entered* RunSpawner::FindEntered(IFloat fPositionX) const {
  // With entries at 0, 550 and 400, place 450 stops at 550 and gives the first; 950 finds nothing
  // beyond it and gives the last. The pointer holds until the list next grows.
  const auto next =
      std::ranges::find_if(m_listEntered, [fPositionX](const Entered& stage) { return stage.fOffsetX > fPositionX; });
  return next == m_listEntered.begin() ? nullptr : &*std::prev(next);
}

std::int32_t RunSpawner::GetStage(IFloat fPositionX) const {
  const Entered* stage = FindEntered(fPositionX);
  return stage ? stage->iStageID : -1;
}

IFloat RunSpawner::GetRelativePositionX(IFloat fPositionX) const {
  const Entered* stage = FindEntered(fPositionX);
  return stage ? fPositionX - stage->fOffsetX : fPositionX;
}

// --- a game frame ---

void RunSpawner::Simulate() {
  if (m_kStage == nullptr) return;
  BlendColors();
  if (m_kStage->blocks.empty()) return;  // such a stage never ends
  SpawnBlocks();
  // A bonus stage stays after its last block, until EndBonusStage is called.
  if (m_uBlockSpawnIndex >= m_kStage->blocks.size() && !RunUtil::IsBonusStage(m_iStageID)) GoToNextStage();
}

// The light is the scene's, whoever's stage changes it.
void RunSpawner::BlendColors() const {
  constexpr float COLOR_CHANGE_DURATION = 2, COLOR_CHANGE_SPEED = 0.5f;
  if (m_kColorChangeTimer.GetElapsedTime().AsFloat() > COLOR_CHANGE_DURATION) return;
  // At 0.5 a second the steps of two seconds add up to 1, a color channel's way from 0 to 1.
  const float step = RunTimer::ms_fOneFrameTick().AsFloat() * COLOR_CHANGE_SPEED;
  const auto approach = [step](auto& value, const auto& target) { value = engine::moveTowards(value, target, step); };
  engine::Lighting& light = engine::renderSettings().lighting;
  approach(light.fog.color, m_kStage->fogColor);
  approach(light.fog.start, m_kStage->fogStart);
  approach(light.fog.end, m_kStage->fogEnd);
  approach(light.ambientSky, m_kStage->skyColor);
  approach(light.ambientEquator, m_kStage->equatorColor);
  approach(light.ambientGround, m_kStage->groundColor);
  if (m_kMainLight) m_kMainLight->setColor(engine::moveTowards(m_kMainLight->color(), m_kStage->lightColor, step));
}

void RunSpawner::SpawnBlocks() {
  const IFloat runner = m_kPlayer->GetPosition().X, range = Global().BLOCK_VISIBLE_RANGE;
  const std::vector<RunBlockData>& blocks = m_kStage->blocks;
  for (; m_uBlockSpawnIndex < blocks.size(); ++m_uBlockSpawnIndex) {
    const RunBlockData& block = blocks[m_uBlockSpawnIndex];
    IVector3 place = block.position;
    place.X += m_fStageOffsetX;
    // Skipped for good, as the index moves on.
    if (block.position.X < m_fStartOffsetX || place.X < runner - range) continue;
    // The index stays, so this block is tried again next frame. That needs blocks in order of X: a
    // far one holds back those after it. With a range of 50, one at 160 waits until the runner is
    // at 110.
    if (place.X > runner + range) return;
    const std::string& name = m_kStage->blockTemplates[static_cast<std::size_t>(block.templateIndex)];
    RunUtil::SpawnBlock(ChooseTemplate(name), place, block.rotation, m_kStageObject.get(), m_kPlayer);
  }
}

// A bonus stage has the ground of the stage that it interrupts. Where letters don't come, others items do.
const std::string& RunSpawner::ChooseTemplate(const std::string& strTemplate) {
  if (Contains(strTemplate, "ground_")) {
    // An empty name means that the interrupted stage had spawned no ground block yet.
    if (RunUtil::IsBonusStage(m_iStageID)) return m_strGroundTemplate.empty() ? strTemplate : m_strGroundTemplate;
    if (m_strGroundTemplate.empty()) m_strGroundTemplate = strTemplate;
  }
  if (m_bAllowSpawnBonusItem) return strTemplate;
  if (Contains(strTemplate, "item_score_")) {
    if (m_strScoreItemTemplate.empty()) m_strScoreItemTemplate = strTemplate;
  } else if (Contains(strTemplate, "item_bonus_") && !m_strScoreItemTemplate.empty()) {
    // Before the stage's first score item a bonus item keeps its own template.
    return m_strScoreItemTemplate;
  }
  return strTemplate;
}

}  // namespace client
