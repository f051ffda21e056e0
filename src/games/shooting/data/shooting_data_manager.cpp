/*
 * Fills one map for each kind of row from the shooting tables while the manager is constructed,
 * and leaves those maps unchanged afterwards. A row goes through a Read function, which turns its
 * attributes into a struct, and then mostly through Add, which decides whether the map takes it.
 * Faulty rows are logged and left out, so one bad row doesn't stop the rest of its table. Boss
 * phases keep pointers into the pattern map, which ties the order of loading and the lifetime of
 * the two together. At the start of a match CacheShooting puts together the pool rows its heroes
 * need.
 */
#include "games/shooting/data/shooting_data_manager.h"

#include <algorithm>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/data/xml.h"
#include "foundation/game_util.h"
#include "tables/game_data_util.h"

namespace client {
namespace {

using Node = engine::Xml;

constexpr const char* kPatterns = "ShootingBossPattern";
constexpr const char* kActors = "ShootingActor";
constexpr const char* kPools = "ShootingCache";
constexpr const char* kItems = "ShootingItem";
constexpr const char* kEnemies = "ShootingEnemy";

// Passes over whatever is not an element, such as text or comments between the rows, so that
// visitors can read attributes straight away.
template <class Visit>
void EachChild(const Node& kNode, Visit visit) {
  for (const Node child : kNode) {
    if (child.isElement()) visit(child);
  }
}

// Only logs. Callers write "return Refuse(...)" to leave the row out and go on with the next one.
void Refuse(const char* strTable, const Node& kNode, const std::string& strWhy) {
  engine::logWarning(std::string("Table ") + strTable + ": row " + std::string(kNode.text("id")) + " " + strWhy);
}

// The first row of an id counts, and only one that names what it needs.
template <class Key, class Row>
void Add(std::map<Key, Row>& dicRow, Key key, Row kRow, const char* strTable, const Node& kNode,
         std::initializer_list<std::string_view> listNeeded = {}) {
  for (const std::string_view needed : listNeeded) {
    if (!kNode.attribute(needed)) return Refuse(strTable, kNode, "lacks \"" + std::string(needed) + "\"");
  }
  // try_emplace leaves the map as it is when the key is taken. Of two rows with id 7 the first
  // stays and the second is logged and dropped.
  if (!dicRow.try_emplace(key, std::move(kRow)).second) Refuse(strTable, kNode, "comes twice");
}

IFloat Fixed(const Node& kNode, std::string_view strName) { return GameDataUtil::GetIFloat(kNode, strName); }
IFloat Whole(const Node& kNode, std::string_view strName) { return GameDataUtil::GetWholeIFloat(kNode, strName); }
// Any number above 0 switches a flag on: 1 and 2 are true, 0 and -1 are false.
bool Flag(const Node& kNode, std::string_view strName) { return kNode.number(strName) > 0; }
std::string Text(const Node& kNode, std::string_view strName) { return std::string(kNode.text(strName)); }
// A path of "boss01" becomes "shoot/boss01".
std::string Bundle(const Node& kNode) { return "shoot/" + Text(kNode, "path"); }

eActorAnimationDefine Motion(const Node& kNode, std::string_view strName) {
  return GameUtil::ConvertStringToEnum(kNode.text(strName), eActorAnimationDefine::ACTOR_ANI_NONE);
}

// Casts the type without looking at it, so the caller has to check its range first, as
// LoadPatternData does.
PatternData ReadPattern(const Node& kNode) {
  return {.m_iID = kNode.number("id"),
          .m_ePatternType = static_cast<PatternData::eActionType>(kNode.number("type")),
          .m_fValue = Fixed(kNode, "value"),
          .m_eLandingAni = Motion(kNode, "aniclip"),
          .m_eFlyingAni = Motion(kNode, "fly_aniclip"),
          .m_fClipSpeed = Fixed(kNode, "clipspeed"),
          .m_iAutoTurretID = kNode.number("autoturretid"),
          .m_fAutoTurretDelay = Fixed(kNode, "autoturretdelay")};
}

// The row's id is the number of an eHeroDefine value, and that value becomes the key of the hero
// map.
HeroData ReadHero(const Node& kNode) {
  return {.m_eHeroDefine = static_cast<eHeroDefine>(kNode.number("id")),
          .m_strBundlePath = Bundle(kNode),
          .m_strResourceName = Text(kNode, "resource"),
          .m_iMaxPhaseLevel = kNode.number("maxlevel"),
          .m_iMaxHP = Whole(kNode, "hp"),
          .m_fHPConst = Fixed(kNode, "hpconst"),
          .m_iMaxPower = Whole(kNode, "power"),
          .m_fPowerConst = Fixed(kNode, "powerconst"),
          .m_iMaxSkill = kNode.number("skill"),
          .m_fSkillConst = Fixed(kNode, "skillconst"),
          .m_fSpeed = Fixed(kNode, "movespeed"),
          .m_fChargeSpeed = Fixed(kNode, "chargespeed"),
          .m_fChargeTime = Fixed(kNode, "maxchargetime"),
          .m_fArmor = Fixed(kNode, "armor"),
          .m_iChargeShieldID = kNode.number("chargeshieldid"),
          .m_fSkillDamage = Fixed(kNode, "skilldamage"),
          .m_iSkillHitCount = kNode.number("skillhitcount"),
          .m_fSkillHitCycle = Fixed(kNode, "skillhitcycle"),
          .m_fSkillWidth = Fixed(kNode, "skillwidth"),
          .m_fSkillHeight = Fixed(kNode, "skillheight"),
          .m_fSkillBulletClearRange = Fixed(kNode, "skillbulletclearrange")};
}

ChargeShieldData ReadShield(const Node& kNode) {
  return {.m_iID = kNode.number("id"),
          .m_strBundlePath = Bundle(kNode),
          .m_strResourceName = Text(kNode, "resource"),
          .m_fMaxHP = Fixed(kNode, "hp"),
          .m_fHPConst = Fixed(kNode, "hpconst"),
          .m_fChargeTime = Fixed(kNode, "maxchargetime"),
          .m_fCollisionRadius = Fixed(kNode, "collisionrange"),
          .m_fOffsetZ = Fixed(kNode, "offsetz"),
          .m_fLandingOffsetY = Fixed(kNode, "landingoffsety"),
          .m_fBulletDamageMultiplier = Fixed(kNode, "bulletdamagemultiplier"),
          .m_fHitCycle = Fixed(kNode, "hitcycle")};
}

// Reads a list such as "3,5,8". A piece that is no number becomes 0 and keeps its place: "3,x,8"
// gives 3, 0, 8.
std::vector<std::int32_t> ReadNumbers(std::string_view strList) {
  std::vector<std::int32_t> numbers;
  // An empty text means no numbers. It must not reach the split, where an empty piece would count
  // as an id of 0.
  if (strList.empty()) return numbers;
  for (const std::string_view piece : engine::split(strList, ',')) {
    numbers.push_back(static_cast<std::int32_t>(engine::parseInt(piece).value_or(0)));
  }
  return numbers;
}

// Takes the HP bounds only as percentages. m_fMinHP and m_fMaxHP stay zero until Init gets the
// boss's full HP, and before that ValidPhase accepts nothing. The phase keeps the pattern pointer
// without owning it, and it is null if the table has no such group.
BossPhaseInfo ReadPhase(const Node& kNode, const PatternGroup* dicPattern) {
  BossPhaseInfo phase{.m_iMinHPPer = Whole(kNode, "min"),
                      .m_iMaxHPPer = Whole(kNode, "max"),
                      .m_fPatternStartDelay = Fixed(kNode, "patternstartdelay"),
                      .m_dicPatternData = dicPattern,
                      .m_bFly = Flag(kNode, "fly"),
                      .m_iPhaseWeaponID = kNode.number("phaseweaponid"),
                      .m_fArmor = Fixed(kNode, "armor"),
                      .m_listSummonBossID = ReadNumbers(kNode.text("summonbossids")),
                      .m_fInvalidTime = Fixed(kNode, "invalid"),
                      .m_strBGM = Text(kNode, "bgm"),
                      .m_fBGMDelay = Fixed(kNode, "bgmdelay")};
  // Without the attribute the phase keeps kSameChunkSpeed, so a chunk speed of 0 in the table
  // differs from none at all.
  if (kNode.attribute("chunkspeed")) phase.m_fChunkSpeed = Fixed(kNode, "chunkspeed");
  EachChild(kNode, [&phase](const Node& step) {
    // Steps stay in table order and may repeat: ids 1, 2, 1 give a list of three. An element
    // without attributes adds no step.
    if (step.attributeCount() > 0) phase.m_listPatternID.push_back(step.number("id"));
  });
  return phase;
}

// Leaves the phases empty, as LoadActorData adds them from the child elements. m_fBulletClearRange
// isn't read from the table and keeps its default.
BossData ReadBoss(const Node& kNode) {
  return {.m_iID = kNode.number("id"),
          .m_iEnemyID = kNode.number("enemyid"),
          .m_strBundlePath = Bundle(kNode),
          .m_strResourceName = Text(kNode, "resource"),
          .m_strDeadFX = Text(kNode, "deadfx"),
          .m_fDeadFXDelay = Fixed(kNode, "deadfxdelay"),
          .m_fDefaultAngle = Fixed(kNode, "angle"),
          .m_fSpeed = Fixed(kNode, "movespeed"),
          .m_fDamage = Fixed(kNode, "damage"),
          .m_fPitch = Fixed(kNode, "pitch"),
          .m_fZoom = Fixed(kNode, "zoom"),
          .m_fOffsetZ = Fixed(kNode, "offsetz"),
          .m_fSpawnOffsetZ = Fixed(kNode, "spawnoffsetz"),
          .m_bFly = Flag(kNode, "fly"),
          .m_fChunkSpeed = Fixed(kNode, "chunkspeed"),
          .m_bDead = Flag(kNode, "dead")};
}

}  // namespace

// Phases refer to the patterns, so these come first.
ShootingDataManager::ShootingDataManager() {
  LoadPatternData();
  LoadActorData();
  LoadCacheData();
  LoadItemData();
  LoadEnemyData();
}

void ShootingDataManager::LoadPatternData() {
  GameDataUtil::EachBundleRow(kPatterns, [this](const Node& kGroup) {
    // Groups that share an id are merged into one, and a group without patterns still exists, as
    // an empty map. Phases can hold its address because a std::map doesn't move its values when
    // others are added.
    PatternGroup& group = m_dicPatternData[kGroup.number("id")];
    EachChild(kGroup, [&group](const Node& kNode) {
      const int type = kNode.number("type");
      // Must come before ReadPattern casts the number. Count is 4, so types 0 to 3 pass while -1
      // and 4 are refused.
      if (type < 0 || type >= static_cast<int>(PatternData::eActionType::Count)) {
        return Refuse(kPatterns, kNode, "has an unknown type");
      }
      const PatternData pattern = ReadPattern(kNode);
      // Ids need to be unique only within their group, so two groups may each have a pattern 1.
      Add(group, pattern.m_iID, pattern, kPatterns, kNode);
    });
  });
}

void ShootingDataManager::LoadActorData() {
  // The type stands on the group and holds for all rows in it. Groups of another type are passed
  // over without a warning.
  enum { kHeroes = 1, kBosses, kShields };
  const auto readBoss = [this](const Node& kNode) {
    BossData boss = ReadBoss(kNode);
    EachChild(kNode, [this, &boss](const Node& phase) {
      boss.m_listPhaseInfo.push_back(ReadPhase(phase, GetPatternGroup(phase.number("actorpatternid"))));
    });
    // Brings the phases into the order that BossData promises, whatever the table's order: lower
    // bounds of 0, 60 and 30 become 60, 30, 0. Equal bounds keep their table order. It has to
    // happen before Add, which stores a copy of the boss.
    std::ranges::stable_sort(boss.m_listPhaseInfo, std::greater(),
                             [](const BossPhaseInfo& phase) { return phase.m_iMinHPPer.AsInt(); });
    // "fly" must be written out even for a boss on the ground, as a row without it is refused.
    Add(m_dicBossData, boss.m_iID, boss, kActors, kNode, {"path", "resource", "deadfx", "fly"});
  };
  GameDataUtil::EachBundleRow(kActors, [&](const Node& kGroup) {
    const int type = kGroup.number("type");
    EachChild(kGroup, [&](const Node& kNode) {
      if (type == kHeroes) {
        const HeroData hero = ReadHero(kNode);
        Add(m_dicHeroData, hero.m_eHeroDefine, hero, kActors, kNode, {"path", "resource"});
      } else if (type == kBosses) {
        readBoss(kNode);
      } else if (type == kShields) {
        const ChargeShieldData shield = ReadShield(kNode);
        Add(m_dicChargeShieldData, shield.m_iID, shield, kActors, kNode, {"path", "resource"});
      }
    });
  });
}

void ShootingDataManager::LoadCacheData() {
  GameDataUtil::EachBundleRow(kPools, [this](const Node& kNode) {
    // A hero may have many rows, so they are collected in table order instead of going through
    // Add, and equal rows all stay.
    m_dicCacheData[static_cast<eHeroDefine>(kNode.number("hero"))].push_back(CacheData::Read(kNode));
  });
}

void ShootingDataManager::LoadItemData() {
  GameDataUtil::EachBundleRow(kItems, [this](const Node& kNode) {
    const ShootingItemData item{.m_iID = kNode.number("id"),
                                .m_strResourceName = Text(kNode, "resource"),
                                .m_eItemType = static_cast<eShootingItemType>(kNode.number("itemtype")),
                                .m_iValue = Fixed(kNode, "value"),
                                .m_bLanding = Flag(kNode, "landing"),
                                .m_bMagnet = Flag(kNode, "magnet"),
                                .m_bPrivateHero = Flag(kNode, "private")};
    Add(m_dicItemData, item.m_iID, item, kItems, kNode, {"resource"});
  });
}

void ShootingDataManager::LoadEnemyData() {
  GameDataUtil::EachBundleRow(kEnemies, [this](const Node& kNode) {
    // Filled by position, so the order of the values must follow the fields of EnemyData: id, HP,
    // score.
    const EnemyData enemy{kNode.number("id"), Fixed(kNode, "hp"), kNode.number("score")};
    Add(m_dicEnemyData, enemy.m_iID, enemy, kEnemies, kNode);
  });
}

// Each entry of the list brings its hero's rows, so a hero who is named twice counts twice. With 3
// rows for that hero and 5 under None, the result has 3 + 3 + 5 = 11. A hero without rows adds
// nothing.
std::vector<CacheData> ShootingDataManager::CacheShooting(std::span<const eHeroDefine> listHero) const {
  std::vector<CacheData> needed;
  const auto add = [&](eHeroDefine eHero) {
    if (const std::vector<CacheData>* rows = engine::findKey(m_dicCacheData, eHero)) {
      needed.insert(needed.end(), rows->begin(), rows->end());
    }
  };
  std::ranges::for_each(listHero, add);
  // The rows for every match come last, and even an empty list of heroes gets them.
  add(eHeroDefine::None);
  return needed;
}

}  // namespace client
