#pragma once

#include <cstdint>

#include "engine/scene/component.h"
#include "net/web/recv_post_data.h"
#include "screens/common/server_talk.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
}  // namespace engine

namespace client {

// A mail in the box.
class PostItem : public engine::Component {
 public:
  void SetPostItemData(const PostObject& kMail, std::size_t uTone);  // every other row has the same tone
  void OnRecvButton();

  static void describe(engine::Description& d);

 private:
  void OnRecvButtonReal();
  void Choise_Success();
  void Choise_Fail();

  engine::Ref<engine::SpriteWidget> spriteBG, spriteIcon, spriteItemIcon;
  engine::Ref<engine::Label> labelCount, labelTitle, labelButton;
  PostObject m_kMail;
  bool m_bSendPacket = false;
  ServerTalk m_kServer;
};

}  // namespace client
