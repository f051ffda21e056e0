/*
 * Brings two devices together over the relay and starts the match step by step, without a lobby.
 * onStart places the figures and runs Begin, which sets the match's static state, awaits Meet
 * until two members are in the room, and then prepares the simulator, view and input before the
 * game starts. From then on the lockstep manager drives the figures, and onFrame only reads them
 * to move the scene objects and fill the labels. ms_bCreate has to be set before onStart, as it
 * decides both the player id and who opens the room.
 */
#include "tests/lockstep/duel/play/duel_game.h"

#include "avatar/mmo_custom_actor.h"
#include "engine/relay/relay_client.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "lockstep/play/input_control.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/lockstep_view.h"
#include "lockstep/play/relay_manager.h"

namespace client {

void DuelGame::describe(engine::Description& d) {
  d.field("m_transFirst", &DuelGame::m_transFirst).field("m_transSecond", &DuelGame::m_transSecond);
  d.field("m_kStatus", &DuelGame::m_kStatus);
  d.field("m_kFirstScore", &DuelGame::m_kFirstScore).field("m_kSecondScore", &DuelGame::m_kSecondScore);
  d.operation("OnItem", &DuelGame::OnItem).operation("OnContinue", &DuelGame::OnContinue);
}

// Needs a started match at full strength. When the friend drops out, the count falls and IsAlone
// becomes true instead.
bool DuelGame::IsPlaying() const {
  return LockStepManager::ms_startGame && LockStepManager::GetPlayerCount() == kMostLockStepPlayers;
}
bool DuelGame::IsAlone() const { return LockStepManager::ms_startGame && !IsPlaying(); }

void DuelGame::OnItem() { LockStepManager::Instance->AddUseReadyItemAction(1, true); }
void DuelGame::OnContinue() { LockStepManager::Instance->AddGameOverContinue(); }

void DuelGame::onStart() {
  figures[0].position = IVector3::Left * IFloat::iThree;
  figures[1].position = IVector3::Right * IFloat::iThree;
  run(Begin());
}

engine::Routine DuelGame::Meet() {
  RelayManager* relay = RelayManager::Instance();
  relay->ConnectServer({}, {});
  while (!RelayManager::ms_bConnected) co_await engine::nextFrame();
  const engine::RelayClient& client = engine::RelayClient::of(world());
  // Asked for once, unlike the joiner's request below, which is repeated until it is in the room.
  if (ms_bCreate) relay->CreateRoom("meadow", {}, {});
  while (client.members().size() < 2) {
    // The friend may still be on the way to create it.
    if (!ms_bCreate && !client.inRoom()) relay->JoinRoom("meadow", {}, {});
    co_await engine::waitSeconds(0.5f);
  }
}

engine::Routine DuelGame::Begin() {
  LockStepManager::ms_singleGame = false;
  LockStepManager::ms_iMyPlayerID = ms_bCreate ? 0 : 1;
  FrameTimer::SetFrameTick(false);
  // Static, so it could still hold entries from an earlier match. It is emptied before connecting,
  // because clearing it after Meet could wipe out the friend's report and leave the wait for
  // IsReady hanging.
  LockStepView::ms_listSceneLoadingReady.clear();
  co_await Meet();

  LockStepManager* match = LockStepManager::Instance.get();
  match->SetSimulator(this);
  co_await engine::nextFrame();
  RelayManager::Instance()->CreateLockstepView();
  // Both figures get an input entry, whichever of them this device steers, and their tap timers
  // start afresh.
  for (int i = 0; i < 2; ++i) {
    figures[static_cast<std::size_t>(i)].sinceTap.Reset();
    InputControl::Instance()->AddPlayer(i, &Of(i));
  }
  match->PrepGameStart();
  // Uses the view created above, so that step has to come first. Each device reports its own id
  // and then waits for IsReady, so a quick one doesn't run ahead.
  LockStepView::Instance->Send_ReadyGameSceneLoading(LockStepManager::ms_iMyPlayerID);
  while (!LockStepView::IsReady()) co_await engine::nextFrame();
  co_await engine::waitSeconds(1);
  match->GameStart();
}

// --- what is seen of it ---

void DuelGame::onFrame() {
  if (m_kStatus) {
    // IsAlone is asked second: before the start both are false and the text is "Waiting for a
    // friend".
    m_kStatus->setText(IsPlaying() ? "Play together!" : IsAlone() ? "Your friend has left" : "Waiting for a friend");
  }
  Show(figures[0], m_transFirst.get(), m_kFirstScore.get());
  Show(figures[1], m_transSecond.get(), m_kSecondScore.get());
}

void DuelGame::Show(const Figure& kFigure, engine::SceneObject* transFigure, engine::Label* kScore) {
  constexpr float kScale = 0.42f;
  transFigure->setLocalPosition(kFigure.position.AsVector3() * kScale);
  transFigure->setLocalEuler({0, kFigure.angle.AsFloat(), 0});
  // The animation follows from the simulated speed, so a figure steered from the other device
  // walks here too.
  const bool walks = !kFigure.speed.IsZero();
  transFigure->get<MMOCustomActor>()->PlayAnimation(walks ? "Walk" : "Idle", 0.15f);
  kScore->setText("A " + std::to_string(kFigure.taps[0]) + "   B " + std::to_string(kFigure.taps[1]) + "   C " +
                  std::to_string(kFigure.taps[2]) + "   ❤ " + std::to_string(kFigure.life));
}

}  // namespace client
