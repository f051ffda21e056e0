/*
 * Plays back received points with a delay, so that there is usually a next point to move toward.
 * Begin, Add and End note each point with the time it came; GetPosition looks back by the delay
 * and curves between the points around that moment. The delay grows with the longest gap and falls
 * back to 0 only in Stay.
 */
#include "games/voxel/actors/received_way.h"

#include <algorithm>
#include <cstddef>

#include "engine/core/clock.h"

namespace client {
namespace {

constexpr double kLongestDelay = 0.3;

double Now() { return engine::Clock::current().preciseTime(); }

}  // namespace

void ReceivedWay::Stay(engine::Vec3 vPlace) {
  m_listPoint.assign(1, {Now(), vPlace});
  m_dDelay = 0;
  m_bGoesOn = false;
}

void ReceivedWay::Begin(engine::Vec3 vPlace) {
  // If the last point is still ahead of the time shown, the new way is joined to it; otherwise the
  // old one has been shown to its end and the delay can start afresh.
  const bool isShown = Now() - m_dDelay < m_listPoint.back().dTime;
  isShown ? Add(vPlace) : Stay(vPlace);
  m_bGoesOn = true;
}

void ReceivedWay::End(engine::Vec3 vPlace) {
  Add(vPlace);
  m_bGoesOn = false;
}

void ReceivedWay::Add(engine::Vec3 vPlace) {
  const double now = Now();
  Point& last = m_listPoint.back();
  if (now == last.dTime) {  // several have come at once: only the newest counts
    last.vPlace = vPlace;
    return;
  }
  // A gap of 0.1 seconds makes the delay at least 0.1; one of 2 seconds counts as 0.3.
  m_dDelay = std::min(std::max(m_dDelay, now - last.dTime), kLongestDelay);
  while (m_listPoint.size() > 2 && m_listPoint[2].dTime < now - m_dDelay) m_listPoint.erase(m_listPoint.begin());
  m_listPoint.push_back({now, vPlace});
}

engine::Vec3 ReceivedWay::GetPosition() const {
  const double time = Now() - m_dDelay;
  const auto after = std::ranges::upper_bound(m_listPoint, time, {}, &Point::dTime);
  // The moment shown lies before the first point, so it waits there.
  if (after == m_listPoint.begin()) return after->vPlace;
  if (after == m_listPoint.end()) return m_listPoint.back().vPlace;
  const auto next = static_cast<std::size_t>(after - m_listPoint.begin());
  const Point &from = m_listPoint[next - 1], &to = m_listPoint[next];
  const auto seconds = static_cast<float>(to.dTime - from.dTime);
  // The curve runs from 0 to 1, so velocities a second are scaled by the length of this part.
  // Showing 4.9 between points at 4.8 and 5.0 is half the way.
  return engine::hermite(from.vPlace, GetVelocity(next - 1) * seconds, to.vPlace, GetVelocity(next) * seconds,
                         static_cast<float>(time - from.dTime) / seconds);
}

engine::Vec3 ReceivedWay::GetVelocity(std::size_t uPoint) const {
  // The first and last points have one neighbour only and stand in for the other.
  const Point& before = m_listPoint[uPoint > 0 ? uPoint - 1 : 0];
  const Point& after = m_listPoint[std::min(uPoint + 1, m_listPoint.size() - 1)];
  return (after.vPlace - before.vPlace) / static_cast<float>(after.dTime - before.dTime);
}

}  // namespace client
