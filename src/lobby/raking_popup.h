/*
 * Declares the popup that shows one ranking list for two tabs, and holds what has to last between
 * requests: the chosen tab, the two server talks and the lock against a second friend request.
 */
#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/component.h"
#include "net/web/recv_friend_data.h"
#include "screens/common/server_talk.h"

namespace engine {
class Description;
class InputField;
class Label;
class ScrollView;
class Toggle;
class Widget;
}  // namespace engine

namespace client {

class LongList;

// The game's scores beside the mode select: among friends, where new ones are added, and among all.
class RakingPopup : public engine::Component {
 public:
  void ChangeTab();
  void Refresh();
  void ClickAddFriend();

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  // kNone stands for a toggle with an unknown name and is never stored in m_iTab.
  enum eTab : std::int32_t { kNone = -1, kFriends, kTop };

  void ShowArea(const engine::Ref<engine::Widget>& kArea);
  void Fill(const RecvFriendData::List& list);
  void Failed();
  void AddFriend(const std::string& strName);
  void AddSuccess(const std::string& strName);
  void TellAdded();

  engine::Ref<engine::SceneObject> rankingItemTemplate, objFriendAdd;
  engine::Ref<LongList> itemRoot;
  engine::Ref<engine::ScrollView> itemScrollView;
  engine::Ref<engine::Widget> m_widgetRectFriendList, m_widgetRectRankingList;
  engine::Ref<engine::InputField> m_kFriendTarget;
  engine::Ref<engine::Toggle> m_kFriendsTab;
  engine::Ref<engine::Label> m_labelTab1On, m_labelTab1Off, m_labelTab2On, m_labelTab2Off, m_labelAdd;

  // Serves the lists only. Refresh hangs it up, so a friend request sent through it could be cut
  // off.
  ServerTalk m_kServer;
  ServerTalk m_kFriendServer;  // goes on when the list changes
  // A Refresh before any change of tab therefore asks for the friends.
  std::int32_t m_iTab = kFriends;
  bool m_bSendAddPacket = false;
};

}  // namespace client
