/*
 * Turns ranks and hero numbers into sprite names; an empty name stands for no picture, and
 * ShowSprite then switches the whole object off.
 */
#include "screens/people/rank_pictures.h"

#include "engine/ui/sprite_widget.h"

namespace client {

std::string GetMedal(std::int32_t iRank) {
  constexpr const char* kMedals[] = {"gold", "silver", "bronze"};
  // Rank 2 reads kMedals[1] and gives "common_icon_medal_silver"; rank 0 or 4 gives an empty name.
  return iRank >= 1 && iRank <= 3 ? std::string("common_icon_medal_") + kMedals[iRank - 1] : std::string();
}

std::string GetHeroPicture(std::int32_t iHero) {
  return iHero >= 1 && iHero <= 4 ? "profile_pic_0" + std::to_string(iHero) : std::string();
}

void ShowSprite(const engine::Ref<engine::SpriteWidget>& kSprite, const std::string& strPicture) {
  if (!kSprite) return;
  kSprite->object().setActive(!strPicture.empty());
  if (!strPicture.empty()) kSprite->setSprite(strPicture);
}

}  // namespace client
