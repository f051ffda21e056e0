#pragma once

#include <cstdint>
#include <string>

#include "engine/core/ref.h"

namespace engine {
class SpriteWidget;
}

namespace client {

// Both give none for others.
std::string GetMedal(std::int32_t iRank);        // for ranks 1 to 3
std::string GetHeroPicture(std::int32_t iHero);  // for heroes 1 to 4

// Without a picture the sprite hides.
void ShowSprite(const engine::Ref<engine::SpriteWidget>& kSprite, const std::string& strPicture);

}  // namespace client
