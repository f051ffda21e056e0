/*
 * Declares the tent that the actor manager's code can drive through MMOTentBase, with its data,
 * its plate and the popup for the password.
 */
#pragma once

#include <cstdint>
#include <string>

#include "village/actors/mmo_actor_manager.h"

namespace engine {
class ClipPlayer;
}

namespace client {

class InputPopup;
class MMOUserName;

// A tent that somebody has pitched. A tap on it asks to be let in.
class MMOTent : public MMOTentBase {
 public:
  static void describe(engine::Description& d);

  void SetData(std::int64_t lSeq, const std::string& strTitle, std::int32_t iNow, std::int32_t iMax) override;
  void SetNowUserCount(std::int32_t iCount) override;
  void PlayAni() override;
  void ClickTent();

  void onCreate() override;
  void onLate() override;

 private:
  void ShowTitle();
  engine::SceneObject& GetUnitUI();
  void AskPassword();
  void SendTentClick(const std::string& strPW);

  std::int64_t m_lSeq = 0;  // its owner's number
  std::string m_strTitle;
  std::int32_t m_iNowUserCount = 0;
  // With a count of 0 beside it, a tent without data isn't taken for full.
  std::int32_t m_iMaxUserCount = 8;
  engine::Ref<engine::ClipPlayer> m_kAnimation;
  engine::Ref<engine::SceneObject> m_kNameCardBone;
  engine::Ref<engine::SceneObject> m_transGroupUnitUI;
  // Set when the plate needs placing; onLate clears it.
  bool m_bNeedUpdateUnitUIPosition = false;
  engine::Ref<MMOUserName> m_kName;
  // Set while the password is being asked for; the popup's closing callback resets it.
  engine::Ref<InputPopup> m_kTentInput;
};

}  // namespace client
