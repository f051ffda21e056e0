/*
 * Plays a looping clip that is either handed in or fetched from an address. Initialize keeps the
 * close callback and picks the source; a fetched clip ends up in the same Play as a given one. If
 * the fetch fails, the window closes and the network dialog opens. The callback waits for
 * onDisable, so it doesn't depend on which way the window went.
 */
#include "ui/windows/video_popup.h"

#include <utility>

#include "engine/core/log.h"
#include "engine/net/http.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/video/video_player.h"
#include "foundation/client_front.h"
#include "ui/windows/label_text.h"
#include "ui/windows/string_ids.h"

namespace client {

void VideoPopup::describe(engine::Description& d) {
  WindowBase::describe(d);
  d.child("Window/VideoPlayer", &VideoPopup::m_kVideoPlayer).child("Button_OK/Label", &VideoPopup::m_kCloseButtonLabel);
  d.operation("OnButtonOK", &VideoPopup::OnButtonOK);
}

void VideoPopup::onCreate() {
  SetLabelText(m_kCloseButtonLabel, string_id::Close);
  if (!m_kVideoPlayer) return;
  // Drops a clip that the template may have brought along; Play sets the one to show.
  m_kVideoPlayer->clip.reset();
  m_kVideoPlayer->loop = true;
}

bool VideoPopup::Initialize(std::shared_ptr<const engine::VideoClip> kClip, const std::string& strURL,
                            CommonCallBack funcOnClose) {
  // Kept before the check, so that the callback also runs for a window that has nothing to play.
  m_kCloseCallback = std::move(funcOnClose);
  if (!m_kVideoPlayer || (!kClip && strURL.empty())) return false;
  // A clip wins over the address when both are given.
  if (kClip) {
    Play(std::move(kClip));
  } else {
    Download(strURL);
  }
  return true;
}

void VideoPopup::Download(const std::string& strURL) {
  engine::HttpRequest request;
  request.url = strURL;
  request.connectTimeout = request.silence = engine::kLongestSilence;
  // The answer may come after the window is gone, so the handler checks its reference first. It
  // holds its own copy of the address, as the caller's string may not last that long.
  engine::HttpClient::current().send(
      std::move(request), [self = engine::Ref(this), strURL](engine::HttpTransfer& film) {
        if (!self) return;
        // A body that yields no clip is treated like a failed transfer.
        if (auto clip = film.succeeded() ? engine::readVideoClip(film.takeBody(), strURL) : nullptr) {
          return self->Play(std::move(clip));
        }
        engine::logWarning("The video " + strURL + " doesn't come");
        self->CloseWindow(false);
        ClientFront::current().OpenDialogPopup_Internet({});
      });
}

void VideoPopup::Play(std::shared_ptr<const engine::VideoClip> kClip) {
  if (!m_kVideoPlayer) return;
  m_kVideoPlayer->clip = std::move(kClip);
  m_kVideoPlayer->play();
  if (auto* screen = m_kVideoPlayer->object().get<engine::TextureWidget>())
    screen->setTexture(m_kVideoPlayer->texture());
}

void VideoPopup::OnButtonOK() {
  ClientFront::current().PlayUISound(eUISound::Positive);
  CloseWindow(false);
}

void VideoPopup::onDisable() {
  // Emptied first, so that being disabled again runs nothing.
  const CommonCallBack func = std::exchange(m_kCloseCallback, {});
  Call(func);
}

}  // namespace client
