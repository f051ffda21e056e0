// make_thumbnails CONTENT ICONS PORTRAITS: pictures of all clothes, held things and ready-made avatars, by the names
// under which lists show them, and those avatars as their portraits show them.
#include <algorithm>
#include <cstdlib>
#include <iostream>
#include <vector>

#include "avatar/avatar_assets.h"
#include "avatar/mmo_custom_actor.h"
#include "engine/core/text.h"
#include "engine/files/files.h"
#include "engine/graphics/window.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/scene_object.h"
#include "foundation/bundle_asset.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/game_table_data_util.h"
#include "tools/avatar_studio/avatar_studio.h"
#include "tools/avatar_studio/photo_booth.h"

namespace client {
namespace {

// The names ending in "Side", "Ahead", "Behind" and "Aside" go to the booth as viewing angles, in
// the same unit as the 90 that gloves get below.
constexpr float kAside = 20, kFromTheSide = 65, kFromAhead = 125, kFromBehind = 160;  // angles
constexpr engine::Vec3 kFace{0, 0.8f, 0}, kBust{0, 0.82f, 0};
constexpr float kFaceSize = 0.2f, kBustSize = 0.37f;

float angleOf(eMMOClothPart part) {
  if (part == eMMOClothPart::Back) return kFromBehind;
  return part == eMMOClothPart::Gloves ? 90 : kAside;  // one behind the other
}

// Where a picture is filled to its edges.
engine::Image inCircle(engine::Image picture) {
  // Half the width serves as radius and as middle on both axes, so the picture has to be square.
  const float radius = static_cast<float>(picture.width) * 0.5f;
  for (int y = 0; y < picture.height; ++y) {
    for (int x = 0; x < picture.width; ++x) {
      // The half added to x and y measures from the middle of the pixel instead of its corner.
      const engine::Vec2 fromMiddle = engine::Vec2(x, y) + 0.5f - radius;
      engine::Color32& pixel = picture.at(x, y);
      // Alpha stays whole up to one pixel inside the circle and fades to nothing over that last
      // pixel. With a width of 64 the radius is 32: pixel (0, 32) lies about 31.5 from the middle
      // and keeps about half its alpha, and a corner pixel keeps none.
      pixel.a =
          static_cast<std::uint8_t>(static_cast<float>(pixel.a) * engine::clamp01(radius - glm::length(fromMiddle)));
    }
  }
  return picture;
}

// The same thing drawn twice differs a little at its edges.
bool looksAlike(const engine::Image& a, const engine::Image& b) {
  // Each channel may differ by up to 6 of 255. Pictures with different numbers of pixels are never
  // alike, because std::equal compares the lengths too.
  constexpr int kUnseen = 6;
  const auto near = [](int x, int y) { return std::abs(x - y) <= kUnseen; };
  return std::equal(a.pixels.begin(), a.pixels.end(), b.pixels.begin(), b.pixels.end(), [&near](auto p, auto q) {
    return near(p.r, q.r) && near(p.g, q.g) && near(p.b, q.b) && near(p.a, q.a);
  });
}

class ThumbnailMaker {
 public:
  ThumbnailMaker(const std::string& content, std::string icons, std::string portraits)
      : studio_(content), icons_(std::move(icons)), portraits_(std::move(portraits)) {}

  // Goes on after a picture fails, so that one run names everything that is missing. The result is
  // false as soon as one call of write() has failed.
  bool makeAll() {
    for (const Data_Fashion& fashion : *GameTableDataUtil::GetGameDataList<Data_Fashion>()) makeFashion(fashion);
    for (const Data_Item& item : *GameTableDataUtil::GetGameDataList<Data_Item>()) makeItem(item);
    for (const MMOUserPresetData& preset : tables().GetUserPresetTable().userPresetData) makePreset(preset);
    return complete_;
  }

 private:
  static const MMOResourceTableManager& tables() { return MMOResourceTableManager::Instance(); }

  // The actor stays in the studio's world until the caller destroys it, which makeFashion() and
  // makePreset() do after their last picture.
  MMOCustomActor& dress(const MMOUserCustomData& record) {
    MMOCustomActor& actor = *studio_.CreateAvatar();
    actor.Initialize(record, false, false);
    return actor;
  }

  // Undresses a default avatar, puts on the one piece, and takes either the whole face or the
  // piece alone. A piece that has no renderer gets no picture and doesn't count as a failure.
  void makeFashion(const Data_Fashion& fashion) {
    MMOUserCustomData record = MMOCustomUtility::GetDefaultUserCustomData();
    const auto part = static_cast<eMMOClothPart>(fashion.Kind);
    for (MMOUserClothData& cloth : record.clothData) {
      // The entry is known by its address, since the loop has no part number at hand. Eyes and
      // hair keep their defaults; the other slots are emptied so that they don't mix with the
      // piece.
      const bool stays = &cloth == &record.Cloth(eMMOClothPart::Eye) || &cloth == &record.Cloth(eMMOClothPart::Hair);
      if (!stays) cloth.fashionID = 0;
    }
    MMOCustomActor& actor = dress(record);
    actor.EquipFashion(fashion.ID, true);
    studio_.world().step(0);
    // Eyes and tattoos can't be shown without the face they lie on, so the face is taken with all
    // that is visible, and the background is cut to a circle.
    if (part == eMMOClothPart::Eye || MMOCustomUtility::GetTattooIndex(part) >= 0) {
      write(fashion.Icon, inCircle(booth_.take(kFace, kFaceSize, 0)));
    } else if (engine::Renderer* cloth = actor.GetClothRenderer(part)) {
      showOnly(actor, *cloth);
      write(fashion.Icon, booth_.take({cloth}, angleOf(part)));
    }
    actor.object().destroyNow();
  }

  // Nothing turns the other renderers on again, so the actor is of no use for further pictures
  // afterwards.
  static void showOnly(const MMOCustomActor& actor, const engine::Renderer& shown) {
    for (auto* renderer : actor.GetModel()->allBelow<engine::Renderer>()) renderer->setEnabled(renderer == &shown);
  }

  void makeItem(const Data_Item& item) {
    const MMOItemData* model = tables().FindItemData(item.Resource);
    // An item without a model is passed over silently, whereas a model whose template can't be
    // loaded is handed on as an empty picture, which write() reports as missing.
    if (model == nullptr) return;
    const bool isFish = model->rightArmAnimation == eMMORightArmAnimation::Fish;
    const engine::SceneObject* original =
        LoadTemplate(isFish ? AvatarAssets::kFish : AvatarAssets::kPrefabs, model->meshPath);
    if (original == nullptr) return write(item.Icon, {});
    engine::SceneObject* thing = studio_.world().clone(*original);
    // What the left hand holds hangs from it.
    if (model->parentBone == eMMOAttachableBone::LeftHand) thing->setLocalEuler({90, 0, 0});
    // This replaces the turn for the left hand if both apply; the two aren't added up.
    if (model->uiRotation.z != 0) thing->setLocalEuler({0, 0, 90});  // flat: from above
    const bool isSnack = model->rightArmAnimation == eMMORightArmAnimation::Snack;
    // A fish of scale 0.5 fills 0.4 + 0.2 = 0.6 of the picture, and from scale 1.5 on it fills all
    // of it.
    const float share = isFish ? std::min(0.4f + 0.4f * model->scale, 1.0f) : 1;  // small fish look small
    const float angle = isFish ? kFromAhead : isSnack ? kAside : kFromTheSide;
    write(item.Icon, booth_.take(thing->allBelow<engine::Renderer>(), angle, share));
    thing->destroyNow();
  }

  void makePreset(const MMOUserPresetData& preset) {
    MMOCustomActor& actor = dress(MMOCustomUtility::ConvertToUserCustomData(preset));
    studio_.world().step(0.1f);
    // The portrait has to come first, while the clothes are still visible: the loop below turns
    // them off for good.
    write(portraits_, std::to_string(preset.id), booth_.take(kBust, kBustSize, 12));

    // In the list only the head: who chooses another avatar keeps the clothes.
    std::vector<engine::Renderer*> head;
    // Part numbers start at 1, so the last one is the slot count itself.
    for (int i = 1; i <= kClothSlotCount; ++i) {
      const auto part = static_cast<eMMOClothPart>(i);
      engine::Renderer* renderer = actor.GetClothRenderer(part);
      if (renderer == nullptr) continue;
      MMOCustomUtility::IsServerFashionPart(part) ? renderer->setEnabled(false) : head.push_back(renderer);
    }
    write("Preset_thum_" + engine::padded(preset.id, 2), booth_.take(head, 12));
    actor.object().destroyNow();
  }

  // Without a folder the picture goes to the icons; only portraits name their own.
  void write(const std::string& name, const engine::Image& picture) { write(icons_, name, picture); }
  void write(const std::string& folder, const std::string& name, const engine::Image& picture) {
    const std::string file = folder + "/" + name + ".png";
    const engine::DecodedImage earlier = engine::decodeImage(engine::readFile(file).value_or(""));
    // A file that already looks the same is left untouched, so that repeated runs don't change it
    // for tiny differences in drawing.
    if (earlier && looksAlike(picture, earlier.image)) return;
    // An empty picture and a failed write end in the same message, and both make the whole run
    // fail.
    if (!picture.empty() && engine::writeFile(file, engine::encodePng(picture))) return;
    std::cerr << "There is no picture of " << name << "\n";
    complete_ = false;
  }

  // The studio has to stay above the booth: members are made in this order, and the booth is given
  // the studio's world.
  AvatarStudio studio_;
  PhotoBooth booth_{studio_.world()};
  std::string icons_, portraits_;
  bool complete_ = true;
};

}  // namespace
}  // namespace client

int main(int argc, char** argv) {
  if (argc != 4) {
    std::cerr << "Usage: make_thumbnails CONTENT ICONS PORTRAITS\n";
    return 2;
  }
  // The window is opened before the maker exists and outlives it, because the maker is a temporary
  // in the return statement. If it can't be opened, no maker is created and the exit code is 1.
  const auto window = engine::Window::open({.width = 64, .height = 64, .offscreen = true});
  return window != nullptr && client::ThumbnailMaker(argv[1], argv[2], argv[3]).makeAll() ? 0 : 1;
}
