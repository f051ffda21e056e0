/*
 * Walks one player through raising and selling a pet, a quiz, fishing and several games, using the
 * real client's calls. A step sends a request whose callbacks note a short text; play() in the
 * operations test compares that text and, where a query is given, the database. All steps share
 * one client and mostly one account state, so they build on what earlier ones left: moving a step,
 * or changing an amount set by give(), changes what later steps must expect.
 */
#include "net/web/chosen_play.h"
#include "tables/game_table_data_util.h"
#include "tests/peers/server/played_client.h"

namespace peers {
namespace {

namespace packet = client::packet;
using Played = PlayedClient;

// Puts the pet into one line, such as "202 Momo outside grown 0 liked 5 with a present". Without a
// pet there is no row, which the step after the sale expects as empty text.
constexpr const char* kPet =
    "SELECT pet_id || ' ' || name || iif(equip, ' outside', '') || ' grown ' || grow_value || ' liked ' || "
    "friendship_value || iif(reward_flag, ' with a present', '') FROM pet WHERE owner = ?1";
// The sums pick the param of numbers 1, 4 and 6 out of the ready_item rows, so in "0 256 1" number
// 4 holds 256 and number 6 holds 1. The LEFT JOIN keeps the game when nothing is ready: number is
// NULL then, iif takes the 0, and the line starts with "0 0 0". Score and heart are the same in
// all joined rows.
constexpr const char* kPlay =
    "SELECT sum(iif(number = 1, param, 0)) || ' ' || sum(iif(number = 4, param, 0)) || ' ' || "
    "sum(iif(number = 6, param, 0)) || ', best ' || game.score || ', ' || heart || ' hearts' "
    "FROM game JOIN account ON idx = owner LEFT JOIN ready_item USING (owner, game_num) "
    "WHERE owner = ?1 AND game_num = 1";

std::int64_t pet(Played& c) { return c.number("SELECT idx FROM pet WHERE owner = ?1"); }
// Sends "wait 61" first and then edits the database inside look(). The pet that was too early to
// grow one step before needs this to reach 202.
void timePasses(Played& c, const char* change) {
  c.servers.command("wait 61");
  c.servers.look([&](Store& store) { store.database.run(change); });
}
// Which of the things that the player has are fish, the table tells.
std::int64_t fish(Played& c) {
  // Adds up the stacks of all items of the fish type, so the step holds whichever kind was caught.
  std::int64_t count = 0;
  for (const client::Data_Item& item : *client::GameTableDataUtil::GetGameDataList<client::Data_Item>()) {
    if (item.Type != client::Data_Item::kFish) continue;
    count += c.number("SELECT sum(overlap) FROM item WHERE owner = ?1 AND id = " + std::to_string(item.ID));
  }
  return count;
}
void takePetAlong(Played& c, bool along) { c.api().Send_Packet_PetEquip(pet(c), along, c.ok(), c.refused()); }
// Notes the score that came back and whether it is a record: against a best of 9990, 9000 is heard
// as "score 9000" and 60000 as "best 60000".
void reportScore(Played& c, std::int64_t score) {
  c.api().Send_Packet_Score(
      score, client::eHeroDefine::Korrin,
      [&c] { c.note((c.data().m_bNewScore ? "best " : "score ") + std::to_string(c.data().m_iRecvScore)); },
      c.failed());
}

// A row holds the operation, the call, the text to be heard, a query and its expected value; an
// empty query skips the look at the database. An "ok" alone doesn't prove a change: the first
// PetGrow gets one although the pet stays 201.
const Step kSteps[] = {
    {packet::Login,
     [](Played& c) { c.api().Send_Packet_Login("climber", client::eSiteType::Guest, c.tells(), c.refused()); }, "no",
     "", ""},
    {packet::PetBuy, [](Played& c) { c.api().Send_Packet_PetBuy(201, "Momo", c.ok(), c.refused()); }, "ok", kPet,
     "201 Momo grown 0 liked 0"},
    {packet::PetList,
     [](Played& c) { c.api().Send_Packet_PetList([&c] { c.note(c.data().GetMMOPetDataList().front()->m_strName); }); },
     "Momo", "", ""},
    {packet::PetEquip, [](Played& c) { takePetAlong(c, true); }, "ok", kPet, "201 Momo outside grown 0 liked 0"},
    {packet::PetFeed, [](Played& c) { c.api().Send_Packet_PetFeed(pet(c), c.ok(), c.refused()); }, "ok", "", ""},
    {packet::PetGrow, [](Played& c) { c.api().Send_Packet_PetGrow(pet(c), c.ok(), c.refused()); }, "ok", kPet,
     "201 Momo outside grown 0 liked 0"},  // too early
    {packet::PetGrow,
     [](Played& c) {
       // Growing sets grow_value back to 0 but leaves friendship at 4, so the friendship step
       // after it reaches 5 and brings the present.
       timePasses(c, "UPDATE pet SET grow_value = 4, friendship_value = 4 WHERE name = 'Momo'");
       c.api().Send_Packet_PetGrow(pet(c), c.ok(), c.refused());
     },
     "ok", kPet, "202 Momo outside grown 0 liked 4"},
    {packet::PetFriendship, [](Played& c) { c.api().Send_Packet_PetFriendship(pet(c), c.ok(), c.refused()); }, "ok",
     kPet, "202 Momo outside grown 0 liked 5 with a present"},
    {packet::PetReward, [](Played& c) { c.api().Send_Packet_PetReward(pet(c), c.ok(), c.refused()); }, "ok", kPet,
     "202 Momo outside grown 0 liked 0"},
    {packet::PetEquip, [](Played& c) { takePetAlong(c, false); }, "ok", kPet, "202 Momo grown 0 liked 0"},
    {packet::PetSell, [](Played& c) { c.api().Send_Packet_PetSell(pet(c), c.ok(), c.refused()); }, "dialog, ok", kPet,
     ""},

    {packet::Workbook_List,
     [](Played& c) {
       constexpr int kEnglish = 10;
       c.api().Send_Packet_Workbook_List(
           1, kEnglish, 1,
           [&c](const auto& quiz) {
             // Kept for the next step, which answers these same questions.
             c.quiz = quiz;
             c.note(std::to_string(quiz->GetDatas().size()));
           },
           c.refused());
     },
     "5", "", ""},
    {packet::Workbook_Answer,
     [](Played& c) {
       // Keys and answers go out as two lists that belong together by position, so one loop fills
       // both.
       std::vector<std::int64_t> questions;
       std::vector<std::int32_t> answers;
       for (const client::WorkbookObject& question : c.quiz->GetDatas()) {
         questions.push_back(question.m_lIDX);
         const std::string query = "SELECT result FROM question WHERE idx = " + std::to_string(question.m_lIDX);
         answers.push_back(static_cast<std::int32_t>(c.number(query)));
       }
       // For results from 1 to 4, 5 minus the result stays in that range and is never the result
       // itself: 1 becomes 4, 2 becomes 3. One wrong answer of five leaves 80 points, and the 80
       // coins on top of the 500 set below make 580.
       answers[0] = 5 - answers[0];  // a wrong one
       c.give(500, 10);              // the pet may have brought coins
       c.api().Send_Packet_Workbook_Answer(
           questions, answers, true,
           [&c](const client::WorkbookResult& result) {
             c.note(std::to_string(result.m_iScore) + " for " + std::to_string(result.m_iRewardCount));
           },
           c.refused());
     },
     "80 for 80", "SELECT coin FROM account WHERE idx = ?1", "580"},
    {packet::Workbook_List, [](Played& c) { c.api().Send_Packet_Workbook_List(1, 1, 1, {}, c.refused()); },
     "refused -99000", "", ""},
    {packet::Workbook_Add,
     [](Played& c) {
       c.api().Send_Packet_Workbook_Add(2, 1, 1, {"\"One\"?", "1", "2", "3", "4"}, 1, c.ok(), c.refused());
     },
     "ok", "SELECT title || answer4 || result FROM question WHERE writer = ?1", "\"One\"?41"},

    {packet::BuyInvenItem,
     [](Played& c) {
       // Sets known amounts again; the 48 jewels expected after GameRestart are what is left of
       // these 50.
       c.give(2000, 50);
       c.api().Send_Packet_BuyInvenItem(110003, 2, c.ok(), c.refused());
     },
     "ok", "", ""},
    {packet::FishingStart, [](Played& c) { c.api().Send_Packet_FishingStart(502, c.ok(), c.refused()); }, "ok",
     "SELECT sum(overlap) FROM item WHERE owner = ?1 AND id = 110003", "1"},
    {packet::FishingResult,
     [](Played& c) {
       c.api().Send_Packet_FishingResult(
           502, true, [&c] { c.note(std::to_string(fish(c)) + " fish"); }, c.refused());
     },
     "1 fish", "", ""},

    {packet::UserParamListDetail, [](Played& c) { c.api().Send_Packet_UserParamListDetail(1, c.ok(), c.failed()); },
     "ok", kPlay, "0 0 0, best 9990, 5 hearts"},
    {packet::BuyParam, [](Played& c) { c.api().Send_Packet_BuyParam(0, 0, c.ok(), c.refused()); }, "ok", kPlay,
     "1 0 0, best 9990, 5 hearts"},
    {packet::BuyParam, [](Played& c) { c.api().Send_Packet_BuyParam(3, 1, c.ok(), c.refused()); }, "ok", kPlay,
     "1 256 0, best 9990, 5 hearts"},
    {packet::UseParam, [](Played& c) { c.api().Send_Packet_UseParam(0, c.ok(), c.failed()); }, "ok", kPlay,
     "0 256 0, best 9990, 5 hearts"},
    {packet::UserAdParam, [](Played& c) { c.api().Send_Packet_UserAdParam(1, c.ok(), c.failed()); }, "ok", kPlay,
     "0 256 1, best 9990, 5 hearts"},
    {packet::GameStart, [](Played& c) { c.api().Send_Packet_GameStart(c.ok(), c.refused()); }, "ok", kPlay,
     "0 256 1, best 9990, 4 hearts"},
    {packet::Score, [](Played& c) { reportScore(c, 9000); }, "score 9000", kPlay, "0 256 1, best 9990, 4 hearts"},
    {packet::GameRestart, [](Played& c) { c.api().Send_Packet_GameRestart(c.ok(), c.refused()); }, "ok",
     "SELECT jewel FROM account WHERE idx = ?1", "48"},
    {packet::Score, [](Played& c) { reportScore(c, 60000); }, "best 60000", kPlay, "0 256 1, best 60000, 4 hearts"},
    {packet::CheckHeart,
     [](Played& c) {
       // GameStart took the hearts from 5 to 4. After this wait the check must give one back, in
       // the client and in the account.
       c.servers.command("wait 601");
       c.api().Send_Packet_CheckHeart([&c] { c.note(std::to_string(c.data().m_iHeart)); }, c.failed());
     },
     "5", kPlay, "0 256 1, best 60000, 5 hearts"},
    {packet::MyRank,
     [](Played& c) {
       c.data().SaveNowGameScore(60000, 3, 0);  // as the result window does
       c.api().Send_Packet_MyRank(
           1, [&c] { c.note(std::to_string(c.data().GetRecvRankDataByMyRank(1)->GetMyRank()->m_iRank)); }, c.failed());
     },
     "2", "", ""},
    {packet::Rank100,
     [](Played& c) {
       c.api().Send_Packet_Rank(
           1, [&c] { c.note(c.data().GetRecvRankData(1)->GetFriendDataList().front()->m_strNick_Real); }, c.failed());
     },
     "Goldie", "", ""},
    {packet::GameTargetIDX,
     [](Played& c) {
       c.api().Send_Packet_GameTargetIDX(
           1, -1,
           [&c](const client::TargetIDXData& target) {
             // Which player is picked isn't fixed here, so any other one with a name will do.
             c.note(target.m_lUserIDX != c.data().m_lIdx && !target.m_strName.empty() ? "somebody else" : "nobody");
           },
           c.refused());
     },
     "somebody else", "", ""},
    {packet::MMOGame_Result,
     [](Played& c) {
       c.api().Send_Packet_MMOGame_Result(
           7,
           [&c](int coins) {
             // The callback gets the new total, so the gain is its difference to what the client
             // still holds. Noting it after the assignment would give 0, and without the
             // assignment the comparison of client and account in play() would fail.
             c.note(std::to_string(coins - c.data().m_iCoin));
             c.data().m_iCoin = coins;
           },
           c.refused());
     },
     "7", "", ""},

    // The card battle reports only whether it was won, and reads its rating.
    {packet::GameStart,
     [](Played& c) {
       // game_num is one higher than this index, so the score is looked up under 5. The index is
       // static and still holds for the Score step that follows.
       client::ChosenGame::ms_iGameIndex = 4;
       c.api().Send_Packet_GameStart(c.ok(), c.refused());
     },
     "ok", "", ""},
    {packet::Score,
     [](Played& c) {
       c.api().Send_Packet_Score(
           0, client::eHeroDefine::None, [&c] { c.note(std::to_string(c.data().m_iRecvScore)); }, c.failed(), 1);
     },
     "20", "SELECT score FROM game WHERE owner = ?1 AND game_num = 5", "20"},

    // The block game counts small, and its coins are worth as much as others'.
    {packet::GameStart,
     [](Played& c) {
       // Empties the purse, so that the coins found after the score are its reward alone: 327
       // points give 32, a tenth rounded down.
       c.give(0, 0);
       client::ChosenGame::ms_iGameIndex = 5;
       c.api().Send_Packet_GameStart(c.ok(), c.refused());
     },
     "ok", "", ""},
    {packet::Score, [](Played& c) { reportScore(c, 327); }, "best 327", "SELECT coin FROM account WHERE idx = ?1",
     "32"},
};

}  // namespace

// The table has static storage, so the span stays valid after the call.
std::span<const Step> gameSteps() { return kSteps; }

}  // namespace peers
