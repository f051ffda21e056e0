/*
 * Declares the window for friends and followers along with the state its methods share. Category
 * and page choose what shows, m_listFriendData holds the whole category, and m_listItem holds rows
 * for one page of it. Whatever changes the list or the page has to call CreateList, or rows,
 * buttons and page label no longer agree.
 */
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "net/web/recv_friend_data.h"
#include "screens/common/gift_picker.h"
#include "screens/common/row_list.h"
#include "screens/common/server_talk.h"
#include "ui/windows/window_base.h"

namespace engine {
class InputField;
class Label;
class Toggle;
}  // namespace engine

namespace client {

class MMOFriendListItem;

// Friends and followers, page by page.
class Panel_MMOFriend : public WindowBase {
 public:
  void OpenWindow(const WindowArguments& kArguments) override;  // funcClose
  void OnCloseWindow() override;
  void OnButtonClose() override;

  void OnButtonCategory();  // of the toggle that was touched
  // bForce loads even if the category stays the same.
  void SetCategory(eFriendListType eType, bool bForce);
  // Neither this nor the next checks a range: CreateList clamps the page and hides the button that
  // would lead past an end.
  void OnButtonPrevious() { ShowPage(m_iCurrPage - 1); }
  void OnButtonNext() { ShowPage(m_iCurrPage + 1); }
  void OnButtonFriendAdd();

  static void describe(engine::Description& d);

 private:
  void LoadFriendData();
  void OnLoadFriendData();
  void ShowPage(std::int32_t iPage);
  void CreateList();
  void SetRow(MMOFriendListItem& kItem, const FriendObjectPtr& kFriend, std::size_t uPlace);
  void AddFriend(const std::string& strNickname);
  void OnFriendAddSuccess(const std::string& strNickname);
  void OnPushSuccess();
  void AskDelete(const FriendObjectPtr& kFriend);
  void DeleteFriend(const FriendObjectPtr& kFriend);
  void OnDeleteSuccess(const FriendObjectPtr& kFriend);
  void Give(const FriendObject& kFriend);
  void SetGiftTarget(std::int64_t lUserIDX);  // 0: nobody

  engine::Ref<engine::SceneObject> m_objListItemResource, m_grid, m_objEmpty;
  engine::Ref<engine::SceneObject> m_objGiftInvenPos, m_objButtonPrevious, m_objButtonNext;
  std::vector<engine::Ref<engine::Toggle>> m_listCategory;  // by eFriendListType
  engine::Ref<engine::InputField> m_kInput;
  engine::Ref<engine::Label> m_labelPage;
  std::vector<engine::Color> m_colorItemBG;  // used in turn
  // The scene may set another number; below 1 counts as 1.
  std::int32_t m_iItemCountInPage = 15;
  RowList<MMOFriendListItem> m_listItem;
  std::vector<FriendObjectPtr> m_listFriendData;  // without the player
  eFriendListType m_eCategory = eFriendListType::Friend;
  // Counts from 1, and is kept when the window is opened again.
  std::int32_t m_iCurrPage = 1;
  // Outlives a change of page, so that SetRow can mark the row again.
  std::int64_t m_lGiftTarget = 0;
  GiftPicker m_kGift;
  CommonCallBack m_funcOnClose;
  ServerTalk m_kServer;
};

}  // namespace client
