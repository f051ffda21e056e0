/*
 * Runs the client's real match while the test speaks for the server and the other two players.
 * Messages to the device go straight into the client's queue through tell, which also runs a frame
 * to handle them; what the device sends goes over a real local connection to server_. The
 * constructor goes through the whole login, so a test begins with three players present. After
 * that seeker, phase and play lead through the match, and returns acts out a lost line.
 */
#pragma once

#include <gtest/gtest.h>

#include <cmath>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/scene_object.h"
#include "games/hideseek/hide_seek_game_manager.h"
#include "games/hideseek/hide_seek_player.h"
#include "games/hideseek/hide_seek_types.h"
#include "games/voxel/actors/voxel_world_actor_manager.h"
#include "net/socket/client.h"
#include "net/socket/client_info.h"
#include "net/web/recv_global_data.h"
#include "shell/server_info/server_info.h"
#include "tests/games/hideseek/ears.h"
#include "tests/games/voxel/match/played_land.h"

namespace client {

// A device in a match of three. The test is the server and the other two.
class PlayedMatch : public PlayedLand {
 public:
  using State = HideSeekGameManager::eState;
  // The own number lies between the other two, so that tests can see who speaks when the smallest
  // number decides.
  static constexpr std::int64_t kMe = 5, kBen = 3, kCat = 7;

  PlayedMatch() : PlayedLand("HideSeek") {
    // These and the data below are global, so they must be set before the first frames run in
    // until.
    HideSeekConst::ms_iPlayerCount = 3;
    HideSeekConst::ms_fHideTime = 4;
    HideSeekConst::ms_fSeekTime = 30;
    RecvGlobalData& data = RecvGlobalData::Instance();
    data.m_lSession = 1;
    data.m_lIdx = kMe;
    data.m_strNickname = "Ann";
    data.m_iCoin = 100;
    ClientElement region;
    // server_ already listens here, for members are built before this body runs, so its port is
    // known.
    region.m_listMMOGameServer = {{"127.0.0.1", server_.port(), {}}};
    ClientInfo::ms_listRegion = {region};
    ClientInfo::m_curRegion = 0;
    until([this] { return hears(Protocol::MMOGAME_CONNECT_REQ); });
    // Each answer waits for its request. The own seat is 1; Ben and Cat take 0 and 2.
    tell(Protocol::MMOGAME_CONNECT_ACK, message::RoomConnected{.room = 1, .seat = 1});
    until([this] { return hears(Protocol::MMOGAME_READY_REQ); });
    comes(kBen, "Ben", 0);
    comes(kCat, "Cat", 2);
    run(0.2f);
  }
  ~PlayedMatch() {
    // Global data would otherwise reach into the next test. After this body server_ goes first and
    // the land, as the base, last.
    RecvGlobalData::Instance().InitData();
    ClientInfo::ms_listRegion.clear();
    ClientInfo::m_curRegion = -1;
  }

  // --- the server ---
  template <class Message>
  void tell(Protocol id, const Message& message) {
    Packet packet(id);
    message::WriteMessage(packet, message);
    Client::GetQueue().Add(packet.Seal());
    frame();
  }
  bool hears(Protocol id) {
    server_.catchUp();
    // Takes the messages away, so a second call is true only if another one came.
    return server_.heard(id) > 0;
  }
  int reports() {  // the result that it has told; -1: none
    run(0.3f);
    server_.catchUp();
    // This must come before heard, which erases the messages that last reads.
    const auto told = server_.last<message::Single<std::uint8_t>>(Protocol::MMOGAME_RESULT_REQ).value;
    return server_.heard(Protocol::MMOGAME_RESULT_REQ) > 0 ? told : -1;
  }
  void seeker(std::int64_t idx) {
    tell(Protocol::MMOGAME_READY_ACK, message::UserIdx{idx});
    // The device asks for the next phase once the choice has been shown, so the wait ends with
    // that.
    until([this] { return hears(Protocol::MMOGAME_PHASE_REQ); });
  }
  // 1 begins the hiding and 2 the seeking.
  void phase(std::uint8_t phase) {
    tell(Protocol::MMOGAME_PHASE_ACK, message::Single<std::uint8_t>{phase});
    run(0.2f);
  }
  // Up to that phase, with that seeker.
  void play(State state, std::int64_t seekerIdx) {
    if (state == State::PlayerWait) return;
    seeker(seekerIdx);
    // Relies on the order of the states: for Seek both phases are told, one after the other.
    if (state >= State::Hide) phase(1);
    if (state >= State::Seek) phase(2);
    // A failure leaves only this method, and the test goes on.
    ASSERT_EQ(game().GetState(), state);
  }
  // The own line was cut, and stands again. By now the match is in that state of the server's.
  void returns(int state, std::int64_t seekerIdx) {
    game().OnDisconnect();
    // The others vanish with the line, so a test has to bring back with comes whoever is still
    // there.
    game().DeleteAllActor();
    tell(Protocol::MMOGAME_CONNECTION_CHECK_ACK,
         message::RoomReconnected{.accepted = true, .room = 1, .seat = 1, .state = state, .param = seekerIdx});
  }
  void ends(eHideSeekResult result, const std::vector<message::RoomReward>& rewards) {
    message::RoomRewards told{.result = static_cast<std::uint8_t>(result)};
    told.rewards.assign(rewards.begin(), rewards.end());
    tell(Protocol::MMOGAME_RESULT_ACK, told);
  }

  // --- the others ---
  void comes(std::int64_t idx, std::string_view name, std::int32_t seat, bool dead = false) {
    // With dead set, the player comes back as one who was already caught.
    ASSERT_TRUE(PlayedLand::comes(idx, name, seat, dead));
    game().OnLoginPlayerFinish();
  }
  void leaves(std::int64_t idx) { tell(Protocol::MMOGAME_ROOM_OUT_ACK, message::UserIdx{idx}); }
  void catches(std::int64_t seekerIdx, std::int64_t caught) {
    // Action 8 is the catch, and longParam tells who is caught.
    tell(Protocol::MMOGAME_ACTION_ACK, message::RoomAction{.idx = seekerIdx, .action = 8, .longParam = caught});
  }
  void stands(std::int64_t idx, engine::Vec3 way) {  // so far from the player
    // The place is counted from where the player is now. The time afterwards lets the figure get
    // there before it is used.
    actor(idx)->EndRecvSyncTransform(me().GetPose().position + way, engine::kNoRotation);
    run(1.2f);
  }

  // --- the device ---
  HideSeekGameManager& game() { return *HideSeekGameManager::instance(); }
  HideSeekPlayer& me() { return static_cast<HideSeekPlayer&>(*game().GetPlayer()); }
  float fromMiddle() {  // where the seeker's pen is
    const engine::Vec3 place = me().GetPose().position;
    return std::hypot(place.x, place.z);
  }
  VoxelWorldActorBase* actor(std::int64_t idx) { return VoxelWorldActorManager::Instance()->GetActor(idx); }
  // Somebody who is gone for good has no actor at all, while one who may come back can still have
  // a hidden one.
  bool sees(std::int64_t idx) { return actor(idx) && actor(idx)->object().active(); }
  engine::SceneObject* find(std::string_view path) { return world().findObject(path); }
  std::string notice() { return text("Notice/Label"); }
  void act() {  // the button is held for a moment
    // The lambda presses and then returns false, so until never ends early and the button stays
    // held for the full 0.2 s.
    until([this] { return me().Action1(), false; }, 0.2f);
    run(0.1f);
  }

 private:
  Ears server_;
};

}  // namespace client
