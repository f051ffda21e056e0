#pragma once

#include <string>
#include <vector>

#include "foundation/singleton.h"

namespace engine {
class Xml;
}

namespace client {

// Something that a game will need in numbers: a row of its preload table.
struct CacheData {
  static void describe(engine::Description& d);
  static CacheData Read(const engine::Xml& kRow);

  std::string m_strPath;      // the bundle
  std::string m_strResource;  // the template, after which its pool is named
  int m_iInitCount = 0;       // none: the template is only there for who clones it himself
  int m_iMaxCount = 0;
  bool m_bOneShotFX = false;  // played from one emitter, if the effect can be
};

// Fills the pools and registers the effects before a game starts, so that nothing is loaded or cloned in play.
class CacheManager : public SingletonMonoCreateWhenNot<CacheManager> {
 public:
  // One entry a frame, once workers have read what all of them are made of; clears all pools of the last game.
  void CacheAsync(std::vector<CacheData> listCacheData);
  void Cache(const std::vector<CacheData>& listCacheData);  // all at once
  bool CreatePool(const CacheData& kCacheData);             // true where a pool was made or grew

  float GetProgress() const { return m_fProgress; }
  bool IsDone() const { return m_bIsDone; }

 private:
  engine::Routine CacheRoutine(std::vector<CacheData> listCacheData);

  float m_fProgress = 0;
  bool m_bIsDone = false;
};

}  // namespace client
