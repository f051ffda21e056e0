/*
 * Declares the view of a single post, reused for one post after another. OpenFeedDetail has to
 * come first and with a post, since the handlers for comments and friendship read m_kFeedData.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/scene_object.h"
#include "net/web/recv_feed_data.h"
#include "screens/common/server_talk.h"

namespace engine {
class Description;
class InputField;
class Table;
class TweenPlayer;
}  // namespace engine

namespace client {

class EmojiLabel;
class FeedItem;
class LongList;

// A post with its comments.
class MMOFeedContents_Detail : public engine::Component {
 public:
  // Shared by all views and changeable while running.
  inline static float ms_fReloadCommentsTime = 1;  // minutes after which they are loaded again

  void OpenFeedDetail(const FeedObjectPtr& kFeed, CommonCallBack funcOnClose);
  void OnButtonClose();
  void OnButtonConfirmComment();
  void OnInputChange();
  void OnButtonAddFriend();

  static void describe(engine::Description& d);
  // The answers' callbacks hold this view, so none should arrive once it is hidden.
  void onDisable() override { m_kServer.HangUp(); }

 private:
  void UpdateUIFeedDetail();
  // bForce asks even if the comments are recent; bShowLast scrolls to the end afterwards.
  void LoadComments(bool bForce, bool bShowLast = false);
  void UpdateUIComments(bool bShowLast = false);
  void ShowComments(std::vector<FeedCommentsObjectPtr> listComment);
  void RemoveCommentListItem(std::int64_t lCommentIDX);
  void OnCommentSuccess();
  void OnFriendAddSuccess();
  void OnCommentsChanged();  // the post tells their number, here and in the lists

  engine::Ref<engine::TweenPlayer> m_playPopup;
  engine::Ref<engine::InputField> m_kInput;
  engine::Ref<EmojiLabel> m_kEmoji;
  engine::Ref<FeedItem> m_kMainFeed;
  engine::Ref<engine::SceneObject> m_objCommentItemResource;
  engine::Ref<engine::Table> m_table;
  engine::Ref<LongList> m_tableComments;
  std::vector<FeedCommentsObjectPtr> m_listComment;  // that it shows
  // Shared with the caller, so a changed load time counts there too.
  FeedObjectPtr m_kFeedData;
  // Moved out on closing, so it is called once per opening.
  CommonCallBack m_funcOnClose;
  ServerTalk m_kServer;
};

}  // namespace client
