#pragma once

#include <string_view>
#include <vector>

#include "engine/core/ref.h"

namespace engine {
class AudioSource;
class SceneObject;
}  // namespace engine

namespace client {

// What a figure lets hear from where it stands, each channel one sound at a time.
class FigureSounds {
 public:
  void Create(engine::SceneObject& kFigure, int iChannelCount, float fFarthest);
  // By the clip's name in the village's bundle. A busy channel is cut off unless it shall keep its sound.
  void Play(std::string_view strClip, int iChannel, bool bKeepPlaying);

 private:
  std::vector<engine::Ref<engine::AudioSource>> m_listSource;
};

}  // namespace client
