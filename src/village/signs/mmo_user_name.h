#pragma once

#include <string>
#include <string_view>

#include "engine/scene/component.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
class TweenPlayer;
struct Color;
}  // namespace engine

namespace client {

class UISmoothProgress;

// Turns its object to face the camera: at the start, and when asked.
class BillboardSettingOnce : public engine::Component {
 public:
  void Refresh();
  void onStart() override { Refresh(); }
};

// The plate above an avatar, a pet or a tent.
class MMOUserName : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void SetUserName(std::string_view strName);
  std::string GetUserName() const;
  void SetSize(int iWidth, int iHeight);
  void Active(bool bActive);
  void SetProgress(float fValue, bool bImmediate);
  void SetProgressColor(const engine::Color& kColor);
  void SetIcon(const std::string& strSprite);
  void SetIconProgress(float fValue);

  void onStart() override;
  void onDestroy() override;

 private:
  void Init();

  engine::Ref<engine::TweenPlayer> m_play;
  engine::Ref<engine::Label> m_labelName;
  engine::Ref<UISmoothProgress> m_progress;
  engine::Ref<engine::SpriteWidget> m_iconForegroundSprite;
  engine::Ref<engine::SpriteWidget> m_iconBackgroundSprite;
  bool m_bInit = false;
  int m_iCameraEnd = 0;
};

}  // namespace client
