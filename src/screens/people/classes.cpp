/*
 * Hands the engine the component classes of the ranking, profile, friend and feed screens in one
 * call. A class added to these screens needs its header here and its name in the list to be
 * registered with them.
 */
#include "screens/people/classes.h"

#include "engine/scene/class_info.h"
#include "screens/people/feed_detail.h"
#include "screens/people/feed_input.h"
#include "screens/people/feed_items.h"
#include "screens/people/feed_lists.h"
#include "screens/people/mmo_friend_list_item.h"
#include "screens/people/panel_mmo_feed.h"
#include "screens/people/panel_mmo_friend.h"
#include "screens/people/panel_profile.h"
#include "screens/people/ranking_item.h"

namespace client {

void RegisterScreensPeopleClasses() {
  engine::registerClasses<RankingItem, Panel_Profile, Panel_MMOFriend, MMOFriendListItem, Panel_MMOFeed, FeedItem,
                          FeedCommentItem, MMOFeedContents_FeedList, MMOFeedContents_MyFeed, MMOFeedContents_Input,
                          MMOFeedContents_Detail>();
}

}  // namespace client
