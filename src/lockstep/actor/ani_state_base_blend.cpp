/*
 * Keeps the clips that are laid over a state's own one. DoBlendAnimationLegacy starts a clip and
 * lists it, Process fades it near its end and drops it once it is over, and End stops what is
 * left. The list doesn't own its controllers, so they must outlive their place in it.
 */
#include "lockstep/actor/ani_state_base_blend.h"

#include <algorithm>

#include "lockstep/actor/actor.h"
#include "lockstep/actor/animation_controller.h"

namespace client {
namespace {

// In the last fifth of its length a clip fades out.
constexpr IFloat m_fBlendStopTimeRate{52428};
// Both rates together are 65536, which is 1, so the weight gets to 0 just at the clip's end: at
// 0.9 of the length it is 1 - 0.1 / 0.2 = 0.5.
constexpr IFloat m_fBlendStopDurationRate{13108};

}  // namespace

AnimationStateController* AniStateBase_Blend::DoBlendAnimationLegacy(AnimationStateController* kController) {
  const BlendMixingData* data =
      kController ? _kProperty._kParentActor->GetBlendMixingData(kController->GetClipName()) : nullptr;
  if (data == nullptr) return nullptr;
  const auto known = std::ranges::find(m_listBlendState, kController);
  // A clip that has run out is taken off the list before it starts again, so that it never stands
  // there twice.
  if (known != m_listBlendState.end()) {
    if (kController->IsPlaying()) return kController;
    m_listBlendState.erase(known);
  }
  kController->Speed = _kCurAniController ? _kCurAniController->Speed : IFloat::iOne;
  kController->SetLayer(data->m_iBlendLayer);
  kController->SetBlendMode(engine::ClipBlend::Blend);
  kController->Play();
  m_listBlendState.push_back(kController);
  return kController;
}

void AniStateBase_Blend::SetAnimationSpeed(eActorAnimationDefine eMotion, IFloat fSpeed) {
  AnimationStateController* clip = GetAniStateController(eMotion);
  // Without the state's clip the blended ones keep their speed too.
  if (clip == nullptr) return;
  clip->Speed = fSpeed;
  for (AnimationStateController* blended : m_listBlendState) blended->Speed = fSpeed;
}

bool AniStateBase_Blend::Process() {
  if (!ActorAniStateBase::Process()) return false;
  std::erase_if(m_listBlendState, [](AnimationStateController* clip) {
    if (!clip->IsPlaying()) {
      // A clip at its end no longer plays but is still enabled; Stop disables it and takes its
      // weight away.
      clip->Stop();
      return true;
    }
    const IFloat share = clip->GetTime() / clip->GetLength();
    if (share > m_fBlendStopTimeRate) {
      clip->SetWeight(IFloat::iOne - (share - m_fBlendStopTimeRate) / m_fBlendStopDurationRate);
    }
    return false;
  });
  return true;
}

void AniStateBase_Blend::End() {
  ActorAniStateBase::End();
  DoBlendStop();
}

void AniStateBase_Blend::DoBlendStop() {
  for (AnimationStateController* clip : m_listBlendState) clip->Stop();
  m_listBlendState.clear();
}

}  // namespace client
