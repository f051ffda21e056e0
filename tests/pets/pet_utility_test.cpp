/*
 * Checks how a pet's figure is put together from its record, a stored template and a material, and
 * how a gift is kept in the preferences until it is cleared. The fixture replaces the asset source
 * with one that knows two materials, so a missing surface or coat can be told from a present one.
 */
#include <gtest/gtest.h>

#include "engine/files/preferences.h"
#include "engine/graphics/material.h"
#include "engine/render/assets.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/templates.h"
#include "engine/scene/world.h"
#include "goods/mmo_pet_utility.h"
#include "tests/records/record_fixture.h"

namespace client {
namespace {

// Art for one cat, for every baby, and a figure without a surface.
class PetUtilityTest : public RecordTest {
 protected:
  PetUtilityTest() {
    loadTable<Data_Actor>(R"([{"ID": 1, "Resource": "Cat", "Resource2": "Red", "Scale": 2},
                              {"ID": 2, "Resource": "Fox", "Resource2": "Grey", "Scale": 1, "NextPetID": 3},
                              {"ID": 3, "Resource": "Fox", "Resource2": "Red", "Scale": 1},
                              {"ID": 4, "Resource": "Ghost", "Resource2": "Red", "Scale": 1}])");
    // Bones comes before Body, so whoever looks for the surface has to look past a child without
    // one. Ghost gets no renderer at all.
    for (const char* name : {"Cat", "_Fallback_Baby", "Ghost"}) {
      engine::SceneObject* figure = world.createStored(name);
      world.create("Bones", figure);
      engine::SceneObject* body = world.create("Body", figure);
      if (std::string_view(name) != "Ghost") body->add<engine::MeshRenderer>();
      world.templates().add(std::string("mmo/pet/template/") + name, *figure);
    }
    engine::setAssetSource([](const std::string& path) -> std::optional<std::string> {
      const bool exists = path == "mmo/pet/material/Red.json" || path == "mmo/pet/material/_Fallback_Baby.json";
      return exists ? std::optional<std::string>(R"({"shader": "Unlit"})") : std::nullopt;
    });
  }
  ~PetUtilityTest() override {
    // Source and loaded assets are global, and both would otherwise reach the next test.
    engine::setAssetSource({});
    engine::dropAllAssets();
  }

  engine::World world{engine::Clock::Source::Manual};
  engine::Preferences preferences;
};

TEST_F(PetUtilityTest, FiguresWearTheirCoat) {
  engine::SceneObject* home = world.create("Home");
  engine::SceneObject* cat = MMOPetUtility::CreatePetModel(1, home, true);
  ASSERT_TRUE(cat);
  EXPECT_EQ(cat->parent(), home);
  EXPECT_EQ(cat->localScale(), engine::Vec3(2));
  EXPECT_EQ(cat->getBelow<engine::MeshRenderer>()->sharedMaterial(), engine::findMaterial("mmo/pet/material/Red"));
  EXPECT_TRUE(MMOPetUtility::CreatePetModel(2, home, false));  // as any baby looks
  // 3 has neither a template nor a next form that would make it a baby, 4 has no surface, and 99
  // has no record. The child count below shows that a failed attempt leaves nothing under home.
  for (const int none : {3, 4, 99}) EXPECT_FALSE(MMOPetUtility::CreatePetModel(none, home, false)) << none;
  EXPECT_EQ(home->childCount(), 2);
}

TEST_F(PetUtilityTest, AGiftWaitsUntilItIsShown) {
  std::int32_t item = 7, count = 7;
  EXPECT_FALSE(MMOPetUtility::GetSavedPetReward(item, count));
  // Without a gift both values are set to 0, not left at 7.
  EXPECT_EQ(item + count, 0);
  MMOPetUtility::SavePetReward(0, 150);  // coins
  EXPECT_TRUE(MMOPetUtility::GetSavedPetReward(item, count));
  EXPECT_EQ(count, 150);
  MMOPetUtility::ClearSavedPetReward();
  EXPECT_FALSE(MMOPetUtility::GetSavedPetReward(item, count));
}

}  // namespace
}  // namespace client
