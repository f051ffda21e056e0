/*
 * Checks the game's content against what the card battle's code expects of it: movements must call
 * certain operations, and table rows must lead to templates, texts and sound files that exist. The
 * fixture opens the content through AvatarStudio, clones figures into its world and steps that
 * world by hand, so no match runs. A MovementNotes component sits on the moving object and writes
 * down the calls in the order they come, which the tests then compare as one string.
 */
#include <gtest/gtest.h>

#include <functional>
#include <set>
#include <string>

#include "engine/animation/animator.h"
#include "engine/data/xml.h"
#include "engine/files/files.h"
#include "engine/scene/class_info.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "tables/game_data_util.h"
#include "tables/language.h"
#include "tables/string_manager.h"
#include "tools/avatar_studio/avatar_studio.h"

using namespace client;

namespace {

// Hears what a movement calls.
struct MovementNotes : engine::Component {
  static void describe(engine::Description& d) {
    using N = MovementNotes;
    // Calls are matched by these names, so they have to be spelled as the movements spell them.
    d.operation("FireProjectile", &N::fire).operation("OnFinishDead", &N::lie);
    d.operation("DoDamage", &N::hurt).operation("OnEnd", &N::end);
  }
  void fire() { heard += "fires "; }
  void lie() { heard += "lies "; }
  void hurt() { heard += "hurts "; }
  void end() { heard += "ends "; }

  std::string heard;
};

class CardBattleContent : public testing::Test {
 protected:
  CardBattleContent() { engine::registerClasses<MovementNotes>(); }

  // Returns the words heard while the state plays. A missing figure gives "no template", which
  // then shows up in the failed comparison.
  std::string hear(const char* figure, const char* model, const char* state) {
    const engine::SceneObject* original = studio_.world().templates().find(figure);
    if (original == nullptr) return "no template";
    engine::SceneObject* moved = studio_.world().clone(*original)->find(model);
    // Added before play(), so that calls from the very first step are heard too.
    auto* notes = moved->add<MovementNotes>();
    moved->get<engine::Animator>()->play(state);
    // 300 steps of 0.02 are 6 seconds; a call that comes later is not heard.
    for (int i = 0; i < 300; ++i) studio_.world().step(0.02f);
    return notes->heard;
  }

  static void eachRow(const char* table, const std::function<void(const engine::Xml&)>& visit) {
    GameDataUtil::EachRow(table, GameDataUtil::LoadBundleTable("table", table), visit);
  }

  AvatarStudio studio_{CLIENT_CONTENT};
};

}  // namespace

// Else a match waits for ever.
TEST_F(CardBattleContent, MovementsTellWhatTheMatchWaitsFor) {
  constexpr const char* kCombatant = "things/memory_combatant";
  // The whole string is compared, so a movement that fires twice ("fires fires ") fails just as
  // one that never does.
  for (const char* attack : {"Attack1", "Attack2", "Attack3"}) EXPECT_EQ(hear(kCombatant, "Body", attack), "fires ");
  EXPECT_EQ(hear(kCombatant, "Body", "Die"), "lies ");
  EXPECT_EQ(hear("memory/projectile/MemoryXenos", "Model", "XenosSpawn"), "hurts ends ");
}

TEST_F(CardBattleContent, CardsHaveTheirTextsSoundsAndEffects) {
  StringManager::LoadStrings(kEnglishLanguage, true);
  std::set<std::string> pools;
  eachRow("MemoryGameCache", [&](const engine::Xml& row) {
    const std::string name(row.text("resource"));
    pools.insert(name);
    // A template's name is the row's path, a slash and its resource.
    EXPECT_NE(studio_.world().templates().find(std::string(row.text("path")) + "/" + name), nullptr) << name;
  });
  for (const char* effect : {"FX_CardGlow01", "FX_Flare01", "FX_XenosDamageHit"}) EXPECT_TRUE(pools.contains(effect));

  int cards = 0;
  eachRow("MemoryGameCardTable", [&](const engine::Xml& card) {
    ++cards;
    SCOPED_TRACE(std::string(card.text("icon")));
    for (const char* text : {"name", "skillname", "tooltip", "castinfo"}) {
      EXPECT_FALSE(StringManager::GetString(card.number(text)).empty()) << text;
    }
    for (const char* sound : {"sound1", "sound2"}) {
      const std::string name(card.text(sound));
      // A card may go without a sound, but one that is named must exist as a file.
      EXPECT_TRUE(name.empty() || engine::fileExists(CLIENT_CONTENT "/bundles/sfx/" + name + ".ogg")) << name;
    }
    const std::string shot(card.text("projectile"));
    const int skill = card.number("skill");
    // Compares two truths: skills 1 to 8 need a projectile from the cache table, and cards with
    // another skill must not name one.
    EXPECT_EQ(pools.contains(shot), skill >= 1 && skill <= 8) << shot;
  });
  // Without this an empty table would pass, as the checks above would not run once.
  EXPECT_GT(cards, 0);
}
