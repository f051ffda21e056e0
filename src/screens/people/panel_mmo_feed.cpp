/*
 * Runs the window for posts and, through instance, links the rows and pages that have to reach
 * each other. OpenWindow loads the friends, then the medals, and only then opens a category, so
 * the rows can be drawn with both. The pages for writing and for one post open without switching
 * off the list behind them, and ClosePage leads back out of them. One m_kServer carries both the
 * loading at the start and the deleting of posts.
 */
#include "screens/people/panel_mmo_feed.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/common/avatar_preview.h"
#include "screens/common/tell.h"
#include "screens/people/feed_detail.h"
#include "screens/people/feed_input.h"
#include "screens/people/feed_lists.h"
#include "screens/people/friendship.h"
#include "screens/people/tabs.h"
#include "services/advertisements.h"
#include "ui/show_object.h"

namespace client {
namespace {

constexpr TabColors kTabColors{"#AD86FF", "#605471"};

eFeedType TypeOf(Panel_MMOFeed::eMMOFeedContents eContents) {
  switch (eContents) {
    case Panel_MMOFeed::eMMOFeedContents::FeedBest:
      return eFeedType::Like;
    case Panel_MMOFeed::eMMOFeedContents::FeedFriend:
      return eFeedType::Friend;
    case Panel_MMOFeed::eMMOFeedContents::FeedHoner:
      return eFeedType::Honer;
    // The own posts and those of one user do not come here, as OnButtonCategoryFunc handles them
    // before; what else is not named counts as New.
    default:
      return eFeedType::New;
  }
}

template <class Page>
bool IsOpen(const engine::Ref<Page>& kPage) {
  // A page that is not there counts as closed.
  return kPage && kPage->object().activeSelf();
}

}  // namespace

void Panel_MMOFeed::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = Panel_MMOFeed;
  d.field("m_kPreview", &C::m_kPreview).field("m_listCategory", &C::m_listCategory);
  d.child("Window/Group_Category", &C::m_objGroupCategory).child("Window/Header", &C::m_objHeader);
  d.child("Window/Group_Category/Button_MyFeed/Icon/Portrait", &C::m_textureMyFeed);
  d.child("Window/Group_Contents/Group_FeedList", &C::m_kFeedList);
  d.child("Window/Group_Contents/Group_MyFeed", &C::m_kMyFeed);
  d.child("Window/Group_Contents/Group_FeedInput", &C::m_kFeedInput);
  d.child("Window/Group_Contents/Group_Detail", &C::m_kFeedDetail);
  d.operation("OnButtonCategory", &C::OnButtonCategory);
}

void Panel_MMOFeed::onEnable() {
  // The first panel enabled stays the instance. A second one does not take over, and does not
  // clear it when disabled.
  if (!instance) instance = this;
}

void Panel_MMOFeed::onDisable() {
  if (instance == this) instance.reset();
}

void Panel_MMOFeed::OpenWindow(const WindowArguments& kArguments) {
  // The window may be opened again while it is open: requests of the former opening are dropped,
  // and its callback is called as the new one takes its place.
  m_kServer.HangUp();
  Call(std::exchange(m_funcOnClose, kArguments.funcClose));
  m_lFeedUserIDX = kArguments.lID;
  // A number above 0 means the posts of one user, with the header in place of the categories.
  const bool bUser = m_lFeedUserIDX > 0;
  ShowObject(m_objGroupCategory, !bUser);
  ShowObject(m_objHeader, bUser);
  if (bUser) {
    m_eCurrFeedContents = eMMOFeedContents::FeedUser;
  } else if (m_eCurrFeedContents == eMMOFeedContents::FeedUser) {
    // After the posts of one user the window returns to the category chosen last; m_eLastContents
    // never takes FeedUser.
    m_eCurrFeedContents = m_eLastContents;
  }
  m_kPortrait.Show(m_textureMyFeed, RecvGlobalData::Instance().m_lIdx);
  // The cover and the block of the stick hold until OnCloseWindow takes them back.
  m_kPageCover.Set(true);
  m_kStickBlock.Set(true);
  Advertisements::current().JustShow_Banner();
  ShowHost();
  LoadFriends();
}

void Panel_MMOFeed::OnCloseWindow() {
  m_kServer.HangUp();
  m_kPageCover.Set(false);
  m_kStickBlock.Set(false);
  Advertisements::current().Hide_Banner();
  Call(std::exchange(m_funcOnClose, {}));
}

void Panel_MMOFeed::OnButtonClose() {
  // Closing leads out of an open page first; the window itself closes only when there is none.
  if (!ClosePage()) CloseWindow();
}

bool Panel_MMOFeed::ClosePage() {
  if (IsOpen(m_kFeedInput)) {
    m_kFeedInput->OnButtonClose();
  } else if (IsOpen(m_kFeedDetail)) {
    m_kFeedDetail->OnButtonClose();
  } else {
    return false;
  }
  return true;
}

// --- what the posts need to know ---

// Whether an author is a friend.
void Panel_MMOFeed::LoadFriends() {
  // Skipped while the known list is still good, and the next step follows at once.
  if (!RecvGlobalData::Instance().GetNeedFriendRefresh(kVillage)) return LoadFriendComplete();
  const auto goOn = [this] { LoadFriendComplete(); };
  m_kServer.Ask(
      [goOn](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_FriendList(kVillage, eFriendListType::Friend, answer(goOn), answer.Failure(), true);
      },
      [goOn](int) { goOn(); });
}

// And which ones have a medal.
void Panel_MMOFeed::LoadFriendComplete() {
  // The category is read when this runs and not now, so one chosen while the answer was awaited is
  // kept.
  const auto goOn = [this] { OnButtonCategoryFunc(m_eCurrFeedContents); };
  // The medals come from the first page of the most liked posts. FeedBest loads that page anyway,
  // so asking here would load it twice.
  if (RecvFeedData::HasRank() || m_eCurrFeedContents == eMMOFeedContents::FeedBest) return goOn();
  m_kServer.Ask(
      [goOn](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_FeedList(eFeedType::Like, 0, answer(goOn), answer.Failure());
      },
      [goOn](int) { goOn(); });
}

// --- pages ---

void Panel_MMOFeed::OnButtonCategory() {
  // The place of a tab in m_listCategory is taken as the value of the enum, so both must have the
  // same order; ChooseTab below counts on it too.
  OnButtonCategoryFunc(static_cast<eMMOFeedContents>(FindTouchedTab(m_listCategory)));
}

void Panel_MMOFeed::OnButtonCategoryFunc(eMMOFeedContents eTarget) {
  m_eCurrFeedContents = eTarget;
  if (eTarget != eMMOFeedContents::FeedUser) m_eLastContents = eTarget;
  ChooseTab(m_listCategory, static_cast<std::size_t>(eTarget), kTabColors);
  // Closing the page for writing runs its callback, which can load the own posts. The lists are
  // switched after that, so the chosen one has the last word.
  ClosePage();
  if (!m_kFeedList || !m_kMyFeed) return;
  const bool bMine = eTarget == eMMOFeedContents::MyFeed;
  (bMine ? m_kFeedList->object() : m_kMyFeed->object()).setActive(false);
  if (bMine) {
    m_kMyFeed->OpenMyFeed(true);
  } else if (eTarget == eMMOFeedContents::FeedUser) {
    m_kFeedList->OpenFeedList(m_lFeedUserIDX);
  } else {
    m_kFeedList->OpenFeedList(TypeOf(eTarget), true);
  }
}

void Panel_MMOFeed::OpenDetail(const FeedObjectPtr& kFeed, CommonCallBack funcOnClose) {
  if (!m_kFeedDetail) return;
  if (IsOpen(m_kFeedInput)) m_kFeedInput->OnButtonClose();
  // Has to follow the closing above, because the page for writing shows the banner again when it
  // closes.
  Advertisements::current().Hide_Banner();
  m_kFeedDetail->OpenFeedDetail(kFeed, std::move(funcOnClose));
}

void Panel_MMOFeed::OpenFeedInput(const std::string& strText, CommonCallBackBool funcOnClose) {
  if (!m_kFeedInput) return;
  // Only one of the two pages is open at a time, as in OpenDetail.
  if (IsOpen(m_kFeedDetail)) m_kFeedDetail->OnButtonClose();
  Advertisements::current().Hide_Banner();
  m_kFeedInput->OpenFeedInput(strText, std::move(funcOnClose));
}

// --- posts ---

void Panel_MMOFeed::RefreshAllFeed() {
  // Only the page numbers are set back; nothing is loaded until a list is opened.
  if (m_kFeedList) m_kFeedList->SetReload();
  if (m_kMyFeed) m_kMyFeed->SetReload();
}

void Panel_MMOFeed::UpdateFeed(std::int64_t lFeedIDX) {
  // A closed list needs nothing here, since its rows are drawn anew at the next opening.
  if (IsOpen(m_kFeedList)) m_kFeedList->UpdateFeedItem(lFeedIDX);
  if (IsOpen(m_kMyFeed)) m_kMyFeed->UpdateFeedItem(lFeedIDX);
}

void Panel_MMOFeed::DeleteFeed(std::int64_t lFeedIDX) {
  // The loading at the start uses the same connection, so a delete asked for meanwhile is ignored.
  if (m_kServer.IsWaiting()) return;
  m_kServer.Ask(
      [this, lFeedIDX](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_Feed_Delete(lFeedIDX, answer([this, lFeedIDX] { OnDeleteSuccess(lFeedIDX); }),
                                    answer.Failure());
      },
      [](int iResult) { TellError(iResult); });
}

// Runs when the server has agreed; until then the post stays in view. Closing the detail page
// comes last, when the lists no longer show the post.
void Panel_MMOFeed::OnDeleteSuccess(std::int64_t lFeedIDX) {
  if (IsOpen(m_kFeedList)) m_kFeedList->RemoveFeedItem(lFeedIDX);
  if (IsOpen(m_kMyFeed)) m_kMyFeed->RemoveFeedItem(lFeedIDX);
  if (IsOpen(m_kFeedDetail)) m_kFeedDetail->OnButtonClose();
}

// --- the avatar ---

void Panel_MMOFeed::ShowPreview(const MMOUserCustomData& kRecord, std::int32_t iPetID) {
  if (m_kPreview) m_kPreview->ShowPreview(kRecord, iPetID);
}

// One user's posts open from his profile.
void Panel_MMOFeed::ShowHost() {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  const RecvCharacterInfoData& profile = store.m_kRecvCharacterInfoData;
  // The stored profile may be that of someone else, so its number is compared. If it does not fit,
  // the player's own avatar shows.
  if (m_lFeedUserIDX > 0 && profile.m_lIdx == m_lFeedUserIDX) {
    ShowPreview(profile.m_kUserCustomData, profile.m_iPetID);
  } else {
    ShowPreview(store.GetUserCustomData(), store.GetEquipMMOPetID());
  }
}

}  // namespace client
