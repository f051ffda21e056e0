#pragma once

#include <cstdint>
#include <string_view>

#include "engine/scene/component.h"
#include "games/hideseek/hide_seek_types.h"
#include "screens/people/user_portrait.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
class TextureWidget;
class Toggle;
}  // namespace engine

namespace client {

class TweenCount;

// One player in the list of a match, and again in its result.
class HideSeekUIUserInfoItem : public engine::Component {
 public:
  enum class eOutcome : std::uint8_t { Draw, Win, Lose };
  static void describe(engine::Description& d);

  std::int64_t GetIdx() const { return m_lIdx; }  // -1: nobody's
  bool IsSeeker() const { return m_bSeeker; }
  void SetUser(std::int64_t lIdx, std::string_view strName);
  void ReleaseUserInfo();
  void TakeMark(const engine::Ref<engine::SceneObject>& kMark) const;  // of the own player

  // --- in the match ---
  void SetUISeeker(bool bSeeker);
  void SetUIOut();      // caught
  void SetUIOffline();  // gone, perhaps for a moment
  void SetActiveViewButton(bool bActive);
  void SetViewed(bool bViewed);
  void OnButtonView();

  // --- in the result ---
  eOutcome SetUIResult(eHideSeekResult eResult, const HideSeekResultData& kData);
  void PlayRewardCount();
  void AttachFX(const engine::SceneObject& kResource);

 private:
  void ShowPortrait(bool bShow);  // or a sign of the player's role or fate
  void ShowState(std::string_view strSprite);

  engine::Ref<engine::Label> m_labelName;
  engine::Ref<engine::SpriteWidget> m_spriteState;
  engine::Ref<engine::TextureWidget> m_texturePortait;
  engine::Ref<TweenCount> m_kCount;
  engine::Ref<engine::SceneObject> m_objGroupView;
  engine::Ref<engine::Toggle> m_toggleView;
  engine::Ref<engine::SceneObject> m_kFX;
  UserPortrait m_kPortrait;
  std::int64_t m_lIdx = -1;
  bool m_bSeeker = false;
};

}  // namespace client
