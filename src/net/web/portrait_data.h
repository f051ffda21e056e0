#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "foundation/time_helper.h"
#include "net/web/web_callbacks.h"

namespace client {

// One user's portrait, loaded when it is first asked for. Others' portraits are loaded again after a while.
class PortraitData : public std::enable_shared_from_this<PortraitData> {
 public:
  enum class eLoadingState { Need, Process, Complete };
  static constexpr float kReloadSeconds = 300;

  explicit PortraitData(std::int64_t _lUserIDX) : m_lUserIDX(_lUserIDX) {}

  void LoadTexture(const OnLoadTexture& _funcOnLoad);
  void SetTexture(const std::shared_ptr<engine::Texture>& kTexture);  // one that was made here
  const std::shared_ptr<engine::Texture>& GetTexture() const { return m_texturePortrait; }
  bool CheckReload();  // whether the next LoadTexture downloads

  static std::string GetPortraitFileName(std::int64_t lUserIDX);
  static std::string GetPortraitFullPath(std::int64_t lUserIDX);

 private:
  void OnLoaded(const std::shared_ptr<engine::Texture>& kTexture);

  std::int64_t m_lUserIDX;
  std::shared_ptr<engine::Texture> m_texturePortrait;
  std::optional<TimeHelper> m_kTimer;  // since the texture came
  std::vector<OnLoadTexture> m_funcOnLoad;
  eLoadingState m_eLoadingState = eLoadingState::Need;
};
using PortraitDataPtr = std::shared_ptr<PortraitData>;

}  // namespace client
