/*
 * Starts the run's scene for two users, runs application frames until the lockstep game has begun,
 * and then connects both runners to one pad and to helpers that revive them. After that the caller
 * steps the game with frame() or run(), or the whole application through its public member.
 */
#pragma once

#include <array>
#include <cstddef>
#include <vector>

#include "engine/core/ref.h"
#include "games/run/match/run_manager.h"
#include "games/run/runner/run_player.h"
#include "lockstep/play/input_control.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/player_base.h"
#include "tests/client_in_scene.h"

// The real scene with two runners, which plays by the stages' scripts. Its frames are the game's alone: nothing is
// drawn.
class RunMatch {
 public:
  RunMatch() {
    using client::eHeroDefine;
    client::RunManager::g_bTestPlay = true;
    client::RunManager::g_bAutoPlay = true;
    client::RunManager::ReserveUserData({{0, eHeroDefine::Zunder}, {1, eHeroDefine::Tobbel}});
    // The input control may not exist in the first frames, so the pad is offered after each one.
    while (!client::LockStepManager::ms_startGame) {
      application.frame(0.04f);
      // Before the first runner comes for it
      if (client::InputControl* input = client::InputControl::Instance()) input->AddPlayer(0, &m_kPad);
    }
    game = client::RunManager::Instance();
    // From here on a button press reaches both runners; until now the list was empty and a press
    // did nothing.
    for (int player : {0, 1}) m_kPad.runners.push_back(game->GetPlayer(player));
    for (std::size_t i = 0; i < m_listHelper.size(); ++i) {
      m_listHelper[i].runner = runners()[i];
      runners()[i]->DieHandler.Add<&Helper::GetUp>(m_listHelper[i], 0, false);
    }
  }

  // Handles the input before the game's turn and leaves application.frame() out.
  void frame() {
    client::InputControl::Instance()->onFrame();
    client::LockStepManager::Instance->GameFrameTurn();
  }
  void run(int frames) {
    for (int i = 0; i < frames; ++i) frame();
  }
  const std::vector<client::RunPlayer*>& runners() const { return m_kPad.runners; }

 private:
  // The scripts press the buttons of this device's player.
  struct BothRunners : client::PlayerBase, engine::Tracked {
    void Action_AButton() override { each(&PlayerBase::Action_AButton); }
    void Action_AButtonRelease() override { each(&PlayerBase::Action_AButtonRelease); }
    void Action_BButton() override { each(&PlayerBase::Action_BButton); }
    void Action_BButtonRelease() override { each(&PlayerBase::Action_BButtonRelease); }
    // The pointer names a virtual method of the base, so the call still ends in the runner's own
    // override.
    void each(void (PlayerBase::*action)()) const {
      for (client::RunPlayer* runner : runners) (runner->*action)();
    }
    std::vector<client::RunPlayer*> runners;
  };
  // Who dies goes on with full health.
  struct Helper {
    bool GetUp() {
      runner->Revive(client::IFloat::iOne);
      return true;
    }
    // Has to be set before GetUp() is registered, which uses it without a check.
    client::RunPlayer* runner = nullptr;
  };

  // Declared before application and therefore destroyed after it, as the scene's input control is
  // given this address.
  BothRunners m_kPad;
  std::array<Helper, 2> m_listHelper;

 public:
  client::ClientInScene application{"Run"};
  client::RunManager* game = nullptr;
};
