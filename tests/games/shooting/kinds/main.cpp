/*
 * Plays the stages on offer at each difficulty, first with one player and then with two, and
 * prints which kinds occurred where. A Play is one match: its constructor writes the settings into
 * the game's statics, loads the scene and runs frames until the match has started. Then toTheEnd()
 * lets StagePlayer act and SeenKinds look until the game state is End. The program returns 1 if a
 * match had no end or a kind never occurred.
 */
#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <iomanip>
#include <iostream>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/world.h"
#include "games/shooting/match/shooting_manager.h"
#include "games/shooting/match/shooting_spawner.h"
#include "lobby/common_game_manager_util.h"
#include "lockstep/play/lockstep_manager.h"
#include "tables/data_manager.h"
#include "tests/client_in_scene.h"
#include "tests/games/shooting/kinds/kinds.h"
#include "tests/games/shooting/kinds/seen_kinds.h"
#include "tests/games/shooting/kinds/stage_player.h"

using namespace client;

namespace {

struct Match {
  std::int32_t stage = 1, difficulty = 1, players = 1;
};

// The real scene, from a stage's beginning until its boss is beaten. Nothing is drawn.
class Play {
 public:
  // prepare() runs while application_ is being initialised, so the statics are written before the
  // scene that reads them exists.
  explicit Play(const Match& match) : application_(prepare(match)) {
    while (!LockStepManager::ms_startGame) application_.frame(kFrame);
  }

  KindSet toTheEnd() {
    constexpr float kLongest = 1800;
    ShootingManager& game = *ShootingManager::Instance();
    StagePlayer player(game);
    SeenKinds kinds;
    // Hooked into the fixed step and not into the loop below, so that looking and acting keep the
    // game's pace whatever kFrame is. The lambda refers to player and kinds, which are locals: no
    // frame may run after this method has returned.
    application_.world().addPhase(engine::Phase::FixedStep, [&] {
      kinds.look(application_.world());
      player.act();
    });
    const auto isOver = [&game] { return game.GetGameState() == eGameState::End; };
    for (float passed = 0; passed < kLongest && !isOver(); passed += kFrame) application_.frame(kFrame);
    // Asked once more, as the loop also stops when kLongest has passed.
    hasEnded_ = isOver();
    return kinds.get();
  }
  bool hasEnded() const { return hasEnded_; }

 private:
  static constexpr float kFrame = 0.1f;

  static const char* prepare(const Match& match) {
    constexpr std::int32_t kHeroes = 4;  // all have their turn
    HeroMap heroes;
    for (std::int32_t player = 0; player < match.players; ++player) {
      // Gives 1 to 4. Difficulty 1 with one player gives 1 + 2 % 4 = 3; with two players it gives
      // 4 and 1, so the two never share a hero.
      heroes[player] = static_cast<eHeroDefine>(1 + (match.difficulty + match.players + player) % kHeroes);
    }
    ShootingManager::ReserveUserData(heroes);
    ShootingManager::ms_iStageID = match.stage;
    CommonGameManagerUtil::ms_iDifficultyLevel = match.difficulty;
    FrameTimer::SetFrameTick(match.players == 1);
    return "Shooting";
  }

  ClientInScene application_;
  bool hasEnded_ = false;
};

struct Offer {
  std::vector<std::int32_t> stages;
  std::int32_t difficulties = 0;
};

Offer findOffer() {
  // Has to stay alive to the end of the function, because the spawner and the manager asked below
  // belong to a running match.
  const Play play({});
  const ShootingSpawner& spawner = *ShootingSpawner::Instance();
  const GameInfo* game = DataManager::Instance().GetGameData(static_cast<std::int32_t>(eGameDefine::Shooting));
  Offer offer{{ShootingManager::Instance()->GetStageID()}, game ? game->m_iMaxDifficulty : 1};
  // Follows the spawner from stage to stage until its answer is no longer greater than the last
  // one. Answers of 2, 3 and 1 after stage 1 would give 1, 2, 3.
  for (std::int32_t next = 0; (next = spawner.GetNextStage(offer.stages.back())) > offer.stages.back();) {
    offer.stages.push_back(next);
  }
  return offer;
}

// For each kind and stage the difficulties at which it occurred.
void print(const std::map<std::int32_t, std::vector<KindSet>>& seen) {
  constexpr int kName = 44, kColumn = 10;
  std::cout << std::left << std::setw(kName) << "";
  for (const auto& [stage, sets] : seen) std::cout << std::setw(kColumn) << "stage " + std::to_string(stage);
  for (std::size_t kind = 0; kind < allKinds().size(); ++kind) {
    std::cout << "\n" << std::setw(kName) << allKinds()[kind].name;
    for (const auto& [stage, sets] : seen) {
      std::string difficulties;
      // A kind seen at difficulties 1 and 3 of three shows as "1.3".
      for (std::size_t i = 0; i < sets.size(); ++i) difficulties += sets[i][kind] ? std::to_string(i + 1) : ".";
      std::cout << std::setw(kColumn) << difficulties;
    }
  }
  std::cout << "\n";
}

}  // namespace

int main(int argc, char** argv) {
  Offer offer = findOffer();
  // Arguments replace the stages found, but findOffer() is still needed for the number of
  // difficulties.
  if (argc > 1) {
    offer.stages.clear();
    std::transform(argv + 1, argv + argc, std::back_inserter(offer.stages),
                   [](const char* word) { return std::atoi(word); });
  }
  std::map<std::int32_t, std::vector<KindSet>> seen;
  KindSet all;
  int faults = 0;
  for (const std::int32_t stage : offer.stages) {
    for (std::int32_t difficulty = 1; difficulty <= offer.difficulties; ++difficulty) {
      // Both numbers of players add to this one set. The reference holds, since the vector grows
      // again only at the next difficulty.
      KindSet& here = seen[stage].emplace_back();
      for (const std::int32_t players : {1, 2}) {
        Play play({stage, difficulty, players});
        here |= play.toTheEnd();
        if (play.hasEnded()) continue;
        ++faults;
        std::cerr << "Stage " << stage << " at difficulty " << difficulty << " with " << players << " has no end\n";
      }
      all |= here;
    }
  }
  print(seen);
  // Judged over the stages played in this run, so with arguments a kind that lives in another
  // stage is reported too.
  for (std::size_t kind = 0; kind < allKinds().size(); ++kind) {
    if (all[kind]) continue;
    ++faults;
    std::cerr << "Never seen: " << allKinds()[kind].name << "\n";
  }
  return faults > 0 ? 1 : 0;
}
