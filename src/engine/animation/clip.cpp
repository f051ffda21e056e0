/*
 * Samples keyed tracks and brings newly built clips into the shape that sampling relies on.
 * finishClip sends each bone track through finishTrack, which empties it if its lists don't match,
 * turns rotations to the nearer sign, adds missing smooth tangents and stretches the clip to the
 * last key. Track::sample checks none of this itself, so a clip has to be finished before it is
 * sampled.
 */
#include "engine/animation/clip.h"

#include <algorithm>
#include <cmath>

#include "engine/core/find.h"
#include "engine/scene/description.h"

namespace engine {
namespace {

// Where the straight way between two rotations differs visibly from the arc.
constexpr float kWideTurn = 0.97f;

Vec3 join(const Vec3& a, const Vec3& b, float share) { return a + (b - a) * share; }

Quat join(const Quat& a, const Quat& b, float share) {
  // For unit quaternions the dot product is the cosine of half the turn between them, so 0.97
  // stands for about 28 degrees. Smaller turns get by with a straight blend.
  if (glm::dot(a, b) < kWideTurn) return glm::slerp(a, b, share);
  return glm::normalize(a * (1 - share) + b * share);
}

Vec3 tidied(const Vec3& value) { return value; }
Quat tidied(const Quat& value) { return glm::normalize(value); }

// Equal neighbouring times pass: upper_bound in sample() never picks a span of no length, so
// nothing is divided by zero there.
template <class T>
bool fits(const Track<T>& track) {
  const std::size_t count = track.times.size();
  const bool tangents = track.inTangents.size() == track.outTangents.size() &&
                        (track.inTangents.empty() || track.inTangents.size() == count);
  return track.values.size() == count && tangents && std::is_sorted(track.times.begin(), track.times.end()) &&
         std::all_of(track.times.begin(), track.times.end(), [](float time) { return std::isfinite(time); });
}

void alignNeighbours(Track<Vec3>&) {}

// q and -q are the same rotation, but a blend between them would leave the short way. Each key is
// compared with the already corrected one before it, so a flip carries on down the list.
void alignNeighbours(Track<Quat>& track) {
  for (std::size_t i = 1; i < track.values.size(); ++i) {
    if (glm::dot(track.values[i - 1], track.values[i]) >= 0) continue;
    track.values[i] = -track.values[i];
    if (track.inTangents.empty()) continue;
    track.inTangents[i] = -track.inTangents[i];
    track.outTangents[i] = -track.outTangents[i];
  }
}

// Each key is passed in the direction from the one before to the one after. The ends are at rest, unless
// the movement goes round.
template <class T>
void makeTangents(Track<T>& track, bool loops) {
  const std::size_t count = track.times.size();
  track.inTangents.assign(count, T{} * 0.0f);
  for (std::size_t i = 1; i + 1 < count; ++i) {
    const float span = track.times[i + 1] - track.times[i - 1];
    if (span > 0) track.inTangents[i] = (track.values[i + 1] - track.values[i - 1]) * (1 / span);
  }
  // In a loop the last span leads into the first: keys at 0, 1 and 3 with values 0, 1 and 6 give
  // both ends (1 + 5) / 3 = 2 a second.
  if (loops && count > 2) {
    const float span = track.times[1] - track.times[0] + track.times[count - 1] - track.times[count - 2];
    const T across = track.values[1] - track.values[0] + track.values[count - 1] - track.values[count - 2];
    if (span > 0) track.inTangents.front() = track.inTangents.back() = across * (1 / span);
  }
  track.outTangents = track.inTangents;
}

template <class T>
void finishTrack(Track<T>& track, Clip& clip) {
  if (!fits(track)) track = {};
  if (track.empty()) return;
  // Has to come before makeTangents, which would take a change of sign for a steep movement.
  alignNeighbours(track);
  if (track.joining == Joining::Smooth && track.inTangents.empty()) {
    makeTangents(track, clip.wrap == WrapMode::Loop);
  }
  clip.length = std::max(clip.length, track.times.back());
}

}  // namespace

template <class T>
T Track<T>::sample(float time) const {
  const std::size_t next = static_cast<std::size_t>(std::upper_bound(times.begin(), times.end(), time) - times.begin());
  if (next == 0) return values.front();
  if (next == times.size() || joining == Joining::Step) return values[next - 1];
  const float length = times[next] - times[next - 1];
  const float u = (time - times[next - 1]) / length;
  if (joining == Joining::Linear) return join(values[next - 1], values[next], u);
  // Cubic Hermite weights. Tangents are per second, hence the factor length; halfway the four
  // weights are 0.5, length / 8, 0.5 and -length / 8.
  const float u2 = u * u, u3 = u2 * u;
  return tidied(values[next - 1] * (2 * u3 - 3 * u2 + 1) + outTangents[next - 1] * ((u3 - 2 * u2 + u) * length) +
                values[next] * (3 * u2 - 2 * u3) + inTangents[next] * ((u3 - u2) * length));
}
template struct Track<Vec3>;
template struct Track<Quat>;

void ValueTrack::describe(Description& d) {
  d.field("object", &ValueTrack::object).field("component", &ValueTrack::component);
  d.field("field", &ValueTrack::field).field("curve", &ValueTrack::curve);
}

void ClipEvent::describe(Description& d) {
  d.field("time", &ClipEvent::time).field("function", &ClipEvent::function).field("text", &ClipEvent::text);
  d.field("number", &ClipEvent::number).field("value", &ClipEvent::value);
}

void Clip::describe(Description& d) {
  d.field("length", &Clip::length).field("wrap", &Clip::wrap);
  d.field("values", &Clip::values).field("events", &Clip::events);
}

void finishClip(Clip& clip) {
  for (BoneTracks& bone : clip.bones) {
    finishTrack(bone.position, clip);
    finishTrack(bone.rotation, clip);
    finishTrack(bone.scale, clip);
  }
  for (const ValueTrack& value : clip.values) {
    if (!value.curve.empty()) clip.length = std::max(clip.length, value.curve.keys().back().time);
  }
  // Stable, so that events at the same time keep the order they were given in.
  std::stable_sort(clip.events.begin(), clip.events.end(),
                   [](const ClipEvent& a, const ClipEvent& b) { return a.time < b.time; });
  if (!clip.events.empty()) clip.length = std::max(clip.length, clip.events.back().time);
  // Comes last, because std::max keeps a NaN that the length came in with.
  if (!std::isfinite(clip.length) || clip.length < 0) clip.length = 0;
}

std::shared_ptr<const Clip> ClipSet::find(std::string_view clipName) const {
  return findBy(clips, clipName, &Clip::name);
}

}  // namespace engine
