/*
 * Names the numbers under which the lobby's texts are looked up, by StringManager::GetString or
 * through helpers such as SetLabelText and TellPlayer. They are grouped by screen and not sorted
 * by number. The included headers bring in further texts, so one include reaches those too. A
 * remark with {0} marks a text whose places have to be filled before it is shown.
 */
#pragma once

#include <cstdint>

#include "lockstep/play/string_ids.h"
#include "net/web/string_ids.h"
#include "ui/string_ids.h"
#include "ui/windows/string_ids.h"

// The texts of the way into a mini-game and back.
namespace client::string_id {

// The list of games
inline constexpr std::int64_t Games = 20100079;
inline constexpr std::int64_t MyRoom = 20100217;
inline constexpr std::int64_t MyRoomDesc = 20200164;
// The third game, for example, has 20400091 + 2 * 2 = 20400095.
inline constexpr std::int64_t GameDesc = 20400091;  // of the first game; two apart

// Alone or for two
inline constexpr std::int64_t ChooseMode = 20100080;
inline constexpr std::int64_t OnePlayer = 20100057;
inline constexpr std::int64_t TwoPlayers = 20100058;
inline constexpr std::int64_t TwoPlayersDesc = 20100059;
inline constexpr std::int64_t JoinDesc = 20100061;
inline constexpr std::int64_t Nickname = 20100062;
inline constexpr std::int64_t MakeRoom = 20100063;
inline constexpr std::int64_t JoinRoom = 20100064;
inline constexpr std::int64_t HowToPlay = 20100095;
inline constexpr std::int64_t WaitingForFriend = 20100096;
inline constexpr std::int64_t EnterRoom = 20100097;
inline constexpr std::int64_t MakeOrJoin = 20100098;
inline constexpr std::int64_t Host = 20100115;
inline constexpr std::int64_t Guest = 20100116;
inline constexpr std::int64_t Room = 20100117;
inline constexpr std::int64_t NameNotSent = 20200075;
inline constexpr std::int64_t RoomExists = 20200079;
inline constexpr std::int64_t RoomNotReached = 20200080;
inline constexpr std::int64_t TryLater = 20200081;
inline constexpr std::int64_t CheckName = 20200082;
inline constexpr std::int64_t OnlyAlone = 20200135;
inline constexpr std::int64_t BattleIsForTwo = 20200252;
inline constexpr std::int64_t TooSlow = 20200146;

// Difficulty
inline constexpr std::int64_t Difficulty = 20100114;
inline constexpr std::int64_t EasiestOfFive = 20100089;
inline constexpr std::int64_t ScoreFactorTitle = 20100106;
inline constexpr std::int64_t ScoreFactor = 20100107;  // {0}
inline constexpr std::int64_t PlainScore = 20100110;
inline constexpr std::int64_t ReachScore = 20100108;  // {0}: points
inline constexpr std::int64_t ToUnlock = 20100109;
inline constexpr std::int64_t HowToUnlock = 20200116;
inline constexpr std::int64_t Unlocked = 20200117;

// Heroes
inline constexpr std::int64_t ChooseHero = 20100065;
inline constexpr std::int64_t HeroName = 10100001;  // of the first
inline constexpr std::int64_t HeroFilm = 20100030;  // {0}: the hero's name

// The ready screen
inline constexpr std::int64_t GetReady = 20100077;
inline constexpr std::int64_t Items = 20100088;
inline constexpr std::int64_t ItemsTip = 20200118;
inline constexpr std::int64_t Ranking = 20100105;
inline constexpr std::int64_t ForAllHeroes = 20100078;
inline constexpr std::int64_t BuyItem = 20100025;
inline constexpr std::int64_t Upgrade = 20100075;
inline constexpr std::int64_t NextLevel = 20100414;  // {0}
inline constexpr std::int64_t FullyUpgraded = 20200087;
// Told when the count has reached its maximum, before a video starts.
inline constexpr std::int64_t EnoughOfIt = 20200088;
// Told only when no video has opened; one that is closed early brings no message.
inline constexpr std::int64_t NoVideo = 20200016;

// Seasons
inline constexpr std::int64_t SeasonOver = 20200144;
inline constexpr std::int64_t SeasonEndsAt = 20200245;  // {0}
inline constexpr std::int64_t Enter = 20100123;
// The button names the side it turns to, so this text stands there while the season is shown, and
// ShowSeason while the prizes are.
inline constexpr std::int64_t ShowPrizes = 20100124;
inline constexpr std::int64_t ShowSeason = 20100137;
// The numbers are in local time and come without leading zeros: 5 March fills {1} with 3 and {2}
// with 5.
inline constexpr std::int64_t SeasonStart = 20100144;  // {0}: year, {1}: month, {2}: day
// Takes the place of the range of ranks from row 10 on.
inline constexpr std::int64_t LastPrize = 20100145;
// Joined straight to a range such as 1 ~ 10, so a space between them has to be part of the text.
inline constexpr std::int64_t RankEnding = 20100146;
inline constexpr std::int64_t SeasonDesc = 20200143;

// Results and rankings
inline constexpr std::int64_t AskContinue = 20100100;
inline constexpr std::int64_t WatchAdvert = 20100101;
inline constexpr std::int64_t BestScoreTitle = 20100102;
inline constexpr std::int64_t Score = 20100111;
inline constexpr std::int64_t Coins = 20100112;
inline constexpr std::int64_t Bonus = 20100113;
// Caption for the difference to the earlier score, while Bonus stands for what the received score
// adds to the played one.
inline constexpr std::int64_t BattleBonus = 20100253;
// The result window adds the colon, so the text needs none of its own.
inline constexpr std::int64_t BattleBest = 20100255;
inline constexpr std::int64_t YouWin = 20100256;
inline constexpr std::int64_t YouLose = 20100257;
inline constexpr std::int64_t AskNoReward = 20200255;
// The closing line of a result, unless the season is over.
inline constexpr std::int64_t WellDone = 20200100;
inline constexpr std::int64_t NoMoreContinues = 20200114;
inline constexpr std::int64_t FriendsTab = 20100103;
inline constexpr std::int64_t EveryoneTab = 20100104;
inline constexpr std::int64_t RankingTitle = 20100142;
inline constexpr std::int64_t FriendsName = 20100153;
// Told when a typed name fails GameUtil::IsStringOnlyWord, before a request is sent.
inline constexpr std::int64_t OnlyPlainLetters = 20200074;
// Shown once the friend is added; the dialog's callback then empties the input and refreshes the
// list.
inline constexpr std::int64_t FriendsNow = 20200167;
// Looked up on the sender's device and passed on as finished text for the push message.
inline constexpr std::int64_t IsYourFriendNow = 20200181;

}  // namespace client::string_id
