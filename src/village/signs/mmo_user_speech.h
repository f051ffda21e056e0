#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/component.h"
#include "foundation/callbacks.h"

namespace engine {
class Description;
class SpriteWidget;
class TweenPlayer;
}  // namespace engine

namespace client {

class EmojiLabel;
class MMOEmojiItem;

// The bubble above an avatar: a text, an emoji, or a notice to tap.
class MMOUserSpeech : public engine::Component {
 public:
  static void describe(engine::Description& d);

  // Called when a bubble comes and when the last one has gone.
  void SetMMOUserSpeech(CommonCallBack funcOnActive, CommonCallBack funcOnInactive);
  // For so many seconds; 0: until the next one.
  void SetUserSpeech(const std::string& strText, float fDuration);
  void SetUserEmoji(std::int32_t iID, float fDuration);
  void SetUserNotice(const std::string& strIcon, float fDuration, CommonCallBack funcClick);
  void CloseSpeech();

  void OnButtonNotice();

 private:
  bool ShowGroup(const engine::Ref<engine::SceneObject>& kGroup, float fDuration);
  void PlayActive(bool bActive, bool bNotify);

  engine::Ref<engine::TweenPlayer> m_play;
  engine::Ref<engine::SceneObject> m_objGroupSpeech;
  engine::Ref<EmojiLabel> m_kSpeech;
  engine::Ref<engine::SceneObject> m_objGroupEmoji;
  engine::Ref<MMOEmojiItem> m_kEmojiItem;
  engine::Ref<engine::SceneObject> m_objGroupNotice;
  engine::Ref<engine::SpriteWidget> m_spriteNotice;
  CommonCallBack m_funcOnActive, m_funcOnInactive, m_funcOnNotice;
  bool m_bAutoHide = false;  // it goes by itself
  bool m_bInit = false;
};

}  // namespace client
