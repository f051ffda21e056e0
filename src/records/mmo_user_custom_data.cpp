/*
 * Supplies the default colour pair, the field names of a worn cloth and the reset that both
 * constructors of the avatar record run.
 */
#include "records/mmo_user_custom_data.h"

#include "engine/scene/description.h"
#include "engine/scene/fixed_list.h"
#include "records/color_pair_value.h"

namespace client {

const MMOColorData MMOColorData::Default{{1, 1, 1, 1}, {0.5f, 0.5f, 0.5f, 1}};

void MMOUserClothData::describe(engine::Description& d) {
  d.field("fashionID", &MMOUserClothData::fashionID)
      .field("clothID", &MMOUserClothData::clothID)
      .field("colors", &MMOUserClothData::colors)
      .field("useOriginalColor", &MMOUserClothData::useOriginalColor);
}

void MMOUserCustomData::Initialilze(bool bUseOriginalColor) {
  bodyValues.fill(128);
  faceValues.fill(128);
  skinColors.fill({});
  clothData.fill({});
  // Has to follow the fill, which clears the flag; empty slots carry it too.
  for (MMOUserClothData& cloth : clothData) cloth.useOriginalColor = bUseOriginalColor;
  equipItemID.fill(0);
}

}  // namespace client
