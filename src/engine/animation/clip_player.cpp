/*
 * Keeps a list of clip states and mixes the enabled ones into one pose. Playing, fading and
 * queueing only change flags, times, weights and the queue; animate() does the work of a frame: it
 * starts what is pending or queued, advances times and fades, fires events, samples the pose and
 * then switches off what has ended. states() takes in newly assigned clip sets on demand, so
 * lookups by name go through it.
 */
#include "engine/animation/clip_player.h"

#include <algorithm>
#include <limits>

#include "engine/animation/clip_time.h"
#include "engine/core/find.h"
#include "engine/scene/description.h"

namespace engine {
namespace {

// The margin counts in clip time: with a length of 2 and 0.3 before, a forward clip is at its end
// from 1.7 on, a backward one from 0.3 down.
bool atEnd(const ClipState& state, float before = 0) {
  if (state.wrap == WrapMode::Loop || state.wrap == WrapMode::PingPong) return false;
  return state.speed < 0 ? state.time <= before : state.time >= state.length() - before;
}

}  // namespace

// --- the clips ---

void ClipPlayer::describe(Description& d) {
  d.field("clips", &ClipPlayer::clips).field("defaultClip", &ClipPlayer::defaultClip);
  d.field("playsAtStart", &ClipPlayer::playsAtStart).field("addsToRest", &ClipPlayer::addsToRest);
}

void ClipPlayer::onEnable() {
  Animated::onEnable();
  startPending_ = true;
  playAtStart();
}

// Clips may come after the component was added.
void ClipPlayer::playAtStart() {
  // While play() finds no clip the start stays pending, and animate() tries again each frame.
  if (startPending_ && automatic_ && playsAtStart) startPending_ = !play();
}

// setsTaken_ moves on before addClip, which calls back in here and would otherwise take the same
// set again without end. States are held by pointer, so current_ stays valid while the list grows.
const std::vector<std::unique_ptr<ClipState>>& ClipPlayer::states() {
  while (setsTaken_ < clips.size()) {
    const std::shared_ptr<const ClipSet> set = clips[setsTaken_++];
    if (!set) continue;
    for (const auto& clip : set->clips) addClip(clip);
  }
  return states_;
}

ClipState* ClipPlayer::state(std::string_view name) { return findBy(states(), name, &ClipState::name); }

ClipState* ClipPlayer::addClip(std::shared_ptr<const Clip> clip, std::string_view name) {
  if (!clip) return nullptr;
  states();
  auto state = std::make_unique<ClipState>();
  state->name = name.empty() ? clip->name : std::string(name);
  state->wrap = clip->wrap;
  // Read only here: a later change of addsToRest leaves existing states as they are.
  if (addsToRest) state->blend = ClipBlend::Additive;
  state->clip = std::move(clip);
  return states_.emplace_back(std::move(state)).get();
}

// --- playing ---

bool ClipPlayer::play(std::string_view name, Others others) {
  ClipState* next = name.empty() && !states().empty() ? states_.front().get() : state(name);
  if (!next) return false;
  if (others == Others::Stop) stop();
  current_ = next;
  next->enabled = true;
  // Lets the next advance() count from before the start, so that an event at time 0 fires.
  next->started_ = false;
  next->time = next->speed < 0 ? next->length() : 0;
  next->weight = 1;
  next->fadeSpeed_ = 0;
  return true;
}

bool ClipPlayer::crossFade(std::string_view name, float seconds) {
  ClipState* next = state(name);
  if (!next) return false;
  if (seconds <= 0 || !playing()) return play(name);
  // Read before play() sets it to 1. A clip still at 0.4 goes on from there; with a fade of 0.5
  // seconds it gains 2 a second and is full after 0.3.
  const float weight = next->enabled ? next->weight : 0;
  for (const auto& other : states_) {
    if (other->enabled) other->fadeSpeed_ = -1 / seconds;
  }
  play(name, Others::GoOn);
  next->weight = weight;
  next->fadeSpeed_ = 1 / seconds;
  return true;
}

void ClipPlayer::queueCrossFade(std::string_view name, float seconds) {
  if (hasClip(name)) queue_.push_back({std::string(name), seconds});
}

void ClipPlayer::stop() {
  queue_.clear();
  // A stop before the clips have arrived also calls off the automatic start.
  startPending_ = false;
  for (const auto& state : states()) state->enabled = false;
}

void ClipPlayer::stop(std::string_view name) {
  if (ClipState* found = state(name)) found->enabled = false;
}

void ClipPlayer::jumpToEnd() {
  for (const auto& state : states()) {
    if (state->enabled) state->time = state->length();
  }
  sample();
}

bool ClipPlayer::playing() const {
  return std::any_of(states_.begin(), states_.end(), [](const auto& state) { return state->enabled; });
}

bool ClipPlayer::playing(std::string_view name) {
  const ClipState* found = state(name);
  return found && found->enabled;
}

// --- each frame ---

void ClipPlayer::animate(float seconds) {
  if (!automatic_) return;
  playAtStart();
  playQueued();
  if (!playing()) return;
  // An event may start, stop or add clips.
  for (std::size_t i = 0; i < states_.size(); ++i) {
    if (states_[i]->enabled) advance(*states_[i], seconds);
  }
  sample();
  for (const auto& state : states_) {
    // Checked after sample(), so the frame in which a clip reaches its end still shows its last
    // pose.
    const bool fadedOut = state->fadeSpeed_ < 0 && state->weight <= 0;
    if (fadedOut || (endsByItself(state->wrap) && atEnd(*state))) state->enabled = false;
  }
}

void ClipPlayer::advance(ClipState& state, float seconds) {
  const double before = std::exchange(state.started_, true) ? state.time : kBeforeStart;
  state.time += seconds * state.speed;
  state.weight = clamp01(state.weight + state.fadeSpeed_ * seconds);
  // Last, since an operation called here may play or stop this very state, and nothing after it
  // may overwrite that.
  fireClipEvents(object(), *state.clip, state.wrap, before, state.time);
}

void ClipPlayer::playQueued() {
  if (queue_.empty()) return;
  const Queued next = queue_.front();
  if (current_ && current_->enabled && !atEnd(*current_, next.seconds)) return;
  // crossFade() may end in a plain play(), whose stop() empties the queue, so the remaining
  // entries are saved and put back.
  const std::vector<Queued> rest(queue_.begin() + 1, queue_.end());
  crossFade(next.name, next.seconds);
  queue_ = rest;
}

void ClipPlayer::sample() {
  if (!rig_) rig_ = std::make_unique<Rig>(object());
  for (const auto& state : states()) {
    if (state->enabled && !state->bound_.clip) state->bound_ = rig_->bind(state->clip);
  }
  rig_->beginPose(addsToRest ? Rig::Bottom::RestPose : Rig::Bottom::Nothing);
  constexpr int kNone = std::numeric_limits<int>::max();
  // Visits the used layers upwards without sorting: with states on 0 and 2 it mixes 0, then 2,
  // then finds none. The lowest and highest int serve as marks and can't be layers.
  for (int layer = std::numeric_limits<int>::min(); layer != kNone;) {
    int next = kNone;
    for (const auto& state : states_) {
      if (state->enabled && state->layer > layer) next = std::min(next, state->layer);
    }
    if (next != kNone) mixLayer(next);
    layer = next;
  }
  rig_->writePose();
}

void ClipPlayer::mixLayer(int layer) {
  const auto visit = [&](ClipBlend blend, auto&& mix) {
    for (const auto& state : states_) {
      if (!state->enabled || state->layer != layer || state->blend != blend) continue;
      mix(*state, placeInClip(state->time, state->length(), state->wrap));
    }
  };
  rig_->beginLayer();
  visit(ClipBlend::Blend, [&](ClipState& state, float time) {
    rig_->mix(state.bound_, time, state.weight, state.bones);
    // Values are switched, not mixed: in a cross fade from 0 the new clip starts to write them at
    // half weight.
    if (state.weight >= 0.5f) rig_->writeValues(state.bound_, time);
  });
  rig_->endLayer();
  // Added after endLayer(), on top of what the blended clips of this layer have given.
  visit(ClipBlend::Additive,
        [&](ClipState& state, float time) { rig_->add(state.bound_, time, state.weight, state.bones); });
}

}  // namespace engine
