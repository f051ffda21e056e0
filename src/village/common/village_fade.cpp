/*
 * Holds a single curtain that all callers share and passes fades on to it. While there is none, In
 * does nothing and Out goes straight to its callback, so callers needn't ask first.
 */
#include "village/common/village_fade.h"

#include "engine/core/ref.h"
#include "shell/fade_scene.h"

namespace client {
namespace {

engine::Ref<FadeScene>& Curtain() {
  static engine::Ref<FadeScene> curtain;
  return curtain;
}

}  // namespace

void VillageFade::Set(FadeScene* kFade) { Curtain() = kFade; }
bool VillageFade::Exists() { return static_cast<bool>(Curtain()); }

void VillageFade::Out(CommonCallBack funcEnd) {
  if (FadeScene* fade = Curtain().get()) {
    fade->SetFade(false, std::move(funcEnd));
  } else {
    Call(funcEnd);
  }
}

void VillageFade::In() {
  if (FadeScene* fade = Curtain().get()) fade->SetFade(true);
}

}  // namespace client
