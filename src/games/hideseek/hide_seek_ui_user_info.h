#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Description;
class Grid;
}  // namespace engine

namespace client {

class HideSeekUIUserInfoItem;

// The players of a match, one slot a seat.
class HideSeekUIUserInfo : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void ClearUserInfo();
  void AddUser(std::int64_t lIdx, std::string_view strName, std::int32_t iUserIndex);
  void RemoveUser(std::int64_t lIdx);
  void SetUISeeker(std::int64_t lSeekerIdx);  // all others are hiders
  void SetUISeeker(std::int64_t lIdx, bool bSeeker);
  void SetUIOut(std::int64_t lIdx);
  void SetUIOffline(std::int64_t lIdx);
  // Whom one may watch: everybody, or one side.
  void SetActiveViewSelect(bool bActive, std::optional<bool> bSeekerSide = {});
  void OnChangeCameraTarget(std::int64_t lIdx);

  void onCreate() override;
  void onFrame() override;

 private:
  HideSeekUIUserInfoItem* Find(std::int64_t lIdx) const;

  engine::Ref<engine::SceneObject> m_transGroupMine;  // marks the own entry
  engine::Ref<engine::Grid> m_grid;
  std::vector<engine::Ref<HideSeekUIUserInfoItem>> m_kListItem;
  bool m_bReposition = false;  // with the next frame, however much has changed
};

}  // namespace client
