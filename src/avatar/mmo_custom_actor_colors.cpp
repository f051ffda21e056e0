// The avatar's colours: kept in its record and set on its renderers' own materials.
#include "avatar/mmo_custom_actor.h"
#include "engine/graphics/material.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"

namespace client {
namespace {

using eSkinColorIndex = MMOUserCustomData::eSkinColorIndex;

// Puts colours on materials as pairs of base and shadow, one pair for each channel. SetSkinColor
// and SetClothColor first write the record and then the renderers, while SetClothMaterialColor
// only paints the set that it is given. They all end in SetMaterialColor, which passes over what
// isn't there. Skin is channel 0 on the head and both body halves, so UpdateSkinMaterial sets the
// three together from the record.
struct ChannelProperties {
  engine::PropertyId base, shadow;
};

// The table is built on the first call and kept. The index isn't checked here; SetMaterialColor
// does that before it calls.
const ChannelProperties& PropertiesOf(std::size_t iChannel) {
  static const std::array<ChannelProperties, MMOUserClothData::MAX_COLOR_MASK> kProperties{{
      {"_Color0Base", "_Color0Shadow"},
      {"_Color1Base", "_Color1Shadow"},
      {"_Color2Base", "_Color2Shadow"},
      {"_Color3Base", "_Color3Shadow"},
  }};
  return kProperties[iChannel];
}

// Does nothing without a renderer, a material or a valid channel, so callers can pass on a
// lookup's result as it is.
void SetMaterialColor(engine::Renderer* kRenderer, std::size_t iChannel, const MMOColorData& kColor, int iSlot) {
  const auto material = kRenderer != nullptr ? kRenderer->material(iSlot) : nullptr;
  if (material == nullptr || iChannel >= MMOUserClothData::MAX_COLOR_MASK) return;
  const ChannelProperties& properties = PropertiesOf(iChannel);
  if (material->hasProperty(properties.base)) material->setColor(properties.base, kColor.baseColor);
  if (material->hasProperty(properties.shadow)) material->setColor(properties.shadow, kColor.shadowColor);
}

}  // namespace

// A negative index becomes huge in the cast and is refused with those past the end. The record has
// to be written first, because UpdateSkinMaterial reads the colour from there.
bool MMOCustomActor::SetSkinColor(std::int32_t iColorIndex, const MMOColorData& kColor) {
  if (!IsDressable()) return false;
  const auto index = static_cast<std::size_t>(iColorIndex);
  if (index >= m_kUserCustomData.skinColors.size()) return false;
  m_kUserCustomData.skinColors[index] = kColor;
  constexpr int kFaceElements = 1;
  if (iColorIndex == static_cast<int>(eSkinColorIndex::Skin)) {
    UpdateSkinMaterial();
  } else {
    // Other indices name the channel directly: index 2 sets _Color2Base and _Color2Shadow in the
    // head's material slot 1.
    SetMaterialColor(m_kHeadRenderer.get(), index, kColor, kFaceElements);
  }
  return true;
}

void MMOCustomActor::UpdateSkinMaterial() {
  for (engine::SkinnedMeshRenderer* renderer :
       {m_kHeadRenderer.get(), m_kUpperBodyRenderer.get(), m_kLowerBodyRenderer.get()}) {
    SetMaterialColor(renderer, 0, m_kUserCustomData.skinColors[static_cast<std::size_t>(eSkinColorIndex::Skin)], 0);
  }
  if (!m_kUpperBodyRenderer || !m_kLowerBodyRenderer) return;
  const auto upper = m_kUpperBodyRenderer->material(), lower = m_kLowerBodyRenderer->material();
  // Both have the waist, where the pants lie over the vest.
  if (upper != nullptr && lower != nullptr) lower->setRenderQueue(upper->renderQueue() + 1);
}

// The colour stays in the record even if the part wears nothing, and true is still returned.
bool MMOCustomActor::SetClothColor(eMMOClothPart ePart, std::int32_t iColorIndex, const MMOColorData& kColor) {
  const auto channel = static_cast<std::size_t>(iColorIndex);
  if (!IsDressable() || channel >= MMOUserClothData::MAX_COLOR_MASK) return false;
  MMOUserClothData& slot = m_kUserCustomData.Cloth(ePart);
  slot.colors[channel] = kColor;
  const MMOClothData* cloth = MMOResourceTableManager::Instance().FindClothData(slot.clothID);
  if (cloth != nullptr) SetMaterialColor(GetClothRenderer(ePart), channel, kColor, cloth->materialIndex);
  // Inner wear is drawn with the body's material, where channel 0 is the skin. This puts the skin
  // colour back if the cloth's colour has just replaced it.
  if (ePart == eMMOClothPart::InnerUpper || ePart == eMMOClothPart::InnerLower) UpdateSkinMaterial();
  return true;
}

void MMOCustomActor::SetClothMaterialColor(const MMOClothData& kCloth,
                                           const decltype(MMOUserClothData::colors)& arrColor) {
  // Negative for ordinary clothes, which get all their channels. Tattoo 1 gets only channel 2, in
  // step with UpdateTattoo.
  const int tattoo = MMOCustomUtility::GetTattooIndex(kCloth.clothPartType);
  for (std::size_t channel = 0; channel < arrColor.size(); ++channel) {
    // The face's other colours belong to other tattoos.
    if (tattoo >= 0 && static_cast<int>(channel) != tattoo + 1) continue;
    SetMaterialColor(GetClothRenderer(kCloth.clothPartType), channel, arrColor[channel], kCloth.materialIndex);
  }
}

}  // namespace client
