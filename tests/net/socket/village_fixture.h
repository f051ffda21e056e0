/*
 * Gives the socket tests a village without graphics, in which fakes stand in for actors, props,
 * chat and dialogs. Message handlers look up an actor or prop through FakeVillage and call it, and
 * the fakes keep the last value or add a word to a log that tests compare as text.
 * SocketVillageTest sets the static client state anew for each test, as it would otherwise carry
 * over from the one before. Its receive() and handle() put messages into the same queue that a
 * real connection fills.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/world.h"
#include "foundation/client_front.h"
#include "net/socket/async_update.h"
#include "net/socket/client.h"
#include "net/socket/client_info.h"
#include "net/socket/packet_process.h"
#include "net/socket/protocol.h"
#include "net/socket/village_receiver.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_packet_module.h"
#include "tests/records/record_fixture.h"

namespace client {

// Notes what happens to it, as text.
struct FakeActor final : VillageActor {
  message::Pose pose;
  // Each noted call adds its word and a space, so one comparison checks the calls, their order and
  // that nothing else was noted.
  std::string name, log;
  MMOUserCustomData look;

  message::Pose GetRenderPose() const override { return pose; }
  float GetHeight() const override { return pose.position.y; }
  // Moves and turns change the pose without a word in the log, so tests check them by the pose.
  void SetPosImm(const engine::Vec3& vPos) override { pose.position = vPos; }
  void SetRotImm(const engine::Quat& qRot) override { pose.rotation = qRot; }
  void SetPosImm3(const engine::Vec3& vPos) override { pose.position = vPos; }
  void SetRotImm3(const engine::Quat& qRot) override { pose.rotation = qRot; }
  void SetJumpClear() override { log += "jumpClear "; }
  void ClearTargetLocalProp() override { log += "clear "; }
  bool SetAgentTargetPos(const engine::Vec3& vTarget, bool bRun) override {
    pose.position = vTarget;  // it arrives at once
    log += bRun ? "run " : "walk ";
    return true;
  }
  void DoMoveStopAndStopPathFind() override { log += "stop "; }
  void PlayAction(std::uint8_t byAction, const engine::Vec3&, std::int32_t) override {
    log += "action" + std::to_string(byAction) + " ";
  }
  void DoNetPropShoot(std::int64_t, const engine::Vec3&, bool) override { log += "shoot "; }
  // Not noted in the log, so a test can't see from the actor that a local prop was played.
  void DoLocalPropPlay(MMOLocalProp&, std::uint8_t, bool) override {}
  void SetSpeech(const std::string& strText, float) override { log += "say:" + strText + " "; }
  void SetEmoji(std::int32_t iID, float) override { log += "emoji" + std::to_string(iID) + " "; }
  std::string GetUserName() const override { return name; }
  void SetUserName(std::string_view strName) override { name = strName; }
  void EquipItem(std::uint8_t, std::int32_t iItemID) override { log += "equip" + std::to_string(iItemID) + " "; }
  const MMOUserCustomData& GetUserCustomData() const override { return look; }
  void SetUserCustomData(const MMOUserCustomData& kData) override { look = kData; }
  void PlayFX(std::int32_t) override { log += "fx "; }
  void SpawnPet(std::int32_t iPetID, std::string_view strName) override {
    log += "pet" + std::to_string(iPetID) + std::string(strName) + " ";
  }
  void DespawnPet() override { log += "nopet "; }
  void GrowUpPet() override { log += "grow "; }
};

struct FakeProp final : VillageNetProp {
  bool vehicle = false;
  engine::Vec3 position{0};
  // Users for whom a seat is kept because they were not in the village when the riders were
  // placed.
  std::vector<std::int64_t> reserved;

  bool IsVehicle() const override { return vehicle; }
  void SetPosImm2(const engine::Vec3& vPos) override { position = vPos; }
  void SetStation(std::uint8_t) override {}
  // The station's number becomes the x of its place, so a rider's position tells where he was
  // seated.
  std::optional<message::Pose> GetStation(std::uint8_t byStation) const override {
    return message::Pose{{byStation, 0, 0}, engine::kNoRotation};
  }
  void ReservePassenger(std::int64_t lIdx) override { reserved.push_back(lIdx); }
  void Drive(std::uint8_t) override {}
};

// A village without a scene, its chat box, and the dialogs.
struct FakeVillage : VillageReceiver, ChatReceiver, ClientFront {
  // A map keeps its elements in place when others are added, so pointers given out by the lookups
  // hold until that actor is deleted. Tests use the index operator to create an actor.
  std::map<std::int64_t, FakeActor> actors;
  std::map<std::int64_t, FakeProp> props;
  std::string log, scene, tent;
  std::vector<std::string> chat;
  std::function<void()> dialog;
  bool dialogBusy = false;
  bool day = false;

  VillageActor* GetLocalPlayer() override { return GetMMOActorPlayer(PacketProcess::g_lIdx); }
  VillageActor* GetMMOActorPlayer(std::int64_t lIdx) override {
    // Looks without creating: an unknown number must give null, or the handlers would find
    // everybody.
    const auto found = actors.find(lIdx);
    return found != actors.end() ? &found->second : nullptr;
  }
  VillageNetProp* GetMMOActorNetProp(std::int64_t lIdx) override {
    const auto found = props.find(lIdx);
    return found != props.end() ? &found->second : nullptr;
  }
  bool IsCreateNameUI() override { return true; }
  // An avatar that already exists is kept with its pose, name and look, so entering again doesn't
  // reset it.
  void CreateLocalPlayerActor(std::int64_t lIdx) override { actors[lIdx]; }
  void CreatePlayerActor(const MMOPlayerCreateInfo& kInfo) override {
    FakeActor& actor = actors[kInfo.kUser.idx];
    actor.pose = kInfo.kUser.pose;
    actor.name = kInfo.kUser.name;
    // The record must be set here; it is copied, so the actor doesn't depend on the message
    // afterwards.
    actor.look = *kInfo.kUser.look.record;
  }
  void DeletePlayer(std::int64_t lIdx) override { actors.erase(lIdx); }
  void DeleteAll() override {
    // The own avatar stays, and everybody else goes.
    std::erase_if(actors, [](const auto& actor) { return actor.first != PacketProcess::g_lIdx; });
  }
  void CreateTent(const message::TentState& kTent, bool) override { tent = std::string_view(kTent.title); }
  void UpdateReservedVehiclePassenger() override { log += "seated "; }
  void SendLoadingComplete() override { log += "reload "; }
  // Shares the field with ChangeScene, so tests see either way of leaving in one place.
  void GoHome(bool) override { scene = "MyRoom"; }
  std::string GetStageName(std::int32_t iStage) override { return "Stage" + std::to_string(iStage); }
  void ChangeDay(bool bDay, std::uint8_t) override { day = bDay; }
  void CallDice(std::int32_t iKind, std::int32_t iValue, const message::Pose&) override {
    log += "die" + std::to_string(iKind) + "=" + std::to_string(iValue) + " ";
  }

  bool IsChatBox() const override { return true; }
  // The comma adds the text first and then returns false. Delayed texts land in the same list at
  // once, in the order of the calls.
  bool AddChatItem(const std::string& strText, bool) override { return chat.push_back(strText), false; }
  void AddChatItem_Delay(const std::string& strText, bool) override { chat.push_back(strText); }

  bool OpenDialogPopup(const std::string&, const std::string&, const CommonCallBack& funcOk) override {
    // A busy village keeps its old dialog and answers false. A dialog without a callback gets an
    // empty one, so that a non-null field always means that a dialog was opened.
    if (!dialogBusy) dialog = funcOk ? funcOk : [] {};
    return !dialogBusy;
  }
  void ChangeScene(const std::string& strScene) override { scene = strScene; }
};

// The user has the number 1.
class SocketVillageTest : public RecordTest {
 protected:
  SocketVillageTest() {
    // InitData comes first, so that the number and the name set after it remain.
    RecvGlobalData::Instance().InitData();
    RecvGlobalData::Instance().m_lIdx = 1;
    RecvGlobalData::Instance().m_strNickname = "Ann";
    // -2 means that no change of stage is wanted; together with stage 0 this is a user who simply
    // stands in the first stage.
    PacketProcess::g_iNextScene = -2;
    PacketProcess::ms_bInTent = false;
    VillageReceiver::ms_iNowStage = 0;
    ClientInfo::m_curChatServerIndex = -1;
    ClientInfo::ms_listRegion.clear();
    WebPacketModule::ms_bCallCallback = true;
    // Tests of other servers' messages register their own target, so the village is chosen again
    // for each test.
    PacketProcess::Register(eConnectTarget::Village);
  }
  // The body of a destructor runs before the members are destroyed, so the network is switched off
  // while village and world still exist. Dropping the queue keeps unread messages from the next
  // test.
  ~SocketVillageTest() override {
    AsyncUpdate::DisableRealTimeNetwork(true);
    Client::GetQueue().Drop();
  }

  // What the fixture's tables make of a record: all values of the custom items, nothing worn or held.
  static std::vector<std::int32_t> body() { return {300, 7, -1, -1, 70, 1, 2, 3, 4, 5, 6, 7, 8, 1, 2, 3, 99, 55}; }

  // Seals the message as a sender does and only queues it; nothing is handled before the next
  // PacketParsing.
  template <class Message>
  void receive(Protocol id, const Message& message) {
    Packet packet(id);
    WriteMessage(packet, message);
    Client::GetQueue().Add(packet.Seal());
  }
  // Parses one frame. Messages that were already waiting come first and count towards the thirty
  // that a frame handles.
  template <class Message>
  void handle(Protocol id, const Message& message) {
    receive(id, message);
    PacketProcess::PacketParsing();
  }

  // With the manual clock, waits of several seconds pass in one step and without real delay.
  engine::World world{engine::Clock::Source::Manual};
  FakeVillage village;
};

}  // namespace client
