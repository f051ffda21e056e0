/*
 * Builds the small world in which the runner tests play: data tables, object pools and a match,
 * all from JSON texts written here instead of game assets. The constructor fills the tables and
 * pools; a test may then change hero rows and gaps before runner() makes a player from them. From
 * there on frame() drives everything: it moves the clock, the runners and the match, and lays new
 * ground ahead. The name of a piece links it all, since it is the id of its shape, the name of its
 * pool and what put() and count() ask for.
 */
#include "tests/games/run/runner/hand_made_track.h"

#include <algorithm>

#include "engine/animation/clip.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/clip_reader.h"
#include "engine/render/particle_system.h"
#include "engine/scene/class_info.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/shared_asset.h"
#include "engine/scene/tree_reader.h"
#include "foundation/object_pooling_manager.h"
#include "games/run/classes.h"
#include "games/run/data/run_data_manager.h"
#include "lockstep/actor/animation_controller.h"

namespace client {
namespace {

// What lies on a track: its kind, and its shape from the lower left.
struct Piece {
  // The item type is None for whatever can't be picked up. The type and not the name decides how a
  // block behaves: the wall is of type Ground.
  const char *name, *type, *item;
  int layer;
  // Relative to the position given to put(). The ground reaches from -1 to 0, so its top is at
  // height 0; the beam begins at 0.5, above a sliding runner of 0.4 and below the head of a
  // standing one of 0.8.
  float left, bottom, width, height;
};
constexpr Piece kPieces[] = {{"ground", "Ground", "None", 1, 0, -1, 4, 1},
                             {"bridge", "Bridge", "None", 1, 0, -1, 1, 1},
                             {"roof", "Roof", "None", 2, 0, 0, 4, 1},
                             {"wall", "Ground", "None", 3, 0, 0, 1, 3},
                             {"stone", "Obstacle", "None", 4, 0, 0, 0.8f, 0.7f},
                             {"beam", "Obstacle", "None", 4, 0, 0.5f, 0.8f, 1},
                             {"spring", "Jump", "None", 6, 0, -1, 1, 1.3f},
                             {"star", "Item", "Score_1", 5, -0.2f, -0.2f, 0.4f, 0.4f},
                             {"crown", "Item", "Score_4", 5, -0.2f, -0.2f, 0.4f, 0.4f},
                             {"letter", "Item", "Bonus_2", 5, -0.2f, -0.2f, 0.4f, 0.4f},
                             {"heart", "Item", "Special_RecoverHP_1", 5, -0.2f, -0.2f, 0.4f, 0.4f},
                             {"rocket", "Item", "Special_Dash", 5, -0.2f, -0.2f, 0.4f, 0.4f}};

// Writes two lists that belong together by position: the ids and, in the same order, their shapes.
// For the stone, which starts at 0, 0, the upper right is 0.8, 0.7 and the center 0.4, 0.35. The
// two cells at 0 and 0.5 are the same for all pieces, and the test that turns obstacles into items
// counts on them.
std::string shapes() {
  std::string ids, datas;
  for (const Piece& piece : kPieces) {
    const auto pair = [](float a, float b) { return "[" + std::to_string(a) + "," + std::to_string(b) + "]"; };
    const float right = piece.left + piece.width, top = piece.bottom + piece.height;
    const std::string low = pair(piece.left, piece.bottom), high = pair(right, top);
    // Taken before the id is appended, so the first piece gets no comma in either list.
    const char* comma = ids.empty() ? "" : ",";
    ids += comma + ("\"" + std::string(piece.name)) + "\"";
    datas += comma + (R"({"minBound":)" + low) + R"(,"maxBound":)" + high + R"(,"center":[)" +
             std::to_string(piece.left + piece.width / 2) + "," + std::to_string(piece.bottom + piece.height / 2) +
             R"(,0],"cellPositions":[[0,0,0],[0.5,0,0]],)";
    // Items are round
    datas += piece.layer == 5
                 ? R"("circleColliders":[{"layer":5,"radius":0.2,"center":[0,0]}]})"
                 : R"("polygonColliders":[{"layer":)" + std::to_string(piece.layer) + R"(,"points":[)" + low + "," +
                       pair(right, piece.bottom) + "," + high + "," + pair(piece.left, top) + "]}]}";
  }
  return R"({"ids":[)" + ids + R"(],"datas":[)" + datas + "]}";
}

// Nobody loses health by himself here.
constexpr const char* kGlobal = R"({"BLOCK_VISIBLE_RANGE": 11, "VELOCITY_JUMP_REVIVAL": 20, "TIME_DAMAGE_FACTOR1": 0,
  "TIME_DAMAGE_FACTOR2": 0, "READY_ITEM_INCREASE_MAX_HP": 0, "READY_ITEM_INCREASE_RECOVER_HP": 0, "SPECIAL_ITEM_STRING_IDS": [0, 0, 0, 0, 0, 0],
  "DIFFICULTY_DATA": [{"gameSpeed": 1, "fallDamageMultiplier": 1, "obstacleDamageMultiplier": 1, "gravityMultiplier": 1}],
  "COMMON_SKILL_DATA": [
    {"id": "Item_Dash", "duration": 2, "effects": [{"effectType": "Dash", "floatValue1": 2, "intValue1": 1}]},
    {"id": "Item_Giant", "duration": 2, "effects": [{"effectType": "Giant"}]},
    {"id": "BonusTime", "effects": [
      {"effectType": "Fly", "intValue1": 9, "floatValue1": 0.6, "floatValue2": 3.6, "floatValue3": 4}]},
    {"id": "Invalid", "duration": 2, "effects": [{"effectType": "Invalid", "intValue1": 4}]},
    {"id": "ReadyItem_StartDash", "duration": 2, "effects": [{"effectType": "Dash", "floatValue1": 2}]},
    {"id": "Slide", "effects": [{"effectType": "Slide", "floatValue1": 0.5}]},
    {"id": "PreventFall", "duration": 1, "effects": [
      {"effectType": "PreventFall", "stringValue1": "bridge", "floatValue1": 1, "floatValue2": 2}]},
    {"id": "Damage", "duration": 0.1, "effects": [{"effectType": "Damage"}]},
    {"id": "Item_RecoverHP1", "duration": 0.1, "effects": [{"effectType": "RecoverHP", "floatValue1": 20}]},
    {"id": "SpeedUp", "duration": 0.5, "effects": [{"effectType": "ChangeMoveSpeed", "floatValue2": 1.5}]},
    {"id": "Shield", "duration": 9, "effects": [{"effectType": "Shield"}]}
  ]})";

constexpr const char* kClips = R"({"run": {"length": 1, "wrap": "Loop"}, "slide": {"length": 1, "wrap": "Loop"},
  "jump_start": {"length": 0.2, "wrap": "Once"}, "jump_loop": {"length": 1, "wrap": "Loop"},
  "jump_end": {"length": 0.2, "wrap": "Once"}, "damage": {"length": 0.3, "wrap": "Once"},
  "dead": {"length": 1, "wrap": "ClampForever"}, "dead_02": {"length": 1, "wrap": "ClampForever"},
  "revive_step1": {"length": 0.5, "wrap": "Once"}, "revive_step2": {"length": 0.5, "wrap": "Once"},
  "revive2_step1": {"length": 0.5, "wrap": "Once"}, "revive2_step2": {"length": 0.5, "wrap": "Once"}})";

}  // namespace

// The order matters. The classes have to be registered before a template names them, and the clip
// source is set before the heroes' pools are made. The static speed is set to 1 here because a
// test may leave another one behind. A single plain hero row is there for tests that never call
// heroes().
RunnerTest::RunnerTest() {
  RegisterRunGame();
  engine::registerClasses<RunTestMatch, AnimationController, engine::ClipPlayer, engine::ParticleSystem>();
  FrameTimer::InitFrame();
  FrameTimer::ms_fOneFrameTick = IFloat::MultiStepTick;
  RunTimer::ms_fGameSpeed = IFloat::iOne;
  RunField::g_bTestPlay = true;
  tables.texts["RunGlobal"] = kGlobal;
  tables.texts["RunBlockExtra"] = shapes();
  heroes({""});
  match = world.create("Match")->add<RunTestMatch>();

  // The same text is read whatever name is asked for, so "moves" in the hero template needs no
  // asset of its own.
  engine::SharedAssets<engine::ClipSet>::setSource(
      [](const std::string& name) { return engine::readClips(kClips, name); });
  const auto pool = [this](const std::string& text) {
    ObjectPoolingManager::CreatePool(*engine::readTemplate(world, text, "trial"), 0, 200);
  };
  pool(R"({"name": "RunPlayer", "RunPlayer": {}})");
  pool(R"({"name": "FX_Landing", "ParticleSystem": {"effect": {"duration": 0.1}}})");
  // These are the two resource names that heroes() writes into its rows: the usual shape and the
  // one he transforms into.
  for (const std::string name : {"Hero", "Other"}) {
    pool(R"({"name": ")" + name + R"(", "RunHero": {}, "children": [{"name": "Model",
         "ClipPlayer": {"clips": ["moves"], "playsAtStart": false}, "AnimationController": {}}]})");
  }
  for (const Piece& piece : kPieces) {
    pool(std::string(R"({"name": ")") + piece.name + R"(", "RunBlock": {"m_eBlockType": ")" + piece.type +
         R"(", "m_eItemType": ")" + piece.item + "\"}}");
  }
}

// Runs before the members are destroyed, so the pools are emptied while the world still exists.
// What is static has to be reset, or it would reach into the next test.
RunnerTest::~RunnerTest() {
  ObjectPoolingManager::ClearPool();
  RunDataManager::SetInstance(nullptr);
  engine::SharedAssets<engine::ClipSet>::setSource(nullptr);
  RunField::g_bTestPlay = false;
}

// Replaces the whole table, including the row from the constructor. The first entry goes to
// kHeroNames[1], as index 0 is skipped. An entry is a piece of JSON without commas at its ends and
// is put behind the heroType; an empty one gives a plain row.
void RunnerTest::heroes(const std::vector<std::string>& fields) {
  std::string rows;
  for (std::size_t i = 0; i < fields.size(); ++i) {
    rows += std::string(i > 0 ? "," : "") +
            R"({"heroResourceName": "Hero", "transformResourceName": "Other", "heroType": ")" + kHeroNames[i + 1] +
            "\"" + (fields[i].empty() ? "" : ", ") + fields[i] + "}";
  }
  tables.texts["RunHero"] = R"({"heroData": [)" + rows + "]}";
}

RunPlayer& RunnerTest::runner(const Who& who) {
  // The size of the party before he joins is his number, so the first one gets 0.
  RunUserData user(static_cast<std::int32_t>(party.size()), who.hero);
  user.SetParams(who.readyItems);
  auto& made = *ObjectPoolingManager::GetObject<RunPlayer>("RunPlayer");
  EXPECT_TRUE(made.InitPlayer(user, who.start));
  party.push_back(&made);
  // Those who came earlier are told again, because the party has grown.
  for (RunPlayer* player : party) player->SetParty(party);
  // The ground begins behind him. For a start at 0 the pieces from -8 to 16 are laid at once, so a
  // gap up to 20 has to be announced before the runner is made.
  ground[&made] = -8;
  layGround(made, ground[&made]);
  return made;
}

// Without an owner the block goes to the first runner, so there must be one already. The position
// is the point from which the offsets in kPieces count.
RunBlock& RunnerTest::put(const char* block, float x, float y, RunPlayer* owner) {
  return *RunUtil::SpawnBlock(block, IVector3::Create(x, y, 0), IFloat::Zero, nullptr, owner ? owner : party.front());
}

// next is kept between calls, so no stretch is laid twice. A gap is compared with the left end of
// a piece and excludes its own end: gap(4, 12) leaves out the pieces at 4 and 8, and the one at 12
// is laid. Ends that are no multiples of 4 would not be met exactly.
void RunnerTest::layGround(RunPlayer& who, int& next) {
  for (; static_cast<float>(next) < x(who) + 20; next += 4) {
    const bool missing =
        std::ranges::any_of(gaps, [next](const auto& gap) { return next >= gap.first && next < gap.second; });
    if (!missing) put("ground", static_cast<float>(next), 0, &who);
  }
}

// All runners move before the match does, and only then is the ground continued from where they
// have come to. It stays about 20 units ahead, well beyond the visible range of 11.
void RunnerTest::frame() {
  FrameTimer::UpdateFrame();
  for (RunPlayer* who : party) who->Simulate();
  match->Simulate();
  for (RunPlayer* who : party) {
    who->TransformRender();
    layGround(*who, ground[who]);
  }
}

std::size_t RunnerTest::count(const char* block) const {
  return static_cast<std::size_t>(std::ranges::count_if(
      match->GetBlocks(), [block](const RunBlock* present) { return present->object().name() == block; }));
}

}  // namespace client
