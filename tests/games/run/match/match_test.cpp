/*
 * Plays the running game in its real scene and checks what a player would notice: help for those
 * behind, shared shields, continues after death, the display of health and letters, texts of ready
 * items and the worth of upgrades. Players, ready data and the chosen game are static settings,
 * made before a RunPlay is created. A test then waits until the runner is active, acts on him
 * directly and lets frames pass. Settings that would change later tests are put back at the end.
 */
#include <string>

#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "games/run/match/run_manager.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/continue_popup.h"
#include "net/web/recv_global_data.h"
#include "tables/data_manager.h"
#include "tests/games/played_match.h"
#include "ui/window_manager.h"

namespace client {
namespace {

using State = RunPlayer::ePlayerState;

// The game and the runners belong to the running scene, so the static helpers work only while a
// RunPlay exists. The constructor waits for the lockstep to start, not for the runner: use
// until(runs) before acting on him.
class RunPlay : public PlayedMatch {
 public:
  explicit RunPlay(float fFrame = 1 / 25.0f) : PlayedMatch("Run", fFrame) {}

  static RunManager& game() { return *RunManager::Instance(); }
  static RunPlayer& me() { return *game().GetMyPlayer(); }
  static bool runs() { return me().GetState() == State::Active; }
  static bool isOver() { return WindowManager::GetWindow(eWindow::Result) != nullptr; }

  const engine::SceneObject& shown(const char* strPath) { return *world().findObject("PlayerState")->find(strPath); }
  std::string stage() { return world().findObject("Label_Stage")->get<engine::Label>()->text(); }
};

TEST(RunGame, RunsTheSameOnAFastAndASlowDevice) {
  ExpectSameOnAFastAndASlowDevice<RunPlay>([] {});
}

TEST(RunGame, WhoFallsBehindIsHelpedAlsoBySomebodyWhoHasLeft) {
  RunManager::ReserveUserData({{0, eHeroDefine::Korrin}, {1, eHeroDefine::Korrin}});
  RunPlay device;
  RunManager& game = RunPlay::game();
  ASSERT_TRUE(device.until(RunPlay::runs, 5));
  RunPlayer &me = RunPlay::me(), &other = *game.GetPlayer(1);
  const auto gap = [&] { return (other.GetPosition().X - me.GetPosition().X).AsFloat(); };

  // Slowed to a half until he is more than 3.5 behind, then given a speed of 2 again.
  me.SetMoveSpeed(IFloat::iHalf, true);
  ASSERT_TRUE(device.until([&] { return gap() > 3.5f; }, 5));
  game.DeletePlayer(1);
  EXPECT_EQ(game.GetPlayer(1), nullptr);
  me.SetMoveSpeed(IFloat::iTwo, true);
  // The gap must shrink from over 3.5 to under 2.1 although the other one has left the game.
  EXPECT_TRUE(device.until([&] { return gap() < 2.1f; }, 8));
}

TEST(RunGame, TobbelsShieldsAreForHisFriendToo) {
  // Skills count from 0.
  constexpr std::int32_t kShields = 2;  // his third skill
  RunManager::ReserveUserData({{0, eHeroDefine::Zunder}, {1, eHeroDefine::Tobbel}});
  RunPlay device;
  ASSERT_TRUE(device.until(RunPlay::runs, 5));
  RunPlayer &me = RunPlay::me(), &tobbel = *RunPlay::game().GetPlayer(1);
  EXPECT_FALSE(me.HasEffect(eRunEffectType::Shield));
  tobbel.ChargeHeroSkill(kShields, IFloat::iOne);
  // Five frames of 1/25, which give the skill time to take effect.
  device.run(0.2f);
  for (const RunPlayer* who : {&me, &tobbel}) EXPECT_TRUE(who->HasEffect(eRunEffectType::Shield));
}

TEST(RunGame, OnlyWhoLiesThereReturns) {
  RunManager::ReserveUserData({{0, eHeroDefine::Zunder}});
  // The sixth entry belongs to item 5, which is used below, and gives the 2 lives that must
  // remain.
  RunManager::SetReadyData({.iPlayerID = 0, .iParams = {0, 0, 0, 0, 0, 2}});
  RunPlay device;
  RunManager& game = RunPlay::game();
  ASSERT_TRUE(device.until(RunPlay::runs, 5));
  // He is alive, so neither a continue nor the item may do anything or cost a life. The same holds
  // for players 1 and 7, who don't exist.
  game.GameOverContinue(0);
  game.UseReadyItem(0, 5, true);
  game.GameOverContinue(1);  // who isn't there at all
  game.UseReadyItem(7, 5, true);
  device.run(0.5f);
  EXPECT_TRUE(RunPlay::runs());
  EXPECT_EQ(RunPlay::me().GetLife(), 2);
}

TEST(RunGame, ADeathLeadsToTheResultOrFirstToAContinue) {
  const struct {
    eGameDefine game;
    std::int32_t continues;
    // Whether the popup is expected: it needs a continue that is left, and the season's game
    // doesn't offer it even then.
    bool asks;
  } cases[] = {{eGameDefine::Run, 0, false}, {eGameDefine::Run, 1, true}, {eGameDefine::Run_Season, 1, false}};
  for (const auto& [game, continues, asks] : cases) {
    SCOPED_TRACE("game " + std::to_string(static_cast<int>(game)) + ", continues " + std::to_string(continues));
    ChosenGame::ms_iGameIndex = static_cast<std::int32_t>(game);
    RecvGlobalData::Instance().GetRecvGameDataNowGame()->m_iMaxContinueCount = continues;
    RunManager::ReserveUserData({{0, eHeroDefine::Zunder}});
    RunPlay device;
    ASSERT_TRUE(device.until(RunPlay::runs, 5));
    RunPlay::me().LoseHP(RunPlay::me().GetMaxHP());
    const auto popup = [&] { return device.world().findFirst<ContinuePopup>(); };
    // Waits for either outcome, so that a wrong one fails in the comparison below and not by
    // running out of time.
    ASSERT_TRUE(device.until([&] { return popup() || RunPlay::isOver(); }, 10));
    EXPECT_EQ(popup() != nullptr, asks);
    // Declining must lead to the result as well.
    if (asks) popup()->OnButtonCancel();
    EXPECT_TRUE(device.until(RunPlay::isOver, 2));
  }
  ChosenGame::ms_iGameIndex = 0;
}

TEST(RunGame, TheScreenShowsTheOwnRunner) {
  RunManager::ReserveUserData({{0, eHeroDefine::Zunder}});
  RunPlay device;
  ASSERT_TRUE(device.until(RunPlay::runs, 5));
  RunPlayer& me = RunPlay::me();
  const auto warns = [&] { return device.shown("Group_State/Sprite_Vignette_Groggy").activeSelf(); };
  // The warning begins somewhere between 0.16 and 0.14 of full health and ends again at 0.16. It
  // is read right after SetHP, without a frame in between.
  constexpr struct {
    float health;
    bool warns;
  } kHealth[] = {{0.2f, false}, {0.14f, true}, {0.1f, true}, {0.16f, false}, {1, false}};
  for (const auto& step : kHealth) {
    me.SetHP(me.GetMaxHP() * IFloat::Create(step.health));
    EXPECT_EQ(warns(), step.warns) << step.health;
  }

  const auto letter = [&] {
    return device.shown("Group_State/Group_Bonus/Sprite_Bonus_Fill_9").get<engine::SpriteWidget>()->fillAmount();
  };
  EXPECT_EQ(device.stage(), "1-1");
  // Starts at -1 on purpose: a flag below the first must do no harm.
  for (std::int32_t i = -1; i <= 9; ++i) me.SetBonusFlag(i, true);
  EXPECT_EQ(letter(), 1);
  EXPECT_TRUE(me.IsBonusTime());
  device.run(3);
  EXPECT_EQ(device.stage(), "1-1");
  EXPECT_EQ(letter(), 0);  // they run out
}

TEST(RunGame, TheLobbyTellsWhatEachLevelOfAReadyItemGives) {
  RunPlay device;
  ChosenGame::ms_iGameIndex = static_cast<std::int32_t>(eGameDefine::Run);
  for (std::int32_t hero = 0; hero < 4; ++hero) {
    ChosenPlay::ms_iSelectCharacter = hero;
    for (std::int32_t item = 0; item < 4; ++item) {
      const std::string text = CommonGameManagerUtil::GetNowGameReadyItemDesc(item, 1);
      // A brace left in the text would be a placeholder that was not filled in.
      EXPECT_EQ(text.find('{'), std::string::npos) << text;
      EXPECT_NE(text, CommonGameManagerUtil::GetNowGameReadyItemDesc(item, 2));
    }
  }
  ChosenPlay::ms_iSelectCharacter = ChosenGame::ms_iGameIndex = 0;
}

// A child who plays well, but now and then hits something. Only lost health ends the run, no fall.
class Child {
 public:
  // Plays one run with all four upgrades at the given level and returns how far it got, in whole
  // units. Autoplay steers, and the run may last up to 900 seconds of game time.
  static int distance(eHeroDefine hero, std::int32_t level) {
    RunManager::g_bAutoPlay = true;
    RunManager::ReserveUserData({{0, hero}});
    RunManager::SetReadyData({.iPlayerID = 0, .iParams = {level, level, level, level}});
    RunPlay device;
    EXPECT_TRUE(device.until(RunPlay::runs, 5));
    Child child;
    // Called when the runner dies. The child has to live as long as the runner may call it, which
    // is why both are local to this run.
    RunPlay::me().DieHandler.Add<&Child::getUp>(child, -1, false);
    EXPECT_TRUE(device.until([&] { return child.plays(); }, 900));
    RunManager::g_bAutoPlay = false;
    return RunPlay::me().GetPosition().X.AsInt();
  }

 private:
  // Tells a fall from exhaustion by the health noted in the last plays(). With 60 of 100 left he
  // is revived with 0.6 of the maximum and the death doesn't count; with nothing left it returns
  // false and the run ends.
  bool getUp() {
    if (health_ <= IFloat::Zero) return false;
    RunPlay::me().Revive(health_ / RunPlay::me().GetMaxHP());
    return true;
  }
  bool plays() {
    RunPlayer& me = RunPlay::me();
    // While he isn't active no hits are counted; the run is finished once the result is shown.
    if (!RunPlay::runs()) return RunPlay::isOver();
    me.Action_CButton();
    // A hit is skipped, not put off, if he can break obstacles at that moment.
    if (++frame_ % kFramesBetweenHits == 0 && !me.CanBreakObstacle()) me.LoseHP(me.CalculateObstacleDamage());
    // Noted after the hit, so that getUp() doesn't give back the health it cost.
    health_ = me.GetHP();
    return false;
  }

  // Nine seconds at the 25 frames per second that RunPlay uses by default; with another frame
  // length the hits would come at another pace.
  static constexpr int kFramesBetweenHits = 25 * 9;
  int frame_ = 0;
  IFloat health_;
};

TEST(RunGame, UpgradesAreFeltAndDontLastForEver) {
  constexpr std::int32_t kBest = 9;
  for (const eHeroDefine hero : {eHeroDefine::Zunder, eHeroDefine::Tobbel, eHeroDefine::Korrin, eHeroDefine::Pemma}) {
    // If a plain runner gets 1000 far, the upgraded one must pass 1250 but stay below 3000.
    const int plain = Child::distance(hero, 0), upgraded = Child::distance(hero, kBest);
    EXPECT_GT(upgraded, plain * 5 / 4) << static_cast<int>(hero);
    EXPECT_LT(upgraded, plain * 3) << static_cast<int>(hero);
  }
}

}  // namespace
}  // namespace client
