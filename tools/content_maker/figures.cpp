#include <set>

#include "engine/data/json.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/figure_avatar.h"
#include "tools/content_maker/figure_bodies.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

constexpr const char* kAvatar = "avatar";

// What clothes spray around them, as templates.
void copyEffects(Workshop& workshop, const std::string& folder) {
  for (const std::string& file : workshop.list(folder, "*.json")) {
    readJsonSource(workshop, folder + "/" + file);
    workshop.writeToBundle("mmo/character/prefab", file, workshop.read(folder + "/" + file).value_or(""));
  }
}

void makeAvatar(Workshop& workshop) {
  const auto source = readRecord<AvatarSource>(workshop, std::string("figures/") + kAvatar + "/figure.json");
  const Figure figure(workshop, kAvatar, source);
  AvatarMaker maker(workshop, figure, source);
  maker.makeBody();
  maker.makePieces();
  copyEffects(workshop, figure.folder() + "/effects");
}

}  // namespace

void makeFigures(Workshop& workshop) {
  std::set<std::string> others;
  for (const std::string& path : workshop.listBelow("figures")) others.insert(path.substr(0, path.find('/')));
  others.erase(kAvatar);
  makeAvatar(workshop);
  makeBodies(workshop, {others.begin(), others.end()});
}

}  // namespace content
