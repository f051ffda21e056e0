/*
 * Checks the content of the block game against what the game needs of it: calls from animations,
 * table rows, pools and the shapes of bricks. The fixture opens an AvatarStudio on the content,
 * and its world supplies the templates that are looked up and cloned. hear counts the calls of an
 * animation, eachRow visits a bundled table, and picture cuts a sprite from the atlas to be
 * compared with a collider.
 */
#include <gtest/gtest.h>

#include <array>
#include <functional>
#include <set>
#include <string>

#include "engine/animation/animator.h"
#include "engine/core/math.h"
#include "engine/data/json.h"
#include "engine/data/xml.h"
#include "engine/files/files.h"
#include "engine/graphics/image.h"
#include "engine/physics2d/classes.h"
#include "engine/physics2d/physics2d.h"
#include "engine/scene/class_info.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "engine/ui/classes.h"
#include "foundation/effects/classes.h"
#include "games/block/classes.h"
#include "tables/game_data_util.h"
#include "tools/avatar_studio/avatar_studio.h"

using namespace client;

namespace {

// Indexed by a hero's type, so the empty entry in front puts Zunder at 1 and Pemma at 4.
constexpr const char* kHeroes[] = {"", "Zunder", "Tobbel", "Korrin", "Pemma"};
constexpr int kMostUpgrades = 9;

// Hears what a movement calls.
struct MovementNotes : engine::Component {
  // Both names lead to one counter, so hear needn't know which of them a movement calls.
  static void describe(engine::Description& d) {
    d.operation("OnShootFire", &MovementNotes::note).operation("PlayRandomIdle", &MovementNotes::note);
  }
  void note() { ++heard; }
  int heard = 0;
};

class BlockGameContent : public testing::Test {
 protected:
  BlockGameContent() {
    // Members are made before this body runs, so the studio is already open; what counts is that
    // the classes are known before a test clones a template.
    engine::registerPhysics2dClasses();
    engine::registerUiClasses();
    RegisterEffectClasses();
    RegisterBlockGame();
    engine::registerClasses<MovementNotes>();
  }

  // Plays the state on a clone of the figure for 150 steps of 0.02, three seconds, and gives the
  // number of calls heard. A missing figure gives -1, which no test expects. The notes must sit on
  // "Model", the object with the Animator.
  int hear(const std::string& figure, const char* state) {
    const engine::SceneObject* original = studio_.world().templates().find(figure);
    if (original == nullptr) return -1;
    engine::SceneObject* model = studio_.world().clone(*original)->find("Model");
    auto* notes = model->add<MovementNotes>();
    model->get<engine::Animator>()->play(state);
    for (int i = 0; i < 150; ++i) studio_.world().step(0.02f);
    return notes->heard;
  }

  static void eachRow(const char* table, const std::function<void(const engine::Xml&)>& visit) {
    GameDataUtil::EachRow(table, GameDataUtil::LoadBundleTable("table", table), visit);
  }

  // A picture of the board's atlas; empty where there is none.
  static engine::Image picture(const std::string& sprite) {
    engine::JsonDocument atlas;
    atlas.parse(engine::readFile(CLIENT_CONTENT "/bundles/blocks/atlas/BlockGameSprite.json").value_or(""));
    const engine::Json sprites = atlas.root()["sprites"], pages = atlas.root()["pages"];
    for (std::size_t i = 0; i < sprites.size(); ++i) {
      if (sprites[i]["name"].asText() != sprite) continue;
      const std::string page(pages[static_cast<std::size_t>(sprites[i]["page"].asInt())].asText());
      // The first two numbers and the last two go to cropped() in this order; page is an index
      // into the atlas's list of pages.
      const engine::Json at = sprites[i]["at"];
      return engine::decodeImage(engine::readFile(CLIENT_CONTENT "/builtin/" + page).value_or(""))
          .image.cropped(at[0].asInt(), at[1].asInt(), at[2].asInt(), at[3].asInt());
    }
    return {};
  }

  AvatarStudio studio_{CLIENT_CONTENT};
};

}  // namespace

// Else no ball leaves, and the heroes freeze.
TEST_F(BlockGameContent, MovementsTellWhatTheGameWaitsFor) {
  // Exactly one call in the three seconds, so a movement that calls twice fails as well as one
  // that never does.
  EXPECT_EQ(hear("things/block_avatar", "Shoot1"), 1);
  for (const char* idle : {"Idle0", "Idle1"}) EXPECT_EQ(hear("blocks/hero/Zunder", idle), 1) << idle;
}

TEST_F(BlockGameContent, EveryHeroHasPoolsAndFeelsEachUpgrade) {
  std::set<std::string> pools;
  eachRow("BlockGameCache", [&](const engine::Xml& row) {
    const std::string name(row.text("resource"));
    // The hero's number goes in front, as in "1Ball_Zunder", so a pool listed under another hero
    // doesn't count.
    pools.insert(std::to_string(row.number("hero")) + name);
    EXPECT_NE(studio_.world().templates().find(std::string(row.text("path")) + "/" + name), nullptr) << name;
  });
  int heroes = 0;
  eachRow("BlockGameHeroData", [&](const engine::Xml& row) {
    ++heroes;
    const int hero = row.number("type");
    const std::string name = kHeroes[hero], number = std::to_string(hero);
    for (const std::string& pool : {"Ball_" + name, "FX_Block_Fire_" + name + "01", "FX_Block_Bounce_" + name + "03",
                                    "FX_Block_XPower_" + name + "01"}) {
      EXPECT_TRUE(pools.contains(number + pool)) << pool;
    }
    int damage = engine::roundToInt(row.decimal("skilldamage"));  // of the weakest ball
    for (int level = 1; level <= kMostUpgrades; ++level) {
      // Compared after rounding, since an upgrade that is lost in it wouldn't be felt: from 10
      // with 0.4 a level, the first upgrade would still give 10 and fail.
      const int more =
          engine::roundToInt(row.decimal("skilldamage") + row.decimal("param2") * static_cast<float>(level));
      EXPECT_GT(more, damage) << name << " at level " << level;
      damage = more;
    }
    // A skillrate of 9 needs a param1 of at least 1, so that nine upgrades add another 9.
    EXPECT_GE(row.decimal("param1") * kMostUpgrades, row.decimal("skillrate")) << "at least twice as often";
    const float sooner = row.decimal("param3") * kMostUpgrades;
    // All upgrades together must take off more than a third of the cooldown but not the whole: of
    // 9 seconds, more than 3 and less than 9.
    EXPECT_TRUE(sooner > row.decimal("skillcooltime") / 3 && sooner < row.decimal("skillcooltime")) << name;
  });
  // Without this, an empty table would pass, as its rows are never visited.
  EXPECT_EQ(heroes, 4);
}

// Balls bounce where a brick is seen to end, whatever its shape and strength.
TEST_F(BlockGameContent, CollidersFitTheBricksThatAreSeen) {
  // A picture of any width is scaled to a cell of 84 units; collider and picture may differ by 5
  // of them.
  constexpr float kCell = 84, kTolerance = 5;
  engine::Physics2D& physics = engine::Physics2D::of(studio_.world());
  for (int shape = 0; shape < 5; ++shape) {
    const std::string name = "Brick" + std::to_string(shape);
    const engine::SceneObject* original = studio_.world().templates().find("blocks/brick/" + name);
    ASSERT_NE(original, nullptr) << name;
    engine::SceneObject* brick = studio_.world().clone(*original);
    const std::string stem = shape == 0 ? "square" : "slope" + std::to_string(shape);
    for (int strength = 1; strength <= 5; ++strength) {
      const engine::Image seen = picture(stem + "_block0" + std::to_string(strength));
      ASSERT_FALSE(seen.empty()) << stem << strength;
      for (int y = 2; y < seen.height; y += 6) {
        for (int x = 2; x < seen.width; x += 6) {
          const float unit = kCell / static_cast<float>(seen.width);
          // From the middle of a pixel to a place around the brick's centre. Rows count downwards
          // and y upwards, so y is turned over: in a picture of 84 by 84, pixel (2, 2) lies at
          // (-39.5, 39.5).
          const engine::Vec2 place((static_cast<float>(x) + 0.5f) * unit - kCell / 2,
                                   kCell / 2 - (static_cast<float>(y) + 0.5f) * unit);
          // One slot will do, as only the count above zero is used.
          std::array<engine::Collider2D*, 1> met;
          const bool isNear = physics.overlapCircle(place, kTolerance, met) > 0;
          const bool isInside = physics.overlapCircle(place, 0, met) > 0;
          // Pixels of a lower alpha, such as soft edges, needn't be covered by the collider.
          const bool isBody = seen.at(x, y).a > 200;
          // Whatever is seen lies in the collider or close to it; what is well within it is seen.
          EXPECT_TRUE(!isBody || isNear) << name << " at " << place.x << ", " << place.y;
          if (!isInside || isBody) continue;
          // Goes 5 units towards the centre and back to pixels, where something must be seen. From
          // (-39.5, 39.5) that leads to about (-36, 36), which is pixel (6, 6) if the picture is
          // 84 wide.
          const engine::Vec2 inwards = place * (1 - kTolerance / glm::length(place));
          const auto [left, top] = std::pair((inwards.x + kCell / 2) / unit, (kCell / 2 - inwards.y) / unit);
          EXPECT_GT(seen.at(static_cast<int>(left), static_cast<int>(top)).a, 0)
              << name << " at " << place.x << ", " << place.y;
        }
      }
    }
    // Must be gone before the next shape is cloned, or its collider would answer the queries as
    // well.
    brick->destroyNow();
  }
}
