/*
 * Gives a figure a set of audio sources and plays clips on them by name. Create has to come first,
 * as a channel is just a source's place in the list; until then Play returns without a sound.
 */
#include "village/common/figure_sounds.h"

#include "engine/audio/audio_source.h"
#include "engine/scene/scene_object.h"
#include "foundation/bundle_asset.h"
#include "foundation/sound/sound_manager.h"

namespace client {

void FigureSounds::Create(engine::SceneObject& kFigure, int iChannelCount, float fFarthest) {
  for (int i = 0; i < iChannelCount; ++i) {
    auto* source = kFigure.add<engine::AudioSource>();
    source->blend = 1;
    source->rolloff = engine::Rolloff::Linear;
    source->nearDistance = 0.01f;
    source->farDistance = fFarthest;
    m_listSource.emplace_back(source);
  }
}

void FigureSounds::Play(std::string_view strClip, int iChannel, bool bKeepPlaying) {
  if (iChannel < 0 || iChannel >= static_cast<int>(m_listSource.size()) || !m_listSource[iChannel]) return;
  engine::AudioSource& source = *m_listSource[iChannel];
  if (source.playing()) {
    if (bKeepPlaying) return;
    source.stop();
  }
  // The old sound has been stopped by now, so a clip that isn't found leaves the channel silent.
  auto clip = engine::SharedAssets<engine::AudioClip>::find(BundlePath("mmo/sfx", strClip));
  if (!clip) return;
  source.setClip(std::move(clip));
  source.volume = SoundManager::m_fUISoundVolume;
  source.play();
}

}  // namespace client
