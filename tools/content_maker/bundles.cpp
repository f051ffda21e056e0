/*
 * Turns the collected files into one archive for each bundle, and writes the lists that tell the
 * client what to download. pack() makes the archives, then makeBundles() hashes and writes each
 * one and sorts its name into the list for all or the list for games. The manifest is packed after
 * that loop because it holds the hashes of all the archives. Both lists carry the same two version
 * entries.
 */
#include <algorithm>
#include <cstdint>

#include "engine/data/hash.h"
#include "engine/data/zip.h"
#include "engine/scene/description.h"
#include "net/web/url_define.h"
#include "shell/bundles/asset_bundle_manifest.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/work_together.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

using client::AssetBundleManifest;

// Ties the bundles whose names begin with one text to the games that need them.
struct GameBundles {
  static void describe(engine::Description& d) {
    d.field("start", &GameBundles::start).field("games", &GameBundles::games);
  }

  std::string start;  // of the bundles' names
  std::vector<std::int32_t> games;
};

// When bundles are downloaded: those of games with their game, all others before the title.
struct BundleLists {
  static void describe(engine::Description& d) {
    d.field("cleanVersion", &BundleLists::cleanVersion).field("tryVersion", &BundleLists::tryVersion);
    d.field("ofGames", &BundleLists::ofGames);
  }

  // The first match wins, so order counts: with "a" listed before "ab", the bundle "abc" belongs
  // to "a". The answer points into ofGames and lasts only as long as the lists.
  const GameBundles* find(const std::string& bundle) const {
    const auto found = std::find_if(ofGames.begin(), ofGames.end(),
                                    [&](const auto& games) { return bundle.starts_with(games.start); });
    return found != ofGames.end() ? &*found : nullptr;
  }

  std::int32_t cleanVersion = 0;  // higher than before: devices throw away what they have
  std::int32_t tryVersion = 0;    // goes up when bundles are added
  std::vector<GameBundles> ofGames;
};

// The attributes go in unescaped, so names must not hold quotes, ampersands or angle brackets.
std::string entry(const std::string& attributes) { return "  <entry " + attributes + "/>\n"; }

std::string namedEntry(const std::string& bundle) { return "FileName=\"" + bundle + "\""; }

std::string listOf(const BundleLists& lists, const std::string& entries) {
  return "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<bundles>\n" +
         entry("TryVer=\"" + std::to_string(lists.tryVersion) + "\"") +  // first: it tells the player what is going on
         entry("CleanVer=\"" + std::to_string(lists.cleanVersion) + "\"") + entries + "</bundles>\n";
}

std::string folder() {
  return std::string("AssetBundles/") + client::BundleVersion::g_strBundleVersion + "/" + AssetBundleManifest::kBundle +
         "/";
}

// Files points into the map that was given to pack() and is read only there; the archive stays
// empty until its task has run.
struct Packed {
  std::string name;
  const Workshop::Files* files;
  std::string archive;
};

std::vector<Packed> pack(const std::map<std::string, Workshop::Files>& bundles) {
  std::vector<Packed> all;
  for (const auto& [name, files] : bundles) all.push_back({name, &files, {}});
  // The vector is complete before the work begins and each task writes only to its own element, so
  // the tasks need no lock. The result keeps the map's order by name, whichever task ends first.
  workTogether(all, [](Packed& bundle) {
    std::vector<engine::ZipEntry> entries;
    for (const auto& [file, bytes] : *bundle.files) entries.push_back({file, bytes});
    // An empty archive marks a failure, which makeBundles() reports under the bundle's name.
    bundle.archive = engine::writeZip(entries).value_or("");
  });
  return all;
}

void writeArchive(Workshop& workshop, const std::string& name, const std::string& archive) {
  workshop.writePublished(folder() + name, archive);
}

}  // namespace

// Packs what the other makers put into bundles, so it comes last.
void makeBundles(Workshop& workshop) {
  const auto lists = readRecord<BundleLists>(workshop, "bundles.json");
  AssetBundleManifest manifest;
  std::string forAll, forGames;
  for (const auto& [name, files, archive] : pack(workshop.bundles())) {
    if (archive.empty()) workshop.fault(name, "the bundle can't be packed");
    // The hash is taken of the packed bytes, the same ones that are written next.
    manifest.dicHash[name] = engine::contentHash(archive);
    writeArchive(workshop, name, archive);

    // A bundle that belongs to games gets a line for each: games 3 and 7 give two entries with the
    // same file name. If its list of games is empty, it stands in neither list.
    const GameBundles* own = lists.find(name);
    if (own == nullptr) forAll += entry(namedEntry(name));
    for (const std::int32_t game : own != nullptr ? own->games : std::vector<std::int32_t>()) {
      forGames += entry(namedEntry(name) + " Game=\"" + std::to_string(game) + "\"");
    }
  }
  const auto archive = engine::writeZip({{AssetBundleManifest::kFile, manifest.Write()}});
  writeArchive(workshop, AssetBundleManifest::kBundle, archive.value_or(""));
  workshop.writePublished("globalbundleinfo.xml", listOf(lists, forAll));
  workshop.writePublished("bundleinfo.xml", listOf(lists, forGames));
}

}  // namespace content
