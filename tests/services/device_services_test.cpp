/*
 * Checks adverts, requests to the native side and the game service sign-in against a scripted
 * phone. script() decides how the phone behaves, phone.stage().calls records what it was asked,
 * and pass() lets time go by so that answers can arrive. Callbacks leave a note when they run, and
 * seen() returns the notes gathered since it was last called.
 */
#include "services/social_manager.h"
#include "tests/services/services_fixture.h"

namespace client {
namespace {

// --- adverts ---

TEST_F(ServicesTest, AVideoTellsItsResultOnce) {
  host.Init_Ad();
  pass(0.2f);
  EXPECT_FALSE(host.Show_RewardAd(saysCode("early")));
  host.Load_RewardAd();
  pass(1);
  ASSERT_TRUE(host.IsLoadedReward());
  EXPECT_TRUE(host.Show_RewardAd(saysCode("first")));
  // The second call is accepted, but its callback does not run: seen() later holds the first
  // alone. The digit after the name is the result, 1 for a reward earned and 0 for none.
  EXPECT_TRUE(host.Show_RewardAd(saysCode("second"))) << "the first one is about to open";
  pass(2);
  EXPECT_EQ(seen(), "first1");

  script().adverts.earned = false;
  host.Load_RewardAd();
  pass(1);
  host.Show_RewardAd(saysCode("closed"));
  pass(2);
  EXPECT_EQ(seen(), "closed0");

  script().adverts.loadFails = true;
  host.Load_RewardAd();
  pass(1);
  EXPECT_TRUE(host.IsLoadFailed());
}

TEST_F(ServicesTest, NoAdvertIsAskedForWhenTheServerForbidsThem) {
  host.Init_Ad();
  host.Req_Banner(true);
  EXPECT_TRUE(host.IsBannerShow());
  Advertisements::ms_bUseAD = false;
  host.Hide_Banner();
  EXPECT_FALSE(host.IsBannerShow()) << "one that is shown can still be hidden";
  pass(0.2f);
  // Hiding the banner may itself have gone to the phone, so the record is emptied before checking
  // that none of the calls below reaches it.
  phone.stage().calls.clear();
  host.JustShow_Banner();
  host.Req_Banner(true);
  host.Show_Intersiti();
  host.Load_RewardAd();
  pass(1);
  EXPECT_FALSE(host.Show_RewardAd({}));
  EXPECT_TRUE(phone.stage().calls.empty());
}

TEST_F(ServicesTest, TheNextFullScreenAdvertIsLoadedWhenOneCloses) {
  host.Load_Intersiti();
  pass(1);
  // Drops the record of the first load, so the one found later must come from the closing.
  phone.stage().calls.clear();
  host.Show_Intersiti();
  pass(2);
  EXPECT_TRUE(phone.asked("advert full screen load"));
}

// --- the native side ---

TEST_F(ServicesTest, RequestsToTheNativeSide) {
  host.RefreshGallery();
  host.RefreshGallery("a.jpg");
  host.Toast("Hi \"you\"", 1);
  host.FreeSpaceCheck(20, {}, {});
  host.PermissionRequestAR({"write", "read"}, {}, {});
  // Without a path, uri is left out altogether. The space needed goes as text, "20", while the
  // toast's second value stays a number.
  const std::deque<std::string> expected{R"(connector {"action":"RefreshPic"})",
                                         R"(connector {"action":"RefreshPic","uri":"a.jpg"})",
                                         R"(connector {"action":"Toast","param1":"Hi \"you\"","param2":1})",
                                         R"(connector {"action":"FreeSpaceCheck","needSpace":"20"})",
                                         R"(connector {"action":"PermissionRequestAR","param1":["write","read"]})"};
  EXPECT_EQ(phone.stage().calls, expected);
}

TEST_F(ServicesTest, AnswersOfTheNativeSideFindTheirCallback) {
  const auto folder = [this](const engine::Json& result) { note("folder" + std::string(result["param1"].asText())); };
  host.NativeInit(folder, says("no init"));
  pass(0.2f);
  EXPECT_EQ(seen().substr(0, 7), "folder/");

  script().connector.grantsPermissions = false;
  // Asking again from inside the answer must not be forgotten with it.
  host.PermissionRequest("write", says("granted"), [this](const engine::Json&) {
    note("refused");
    script().connector.grantsPermissions = true;
    host.PermissionRequest("write", says("granted"), {});
  });
  pass(0.5f);
  EXPECT_EQ(seen(), "refused granted");

  host.SharePicture("a.jpg", says("shared"), says("not shared"));
  pass(0.2f);
  // The share callbacks also serve ShareMovie and ScreenShot, and they stay in place after use.
  // The Login error and the text that is no JSON leave no note.
  host.onResonseComplete(R"({"action":"ShareMovie"})");
  host.onResonseError(R"({"action":"ScreenShot"})");
  host.onResonseError(R"({"action":"Login"})");
  host.onResonseComplete("no JSON");
  EXPECT_EQ(seen(), "shared shared not shared") << "these callbacks wait on";
}

TEST_F(ServicesTest, AnAnswerInPiecesIsHandledOnce) {
  const auto length = [this](const engine::Json& result) { note(std::to_string(result["param1"].asText().size())); };
  const std::string start = R"({"action":"NativeInit","result":{"param1":")";
  // 1010 gives pieces of 1000 and 10, and 2000 gives two of 1000, where length can't tell which
  // piece is the last. A callback run twice would note a second number. The 3 stands for the
  // closing characters after the filler.
  for (const std::size_t size : {1010u, 2000u}) {
    host.NativeInit(length, {});
    const std::string text = start + std::string(size - start.size() - 3, 'x') + "\"}}";
    for (std::size_t at = 0; at < text.size(); at += 1000) host.onResonseComplete2(text.substr(at, 1000));
    host.onResonseComplete3("");  // says that all have come, where the last one is as long as the others
    EXPECT_EQ(seen(), std::to_string(size - start.size() - 3));
  }
}

// --- game service and notices ---

TEST_F(ServicesTest, SigningInToTheGameService) {
  script().account.refusal = "ask your parents";
  SocialManager::SocialLogin(says("in"), says("out"));
  pass(1);
  // The refusal is shown first, and "out" is told once the player has pressed the button.
  EXPECT_EQ(seen(), "[no login|ask your parents]");
  press();
  EXPECT_EQ(seen(), "out");

  dialogOpen = true;
  SocialManager::SocialLogin(says("in"), says("out"));
  pass(1);
  EXPECT_EQ(seen(), "out") << "nobody can press the button of a dialog that doesn't open";

  script().account.refusal.clear();
  SocialManager::SocialLogin(says("in"), says("out"));
  pass(1);
  SocialManager::SocialLogin(says("at once"), says("out"));
  EXPECT_EQ(seen(), "in at once");
}

}  // namespace
}  // namespace client
