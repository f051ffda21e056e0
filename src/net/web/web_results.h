#pragma once

// What the web server answers beside the data. The same number means different things to different
// operations, so each has a name of its own.
namespace client::result {

inline constexpr int Done = 1;
inline constexpr int Refused = -90000;  // for what no screen of the client asks for
inline constexpr int SessionOver = -40000;

// Account
inline constexpr int NeedsCharacter = 10;
inline constexpr int UseGameService = 100;
inline constexpr int ClientTooOld = 1000;
inline constexpr int NameTaken = 10;
inline constexpr int NewNameTaken = -91000;
inline constexpr int AccountThere = 1000;
inline constexpr int MovedAlready = 10000;

// Purchases
inline constexpr int CoinsShort = -97000;
inline constexpr int JewelsShort = -98000;
inline constexpr int BagFull = -910000;  // or there is no room for another pet
inline constexpr int CreditedBefore = 20000;

// Bag and water tank
inline constexpr int BagAtLimit = -97000;
inline constexpr int TankAtLimit = -93000;
inline constexpr int NoRoomInTank = -97000;
inline constexpr int NoRoomInBag = 97000;

// Mail, daily mission, pets' rewards
inline constexpr int RewardNeedsRoom = -91000;
inline constexpr int TooEarly = -99000;

// Fishing
inline constexpr int NoBait = -97000;
inline constexpr int NoBaitLeft = -98000;
inline constexpr int CatchNeedsRoom = 91000;

// Friends
inline constexpr int FriendAlready = -1062;

// Quiz: the question, and from the next number on the four answers
inline constexpr int TitleMissing = 803;
inline constexpr int AnswerMissing = 804;
inline constexpr int LastAnswerMissing = 807;

// Mini-games
inline constexpr int NewBest = 2;
inline constexpr int NoHeart = -97000;
inline constexpr int SeasonOverAtStart = -98000;
inline constexpr int SeasonOver = -95000;
inline constexpr int ScoreNotTaken = -98000;  // without a word to the player
inline constexpr int ReadyItemTooDear = -99000;
inline constexpr int ReadyItemAtMaximum = -98000;
inline constexpr int RestartTooDear = 20;
inline constexpr int NoMoreRestarts = 31;

// Pets
inline constexpr int NotGrownYet = 2;

}  // namespace client::result
