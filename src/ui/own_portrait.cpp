/*
 * Puts the player's own portrait on a texture widget, either at once or after loading or capturing
 * it.
 */
#include "ui/own_portrait.h"

#include "engine/ui/sprite_widget.h"
#include "foundation/client_front.h"
#include "net/web/portrait_data.h"
#include "net/web/recv_global_data.h"

namespace client {

void ShowOwnPortrait(const engine::Ref<engine::TextureWidget>& kTexture) {
  RecvGlobalData& data = RecvGlobalData::Instance();
  if (kTexture) kTexture->setTexture(data.GetPortraitData(data.m_lIdx)->GetTexture());
}

engine::Routine LoadOwnPortrait(engine::Ref<engine::TextureWidget> kTexture) {
  co_await engine::endOfFrame();
  RecvGlobalData& data = RecvGlobalData::Instance();
  if (data.m_strID.empty()) co_return;
  // Holds its own reference to the widget, because the loading may end after this routine has.
  const auto show = [kTexture] { ShowOwnPortrait(kTexture); };
  data.GetPortraitData(data.m_lIdx)->LoadTexture([show](const auto& kLoaded) {
    // A capture that is accepted takes over the showing; otherwise show runs here.
    if (!ClientFront::current().CapturePortrait(kLoaded != nullptr, show)) show();
  });
}

}  // namespace client
