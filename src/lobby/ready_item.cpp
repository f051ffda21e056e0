/*
 * Draws the entries of the ready screen: items with a level or a count, and one that is earned
 * with a video. RefreshItem derives an item's ID and sprite name from the current game and the
 * table row, then shows either the count or the level. The video item takes its count from the
 * global store; a click goes through RewardVideo, and only a rewarded end leads to TakeReward,
 * which reports it to the server.
 */
#include "lobby/ready_item.h"

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "foundation/client_front.h"
#include "lobby/lobby.h"
#include "lobby/panel_ready.h"
#include "lobby/reward_video.h"
#include "lobby/string_ids.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_operations.h"
#include "services/advertisements.h"
#include "tables/data_manager.h"
#include "tables/tell_player.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"

namespace client {

void SetIcon(const engine::Ref<engine::SpriteWidget>& sprite, const std::string& strName) {
  if (!sprite) return;
  sprite->setSprite(strName);
  const engine::Vec2 picture = sprite->pictureSize();
  // The width stays and the height follows the picture's proportions: a width of 80 and a picture
  // of 40 by 30 give 80 * 30 / 40 = 60. A picture without width would mean a division by zero, so
  // the height is then left alone.
  if (picture.x > 0) sprite->setHeight(static_cast<int>(static_cast<float>(sprite->width()) * picture.y / picture.x));
}

void ReadyItem::describe(engine::Description& d) {
  using C = ReadyItem;
  d.child("LabelBG", &C::m_trLabelLevelRoot);
  d.child("LabelBG/Label_Level", &C::m_labelLevel).child("Label_Counter", &C::m_labelCounter);
  d.child("Icon", &C::m_spriteIcon).child("Toggle_Cursor", &C::m_toggleCursor);
}

void ReadyItem::onCreate() {
  // Kept because RefreshItem moves the icon and has to find the way back for an item with a level.
  if (m_spriteIcon) m_vIconInitPos = m_spriteIcon->object().localPosition();
}

void ReadyItem::RefreshItem(std::int32_t iValue, const GameReadyItem& kRow) {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  if (game == nullptr) return;
  // With a game ID of 300, the item at index 2 gets 303. If its row names no icon, the sprite is
  // 303 too, or 303-2 for the character at index 1 when IsIconDiff is set.
  m_iResID = game->m_iResID + ItemIndex + 1;
  m_strSprite = std::to_string(kRow.iIconID != 0 ? kRow.iIconID : m_iResID);
  if (kRow.IsIconDiff) m_strSprite += "-" + std::to_string(Lobby::ms_iSelectCharacter + 1);
  SetIcon(m_spriteIcon, m_strSprite);
  // A number in the corner leaves the middle free.
  if (m_spriteIcon) m_spriteIcon->object().setLocalPosition(kRow.IsConsume ? engine::Vec3(0) : m_vIconInitPos);
  ShowObject(m_trLabelLevelRoot, !kRow.IsConsume);
  if (m_labelCounter) m_labelCounter->object().setActive(kRow.IsConsume);
  SetLabelText(m_labelCounter, std::to_string(iValue));
  // Levels count from 0 but are shown from 1. The value is widened first, so that adding 1 can't
  // overflow.
  SetLabelText(m_labelLevel, "LV." + std::to_string(std::int64_t{iValue} + 1));
}

void ReadyItem::ToggleItem(bool bSet) {
  if (m_toggleCursor) m_toggleCursor->setValue(bSet, engine::Notice::Silent);
  if (bSet) ClientFront::current().PlayUISound(eUISound::Positive);
}

void ReadyItemAD::describe(engine::Description& d) {
  d.child("Count", &ReadyItemAD::m_labelCount).operation("OnClickBody", &ReadyItemAD::OnClickBody);
}

void ReadyItemAD::Refresh() {
  const RecvGameData* data = RecvGlobalData::Instance().GetRecvGameDataNowGame();
  if (data) SetLabelText(m_labelCount, std::to_string(data->Get_AdItemCount()));
}

void ReadyItemAD::OnClickBody() {
  const RecvGameData* data = RecvGlobalData::Instance().GetRecvGameDataNowGame();
  if (data == nullptr) return;
  // Asked before the video, so that nobody watches one for an item that is already full.
  if (data->Get_AdItemCount() >= data->m_kParams[ReadyParams::kAdItem].m_iParam_Max)
    return TellPlayer(string_id::EnoughOfIt, {});
  object().getOrAdd<RewardVideo>()->Watch([this](RewardVideo::eEnd eEnd) {
    if (eEnd == RewardVideo::eEnd::Missing) TellPlayer(string_id::NoVideo, {});
    if (eEnd == RewardVideo::eEnd::Rewarded) TakeReward();
    // A video that was opened is used up, so the next one is loaded now.
    if (eEnd == RewardVideo::eEnd::Rewarded || eEnd == RewardVideo::eEnd::Closed) {
      Advertisements::current().Load_RewardAd();
    }
  });
}

void ReadyItemAD::TakeReward() {
  // The item may be gone when the answer comes; then only the sound is left to do.
  const auto show = [self = engine::Ref(this)] {
    if (self) self->Refresh();
    ClientFront::current().PlayUISound(eUISound::Pay);
  };
  const auto readAnew = IfAlive(Panel_Ready::Instance.get(), &Panel_Ready::ReadWhatIsInDoubt);
  CommonWebPacketProcess::Instance()->Send_Packet_UserAdParam(packet::AdWatched, show, readAnew);
}

}  // namespace client
