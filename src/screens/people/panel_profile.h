#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "screens/common/gift_picker.h"
#include "screens/common/row_list.h"
#include "screens/common/server_talk.h"
#include "screens/common/window_locks.h"
#include "ui/windows/window_base.h"

namespace engine {
class Grid;
class InputField;
class Label;
}  // namespace engine

namespace client {

class AvatarPreview;
class EmojiLabel;
class RankingItem;

// A player's avatar with its pet, message and rankings, and what one can do together.
class Panel_Profile : public WindowBase {
 public:
  void OpenWindow(const WindowArguments& kArguments) override;  // lID: user, strText: plain nickname, funcClose
  void OnCloseWindow() override;
  void OnButtonClose() override;

  void OnButtonInvite();
  void OnButtonGift();
  void OnButtonEdit();
  void OnButtonFeed();
  void OnButtonWaterTank();
  void OnButtonScreenShot();
  void OnInputChange();

  static void describe(engine::Description& d);

 private:
  void RequestRank();
  void RequestCharacterInfo();
  void OnRecvCharacterInfoSuccess();
  void RequestFriends();
  void RefreshButtons();
  void RefreshRanking();
  void ShowMessage();  // in place of the field in which it is written
  void OnFriendAddSuccess(std::int64_t lUserIDX, const std::string& strNickname);
  void ReturnFromFeed();

  engine::Ref<engine::SceneObject> window, m_objRankingItemResource, rankingGrid, panelGiftInvenPos;
  engine::Ref<engine::SceneObject> inviteButton, giftButton, editButton, screenShotButton;
  engine::Ref<engine::Grid> buttonGrid;
  engine::Ref<engine::Label> nameLabel;
  engine::Ref<engine::InputField> messageInput;
  engine::Ref<EmojiLabel> m_kEmojiInput, m_kEmojiMessage;
  engine::Ref<AvatarPreview> m_kPreview;
  RowList<RankingItem> m_listRankingItem;
  GiftPicker m_kGift;
  std::int64_t m_lUserIdx = 0;
  std::string m_strUserNickReal;
  std::vector<std::int32_t> m_listRemainRecvRank;  // games whose own rank is still to be asked for
  bool m_bBehindFeed = false;                      // hidden until the posts that it has opened are closed
  CommonCallBack m_funcOnClose;
  StickBlock m_kStickBlock;
  PageCover m_kPageCover;
  ServerTalk m_kServer;
  ServerTalk m_kFriendship;  // goes on when another profile opens
};

}  // namespace client
