#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/ref.h"
#include "net/web/ready_params.h"
#include "records/mmo_user_custom_data.h"

namespace client {

class MemoryGamePlayer;

// One of the two who take part: what the servers tell of the user, and the combatant on the stage.
class MemoryGameUserData : public std::enable_shared_from_this<MemoryGameUserData> {
 public:
  explicit MemoryGameUserData(std::int32_t iPlayerID) : m_iPlayerID(iPlayerID) {}

  std::int32_t GetPlayerID() const { return m_iPlayerID; }
  std::int64_t GetUserIDX() const { return m_lUserIDX; }
  bool IsMine() const;  // the player of this device
  const std::string& GetName() const { return m_strName; }
  std::string GetName(bool bIsMine) const;  // in the side's colour
  void SetName(const std::string& strName) { m_strName = strName; }
  std::int64_t GetRating() const { return m_lRating; }
  void SetRating(std::int64_t lRating) { m_lRating = lRating; }
  bool GetIsDummy() const { return m_bDummy; }  // played by the device
  void SetIsDummy(bool bDummy) { m_bDummy = bDummy; }
  void SetIDX(std::int64_t lIDX);

  // Levels of hit points, attack and defence, and how many of the items 4 to 6; by number, from 1.
  void SetParams(const ReadyParams& iParams) { m_iParams = iParams; }
  void SetParam(std::int32_t iID, std::int32_t iValue) { m_iParams.Set(iID, iValue); }
  std::int32_t GetParam(std::int32_t iID) const { return m_iParams.Get(iID); }
  void SubParam(std::int32_t iID) { SetParam(iID, GetParam(iID) - 1); }
  bool IsReadyParamSkill(std::int32_t iID) const;  // one that was used still counts

  MemoryGamePlayer* GetActor() const;
  void SetActor(MemoryGamePlayer* kActor);
  void SetCustomData(const MMOUserCustomData& kData);
  bool NeedCustomData() const { return !m_kCustomData; }
  void SpawnPlayer();

 private:
  std::int32_t m_iPlayerID;
  std::int64_t m_lUserIDX = 0;
  ReadyParams m_iParams;
  engine::Ref<MemoryGamePlayer> m_kActor;
  std::optional<MMOUserCustomData> m_kCustomData;
  std::string m_strName;
  std::int64_t m_lRating = 0;
  bool m_bDummy = false;
};

using MemoryGameUserDataPtr = std::shared_ptr<MemoryGameUserData>;

}  // namespace client
