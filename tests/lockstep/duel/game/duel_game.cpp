/*
 * Runs a match of two figures as a scene component, whether the players come from a lobby or meet
 * in a relay room by themselves. onStart places the figures and runs Begin, which awaits Meet
 * where there was no lobby, then StartMatch, and then sends GetChoice() to the match as an action.
 * UseReadyItem compares such numbers with the local one, and onFrame shows a mismatch before
 * anything else. What the lobby chose reaches GetChoice only through globals that kRow's functions
 * fill, so they have to be filled before the match starts.
 */
#include "tests/lockstep/duel/game/duel_game.h"

#include <array>

#include "avatar/mmo_custom_actor.h"
#include "engine/relay/relay_client.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "lobby/common_game_manager_util.h"
#include "lockstep/play/input_control.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/lockstep_view.h"
#include "lockstep/play/relay_manager.h"
#include "net/web/recv_global_data.h"

namespace client {

void DuelGame::describe(engine::Description& d) {
  d.field("m_transFirst", &DuelGame::m_transFirst).field("m_transSecond", &DuelGame::m_transSecond);
  d.field("m_kStatus", &DuelGame::m_kStatus);
  d.field("m_kFirstScore", &DuelGame::m_kFirstScore).field("m_kSecondScore", &DuelGame::m_kSecondScore);
  d.operation("OnItem", &DuelGame::OnItem).operation("OnContinue", &DuelGame::OnContinue);
  d.operation("OnEnd", &DuelGame::OnEnd);
}

namespace {

// What the lobby has handed over.
HeroMap g_dicHero;
// Indexed by iPlayerID, which therefore has to be 0 or 1.
std::array<ReadyData, 2> g_listReadyData;

}  // namespace

// Difficulty, heroes and ready data in one number, which both devices must have.
std::uint8_t DuelGame::GetChoice() {
  std::uint32_t choice = static_cast<std::uint32_t>(CommonGameManagerUtil::ms_iDifficultyLevel);
  // Order counts, as each step multiplies what came before: 2 followed by 10 gives 2 * 31 + 10 =
  // 72, but 10 followed by 2 gives 312. Unsigned arithmetic wraps on overflow, so long input stays
  // well defined and gives the same number on both devices.
  const auto add = [&choice](std::int64_t value) { choice = choice * 31 + static_cast<std::uint32_t>(value); };
  for (const auto& [player, hero] : g_dicHero) add(player * 10 + static_cast<int>(hero));
  for (const ReadyData& data : g_listReadyData) {
    add(data.lUserIDX);
    for (const std::int32_t value : data.iParams.GetAll()) add(value);
  }
  // The remainder is 0 to 250 and fits the byte, for example 1000 % 251 = 247. Unequal numbers
  // prove that the choices differ; equal ones make it only likely that they agree.
  return static_cast<std::uint8_t>(choice % 251);
}

// These lambdas capture nothing, so what the lobby passes in is kept in the globals above and not
// in a DuelGame, which needn't exist yet.
const MiniGame DuelGame::kRow{
    .strScene = "duel",
    .strVideo = "/Video/Shooting/charplay/",
    .GetReadyItemDesc = [](const std::string&, int item,
                           int level) { return std::to_string(item) + " at level " + std::to_string(level); },
    .ReserveUserData = [](const HeroMap& heroes) { g_dicHero = heroes; },
    .SetReadyData = [](const ReadyData& data) { g_listReadyData[static_cast<std::size_t>(data.iPlayerID)] = data; },
    .GetScore = [] { return std::int64_t{1500}; },
    .GetHeroType = [] { return eHeroDefine::Korrin; },
    .GetWinnerName = [] { return RecvGlobalData::Instance().m_strNickname; }};

bool DuelGame::IsPlaying() const {
  return LockStepManager::ms_startGame && LockStepManager::GetPlayerCount() == kMostLockStepPlayers;
}
// Also true throughout a started single game, which is why onFrame asks for ms_singleGame before
// it speaks of a friend who left.
bool DuelGame::IsAlone() const { return LockStepManager::ms_startGame && !IsPlaying(); }

// The true keeps UseReadyItem from taking the 1 for a device's choice.
void DuelGame::OnItem() { LockStepManager::Instance->AddUseReadyItemAction(1, true); }
void DuelGame::OnContinue() { LockStepManager::Instance->AddGameOverContinue(); }
void DuelGame::OnEnd() { CommonGameManagerUtil::GameEnd(); }

void DuelGame::onStart() {
  figures[0].position = IVector3::Left * IFloat::iThree;
  figures[1].position = IVector3::Right * IFloat::iThree;
  run(Begin());
}

engine::Routine DuelGame::Meet() {
  const bool bCreate = ms_eMeeting == eMeeting::Creates;
  LockStepManager::ms_singleGame = false;
  // The two devices need different ids, and the room's creator takes 0.
  LockStepManager::ms_iMyPlayerID = bCreate ? 0 : 1;
  FrameTimer::SetFrameTick(false);
  LockStepView::ms_listSceneLoadingReady.clear();
  RelayManager* relay = RelayManager::Instance();
  relay->ConnectServer({}, {});
  while (!RelayManager::ms_bConnected) co_await engine::nextFrame();
  const engine::RelayClient& client = engine::RelayClient::of(world());
  if (bCreate) relay->CreateRoom("meadow", {}, {});
  // Looks twice a second until both are members. The creator asks for the room once, while the
  // joiner repeats its request as long as it isn't in a room.
  while (client.members().size() < 2) {
    // The friend may still be on the way to create it.
    if (!bCreate && !client.inRoom()) relay->JoinRoom("meadow", {}, {});
    co_await engine::waitSeconds(0.5f);
  }
}

engine::Routine DuelGame::Begin() {
  if (ms_eMeeting != eMeeting::InLobby) co_await Meet();
  co_await StartMatch(*this, nullptr, nullptr);
  // Skipped in a single game, where there is no second device to compare with.
  if (IsPlaying()) LockStepManager::Instance->AddUseReadyItemAction(GetChoice(), false);
}

// With bSuccess false the action carries a device's choice from the lobby, which must be the same on both.
void DuelGame::UseReadyItem(int iPlayerID, int iItemIndex, bool bSuccess) {
  // Nothing sets the flag back to true, so one differing choice marks the whole match. The base
  // class gets the action in either case.
  if (!bSuccess && iItemIndex != GetChoice()) m_bChoseAlike = false;
  TwoFigures::UseReadyItem(iPlayerID, iItemIndex, bSuccess);
}

void DuelGame::AddPlayers() {
  // Goes by the player count, so a single game gives input to the first figure only.
  for (int i = 0; i < LockStepManager::GetPlayerCount(); ++i) {
    figures[static_cast<std::size_t>(i)].sinceTap.Reset();
    InputControl::Instance()->AddPlayer(i, &Of(i));
  }
}

// --- what is seen of it ---

void DuelGame::onFrame() {
  if (m_kStatus && !m_bChoseAlike) {
    m_kStatus->setText("The devices differ");
  } else if (m_kStatus) {
    // Before the start neither IsPlaying nor IsAlone holds, which gives "Waiting".
    m_kStatus->setText(IsPlaying()                      ? "Play together!"
                       : !IsAlone()                     ? "Waiting"
                       : LockStepManager::ms_singleGame ? "Play!"
                                                        : "Your friend has left");
  }
  Show(figures[0], m_transFirst.get(), m_kFirstScore.get());
  Show(figures[1], m_transSecond.get(), m_kSecondScore.get());
}

void DuelGame::Show(const Figure& kFigure, engine::SceneObject* transFigure, engine::Label* kScore) {
  constexpr float kScale = 0.42f;
  // Fixed-point values become floats here for display only and nothing flows back, so rounding
  // can't make the devices' games differ. A figure at x = 3 is drawn at 3 * 0.42 = 1.26.
  transFigure->setLocalPosition(kFigure.position.AsVector3() * kScale);
  transFigure->setLocalEuler({0, kFigure.angle.AsFloat(), 0});
  const bool walks = !kFigure.speed.IsZero();
  transFigure->get<MMOCustomActor>()->PlayAnimation(walks ? "Walk" : "Idle", 0.15f);
  kScore->setText("A " + std::to_string(kFigure.taps[0]) + "   B " + std::to_string(kFigure.taps[1]) + "   C " +
                  std::to_string(kFigure.taps[2]) + "   ❤ " + std::to_string(kFigure.life));
}

}  // namespace client
