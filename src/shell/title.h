#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/component.h"
#include "net/web/web_callbacks.h"

namespace engine {
class Description;
class TweenAlpha;
}  // namespace engine

namespace client {

enum class eSiteType : std::int32_t;

// Where the player logs in: as a guest, or with the account of the device's game service, which later starts do by
// themselves.
class Title : public engine::Component {
 public:
  void Click_SocialLogin();
  void Click_GuestLogin();

  static void describe(engine::Description& d);
  void onCreate() override;
  void onStart() override;

 private:
  enum class Display : std::uint8_t { Blank, Buttons, Waiting };

  void Show(Display eDisplay);
  engine::Routine Start();
  void StartCheck();
  void CheckNotification();
  void RealStart();

  void SocialLogin();
  void OnSocialLoginFail(int iResult);
  void LoginStart(eSiteType eType);
  void GuestLogin();
  void GameServiceLogin();
  void LoginSuccess(bool bNew);
  void LoginFail(int iResult);

  // A guest's account goes over to the game service's id.
  void SocialLogin_IdChange();
  void IDChangeFail(int iResult);
  engine::Routine CoIDChangeFail2();

  engine::Routine CoGoToScene(std::string strScene);
  void ShowEventPage();
  void OnEventClosed() { m_bEventClosed = true; }

  void ShowButtons() { Show(Display::Buttons); }
  void Ask(std::int64_t lMessage, CommonCallBack funcYes, CommonCallBack funcNo);  // refused: back to the buttons

  engine::Ref<engine::SceneObject> m_objButtons;
  engine::Ref<engine::SceneObject> m_objGroupLoading;
  engine::Ref<engine::TweenAlpha> StartTween;
  bool m_bEventClosed = false;
};

}  // namespace client
