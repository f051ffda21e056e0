/*
 * Checks that what the content sources name is really offered by the workshop: files, sprites,
 * templates, texts, sounds, shaders and looks. checkReferences parses each JSON or XML source in
 * its folders and gives it to a ReferenceCheck, which goes down through the whole document and
 * judges a member by its key or the form of its value. Names are compared with what the workshop
 * offers at that moment, so the makers must have run before. Faults are reported under the source
 * that holds the name, and the search goes on after them.
 */
#include <algorithm>
#include <array>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/data/xml.h"
#include "engine/graphics/shader.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

constexpr std::string_view kTemplate = "template:", kPictures = "pictures/", kIcons = "pictures/icons";
// Keys are compared exactly, so both spellings of "icon" have to be listed.
constexpr std::array<std::string_view, 4> kSpriteKeys{"sprite", "icon", "Icon", "bg"};

// Members that name a file without its folder. Where a key has several, any of them will do.
struct FileKey {
  // A name counts as found if folder + "/" + name + ending is offered; kind is only the word for
  // it in a fault.
  std::string_view key, folder, ending, kind;
};
constexpr std::string_view kSound = "sound";
// Rows with the same key are alternatives. A meshPath "cod" is fine if the mesh, the prefab or the
// fish of that name is offered, and a fault arises only if none of them is.
constexpr FileKey kFileKeys[] = {{"bgmDayName", "mmo/bgm", ".ogg", kSound},
                                 {"bgmNightName", "mmo/bgm", ".ogg", kSound},
                                 {"m_strBGM", "mmo/bgm", ".ogg", kSound},
                                 {"backgroundMusic", "bgm", ".ogg", kSound},
                                 {"m_strStartSFXName", "sfx", ".ogg", kSound},
                                 {"m_strHitSFXName", "sfx", ".ogg", kSound},
                                 {"m_strUseItemSFX", "sfx", ".ogg", kSound},
                                 {"ChargingSFX", "sfx", ".ogg", kSound},
                                 {"FireSFX", "sfx", ".ogg", kSound},
                                 {"HitSFX", "sfx", ".ogg", kSound},
                                 {"sound1", "sfx", ".ogg", kSound},
                                 {"sound2", "sfx", ".ogg", kSound},
                                 {"m_strIconFXName", "mmo/camping", ".json", "template"},
                                 {"meshPath", "mmo/character/mesh", ".glb", "model"},
                                 {"meshPath", "mmo/character/prefab", ".json", "model"},
                                 {"meshPath", "mmo/fish", ".json", "model"},
                                 {"texturePath", "mmo/character/texture", ".png", "picture"},
                                 {"Resource", "mmo/pet/template", ".json", "model"},
                                 {"Resource2", "mmo/pet/material", ".json", "look"},
                                 {"Resource2", "mmo/camping", ".json", "look"}};

constexpr std::int64_t kFirstText = 10'000'000;  // of all that has an id, only texts have numbers as large

// Looks at every member of a source, whatever class or table it belongs to: what it names shows in its key or form.
class ReferenceCheck {
 public:
  ReferenceCheck(Workshop& workshop, std::string file) : workshop_(workshop), file_(std::move(file)) {}

  void check(engine::Json value) {
    // Done for each value before its members, since a sound shows only in how several members of
    // one object fit together.
    checkSound(value);
    for (std::size_t i = 0; i < value.size(); ++i) {
      if (value.isArray()) {
        check(value[i]);
        continue;
      }
      const engine::Json member = value.member(i);
      if (member.isNumber()) checkNumber(value.key(i), member.asInt64());
      // The atlas is the one named in the same object; unlike in XML, it isn't handed down to the
      // values below.
      if (member.isText()) checkText(value.key(i), std::string(member.asText()), value["atlas"].asText());
      if (value.key(i) == "SampleFigure") checkLook(member["look"]);
      check(member);
    }
  }

  // A table may name the atlas of its pictures.
  void check(engine::Xml element, std::string_view atlas = {}) {
    // An element without an atlas of its own takes that of the element around it, and hands it on
    // to those below.
    atlas = element.attribute("atlas").value_or(atlas);
    element.eachAttribute([&](std::string_view key, std::string_view value) {
      checkText(key, std::string(value), atlas);
      // An XML attribute is always text, so one that reads as a number is checked as a number as
      // well.
      if (const auto number = engine::parseInt(value)) checkNumber(key, *number);
    });
    checkNumberedPictures(element);
    for (const engine::Xml below : element) check(below, atlas);
  }

 private:
  void checkText(std::string_view key, const std::string& text, std::string_view atlas) {
    if (text.empty()) return;
    // The key is looked up among the file keys first, and the text then goes through the forms
    // below too; the two tests don't exclude each other.
    checkFile(key, text);
    const bool isSprite = std::find(kSpriteKeys.begin(), kSpriteKeys.end(), key) != kSpriteKeys.end();
    if (isSprite && text.find('/') != std::string::npos) {  // a whole picture
      expect(text, {".png"}, "picture", text);
    } else if (isSprite) {
      // A sprite is offered as its atlas, "#" and its name. Without an atlas, "apple" is looked
      // for as "pictures/icons#apple".
      expect(std::string(atlas.empty() ? kIcons : atlas) + "#" + text, {""}, "sprite", text);
    } else if (key == "include") {
      expect(text, {".json", ""}, "template", text);  // a model is one, too
    } else if (key == "shader") {
      if (!engine::findShader(text)) workshop_.fault(file_, "there is no shader \"" + text + "\"");
    } else if (text.starts_with(kTemplate)) {
      expect(text.substr(kTemplate.size()), {".json", ""}, "template", text);
    } else if (text.starts_with(kPictures)) {
      // The form of the text is enough here, whatever the key: a path below pictures may be an
      // atlas, a picture without its ending, or a full name.
      expect(text, {"", ".png", ".json"}, "picture", text);
    }
  }

  void checkFile(std::string_view key, const std::string& text) {
    std::string_view missing;
    for (const FileKey& file : kFileKeys) {
      if (file.key != key) continue;
      if (workshop_.offers(std::string(file.folder).append("/").append(text).append(file.ending))) return;
      missing = file.kind;
    }
    // missing is still empty when the key isn't in the table, and then there is nothing to report.
    // Otherwise it holds the kind from the last row with this key.
    if (!missing.empty()) workshop_.fault(file_, "there is no " + std::string(missing) + " \"" + text + "\"");
  }

  void checkNumber(std::string_view key, std::int64_t number) {
    const bool isId = key.ends_with("id") || key.ends_with("ID");
    const std::string text = std::to_string(number);
    // Smaller ids belong to other tables and are passed over: 10000123 under "nameid" must be a
    // text, while 123 isn't looked up.
    if (isId && number >= kFirstText) expect("text#" + text, {""}, "text", text);
    if (key == "skillGroupID") expect("Data_SkillGroup#" + text, {""}, "skill group", text);
  }

  // Packages of jewels, and what is bought for a game, find their pictures by their numbers.
  void checkNumberedPictures(engine::Xml row) {
    // The name is put together from the id and then checked as if it had been written under
    // "icon", with no atlas given, so it is looked for among the icons.
    if (row.name() == "product") checkText("icon", "shop_set_jewel" + engine::padded(row.number("id"), 2), {});
    if (row.name() != "game") return;
    for (const engine::Xml item : row) {
      // Children without a nameid aren't things to buy and have no picture to check.
      if (!item.attribute("nameid")) continue;
      const auto own = item.number("iconid");
      // An iconid other than 0 wins; otherwise the picture's number is the game's resid plus the
      // item's id. With a resid of 300 and an id of 4 that is "304", or "304-1" if icondiff is 1.
      const std::string picture = std::to_string(own != 0 ? own : row.number("resid") + item.number("id"));
      checkText("icon", picture + (item.number("icondiff") == 1 ? "-1" : ""), {});
    }
  }

  // An event of a movement, a step of a ghost, or a row of the run game's sounds.
  void checkSound(engine::Json value) {
    const bool isEvent = value["function"].asText().starts_with("PlaySFX");
    const bool isNamed = value["type"].asText() == "PlaySFX" || file_.ends_with("/RunSound.json");
    // An event has its sound's name in "text", the other two forms have it in "name". An empty
    // name means silence and is no fault.
    const std::string name(value[isEvent ? "text" : "name"].asText());
    if ((!isEvent && !isNamed) || name.empty()) return;
    if (workshop_.offers("sfx/" + name + ".ogg") || workshop_.offers("mmo/sfx/" + name + ".ogg")) return;
    workshop_.fault(file_, "there is no sound \"" + name + "\"");
  }

  void checkLook(engine::Json look) {
    const std::string number = std::to_string(look.asInt64());
    // makeLooks offers looks as "look#0", "look#1" and so on, in the order of the presets. A
    // figure without a look is fine.
    if (look.exists()) expect("look#" + number, {""}, "look", number);
  }

  void expect(const std::string& name, std::initializer_list<const char*> endings, std::string_view kind,
              const std::string& written) {
    // The first ending that fits is enough; an empty one asks for the name just as it is. The
    // fault shows the text as written in the source, not the name that was looked up.
    for (const char* ending : endings) {
      if (workshop_.offers(name + ending)) return;
    }
    workshop_.fault(file_, "there is no " + std::string(kind) + " \"" + written + "\"");
  }

  Workshop& workshop_;
  std::string file_;
};

template <class Document>
std::optional<Document> parsed(Workshop& workshop, const std::string& file) {
  Document document;
  // A file that can't be read counts as an empty text, and one that doesn't parse is skipped by
  // the caller.
  if (!document.parse(workshop.read(file).value_or(""))) return {};  // which its maker has told
  return document;
}

}  // namespace

void checkReferences(Workshop& workshop) {
  for (const std::string folder : {"avatar", "bundles", "figures", "places/materials", "runs/blocks", "scenes",
                                   "tables", "things", "ui", "windows"}) {
    for (const std::string& path : workshop.listBelow(folder)) {
      const std::string file = folder + "/" + path;
      if (path.ends_with("/template.json")) continue;  // has placeholders that each body fills in
      // Made anew for each file, because it reports its faults under that file's name.
      ReferenceCheck check(workshop, file);
      if (file.ends_with(".json")) {
        if (const auto document = parsed<engine::JsonDocument>(workshop, file)) check.check(document->root());
      } else if (file.ends_with(".xml")) {
        if (const auto document = parsed<engine::XmlDocument>(workshop, file)) check.check(document->dataRoot());
      }
    }
  }
}

}  // namespace content
