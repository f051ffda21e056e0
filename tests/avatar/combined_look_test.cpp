/*
 * Renders an avatar before and after its parts are combined and compares the two pictures pixel by
 * pixel. A third picture, taken without the avatar, tells which pixels belong to the figure. The
 * share of those that clearly changed has to stay within a few percent, first for a fully dressed
 * avatar and then for a bald one in inner wear.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "avatar/mmo_custom_actor.h"
#include "engine/graphics/image.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/window.h"
#include "engine/render/camera.h"
#include "engine/scene/scene_object.h"
#include "records/mmo_custom_utility.h"
#include "tools/avatar_studio/avatar_studio.h"

namespace client {
namespace {

// Adds up the three channels and leaves alpha out: {10, 20, 30} against {20, 10, 30} gives 20.
int difference(engine::Color32 a, engine::Color32 b) {
  return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b);
}

// Share of the figure's pixels that clearly changed.
float changedShare(const engine::Image& before, const engine::Image& after, const engine::Image& empty) {
  int figure = 0, changed = 0;
  for (std::size_t i = 0; i < before.pixels.size(); ++i) {
    // Background is skipped, or its many unchanged pixels would make every share look small.
    if (difference(before.pixels[i], empty.pixels[i]) < 30) continue;
    ++figure;
    if (difference(before.pixels[i], after.pixels[i]) > 90) ++changed;
  }
  // The picture has 200 x 200 pixels; a share of only a handful of them would say little.
  EXPECT_GT(figure, 1000);
  return static_cast<float>(changed) / static_cast<float>(figure);
}

TEST(CombinedLook, IsTheSameAsThatOfSeparateParts) {
  const auto window = engine::Window::open({.width = 64, .height = 64, .offscreen = true});
  AvatarStudio studio(CLIENT_CONTENT);
  engine::SceneObject* eye = studio.world().create("Camera");
  eye->setPosition({0, 0.55f, -3});
  auto* camera = eye->add<engine::Camera>();
  camera->fieldOfView = 24;
  camera->target = std::make_shared<engine::RenderTarget>(200, 200, 4);
  const auto take = [&] {
    camera->render();
    return camera->target->read();
  };
  // Has to be taken before the avatar is created.
  const engine::Image empty = take();

  MMOCustomActor* actor = studio.CreateAvatar();
  actor->Initialize(MMOCustomUtility::GetDefaultUserCustomData(), false, false);
  for (const int fashion : {200010, 700010, 1303510, 1800010}) {  // painted, bending, stiff and held
    ASSERT_TRUE(actor->EquipFashion(fashion, true)) << fashion;
  }
  for (const int channel : {0, 1}) {  // whatever shadow was picked
    actor->SetClothColor(eMMOClothPart::Onepiece, channel, {{1, 0.8f, 0.1f, 1}, {0.1f, 0.2f, 1, 1}});
  }
  const auto changeByCombining = [&] {
    // The only step comes before both pictures, so they show the same pose and differ just by the
    // combining. The avatar is left combined, which is why it is taken apart before its clothes
    // change below.
    studio.world().step(0.02f);
    const engine::Image apart = take();
    EXPECT_TRUE(actor->Combine());
    return changedShare(apart, take(), empty);
  };
  EXPECT_LT(changeByCombining(), 0.03f);

  // A bald head has no area on the body's picture, and vest and pants share the waist.
  ASSERT_TRUE(actor->Uncombine());
  for (const auto part : {eMMOClothPart::Hair, eMMOClothPart::Hat, eMMOClothPart::Onepiece, eMMOClothPart::Weapon}) {
    actor->UnequipFashion(part);
  }
  ASSERT_TRUE(actor->EquipFashion(900020, true));
  EXPECT_LT(changeByCombining(), 0.02f);
}

}  // namespace
}  // namespace client
