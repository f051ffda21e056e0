#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/callbacks.h"
#include "engine/core/current.h"
#include "net/socket/village_messages.h"

// The village as the game socket sees it: the scene's own classes take these places. Texts that are
// handed over live only as long as the call.
namespace client {

class MMOLocalProp;

// A user's avatar.
class VillageActor {
 public:
  virtual message::Pose GetRenderPose() const = 0;
  virtual float GetHeight() const = 0;  // of where it stands in the scene now

  // Taken over with its next update, or at once (3).
  virtual void SetPosImm(const engine::Vec3& vPos) = 0;
  virtual void SetRotImm(const engine::Quat& qRot) = 0;
  virtual void SetPosImm3(const engine::Vec3& vPos) = 0;
  virtual void SetRotImm3(const engine::Quat& qRot) = 0;
  virtual void SetActionPos(const engine::Vec3& vPos) { SetPosImm(vPos); }  // where it acts, as the server has heard
  virtual void SetJumpClear() = 0;
  virtual void LeaveSeat() {}                      // without a jump, which nobody else would see
  virtual bool IsOnDeck() const { return false; }  // of a boat, which takes it along

  virtual void ClearTargetLocalProp() = 0;
  virtual bool SetAgentTargetPos(const engine::Vec3& vTarget, bool bRun) = 0;  // false where there is no way
  virtual void DoMoveStopAndStopPathFind() = 0;
  virtual bool MayAct() { return true; }  // false: it acts more than anybody needs to
  virtual void PlayAction(std::uint8_t byAction, const engine::Vec3& vDir, std::int32_t iParam) = 0;
  virtual void DoNetPropShoot(std::int64_t lPropIdx, const engine::Vec3& vDir, bool bShoot) = 0;
  virtual void DoLocalPropPlay(MMOLocalProp& kProp, std::uint8_t byPlayPos, bool bCheckRange) = 0;

  virtual void SetSpeech(const std::string& strText, float fSeconds) = 0;
  virtual void SetEmoji(std::int32_t iID, float fSeconds) = 0;
  virtual std::string GetUserName() const = 0;
  virtual void SetUserName(std::string_view strName) = 0;

  virtual void EquipItem(std::uint8_t byBone, std::int32_t iItemID) = 0;
  virtual const MMOUserCustomData& GetUserCustomData() const = 0;
  virtual void SetUserCustomData(const MMOUserCustomData& kData) = 0;
  virtual void PlayFX(std::int32_t iEffect) = 0;

  virtual void SpawnPet(std::int32_t iPetID, std::string_view strName) = 0;
  virtual void DespawnPet() = 0;
  virtual void GrowUpPet() = 0;  // if there is one

 protected:
  ~VillageActor() = default;
};

// A ball or a vehicle, which all users share.
class VillageNetProp {
 public:
  virtual bool IsVehicle() const = 0;
  virtual void SetPosImm2(const engine::Vec3& vPos) = 0;
  virtual void SetStation(std::uint8_t byStation) = 0;  // at once, unless it is on its way there
  virtual std::optional<message::Pose> GetStation(std::uint8_t byStation) const = 0;
  virtual void ReservePassenger(std::int64_t lIdx) = 0;  // for a user who isn't there yet
  virtual void Drive(std::uint8_t byStation) = 0;

 protected:
  ~VillageNetProp() = default;
};

// A remote avatar to be made.
struct MMOPlayerCreateInfo {
  const message::VillageUser& kUser;  // with its record
  bool bNewSpawn = false;
  std::int32_t iPetID = 0;
  std::string_view strPetName;
};

// The scene with all that is in it. This one is no village: nobody is there and nothing shows.
class VillageReceiver : public engine::Current<VillageReceiver> {
 public:
  virtual ~VillageReceiver() = default;

  inline static std::int32_t ms_iNowStage = -1;        // -1: none yet, or inside a tent
  inline static std::int32_t ms_iNextScenePortal = 0;  // where the next scene begins; -1: at the place that was kept

  // The server has answered a wish to go elsewhere, and the scene stays.
  inline static engine::CallbackList<> ms_onStageKept;

  virtual VillageActor* GetLocalPlayer() { return nullptr; }
  virtual VillageActor* GetMMOActorPlayer(std::int64_t /*lIdx*/) { return nullptr; }
  virtual VillageNetProp* GetMMOActorNetProp(std::int64_t /*lIdx*/) { return nullptr; }
  virtual MMOLocalProp* GetMMOLocalProp(std::int32_t /*iIdx*/) { return nullptr; }

  virtual bool IsCreateNameUI() { return false; }  // name plates are shown

  virtual void CreateLocalPlayerActor(std::int64_t /*lIdx*/) {}  // unless it exists
  virtual void CreatePlayerActor(const MMOPlayerCreateInfo& /*kInfo*/) {}
  virtual void DeletePlayer(std::int64_t /*lIdx*/) {}
  virtual void DeleteAll() {}  // all other avatars, and the tents
  virtual void Reset_MMOActorNetProp(bool /*bSameRoom*/) {}
  virtual void UpdateReservedVehiclePassenger() {}

  virtual void CreateTent(const message::TentState& /*kTent*/, bool /*bFirst*/) {}
  virtual void DeleteTent(std::int64_t /*lSeq*/) {}
  virtual void SetTentUserCount(std::int64_t /*lSeq*/, std::uint8_t /*byCount*/) {}

  virtual message::Pose GetSpawnPos() { return {}; }
  virtual void SetSpawnPos(const message::Pose& /*kPose*/) {}  // of a local avatar that is still to come
  virtual void TargetPos(const engine::Vec3& /*vPos*/) {}      // asks for a walk of the local avatar
  virtual void EnableController() {}
  virtual void KeepPosition() {}         // to come back to
  virtual void SendLoadingComplete() {}  // enters the stage anew
  virtual void FadeToScene(const std::string& /*strScene*/, float /*fDelay*/) {}
  virtual void GoHome(bool /*bTell*/) {}  // who couldn't get in; there he may be told why
  virtual std::string GetStageName(std::int32_t /*iStage*/) { return {}; }

  virtual void ChangeDay(bool /*bDay*/, std::uint8_t /*byWeather*/) {}  // sky, light and music
  virtual void CallDice(std::int32_t /*iKind*/, std::int32_t /*iValue*/, const message::Pose& /*kPose*/) {}
  virtual void OnChannelChanged(std::int32_t /*iChannel*/) {}  // the change that was asked for is done
  virtual void RefreshChannel() {}
};

// The chat box, of the village and of the games in rooms.
class ChatReceiver : public engine::Current<ChatReceiver> {
 public:
  virtual ~ChatReceiver() = default;

  virtual bool IsChatBox() const { return false; }
  // True when the line is shown as an emoji.
  virtual bool AddChatItem(const std::string& /*strText*/, bool /*bMine*/) { return false; }
  virtual void AddChatItem_Delay(const std::string& /*strText*/, bool /*bMine*/) {}
};

}  // namespace client
