/*
 * Gives an item on the board the icon and background of its type when it is created, and takes it
 * off the board when it is used up.
 */
#include "games/block/item.h"

#include <array>

#include "engine/scene/description.h"
#include "engine/ui/sprite_widget.h"

namespace client {

namespace {

struct ItemPicture {
  const char *strIcon, *strBackground;
};

// Indexed by ItemType, so the rows must keep the order of the enum: Bomb is 5 and gets
// "button_icon_101" on "light-bubble03". A type added without a row would leave null names here.
constexpr std::array<ItemPicture, static_cast<std::size_t>(ItemType::Count)> kPictures{{
    {"button_icon_32", "light-bubble02"},
    {"button_icon_32", "light-bubble03"},
    {"button_icon_103", "light-bubble02"},
    {"button_icon_27", "light-bubble02"},
    {"button_icon_28", "light-bubble02"},
    {"button_icon_101", "light-bubble03"},
    {"button_icon_102", "light-bubble02"},
}};

}  // namespace

void Item::describe(engine::Description& d) {
  d.field("itemType", &Item::itemType);
  d.child("Sprite_Icon", &Item::m_kIcon).child("Sprite_Background", &Item::m_kBackground);
}

void Item::onCreate() {
  const ItemPicture& picture = kPictures[static_cast<std::size_t>(itemType)];
  if (m_kIcon) m_kIcon->setSprite(picture.strIcon);
  if (m_kBackground) m_kBackground->setSprite(picture.strBackground);
}

void Item::Destroy() {
  object().setActive(false);
  object().setParent(nullptr);
}

}  // namespace client
