/*
 * Lays a stage out as objects under four holders, keeps them stretched to the stage's scale, and
 * writes them back as text. The holders are either built by LoadData or, when the objects are in
 * the scene already, looked up by FindMains. From then on onFrame passes each new scale to them.
 * SaveData composes the text from the objects as they stand, so edits made by hand are stored, and
 * it checks that text before handing it to the store.
 */
#include "games/shooting/authoring/stage_creator.h"

#include <algorithm>

#include "engine/core/log.h"
#include "games/shooting/authoring/authored_values.h"
#include "games/shooting/authoring/stage_reports.h"

namespace client {
namespace {

// Searches through the holders down to the objects themselves, so it needs none of the holder
// references. The result is empty when there are no such objects.
template <class Object>
std::vector<std::string> EntriesBelow(const engine::SceneObject& kParent) {
  std::vector<std::string> entries;
  for (const Object* object : kParent.allBelow<Object>()) entries.push_back(object->CreateData());
  return entries;
}

}  // namespace

void StageCreator::describe(engine::Description& d) {
  using C = StageCreator;
  d.field("FirstLoadData", &C::FirstLoadData).field("m_iStageID", &C::m_iStageID);
  d.field("m_iVisibleChunkCount", &C::m_iVisibleChunkCount).field("m_fBulletSpeedScale", &C::m_fBulletSpeedScale);
  d.field("m_fScale", &C::m_fScale).field("m_fLastScale", &C::m_fLastScale);
}

void StageCreator::onStart() {
  if (!FirstLoadData) {
    run(FindMains());
  } else if (m_iStageID > 0) {
    LoadData();
  }
}

engine::Routine StageCreator::FindMains() {
  // The search waits a frame, and until then the four references are empty, which is one reason
  // why onFrame tests each of them.
  co_await engine::nextFrame();
  m_kGroupMain = object().getBelow<GroupMain>();
  m_kChunkMain = object().getBelow<ChunkMain>();
  m_kEnvMain = object().getBelow<EnvironmentMain>();
  m_kWaveBossMain = object().getBelow<WaveBossMain>();
}

void StageCreator::onFrame() {
  // Clamped before the comparison, so that 0.5 typed at scale 1 becomes 1 again and counts as no
  // change. The exact comparison is fine, because m_fLastScale is a plain copy.
  m_fScale = std::max(m_fScale, 1.0f);
  if (m_fScale == m_fLastScale) return;
  m_fLastScale = m_fScale;
  if (m_kGroupMain) m_kGroupMain->ChangeScale(m_fScale);
  if (m_kChunkMain) m_kChunkMain->ChangeScale(m_fScale);
  if (m_kEnvMain) m_kEnvMain->ChangeScale(m_fScale);
  if (m_kWaveBossMain) m_kWaveBossMain->ChangeScale(m_fScale);
}

void StageCreator::LoadData() {
  const std::optional<StageData> stage = m_kStore.GetStage ? m_kStore.GetStage(m_iStageID) : std::nullopt;
  // Leaving here, before anything is destroyed, keeps the present objects when the stage can't be
  // had. A store without GetStage counts as having no stage.
  if (!stage) return;
  m_fBulletSpeedScale = stage->m_fBulletSpeedScale.AsFloat();
  // Both are set together, so the next onFrame sees no change. The holders get this scale directly
  // below and mustn't be stretched a second time.
  m_fScale = m_fLastScale = std::max(stage->m_fScale, 1.0f);
  m_iVisibleChunkCount = stage->m_iVisibleChunkCount;
  while (object().childCount() > 0) object().child(0)->destroyNow();
  // The object has to be empty by now: Compose gathers everything below it, and old entries would
  // be written along with the new ones.
  m_kGroupMain = world().create("Group", &object())->add<GroupMain>();
  m_kGroupMain->SetObjects(stage->m_listUnitGroupData, m_fScale);
  m_kChunkMain = world().create("Chunk", &object())->add<ChunkMain>();
  m_kChunkMain->SetChunkObject(stage->m_listChunkData, m_fScale, m_kStore.GetResource);
  m_kChunkMain->SetTargetChunkPlayer(world().findFirst<ChunkPlayer>());
  m_kEnvMain = world().create("Env", &object())->add<EnvironmentMain>();
  m_kEnvMain->SetObjects(stage->m_listEnvData, m_fScale);
  m_kWaveBossMain = world().create("WaveBoss", &object())->add<WaveBossMain>();
  m_kWaveBossMain->SetObjects(stage->m_listWaveBossData, m_fScale);
}

bool StageCreator::SaveData() {
  const auto fail = [](std::string_view strWhy) {
    engine::logError(strWhy);
    return false;
  };
  if (m_iStageID <= 0) return fail("Error stageid.  Upper than 0");
  // Looked up afresh, so saving doesn't depend on FindMains having run. A missing holder and
  // chunks that can't be written end in the same error.
  const auto* main = object().getBelow<ChunkMain>();
  const auto chunks = main ? main->CreateData() : std::nullopt;
  if (!chunks) return fail("Error chunk.");
  const std::string text = Compose(*chunks);
  // The text has to pass the stage parser before it may replace what is stored. If it doesn't,
  // Write isn't called at all.
  const bool readable = ParseStageData(text, GetStageResourceName(m_iStageID)).has_value();
  if (!readable || !m_kStore.Write || !m_kStore.Write(m_iStageID, text)) return fail("Error data.");
  engine::logInfo("Save complete.");
  return true;
}

std::string StageCreator::Compose(const std::vector<std::string>& listChunk) const {
  engine::JsonWriter writer;
  writer.beginObject().member("id", m_iStageID).member("visiblechunkcount", m_iVisibleChunkCount);
  writer.member("scale", m_fScale).member("bulletspeedscale", GetShortNumber(m_fBulletSpeedScale));
  writer.key("group").raw(WriteLines(EntriesBelow<GroupObject>(object()), 2));
  writer.key("chunk").raw(WriteLines(listChunk, 2));
  writer.key("env").raw(WriteLines(EntriesBelow<EnvironmentObject>(object()), 2));
  const std::vector<std::string> bosses = EntriesBelow<WaveBossObject>(object());
  // Only this key is left out when its list is empty; "group", "chunk" and "env" are always
  // written.
  if (!bosses.empty()) writer.key("waveboss").raw(WriteLines(bosses, 2));
  return writer.endObject().take() + "\n";
}

void StageCreator::CheckItem() { engine::logInfo(ReportItems(*this)); }
void StageCreator::CheckEnemy() { engine::logInfo(ReportEnemies(*this)); }
void StageCreator::CheckEnemyID() { engine::logInfo(ReportEnemyIDs(*this)); }
void StageCreator::CheckWaveTime() { engine::logInfo(ReportWaveTime(*this)); }

}  // namespace client
