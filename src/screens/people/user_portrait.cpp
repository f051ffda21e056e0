/*
 * Loads a user's portrait into a widget and drops any picture whose request has been overtaken.
 */
#include "screens/people/user_portrait.h"

#include "engine/ui/sprite_widget.h"
#include "net/web/recv_global_data.h"

namespace client {

void UserPortrait::Show(const engine::Ref<engine::TextureWidget>& kTexture, std::int64_t lUserIDX) {
  // Replacing the token expires the weak pointer of the request before, even when there is no
  // widget to fill now.
  m_kWanted = std::make_shared<char>();
  if (!kTexture) return;
  kTexture->setTexture(nullptr);
  const auto show = [kTexture, wanted = std::weak_ptr(m_kWanted)](const std::shared_ptr<engine::Texture>& kPicture) {
    if (kTexture && !wanted.expired()) kTexture->setTexture(kPicture);
  };
  RecvGlobalData::Instance().GetPortraitData(lUserIDX)->LoadTexture(show);
}

}  // namespace client
