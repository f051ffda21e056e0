/*
 * Declares the rows for a post and for a comment, built on one base that draws author, date and
 * text and holds the connection to the server. A row shows nothing of its own until a record is
 * bound to it, and its buttons work on that record.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "net/web/recv_feed_data.h"
#include "screens/common/server_talk.h"
#include "screens/people/user_portrait.h"

namespace engine {
class Anchor;
class Description;
class Label;
class SpriteWidget;
class TextureWidget;
class Toggle;
}  // namespace engine

namespace client {

class EmojiLabel;

// What posts and comments have in common: who wrote what, and when. As high as its text.
class FeedEntryItem : public engine::Component {
 public:
  static void describe(engine::Description& d);

 protected:
  void ShowEntry(const FeedEntry& kEntry, const std::string& strMessage);
  // Kept apart from ShowEntry, so that a post redrawn by UpdateUIFeedItem does not ask for the
  // portrait again.
  void ShowAuthor(std::int64_t lUserIDX) { m_kPortrait.Show(m_texturePortrait, lUserIDX); }
  static void OpenProfile(const FeedEntry& kEntry);
  static bool IsMine(const FeedEntry& kEntry);

  // Carries one request of the row at a time: the buttons test IsWaiting before they ask, and
  // binding another record hangs up.
  ServerTalk m_kServer;

 private:
  engine::Ref<engine::TextureWidget> m_texturePortrait;
  engine::Ref<engine::Label> m_labelName, m_labelRegDate;
  engine::Ref<EmojiLabel> m_kMessage;
  std::vector<engine::Ref<engine::Anchor>> m_kUpdateAnchorTarget;  // what stands around the message, from top to bottom
  UserPortrait m_kPortrait;
};

// A post, with what can be done with it.
class FeedItem : public FeedEntryItem {
 public:
  // The record must not be null, as it is read at once.
  void SetFeedItem(const FeedObjectPtr& kData);
  // For a record that has changed in place; a row without one is left alone.
  void UpdateUIFeedItem();
  // Binding a post does not touch this button, so whoever shows the row decides about it.
  void SetActiveButtonInvite(bool bActive);
  static std::string GetCountString(std::int32_t iCount);
  const FeedObjectPtr& GetData() const { return m_kData; }

  void OnButtonLike();
  void OnButtonReport();
  void OnButtonDelete();
  void OnButtonDetail();
  void OnButtonProfile();

  static void describe(engine::Description& d);

 private:
  void ShowCounts();
  // Called after the player has said yes; the tests are made before, in OnButtonReport.
  void Report();
  // Follows a like or report the server has accepted.
  void OnChanged();

  engine::Ref<engine::Label> m_labelLikeCount, m_labelCommentsCount, m_labelReportCount;
  engine::Ref<engine::Toggle> m_toggleLike;
  engine::Ref<engine::SceneObject> m_objButtonInvite, m_objGroupButtons;
  engine::Ref<engine::SpriteWidget> m_spriteRankIcon;
  // Null until the first SetFeedItem.
  FeedObjectPtr m_kData;
};

// A comment below it.
class FeedCommentItem : public FeedEntryItem {
 public:
  using OnFeedCommentDeleteSuccess = std::function<void(std::int64_t lCommentIDX)>;

  void SetFeedCommentItem(const FeedCommentsObjectPtr& kData, OnFeedCommentDeleteSuccess funcOnDeleteSuccess);
  void OnButtonDelete();
  void OnButtonProfile();

  static void describe(engine::Description& d);

 private:
  engine::Ref<engine::SceneObject> m_objButtonDelete;
  FeedCommentsObjectPtr m_kData;
  // Gets the number of the comment once the server has deleted it.
  OnFeedCommentDeleteSuccess m_funcOnDeleteSuccess;
};

}  // namespace client
