#pragma once

namespace client {

// The interface's short sounds. SoundManager names their clips in the same order.
enum class eUISound {
  PopupOpen,
  PopupClose,
  Positive,
  Negative,
  Back,
  PayCoins,
  PopupResult,
  Coins,
  Pay,
  Confirm,
  Start,
  GameOver,
  HeroCall1,  // one for each hero
  HeroCall2,
  HeroCall3,
  HeroCall4,
  Win,
  Score,
  Equip,
  BookOpen,
  BookClose,
  Shutter,
  ListOpen,
  Water,
  Count
};

}  // namespace client
