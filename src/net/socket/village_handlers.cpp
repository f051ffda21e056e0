/*
 * Applies the village server's messages to the scene: entering and changing stages, other users,
 * props, looks and the time of day. Entry answers go through EnterStage, which stops the check
 * timer, takes over the channel, resets and places the props and creates the local player. User
 * lists then bring avatars, and later messages find these by index through WithActor. Riders whose
 * avatar isn't there yet are reserved on their vehicle until the user list has come. The channel,
 * stage and next scene are shared through PacketProcess and VillageReceiver.
 */
#include <string>
#include <utility>

#include "engine/core/math.h"
#include "foundation/client_front.h"
#include "foundation/game_util.h"
#include "net/socket/async_update.h"
#include "net/socket/client_info.h"
#include "net/socket/message_handlers.h"
#include "net/socket/packet_process.h"
#include "net/socket/tcp_packet_send.h"
#include "net/socket/village_receiver.h"
#include "records/user_custom_packet.h"
#include "tables/game_table_data_util.h"

namespace client {
namespace {

VillageReceiver& Village() { return VillageReceiver::current(); }
bool IsMe(std::int64_t lIdx) { return lIdx == PacketProcess::g_lIdx; }

// Calls back where the user has an avatar.
template <class Function>
void WithActor(std::int64_t lIdx, Function function) {
  // A user without an avatar is passed over silently, so a message that comes before the user's
  // own entry has no effect.
  if (VillageActor* actor = Village().GetMMOActorPlayer(lIdx)) function(*actor);
}

// Puts a vehicle at its station and sees to its riders. In a new room, riders with an avatar are
// set down at the station. Riders without one, and all riders when the room is the same, are
// reserved as passengers.
void BoardVehicle(VillageNetProp& kVehicle, const message::NetPropState& kState, bool bSameRoom) {
  kVehicle.SetStation(kState.station);
  const auto station = kVehicle.GetStation(kState.station);
  // A station that the vehicle doesn't know leaves the riders where they are.
  if (!station) return;
  for (const std::int64_t rider : kState.riders) {
    VillageActor* actor = Village().GetMMOActorPlayer(rider);
    if (actor != nullptr && !bSameRoom) {
      actor->SetPosImm3(station->position);
      actor->SetRotImm3(station->rotation);
    } else {
      kVehicle.ReservePassenger(rider);
    }
  }
}

void EnterStage(const message::StageEntry& kEntry) {
  AsyncUpdate::StopActionCheckTime();
  // The exchange stores the new channel and gives back the old one for the comparison. With
  // channel 3 before, an entry for 3 is the same room; an entry for 5 is not, and g_iChannel is 5
  // from here on.
  const bool sameRoom = std::exchange(PacketProcess::g_iChannel, kEntry.channel) == kEntry.channel;
  Village().Reset_MMOActorNetProp(sameRoom);
  for (const message::NetPropState& state : kEntry.props) {
    VillageNetProp* prop = Village().GetMMOActorNetProp(state.prop);
    // States of props that this scene doesn't have are skipped.
    if (prop == nullptr) continue;
    if (prop->IsVehicle()) {
      BoardVehicle(*prop, state, sameRoom);
    } else {
      // Placed half a unit higher than told: (4, 1, 7) becomes (4, 1.5, 7).
      prop->SetPosImm2(state.position + engine::Vec3(0, 0.5f, 0));
    }
  }
  Village().CreateLocalPlayerActor(PacketProcess::g_lIdx);
  Village().ChangeDay(kEntry.day, kEntry.weather);
}

void EnterVillage(const message::VillageEntry& kEntry) {
  EnterStage(kEntry.entry);
  ClientInfo::m_curChatServerIndex = kEntry.server;
}

// The walk's answer is not waited for.
void WalkToSpawn() {
  // The walk has to come before the stop, since sending a walk starts the check timer.
  Village().TargetPos(Village().GetSpawnPos().position);
  AsyncUpdate::StopActionCheckTime();
}

void ChangeLook(VillageActor& kActor, const MMOUserCustomData& kData) {
  kActor.SetUserCustomData(kData);
  kActor.PlayFX(0);
}

}  // namespace

void Recv_CLIENT_KEEP_ALIVE_ACK(const message::Nothing&) { TcpPacketSend::Send_CLIENT_KEEP_ALIVE_REQ(); }

// --- entering ---

void Recv_CLIENT_FIRST_INFO_ACK(const message::VillageEntry& kEntry) {
  EnterVillage(kEntry);
  WalkToSpawn();
  Village().RefreshChannel();
}

void Recv_CLIENT_CONNECTION_CHECK_ACK(const message::VillageEntry& kEntry) {
  EnterVillage(kEntry);
  Village().RefreshChannel();
}

void Recv_CLIENT_LOADING_COMPLETE_ACK(const message::StageEntry& kEntry) {
  // Taken before EnterStage, which overwrites the channel.
  const std::int32_t lastChannel = PacketProcess::g_iChannel;
  EnterStage(kEntry);
  Village().EnableController();
  Village().OnChannelChanged(PacketProcess::g_iChannel);
  const bool throughPortal = VillageReceiver::ms_iNextScenePortal != -1;
  // Only a portal that led to the same channel ends in a walk to the spawn point. After that the
  // portal is forgotten, so the next loading doesn't count as a passage.
  if (throughPortal && PacketProcess::g_iChannel == lastChannel) WalkToSpawn();
  VillageReceiver::ms_iNextScenePortal = -1;
  Village().RefreshChannel();
}

void Recv_CLIENT_ROOM_CHANGE_ACK(const message::Single<std::int32_t>& kResult) {
  AsyncUpdate::StopActionCheckTime();  // the next scene may take its time
  // Both are references, so the assignments below change the shared state.
  std::int32_t& now = VillageReceiver::ms_iNowStage;
  std::int32_t& next = PacketProcess::g_iNextScene;
  if (kResult.value == -1) {
    if (now != -1) next = -2;  // inside a tent it stays: it is the way back
    return VillageReceiver::ms_onStageKept.run();
  }
  // A next scene of -2 means that none is wanted. Then, or when it is the present stage, nothing
  // needs loading and loading complete is reported at once. With now 2 and next 3 the code goes on
  // instead: now becomes 3, its scene is loaded, and next goes back to -2.
  if (next < -1 || next == now) {
    Village().SendLoadingComplete();
    return VillageReceiver::ms_onStageKept.run();
  }
  now = next;
  const std::string scene = Village().GetStageName(now);
  if (!scene.empty()) ClientFront::current().ChangeScene(scene);
  next = -2;
}

// --- users ---

void Recv_CLIENT_ROOM_IN_ACK(const message::VillageUserIn& kUser) {
  // A look without a record can't be shown, so that user gets no avatar. The flag is true for
  // somebody who comes in now and false for those of the user list.
  if (kUser.user.look.record) Village().CreatePlayerActor({kUser.user, true, kUser.petID, kUser.petName});
}

void Recv_CLIENT_ROOM_OUT_ACK(const message::UserIdx& kUser) {
  // The own avatar stays even if the server names the user's own index.
  if (!IsMe(kUser.value)) Village().DeletePlayer(kUser.value);
}

void Recv_CLIENT_ROOM_USER_LIST_ACK(const message::VillageUserList& kList) {
  for (const message::VillageUser& user : kList.items) {
    if (user.look.record) Village().CreatePlayerActor({user, false, 0, {}});
  }
  // Has to follow the loop: only now do the riders that BoardVehicle reserved have avatars to be
  // seated.
  Village().UpdateReservedVehiclePassenger();
}

void Recv_CLIENT_ROOM_PET_LIST_ACK(const message::VillagePetList& kList) {
  for (const message::VillageUserPet& pet : kList.items) {
    // Pets of the users in the list come in this message of their own, and each finds its owner
    // only if the avatar was created before.
    WithActor(pet.idx, [&pet](VillageActor& actor) { actor.SpawnPet(pet.petID, pet.petName); });
  }
}

// --- movement and props ---

void Recv_CLIENT_TARGETMOVE_STOP_ACK(const message::UserIdx& kUser) {
  WithActor(kUser.value, [](VillageActor& actor) { actor.DoMoveStopAndStopPathFind(); });
}

void Recv_CLIENT_MOVE_POS_ACK(const message::MovePos& kMove) {
  if (IsMe(kMove.idx)) AsyncUpdate::StopActionCheckTime();
  WithActor(kMove.idx, [&kMove](VillageActor& actor) {
    actor.ClearTargetLocalProp();
    actor.SetAgentTargetPos(kMove.target, kMove.run);
  });
}

void Recv_CLIENT_CATCH_PROP_ACK(const message::CatchProp& kCatch) {
  VillageNetProp* prop = Village().GetMMOActorNetProp(kCatch.prop);
  if (prop == nullptr) return;
  // The prop is moved even if the user who caught it has no avatar here.
  prop->SetPosImm2(kCatch.position);
  WithActor(kCatch.idx,
            [&kCatch](VillageActor& actor) { actor.DoNetPropShoot(kCatch.prop, kCatch.direction, kCatch.shot); });
}

void Recv_CLIENT_CLICK_PROP_ACK(const message::ClickProp& kClick) {
  MMOLocalProp* prop = Village().GetMMOLocalProp(kClick.prop);
  if (prop == nullptr) return;
  WithActor(kClick.idx, [&](VillageActor& actor) {
    actor.SetActionPos(kClick.position);
    actor.DoLocalPropPlay(*prop, kClick.playPos, kClick.checkRange);
  });
}

void Recv_CLIENT_PROP_PATH_ACK(const message::PropPath& kPath) {
  if (VillageNetProp* prop = Village().GetMMOActorNetProp(kPath.prop)) prop->Drive(kPath.station);
}

void Recv_CLIENT_EMOTICON_ACK(const message::Emoticon& kEmoticon) {
  WithActor(kEmoticon.idx, [&kEmoticon](VillageActor& actor) { actor.SetEmoji(kEmoticon.emoticon, 2); });
}

// --- looks, pets and names ---

void Recv_CLIENT_ITEM_EQUIP_ACK(const message::ItemEquip& kEquip) {
  WithActor(kEquip.idx, [&kEquip](VillageActor& actor) { actor.EquipItem(kEquip.bone, kEquip.itemID); });
}

// The user's own look has changed already when the echoes of these two come.
void Recv_CLIENT_USE_CUSTOM_ITEM_ACK(Packet& kPacket) {
  // The record must be read first: it moves the packet on to the values and gives the link type
  // that says how to read them.
  const auto item = message::ReadMessage<message::UseCustomItem>(kPacket);
  if (IsMe(item.idx)) return;
  WithActor(item.idx, [&](VillageActor& actor) {
    // Works on a copy, so values that can't be read leave the avatar as it was.
    MMOUserCustomData data = actor.GetUserCustomData();
    PacketRecordReader values(kPacket);
    if (ParseUseCustomItemPacket(values, item.linkType, data)) ChangeLook(actor, data);
  });
}

void Recv_CLIENT_USE_FASHION_ITEM_ACK(const message::UseFashionItem& kItem) {
  const Data_Item* row = nullptr;
  if (IsMe(kItem.idx) || !GameTableDataUtil::Get_Data_Item(kItem.fashionItemID, row)) return;
  // The type is used as the cloth slot below, so a value outside 1 to kClothSlotCount must not get
  // through.
  if (row->FashionType < 1 || row->FashionType > kClothSlotCount) return;
  WithActor(kItem.idx, [&](VillageActor& actor) {
    const auto color = [](std::int32_t iWord) {
      return engine::toColor(GameUtil::UIntToColor32(static_cast<std::uint32_t>(iWord)));
    };
    MMOUserCustomData data = actor.GetUserCustomData();
    MMOUserClothData& cloth = data.Cloth(static_cast<eMMOClothPart>(row->FashionType));
    for (std::size_t i = 0; i < cloth.colors.size(); ++i) {
      // The counterpart of the packing in Send_CLIENT_USE_FASHION_ITEM_REQ: pair 2 takes word 4 as
      // base and word 5 as shadow.
      cloth.colors[i] = {color(kItem.colors[i * 2]), color(kItem.colors[i * 2 + 1])};
    }
    // The colours just set are the ones to be worn, so the cloth no longer counts as being in its
    // original ones.
    cloth.useOriginalColor = false;
    ChangeLook(actor, data);
  });
}

void Recv_CLIENT_PET_EQUIP_ACK(const message::PetEquipEcho& kEquip) {
  WithActor(kEquip.idx, [&pet = kEquip.pet](VillageActor& actor) {
    // The name is in the message only for an ID above 0; any other ID takes the pet away.
    if (pet.petID > 0) {
      actor.SpawnPet(pet.petID, pet.petName);
    } else {
      actor.DespawnPet();
    }
  });
}

void Recv_CLIENT_PET_GROW_ACK(const message::UserIdx& kUser) {
  WithActor(kUser.value, [](VillageActor& actor) { actor.GrowUpPet(); });
}

void Recv_CLIENT_NAMECHANGE_ACK(const message::NameChangeEcho& kChange) {
  // Where the scene creates no name UI, a new name is ignored, effect included.
  if (!Village().IsCreateNameUI()) return;
  WithActor(kChange.idx, [&kChange](VillageActor& actor) {
    actor.SetUserName(kChange.name);
    actor.PlayFX(0);
  });
}

void Recv_CLIENT_DAY_CHANGE_ACK(const message::DayChange& kChange) {
  Village().ChangeDay(kChange.day, kChange.weather);
}

}  // namespace client
