/*
 * Checks the small helpers for scene trees, text, files, colours, angles and random order, and the
 * fixed-point Bezier curves. Most cases are plain input and expected output. The scene tests share
 * a small tree from their fixture, and the file test works in a temporary folder that it removes
 * before and after. The curve tests compare exactly, since their values are fixed-point numbers.
 */
#include "foundation/game_util.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "engine/files/folders.h"
#include "engine/scene/world.h"
#include "foundation/bezier.h"

using namespace client;
using namespace client::GameUtil;

namespace {

enum class eFruit { Apple, Pear };
// The lookup needs this overload beside the enum: it is chosen by the argument's type, and the
// value is ignored. The names stand in the order of the enumerators, so index 1 is Pear.
const std::array<const char*, 2>& enumNames(eFruit) {
  static const std::array<const char*, 2> names{"Apple", "Pear"};
  return names;
}

// Members are initialised from top to bottom, so each parent exists before the objects created
// below it.
struct SceneUtilTest : testing::Test {
  engine::World world{engine::Clock::Source::Manual};
  engine::SceneObject* root = world.create("root");
  engine::SceneObject* shown = world.create("shown", root);
  engine::SceneObject* hidden = world.create("hidden", root);
  engine::SceneObject* belowShown = world.create("a", shown);
  engine::SceneObject* belowHidden = world.create("b", hidden);
};

TEST_F(SceneUtilTest, ChildrenByName) {
  hidden->setActive(false);
  // Switching the object itself off doesn't hide it from the search. With the flag false only the
  // children of a switched-off parent are passed over, so "a" is found and "b" is not.
  belowShown->setActive(false);
  EXPECT_EQ(FindChildByName("root", root, false), root);
  EXPECT_EQ(FindChildByName("a", root, false), belowShown);
  EXPECT_EQ(FindChildByName("b", root, false), nullptr);
  EXPECT_EQ(FindChildByName("b", root, true), belowHidden);
  EXPECT_EQ(FindChildByName("b", nullptr, true), nullptr);
}

TEST_F(SceneUtilTest, PlaceInTheTree) {
  // An object counts as a child of itself.
  EXPECT_TRUE(IsChildObject(root, root));
  EXPECT_TRUE(IsChildObject(root, belowHidden));
  EXPECT_FALSE(IsChildObject(shown, belowHidden));
  EXPECT_FALSE(IsChildObject(nullptr, root));
  // The local positions below root are simply added: (1, 2, 3) plus (10, 0, 0) gives (11, 2, 3).
  // The turn and the scale of the middle object play no part, and root's own 100 is left out.
  root->setLocalPosition({100, 0, 0});
  shown->setLocalPose({1, 2, 3}, engine::fromEuler({0, 90, 0}), {2, 2, 2});
  belowShown->setLocalPosition({10, 0, 0});
  EXPECT_EQ(GetLocalPos(root, belowShown), engine::Vec3(11, 2, 3));
}

TEST(GameUtilText, Conversions) {
  struct Case {
    std::string result, expected;
  };
  // A backslash inside Base64 is skipped, and text that isn't Base64 comes back unchanged,
  // backslash included. In the last case \n becomes a line feed, while another escape just loses
  // its backslash.
  const Case cases[] = {
      {Base64Encoding("한글"), "7ZWc6riA"},
      {Base64Decoding("7ZWc\\6riA"), "한글"},
      {Base64Decoding("no \\Base64!"), "no \\Base64!"},
      {EncodingJsonStringValue("say \"hi\""), "say \\\"hi\\\""},
      {DecodingJsonStringValue("say \\\"hi\\\""), "say \"hi\""},
      {GetLineFeed("a\\n\\tb"), "a\ntb"},
  };
  for (const Case& c : cases) EXPECT_EQ(c.result, c.expected);
}

TEST(GameUtilText, OnlyWordCharacters) {
  // Letters of other scripts count as word characters, and so does an empty string, which has
  // nothing to object to.
  for (const char* word : {"", "abc_12", "한글이름", "имя"}) EXPECT_TRUE(IsStringOnlyWord(word)) << word;
  for (const char* other : {"a b", "a-b", "a!", "😀"}) EXPECT_FALSE(IsStringOnlyWord(other)) << other;
}

TEST(GameUtilText, EnumMembersByName) {
  EXPECT_EQ(ConvertStringToEnum("Pear", eFruit::Apple), eFruit::Pear);
  // The spelling must match in case too. If nothing matches, or the name is empty, the second
  // argument comes back.
  EXPECT_EQ(ConvertStringToEnum("pear", eFruit::Apple), eFruit::Apple);
  EXPECT_EQ(ConvertStringToEnum("", eFruit::Pear), eFruit::Pear);
}

TEST(GameUtilText, FilesInTheCache) {
  const std::string folder = testing::TempDir() + "game_util_test";
  // Leftovers of a run that broke off would spoil the check that a missing file reads as empty
  // text.
  std::filesystem::remove_all(folder);
  const engine::Folders folders(engine::Folders::below(folder));
  EXPECT_EQ(LoadTextFromFile("note.txt"), "");
  SaveTextToFile("note.txt", "first and long");
  // Shorter than the first text, so a file that wasn't cut back would show the old tail.
  SaveTextToFile("note.txt", "글");
  EXPECT_EQ(LoadTextFromFile("note.txt"), "글");
  std::filesystem::remove_all(folder);
}

TEST(GameUtilNumbers, ColourWords) {
  const engine::Color32 color{0x11, 0x22, 0x33, 0x44};
  // Alpha takes the top byte, then red, green and blue follow down to the lowest.
  EXPECT_EQ(Color32ToUInt(color), 0x44112233u);
  EXPECT_EQ(UIntToColor32(0x44112233u), color);
}

TEST(GameUtilNumbers, Yaw) {
  // Yaw runs from forward towards the right, and the height of 5 doesn't count. Left is 270 in the
  // first form but 90 in the second, which doesn't tell the sides apart.
  EXPECT_NEAR(CalcYawDeg({1, 5, 0}), 90, 1e-3);
  EXPECT_NEAR(CalcYawDeg({-1, 0, 0}), 270, 1e-3);
  EXPECT_NEAR(CalcYawDeg2({-1, 0, 0}), 90, 1e-3);
  EXPECT_NEAR(CalcYaw({0, 0, -2}), engine::kPi, 1e-5);
}

TEST(GameUtilNumbers, RandomOrderKeepsEveryItem) {
  std::vector<int> list{1, 2, 3, 4, 5};
  std::vector<int> mixed = RandomizeList(list);
  // The items are taken out of the list passed in, which is left empty.
  EXPECT_TRUE(list.empty());
  std::ranges::sort(mixed);
  EXPECT_EQ(mixed, (std::vector<int>{1, 2, 3, 4, 5}));
}

// --- fixed-point curves ---

IVector3 At(float x, float y, float z) { return IVector3::Create(x, y, z); }

TEST(Bezier, ThroughItsEnds) {
  std::vector<IVector3> points;
  for (int i = 0; i < 13; ++i) points.push_back(At(static_cast<float>(i * i), 1, -static_cast<float>(i)));
  // Curves of 1 to 13 points are tried, each a longer piece of the same row. At 0 a curve gives
  // exactly its first point and at 1 its last, which for a single point are the same.
  for (std::size_t count = 1; count <= points.size(); ++count) {
    const std::span<const IVector3> some(points.data(), count);
    EXPECT_EQ(CalculateGenericBezierPoint(IFloat::Zero, some), some.front()) << count;
    EXPECT_EQ(CalculateGenericBezierPoint(IFloat::iOne, some), some.back()) << count;
  }
  EXPECT_EQ(CalculateGenericBezierPoint(IFloat::iHalf, {}), IVector3::Zero);
}

TEST(Bezier, TheFormsAgree) {
  const std::vector<IVector3> points{At(0, 0, 0), At(8, 4, 0), At(16, 0, 4)};
  // At a quarter the three points weigh 9/16, 6/16 and 1/16. So x is 8 * 6/16 + 16/16 = 4, y is 4
  // * 6/16 = 1.5 and z is 4/16 = 0.25.
  const IFloat t = IFloat::Create(0.25f);
  EXPECT_EQ(CalculateLinearBezierPoint(t, points[0], points[1]), At(2, 1, 0));
  EXPECT_EQ(CalculateQuadraticBezierPoint(t, points[0], points[1], points[2]), At(4, 1.5f, 0.25f));
  EXPECT_EQ(CalculateGenericBezierPoint(t, points), At(4, 1.5f, 0.25f));
  // The largest coefficient that a curve of 13 points needs.
  EXPECT_EQ(BinomialCoefficient(12, 6), IFloat::Create(924));
}

}  // namespace
