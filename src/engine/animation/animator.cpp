/*
 * Plays the states of a controller on layers and writes the mixed result to the bones through a
 * Rig. Each frame animate advances every layer, which fires clip events, moves fades and takes
 * exits, then mixes the pose and last tells which states were entered or left. Within a layer the
 * newest state stands at the back of the playing list and older ones fade out before it. Clip
 * events and notices run foreign code that may change states or even the controller, so references
 * into the layers must not be used after such calls.
 */
#include "engine/animation/animator.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/animation/clip_time.h"
#include "engine/scene/description.h"

namespace engine {
namespace {

constexpr float kVisibleWeight = 0.001f;

}  // namespace

void Animator::describe(Description& d) {
  d.field("controller", &Animator::controller_).field("clips", &Animator::clips);
  d.field("speed", &Animator::speed).field("culling", &Animator::culling);
}

void Animator::onCreate() {
  // The rig has to exist before start, which looks up bones and binds clips through it. Until then
  // setController only stores the controller.
  rig_ = std::make_unique<Rig>(object());
  rig_->takeSkeleton();
  start();
}

void Animator::setController(std::shared_ptr<const AnimatorController> controller) {
  controller_ = std::move(controller);
  if (rig_) start();
}

void Animator::rebind() {
  if (!rig_) return;
  rig_->findAgain();
  start();
}

void Animator::resetPose() {
  if (rig_) rig_->resetPose();
}

// Drops all that points into a controller before building anew. The old controller may already be
// gone here, so its states are not read and get no left notice.
void Animator::start() {
  layers_.clear();
  clipsByState_.clear();
  changes_.clear();
  parameters_ = controller_ ? controller_->parameters : std::vector<AnimatorParameter>();
  if (!controller_) return;
  for (const AnimatorLayer& source : controller_->layers) {
    Layer& layer = layers_.emplace_back();
    layer.source = &source;
    // The first layer counts fully whatever its source says, and setLayerWeight refuses index 0
    // for the same reason.
    layer.weight = layers_.size() == 1 ? 1 : source.weight;
    for (const std::string& path : source.bones) {
      if (SceneObject* bone = rig_->findBone(path)) layer.bones.add(*bone);
    }
    // Safe for the reference only because it is used before the next emplace_back, which may move
    // the layers.
    if (!source.states.empty()) enter(layer, source.states.front(), 0);
  }
}

// --- what callers ask for ---

void Animator::play(std::string_view state, int layer) {
  if (Layer* found = layerWith(state, layer)) enter(*found, *found->source->find(state), 0);
}

void Animator::crossFade(std::string_view state, float seconds, int layer) {
  if (Layer* found = layerWith(state, layer)) enter(*found, *found->source->find(state), seconds);
}

void Animator::crossFadeByShare(std::string_view state, float share, int layer) {
  const Layer* found = layerWith(state, layer);
  // The length is that of the state being left: a share of 0.25 on a 2 second state fades for 0.5
  // seconds. With nothing playing it is 0, which switches at once.
  if (found) crossFade(state, share * (found->playing.empty() ? 0 : lengthOf(found->playing.back())), layer);
}

const Animator::Layer* Animator::layerAt(int index) const {
  return index >= 0 && index < layerCount() ? &layers_[static_cast<std::size_t>(index)] : nullptr;
}

Animator::Layer* Animator::layerWith(std::string_view state, int layer) {
  for (int i = 0; i < layerCount(); ++i) {
    Layer& candidate = layers_[static_cast<std::size_t>(i)];
    if ((layer == kAnyLayer || layer == i) && candidate.source->find(state)) return &candidate;
  }
  return nullptr;
}

bool Animator::inState(std::string_view state, int layer) const {
  const Layer* found = layerAt(layer);
  return found && !found->playing.empty() && found->playing.back().state->name == state;
}

float Animator::progress(int layer) const {
  const Layer* found = layerAt(layer);
  return found && !found->playing.empty() ? static_cast<float>(found->playing.back().progress) : 0;
}

std::vector<Animator::ClipShare> Animator::currentClips(int layer) const {
  std::vector<ClipShare> shares;
  const Layer* found = layerAt(layer);
  if (!found || found->playing.empty()) return shares;
  // Only the newest state is reported, so during a fade the shares add up to less than 1. The clip
  // pointers don't keep the clips alive.
  const Playing& playing = found->playing.back();
  for (std::size_t i = 0; i < playing.clips->size(); ++i) {
    const float share = shareOf(playing, i) * playing.weight;
    if ((*playing.clips)[i].clip && share > 0) shares.push_back({(*playing.clips)[i].clip.get(), share});
  }
  return shares;
}

float Animator::layerWeight(int layer) const {
  const Layer* found = layerAt(layer);
  return found ? found->weight : 0;
}

void Animator::setLayerWeight(int layer, float weight) {
  if (layer > 0 && layer < layerCount()) layers_[static_cast<std::size_t>(layer)].weight = clamp01(weight);
}

void Animator::setFloat(std::string_view parameter, float value) {
  for (AnimatorParameter& known : parameters_) {
    if (known.name == parameter) known.value = value;
  }
}

float Animator::getFloat(std::string_view parameter) const {
  for (const AnimatorParameter& known : parameters_) {
    if (known.name == parameter) return known.value;
  }
  return 0;
}

// A trigger is a parameter set to 1; it stays so until takeExit uses it up.
void Animator::setTrigger(std::string_view parameter) { setFloat(parameter, 1); }

std::uint32_t Animator::hashOf(std::string_view stateName) {
  // FNV-1a in 32 bits, relying on unsigned wraparound. The cast keeps letters above 127 from being
  // sign-extended, which would change the hash between platforms.
  std::uint32_t hash = 2166136261u;
  for (const char letter : stateName) hash = (hash ^ static_cast<std::uint8_t>(letter)) * 16777619u;
  return hash;
}

// --- states ---

void Animator::enter(Layer& layer, const AnimatorState& state, float fadeSeconds) {
  // Written as a negation so that NaN also switches at once. A fade thus begins only with a
  // positive length, which fade relies on when it divides.
  if (!(fadeSeconds > 0)) {
    for (const Playing& old : layer.playing) note(layer, *old.state, false);
    layer.playing.clear();
  }
  // An interrupted fade goes on from the weights reached: states at 0.75 and 0.25 both sink from
  // there while the new one rises from 0, so the pose doesn't jump.
  for (Playing& old : layer.playing) old.weightAtFade = old.weight;
  layer.fadeTime = 0;
  layer.fadeLength = layer.playing.empty() ? 0 : fadeSeconds;
  Playing next;
  next.state = &state;
  next.clips = &clipsOf(state);
  next.weight = layer.playing.empty() ? 1 : 0;
  layer.playing.push_back(next);
  note(layer, state, true);
}

// Binds a state's clips once and keeps them until start. Playing holds a pointer to the returned
// vector, which stays valid because a std::map doesn't move its values when others are added.
const std::vector<BoundClip>& Animator::clipsOf(const AnimatorState& state) {
  const auto known = clipsByState_.find(&state);
  if (known != clipsByState_.end()) return known->second;
  const auto bind = [this](const std::string& name) {
    for (const auto& set : clips) {
      // The first set that has the name wins. A clip not found still takes a place as an empty
      // BoundClip, which keeps the indices equal to those of the blend.
      if (auto clip = set ? set->find(name) : nullptr) return rig_->bind(std::move(clip));
    }
    return BoundClip();
  };
  std::vector<BoundClip>& bound = clipsByState_[&state];
  for (const AnimatorBlend& blend : state.blend) bound.push_back(bind(blend.clip));
  if (bound.empty()) bound.push_back(bind(state.clip));
  return bound;
}

// How much one of the state's clips counts, by the parameter that mixes them.
float Animator::shareOf(const Playing& playing, std::size_t clip) const {
  const std::vector<AnimatorBlend>& blend = playing.state->blend;
  if (blend.size() < 2) return 1;
  // Needs the blend sorted by at, since front and back serve as bounds. With points 0 and 4, a
  // value of 1 gives 0.75 to the first clip and 0.25 to the second; a value of 9 is held at 4 and
  // gives all to the last.
  const float value = std::clamp(getFloat(playing.state->blendBy), blend.front().at, blend.back().at);
  const float at = blend[clip].at;
  if (value >= at) {
    return clip + 1 == blend.size() ? 1 : 1 - inverseLerp(at, blend[clip + 1].at, value);
  }
  return clip == 0 ? 0 : inverseLerp(blend[clip - 1].at, at, value);
}

float Animator::lengthOf(const Playing& playing) const {
  // Mixed by share: clips of 2 and 1 seconds at 0.75 and 0.25 make 1.75 seconds. Missing clips add
  // nothing.
  float length = 0;
  for (std::size_t i = 0; i < playing.clips->size(); ++i) {
    const BoundClip& bound = (*playing.clips)[i];
    if (bound.clip) length += bound.clip->length * shareOf(playing, i);
  }
  return length;
}

WrapMode Animator::wrapOf(const Playing& playing, const Clip& clip) const {
  return playing.state->wrap == WrapMode::Default ? clip.wrap : playing.state->wrap;
}

// --- each frame ---

void Animator::animate(float seconds) {
  if (!controller_) return;
  for (std::size_t i = 0; i < layers_.size(); ++i) advance(i, seconds * speed);
  // An unseen model skips only the pose; its states, events and exits go on, so it is at the right
  // place when seen again.
  if (visible_ || culling == AnimatorCulling::AlwaysAnimate) mixPose();
  tellChanges();
}

void Animator::advance(std::size_t index, float seconds) {
  // A clip event may change the layer, even the controller.
  const std::size_t count = layers_[index].playing.size();
  // The count is fixed beforehand so that a state appended by an event waits for the next frame,
  // and both sizes are checked again each round because an event may shrink them.
  for (std::size_t i = 0; i < count && index < layers_.size() && i < layers_[index].playing.size(); ++i) {
    advance(layers_[index], layers_[index].playing[i], seconds);
  }
  if (index >= layers_.size()) return;
  fade(layers_[index], seconds);
  takeExit(layers_[index]);
}

void Animator::advance(const Layer& layer, Playing& playing, float seconds) {
  const AnimatorState& state = *playing.state;
  const float length = lengthOf(playing);
  const float rate = state.speed * (state.speedBy.empty() ? 1 : getFloat(state.speedBy));
  const bool fresh = !std::exchange(playing.started, true);
  const double before = playing.progress;
  // Progress counts play-throughs, not seconds: half a second at rate 1 in a 2 second state adds
  // 0.25. All mixed clips share it and so keep in step. Without a length it goes to at least 1, so
  // timed exits up to 1 fall due.
  playing.progress = length > 0 ? before + seconds * rate / length : std::max(before, 1.0);
  // A layer without weight still moves on, but its events stay silent.
  if (layer.weight <= 0) return;

  // Of several mixed clips the strongest tells its events, so that a step isn't heard twice.
  std::size_t strongest = 0;
  for (std::size_t i = 1; i < playing.clips->size(); ++i) {
    if (shareOf(playing, i) > shareOf(playing, strongest)) strongest = i;
  }
  const std::shared_ptr<const Clip> clip = (*playing.clips)[strongest].clip;
  if (!clip) return;
  const double upTo = playing.progress * clip->length;
  // Must come last, since a handler may destroy the playing entry. The clip survives through the
  // local shared_ptr. On the first step kBeforeStart replaces time 0 as the lower end.
  fireClipEvents(object(), *clip, wrapOf(playing, *clip), fresh ? kBeforeStart : before * clip->length, upTo);
}

void Animator::fade(Layer& layer, float seconds) {
  if (layer.playing.size() < 2) return;
  // The absolute value lets a fade finish even when the speed is negative; at speed 0 it stands
  // still.
  layer.fadeTime += std::abs(seconds);
  const float share = clamp01(layer.fadeTime / layer.fadeLength);
  // After 0.1 of 0.4 seconds the share is 0.25, and an old state that began at 1 is down to 0.75.
  for (Playing& old : layer.playing) old.weight = old.weightAtFade * (1 - share);
  layer.playing.back().weight = share;
  // States that no longer show are dropped at once: a new fade in each frame would pile them up.
  const auto last = layer.playing.end() - 1;
  // The range ends before the newest state, which therefore stays even while its own weight is
  // near 0.
  const auto gone = std::remove_if(layer.playing.begin(), last, [&](const Playing& old) {
    if (old.weight > kVisibleWeight) return false;
    note(layer, *old.state, false);
    return true;
  });
  layer.playing.erase(gone, last);
}

void Animator::takeExit(Layer& layer) {
  if (layer.playing.empty()) return;
  const Playing& current = layer.playing.back();
  // The order of the exits is their priority: the first that is due and has a known target wins.
  // An exit with a trigger ignores progress.
  for (const AnimatorExit& exit : current.state->exits) {
    const AnimatorState* next = layer.source->find(exit.to);
    const bool due = exit.trigger.empty() ? current.progress >= exit.after : getFloat(exit.trigger) != 0;
    if (!next || !due) continue;
    // Using the trigger up here hides it from the layers that advance later in the same frame.
    setFloat(exit.trigger, 0);
    // Appending may move the playing list and leave current dangling, hence the return right
    // after.
    enter(layer, *next, exit.fade);
    return;
  }
}

void Animator::mixPose() {
  rig_->beginPose(Rig::Bottom::RestPose);
  for (Layer& layer : layers_) {
    if (layer.weight <= 0) continue;
    rig_->beginLayer();
    for (const Playing& playing : layer.playing) {
      for (std::size_t i = 0; i < playing.clips->size(); ++i) {
        const BoundClip& bound = (*playing.clips)[i];
        if (!bound.clip) continue;
        const float length = bound.clip->length;
        const float time = placeInClip(playing.progress * length, length, wrapOf(playing, *bound.clip));
        const float weight = playing.weight * shareOf(playing, i);
        rig_->mix(bound, time, weight, layer.bones);
        // Written only by a clip with more than half the layer's weight, so two clips at 0.5 each
        // write nothing.
        if (weight > 0.5f) rig_->writeValues(bound, time);
      }
    }
    rig_->endLayer(layer.weight);
  }
  rig_->writePose();
}

// --- notices ---

void Animator::note(const Layer& layer, const AnimatorState& state, bool entered) {
  // The layer number is found by pointer distance, so the layer must be an element of layers_, not
  // a copy.
  changes_.push_back({{static_cast<int>(&layer - layers_.data()), &state, hashOf(state.name)}, entered});
}

void Animator::tellChanges() {
  if (changes_.empty()) return;
  // Keeps the states in the notices alive if a handler replaces the controller.
  const std::shared_ptr<const AnimatorController> kept = controller_;
  // Changes made by the handlers land in the other list, which leaves this loop undisturbed and
  // holds them for the next frame.
  std::swap(changes_, telling_);
  changes_.clear();
  for (const Change& change : telling_) (change.entered ? stateEntered : stateLeft).run(change.notice);
  telling_.clear();
}

}  // namespace engine
