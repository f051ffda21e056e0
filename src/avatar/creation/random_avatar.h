#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "records/mmo_user_custom_data.h"

namespace client {

// Lips, eye paint, eyes, hair and cheeks belong to a face; everything else is clothing.
bool IsFacePart(eMMOClothPart ePart);
bool IsFaceSlot(std::size_t iSlot);

// Another body and face, and other colours of skin, eyebrows and eyelashes.
void RandomizeShape(MMOUserCustomData& kRecord);

// Puts on one of these fashions in random colours; sometimes nothing, by the part's own chance.
enum class FacePaint { InItsColour, LikeClothes };
void RandomizePart(MMOUserCustomData& kRecord, eMMOClothPart ePart, const std::vector<std::int32_t>& arrFashionID,
                   FacePaint ePaint = FacePaint::InItsColour);

// Shape, hair and face paint. The clothes stay.
void RandomizeFaceAndBody(MMOUserCustomData& kRecord);

}  // namespace client
