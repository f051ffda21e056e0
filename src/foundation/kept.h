#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <string_view>

// What the client keeps in the preferences from run to run: each value has its row here.
namespace client {

enum class eWritten : std::uint8_t { Later, AtOnce };  // later: when the client is put aside or ends

// A key with "{0}" stands for many: one a game, a day or a user, whose name is given at each call.
class KeptKey {
 public:
  constexpr explicit KeptKey(std::string_view strKey, eWritten eWhen) : m_strKey(strKey), m_eWritten(eWhen) {}

  bool Has(std::string_view strOf = {}) const;
  void Remove(std::string_view strOf = {}) const;

 protected:
  void EnterAccountRows() const;
  std::string Name(std::string_view strOf) const;
  void Written() const;

 private:
  friend void ForgetAccount();

  std::string_view m_strKey;
  eWritten m_eWritten;
};

// A stored number outside its range reads as the default.
template <class Number>
class KeptNumber : public KeptKey {
 public:
  constexpr KeptNumber(std::string_view strKey, Number Default, Number Least = std::numeric_limits<Number>::lowest(),
                       Number Most = std::numeric_limits<Number>::max(), eWritten eWhen = eWritten::Later)
      : KeptKey(strKey, eWhen), m_Default(Default), m_Least(Least), m_Most(Most) {}

  Number Get(std::string_view strOf = {}) const;
  void Set(Number Value, std::string_view strOf = {}) const;
  constexpr Number GetDefault() const { return m_Default; }

 private:
  Number m_Default, m_Least, m_Most;
};

extern template class KeptNumber<std::int32_t>;
extern template class KeptNumber<float>;

class KeptText : public KeptKey {
 public:
  constexpr explicit KeptText(std::string_view strKey, std::string_view strDefault = {},
                              eWritten eWhen = eWritten::Later)
      : KeptKey(strKey, eWhen), m_strDefault(strDefault) {}

  std::string Get(std::string_view strOf = {}) const;
  void Set(std::string_view strValue, std::string_view strOf = {}) const;

 private:
  std::string_view m_strDefault;
};

using KeptInt = KeptNumber<std::int32_t>;
using KeptFloat = KeptNumber<float>;

// A row that tells of an account: it is forgotten when a new one begins on this device. All other rows tell of the
// device and of who plays on it.
template <class Row>
class OfAccount : public Row {
 public:
  template <class... Args>
  explicit OfAccount(Args... args) : Row(args...) {
    this->EnterAccountRows();
  }
};

namespace kept {

constexpr std::int32_t kAny = std::numeric_limits<std::int32_t>::max();
constexpr auto AtOnce = eWritten::AtOnce;

// The account
inline constexpr KeptInt AutoLogin{"AutoLogin", 0, 0, 1, AtOnce};    // 1: the title logs in by itself
inline constexpr KeptInt GuestLogin{"GuestLogin", 0, 0, 1, AtOnce};  // 1: the last login was a guest's
inline constexpr KeptText LastLoginID{"LastLoginID", {}, AtOnce};
inline constexpr KeptInt LastLoginSocial{"LastLoginSocial", 0, 0, 1, AtOnce};
inline const OfAccount<KeptText> StartScene{"{0}_Start_Scene", "Lobby"};
inline constexpr KeptText RelayNickname{"relayNickname", {}, AtOnce};

// What was asked or told
inline constexpr KeptInt Policy{"Policy_", 0, 0, 1};                     // 1: accepted
inline constexpr KeptInt Notification{"Notification", 1, 0, 1};          // 1: push messages and notices are welcome
inline constexpr KeptText EventClosed{"Event_"};                         // the day on which its page was closed
inline constexpr KeptInt DownloadTold{"Byte_{0}", 0, 0, 1, AtOnce};      // of a game
inline constexpr KeptInt FirstPermission{"firstper2", 0, 0, 1, AtOnce};  // 1: pictures may be stored on the device
inline const OfAccount<KeptInt> FeedReports{"FeedReport_{0}", 0, 0, kAny, AtOnce};  // of a day

// A pet's gift that nothing could show yet; the item is set last
inline const OfAccount<KeptInt> PetRewardItem{"pet_reward_item_id", 0, 0, kAny, AtOnce};  // 0: coins
inline const OfAccount<KeptInt> PetRewardCount{"pet_reward_item_count", 0, 0};

// The daily box
inline const OfAccount<KeptInt> TreasurePlace{"Pos_{0}", -1, -1, kAny, AtOnce};  // of a user; -1: none yet
inline const OfAccount<KeptText> TreasureTold{"TreasureBoxMessageDate"};         // the day on which it was announced

inline constexpr KeptInt CafeTab{"webviewtap", 1, 0, 2};  // of the community's pages

// Downloaded content
inline constexpr KeptInt CleanVersion{"CachingCleanVer", 0, 0, kAny, AtOnce};
inline constexpr KeptInt TryVersion{"BundleTryVer", 0, 0, kAny, AtOnce};
inline constexpr KeptInt CleanVersionGlobal{"CachingCleanVerGlobal", 0, 0, kAny, AtOnce};
inline constexpr KeptInt TryVersionGlobal{"BundleTryVerGlobal", 0, 0, kAny, AtOnce};

// The lobby's choices: of the last game, and of each one
inline const OfAccount<KeptInt> LastGame{"choiseGame", 0, 0, kAny, AtOnce};
inline const OfAccount<KeptInt> LastDifficulty{"diffyselect{0}", 0, 0, 4, AtOnce};
inline const OfAccount<KeptInt> LastHero{"pcselect{0}", 0, 0, 3, AtOnce};
inline const OfAccount<KeptInt> SeasonSkipped{"Season{0}", 0, 0, 1};  // 1: its news weren't wanted on the day below
inline const OfAccount<KeptText> SeasonSkipDate{"SeasonSkipDate{0}", "0", AtOnce};

// Best plays, by the server's game number
inline const OfAccount<KeptText> Score{"game_score{0}", "0", AtOnce};  // set last: it brings the others to the disk
inline const OfAccount<KeptInt> ScoreHero{"game_char_num{0}", 0, 0};
inline const OfAccount<KeptInt> ScoreDifficulty{"game_difficulty{0}", -1, -1};
inline const OfAccount<KeptInt> LockedDifficulty{"locked_difficulty{0}", -1, -1, kAny, AtOnce};

// Options
inline constexpr KeptInt Language{"Language", 0, 0};  // a system number
inline constexpr KeptInt OptionsVersion{"Setting_Version", 0};
inline constexpr KeptFloat OptionSound{"Setting_Sound", 1, 0, 1};
inline constexpr KeptFloat OptionMusic{"Setting_BGM", 1, 0, 1};
inline constexpr KeptFloat OptionControl{"Setting_Control", 0, 0, 1};            // above 0: a stick in place of arrows
inline constexpr KeptFloat OptionQuality{"Setting_Quality", 0, 0, 1};            // above 0: the simple picture
inline constexpr KeptFloat OptionVillageControl{"Setting_MMOControl", 1, 0, 1};  // above 0: a stick
inline constexpr KeptFloat FrameR{"Setting_FrameR", 0, 0, 1};
inline constexpr KeptFloat FrameG{"Setting_FrameG", 0.8f, 0, 1};
inline constexpr KeptFloat FrameB{"Setting_FrameB", 0.7607843f, 0, 1};

}  // namespace kept

// A new account begins: nothing of an earlier one stays.
void ForgetAccount();

}  // namespace client
