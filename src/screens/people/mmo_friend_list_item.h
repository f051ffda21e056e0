#pragma once

#include <cstdint>
#include <functional>

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "net/web/recv_friend_data.h"
#include "screens/common/server_talk.h"
#include "screens/people/user_portrait.h"

namespace engine {
class Button;
class Description;
class Label;
class SpriteWidget;
class TextureWidget;
class Toggle;
}  // namespace engine

namespace client {

// A friend or follower in the list.
class MMOFriendListItem : public engine::Component {
 public:
  using OnFriendAction = std::function<void(MMOFriendListItem& kItem)>;

  // Without a function for it a row has no button to delete.
  void SetFriendListItem(const FriendObjectPtr& kFriendData, std::int64_t lActionStringID, OnFriendAction funcOnAction,
                         OnFriendAction funcOnDelete, const engine::Color& kColor);
  void SetSelect(bool bSelect);  // who gets the gift
  void OnButtonGift();           // the action, whatever it is
  void OnButtonPush();
  void OnButtonDelete();
  void OnButtonProfile();
  const FriendObjectPtr& GetFriendData() const { return m_kFriendData; }

  static void describe(engine::Description& d);

 private:
  void ShowIcon();

  engine::Ref<engine::SpriteWidget> m_spriteBG, m_spriteIcon;
  engine::Ref<engine::TextureWidget> m_textureIcon;
  engine::Ref<engine::Label> m_labelName, m_labelMessage, m_labelAction;
  engine::Ref<engine::Toggle> m_toggleSelect;
  engine::Ref<engine::Button> m_buttonPush;
  engine::Ref<engine::SceneObject> m_objButtonDelete;
  FriendObjectPtr m_kFriendData;
  OnFriendAction m_funcOnFriendAction, m_funcOnDeleteFriend;
  UserPortrait m_kPortrait;
  ServerTalk m_kServer;
};

}  // namespace client
