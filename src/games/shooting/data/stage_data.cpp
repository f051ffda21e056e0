/*
 * Turns the JSON text of a stage into StageData, or refuses the stage as a whole. LoadStageData
 * fetches the text by the stage's number and hands it to ParseStageData, which checks that it is
 * an object and runs a StageReader over it. The reader walks through groups, chunks, environments
 * and wave bosses and remembers the first fault, which is looked at only once everything is read.
 * From a finished stage, GetCells makes one list of what happens along the track, ordered by
 * distance.
 */
#include "games/shooting/data/stage_data.h"

#include <algorithm>
#include <array>

#include "engine/core/log.h"
#include "engine/data/json.h"
#include "tables/game_data_util.h"

namespace client {
namespace {

using engine::Json;

// Reads a stage; after the first fault it only goes on to the end.
class StageReader {
 public:
  StageData Read(const Json& kStage) {
    StageData stage;
    // Has to be read before the chunks, since ReadChunk copies it into each of them.
    stage.m_iStageID = kStage["id"].asInt();
    // These three settings are optional, and without them the defaults of StageData stay.
    if (kStage["visiblechunkcount"].exists()) stage.m_iVisibleChunkCount = kStage["visiblechunkcount"].asInt();
    if (kStage["scale"].exists()) stage.m_fScale = kStage["scale"].asFloat();
    if (kStage["bulletspeedscale"].exists()) stage.m_fBulletSpeedScale = Fixed(kStage, "bulletspeedscale");
    // "group", "chunk" and "env" must be there, if only as empty lists, because Each takes a
    // missing one for a fault. Only "waveboss" may be left out.
    Each(kStage, "group", [&](const Json& group) { stage.m_listUnitGroupData.push_back(ReadGroup(group)); });
    Each(kStage, "chunk", [&](const Json& chunk) { ReadChunk(chunk, stage); });
    Each(kStage, "env", [&](const Json& env) { stage.m_listEnvData.push_back(ReadEnvironment(env)); });
    if (kStage["waveboss"].exists()) {
      Each(kStage, "waveboss", [&](const Json& boss) { stage.m_listWaveBossData.push_back(ReadWaveBoss(boss)); });
    }
    // Both bounds are allowed: 1 and 31 pass, 0 and 32 refuse the stage.
    if (stage.m_iStageID < 1 || stage.m_iStageID > 31) Fail("its id lies outside 1 to 31");
    if (stage.m_iVisibleChunkCount < 1) Fail("it shows no chunk");
    return stage;
  }
  const std::string& Error() const { return m_strError; }

 private:
  static IFloat Fixed(const Json& kObject, std::string_view strKey) { return GameDataUtil::GetIFloat(kObject, strKey); }
  static bool Flag(const Json& kObject, std::string_view strKey) { return kObject[strKey].asInt() > 0; }
  static std::string Text(const Json& kObject, std::string_view strKey) {
    return std::string(kObject[strKey].asText());
  }
  static IVector3 Ground(const Json& kObject) { return {Fixed(kObject, "x"), IFloat::Zero, Fixed(kObject, "z")}; }

  // Keeps the first reason and drops later ones. It doesn't stop the reading, so code after a call
  // still runs and must cope with the faulty values.
  void Fail(const std::string& strWhy) {
    if (m_strError.empty()) m_strError = strWhy;
  }
  // For lists that must be there. Optional ones are asked for with exists() first, as otherwise
  // their absence would refuse the stage.
  template <class Visit>
  void Each(const Json& kObject, std::string_view strKey, Visit visit) {
    const Json list = kObject[strKey];
    if (!list.isArray()) return Fail("\"" + std::string(strKey) + "\" isn't a list");
    for (std::size_t i = 0; i < list.size(); ++i) visit(list[i]);
  }
  // Serves both "move" and "rot", so even a unit that never turns needs an "acccurve" list under
  // "rot".
  engine::Curve ReadCurve(const Json& kObject) {
    engine::Curve curve;
    if (!kObject["acccurve"].isArray()) Fail("a movement lacks its \"acccurve\"");
    engine::ValueTraits<engine::Curve>::read(curve, kObject["acccurve"], {nullptr, "acccurve"});
    return curve;
  }

  UnitData ReadUnit(const Json& kUnit) {
    const Json move = kUnit["move"], turn = kUnit["rot"];
    UnitData unit{.m_iValidDifficulty = kUnit["diff"].asInt(),
                  .m_vecStartUnitPos = Ground(kUnit),
                  .m_fStartUnitAngle = Fixed(kUnit, "angle"),
                  .m_fMoveSpeed = Fixed(move, "val"),
                  .m_fAccDuration = Fixed(move, "acctime"),
                  .m_fMoveAccMin = Fixed(move, "minacc"),
                  .m_fMoveAccMax = Fixed(move, "maxacc"),
                  .m_bMoveAccPingpong = move["pingpong"].asBool(),
                  .m_kMoveAccCurve = ReadCurve(move),
                  .m_fAngleSpeed = Fixed(turn, "val"),
                  .m_fAngleMin = Fixed(turn, "minacc"),
                  .m_fAngleMax = Fixed(turn, "maxacc"),
                  .m_bAnglePingpong = turn["pingpong"].asBool(),
                  .m_kAngleCurve = ReadCurve(turn),
                  .m_bLanding = kUnit["landing"].asBool(),
                  .m_bHeightCollision = kUnit["heightcol"].asBool(),
                  .m_eMoveType = static_cast<eShootingMoveType>(kUnit["movetype"].asInt()),
                  .m_fMoveVal = Fixed(kUnit, "moveval"),
                  .m_strResource = Text(kUnit, "resourcename"),
                  .m_iEnemyID = kUnit["enemyid"].asInt(),
                  .m_iDropItemID = kUnit["item"].asInt(),
                  .m_bEnableDeadPhase = Flag(kUnit, "deadphase"),
                  .m_fSpawnDelay = Fixed(kUnit, "delay"),
                  .m_bTransformRotate = Flag(kUnit, "trans_rot")};
    // An acceleration time of 0 or less becomes 1, so the unit always has a positive one: 0 and -2
    // turn into 1, while 0.5 stays.
    if (unit.m_fAccDuration <= IFloat::Zero) unit.m_fAccDuration = IFloat::iOne;
    return unit;
  }

  // Points and attacks are both optional, so a wave may consist of no more than its duration and
  // its kinds of path and rotation.
  ShootingWaveData ReadWave(const Json& kWave) {
    constexpr std::size_t kMostPointsOfOneCurve = 13;
    ShootingWaveData wave{.m_fDuration = Fixed(kWave, "duration"),
                          .m_eRotationType = static_cast<eShootingWaveRotationType>(kWave["rot_type"].asInt()),
                          .m_iMultiPoint = kWave["multi"].asInt()};
    if (kWave["point"].exists()) {
      Each(kWave, "point", [&](const Json& p) {
        wave.m_vecPoints.push_back({Fixed(p, "x"), Fixed(p, "y"), Fixed(p, "z")});
      });
    }
    // Only a path drawn as one single curve has this limit: 13 points pass and 14 refuse the
    // stage. Other kinds of path may have more.
    if (wave.m_iMultiPoint == ShootingWaveData::OneCurve && wave.m_vecPoints.size() > kMostPointsOfOneCurve) {
      Fail("a path has too many points for one curve");
    }
    if (kWave["att"].exists()) {
      Each(kWave, "att", [&](const Json& attack) {
        // The table gives the moment as a share of the wave, and the time is stored next to it.
        // With a duration of 4 and a share of 0.25 the attack comes at 1. The duration must
        // therefore be read before the attacks.
        const IFloat share = Fixed(attack, "time");
        wave.m_listWaveAttackInfo.push_back({share, attack["index"].asInt(), wave.m_fDuration * share});
      });
    }
    // The file may list attacks in any order, but they are handed on by rising share. Those at the
    // same moment keep the order of the file.
    std::ranges::stable_sort(wave.m_listWaveAttackInfo, {},
                             &ShootingWaveData::WaveAttackInfo::m_fAttackTimePerDuration);
    return wave;
  }

  UnitGroupData ReadGroup(const Json& kGroup) {
    // "landing" is read as a double here, so a fraction such as 0.5 also switches it on.
    UnitGroupData group{.m_iValidDistance = kGroup["distance"].asInt(),
                        .m_iValidDifficulty = kGroup["diff"].asInt(),
                        .m_bLandingSpawner = kGroup["landing"].asDouble() > 0,
                        .m_iLoopCount = kGroup["loopcount"].asInt(),
                        .m_fLoopDelay = Fixed(kGroup, "loopdelay"),
                        .m_fGroupMoveSpeed = Fixed(kGroup, "groupspeed"),
                        .m_iDropItemID = kGroup["item"].asInt(),
                        .m_bEnableDeadPhase = Flag(kGroup, "deadphase")};
    Each(kGroup, "unit", [&](const Json& unit) { group.m_listUnitDatas.push_back(ReadUnit(unit)); });
    // A group without a wave object keeps the default wave, and that is no fault.
    if (kGroup["wave"].isObject()) group.m_kWaveData = ReadWave(kGroup["wave"]);
    return group;
  }

  // A loop of nothing is left out.
  void ReadChunk(const Json& kChunk, StageData& kStage) {
    ChunkData chunk{
        .m_iStageID = kStage.m_iStageID, .m_strResource = Text(kChunk, "res"), .m_iBossID = kChunk["bossid"].asInt()};
    // Only a chunk with a "loopcount" is tested for being a loop. A plain chunk goes straight into
    // the list.
    if (kChunk["loopcount"].exists()) {
      chunk.m_iLoopCount = kChunk["loopcount"].asInt();
      const Json pieces = kChunk["loopres"];
      for (std::size_t i = 0; i < pieces.size(); ++i) chunk.m_listLoopResource.emplace_back(pieces[i].asText());
      // Leaves out the whole chunk, with its resource and boss id, but records no fault, so the
      // stage still loads.
      if (!chunk.IsLoop()) return;
    }
    kStage.m_listChunkData.push_back(std::move(chunk));
  }

  EnvironmentData ReadEnvironment(const Json& kEnv) {
    EnvironmentData env{.m_iValidDistance = kEnv["distance"].asInt(),
                        .m_bExecuteScale = !kEnv["exescale"].exists() || kEnv["exescale"].asDouble() > 0,
                        .m_fChangeHeight = Fixed(kEnv, "height"),
                        .m_fChangeHeightDuration = Fixed(kEnv, "heightduration"),
                        .m_fChangeChunkSpeed = Fixed(kEnv, "chunkspeed"),
                        .m_fChangeSpeedDuration = Fixed(kEnv, "speedduration"),
                        .m_fChangeCurveDuration = Fixed(kEnv, "curveduration"),
                        .m_fCurveUpDownSize = Fixed(kEnv, "curvex"),
                        .m_fCurveUpDownOffset = Fixed(kEnv, "curvey"),
                        .m_fCurveLeftRightSize = Fixed(kEnv, "curvez"),
                        .m_fCurveLeftRightOffset = Fixed(kEnv, "curvew"),
                        .m_strBGM = Text(kEnv, "bgm")};
    // Pairs each key with the address of its field in env, so that one loop can read all five. The
    // addresses are good only as long as this env stays in place.
    const std::array<std::pair<const char*, EnvironmentData::Glide*>, 5> glides{{{"pitch", &env.m_kPitch},
                                                                                 {"yaw", &env.m_kYaw},
                                                                                 {"roll", &env.m_kRoll},
                                                                                 {"zoom", &env.m_kZoom},
                                                                                 {"offsetz", &env.m_kOffsetZ}}};
    for (const auto& [key, glide] : glides) {
      // A glide takes its target from the key and its duration from the same key with "_d", such
      // as "pitch" and "pitch_d". A key that is absent leaves the glide at its default, even if
      // its "_d" is there.
      if (kEnv[key].exists()) *glide = {Fixed(kEnv, key), Fixed(kEnv, std::string(key) + "_d")};
    }
    // The duration alone decides whether the limits are read. Without "limit_d" the three bounds
    // are ignored.
    if (kEnv["limit_d"].exists()) {
      env.m_fLimitDuration = Fixed(kEnv, "limit_d");
      env.m_kShootingLimit = {Fixed(kEnv, "limit_x"), Fixed(kEnv, "limit_nearz"), Fixed(kEnv, "limit_farz")};
    }
    env.m_bClearBullet = Flag(kEnv, "clearbullet");
    return env;
  }

  WaveBossData ReadWaveBoss(const Json& kBoss) {
    WaveBossData boss{.m_iValidDistance = kBoss["distance"].asInt(),
                      .m_iBossID = kBoss["bossid"].asInt(),
                      .m_iPatternGroupID = kBoss["patterngroupid"].asInt(),
                      .m_bFire = kBoss["fire"].asBool(),
                      .m_vecStartLocalPos = Ground(kBoss)};
    // The list is required for a wave boss, though it may be empty. Ids keep their order and may
    // repeat.
    Each(kBoss, "pattern", [&](const Json& step) { boss.m_iPatternIDs.push_back(step.asInt()); });
    return boss;
  }

  std::string m_strError;
};

}  // namespace

// The cells point into this stage's own lists and own nothing. They must not outlive the stage,
// and adding to one of those lists may leave them dangling. A copy of the stage needs cells of its
// own.
std::vector<CellData> StageData::GetCells() const {
  std::vector<CellData> cells;
  const auto add = [&cells](const auto& list) {
    for (const auto& data : list) cells.push_back({data.m_iValidDistance, &data});
  };
  add(m_listUnitGroupData);
  add(m_listEnvData);
  add(m_listWaveBossData);
  // Being stable, the sort keeps the order of the calls above at equal distances: groups, then
  // environments, then wave bosses. A group and an environment at 50 and a boss at 20 come out as
  // boss, group, environment.
  std::ranges::stable_sort(cells, {}, &CellData::m_iValidDistance);
  return cells;
}

// Pads the number to two digits: 7 gives "ShootingStage07" and 12 gives "ShootingStage12".
std::string GetStageResourceName(std::int32_t iStageID) {
  const std::string number = std::to_string(iStageID);
  return "ShootingStage" + (number.size() < 2 ? "0" + number : number);
}

std::optional<StageData> LoadStageData(std::int32_t iStageID) {
  const std::string name = GetStageResourceName(iStageID);
  const std::optional<std::string> text = GameDataUtil::LoadBundleTable("table", name);
  // A table that can't be loaded gives nullopt without a message from here. Only a text that was
  // found but refused is logged below.
  return text ? ParseStageData(*text, name) : std::nullopt;
}

std::optional<StageData> ParseStageData(std::string_view strText, const std::string& strName) {
  engine::JsonDocument document;
  const bool readable = document.parse(strText);
  // The root is looked at only after a successful parse, and the warning tells the two cases
  // apart.
  if (!readable || !document.root().isObject()) {
    engine::logWarning("Stage " + strName + " refused: " + (readable ? "it is no object" : document.error()));
    return std::nullopt;
  }
  StageReader reader;
  StageData stage = reader.Read(document.root());
  // One recorded fault is enough to throw away everything that was read, so callers never get half
  // a stage.
  if (reader.Error().empty()) return stage;
  engine::logWarning("Stage " + strName + " refused: " + reader.Error());
  return std::nullopt;
}

}  // namespace client
