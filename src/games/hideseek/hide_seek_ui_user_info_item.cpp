/*
 * Draws one player's entry, used both during the match and in the result. SetUser fills it and
 * resets the role, after which the state methods swap the portrait for a sign and colour the name.
 * SetUIResult works out from the match result and the player's data whether he won, and returns
 * that to the caller. The id links the entry to the list's lookups and to the camera target.
 */
#include "games/hideseek/hide_seek_ui_user_info_item.h"

#include <string>

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "foundation/client_front.h"
#include "games/voxel/actors/voxel_world_actor_manager.h"
#include "ui/show_object.h"
#include "ui/widgets/tween_count.h"

namespace client {
namespace {

constexpr const char* kHider = "hideseek_state_default";
constexpr const char* kCaught = "hideseek_state_lose";
constexpr const char* kGone = "hideseek_state_out";
constexpr const char* kSeeker = "hideseek_state_seeker";
constexpr const char* kSeekerLost = "hideseek_state_seeker_lose";
constexpr engine::Color kSeekerName{1, 0.7f, 0.7f, 1}, kGoneName{0.5f, 0.5f, 0.5f, 1}, kPlainName;

}  // namespace

void HideSeekUIUserInfoItem::describe(engine::Description& d) {
  using C = HideSeekUIUserInfoItem;
  d.child("Label_Name", &C::m_labelName).child("Sprite_State", &C::m_spriteState);
  d.optionalChild("Texture_Portrait", &C::m_texturePortait).optionalChild("Label_Reward", &C::m_kCount);
  d.optionalChild("Group_View", &C::m_objGroupView).optionalChild("Group_View/Toggle", &C::m_toggleView);
  d.operation("OnButtonView", &C::OnButtonView);
}

void HideSeekUIUserInfoItem::SetUser(std::int64_t lIdx, std::string_view strName) {
  m_lIdx = lIdx;
  object().setActive(true);
  if (m_labelName) m_labelName->setText(strName);
  // Takes off the seeker's sign and name prefix a former user may have left. It must come before
  // the portrait is shown, since it hides the portrait.
  SetUISeeker(false);
  if (!m_texturePortait || lIdx <= 0) return;  // who plays alone may have no account
  ShowPortrait(true);
  m_kPortrait.Show(m_texturePortait, lIdx);
}

void HideSeekUIUserInfoItem::ReleaseUserInfo() {
  // The id goes first, so that the view toggle below is no longer compared with the former player.
  // m_bSeeker stays until the next SetUser.
  m_lIdx = -1;
  SetActiveViewButton(false);
  object().setActive(false);
}

void HideSeekUIUserInfoItem::TakeMark(const engine::Ref<engine::SceneObject>& kMark) const {
  if (!kMark) return;
  kMark->setParent(&object(), engine::Keep::Local);
  // The mark keeps its local pose when it changes parent, so its offset from the former slot has
  // to be cleared.
  kMark->setLocalPosition(engine::Vec3(0));
  kMark->setActive(true);
}

void HideSeekUIUserInfoItem::ShowPortrait(bool bShow) {
  if (m_texturePortait) m_texturePortait->object().setActive(bShow);
  // Portrait and sign take turns: showing one hides the other.
  if (m_spriteState) m_spriteState->object().setActive(!bShow);
}

void HideSeekUIUserInfoItem::ShowState(std::string_view strSprite) {
  ShowPortrait(false);
  if (m_spriteState) m_spriteState->setSprite(strSprite);
}

// --- in the match ---

// The list is sorted by its objects' names: a 0 in front brings the seeker to the top.
void HideSeekUIUserInfoItem::SetUISeeker(bool bSeeker) {
  // The prefix changes just when the role does: "Item3" becomes "0Item3" and later "Item3" again.
  // Without this test a second call with true would give "00Item3", and one with false would cut
  // off a real letter.
  if (m_bSeeker != bSeeker) {
    const std::string& name = object().name();
    object().setName(bSeeker ? "0" + name : name.substr(1));
  }
  m_bSeeker = bSeeker;
  ShowState(bSeeker ? kSeeker : kHider);
  if (m_labelName) m_labelName->setColor(bSeeker ? kSeekerName : kPlainName);
}

void HideSeekUIUserInfoItem::SetUIOut() {
  // The sign follows the role, so m_bSeeker must be set before.
  ShowState(m_bSeeker ? kSeekerLost : kCaught);
  if (m_labelName) m_labelName->setColor(kPlainName);
}

void HideSeekUIUserInfoItem::SetUIOffline() {
  // The sign beneath stays what it was, such as caught; just the grey name tells that he is gone.
  ShowPortrait(false);
  if (m_labelName) m_labelName->setColor(kGoneName);
}

void HideSeekUIUserInfoItem::SetActiveViewButton(bool bActive) {
  ShowObject(m_objGroupView, bActive);
  const VoxelWorldActorManager* actors = VoxelWorldActorManager::Instance();
  const VoxelWorldActorBase* watched = actors ? actors->GetCurrCameraTargetActor() : nullptr;
  // The toggle is brought in line with the camera whenever the button is shown or hidden. With no
  // watched actor it is off.
  SetViewed(watched && watched->GetIdx() == m_lIdx);
}

void HideSeekUIUserInfoItem::SetViewed(bool bViewed) {
  // Silent, so that a change made by code isn't taken for a press.
  if (m_toggleView) m_toggleView->setValue(bViewed, engine::Notice::Silent);
}

void HideSeekUIUserInfoItem::OnButtonView() {
  ClientFront::current().PlayUISound(eUISound::Back);
  if (VoxelWorldActorManager* actors = VoxelWorldActorManager::Instance()) actors->AttachCamera(m_lIdx);
}

// --- in the result ---

HideSeekUIUserInfoItem::eOutcome HideSeekUIUserInfoItem::SetUIResult(eHideSeekResult eResult,
                                                                     const HideSeekResultData& kData) {
  // Comes first because it resets sign and colour, which the lines below then set. It also clears
  // m_bSeeker, so the role is read from kData from here on.
  SetUser(kData.m_lIdx, kData.m_strName);
  if (m_labelName) m_labelName->setColor(kData.m_bConnected ? kPlainName : kGoneName);
  if (m_kCount) {
    m_kCount->Init();
    // Sets just the final number; PlayRewardCount starts the counting later.
    m_kCount->to = static_cast<double>(kData.m_lRewardCount);
  }
  const bool seekerWins = eResult == eHideSeekResult::AllCaught;
  // Relies on the order of the enum: Draw and whatever comes before it count as a draw.
  if (eResult <= eHideSeekResult::Draw) {
    ShowState(kData.m_bSeeker ? kSeeker : kData.m_bConnected ? kHider : kGone);
    return eOutcome::Draw;
  }
  if (kData.m_bSeeker) {
    // The seeker wins only by catching everybody, and his connection isn't looked at.
    ShowState(seekerWins ? kSeeker : kSeekerLost);
    return seekerWins ? eOutcome::Win : eOutcome::Lose;
  }
  // A hider who has left loses, even if he was never caught and his side won.
  if (!kData.m_bConnected) {
    ShowState(kGone);
    return eOutcome::Lose;
  }
  // Winning takes both: the seeker failed and this hider was never caught. One caught early loses
  // although others got through.
  const bool wins = !seekerWins && kData.m_bAlive;
  ShowState(wins ? kHider : kCaught);
  return wins ? eOutcome::Win : eOutcome::Lose;
}

void HideSeekUIUserInfoItem::PlayRewardCount() {
  if (m_kCount) m_kCount->restart();
}

void HideSeekUIUserInfoItem::AttachFX(const engine::SceneObject& kResource) {
  // An entry holds one effect at most; the old one goes before the new one comes.
  if (m_kFX) m_kFX->destroy();
  m_kFX = world().clone(kResource, &object());
  // The clone is set to the entry's own origin at normal size, whatever pose the resource had.
  m_kFX->setLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
  m_kFX->setActive(true);
}

}  // namespace client
