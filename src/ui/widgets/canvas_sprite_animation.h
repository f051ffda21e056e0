#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "foundation/time_helper.h"

namespace engine {
class Description;
class SpriteAtlas;
class SpriteWidget;
}  // namespace engine

namespace client {

// Shows sprites of an atlas one after the other, again and again.
class CanvasSpriteAnimation : public engine::Component {
 public:
  void Init(std::shared_ptr<engine::SpriteAtlas> kAtlas);

  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 private:
  std::shared_ptr<engine::SpriteAtlas> m_kAtlas;
  std::vector<std::string> m_strAniSpriteName;
  int m_iAniFrameRate = 10;  // sprites a second
  engine::Ref<engine::SpriteWidget> m_kImage;
  std::vector<std::string> m_listAniSprites;  // those that the atlas has
  std::size_t m_iAniIndex = 0;
  TimeHelper m_kTimer{true};
  bool m_bInit = false;
};

}  // namespace client
