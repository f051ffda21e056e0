#pragma once

#include <vector>

#include "foundation/singleton.h"
#include "foundation/sound/sound_object.h"

namespace client {

// The world's sounds, so that a change of the sound volume reaches them.
class SoundObjectManager : public Singleton<SoundObjectManager> {
 public:
  void Init() { m_listSoundObject.clear(); }
  void ClearObject() { m_listSoundObject.clear(); }
  void AddObject(SoundObject& kObject) { m_listSoundObject.emplace_back(&kObject); }
  void VolumeRefresh() {
    for (const auto& sound : m_listSoundObject) {
      if (sound) sound->VolumeRefresh();
    }
  }

 private:
  std::vector<engine::Ref<SoundObject>> m_listSoundObject;
};

}  // namespace client
