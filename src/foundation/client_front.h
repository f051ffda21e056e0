#pragma once

#include <cstdint>
#include <string>

#include "engine/core/current.h"
#include "foundation/callbacks.h"
#include "foundation/ui_sound.h"

namespace client {

enum class eShopCategory : std::int32_t;
enum class eMoneyDisplay { Coin, Jewel, Mail, All };

// What libraries ask of the client that is built on them. src/app answers; tests put their own in front. This one
// shows nothing, refuses dialogs and has no village, lobby or game.
class ClientFront : public engine::Current<ClientFront> {
 public:
  virtual ~ClientFront() = default;

  // Dialogs and signs
  virtual void ShowLoadingIcon(bool /*bShow*/) {}  // in pairs
  // False when another dialog is open.
  virtual bool OpenDialogPopup(const std::string& /*strMessage*/, const std::string& /*strSubMessage*/,
                               const CommonCallBack& /*funcOk*/) {
    return false;
  }
  // The same with the look of a reward.
  virtual bool OpenRewardPopup(const std::string& /*strMessage*/, const CommonCallBack& /*funcOk*/) { return false; }
  // The player can't go on without these two, so they wait until no other dialog is open.
  virtual void OpenDialogPopup_SessionError() {}
  virtual void OpenDialogPopup_Internet(const CommonCallBack& /*funcRetry*/) {}
  virtual void PlayUISound(eUISound /*eSound*/) {}
  virtual std::string GetVoiceBundle() { return "korean_voice"; }  // of the player's language

  // Scenes and the account
  virtual void ChangeScene(const std::string& strScene);
  virtual void GotoFirstScene() {}
  virtual void GotoLobbyScene() {}
  virtual bool IsLobby();
  virtual void LogOut() {}                            // signs out and returns to the first scene
  virtual void OpenUpdatePage() {}                    // where a newer client is to be had
  virtual bool IsGameServiceUser() { return false; }  // signed in there
  virtual void SetPushOn(bool /*bOn*/) {}
  virtual std::string GetPolicyURL() { return {}; }
  virtual std::int32_t GetWorkbookActive() { return 1; }  // -1: off, 0: with a waiting time between solvings

  // What is on the screen at the moment
  virtual void RefreshMoney(eMoneyDisplay /*eDisplay*/) {}
  virtual void ReloadShownBag() {}  // and the shown pets
  // The player's avatar follows what is known of him: shape, clothes, held things, name and pet. All who are there see
  // it. The item that has changed its shape or colours is named; 0: none has.
  virtual void RefreshOwnAvatar(std::int32_t /*iUsedItemID*/) {}
  // A purchase that was cut off earlier has been credited; nobody waits for it any more.
  virtual void TellPurchase(eShopCategory /*eGoodsType*/, std::int64_t /*lAmount*/) {}
  virtual void RequestPortrait() {}  // the look is new: the next chance makes a portrait of it
  // Makes a new portrait of the player where one is wanted and the scene can; else false.
  virtual bool CapturePortrait(bool /*bHasPortrait*/, const CommonCallBack& /*funcFinish*/) { return false; }

  // The lobby
  virtual void SetShopTab(eShopCategory /*eTab*/) {}                 // with which the shop opens
  virtual bool SwitchShop(eShopCategory /*eTab*/) { return false; }  // to that tab; false where it isn't open
  virtual void OpenCafeTab(int /*iTab*/) {}
  // The mode select shows who is in the room, with an empty text who has left; false where it isn't there.
  virtual bool SetIPString(int /*iSlot*/, const std::string& /*strText*/) { return false; }
  virtual void ReturnToGameList() {}                          // the connection to a friend is gone
  virtual void JoinPlayer(const std::string& /*strName*/) {}  // into that player's room, where one can be entered

  // The village
  virtual void SetZoom(float /*fZoom*/) {}  // of its camera
  virtual void RestoreZoom() {}
  virtual void SetStickEnable(bool /*bEnable*/) {}
  virtual bool CancelFishing() { return false; }  // false where nobody fishes
  virtual bool CloseOpenList() { return false; }  // of the village's screen: a picker or the high chat
  // False where the village has no top bar.
  virtual bool OpenVillageShop(eShopCategory /*eCategory*/, const CommonCallBack& /*funcClose*/) { return false; }

  // The running game
  virtual bool IsMiniGame() { return false; }  // neither the lobby nor the village, to which the player's room belongs
  virtual void EndGame() {}                    // reports its score, then shows the result
  virtual bool IsSingleGame() { return false; }  // its clock may be halted
  virtual void SetEnablePad(bool /*bEnable*/) {}
  virtual void SetUseAnalogStick(bool /*bUse*/) {}  // in place of arrows
  // The shooting game plays effects of its bundles itself; false where it can't.
  virtual bool AddShootingEmitter(const std::string& /*strEffect*/) { return false; }
};

}  // namespace client
