#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/web/recv_feed_data.h"
#include "screens/common/server_talk.h"
#include "screens/common/window_locks.h"
#include "screens/people/user_portrait.h"
#include "ui/windows/window_base.h"

namespace engine {
class TextureWidget;
class Toggle;
}  // namespace engine

namespace client {

class AvatarPreview;
class MMOFeedContents_Detail;
class MMOFeedContents_FeedList;
class MMOFeedContents_Input;
class MMOFeedContents_MyFeed;
struct MMOUserCustomData;

// What players write to each other. Its four pages lead back to it through the instance.
class Panel_MMOFeed : public WindowBase {
 public:
  enum class eMMOFeedContents : std::int32_t { FeedList, FeedBest, FeedFriend, MyFeed, FeedHoner, FeedUser };
  inline static engine::Ref<Panel_MMOFeed> instance;  // while it shows

  void OpenWindow(const WindowArguments& kArguments) override;  // lID: whose posts alone, below 1 all; funcClose
  void OnCloseWindow() override;
  void OnButtonClose() override;

  void OnButtonCategory();  // of the toggle that was touched
  void OnButtonCategoryFunc(eMMOFeedContents eTarget);
  void OpenDetail(const FeedObjectPtr& kFeed, CommonCallBack funcOnClose = {});
  void OpenFeedInput(const std::string& strText, CommonCallBackBool funcOnClose);  // true: something was published
  void RefreshAllFeed();
  void UpdateFeed(std::int64_t lFeedIDX);  // where it shows
  void DeleteFeed(std::int64_t lFeedIDX);
  void ShowPreview(const MMOUserCustomData& kRecord, std::int32_t iPetID);
  void ShowHost();  // whose posts are listed, else the player

  static void describe(engine::Description& d);
  void onEnable() override;
  void onDisable() override;

 private:
  void LoadFriends();
  void LoadFriendComplete();
  bool ClosePage();  // the editor or the detail; false where neither is open
  void OnDeleteSuccess(std::int64_t lFeedIDX);

  engine::Ref<AvatarPreview> m_kPreview;
  engine::Ref<MMOFeedContents_FeedList> m_kFeedList;
  engine::Ref<MMOFeedContents_MyFeed> m_kMyFeed;
  engine::Ref<MMOFeedContents_Input> m_kFeedInput;
  engine::Ref<MMOFeedContents_Detail> m_kFeedDetail;
  engine::Ref<engine::SceneObject> m_objGroupCategory, m_objHeader;
  std::vector<engine::Ref<engine::Toggle>> m_listCategory;  // by eMMOFeedContents
  engine::Ref<engine::TextureWidget> m_textureMyFeed;
  UserPortrait m_kPortrait;
  eMMOFeedContents m_eCurrFeedContents = eMMOFeedContents::FeedList;
  eMMOFeedContents m_eLastContents = eMMOFeedContents::FeedList;  // other than one user's
  std::int64_t m_lFeedUserIDX = 0;
  CommonCallBack m_funcOnClose;
  StickBlock m_kStickBlock;
  PageCover m_kPageCover;
  ServerTalk m_kServer;
};

}  // namespace client
