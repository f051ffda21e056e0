/*
 * Builds widgets from JSON, moves the scene's time on with step and compares what a label, bar or
 * sprite shows with values worked out from the length of the steps. The gradient is the exception:
 * it is called directly on a list of vertices. Some tests set state that outlives their scene,
 * such as the asset source and the global data, and reset it at their end.
 */
#include "engine/device/stand_ins.h"
#include "engine/graphics/canvas.h"
#include "engine/graphics/image.h"
#include "engine/render/assets.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/sprite_widget.h"
#include "net/web/recv_global_data.h"
#include "tests/engine/ui/ui_scene.h"
#include "ui/widgets/canvas_sprite_animation.h"
#include "ui/widgets/classes.h"
#include "ui/widgets/image_alpha_gradient.h"
#include "ui/widgets/tween_count.h"
#include "ui/widgets/ui_smooth_progress.h"

namespace client {
namespace {

class WidgetsTest : public engine::UiScene {
 protected:
  WidgetsTest() { RegisterUiWidgetsClasses(); }
};

TEST_F(WidgetsTest, CountsToOneNumberAfterTheOther) {
  engine::SceneObject* object = add(R"({"Label": {}, "TweenCount": {"duration": 1}})");
  const auto* label = object->get<engine::Label>();
  auto* count = object->get<TweenCount>();
  std::string reached;
  count->OnCompleteEvent.add([&] { reached += label->text() + " "; });
  step(1.1f);  // the way to 0
  count->AddCount(100);
  count->AddCount(250);
  count->AddCount(250);
  // A number takes one second from the last one reached. Half a second towards 100 shows 50, and a
  // second later, halfway from 100 to 250, the label reads 175. The repeated 250 is announced a
  // second time.
  step(0.5f);
  EXPECT_EQ(label->text(), "50");
  count->AddCount(40);
  step(0.5f);
  step(0.5f);
  EXPECT_EQ(label->text(), "175");
  for (int i = 0; i < 5; ++i) step(0.5f);
  EXPECT_EQ(reached, "0 100 250 250 40 ");
  count->Init();
  EXPECT_EQ(label->text(), "0");
  // A float can't hold this number, as its neighbours there lie 128 apart, so the last value must
  // be shown exactly and not as an interpolated one.
  count->AddCount(2000000001);
  for (int i = 0; i < 3; ++i) step(0.5f);
  EXPECT_EQ(label->text(), "2000000001");
}

TEST_F(WidgetsTest, ABarGlidesToItsValue) {
  engine::SceneObject* object = add(R"({"Widget": {}, "ProgressBar": {"value": 0.2}, "UISmoothProgress": {}})");
  auto* progress = object->get<UISmoothProgress>();
  const auto value = [progress] { return progress->GetValue(); };
  step(0);
  progress->SetValue(0.8f, false);
  EXPECT_NEAR(value(), 0.2f, 1e-5f);
  // The bar moves by 1 a second: 0.2 + 0.25 = 0.45. Back to 0.3 it is only 0.15, less than the
  // next step allows, so it lands exactly.
  step(0.25f);
  EXPECT_NEAR(value(), 0.45f, 1e-5f);
  progress->SetValue(0.3f, false);  // turns round
  step(0.25f);
  EXPECT_EQ(value(), 0.3f);
  progress->SetValue(0.9f, true);
  EXPECT_EQ(value(), 0.9f);
  progress->SetValue(0.1f, false);
  object->setActive(false);  // stays where it is
  object->setActive(true);
  const float stopped = value();
  step(0.5f);
  EXPECT_EQ(value(), stopped);
  // While inactive it can't glide, so a value set then is taken at once.
  object->setActive(false);
  progress->SetValue(0.4f, false);
  EXPECT_EQ(value(), 0.4f);
}

TEST_F(WidgetsTest, SpritesFollowEachOther) {
  engine::setAssetSource([](const std::string& path) -> std::optional<std::string> {
    if (path != "run.json") return engine::encodePng(engine::Image(8, 8));
    return R"({"sprites": [{"name": "a", "picture": "a"}, {"name": "b", "picture": "b"}]})";
  });
  engine::SceneObject* object = add(R"({"SpriteWidget": {}, "CanvasSpriteAnimation": {
      "m_kAtlas": "run", "m_iAniFrameRate": 10, "m_strAniSpriteName": ["a", "missing", "b"]}})");
  const auto* image = object->get<engine::SpriteWidget>();
  std::string seen;
  for (int i = 0; i < 8; ++i) {
    // At ten pictures a second a change is due after 0.1 s, so it comes with every second step, at
    // 0.12, 0.24 and so on. Nothing shows before the first one, and the missing name takes no
    // turn.
    step(0.06f);
    seen += image->sprite() + ".";
  }
  EXPECT_EQ(seen, ".a.a.b.b.a.a.b.");
  // Without an atlas the animation stops and the last sprite stays.
  object->get<CanvasSpriteAnimation>()->Init(nullptr);
  step(0.2f);
  EXPECT_EQ(image->sprite(), "b");
  engine::dropAllAssets();
  engine::setAssetSource({});
}

TEST_F(WidgetsTest, TheVersionIsThatOfClientAndContent) {
  engine::DeviceScript phone;
  phone.version = "1.2.0";
  const engine::DeviceStandIns device(phone, testing::TempDir());
  RecvGlobalData::Instance().m_bIsDev = true;
  const auto* label = add(R"({"Label": {}, "AppVersionLabel": {}})")->get<engine::Label>();
  step();
  EXPECT_EQ(label->text(), "1.2.0 (112)_Dev");
  RecvGlobalData::SetInstance(nullptr);
}

TEST_F(WidgetsTest, AnImageFadesFromTopToBottom) {
  ImageAlphaGradient gradient;
  gradient.BottomColor = 0;
  std::vector<engine::CanvasVertex> mesh(3);
  for (int i = 0; i < 3; ++i) {
    mesh[static_cast<std::size_t>(i)].position.y = static_cast<float>(10 + i * 10);
    mesh[static_cast<std::size_t>(i)].color.a = 200;
  }
  // Alpha is scaled by height, from 0 at the lowest y to full at the highest, so the middle vertex
  // gets half of 200.
  gradient.changeMesh(mesh);
  EXPECT_EQ(mesh[0].color.a, 0);
  EXPECT_EQ(mesh[1].color.a, 100);
  EXPECT_EQ(mesh[2].color.a, 200);

  std::vector<engine::CanvasVertex> flat(3);
  // Here all heights are equal, so there is no span to divide by.
  gradient.changeMesh(flat);
  EXPECT_EQ(flat[0].color.a, 255);
}

}  // namespace
}  // namespace client
