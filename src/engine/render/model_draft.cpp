/*
 * Finishes what readModelDraft has read: pictures become textures, paints become materials, and
 * each mesh gets its list of materials. The steps run in that order because each refers to the one
 * before by number.
 */
#include "engine/render/model_draft.h"

#include "engine/graphics/material.h"
#include "engine/graphics/texture.h"

namespace engine {
namespace {

std::shared_ptr<Material> painted(const ModelPaint& paint, const std::vector<std::shared_ptr<Texture>>& pictures) {
  auto material = std::make_shared<Material>(paint.shader);
  // The shader given above stays in use where there is none by this name.
  material->setShader(paint.ownShader);
  material->name = paint.name;
  if (paint.color) material->setColor(Material::mainColor(), *paint.color);
  // The cast makes -1 the largest number, so one comparison covers both "no picture" and a number
  // out of range.
  const auto picture = static_cast<std::size_t>(paint.picture);
  if (picture < pictures.size()) material->setTexture(Material::mainTexture(), pictures[picture]);
  if (paint.twoSided) material->setFloat("_Cull", 0);
  return material;
}

}  // namespace

Model finishModel(ModelDraft draft) {
  std::vector<std::shared_ptr<Texture>> pictures;
  for (Image& image : draft.pictures) {
    // An empty picture still takes its place as null; otherwise the numbers in the paints would
    // point to the wrong textures.
    pictures.push_back(image.empty()
                           ? nullptr
                           : std::make_shared<Texture>(std::move(image), TextureFilter::Mipmaps, TextureWrap::Repeat));
  }
  std::vector<std::shared_ptr<Material>> materials;
  for (const ModelPaint& paint : draft.paints) materials.push_back(painted(paint, pictures));
  const auto plain = std::make_shared<Material>("Toon");
  for (const std::vector<int>& paints : draft.meshPaints) {
    std::vector<std::shared_ptr<Material>>& slots = draft.model.materials.emplace_back();
    for (const int paint : paints) {
      const auto number = static_cast<std::size_t>(paint);
      // A paint of -1 fails the comparison too and gets the plain material, which all such slots
      // share.
      slots.push_back(number < materials.size() ? materials[number] : plain);
    }
  }
  return std::move(draft.model);
}

std::string readModel(std::string_view bytes, const ModelFiles& files, Model& model) {
  ModelDraft draft = readModelDraft(bytes, files);
  // Taken out before the draft is moved away. The model is replaced even when there is a fault.
  std::string fault = std::move(draft.fault);
  model = finishModel(std::move(draft));
  return fault;
}

}  // namespace engine
