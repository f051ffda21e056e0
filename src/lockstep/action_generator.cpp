/*
 * Keeps a stock of action bundles and converts between a bundle and its byte form. GenActions
 * draws its bundle from the stock through GetActionNet, and Restore takes used ones back. Both
 * directions share one byte buffer, so each call overwrites what the one before it left there.
 */
#include "lockstep/action_generator.h"

#include <algorithm>
#include <cstddef>
#include <string>
#include <utility>

#include "engine/core/log.h"

namespace client {

ActionGenerator::ActionGenerator() {
  constexpr int kBundles = 4;
  for (int i = 0; i < kBundles; ++i) Restore(std::make_unique<LockStepActionNet>());
}

std::unique_ptr<LockStepActionNet> ActionGenerator::GetActionNet() {
  if (m_listCacheActionNet.empty()) return std::make_unique<LockStepActionNet>();
  std::unique_ptr<LockStepActionNet> bundle = std::move(m_listCacheActionNet.back());
  m_listCacheActionNet.pop_back();
  // Only the actions are cleared. The other fields may still hold what the last user wrote, so the
  // caller has to set them.
  bundle->m_listActions.clear();
  return bundle;
}

// Must not be null, since GetActionNet dereferences what it takes from the stock.
void ActionGenerator::Restore(std::unique_ptr<LockStepActionNet> kUsedAction) {
  m_listCacheActionNet.push_back(std::move(kUsedAction));
}

std::span<const std::uint8_t> ActionGenerator::GetBytes(const LockStepActionNet& bundle) {
  // The number of actions travels as the buffer's ID, from which GenActions takes its loop count.
  m_kBytes.Clear(static_cast<std::uint16_t>(bundle.m_listActions.size()));
  m_kBytes.Write(bundle.Frame);
  m_kBytes.Write(bundle.PlayerID);
  m_kBytes.Write(bundle.NetworkAverageData);
  m_kBytes.Write(bundle.RuntimeAverageData);
  for (const LockStepAction& action : bundle.m_listActions) {
    m_kBytes.Write(static_cast<std::uint8_t>(action.id));
    action.GenMyData(m_kBytes);
  }
  return m_kBytes.GetPacketBuffer();
}

std::unique_ptr<LockStepActionNet> ActionGenerator::GenActions(std::span<const std::uint8_t> src) {
  if (!m_kBytes.CopyBuffer(src)) {
    engine::logWarning("A bundle of actions with " + std::to_string(src.size()) + " bytes was refused.");
    return nullptr;
  }
  std::unique_ptr<LockStepActionNet> bundle = GetActionNet();
  // The fields are read in the order in which GetBytes writes them, so a change to one side needs
  // the other.
  bundle->Frame = m_kBytes.Read(std::int32_t{-1});
  bundle->PlayerID = m_kBytes.Read(std::uint8_t{0});
  bundle->NetworkAverageData = m_kBytes.Read(std::int16_t{-1});
  bundle->RuntimeAverageData = m_kBytes.Read(std::int16_t{-1});

  // The count comes from the bytes, so it is capped at kMostActions.
  const std::size_t count = std::min<std::size_t>(m_kBytes.GetID(), LockStepActionNet::kMostActions);
  for (std::size_t i = 0; i < count; ++i) {
    LockStepAction action{static_cast<eLockStepAction>(m_kBytes.Read(std::uint8_t{0}))};
    if (action.id >= eLockStepAction::Count) continue;
    action.SetFromByte(m_kBytes);
    bundle->m_listActions.push_back(action);
  }
  return bundle;
}

}  // namespace client
