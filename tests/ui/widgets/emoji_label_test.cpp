/*
 * Sets texts with emojis and checks that the label gets a blank in place of each emoji and a child
 * with a picture over it. The fixture serves a small atlas from memory, so the sizes are known and
 * the expected places can be worked out by hand. shown() turns label and children into one string
 * for the comparison. Opening another description replaces the three pointers that the helpers
 * use.
 */
#include "ui/widgets/emoji_label.h"

#include "engine/core/text.h"
#include "engine/graphics/image.h"
#include "engine/render/assets.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "tests/engine/ui/ui_scene.h"
#include "ui/widgets/classes.h"

namespace client {
namespace {

// Letters of 20 units are 10 wide; the blank of an emoji is 10, too.
class EmojiLabelTest : public engine::UiScene {
 protected:
  EmojiLabelTest() {
    // Has to come before open(), whose description names the EmojiLabel class. The asset source
    // must be in place by then, too, as the atlas is read from it.
    RegisterUiWidgetsClasses();
    engine::setAssetSource([](const std::string& path) -> std::optional<std::string> {
      if (path != "emoji.json") return engine::encodePng(engine::Image(path == "wide.png" ? 40 : 20, 20));
      return R"({"sprites": [{"name": "1f600", "picture": "a"}, {"name": "1f436", "picture": "wide"},
                             {"name": "1f1ee", "picture": "b"}]})";
    });
    open(R"({"Label": {"size": [200, 60], "pivot": [0, 1]}, "EmojiLabel": {"m_kEmojiAtlas": "emoji"}})");
  }
  ~EmojiLabelTest() override {
    // The source is shared by the whole program, so the made-up pictures and the source go before
    // another test asks for assets.
    engine::dropAllAssets();
    engine::setAssetSource({});
  }
  void open(const char* json) {
    object = add(json);
    label = object->get<engine::Label>();
    emoji = object->get<EmojiLabel>();
  }

  // Its text with blanks as "_", then each emoji with the sprite that it shows, its place and its size.
  std::string shown() const {
    std::string all = engine::replaceAll(label->text(), "\u2001", "_");
    for (const auto& child : object->children()) {
      const auto* picture = child->get<engine::SpriteWidget>();
      const engine::Vec3 at = child->localPosition();
      all += "|" + child->name() + "=" + (picture ? picture->sprite() : "none");
      if (picture) {
        // The places are cut to whole numbers, so a shift of less than one unit can go unnoticed.
        all += " " + std::to_string(static_cast<int>(at.x)) + "," + std::to_string(static_cast<int>(at.y)) + " " +
               std::to_string(picture->width()) + "x" + std::to_string(picture->height());
      }
    }
    return all;
  }

  engine::SceneObject* object = nullptr;
  engine::Label* label = nullptr;
  EmojiLabel* emoji = nullptr;
};

TEST_F(EmojiLabelTest, PicturesStandOverTheirBlanks) {
  struct Case {
    const char* text;
    const char* shown;
  };
  // A picture stands in the middle of its blank: "hi " is 30 wide, so the next blank spans 30 to
  // 40 and its middle is 35. Colour tags take no room, so after "x" it is 15. Pictures are 18 high
  // and keep their proportions, so the one of 40x20 becomes 36x18. The halves d83d and de00
  // together make 1f600; a half alone becomes U+FFFD.
  const Case cases[] = {
      {"hi \\ud83d\\ude00!", "hi _!|1f600=1f600 35,-12 18x18"},  // as the server sends it
      {"😀🐶", "__|1f600=1f600 5,-12 18x18|1f436=1f436 15,-12 36x18"},
      {"🦄", "_|1f984=1f1ee 5,-12 18x18"},  // has no picture of its own
      {"a\u2001b", "a b"},                    // a blank that somebody typed
      {"\\ud83d!", "\ufffd!"},                // half an emoji
      {"\\u00e9 \\uzzzz", "é \\uzzzz"},
      {"[FF0000]x[-]😀", "[FF0000]x[-]_|1f600=1f600 15,-12 18x18"},
      {"", ""},
  };
  // The same label is used throughout, so pictures left over from the case before would show up in
  // the next.
  for (const Case& c : cases) {
    emoji->SetLabelText(c.text);
    EXPECT_EQ(shown(), c.shown) << c.text;
  }
}

TEST_F(EmojiLabelTest, PicturesGoWithTheirText) {
  emoji->SetLabelText("😀😀");
  // With false the text is shown as it is, and the two pictures from before must go. The call
  // without a text then parses what the label holds.
  emoji->SetLabelText("😀", false);
  EXPECT_EQ(shown(), "😀");
  emoji->SetLabelText();
  EXPECT_EQ(shown(), "_|1f600=1f600 5,-12 18x18");
}

TEST_F(EmojiLabelTest, WhatIsCutOffHasNoPicture) {
  open(
      R"({"Label": {"size": [60, 26], "pivot": [0, 1], "overflow": "Clamp"}, "EmojiLabel": {"m_kEmojiAtlas": "emoji"}})");
  // Six letters of 10 fit into the width of 60, and one line of 20 into the height of 26. This
  // emoji is the seventh character, so it falls outside; in the text below the first one stands at
  // the very start and stays.
  emoji->SetLabelText("aaaaa 😀 aaaaa 🐶");
  EXPECT_EQ(object->childCount(), 0);
  emoji->SetLabelText("😀 aaaaaa 🐶");
  EXPECT_EQ(object->childCount(), 1);
}

TEST_F(EmojiLabelTest, ATextOfTheTemplateIsParsedAtItsStart) {
  open(R"({"Label": {"text": "😀", "size": [200, 60], "pivot": [0, 1]}, "EmojiLabel": {"m_kEmojiAtlas": "emoji"}})");
  step();
  EXPECT_EQ(shown(), "_|1f600=1f600 5,-12 18x18");

  // Without a label it goes by itself.
  open(R"({"EmojiLabel": {}})");
  // There is no label to write to, so this call has to do nothing harmful. The component is gone
  // after the next step; shown() can't be used here, as it reads the label.
  emoji->SetLabelText("😀");
  step();
  EXPECT_EQ(object->get<EmojiLabel>(), nullptr);
}

}  // namespace
}  // namespace client
