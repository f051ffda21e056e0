#pragma once

#include <memory>
#include <vector>

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Material;
class Renderer;
}  // namespace engine

namespace client {

// Changes everything that its object draws at once, on materials of its own. What was hidden when it was made stays so.
class MaterialControl : public engine::Component {
 public:
  enum CompareFunction { Always = 0, LessOrEqual = 4 };  // of the depth test

  void SetVisible(bool bVisible);
  void SetZTest(CompareFunction eFunction);
  void SetZTest(CompareFunction eFunction, const engine::Renderer& kRenderer, std::int32_t iMaterial);
  void SetAlpha(float fAlpha);
  void SetAmbientColor(const engine::Color& kColor);  // each keeps its own alpha
  void SetRenderQueue(int iQueue);
  void AddRenderQueue(int iAmount);

  void SetMainOffset(std::size_t uRenderer, engine::Vec2 vOffset);

  void onCreate() override;

 private:
  using Materials = std::vector<std::shared_ptr<engine::Material>>;
  const std::vector<Materials>& GetMaterials();
  template <class Change>
  void Each(Change change);

  std::vector<engine::Ref<engine::Renderer>> m_arrRenderers;
  std::vector<Materials> m_arrMaterials;  // by renderer, made when first needed
};

}  // namespace client
