/*
 * Checks finished shooting content in a target folder and returns the faults as texts. It starts
 * from the pools, which name the templates, and reads each template along with the events in its
 * model clips. Then it goes through the stages and follows their chunks, guests and groups to
 * bosses, enemies, items and pools. Bosses lead on to their phases, steps and the bosses they
 * call. What was gathered from the templates is shared by the later checks, so the order matters.
 */
#include <algorithm>
#include <array>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <utility>

#include "engine/animation/clip.h"
#include "engine/data/json.h"
#include "engine/files/files.h"
#include "engine/render/model.h"
#include "foundation/game_util.h"
#include "games/shooting/data/shooting_data_manager.h"
#include "games/shooting/data/stage_data.h"
#include "tables/folder_table_source.h"
#include "tools/content_maker/content_maker.h"

namespace content {
namespace {

using namespace client;
using engine::Json;

// Visits an object before its children, to any depth. The visitor is copied on the way down, so it
// should keep its results by reference.
template <class Visit>
void eachBelow(Json object, Visit visit) {
  visit(object);
  const Json children = object["children"];
  for (std::size_t i = 0; i < children.size(); ++i) eachBelow(children[i], visit);
}

// The game takes for granted that every fight, path and burst comes to an end, and that all who are to come are there.
class ShootingCheck {
 public:
  explicit ShootingCheck(const std::string& target) : target_(target), source_(target) {}

  // Templates come before stages, because the steps of bosses look up movements in clips_, which
  // checkTemplate fills. The faults are moved out at the end, so a ShootingCheck is good for one
  // call.
  std::vector<std::string> check() {
    readPools();
    for (const auto& [name, path] : pools_) checkTemplate(name);
    // Numbers 1 to 31 are tried, and those without a table are passed over.
    for (int stage = 1; stage < 32; ++stage) {
      const std::string name = GetStageResourceName(stage);
      if (const auto text = source_.LoadBundleText("table", name)) checkStage(name, *text);
    }
    return std::move(faults_);
  }

 private:
  // The same text is kept once, as several attacks or stages may lead to the same fault.
  void expect(bool fine, const std::string& where, std::string_view what) {
    std::string fault = where + ": " + std::string(what);
    if (!fine && std::ranges::find(faults_, fault) == faults_.end()) faults_.push_back(std::move(fault));
  }

  // --- templates ---

  void readPools() {
    constexpr std::array kHeroes{eHeroDefine::Zunder, eHeroDefine::Tobbel, eHeroDefine::Korrin, eHeroDefine::Pemma};
    // Rows with the same resource share one entry, and the last one's path stays.
    for (const CacheData& row : tables_.CacheShooting(kHeroes)) pools_[row.m_strResource] = row.m_strPath;
  }

  void checkTemplate(const std::string& name) {
    engine::JsonDocument document;
    // The name comes from the keys of pools_, so the brackets add no entry here.
    const auto text = engine::readFile(target_ + "/bundles/" + pools_[name] + "/" + name + ".json");
    expect(text.has_value(), name, "a pool's template is missing");
    if (!text || !document.parse(*text)) return;
    const Json root = document.root();
    // A template with this component at its root counts as a burst, and its turret groups then
    // need a loop limit above 0.
    const bool burst = root["ShootingDeadPhase"].exists();
    eachBelow(root, [&](Json object) {
      const Json group = object["AutoTurretGroup"], move = object["ShootingBossMove"], clips = object["ClipPlayer"];
      // These conditions read as "if it is there, then": a missing component passes.
      expect(!burst || !group.exists() || group["m_iLimitLoopCount"].asInt() > 0, name, "its burst never ends");
      expect(!move.exists() || move["m_fDuration"].asFloat() > 0, name, "a move takes no time");
      for (std::size_t i = 0; i < clips["clips"].size(); ++i) readClips(name, clips["clips"][i].asText());
      for (const char* turret : {"TurretGroupItem", "AutoTurretGroupItem", "LaserTurretItem", "ShieldTurretItem"}) {
        if (object[turret].exists()) expectPool(name, std::string(object[turret]["m_strBulletResourceName"].asText()));
      }
    });
    // Stands after the walk, since the clips of the whole template must be known before its
    // attacks are checked.
    const Json attacks = root["ShootingEnemy"]["m_listAttackInfo"];
    for (std::size_t i = 0; i < attacks.size(); ++i) {
      for (const char* key : {"landingAttack", "flyingAttack"}) {
        const auto clip =
            GameUtil::ConvertStringToEnum(attacks[i][key].asText(), eActorAnimationDefine::ACTOR_ANI_NONE);
        // An attack may have just one of the two movements, so NONE is no fault.
        if (clip != eActorAnimationDefine::ACTOR_ANI_NONE) checkAttack(name, clip, "StartTurret", "StopTurret");
      }
    }
  }

  void readClips(const std::string& name, std::string_view file) {
    engine::Model model;
    const auto bytes = engine::readFile(target_ + "/bundles/" + std::string(file) + ".glb");
    // An unreadable model isn't reported here. Its clips stay unknown, and an attack that needs
    // one of them is told to lack its movement.
    if (!bytes || !engine::readModel(*bytes, {}, model).empty()) return;
    for (const auto& clip : model.clips) {
      // Clips of one name from several files share a set, so their events add up.
      std::set<std::string>& events = clips_[name][clip->name];
      for (const engine::ClipEvent& event : clip->events) events.insert(event.function);
    }
  }

  // Weapons are started and stopped by movements alone.
  void checkAttack(const std::string& name, eActorAnimationDefine motion, const char* start, const char* stop) {
    const char* clip = GetRealMotionString(motion);
    // A movement without a name is looked up as empty text, because a string can't be made from
    // null. The brackets give an unknown template an empty map, so the search has an end to
    // compare with.
    const auto events = clips_[name].find(clip ? clip : "");
    const bool found = events != clips_[name].end();
    expect(found, name, "it lacks the movement of an attack");
    // Testing found first keeps the end of the map from being read as a clip.
    expect(!found || (events->second.contains(start) && events->second.contains(stop)), name,
           std::string(clip ? clip : "") + " doesn't start and stop a weapon");
  }

  // --- bosses ---

  void checkBoss(const std::string& where, int id) {
    const BossData* boss = tables_.GetBossData(id);
    expect(boss != nullptr, where, "there is no boss " + std::to_string(id));
    // The boss is marked before its phases are read, so bosses that call each other don't go round
    // forever. A missing boss isn't marked, and is reported for each place that names it.
    if (boss == nullptr || !bosses_.insert(id).second) return;
    const std::string name = "boss " + std::to_string(id);
    expect(pools_.contains(boss->m_strResourceName), name, "it has no pool");
    expect(tables_.GetEnemyData(boss->m_iEnemyID) != nullptr, name, "its HP have no row");
    // Where the next phase must begin, in percent of HP. Phases of 100 to 60 and 60 to 0 move it
    // from 100 to 60 to 0. With 100 to 60 and 50 to 0, the second fails, as 50 isn't 60.
    IFloat end = IFloat::iHundred;
    for (const BossPhaseInfo& phase : boss->m_listPhaseInfo) {
      expect(phase.m_iMaxHPPer == end, name, "its phases leave a gap");
      // While end is still 100, no phase has taken any HP yet.
      expect(end != IFloat::iHundred || phase.m_listSummonBossID.empty(), name, "it calls others in its first phase");
      end = phase.m_iMinHPPer;
      checkPhase(name, *boss, phase);
    }
    expect(end.IsZero(), name, "its phases don't reach 0 HP");
  }

  void checkPhase(const std::string& name, const BossData& boss, const BossPhaseInfo& phase) {
    // A negative ID stands for no weapon, while 0 counts as one.
    const bool armed = phase.m_iPhaseWeaponID >= 0;
    expect(!armed || phase.m_fPatternStartDelay > IFloat::Zero, name, "a phase's weapon needs a start delay");
    for (const int other : phase.m_listSummonBossID) checkBoss(name, other);
    checkSteps(name, boss, phase.m_dicPatternData, phase.m_listPatternID, armed);
  }

  // Serves the phases of a boss as well as the guests of a stage. Without a group, each step is
  // reported as missing.
  void checkSteps(const std::string& name, const BossData& boss, const PatternGroup* group,
                  const std::vector<std::int32_t>& steps, bool armed) {
    expect(!steps.empty(), name, "a phase has no steps");
    for (const int id : steps) {
      const bool found = group != nullptr && group->contains(id);
      expect(found, name, "there is no step " + std::to_string(id));
      if (!found) continue;
      const PatternData& step = group->at(id);
      expect(step.m_ePatternType != PatternData::eActionType::PhaseWeaponEnable || armed, name,
             "a step waits for a weapon that the phase lacks");
      // Both movements are required here, unlike in a template's own attack list, and they must
      // switch the main weapon.
      if (step.m_ePatternType != PatternData::eActionType::Attack) continue;
      for (const auto clip : {step.m_eLandingAni, step.m_eFlyingAni}) {
        checkAttack(boss.m_strResourceName, clip, "StartMainWeapon", "StopMainWeapon");
      }
    }
  }

  // --- stages ---

  void checkStage(const std::string& name, const std::string& text) {
    const std::optional<StageData> stage = ParseStageData(text, name);
    expect(stage.has_value(), name, "it can't be read");
    if (!stage) return;
    bool runs = false;
    for (const EnvironmentData& env : stage->m_listEnvData) {
      // One entry at distance 0 with a speed is enough, as the track must move from the start.
      runs |= env.m_iValidDistance == 0 && !env.m_fChangeChunkSpeed.IsZero();
    }
    expect(runs, name, "its track stands still");
    const std::vector<ChunkData>& chunks = stage->m_listChunkData;
    // The last chunk must loop, with a count of 0 or less. Asking for empty first matters, since
    // back() needs an element.
    expect(!chunks.empty() && chunks.back().IsLoop() && chunks.back().m_iLoopCount <= 0, name, "its track ends");
    for (const ChunkData& chunk : chunks) {
      // A looping chunk is judged by its pieces, not by its own resource.
      if (!chunk.IsLoop()) expectPool(name, chunk.m_strResource);
      for (const std::string& piece : chunk.m_listLoopResource) expectPool(name, piece);
      if (chunk.m_iBossID > 0) checkBoss(name, chunk.m_iBossID);
    }
    for (const WaveBossData& guest : stage->m_listWaveBossData) {
      checkBoss(name, guest.m_iBossID);
      const BossData* boss = tables_.GetBossData(guest.m_iBossID);
      // A guest brings its own group and steps and has no phase weapon, so a step that waits for
      // one is a fault. A missing boss was reported just above.
      if (boss) checkSteps(name, *boss, tables_.GetPatternGroup(guest.m_iPatternGroupID), guest.m_iPatternIDs, false);
    }
    for (const UnitGroupData& group : stage->m_listUnitGroupData) {
      checkGroup(name + " at " + std::to_string(group.m_iValidDistance), group);
    }
  }

  void checkGroup(const std::string& where, const UnitGroupData& group) {
    expectItem(where, group.m_iDropItemID);
    if (const auto& wave = group.m_kWaveData) {
      // A path of lines needs three points, any other two.
      const bool lines = wave->m_iMultiPoint == ShootingWaveData::Lines;
      expect(wave->m_fDuration > IFloat::Zero, where, "its path takes no time");
      expect(wave->m_vecPoints.size() >= (lines ? 3 : 2), where, "its path has too few points");
    }
    for (const UnitData& unit : group.m_listUnitDatas) {
      expectPool(where, unit.m_strResource);
      expectItem(where, unit.m_iDropItemID);
      expect(tables_.GetEnemyData(unit.m_iEnemyID) != nullptr, where, "an enemy's HP have no row");
      expect(unit.m_eMoveType != eShootingMoveType::Follow || group.m_kWaveData, where,
             "who follows a hero must come along a path");
    }
  }

  void expectPool(const std::string& where, const std::string& resource) {
    expect(pools_.contains(resource), where, "\"" + resource + "\" has no pool");
  }
  void expectItem(const std::string& where, int id) {
    // 0 means that nothing is dropped.
    expect(id == 0 || tables_.GetItemData(id) != nullptr, where, "there is no item " + std::to_string(id));
  }

  std::string target_;
  FolderTableSource source_;
  ShootingDataManager tables_;
  std::map<std::string, std::string> pools_;                                   // their bundles by name
  std::map<std::string, std::map<std::string, std::set<std::string>>> clips_;  // events of a template's clips
  // Those whose check has begun, so that each is checked once.
  std::set<int> bosses_;
  std::vector<std::string> faults_;
};

}  // namespace

std::vector<std::string> checkShooting(const std::string& target) { return ShootingCheck(target).check(); }

}  // namespace content
