#pragma once

#include <string>

#include "avatar/creation/creation_editor.h"

namespace client {

class FadeScene;
class InputPopup;

// A new player makes an avatar, names it and gets an account with it.
class CharacterCreation : public CreationEditor {
 public:
  void OnCreate() override;

  static void describe(engine::Description& d);
  void onStart() override;

 private:
  engine::Routine Load();
  void OnConfirmNickName(const std::string& strNickName);
  void CheckName(const std::string& strNickName);
  void OnNameChecked(const std::string& strNickName, bool bFree);
  void SignUp(const std::string& strNickName);
  void OnSignUpFailed();
  void FindAccount(const std::string& strNickName);
  void OnSignedUp();
  // An OK dialog; then the name can be typed again.
  void ShowMessage(std::int64_t lMessageID);

  engine::Ref<FadeScene> m_kFade;
  engine::Ref<InputPopup> m_kNickInputPopup;
  bool m_bMayStand = false;  // the account, since the last sign-up failed: its answer may be what was lost
};

}  // namespace client
