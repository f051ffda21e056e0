#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Material;
class Shader;
}  // namespace engine

namespace client {

// A material's look, to go back to.
struct RevertMaterial {
  std::shared_ptr<const engine::Shader> _kShader;
  engine::Color _kColor;
  engine::Color _kOutColor;  // of an outline, where one is drawn
};

// Lets all models below it share one material a name, to recolour, fade and restore them together.
class MaterialCollection : public engine::Component {
 public:
  void Init();  // once; models that come later aren't taken in

  void SetAmbientColor(const engine::Color& kColor);
  void ChangeShader(std::string_view strShader);  // an unknown one changes nothing
  void SetMatColor(std::string_view strProperty, const engine::Color& kColor);
  void SetMatAlpha(float fAlpha);

  void KeepMaterial();     // notes the present look
  void RestoreMaterial();  // goes back to the look noted last
  // One entry for each material slot of the models.
  const std::vector<std::shared_ptr<engine::Material>>& GetMaterialList() const { return m_listMaterial; }

  void onCreate() override { Init(); }

 private:
  const std::shared_ptr<engine::Material>& Shared(const std::shared_ptr<engine::Material>& kMaterial);

  std::vector<std::shared_ptr<engine::Material>> m_listMaterial;
  std::vector<RevertMaterial> m_listRevertValue;  // by the same index
  std::vector<std::shared_ptr<engine::Material>> m_listSharedMaterial;
  bool m_bInit = false;
};

}  // namespace client
