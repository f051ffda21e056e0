#include <gtest/gtest.h>

#include <cstdlib>

#include "avatar/mmo_custom_actor.h"
#include "engine/graphics/window.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "tools/avatar_studio/avatar_studio.h"
#include "tools/avatar_studio/photo_booth.h"

namespace client {
namespace {

constexpr engine::Vec3 kFace{0, 0.8f, 0}, kBody{0, 0.56f, 0};
constexpr float kFaceSize = 0.25f, kBodySize = 0.65f, kAside = 40;

int changedPixels(const engine::Image& before, const engine::Image& after) {
  int changed = 0;
  for (std::size_t i = 0; i < before.pixels.size(); ++i) {
    const engine::Color32 a = before.pixels[i], b = after.pixels[i];
    if (std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) + std::abs(a.a - b.a) > 30) ++changed;
  }
  return changed;
}

// Who pays for a scroll of sliders sees what each of them does, through hair and clothes.
TEST(Sliders, AllChangeWhatIsSeen) {
  constexpr int kPixels = 100, kFewest = 12;
  const auto window = engine::Window::open({.width = 64, .height = 64, .offscreen = true});
  AvatarStudio studio(CLIENT_CONTENT);
  PhotoBooth booth(studio.world(), kPixels);
  MMOCustomActor& actor = *studio.CreateAvatar();
  actor.Initialize(MMOCustomUtility::GetDefaultUserCustomData(), false, false);
  const auto check = [&](const auto& rows, auto update, engine::Vec3 middle, float size) {
    int i = 0;
    for (const MMOBodyCustomData& row : rows) {
      const auto take = [&](std::uint8_t value) {
        (actor.*update)(i, value);
        studio.world().step(0);  // breathing would change the picture, too
        return booth.take(middle, size, kAside);
      };
      const int most = changedPixels(take(0), take(255));
      EXPECT_GE(most, kFewest) << row.name;
      take(128);
      ++i;
    }
  };
  const MMOResourceTableManager& tables = MMOResourceTableManager::Instance();
  check(tables.GetAllFaceCustomData(), &MMOCustomActor::UpdateFaceValue, kFace, kFaceSize);
  check(tables.GetAllBodyCustomData(), &MMOCustomActor::UpdateBodyValue, kBody, kBodySize);
}

}  // namespace
}  // namespace client
