/*
 * Turns preload rows into what a game plays from: an emitter for effects that can be replayed from
 * one object, otherwise a pool of clones. Cache and CacheAsync both go through CreatePool, which
 * tries the emitter first, then loads the template and tops up or makes its pool. CacheAsync
 * clears the pools beforehand and handles one row a frame, while m_fProgress and m_bIsDone tell
 * waiting code how far it is.
 */
#include "foundation/effects/cache_manager.h"

#include <cstddef>
#include <utility>

#include "engine/data/xml.h"
#include "engine/render/read_ahead.h"
#include "foundation/bundle_asset.h"
#include "foundation/client_front.h"
#include "foundation/effects/game_fx_player.h"
#include "foundation/object_pooling_manager.h"

namespace client {
namespace {

bool Contains(const std::string& strText, std::string_view strPart) {
  return strText.find(strPart) != std::string::npos;
}

// A row with both counts at 1 is tried without being flagged if its path names an effect bundle of
// the shooting game or "blocks/fx"; with other counts m_bOneShotFX is needed. A refused shooting
// effect still falls through to the flag.
bool AddOneShotEmitter(const CacheData& kData) {
  const bool bSingle = kData.m_iInitCount == 1 && kData.m_iMaxCount == 1;
  const auto add = [&kData] {
    return GameFXPlayer::Instance().AddFXOneShotEmitter(kData.m_strPath, kData.m_strResource);
  };
  if (Contains(kData.m_strPath, "shoot")) {
    const bool bEffect = bSingle && Contains(kData.m_strPath, "fx");
    if (bEffect && ClientFront::current().AddShootingEmitter(kData.m_strResource)) return true;
  } else if (bSingle && Contains(kData.m_strPath, "blocks/fx") && add()) {
    return true;
  }
  return kData.m_bOneShotFX && add();
}

std::vector<std::string> GetTemplates(const std::vector<CacheData>& listCacheData) {
  std::vector<std::string> names;
  for (const CacheData& kData : listCacheData) names.push_back(BundlePath(kData.m_strPath, kData.m_strResource));
  return names;
}

// The order matters: a "Bullet_" template in "shoot/unit" goes to the bullets, not to the enemies.
ePool PoolFor(const CacheData& kData) {
  if (Contains(kData.m_strResource, "Bullet_")) return ePool::ShootingBullet;
  if (Contains(kData.m_strResource, "DeadPhase_")) return ePool::ShootingDeadPhase;
  if (kData.m_strPath == "shoot/unit" && !Contains(kData.m_strResource, "Boss")) return ePool::ShootingEnemy;
  if (kData.m_strPath == "shoot/chunk") return ePool::ShootingChunk;
  return ePool::General;
}

}  // namespace

void CacheData::describe(engine::Description& d) {
  d.field("path", &CacheData::m_strPath).field("resource", &CacheData::m_strResource);
  d.field("init", &CacheData::m_iInitCount).field("max", &CacheData::m_iMaxCount);
  d.field("oneshotfx", &CacheData::m_bOneShotFX);
}

CacheData CacheData::Read(const engine::Xml& kRow) {
  return {.m_strPath = std::string(kRow.text("path")),
          .m_strResource = std::string(kRow.text("resource")),
          .m_iInitCount = kRow.number("init"),
          .m_iMaxCount = kRow.number("max"),
          .m_bOneShotFX = kRow.number("oneshotfx") > 0};
}

void CacheManager::CacheAsync(std::vector<CacheData> listCacheData) {
  // Pools left from the last game would count in CreatePool and only be topped up.
  ObjectPoolingManager::ClearPool();
  run(CacheRoutine(std::move(listCacheData)));
}

engine::Routine CacheManager::CacheRoutine(std::vector<CacheData> listCacheData) {
  m_fProgress = 0;
  m_bIsDone = false;
  engine::ReadAhead files(engine::Preparation::ByWorkers);
  // Where the workers can't keep up, nothing is read ahead and the templates are first asked for
  // in CreatePool.
  if (engine::workersKeepUp()) files.read(GetTemplates(listCacheData));
  while (!files.done()) co_await engine::nextFrame();
  for (std::size_t i = 0; i < listCacheData.size(); ++i) {
    CreatePool(listCacheData[i]);
    co_await engine::nextFrame();
    // i + 1, as this row is done: the first of four gives 0.25.
    m_fProgress = static_cast<float>(i + 1) / static_cast<float>(listCacheData.size());
  }
  // Also covers an empty list, which never enters the loop.
  m_fProgress = 1;
  m_bIsDone = true;
}

void CacheManager::Cache(const std::vector<CacheData>& listCacheData) {
  for (const CacheData& kData : listCacheData) CreatePool(kData);
}

bool CacheManager::CreatePool(const CacheData& kData) {
  if (AddOneShotEmitter(kData)) return false;
  engine::SceneObject* original = LoadTemplate(kData.m_strPath, kData.m_strResource);
  if (original == nullptr) return false;
  // Of the general pools: one of the shooting game's grows by the full count each time.
  const int iCount = ObjectPoolingManager::GetPoolSize(kData.m_strResource);
  const int iMax = ObjectPoolingManager::GetMaxPoolSize(kData.m_strResource);
  if (iCount >= kData.m_iInitCount && iMax >= kData.m_iMaxCount) return false;
  const ePool pool = PoolFor(kData);
  // Asks for the difference only: a pool of 4 with a maximum of 8, wanted as 10 and 20, is to grow
  // by 6 and 12. Where expanding fails, a pool is made with the full counts.
  return ObjectPoolingManager::ExpandPool(original->name(), kData.m_iInitCount - iCount, kData.m_iMaxCount - iMax,
                                          pool) ||
         ObjectPoolingManager::CreatePool(*original, kData.m_iInitCount, kData.m_iMaxCount, {}, pool);
}

}  // namespace client
