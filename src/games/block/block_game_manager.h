#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "foundation/one_routine.h"
#include "foundation/singleton.h"
#include "foundation/time_helper.h"
#include "games/block/ball.h"
#include "games/block/block_game_user_data.h"
#include "games/block/brick.h"
#include "games/block/item.h"
#include "lobby/mini_game.h"
#include "screens/common/server_talk.h"

namespace engine {
class Camera;
class Widget;
}  // namespace engine

namespace client {

class BlockGameHero;
class BlockGamePlayer;
class BlockGameProjectile;
class BlockUseItem;
class LoadingUI;
class Panel_BlockHUD;
class Weapon;
enum class eBlockUseItemType : std::int32_t;
struct BlockPrice;

// The block game: the player's avatar throws all of its balls at rows of bricks, which come down by one each round.
class BlockGameManager : public SingletonMono<BlockGameManager> {
 public:
  enum class State : std::int32_t { None, Ready, Control, Fire, Waiting, GameOver, XPower };

  // --- the lobby ---
  static void ReserveUserData(const HeroMap& dicHero);
  static void SetReadyData(const ReadyData& kData);
  static std::string GetReadyItemDesc(const std::string& strText, std::int32_t iItem, std::int32_t iLevel);
  int GetScore() const { return m_iScore; }
  eHeroDefine GetMyHeroType() const { return m_kUserData ? m_kUserData->GetHero() : eHeroDefine::None; }

  State GetState() const { return state; }
  int GetLevel() const { return m_iLevel; }
  const BlockGameUserDataPtr& GetUserData() const { return m_kUserData; }
  void OnInputPress();
  void OnInputRelease();

  static void describe(engine::Description& d);
  void onCreate() override;
  void onStart() override { run(Open()); }
  void Terminate() override;

 private:
  // --- the flow: block_game_manager.cpp ---
  engine::Routine Open();
  void ConnectHUD();
  void AddUser(BlockGameUserDataPtr kUserData);
  void AddHero();
  void DressUser();
  void SetActiveBoard(bool bActive);
  void OnGameEnd();
  void ChangeState(State eState);
  engine::Routine ProcessReady();
  void SetLevel(int iLevel);
  void ShowScore();

  // --- a round: block_game_round.cpp ---
  engine::Routine ProcessControl();
  std::optional<engine::Vec3> GetPointerPos() const;  // on the board; none once the finger is up
  bool IsAimLost() const;
  void Aim(const engine::Vec3& vPointer);
  engine::Routine ProcessFire();
  void FireBall(int iIndex, const engine::Quat& qDirection);
  const engine::SceneObject* FindFlyingBall() const;  // the youngest, if any
  engine::Routine ProcessWaiting();
  engine::Routine MoveToFirstFallenBall();
  void EndRound();

  // --- rows: block_game_rows.cpp ---
  engine::Routine GenerateBrick(int iRowCount);
  void FillRow();
  engine::Vec3 GetColumnPos(int iColumn) const;
  // From its pool; none where that has no more.
  static engine::SceneObject* PutOnBoard(const std::string& strPool, engine::SceneObject& kContainer,
                                         const engine::Vec3& vPos, const engine::Quat& qRot = engine::kNoRotation);
  void CreateRandomBrick(int iLevel, const engine::Vec3& vPos);
  void CreateRandomItem(const engine::Vec3& vPos);
  Item* CreateItem(ItemType eType, const engine::Vec3& vPos);
  bool HasBricks() const;
  std::vector<engine::Ref<Brick>> GetBricks() const;
  float GetLowestEdge() const;  // of the bricks above the warning line, in rows; there must be some
  void RefreshWarning();
  void ShowWarning(bool bShow);
  void CheckClearance();
  void OnBrickDestroy(Brick& kBrick);

  // --- balls, items and buttons: block_game_events.cpp ---
  Ball* CreateBall(const engine::Vec3& vPos, const engine::Quat& qRot);
  BallCalls GetBallCalls();
  void OnBallTouchGround(Ball& kBall);
  void OnBallTouchItem(Ball& kBall, Item& kItem);
  void KeepForRound(Item& kItem);
  void Clone(Ball& kBall, Item& kItem);
  void Turn(Ball& kBall);
  engine::Routine HelpWanderingBall();
  void HelpBall(const engine::SceneObject& kBall);
  void DoHorizontalStrike(int iDamage, const engine::Vec3& vTarget);
  void DoVerticalStrike(int iDamage, const engine::Vec3& vTarget);
  void Strike(int iDamage, engine::Vec2 vFrom, engine::Vec2 vTo, const char* strEffect);
  void DoBomb(int iDamage, const engine::Vec3& vTarget, float fRadius, const char* strEffect);
  void OnUseItemFunc(BlockUseItem& kItem);
  void UseXPower();
  void UseExtraBall();
  void Upgrade(const BlockPrice& kPrice);
  void SpendParam(std::int32_t iParam, CommonCallBack funcSuccess);
  void UpdateUI();

  // --- the hero: block_game_skills.cpp ---
  void OnBallTouchBrick(Ball& kBall, Brick& kBrick);
  void DoSkill(const Ball& kBall, const Brick& kBrick);
  void FireColumns(const Ball& kBall, int iDamage);
  void FireAtStrongest(int iDamage);
  engine::Routine ProcessCheckCooltime(float fDuration);
  void AddXPower();
  engine::Routine ProcessXPower();
  BlockGameProjectile* CreateProjectile(const char* strResource, const engine::Vec3& vPos, const engine::Quat& qRot);

  // --- the end: block_game_end.cpp ---
  engine::Routine WatchScore();
  engine::Routine ProcessGameOver();
  engine::Routine ReviveByTicket();
  engine::Routine OfferContinue();
  engine::Routine EndByPlayer();
  engine::Routine ProcessRevive();
  void LockScreen(bool bLock);

  void PlayFX(std::string_view strEffect, const engine::Vec3& vPos) const;
  static void PlaySound(const std::string& strSound, int iChannel, float fVolume = 1);
  std::string HeroFX(const char* strEffect, int iNumber) const;
  std::string GetBallName() const;  // of the hero's balls

  static inline std::vector<BlockGameUserDataPtr> g_listReserveUserData;

  eHeroDefine m_eTestHero = eHeroDefine::Zunder;  // set by the scene, as the others up to the hero's group
  engine::Ref<engine::Camera> m_kControlCamera, m_kBoardCamera;
  engine::Ref<Panel_BlockHUD> m_kHUD;
  engine::Ref<LoadingUI> m_kLoadingUI;
  engine::Ref<engine::SceneObject> LoadingObject;
  engine::Ref<Weapon> m_kWeapon;
  engine::Ref<engine::SceneObject> m_transBoard;
  std::vector<engine::Ref<engine::SceneObject>> m_transWalls;  // left, top, right, bottom
  engine::Ref<engine::SceneObject> m_transBallContainer, m_transBrickBoard, m_transBrickContainer, m_transItemContainer;
  engine::Ref<BlockGamePlayer> m_kPlayer;
  engine::Ref<engine::SceneObject> m_spriteWarning;  // the warning line: an object of the scene, no sprite
  engine::Ref<engine::SceneObject> m_transGroupHero;

  BlockGameUserDataPtr m_kUserData;
  engine::Vec2 boardLeftBottom{0}, boardRightTop{0};
  engine::Vec3 m_vecBrickPosition{0};  // of a new row's first column
  State state = State::None;
  OneRoutine stateRoutine;
  engine::RoutineHandle m_processMoveFirstBall;
  bool isDragging = false;
  int m_iFinger = -1;  // that aims
  bool m_bPause = true;
  bool m_bLose = false;  // the bricks have come too far
  bool m_bLocked = false;
  int m_iLevel = 0, m_iScore = 0;
  int m_iLastRoundScore = 0;
  bool m_bCleared = false;  // this round's bonus has been given
  TimeHelper m_kLastBrickTouchTime{true};
  engine::Ref<Ball> m_kFirstFallenBall;
  std::vector<engine::Ref<Ball>> m_listClonedBalls;   // once is enough for each
  std::vector<engine::Ref<Item>> m_listTouchedItems;  // stay until the round's end
  engine::Ref<BlockGameHero> m_kHero;
  bool m_bReadySkill = true;
  bool m_bXPowerWaits = false;           // paid, and begins at the next aim
  std::set<std::int32_t> m_setSpending;  // ready items that the web server is asked for
  ServerTalk m_kServer;
};

}  // namespace client
