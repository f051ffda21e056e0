/*
 * Dresses avatars in every way the client does and checks what can be seen of them. The fixture's
 * actor starts with the default record, and the tests change it by fashion, sliders, colours and
 * held things, often combining it into one mesh and taking it apart again. Looks are compared as
 * text from lookOf, so that avatars dressed by different routes can be held against each other.
 * Time moves only when a test steps the world, which is why blinking, poses and delayed dressing
 * are checked after a number of frames.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <sstream>
#include <thread>

#include "avatar/avatar_frame.h"
#include "avatar/mmo_custom_actor.h"
#include "engine/animation/animator.h"
#include "engine/core/tasks.h"
#include "engine/data/json.h"
#include "engine/graphics/material.h"
#include "engine/graphics/window.h"
#include "engine/render/camera.h"
#include "engine/render/kept_assets.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "records/user_custom_json.h"
#include "records/user_custom_packet.h"
#include "tests/until.h"
#include "tools/avatar_studio/avatar_studio.h"

namespace client {
namespace {

using enum eMMOClothPart;

constexpr std::int32_t kShirt = 500010, kShorts = 600010, kOveralls = 700010, kInnerLower = 900020,
                       kWoollyHat = 1300010, kCap = 1303510, kHammer = 1800010, kWand = 1800020;
constexpr std::int32_t kRod = 110001, kIceCream = 140006, kSmallFish = 131001;

// The studio is declared first because the actor is created from it. Of Initialize's two flags the
// first asks for a combined mesh and the second for blinking, so the tests start with an avatar in
// separate parts that blinks.
class DressingTest : public testing::Test {
 protected:
  DressingTest() : actor(studio.CreateAvatar()), record(MMOCustomUtility::GetDefaultUserCustomData()) {
    actor->Initialize(record, false, true);
  }

  // A part counts as seen only if its renderer exists, is enabled and sits on an active object; a
  // hidden hat fails here though it is still worn.
  static bool shows(const MMOCustomActor& who, eMMOClothPart part) {
    const engine::Renderer* renderer = who.GetClothRenderer(part);
    return renderer != nullptr && renderer->enabled() && renderer->object().active();
  }
  bool shows(eMMOClothPart part) const { return shows(*actor, part); }
  void frames(int count) {
    // Each frame is 0.02 seconds, so 50 of them make a second.
    for (int i = 0; i < count; ++i) studio.world().step(0.02f);
  }
  // The name has to exist in the skeleton, as the result is dereferenced unchecked.
  engine::SceneObject& bone(const char* name) const { return *actor->GetSkeleton().FindBone(name); }

  // Everything that can be seen of an avatar, as text.
  static std::string lookOf(const MMOCustomActor& who) {
    std::ostringstream look;
    // Slots are numbered from 1. Parts that don't show are left out, so two avatars may match even
    // if one of them wears something hidden.
    for (int i = 1; i <= kClothSlotCount; ++i) {
      const auto part = static_cast<eMMOClothPart>(i);
      if (!shows(who, part)) continue;
      const engine::Renderer& renderer = *who.GetClothRenderer(part);
      look << i << ":" << renderer.object().name() << " " << who.GetFashionID(part);
      for (const auto& material : renderer.sharedMaterials()) {
        for (int channel = 0; channel < 4; ++channel) {
          // Gives names such as _Color0Base and _Color0Shadow, one pair for each of the four
          // channels.
          const std::string name = "_Color" + std::to_string(channel);
          look << " " << engine::colorText(material->getColor(name + "Base"))
               << engine::colorText(material->getColor(name + "Shadow"));
        }
      }
      look << "\n";
    }
    for (const auto& bone : who.GetSharedSkeleton().arrBones) {
      // Only the scale of bones is written, not their place, so the pose of the moment doesn't get
      // into the text.
      const engine::Vec3 size = bone->localScale();
      look << size.x << " " << size.y << " " << size.z << "\n";
    }
    for (int i = 1; i < kHeldItemCount; ++i) look << who.GetEquipItemID(static_cast<eMMOAttachableBone>(i)) << " ";
    return look.str();
  }

  AvatarStudio studio{CLIENT_CONTENT};
  MMOCustomActor* actor;
  MMOUserCustomData record;
};

// Writes a record in the form the login delivers it: body values for all items of the table, then
// the worn fashion, then the held things. Empty slots are left out.
std::string loginForm(const MMOUserCustomData& record) {
  engine::JsonWriter json;
  json.beginObject().key("body").beginArray();
  for (const MMOItemCustomData& item : MMOResourceTableManager::Instance().GetAllItemCustomData()) {
    ToCustomJSON(item.id, record, json);
  }
  json.endArray().key("fashion").beginArray();
  for (const MMOUserClothData& cloth : record.clothData) {
    if (cloth.fashionID <= 0) continue;
    json.beginObject().member("id", cloth.fashionID);
    // Colours are sent only for a recoloured piece, as a flat list in which each base colour is
    // followed by its shadow.
    if (!cloth.useOriginalColor) {
      json.key("color").beginArray();
      for (const MMOColorData& pair : cloth.colors) {
        json.value(engine::colorText(pair.baseColor)).value(engine::colorText(pair.shadowColor));
      }
      json.endArray();
    }
    json.endObject();
  }
  json.endArray().key("item").beginArray();
  for (const std::int32_t id : record.equipItemID) {
    // Only the id is sent, not the place where the thing is held; the parser has to find that out.
    if (id > 0) json.beginObject().member("id", id).endObject();
  }
  return json.endArray().endObject().take();
}

// Stands in for a network message. Each write takes one element, whether int or byte, so reads
// have to come in the order of the writes. Reading past the end throws, because at() checks the
// index.
struct Message {
  std::vector<std::int32_t> values;
  std::size_t at = 0;
  void WriteInt(std::int32_t value) { values.push_back(value); }
  void WriteByte(std::uint8_t value) { values.push_back(value); }
  std::int32_t ReadInt() { return values.at(at++); }
  std::uint8_t ReadByte() { return static_cast<std::uint8_t>(values.at(at++)); }
};

TEST_F(DressingTest, LooksAlikeFromLoginPacketAndWardrobe) {
  // As the wardrobe does it: piece by piece.
  actor->UpdateBodyValue(1, 200);
  actor->UpdateFaceValue(4, 10);
  actor->SetSkinColor(0, {{0, 1, 0, 1}, {0, 0, 1, 1}});
  actor->EquipFashion(kOveralls, true);
  actor->EquipFashion(kCap, true);
  actor->SetClothColor(Hat, 0, {{1, 0, 0, 1}, {0, 1, 1, 1}});
  actor->EquipItem(eMMOAttachableBone::RightHand, kIceCream, true, false);
  // Both other avatars are built from this copy, one through JSON and one through the packet, and
  // have to look like the actor it came from.
  const MMOUserCustomData worn = actor->GetCustomData();

  engine::JsonDocument login;
  ASSERT_TRUE(login.parse(loginForm(worn))) << login.error();
  MMOCustomActor* fromLogin = studio.CreateAvatar();
  fromLogin->Initialize(ParseUserCustomData(login.root()), false, true);
  EXPECT_EQ(lookOf(*fromLogin), lookOf(*actor));

  Message message;
  PacketRecordWriter writer(message);
  WriteUserCustomPacket(writer, worn);
  PacketRecordReader reader(message);
  MMOUserCustomData received;
  ASSERT_EQ(ParseUserCustomPacket(reader, received), eUserCustomResult::Complete);
  MMOCustomActor* fromPacket = studio.CreateAvatar();
  fromPacket->Initialize(received, false, true);
  EXPECT_EQ(lookOf(*fromPacket), lookOf(*actor));
}

TEST_F(DressingTest, ClothesMakeRoomForEachOther) {
  ASSERT_TRUE(shows(Upper) && shows(Lower) && shows(Hair));
  actor->EquipFashion(kOveralls, true);
  EXPECT_TRUE(shows(Onepiece) && !shows(Upper) && !shows(Lower));
  // The pieces are really taken off here, while hair under a hat is only hidden and keeps its id.
  EXPECT_EQ(actor->GetFashionID(Upper), 0);
  actor->EquipFashion(kShirt, true);
  EXPECT_TRUE(!shows(Onepiece) && shows(Upper));

  actor->EquipFashion(kWoollyHat, true);
  EXPECT_FALSE(shows(Hair));
  EXPECT_GT(actor->GetFashionID(Hair), 0);
  actor->SetClothVisible(Hat, false);
  EXPECT_TRUE(shows(Hair) && !shows(Hat));
  actor->SetClothVisible(Hat, true);
  actor->EquipFashion(kCap, true);
  EXPECT_TRUE(shows(Hair));
  // A cap leaves the hair visible but shrinks the part beneath it to nothing, so that it doesn't
  // poke through.
  EXPECT_EQ(bone("cc_hair_under_hat.x").localScale(), engine::Vec3(0));

  // No fashion has this id, so nothing is put on and the call says so.
  EXPECT_FALSE(actor->EquipFashion(1, true));
  actor->UnequipFashion(kInnerLower);
  EXPECT_TRUE(shows(InnerLower)) << "the legs went with the inner wear";
}

TEST_F(DressingTest, CombinesIntoOneRendererAndComesApartAgain) {
  actor->EquipFashion(kCap, true);
  actor->EquipFashion(kHammer, true);
  // Hidden before combining, to see that the hat is still hidden when the parts come back.
  actor->SetClothVisible(Hat, false);
  const std::string look = lookOf(*actor);
  const auto countRenderers = [this] {
    // Inactive ones are counted too, or parts that were merely switched off would pass for
    // combined.
    return actor->GetModel()->allBelow<engine::Renderer>(engine::Include::Inactive).size();
  };
  const std::size_t count = countRenderers();

  ASSERT_TRUE(actor->Combine());
  EXPECT_FALSE(actor->Combine());
  EXPECT_EQ(countRenderers(), 1u);
  EXPECT_GT(actor->GetCombinedHeight(), 0.9f);
  EXPECT_EQ(actor->GetCombineRenderer()->sharedMesh()->data().fault(), "");
  // While combined there are no separate parts to change, so changes are refused. The last
  // argument of EquipItem is false here; with true the avatar would come apart for a moment.
  EXPECT_FALSE(actor->EquipFashion(kShorts, true));
  EXPECT_FALSE(actor->SetSkinColor(0, {}));
  EXPECT_FALSE(actor->EquipItem(eMMOAttachableBone::RightHand, kRod, true, false));

  ASSERT_TRUE(actor->Uncombine());
  EXPECT_FALSE(actor->Uncombine());
  EXPECT_EQ(actor->GetCombineRenderer(), nullptr);
  EXPECT_EQ(countRenderers(), count);
  EXPECT_EQ(lookOf(*actor), look);
}

TEST_F(DressingTest, ClothesBringEffects) {
  // Looked up anew on each call, as combining and taking apart may replace the effect's object.
  const auto sparkle = [this] { return bone("c_middle1.r").find("FX_Sparkle"); };
  actor->EquipFashion(kWand, true);
  actor->Combine();
  // Hidden first and shown afterwards, so the second round also proves that the effect comes back.
  for (const bool hidden : {true, false}) {
    actor->HideClothFX(hidden);
    ASSERT_NE(sparkle(), nullptr);
    EXPECT_EQ(sparkle()->active(), !hidden);
  }
  actor->Uncombine();
  EXPECT_NE(sparkle(), nullptr);
  actor->UnequipFashion(Weapon);
  EXPECT_EQ(sparkle(), nullptr);
}

TEST_F(DressingTest, HoldsThings) {
  const auto hand = eMMOAttachableBone::RightHand;
  const engine::Animator& animator = *actor->GetAnimator();
  // Weight of an animator layer: 1 when it moves its arms, 0 when it is out of use.
  const auto weight = [&](MMOCustomActor::AnimatorLayer layer) {
    return animator.layerWeight(static_cast<int>(layer));
  };
  using enum MMOCustomActor::AnimatorLayer;
  actor->EquipItem(hand, kRod, true, false);
  EXPECT_EQ(weight(RightArm), 1);
  // The rod takes one arm and the fish both, so changing them has to switch one layer off as well
  // as the other on.
  actor->EquipItem(hand, kSmallFish, true, false);
  EXPECT_TRUE(weight(RightArm) == 0 && weight(BothArms) == 1);
  ASSERT_NE(actor->GetEquipItemObject(hand), nullptr);
  EXPECT_NEAR(actor->GetEquipItemObject(hand)->child(0)->localScale().x, 0.8f, 1e-5f);

  // Whatever the sliders do to the arm.
  const engine::Vec3 size = actor->GetEquipItemObject(hand)->worldScale();
  actor->UpdateBodyValue(8, 255);
  EXPECT_GT(bone("hand.r").worldScale().x, 1.2f);
  // The hand grew by more than a fifth, yet the thing in it keeps its size in the world, so the
  // hand's scale has to be made up for.
  EXPECT_LT(glm::distance(actor->GetEquipItemObject(hand)->worldScale(), size), 1e-4f);

  // A combined one comes apart for a moment.
  actor->Initialize(actor->GetCustomData(), true, false);
  EXPECT_TRUE(actor->EquipItem(hand, kIceCream, true, true));
  EXPECT_TRUE(actor->IsCombined());
  EXPECT_TRUE(actor->UnequipItem(hand, true, true));
  EXPECT_EQ(actor->GetEquipItemObject(hand), nullptr);
  EXPECT_EQ(weight(BothArms), 0);
}

// In the village it is one mesh, and what it holds changes without dressing it anew.
TEST_F(DressingTest, NameStandsAboveHeadAndHatOfAllBodies) {
  for (const int slider : {0, 128, 255}) {
    // An id of 0 stands for no hat. With three slider settings this makes nine figures.
    for (const std::int32_t hat : {0, kCap, kWoollyHat}) {
      SCOPED_TRACE(std::to_string(slider) + " " + std::to_string(hat));
      record.bodyValues.fill(static_cast<std::uint8_t>(slider));
      record.Cloth(Hat) = {.fashionID = hat, .colors = {}, .useOriginalColor = true};
      // Also undoes the combining of the round before; otherwise Combine below would return false.
      actor->Initialize(record, false, false);
      frames(2);
      // Measured while the parts are separate and used again after combining, so the one mesh has
      // to yield the same height.
      const float top = FindTop(*actor);
      const auto gap = [&] { return bone("cc_namecard").position().y - top; };
      EXPECT_NEAR(gap(), kNameCardGap, 0.03f);
      ASSERT_TRUE(actor->Combine());
      actor->UpdateMisc();
      frames(2);
      EXPECT_NEAR(gap(), kNameCardGap, 0.03f);
      EXPECT_NEAR(FindTop(*actor), top, 0.03f);
    }
  }
}

TEST_F(DressingTest, SlidersShapeBothSides) {
  const auto across = [this](const std::string& name) {
    // Sideways place of a bone as seen from the head, so turning the whole avatar makes no
    // difference. Mirrored bones have opposite signs.
    return bone("head.x").toLocal(bone(name.c_str()).position()).x;
  };
  // One is turned, the other one moved.
  for (const auto& [slider, name] : {std::pair(6, std::string("cc_eye")), {27, "cc_cheek"}}) {
    const float rest = across(name + ".r");
    actor->UpdateFaceValue(slider, 255);
    EXPECT_GT(across(name + ".r"), rest + 0.01f) << name;
    EXPECT_NEAR(across(name + ".l"), -across(name + ".r"), 1e-5f) << name;
  }

  // What clips place is moved on top of them, and doesn't pile up.
  studio.world().step(0.01f);
  // Taken before the animator is stopped, as the height that the clip alone gives the hips.
  const float hips = bone("root.x").localPosition().y;
  actor->SetAnimatorSpeed(0);
  actor->UpdateBodyValue(9, 255);
  // Five frames would raise the hips by 0.2 if the offset of 0.04 were added to the last result
  // each time, instead of to the clip's pose.
  frames(5);
  EXPECT_NEAR(bone("root.x").localPosition().y, hips + 0.04f, 0.002f);
}

TEST_F(DressingTest, BlinksUnlessItIsToldNotTo) {
  for (const bool blinks : {true, false}) {
    actor->Initialize(record, false, blinks);
    const engine::SceneObject& eye = bone("cc_eye.r");
    const float open = eye.localScale().y;
    float least = open;
    // Six seconds, long enough for a blink to come. Only the smallest height is kept, since the
    // eye is open again soon after.
    for (int i = 0; i < 300; ++i) {
      studio.world().step(0.02f);
      least = std::min(least, eye.localScale().y);
    }
    // A blink has to press the eye below a fifth of its open height; without blinking it must
    // never get there.
    EXPECT_EQ(least < open * 0.2f, blinks);
  }
}

TEST_F(DressingTest, LidsComeDownToTheMiddleOfEveryEye) {
  for (const int value : {0, 128, 255}) {
    record.faceValues.fill(static_cast<std::uint8_t>(value));
    actor->Initialize(record, false, true);
    // Starts far above the limit, so only a lid that really came down can pass.
    float least = 1;
    // Also six seconds, but in steps half as long as in the blink test, so that the moment in
    // which the lid is lowest isn't skipped.
    for (int i = 0; i < 600; ++i) {
      studio.world().step(0.01f);
      least = std::min(least, glm::distance(bone("cc_eyelid.r").position(), bone("cc_eye.r").position()));
    }
    EXPECT_LT(least, 0.01f) << value;
  }
}

TEST_F(DressingTest, ItsBoxFollowsEveryPose) {
  actor->Combine();
  const engine::SkinnedMeshRenderer& body = *actor->GetCombineRenderer();
  for (const char* state : {"Idle", "Action_Sit", "Action_Lie", "Swim", "Action_Dance1"}) {
    actor->PlayAnimation(state, 0);
    frames(60);
    // The true box, from every vertex of the skinned mesh in its present pose and brought into the
    // world.
    engine::Bounds exact;
    for (const engine::Vec3 point : body.bake().positions) exact.add(body.object().toWorld(point));
    const engine::Bounds box = body.bounds();
    for (int axis = 0; axis < 3; ++axis) {
      EXPECT_LT(box.min[axis], exact.min[axis] + 1e-4f) << state << axis;
      EXPECT_GT(box.max[axis], exact.max[axis] - 1e-4f) << state << axis;
      // The box may be larger than the mesh, but by less than 0.25 on each axis; a huge one would
      // enclose every pose and be of no use.
      EXPECT_LT(box.size()[axis], exact.size()[axis] + 0.25f) << state << axis;
    }
  }
}

TEST_F(DressingTest, IsSeenWhereItLiesDownIntoThePicture) {
  const auto window = engine::Window::open({.width = 64, .height = 64, .offscreen = true});
  actor->Combine();
  const engine::SkinnedMeshRenderer& body = *actor->GetCombineRenderer();
  actor->PlayAnimation("Action_Lie_Loop", 0);
  frames(2);
  // A point just inside the end of the lying body, 0.1 short of it along z.
  const engine::Vec3 pillow(0, 0, body.bounds().max.z - 0.1f);
  actor->PlayAnimation("Idle", 0);
  frames(2);
  // Standing, the avatar must not reach the pillow, or it would be in the picture from the start.
  ASSERT_LT(body.bounds().max.z, pillow.z - 0.1f);

  engine::SceneObject* eye = studio.world().create("Camera");
  // Looks straight down from 5 above, at a patch small enough to hold nothing but the pillow.
  eye->setPose(pillow + engine::Vec3(0, 5, 0), engine::fromEuler({90, 0, 0}));
  auto* camera = eye->add<engine::Camera>();
  camera->orthographic = true;
  camera->orthographicSize = 0.05f;
  // Now the animator may rest while the body is unseen. The avatar still has to be noticed when
  // its movement carries it into the picture.
  actor->GetAnimator()->culling = engine::AnimatorCulling::OnlyWhenVisible;
  frames(10);
  EXPECT_FALSE(body.visible());
  actor->PlayAnimation("Action_Lie", 0);
  frames(100);
  EXPECT_TRUE(body.visible());
}

TEST_F(DressingTest, ACrowdIsDressedOverSeveralFrames) {
  constexpr int kCrowd = 200;  // more than a fast machine dresses in one
  std::vector<MMOCustomActor*> crowd;
  for (int i = 0; i < kCrowd; ++i) {
    crowd.push_back(studio.CreateAvatar());
    // Only puts the avatar in line; the count below shows that none is dressed before the world
    // steps.
    crowd.back()->InitializeLater(record, true, false);
  }
  const auto ready = [&crowd] {
    return std::count_if(crowd.begin(), crowd.end(), [](auto* a) { return a->IsCombined(); });
  };
  EXPECT_EQ(ready(), 0);
  studio.world().step(0.02f);
  EXPECT_LT(ready(), kCrowd);
  // An avatar that still waits to be dressed is dressed at once when something is asked of it.
  EXPECT_TRUE(crowd.back()->EquipItem(eMMOAttachableBone::RightHand, kRod, true, true));
  EXPECT_TRUE(crowd.back()->IsCombined());
  // Gives up after 300 frames, so a queue that stalls fails instead of hanging.
  for (int i = 0; i < 300 && ready() < kCrowd; ++i) frames(1);
  EXPECT_EQ(ready(), kCrowd);
}

TEST_F(DressingTest, WorkersReadWhatACrowdWears) {
  const engine::Clock clock;  // time passes by itself, as it does for players
  engine::Tasks tasks{1};
  MMOCustomActor* guest = studio.CreateAvatar();
  // Everything loaded so far is forgotten, so the clothes' pictures have to be read again through
  // the source set below.
  engine::dropAllAssets();
  // Atomic because the reader may be called by the worker and the main thread at the same time.
  std::atomic<int> pictures = 0;
  const auto read = [&pictures, files = engine::assetFiles().ofAnyThread,
                     main = std::this_thread::get_id()](const std::string& path) {
    // Counts just the pictures read on the main thread, whose id was taken when the lambda was
    // made. Each adds one, and none should.
    pictures += path.ends_with(".png") && std::this_thread::get_id() == main;
    return files(path);
  };
  engine::setAssetSource(read);
  guest->InitializeLater(record, true, false);
  EXPECT_TRUE(happens([&] { return guest->IsCombined(); }, [&] { frames(1); }));
  EXPECT_EQ(pictures, 0);
  // The reader refers to a local counter, so it has to be taken out before the test returns.
  engine::setAssetSource({});
}

}  // namespace
}  // namespace client
