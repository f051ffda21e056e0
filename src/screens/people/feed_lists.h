/*
 * Declares the paged list of posts and its two uses: posts of a chosen kind or user, and the
 * player's own. The base turns pages, redraws and removes rows; the derived classes decide what is
 * loaded at opening.
 */
#pragma once

#include <cstdint>

#include "net/web/recv_feed_data.h"
#include "screens/common/row_list.h"
#include "screens/common/server_talk.h"

namespace engine {
class Description;
class Label;
class TweenPlayer;
}  // namespace engine

namespace client {

class FeedItem;

// Posts, page by page; what the lists of all and of the own posts have in common.
class FeedPages : public engine::Component {
 public:
  void UpdateFeedItem(std::int64_t lFeedIDX);
  void RemoveFeedItem(std::int64_t lFeedIDX);
  void SetReload() { m_iPage = 0; }  // the next time
  void OnButtonPrevious();
  void OnButtonNext();

  static void describe(engine::Description& d);
  // An answer that arrives after the list is closed must not draw on it.
  void onDisable() override { m_kServer.HangUp(); }

 protected:
  // With bReload the server is asked first, otherwise the page is drawn from the store.
  void LoadData(std::int32_t iPage, bool bReload);
  void ClearList();
  void UpdateUIFeed(std::int32_t iPage);
  void PlayOpening();

  // Chooses both the packet and the store.
  eFeedType m_eCurrFeedType = eFeedType::New;
  // Read only when the type is eFeedType::User.
  std::int64_t m_lTargetUserIDX = 0;  // whose posts the list of one user shows
  // Counts from 0, and is set when a page is drawn rather than when it is asked for.
  std::int32_t m_iPage = 0;

 private:
  // Null if the post is not among the rows.
  FeedItem* FindFeedItem(std::int64_t lFeedIDX) const;
  void OnFeedListFail(int iResult);

  engine::Ref<engine::TweenPlayer> m_playPopup;
  engine::Ref<engine::SceneObject> m_objFeedItemResource, m_table, m_objButtonPrevious, m_objButtonNext, m_objEmpty;
  engine::Ref<engine::Label> m_labelPage;
  RowList<FeedItem> m_listItem;
  ServerTalk m_kServer;
};

class MMOFeedContents_FeedList : public FeedPages {
 public:
  void OpenFeedList(std::int64_t lUserIDX);
  void OpenFeedList(eFeedType eType, bool bReload);

  static void describe(engine::Description& d) { FeedPages::describe(d); }
};

class MMOFeedContents_MyFeed : public FeedPages {
 public:
  // The type is fixed here, as OpenMyFeed does not set it.
  MMOFeedContents_MyFeed() { m_eCurrFeedType = eFeedType::Mine; }
  void OpenMyFeed(bool bReload);
  void OnButtonNewFeed();

  static void describe(engine::Description& d);
};

}  // namespace client
