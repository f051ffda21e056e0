/*
 * Stores whole numbers by flag ID and tells listeners of each write, so that they can test their
 * conditions again with CheckFlag.
 */
#include "village/ghosts/mmo_ghost_blackboard.h"

#include "engine/scene/description.h"

namespace client {

void MMOGhostBlackboard::describe(engine::Description& d) { d.field("m_dicFlag", &MMOGhostBlackboard::m_dicFlag); }

void MMOGhostBlackboard::SetFlag(std::int32_t iID, std::int32_t iValue) {
  m_dicFlag[iID] = iValue;
  // Run after the value is stored, so a listener that reads the flag gets the new one.
  onFlagChanged.run();
}

std::int32_t MMOGhostBlackboard::GetFlag(std::int32_t iID) const {
  const auto found = m_dicFlag.find(iID);
  // Looking it up with find keeps a mere read from adding an entry.
  return found != m_dicFlag.end() ? found->second : 0;
}

bool MMOGhostBlackboard::CheckFlag(std::int32_t iID, std::int32_t iCompareValue, eFlagOperator eOperator) const {
  const std::int32_t value = GetFlag(iID);
  switch (eOperator) {
    case eFlagOperator::Disabled:
      return true;
    case eFlagOperator::Less:
      return value < iCompareValue;
    case eFlagOperator::Equal:
      return value == iCompareValue;
    case eFlagOperator::LessEqual:
      return value <= iCompareValue;
    case eFlagOperator::Greater:
      return value > iCompareValue;
    case eFlagOperator::NotEqual:
      return value != iCompareValue;
    case eFlagOperator::GreaterEqual:
      return value >= iCompareValue;
  }
  // Reached only by a number outside the enum, which counts as not met.
  return false;
}

}  // namespace client
