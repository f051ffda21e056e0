/*
 * Carries out one player's action and turns its data into bytes and back. The table kKinds says
 * for each kind whether it has an angle and what it calls on the hero, and running, writing and
 * reading all go by it, so they agree. The id isn't among the bytes written here: it must be set
 * before SetFromByte, which needs it to know the fields.
 */
#include "lockstep/lockstep_action.h"

#include <array>
#include <cstddef>

#include "lockstep/byte_array_generator.h"
#include "lockstep/lockstep_simulator.h"
#include "lockstep/player_base.h"

namespace client {
namespace {

using HeroCall = void (PlayerBase::*)();

// What a kind does to its player's hero: the stick's angle first, then up to two calls.
struct ActionKind {
  // Also decides whether the angle is part of the message.
  bool angle = false;
  HeroCall first = nullptr;
  HeroCall second = nullptr;
};

using P = PlayerBase;
// Rows must stand in the order of eLockStepAction, since the id is the index. Rows left out at the
// end would be filled with empty kinds without an error, so a new kind needs its row here even if
// it does nothing to the hero.
constexpr std::array<ActionKind, static_cast<std::size_t>(eLockStepAction::Count)> kKinds = {{
    {},                                                    // NoAction
    {true},                                                // StickAction
    {false, &P::Action_JoyStickStop},                      // StickStopAction
    {false, &P::Action_AButton},                           // AButtonAction
    {false, &P::Action_BButton},                           // BButtonAction
    {true, &P::Action_AButton},                            // StickAButtonAction
    {true, &P::Action_BButton},                            // StickBButtonAction
    {false, &P::Action_AButtonPress},                      // AButtonPressAction
    {false, &P::Action_AButtonRelease},                    // AButtonReleaseAction
    {true, &P::Action_AButtonPress},                       // StickAButtonPressAction
    {true, &P::Action_AButtonRelease},                     // StickAButtonReleaseAction
    {true, &P::Action_BButtonPress},                       // StickBButtonPressAction
    {true, &P::Action_BButtonRelease},                     // StickBButtonReleaseAction
    {false, &P::Action_BButtonPress},                      // BButtonPressAction
    {false, &P::Action_BButtonRelease},                    // BButtonReleaseAction
    {false, &P::Action_AButton, &P::Action_AButtonPress},  // AButtonWithPressAction
    {true, &P::Action_AButton, &P::Action_AButtonPress},   // StickAButtonWithPressAction
    {false, &P::Action_BButton, &P::Action_BButtonPress},  // BButtonWithPressAction
    {true, &P::Action_BButton, &P::Action_BButtonPress},   // StickBButtonWithPressAction
    {},                                                    // UseReadyItemAction
    {},                                                    // GameOverContinueAction
    {false, &P::Action_CButton},                           // CButtonAction
}};

// Needs an id below Count.
const ActionKind& KindOf(eLockStepAction id) { return kKinds[static_cast<std::size_t>(id)]; }

}  // namespace

bool LockStepAction::CarriesAngle() const { return KindOf(id).angle; }

void LockStepAction::ProcessAction(int iPlayerID, PlayerBase* kPlayer, LockStepSimulator* kGame) const {
  // The two kinds that concern the game come before the check for a hero, so they work for a
  // player who has none. Their rows in the table are empty, so nothing further happens to a hero
  // that is there.
  if (kGame != nullptr && id == eLockStepAction::UseReadyItemAction) {
    kGame->UseReadyItem(iPlayerID, m_iItemIndex, m_bSuccess);
  }
  if (kGame != nullptr && id == eLockStepAction::GameOverContinueAction) kGame->GameOverContinue(iPlayerID);
  if (kPlayer == nullptr) return;
  const ActionKind& kind = KindOf(id);
  // The angle comes before the calls, so the hero has it when they run.
  // StickAButtonWithPressAction gives the angle, then Action_AButton, then Action_AButtonPress.
  if (kind.angle) kPlayer->Action_JoyStickAngle(m_iAngle);
  for (const HeroCall call : {kind.first, kind.second}) {
    if (call != nullptr) (kPlayer->*call)();
  }
}

void LockStepAction::GenMyData(ByteArrayGenerator& writer) const {
  // The fields have no marks of their own in the message, so their order and sizes must match
  // SetFromByte. Most kinds without an angle write nothing at all.
  if (CarriesAngle()) writer.Write(m_iAngle.Value);
  if (id != eLockStepAction::UseReadyItemAction) return;
  writer.Write(m_iItemIndex);
  writer.Write(static_cast<std::uint8_t>(m_bSuccess));
}

void LockStepAction::SetFromByte(ByteArrayGenerator& reader) {
  // An angle that is missing from the message becomes minus one. Kinds without an angle leave
  // m_iAngle as it was.
  if (CarriesAngle()) m_iAngle.Value = reader.Read(IFloat::iMinusOne.Value);
  if (id != eLockStepAction::UseReadyItemAction) return;
  m_iItemIndex = reader.Read(std::uint8_t{0});
  // Just the value 1 counts as success; a missing byte reads as 0 and so as a failure.
  m_bSuccess = reader.Read(std::uint8_t{0}) == 1;
}

}  // namespace client
