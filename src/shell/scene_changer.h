#pragma once

#include <string>

#include "engine/scene/component.h"

namespace client {

// The one way from scene to scene. As a component it stands in every scene and sees to it that bundles can be used.
class SceneChanger : public engine::Component {
 public:
  static void ChangeScene(const std::string& strScene);  // nothing where it runs already
  static void GotoFirstScene();                          // back to the start, without an account
  static void GotoLobbyScene() { ChangeScene("Lobby"); }

  // Where a user goes after the login. Without an account it is the lobby, and nothing is kept.
  static std::string GetStartScene();
  static void SetStartScene(const std::string& strScene);

  void onStart() override;

  inline static bool ms_bReturns = false;  // to the start: until that has opened, no other change counts

 private:
  static constexpr const char* kFirstScene = "Logo";
};

}  // namespace client
