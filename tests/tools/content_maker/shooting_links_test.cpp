/*
 * Builds a small content folder on disk, runs checkShooting over it and compares the complete list
 * of faults with the expected one. The stage in kGame must give an empty list, which makes it the
 * measure for all that follows. Then one piece of text in one file is swapped for another, and
 * exactly one fault must come back. The files are linked by names and ids, so a change in one of
 * them may show up as a fault of another: a boss pattern that names a different attack is reported
 * for Boss_A.
 */
#include <gtest/gtest.h>

#include <array>
#include <map>
#include <string>

#include "engine/animation/clip.h"
#include "engine/files/files.h"
#include "engine/render/model.h"
#include "tools/content_maker/content_maker.h"
#include "tools/modeller/model_writer.h"

namespace content {
namespace {

using Files = std::map<std::string, std::string>;

// A whole little stage: one enemy, one boss and a death burst.
const Files kGame{
    {"table/ShootingActor.xml", R"(<?xml version="1.0"?>
      <actors><group type="2"><boss id="1" enemyid="2" path="boss" resource="Boss_A" deadfx="" fly="1">
        <phase min="40" max="100" fly="1" actorpatternid="1" phaseweaponid="-1"><step id="1"/></phase>
        <phase min="0" max="40" fly="1" actorpatternid="1" phaseweaponid="0" patternstartdelay="1"><step id="1"/><step id="2"/></phase>
      </boss></group></actors>)"},
    {"table/ShootingBossPattern.xml", R"(<?xml version="1.0"?><patterns><group id="1">
        <step id="1" type="1" aniclip="ACTOR_ANI_ATTACK1" fly_aniclip="ACTOR_ANI_ATTACK1"/><step id="2" type="3"/>
      </group></patterns>)"},
    {"table/ShootingEnemy.xml",
     R"(<?xml version="1.0"?><enemies><enemy id="1" hp="9"/><enemy id="2" hp="99"/></enemies>)"},
    {"table/ShootingCache.xml", R"(<?xml version="1.0"?><cache>
        <row hero="0" path="shoot/boss" resource="Boss_A"/><row hero="0" path="shoot/unit" resource="Bee"/>
        <row hero="0" path="shoot/chunk" resource="Meadow"/><row hero="0" path="shoot/deadphase" resource="DeadPhase_Ring"/>
      </cache>)"},
    {"table/ShootingStage01.json", R"({"id": 1, "env": [{"distance": 0, "chunkspeed": 4}],
        "chunk": [{"res": "Meadow", "bossid": 1}, {"res": "", "loopcount": 0, "loopres": ["Meadow"]}],
        "group": [{"distance": 7, "unit": [{"resourcename": "Bee", "enemyid": 1, "movetype": 4, "move": {"acccurve": []}, "rot": {"acccurve": []}}],
          "wave": {"duration": 2, "multi": 1, "point": [{"z": 0}, {"z": -5}, {"z": -9}]}}]})"},
    {"shoot/boss/Boss_A.json",
     R"({"ClipPlayer": {"clips": ["shoot/boss/moves"]}, "children": [{"ShootingBossMove": {"m_fDuration": 1}}]})"},
    {"shoot/unit/Bee.json",
     R"({"ShootingEnemy": {"m_listAttackInfo": [{"flyingAttack": "ACTOR_ANI_ATTACK2"}]}, "ClipPlayer": {"clips": ["shoot/boss/moves"]}})"},
    {"shoot/chunk/Meadow.json", "{}"},
    {"shoot/deadphase/DeadPhase_Ring.json",
     R"({"ShootingDeadPhase": {}, "children": [{"AutoTurretGroup": {"m_iLimitLoopCount": 1}}]})"},
};

// Gives the bytes of the model that is written as moves.glb, which both the boss and the unit name
// in their clip lists. Its two clips differ in their events: attack1 starts and stops the main
// weapon, attack2 a turret. The unit may use attack2, but a boss step that is pointed at it must
// be refused, so the two pairs of events can't be made alike without losing that case.
std::string movements() {
  engine::Model model;
  model.nodes.emplace_back().name = "root";
  for (const auto& [name, start, stop] : {std::array{"attack1", "StartMainWeapon", "StopMainWeapon"},
                                          std::array{"attack2", "StartTurret", "StopTurret"}}) {
    engine::Clip clip;
    clip.name = name;
    clip.length = 1;
    engine::BoneTracks& root = clip.bones.emplace_back();
    root.bone = "root";
    root.position.times = {0, 1};
    root.position.values = {{0, 0, 0}, {0, 1, 0}};
    // Both events lie within the clip's length of 1, the start at 0.2 before the stop at 0.8, so
    // each clip holds a complete pair.
    clip.events = {{0.2f, start, "", 0, 0}, {0.8f, stop, "", 0, 0}};
    model.clips.push_back(std::make_shared<engine::Clip>(clip));
  }
  return writeModel(model);
}

// Writes the given files below bundles, checks the folder and clears it away. The names in the map
// are paths relative to bundles. Each call uses the same folder, so calls must follow one another,
// and the folder is emptied at the start too, or files left by a run that broke off would mix with
// the new ones.
std::vector<std::string> faultsOf(const Files& files) {
  const std::string folder = testing::TempDir() + "shooting_links_test";
  engine::removeFolder(folder);
  for (const auto& [name, text] : files) engine::writeFile(folder + "/bundles/" + name, text);
  // The model is made at run time and is the same for all cases, so it isn't part of the map. Its
  // path must match "shoot/boss/moves" in the two clip lists.
  engine::writeFile(folder + "/bundles/shoot/boss/moves.glb", movements());
  std::vector<std::string> faults = checkShooting(folder);
  engine::removeFolder(folder);
  return faults;
}

TEST(ShootingLinksTest, RefusesWhatNeverEndsOrNeverComes) {
  // The unchanged stage has to be without faults, or a fault found later couldn't be put down to
  // the swapped text.
  EXPECT_EQ(faultsOf(kGame), std::vector<std::string>{});
  struct Case {
    // In the text of the file, the first place that reads like from becomes to; fault is then the
    // single message expected.
    const char *file, *from, *to, *fault;
  };
  // The phases show how a case works: they cover 40 to 100 and 0 to 40, so a max of 30 in the
  // second leaves 30 to 40 to nobody, and a min of 5 leaves the last 5 uncovered. A text to be
  // replaced must be long enough to hit the intended place first: min="0" skips the first phase,
  // as that one reads min="40".
  const Case cases[] = {
      {"table/ShootingActor.xml", R"(max="40")", R"(max="30")", "boss 1: its phases leave a gap"},
      {"table/ShootingActor.xml", R"(min="0")", R"(min="5")", "boss 1: its phases don't reach 0 HP"},
      {"table/ShootingActor.xml", R"(max="100")", R"(max="100" summonbossids="1")",
       "boss 1: it calls others in its first phase"},
      {"table/ShootingActor.xml", R"(patternstartdelay="1")", "", "boss 1: a phase's weapon needs a start delay"},
      {"table/ShootingActor.xml", R"(phaseweaponid="0")", R"(phaseweaponid="-1")",
       "boss 1: a step waits for a weapon that the phase lacks"},
      {"table/ShootingActor.xml", R"(<step id="2"/>)", R"(<step id="3"/>)", "boss 1: there is no step 3"},
      {"table/ShootingBossPattern.xml", "fly_aniclip=\"ACTOR_ANI_ATTACK1\"", "",
       "Boss_A: it lacks the movement of an attack"},
      {"table/ShootingBossPattern.xml", "ACTOR_ANI_ATTACK1", "ACTOR_ANI_ATTACK2",
       "Boss_A: attack2 doesn't start and stop a weapon"},
      {"table/ShootingStage01.json", R"("chunkspeed")", R"("height")", "ShootingStage01: its track stands still"},
      {"table/ShootingStage01.json", R"("loopcount": 0)", R"("loopcount": 2)", "ShootingStage01: its track ends"},
      {"table/ShootingStage01.json", R"("bossid": 1)", R"("bossid": 8)", "ShootingStage01: there is no boss 8"},
      {"table/ShootingStage01.json", R"("duration": 2)", R"("duration": 0)",
       "ShootingStage01 at 7: its path takes no time"},
      {"table/ShootingStage01.json", R"(, {"z": -9})", "", "ShootingStage01 at 7: its path has too few points"},
      {"table/ShootingStage01.json", R"("wave")", R"("path")",
       "ShootingStage01 at 7: who follows a hero must come along a path"},
      {"table/ShootingStage01.json", R"("Bee")", R"("Bug")", "ShootingStage01 at 7: \"Bug\" has no pool"},
      {"table/ShootingStage01.json", R"("group")", R"("groups")", "ShootingStage01: it can't be read"},
      {"shoot/boss/Boss_A.json", R"("m_fDuration": 1)", "", "Boss_A: a move takes no time"},
      {"shoot/unit/Bee.json", "ATTACK2", "ATTACK3", "Bee: it lacks the movement of an attack"},
      {"shoot/unit/Bee.json", R"("ClipPlayer")",
       R"("TurretGroupItem": {"m_strBulletResourceName": "Sting"}, "ClipPlayer")", "Bee: \"Sting\" has no pool"},
      {"shoot/deadphase/DeadPhase_Ring.json", R"("m_iLimitLoopCount": 1)", "", "DeadPhase_Ring: its burst never ends"},
  };
  for (const Case& c : cases) {
    // A fresh copy for each case keeps the changes from piling up.
    Files files = kGame;
    // A misspelled file name adds an empty text here, in which the search below finds nothing, so
    // the assertion catches that as well.
    std::string& text = files[c.file];
    const std::size_t at = text.find(c.from);
    // When kGame is edited, a case may lose the text that it looks for. This stops the test with
    // that text in the message, before replace gets a position outside the string.
    ASSERT_NE(at, std::string::npos) << c.from;
    // Later occurrences stay as they are: ACTOR_ANI_ATTACK1 stands in the pattern twice, and its
    // case changes aniclip but not fly_aniclip.
    text.replace(at, std::string(c.from).size(), c.to);
    EXPECT_EQ(faultsOf(files), std::vector<std::string>{c.fault});
  }
}

}  // namespace
}  // namespace content
