/*
 * Tests what happens when a race or a battle is over while the score server fails, answers late or
 * refuses. The fixture enters one game of each kind, and end calls GameEnd and lets things settle.
 * The tests then count the score requests with takeAsked, answer the open question with answer and
 * read the result windows. Four failed requests lead to the question; a false answer tries again,
 * and a plain one goes on to the result without the server.
 */
#include "engine/scene/scene_object.h"
#include "fixed/frame_timer.h"
#include "lobby/classes.h"
#include "lobby/common_game_manager_util.h"
#include "net/web/common_web_packet_process.h"
#include "tables/data_manager.h"
#include "tests/screens/common/served_windows.h"

namespace client {
namespace {

// kBattle reads this when it is asked, so a test sets it before it ends the battle.
bool won = false;
const MiniGame kRace{.GetScore = [] { return std::int64_t{900}; }};
const MiniGame kBattle{.GetWinnerName = [] { return std::string(won ? "Goldie" : "Mina"); },
                       .HasWon = [] { return won; }};

// A race or a battle ends, and its server is out.
class GameEndTest : public ServedWindows {
 protected:
  GameEndTest() {
    RegisterLobbyClasses();
    DataManager::SetInstance(nullptr);
    CommonGameManagerUtil::Enter(kRace, {eGameDefine::Run});
    CommonGameManagerUtil::Enter(kBattle, {eGameDefine::Memory});
    CommonWebPacketProcess::g_bSendScore = false;
    store().m_lSession = 900;
  }
  ~GameEndTest() override {
    DataManager::SetInstance(nullptr);
    // The pause is static and would otherwise reach the next test.
    FrameTimer::ResumeFrame();
  }

  std::optional<std::string> LoadBundleText(const std::string&, const std::string& asset) override {
    if (asset != "Game") return std::nullopt;
    return R"(<?xml version="1.0"?><games><game id="1"/><game id="4" battle="1"/></games>)";
  }

  void end(eGameDefine game) {
    ChosenGame::ms_iGameIndex = static_cast<std::int32_t>(game);
    CommonGameManagerUtil::GameEnd();
    CommonGameManagerUtil::GameEnd();  // once more, in the same frame
    settle();
  }
  bool ended() { return windows().GetWindow(eWindow::Result) || windows().GetWindow(eWindow::BattleResult); }
};

constexpr const char* kAsk = "20200255";

TEST_F(GameEndTest, TheScoreIsTriedUntilThePlayerDoesWithout) {
  // A popup that is already open is answered first; the question waits behind it.
  windows().OpenDialogPopup(ePopupType::Popup_OK, "other", {});
  end(eGameDefine::Run);
  EXPECT_EQ(takeAsked("Score"), 4);
  EXPECT_EQ(answer(), "other");
  step();
  CommonGameManagerUtil::GameEnd();  // the bar can end it, too
  EXPECT_EQ(answer(false), kAsk);
  EXPECT_EQ(takeAsked("Score"), 4);
  // Back works like the false answer: four more requests, and no result yet.
  pressBack();
  settle();
  EXPECT_EQ(takeAsked("Score"), 4);
  EXPECT_FALSE(ended());
  EXPECT_EQ(answer(), kAsk);
  EXPECT_TRUE(ended());
  EXPECT_EQ(textAt(eWindow::Result, "Window/Score/Label"), "900");
  CommonGameManagerUtil::GameEnd();
  settle();
  EXPECT_EQ(takeAsked("Score"), 0);
  EXPECT_EQ(answer(), "nothing");
}

TEST_F(GameEndTest, AScoreThatArrivesAfterAllBringsItsReward) {
  end(eGameDefine::Run);
  // The four requests have failed by now, so this reply serves the try that follows the false
  // answer. Its score of 950 is what the store receives, not the game's own 900.
  reply("Score", R"({"result": 1, "coin": 30, "score": 950})");
  EXPECT_EQ(answer(false), kAsk);
  EXPECT_TRUE(ended());
  EXPECT_EQ(store().m_iRecvScore, 950);
}

// Also where the server doesn't take it, of which nobody hears.
TEST_F(GameEndTest, ABattleWithoutItsRatingHasItsWinner) {
  store().SaveNowGameScore(120, 0, 0);
  for (const bool wins : {true, false}) {
    for (const char* text : {"nonsense", R"({"result": -98000})"}) {
      ChosenGame::ms_iGameIndex = static_cast<std::int32_t>(eGameDefine::Memory);
      store().SaveNowGameScore(120, 0, 0);
      CommonWebPacketProcess::g_bSendScore = false;
      won = wins;
      reply("Score", text);
      end(eGameDefine::Memory);
      // A refusal in readable JSON ends the matter without a question, while nonsense counts as a
      // failed request and brings it.
      EXPECT_EQ(answer(), *text == '{' ? "nothing" : kAsk);
      step();
      ASSERT_TRUE(ended());
      EXPECT_EQ(textAt(eWindow::BattleResult, "Group_ResultDetail/Label_Result"), wins ? "20100256" : "20100257");
      EXPECT_EQ(textAt(eWindow::BattleResult, "Group_ResultDetail/Window/ScoreBG/Score"), "120");
      EXPECT_EQ(textAt(eWindow::BattleResult, "Group_ResultDetail/Window/BonusLabelBG/Label_GetBonus"), "0");
      windows().CloseResultPopup();
      step();
    }
  }
}

// Who has left the match is asked nothing about it.
TEST_F(GameEndTest, TheQuestionGoesWithItsScene) {
  end(eGameDefine::Run);
  windows().CloseDialoguePopup(false);
  settle();
  // These are the four requests from the game's end; closing the question has sent none.
  EXPECT_EQ(takeAsked("Score"), 4);
  EXPECT_EQ(answer(), "nothing");

  windows().OpenDialogPopup(ePopupType::Popup_OK, "left", {});
  WindowManager::OpenWaitingQuestion(20200255, noting("yes"), noting("no"));
  engine::SceneObject* lobby = add(R"({"name": "Lobby", "UiRoot": {}})");
  windows().SetUIRoot(lobby->get<engine::UiRoot>(), nullptr, nullptr);
  // Empties the notes, so that the last check hears what the answers bring: one sound, and neither
  // yes nor no.
  takeHeard();
  EXPECT_EQ(answer(), "left");
  EXPECT_EQ(answer(), "nothing");
  EXPECT_EQ(takeHeard(), "sound2");
}

}  // namespace
}  // namespace client
