#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "net/web/web_callbacks.h"

namespace engine {
class TweenPlayer;
}

namespace client {

// The curtain over a scene. While it moves the back key does nothing.
class FadeScene : public engine::Component {
 public:
  void SetFade(bool bIn, CommonCallBack funcFinish = {});  // in: the curtain opens and is gone

  void onCreate() override;
  void onDestroy() override { SetMoving(false); }

 private:
  void OnFinished();
  void SetMoving(bool bMoving);

  engine::Ref<engine::TweenPlayer> m_playFade;
  std::vector<CommonCallBack> m_listFinish;
  bool m_bIn = false;
  bool m_bMoving = false;
};

}  // namespace client
