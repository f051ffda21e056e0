/*
 * Tests that content which is made again in part ends up the same as content made from nothing.
 * The fixture writes sources into one folder, runs the makers into a target folder of choice and
 * reads the result back as a map from path to bytes. Each run has a new Workshop, so whatever one
 * run knows of an earlier one must come from the files in the target, traces.json among them. The
 * tests count how often a part is made, compare partial with whole runs, and look at the faults.
 */
#include "tools/content_maker/workshop.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <map>

#include "engine/core/text.h"
#include "engine/files/files.h"
#include "tools/content_maker/content_maker.h"

namespace content {
namespace {

struct Change {
  const char* file;
  const char* text;  // none: the file goes
};

// The red and the blue picture have texts of the same length and differ in the colour alone, so a
// change can't be told by the size of the file.
constexpr const char* kRed = R"(<svg xmlns="http://www.w3.org/2000/svg" width="2" height="2"><rect width="2"
  height="2" fill="#FF0000"/></svg>)";
constexpr const char* kBlue = R"(<svg xmlns="http://www.w3.org/2000/svg" width="2" height="2"><rect width="2"
  height="2" fill="#0000FF"/></svg>)";
constexpr const char* kBells = R"({"bundle": "sfx", "sounds": [{"names": ["ding"], "play": ["bell c5"]}]})";

// Some of these depend on each other: the film shows scenery/sun.svg, and the bells play the
// instrument from instruments.json. That lets a test change one source and see whether what is
// made from another follows.
constexpr Change kFirst[] = {
    {"bundles.json", "{}"},
    {"pictures/signs/dot.svg", kRed},
    {"pictures/scenery/sun.svg", kRed},
    {"sounds/instruments.json", R"({"instruments": [{"name": "bell", "decay": 0.1}]})"},
    {"sounds/bells.json", kBells},
    {"films/dawn.json",
     R"({"folder": "films", "name": "dawn", "seconds": 0.1, "layers": [{"picture": "scenery/sun.svg"}]})"},
    {"palette.json", R"({"colors": {"grass": "#68BF6C"}})"},
    {"places/Meadow.json", R"({"ground": {"size": 8}})"}};

class WorkshopTest : public testing::Test {
 protected:
  // The folder is cleared before a test as well as after it, because a run that broke off may have
  // left files that would count as made already.
  WorkshopTest() : folder(testing::TempDir() + "workshop_test") { engine::removeFolder(folder); }
  ~WorkshopTest() override { engine::removeFolder(folder); }

  void apply(const Change& change) const {
    const std::string file = folder + "/source/" + change.file;
    EXPECT_TRUE(change.text != nullptr ? engine::writeFile(file, change.text) : engine::removeFile(file)) << file;
  }

  // Answers what was wrong.
  std::string make(const std::string& target) const {
    Workshop workshop(folder + "/source", folder + "/" + target);
    for (const auto make : {makePictures, makePlaces, makeSounds, makeFilms, makeBundles}) make(workshop);
    // Leftovers go only after a run without faults, so a run that refused something deletes
    // nothing here.
    if (workshop.faults().empty()) workshop.removeLeftovers();
    std::string faults;
    for (const std::string& fault : workshop.faults()) faults += fault + "\n";
    return faults;
  }

  // Keys are relative to the target, so that two targets can be compared. The 2 stands for the
  // slashes around its name: with "made", the folder's length plus 6 skips "/made/". A folder gets
  // a text of its own in place of bytes, so one that was left behind shows up too.
  std::map<std::string, std::string> filesIn(const std::string& target) const {
    std::map<std::string, std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder + "/" + target)) {
      const std::string path = entry.path().string();
      files[path.substr(folder.size() + target.size() + 2)] = engine::readFile(path).value_or("a folder");
    }
    // This is the workshop's own record of its runs and not a product, so it has no part in the
    // comparison.
    files.erase("traces.json");
    return files;
  }

  std::string folder;
};

TEST_F(WorkshopTest, APartIsMadeAgainWhenSomethingThatItReadOrWroteHasChanged) {
  const std::string made = folder + "/made/builtin/notes/a.txt";
  int count = 0;
  // Runs the part "notes" in a new workshop and answers how often its work has been done so far.
  // The count grows only when renew calls the work, so an unchanged answer means that the part was
  // skipped.
  const auto make = [&] {
    Workshop workshop(folder + "/source", folder + "/made");
    workshop.renew("notes", [&] {
      ++count;
      for (const std::string& name : workshop.listBelow("notes")) {
        const std::string text = workshop.read("notes/" + name).value_or("");
        if (text == "wrong") workshop.fault(name, text);
        workshop.writeBuiltIn("notes/" + name, text);
        workshop.offer("note#" + text);
      }
    });
    // These must hold after a skipped run too, when neither writeBuiltIn nor offer was called, so
    // the offers of the earlier run have to be remembered. The second name is built from the
    // file's text, which ties the offer to what lies on disk.
    EXPECT_TRUE(workshop.offers("notes/a.txt") && workshop.offers("note#" + *engine::readFile(made)));
    return count;
  };
  apply({"notes/a.txt", "one"});
  EXPECT_EQ(make(), 1);
  // The part never reads this folder, so the count stays at 1.
  apply({"other/a.txt", "one"});
  EXPECT_EQ(make(), 1);
  apply({"notes/a.txt", "two"});
  EXPECT_EQ(make(), 2);
  // An empty file in a folder below changes no text that was read before, yet it changes the list
  // of names, which counts as something read.
  apply({"notes/below/b.txt", ""});
  EXPECT_EQ(make(), 3);
  apply({"notes/below/b.txt", nullptr});
  EXPECT_EQ(make(), 4);
  // From here on the sources stay the same and the made file is spoilt, then deleted. Each brings
  // one more run, and the call after them brings none.
  engine::writeFile(made, "tw");
  EXPECT_EQ(make(), 5);
  engine::removeFile(made);
  EXPECT_EQ(make(), 6);
  EXPECT_EQ(make(), 6);
  const std::string traces = folder + "/made/traces.json";
  engine::writeFile(traces, engine::replaceAll(*engine::readFile(traces), "offered", "offer"));
  EXPECT_EQ(make(), 7) << "what somebody has changed there isn't trusted";
  // A part with a fault isn't taken as done, so it runs again although nothing has changed.
  // Otherwise its fault would be told once and then be forgotten.
  apply({"notes/a.txt", "wrong"});
  EXPECT_EQ(make(), 8);
  EXPECT_EQ(make(), 9) << "what was refused is refused again";
}

TEST_F(WorkshopTest, AfterAChangeAllIsAsIfMadeAnew) {
  for (const Change& file : kFirst) apply(file);
  EXPECT_EQ(make("made"), "");
  // The changes build on each other, so their order matters: new.svg has to be added before it can
  // go. ding.ogg bears the name of the sound that bells.json makes.
  const Change changes[] = {{"pictures/signs/dot.svg", kBlue},
                            {"pictures/signs/new.svg", kRed},
                            {"pictures/signs/new.svg", nullptr},
                            {"pictures/scenery/sun.svg", kBlue},  // a film shows it
                            {"places/Hill.json", R"({"ground": {"size": 4}})"},
                            {"places/Meadow.json", nullptr},
                            {"sounds/sfx/ding.ogg", "OggS of an artist"},
                            {"sounds/bells.json", nullptr}};
  for (const Change& change : changes) {
    const auto before = filesIn("made");
    apply(change);
    EXPECT_EQ(make("made"), "") << change.file;
    // The second target starts from nothing each time, so it can't share a mistake that the first
    // has carried along.
    engine::removeFolder(folder + "/whole");
    make("whole");
    EXPECT_TRUE(filesIn("made") == filesIn("whole")) << change.file;
    // A change that left no mark in the result would make the comparison above worthless.
    EXPECT_FALSE(filesIn("made") == before) << change.file;
  }
}

TEST_F(WorkshopTest, WhatIsBrokenIsRefusedUntilItIsMended) {
  for (const Change& file : kFirst) apply(file);
  make("made");
  const auto whole = filesIn("made");
  apply({"sounds/bells.json", R"({"bundle": "sfx", "sounds": [{"names": ["ding"], "play": ["bell h5"]}]})"});
  apply({"places/Meadow.json", R"({"ground": {"size": "large"}})"});
  // The second round changes no source, and both faults must be told again.
  for (int i = 0; i < 2; ++i) {
    const std::string told = make("made");
    EXPECT_NE(told.find("\"h5\" is no note"), std::string::npos) << told;
    EXPECT_NE(told.find("places/Meadow.json"), std::string::npos) << told;
  }
  // Writing all the first files again also replaces the two broken ones, so the result must equal
  // the one from before.
  for (const Change& file : kFirst) apply(file);
  EXPECT_EQ(make("made"), "");
  EXPECT_TRUE(filesIn("made") == whole);
}

// Who adds a cloth can have its picture taken; all else that doesn't exist is refused all the same.
TEST_F(WorkshopTest, OnlyThumbnailsMayBeMissingBeforeTheyAreTaken) {
  apply({"tables/Data_Fashion.json", R"([{"ID": 1, "Resource": 5, "Icon": "new_hat"}])"});
  apply({"tables/Data_Item.json", R"([{"ID": 1, "Resource": 6, "Icon": "new_ball"}, {"ID": 2, "Icon": "cion"}])"});
  // None of the three icons exists, so all three are faults at first. Once thumbnails are offered,
  // the two rows with a Resource are excused and "cion", whose row has none, remains. It comes
  // last in both rounds, which is why back() finds it.
  for (const bool taken : {true, false}) {
    Workshop workshop(folder + "/source", folder + "/made");
    if (!taken) offerThumbnails(workshop);
    checkReferences(workshop);
    EXPECT_EQ(workshop.faults().size(), taken ? 3u : 1u);
    EXPECT_EQ(workshop.faults().back(), "tables/Data_Item.json: there is no sprite \"cion\"");
  }
}

}  // namespace
}  // namespace content
