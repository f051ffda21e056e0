#include "fishing/play/fishing_rope.h"

#include <algorithm>
#include <cstddef>

namespace client {
namespace {

constexpr engine::Vec3 kFall{0, -9.8f, 0};
constexpr float kLongestStep = 1.0f / 60;
constexpr int kMostSteps = 4;         // after a pause it doesn't catch up
constexpr float kMotionKept = 0.97f;  // by the air, each step
constexpr float kPull = 0.9f;         // of a link at the one above it; without it the end would whip about for seconds

}  // namespace

void FishingRope::Initialize(std::span<const engine::Ref<engine::SceneObject>> listLink) {
  m_listLink.clear();
  for (const auto& object : listLink) {
    const engine::Vec3 position = object->position();
    const float length = m_listLink.empty() ? 0 : glm::distance(position, m_listLink.back().vPosition);
    m_listLink.push_back({object, length, position, position});
  }
}

void FishingRope::Follow() {
  for (Link& link : m_listLink) {
    if (link.kObject) link.vPosition = link.vLast = link.kObject->position();
  }
}

void FishingRope::Swing(float fDelta) {
  if (m_listLink.empty() || !m_listLink.front().kObject) return;
  m_listLink.front().vPosition = m_listLink.front().kObject->position();
  const int steps = std::clamp(static_cast<int>(fDelta / kLongestStep + 0.5f), 1, kMostSteps);
  for (int i = 0; i < steps; ++i) Step(std::min(fDelta / static_cast<float>(steps), kLongestStep));
}

void FishingRope::Step(float fDelta) {
  for (std::size_t i = 1; i < m_listLink.size(); ++i) {
    Link& link = m_listLink[i];
    const engine::Vec3 motion = (link.vPosition - link.vLast) * kMotionKept;
    link.vLast = link.vPosition;
    link.vPosition += motion + kFall * (fDelta * fDelta);
    // The rope doesn't stretch.
    Link& above = m_listLink[i - 1];
    const engine::Vec3 free = link.vPosition;
    link.vPosition = above.vPosition + engine::normalizedOrZero(free - above.vPosition) * link.fLength;
    above.vLast += (link.vPosition - free) * kPull;
  }
}

}  // namespace client
