/*
 * Measures whether the game is easy enough by letting a clumsy simulated player play it many
 * times. Child presses the buttons of the hero in each fixed step, with choices from a seeded
 * generator, so each seed stands for its own way to play. ReachesTheBoss() plays one match, and
 * the test counts how many of them get to the boss with each hero.
 */
#include <cmath>
#include <random>

#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/hero/shooting_user_data.h"
#include "games/shooting/match/shooting_manager.h"
#include "lobby/common_game_manager_util.h"
#include "tests/games/played_match.h"

namespace client {
namespace {

// Fires now and then, goes after the nearest opponent without much aim, often just anywhere, and never evades.
class Child {
 public:
  explicit Child(unsigned uSeed) : m_kRandom(uSeed) {}

  void Play(const ShootingManager& kGame) {
    constexpr int kFirePace = 25, kSlowest = 45, kQuickest = 15, kSkillPace = 300;
    ShootingPlayer* hero = kGame.GetUserData(0)->GetPlayerUnit();
    if (hero == nullptr) return;
    // Released and pressed in the same frame, so the button stays held until the next time, 25
    // frames later.
    if (FrameTimer::ms_iFrame % kFirePace == 0) {
      hero->Action_AButtonRelease();
      hero->Action_AButton();
    }
    // Upto(300) has 301 results, so a weakened hero uses the skill with a chance of 1 in 301 per
    // frame. The HP is asked first, so a healthy hero draws no number here.
    if (hero->GetHP() < hero->GetMaxHP() * IFloat::iHalf && Upto(kSkillPace) == 0) hero->Action_BButton();
    if (FrameTimer::ms_iFrame < m_iNextChoice) return;
    // Keeps a direction for 15 to 45 frames, as Upto(30) can give both 0 and 30.
    m_iNextChoice = FrameTimer::ms_iFrame + kQuickest + Upto(kSlowest - kQuickest);
    const int way = ChooseWay(kGame, *hero);
    if (way == 0) return hero->Action_JoyStickStop();
    hero->Action_JoyStickAngle(IFloat::Create(way > 0 ? 90 : 270));
  }

 private:
  // The limit itself is included: Upto(2) gives 0, 1 or 2.
  int Upto(int iMost) { return static_cast<int>(m_kRandom() % static_cast<unsigned>(iMost + 1)); }
  int ChooseWay(const ShootingManager& kGame, const ShootingPlayer& kHero) {
    const ShootingActorBase* foe = kGame.FindNearActor(eActorType::Actor, kHero.GetPosition(), eTeam::Enemy);
    // Without an opponent, or in 40 of 100 cases (60 to 99), the way is drawn from -1, 0 and 1.
    if (foe == nullptr || Upto(99) >= 60) return Upto(2) - 1;
    // An error from -1 to 1 in steps of a hundredth.
    const float miss = static_cast<float>(Upto(200)) / 100 - 1;
    const float aside = (foe->GetCollisionPos() - kHero.GetCollisionPos()).X.AsFloat() + miss;
    // A foe 0.5 to the right with an error of 0.3 seems to be 0.8 away, so the hero goes right.
    // Without an error 0.5 counts as straight ahead and the hero stops.
    return std::abs(aside) < 0.6f ? 0 : aside > 0 ? 1 : -1;
  }

  std::mt19937 m_kRandom;
  // Zero lets the first call choose at once.
  int m_iNextChoice = 0;
};

bool ReachesTheBoss(eHeroDefine eHero, int iUpgrades, unsigned uSeed) {
  // Hero and upgrades are handed over through static functions, so this has to happen before the
  // match is built.
  ShootingManager::ReserveUserData({{0, eHero}});
  ShootingManager::SetReadyData({.iParams = {iUpgrades, iUpgrades, iUpgrades, iUpgrades}});
  PlayedMatch device("Shooting", 0.1f);
  const ShootingManager& game = *ShootingManager::Instance();
  Child child(uSeed);
  device.world().addPhase(engine::Phase::FixedStep, [&] { child.Play(game); });
  // Ends with the boss, with a lost game or after 200 seconds. Time running out counts as not
  // reached.
  device.until([&game] { return game.GetBoss() || game.GetUserData(0)->IsGameOver(); }, 200);
  return game.GetBoss() != nullptr;
}

// The second difficulty opens early, when a child has a few upgrades and plays so.
TEST(ShootingUpgrades, LeadEachHeroToTheFirstBossInMostGames) {
  constexpr unsigned kGames = 8;
  CommonGameManagerUtil::ms_iDifficultyLevel = 2;
  for (const eHeroDefine hero : {eHeroDefine::Zunder, eHeroDefine::Pemma}) {
    unsigned reached = 0;
    for (unsigned seed = 0; seed < kGames; ++seed) reached += ReachesTheBoss(hero, 3, seed);
    // More than half of 8 means at least 5.
    EXPECT_GT(reached, kGames / 2) << "hero " << static_cast<int>(hero);
  }
  // The level is static, so it is put back for the tests that follow.
  CommonGameManagerUtil::ms_iDifficultyLevel = 1;
}

}  // namespace
}  // namespace client
