#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/callbacks.h"
#include "foundation/singleton.h"
#include "net/socket/village_receiver.h"
#include "records/mmo_user_custom_data.h"
#include "village/common/actor_values.h"

namespace client {

class MMOActorBase;
class MMOActorDice;
class MMOActorLocalPlayer;
class MMOActorNetProp;
class MMOActorPlayer;
class MMOActorProjectile;
class MMOAreaIndexChecker;
class MMOLocalProp;
class MMOPropButton;
class MMOUserName;
class MMOUserSpeech;

// A tent as the manager knows it; the class is that of the props.
class MMOTentBase : public engine::Component {
 public:
  virtual void SetData(std::int64_t lSeq, const std::string& strTitle, std::int32_t iNow, std::int32_t iMax) = 0;
  virtual void SetNowUserCount(std::int32_t iCount) = 0;
  virtual void PlayAni() = 0;  // it is being pitched
};

// The scene manager of every stage: who and what is there, and how it comes and goes.
class MMOActorManager : public SingletonMono<MMOActorManager> {
 public:
  static constexpr engine::Vec3 ms_vFootPos{0, 0.02f, 0};
  inline static std::int32_t& ms_iNowStage = VillageReceiver::ms_iNowStage;
  inline static std::int32_t& ms_iNextScenePortal = VillageReceiver::ms_iNextScenePortal;
  inline static engine::Ref<MMOActorLocalPlayer> ms_kLocalPlayer;
  inline static engine::CallbackList<MMOActorPlayer&> ms_onLocalPlayerCreated;
  inline static std::optional<message::Pose> g_transSpawnPosition;  // where the next local avatar begins, once
  inline static float ms_fLimitHeight = 5;                          // jumps end below it
  static void describe(engine::Description& d);

  // --- who and what is there ---
  static MMOActorPlayer* GetMMOActorPlayer(std::int64_t lIdx);  // none once it is about to go
  static void DeletePlayer(std::int64_t lIdx);
  static void DeleteAll();  // but the player's own avatar and the props
  static MMOTentBase* GetMMOTent(std::int64_t lIdx);
  static void DeleteTent(std::int64_t lIdx);
  static void AddMMOActorNetProp(MMOActorNetProp* kProp);
  static void AddMMOLocalProp(MMOLocalProp* kProp);
  static void AddPropButton(MMOPropButton* kButton);
  static MMOActorNetProp* GetMMOActorNetProp(std::int64_t lIdx);
  static MMOLocalProp* GetMMOLocalProp(std::int32_t iIdx);
  static const std::vector<engine::Ref<MMOLocalProp>>& GetLocalProps() { return ms_listLocalProp; }
  static void SetActiveAll_MMOActorNetProp(bool bActive);
  static void Reset_MMOActorNetProp(bool bSameRoom);
  static void UpdateReservedVehiclePassenger();
  static MMOActorNetProp* GetNearNetProp(const MMOActorBase& kPivot, float fLength);
  static MMOLocalProp* GetNearLocalProp(const engine::Vec3& vPos, float fLength);
  static bool GetIsExistTent(const engine::Vec3& vPos, float fRange);
  static void KeepPosition();  // before a tent is entered

  // --- coming and going ---
  void CreateLocalPlayerActor(std::int64_t lIdx);
  void CreatePlayerActor(const MMOPlayerCreateInfo& kInfo);
  // The local avatar shows what the server last said of it, and all who are there see that, also what an item has done
  // to it (0: none). True where its clothes or shape are others now.
  bool RefreshLocalPlayer(std::int32_t iUsedItemID);
  void CreateTent(const message::TentState& kTent, bool bFirst);
  MMOUserName* CreateUserName(engine::SceneObject& transParent, bool bProgress);
  MMOUserSpeech* CreateUserSpeech(engine::SceneObject& transParent);
  void AttachFootFX(MMOActorPlayer& kPlayer);
  bool IsCreateNameUIOn() const { return IsCreateNameUI; }
  message::Pose GetSpawnPos() const;  // where the avatar walks to when it has arrived
  message::Pose GetSpawnPos(int iIndex) const;
  message::Pose GetSpawnPos2() const;                              // where it appears
  engine::Vec3 GetPlaceAround(const engine::Vec3& vTarget) const;  // one for each who arrives
  engine::SceneObject* GetPortalTarget(int iIndex) const;
  void SendLoadingComplete();
  void ClearUnusedResources();
  bool IsStartEnd() const { return m_bStartEnd; }

  void PlayBGM(bool bDay);
  void FireProjectile(int iIndex, const engine::Vec3& vStart, const engine::Quat& qRot, MMOActorPlayer* kShooter);
  void CallDice(int iKind, std::int32_t iValue, const engine::Vec3& vStart, const engine::Quat& qRot);
  void ClickMMOActionButton();  // a button in reach, a seat below, or a jump
  bool CheckEnableClickMMOActionButton() const;

  void onCreate() override;
  void onStart() override;
  void Terminate() override;

 private:
  engine::Routine ProcessStart();
  void EnterStage();
  void EnterOffline();
  engine::SceneObject* CreateAvatar();  // none without a template
  void RenameLocalPlayer(MMOActorPlayer& kPlayer, const std::string& strName);
  void Register(MMOActorPlayer& kPlayer, std::int64_t lIdx, bool bSpawnFX);
  static MMOPropButton* GetButtonInReach();

  inline static std::map<std::int64_t, engine::Ref<MMOActorPlayer>> ms_mapPlayers;
  inline static std::map<std::int64_t, engine::Ref<MMOTentBase>> ms_mapTents;
  inline static std::vector<engine::Ref<MMOActorNetProp>> ms_listNetProp;
  inline static std::vector<engine::Ref<MMOLocalProp>> ms_listLocalProp;
  inline static std::vector<engine::Ref<MMOPropButton>> ms_listPropButton;
  inline static std::optional<message::Pose> ms_kKeptPose;

  // Set by the scene.
  engine::Ref<engine::SceneObject> viewerActorTemplate, actorNameTemplate, actorNameTemplate2, actorSpeechTemplate;
  std::vector<engine::Ref<MMOActorNetProp>> listProp;
  std::vector<engine::Ref<MMOLocalProp>> listLocalProp;
  std::vector<engine::Ref<engine::SceneObject>> listPortalTarget;
  std::vector<engine::Ref<engine::SceneObject>> templateDices, templateProjectiles;
  engine::Ref<MMOAreaIndexChecker> FootArea;
  bool IsCreateNameUI = true;
  std::string bgmDayName, bgmNightName;
  bool m_HeroSpawnFX = false;
  float m_fLimitHeight = 5;

  MMOUserCustomData m_kUserCustomData;  // as the local avatar was shown last, and its name
  std::string m_strUserName;
  bool m_bStartEnd = false;
  int m_iLoadedPlayerCount = 0;  // since the last clean-up
  double m_fLastResourceClearTime = 0;
};

}  // namespace client
