/*
 * Moves an avatar's sliders to their ends and checks the outcome in two ways. Some tests
 * photograph the avatar twice and count the pixels that differ: enough of them where a slider must
 * show, none where skin or underwear must stay hidden. The others bake the skinned meshes into the
 * actor's space and measure there. Each test gets its own actor from the fixture, and what one
 * check changes stays on it until the next update or Initialize.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "avatar/mmo_custom_actor.h"
#include "engine/graphics/window.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/scene_object.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "tools/avatar_studio/avatar_studio.h"
#include "tools/avatar_studio/photo_booth.h"

namespace client {
namespace {

using engine::Vec3;

// As the editor looks when it opens.
constexpr Vec3 kFace{0, 0.82f, 0}, kBody{0, 0.55f, 0};
constexpr float kFaceSize = 0.31f, kBodySize = 0.69f, kAside = 8;

int changedPixels(const engine::Image& before, const engine::Image& after) {
  int changed = 0;
  for (std::size_t i = 0; i < before.pixels.size(); ++i) {
    const engine::Color32 a = before.pixels[i], b = after.pixels[i];
    // The differences of all four channels are added: 10 in each of three makes 30 and does not
    // count yet, 31 does. The sum is the same either way round, so callers may take their two
    // pictures in any order.
    if (std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) + std::abs(a.a - b.a) > 30) ++changed;
  }
  return changed;
}

class Sliders : public testing::Test {
 protected:
  Sliders() { actor_.Initialize(MMOCustomUtility::GetDefaultUserCustomData(), false, false); }

  // With each slider of the face at both its ends, and with all of them.
  void forEachEnd(const std::function<void(const std::string& what)>& check) {
    const auto middle = actor_.GetCustomData().faceValues;
    for (const int value : {0, 255}) {
      auto values = middle;
      for (std::size_t i = 0; i < middle.size(); ++i) {
        // Puts the slider before it back, so that one alone is away from its starting value.
        values = middle;
        values[i] = static_cast<std::uint8_t>(value);
        actor_.UpdateFaceValues(values);
        // Rows are numbered from 1, values from 0.
        check(tables_.FindFaceCustomData(static_cast<int>(i) + 1)->name + " at " + std::to_string(value));
      }
      values.fill(static_cast<std::uint8_t>(value));
      actor_.UpdateFaceValues(values);
      check("all at " + std::to_string(value));
    }
  }

  // Members are made from top to bottom: the window is open before the studio loads, and the
  // studio exists before the actor is created in it.
  std::unique_ptr<engine::Window> window_ = engine::Window::open({.width = 64, .height = 64, .offscreen = true});
  AvatarStudio studio_{CLIENT_CONTENT};
  MMOCustomActor& actor_ = *studio_.CreateAvatar();
  const MMOResourceTableManager& tables_ = MMOResourceTableManager::Instance();
};

// Who pays for a scroll of sliders sees what each of them does, through hair and clothes.
TEST_F(Sliders, AllChangeWhatIsSeen) {
  constexpr int kPixels = 150, kFewestOfFace = 25, kFewestOfBody = 200, kHoodie = 500020;
  PhotoBooth booth(studio_.world(), kPixels);
  const auto check = [&](const auto& rows, auto update, Vec3 middle, float size, int fewest) {
    int i = 0;
    // A row's position in its table is also the index of its slider. Each slider goes back to 128
    // before the next one moves, so a picture shows the effect of one alone.
    for (const MMOBodyCustomData& row : rows) {
      const auto take = [&](std::uint8_t value) {
        (actor_.*update)(i, value);
        studio_.world().step(0);  // breathing would change the picture, too
        return booth.take(middle, size, kAside);
      };
      EXPECT_GE(changedPixels(take(0), take(255)), fewest) << row.name;
      (actor_.*update)(i++, 128);
    }
  };
  check(tables_.GetAllFaceCustomData(), &MMOCustomActor::UpdateFaceValue, kFace, kFaceSize, kFewestOfFace);
  ASSERT_TRUE(actor_.EquipFashion(kHoodie, true));
  check(tables_.GetAllBodyCustomData(), &MMOCustomActor::UpdateBodyValue, kBody, kBodySize, kFewestOfBody);
}

TEST_F(Sliders, NeitherTearUnderwearNorBringItThroughADress) {
  constexpr int kPixels = 200, kDress = 700020;
  constexpr float kWaistSize = 0.05f, kDressSize = 0.25f;
  PhotoBooth booth(studio_.world(), kPixels);
  const auto wear = [](MMOUserCustomData& look, eMMOClothPart part, int fashion) {
    look.Cloth(part) = {.fashionID = fashion, .colors = {}, .useOriginalColor = true};
  };
  const auto take = [&](const MMOUserCustomData& look, float size, float angle) {
    actor_.Initialize(look, false, false);
    studio_.world().step(0);
    return booth.take(actor_.GetSkeleton().FindBone("spine_01.x")->position(), size, angle);
  };
  MMOUserCustomData look = MMOCustomUtility::GetDefaultUserCustomData();
  // Fashion 0 leaves the place empty, so that underwear is all that covers the waist.
  for (const auto part : {eMMOClothPart::Upper, eMMOClothPart::Lower}) wear(look, part, 0);
  for (const bool round : {false, true}) {
    if (round) {
      // The look stays changed from here on, which is why the plain shape has to come first.
      look.bodyValues.fill(0);
      for (const std::size_t slider : {3, 4, 5, 14, 15}) look.bodyValues[slider] = 255;
    }
    for (const float angle : {0.0f, 180.0f}) {
      MMOUserCustomData blue = look;
      // Another skin colour changes the picture wherever skin is seen, so 0 changed pixels mean
      // that none shows at the waist. The pictures of the dress use the same idea with other
      // underwear below it.
      blue.skinColors[0] = {{0, 0, 1, 1}, {0, 0, 1, 1}};
      EXPECT_EQ(changedPixels(take(look, kWaistSize, angle), take(blue, kWaistSize, angle)), 0) << round << angle;
    }
    MMOUserCustomData dressed = look, striped = look;
    for (MMOUserCustomData* each : {&dressed, &striped}) wear(*each, eMMOClothPart::Onepiece, kDress);
    wear(striped, eMMOClothPart::InnerUpper, 800020);
    wear(striped, eMMOClothPart::InnerLower, 900020);
    for (const float angle : {0.0f, 90.0f}) {
      EXPECT_EQ(changedPixels(take(dressed, kDressSize, angle), take(striped, kDressSize, angle)), 0) << round << angle;
    }
  }
}

constexpr float kSeen = 0.001f;

engine::MeshData bake(const MMOCustomActor& actor, const engine::Renderer* renderer) {
  engine::MeshData mesh = dynamic_cast<const engine::SkinnedMeshRenderer&>(*renderer).bake();
  // Each renderer's object has a space of its own; in the actor's space the corners of head, eyes
  // and glasses can be compared.
  for (Vec3& position : mesh.positions) position = actor.object().toLocal(renderer->object().toWorld(position));
  return mesh;
}

// How far eyes, lashes, brows and mouth stand off the skin, corner by corner.
std::vector<float> heightsOverSkin(const MMOCustomActor& actor) {
  const engine::MeshData head = bake(actor, actor.GetHeadRenderer());
  const engine::MeshData eyes = bake(actor, actor.GetClothRenderer(eMMOClothPart::Eye));
  const auto cross = [](Vec3 a, Vec3 b) { return a.x * b.y - a.y * b.x; };
  const auto height = [&](Vec3 point) {
    // Skin starts at 0, so triangles count if they lie in front of that, and the foremost one
    // wins. A point that meets none returns kSeen, which is within the limits of the test below.
    float skin = 0, height = kSeen;  // below the hair is no skin
    const std::vector<std::uint32_t>& corners = head.subMeshes[0];
    for (std::size_t i = 0; i < corners.size(); i += 3) {
      const Vec3 from = head.positions[corners[i]], to = point - from;
      const Vec3 a = head.positions[corners[i + 1]] - from, b = head.positions[corners[i + 2]] - from;
      // u and v place the point in the triangle as seen from the front: with a = (1, 0), b = (0,
      // 1) and to = (0.25, 0.25) both are 0.25.
      const float u = cross(to, b) / cross(a, b), v = cross(a, to) / cross(a, b);
      const float z = from.z + a.z * u + b.z * v;
      // A triangle seen edge-on divides by zero above; written as a negation, the condition also
      // drops the NaN that can come of it.
      if (!(u >= 0 && v >= 0 && u + v <= 1 && z > skin)) continue;
      skin = z;
      // The gap along z is shortened to the distance from the triangle's plane: 0.01 over skin
      // whose normal has a z of 0.5 becomes 0.005.
      height = (point.z - z) * std::abs(glm::normalize(glm::cross(a, b)).z);
    }
    return height;
  };
  std::vector<float> heights;
  for (const std::uint32_t corner : head.subMeshes[1]) heights.push_back(height(head.positions[corner]));
  for (const Vec3 position : eyes.positions) heights.push_back(height(position));
  return heights;
}

TEST_F(Sliders, LeaveTheFaceOnTheHead) {
  constexpr float kFarthest = 0.018f;
  const std::vector<float> before = heightsOverSkin(actor_);
  forEachEnd([&](const std::string& what) {
    // Relies on the corners keeping their number and order, so that before[i] and after[i] belong
    // to the same one.
    const std::vector<float> after = heightsOverSkin(actor_);
    float lowest = 1, highest = 0;
    for (std::size_t i = 0; i < after.size(); ++i) {
      if (before[i] < kSeen) continue;  // a border, which goes down into the skin
      lowest = std::min(lowest, after[i]);
      highest = std::max(highest, after[i]);
    }
    EXPECT_GT(lowest, 0) << what;
    EXPECT_LT(highest, kFarthest) << what;
  });
}

TEST_F(Sliders, LeaveGlassesAroundTheEyes) {
  constexpr int kRoundGlasses = 1400010;
  ASSERT_TRUE(actor_.EquipFashion(kRoundGlasses, true));
  forEachEnd([&](const std::string& what) {
    const auto boxOf = [&](eMMOClothPart part) { return bake(actor_, actor_.GetClothRenderer(part)).bounds(); };
    const engine::Bounds glasses = boxOf(eMMOClothPart::Glasses), eyes = boxOf(eMMOClothPart::Eye);
    // Width and height alone; how far the glasses stand in front of the eyes is not compared.
    for (const int axis : {0, 1}) {
      EXPECT_LT(glasses.min[axis], eyes.min[axis]) << what;
      EXPECT_GT(glasses.max[axis], eyes.max[axis]) << what;
    }
  });
}

}  // namespace
}  // namespace client
