/*
 * Renews the avatar first and then the other figures. The avatar is split into many parts, its
 * body, pieces and items, each with its own source, Figure and AvatarMaker, so that they share
 * nothing but the workshop. Every other folder is one part, handed to makeBodies().
 */
#include <functional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "engine/data/json.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/figure_avatar.h"
#include "tools/content_maker/figure_bodies.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/work_together.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

const std::string kAvatar = "figures/avatar";

// What clothes spray around them, as templates.
void copyEffects(Workshop& workshop, const std::string& folder) {
  for (const std::string& file : workshop.list(folder, "*.json")) {
    // Parsed only to report faults; the text itself is copied unchanged.
    readJsonSource(workshop, folder + "/" + file);
    workshop.writeToBundle("mmo/character/prefab", file, workshop.read(folder + "/" + file).value_or(""));
  }
}

// Each part reads the figure by itself, and so is made again when that changes.
void renewAvatar(Workshop& workshop, const std::string& part, const std::function<void(AvatarMaker&)>& make) {
  workshop.renew(part, [&] {
    const auto source = readRecord<AvatarSource>(workshop, kAvatar + "/figure.json");
    const Figure figure(workshop, "avatar", source);
    AvatarMaker maker(workshop, figure, source);
    make(maker);
  });
}

void makeAvatar(Workshop& workshop) {
  renewAvatar(workshop, kAvatar, [](AvatarMaker& maker) { maker.makeBody(); });
  // The list is complete before the work starts, as the tasks refer to its entries.
  std::vector<std::pair<std::string, std::string>> pieces;
  for (const std::string folder : {"pieces", "items"}) {
    for (const std::string& name : thingsIn(workshop, kAvatar + "/" + folder)) pieces.emplace_back(folder, name);
  }
  workTogether(pieces, [&](const auto& piece) {
    const auto& [folder, name] = piece;
    renewAvatar(workshop, kAvatar + "/" + folder + "/" + name,
                [&](AvatarMaker& maker) { maker.makePiece(folder, name); });
  });
  copyEffects(workshop, kAvatar + "/effects");
}

}  // namespace

void makeFigures(Workshop& workshop) {
  makeAvatar(workshop);
  std::set<std::string> others;
  // Keeps the first folder of each path, so "fish/a.json" and "fish/b.json" both give "fish",
  // which the set holds once.
  for (const std::string& path : workshop.listBelow("figures")) others.insert(path.substr(0, path.find('/')));
  // The avatar has been made above, in its own way.
  others.erase("avatar");
  for (const std::string& name : others) {
    workshop.renew("figures/" + name, [&] { makeBodies(workshop, name); });
  }
}

}  // namespace content
