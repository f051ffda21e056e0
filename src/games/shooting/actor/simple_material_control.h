#pragma once

#include <memory>
#include <vector>

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "foundation/scene/material_collection.h"

namespace engine {
class Renderer;
}

namespace client {

// Tints, fades and hides a whole model, and gives it its own look back. Its effects stay as they are.
class SimpleMaterialControl : public engine::Component {
 public:
  void Init();  // once
  void SetAlpha(float fAlpha);
  void Restore();                                 // as the model was made, and to be seen
  void RestoreColor();                            // leaves the shaders alone
  void SetMatColor(const engine::Color& kColor);  // tint and outline
  void SetMatColorFactor(const engine::Color& kFactor);
  void Show(bool bShow) {
    if (m_bShowFuncEnable) ShowImm(bShow);
  }
  void ShowImm(bool bShow);
  void SetShowFunEnable(bool bEnable) { m_bShowFuncEnable = bEnable; }

  void onCreate() override { Init(); }

 private:
  struct Entry {
    std::shared_ptr<engine::Material> kMaterial;
    RevertMaterial kRevert;
  };
  std::vector<Entry> m_listMaterial;
  std::vector<engine::Ref<engine::Renderer>> m_listRenderer;
  float m_fAlpha = 1;
  bool m_bInit = false;
  bool m_bShowFuncEnable = true;
};

}  // namespace client
