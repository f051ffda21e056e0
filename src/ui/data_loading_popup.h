#pragma once

#include <cstdint>

#include "engine/scene/component.h"

namespace engine {
class Anchor;
class Description;
class Label;
class TweenAlpha;
}  // namespace engine

namespace client {

// The busy sign over everything, shown as long as anybody waits. It stays over scene loads.
class DataLoadingPopup : public engine::Component {
 public:
  static void Init();  // makes the one there is
  // In pairs. Without its picture it only holds back touches and the back key.
  static void ShowLoadingIcon(bool bShow, bool bShowUI = true);
  static bool GetIsShowLoadingIcon();

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  void Begin(bool bShowUI);
  void TakeRoot();

  static engine::Ref<DataLoadingPopup> ms_instance;
  static std::int32_t s_iShowCount;

  engine::Ref<engine::Label> m_labelMessage;
  engine::Ref<engine::TweenAlpha> m_tweenAlpha;
  engine::Ref<engine::Anchor> m_kAnchor;
  engine::Ref<engine::SceneObject> m_objGroupUI;
};

}  // namespace client
