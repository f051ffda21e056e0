/*
 * Compares what the user data now says of the player's own avatar with what was shown last, and
 * passes on only the differences. RefreshLocalPlayer goes through look, held items, used item,
 * name and pet in turn; each step changes the avatar here, tells the server, or both. The look and
 * name last shown are kept in the manager, and CreateLocalPlayerActor must have filled them, or
 * the first refresh would take everything for new.
 */
#include <algorithm>
#include <utility>

#include "net/socket/client.h"
#include "net/socket/tcp_packet_send.h"
#include "net/web/recv_global_data.h"
#include "tables/game_table_data_util.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_pet_base.h"

// How the player's own avatar follows what the server says of it, and all who are there hear of that.
namespace client {
namespace {

// What can be seen of it, as exactly as the server knows it: colours are bytes there.
MMOUserCustomData Seen(MMOUserCustomData kLook) {
  const auto round = [](MMOColorData& pair) {
    for (engine::Color* color : {&pair.baseColor, &pair.shadowColor})
      *color = engine::toColor(engine::toColor32(*color));
  };
  std::ranges::for_each(kLook.skinColors, round);
  for (MMOUserClothData& cloth : kLook.clothData) {
    // Colours that aren't shown, in an empty slot or under the original ones, must not make two
    // looks differ.
    if (cloth.fashionID == 0 || cloth.useOriginalColor) cloth.colors = {};
    std::ranges::for_each(cloth.colors, round);
    // Another piece with the same fashionID looks the same, so its own ID doesn't count.
    cloth.clothID = 0;
  }
  // Held items are compared bone by bone in RefreshLocalPlayer.
  kLook.equipItemID = {};
  return kLook;
}

void TellOfItem(std::int32_t iItemID, const MMOUserCustomData& kLook) {
  const auto* item = GameTableDataUtil::GetGameData<Data_Item>(iItemID);
  if (item == nullptr) return;
  // LinkType goes first: an item with both types sends only the custom request. An ID without a
  // row in the table has already returned.
  if (item->LinkType > 0) {
    TcpPacketSend::Send_CLIENT_USE_CUSTOM_ITEM_REQ(item->ID, kLook);
  } else if (item->FashionType > 0) {
    const auto part = static_cast<eMMOClothPart>(item->FashionType);
    TcpPacketSend::Send_CLIENT_USE_FASHION_ITEM_REQ(item->ID, kLook.Cloth(part));
  }
}

// The server's echo dresses all copies of the avatar, this one too.
void Hold(MMOActorPlayer& kPlayer, std::uint8_t byBone, std::int32_t iItemID) {
  if (Client::m_RealTimeConnected) {
    TcpPacketSend::Send_CLIENT_ITEM_EQUIP_REQ(kPlayer.GetIdx(), byBone, iItemID);
  } else {
    kPlayer.EquipItem(byBone, iItemID);
  }
}

void TakeAlong(MMOActorPlayer& kPlayer, const MMOPetObjectPtr& kPet) {
  const MMOActorPetBase* const before = kPlayer.GetPet();
  if (kPet == nullptr && before == nullptr) return;
  // Both the pet's ID and its item must match to leave it alone; a new name by itself doesn't
  // spawn it again.
  if (kPet && before && before->GetIdx() == kPet->m_IDX && before->GetTableID() == kPet->m_iItemID) return;
  // Copied now, because DespawnPet below takes away the pet that the name comes from.
  const std::string name = kPet ? kPet->m_strName : before->GetUserName();
  if (kPet) {
    kPlayer.SpawnPet(kPet->m_IDX, kPet->m_iItemID, name, true, true);
  } else {
    kPlayer.DespawnPet();
  }
  if (Client::m_RealTimeConnected) TcpPacketSend::Send_CLIENT_PET_EQUIP_REQ(kPet ? kPet->m_iItemID : 0, name);
}

}  // namespace

bool MMOActorManager::RefreshLocalPlayer(std::int32_t iUsedItemID) {
  MMOActorLocalPlayer* const player = ms_kLocalPlayer.get();
  if (player == nullptr) return false;
  const RecvGlobalData& user = RecvGlobalData::Instance();
  const MMOUserCustomData look = user.GetUserCustomData();
  // The new look is stored at once, so a second call with the same data finds nothing to send.
  const MMOUserCustomData before = std::exchange(m_kUserCustomData, look);
  const bool bChanged = Seen(look) != Seen(before);
  if (bChanged) player->SetUserCustomData(look);
  for (std::size_t bone = 1; bone < look.equipItemID.size(); ++bone) {
    const std::int32_t item = look.equipItemID[bone];
    if (item != before.equipItemID[bone]) Hold(*player, static_cast<std::uint8_t>(bone), item);
  }
  TellOfItem(iUsedItemID, look);
  if (iUsedItemID > 0) player->PlayFX(0);
  RenameLocalPlayer(*player, user.m_strNickname);
  TakeAlong(*player, user.GetEquipMMOPetData());
  return bChanged;
}

void MMOActorManager::RenameLocalPlayer(MMOActorPlayer& kPlayer, const std::string& strName) {
  // Stores the name even where nothing is shown, and returns if it is the one already known.
  if (std::exchange(m_strUserName, strName) == strName) return;
  if (IsCreateNameUI) {
    // The qualified call goes straight to the base class and passes by any override in the local
    // player.
    kPlayer.MMOActorPlayer::SetUserName(strName, false);
    kPlayer.PlayFX(0);
  }
  if (Client::m_RealTimeConnected) TcpPacketSend::Send_CLIENT_NAMECHANGE_REQ(strName);
}

}  // namespace client
