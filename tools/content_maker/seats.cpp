#include <cstdint>
#include <filesystem>
#include <map>
#include <set>
#include <string>

#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

constexpr std::int64_t kUnnumbered = 80000001;  // as MMOLocalProp has it

using Things = std::map<std::string, engine::JsonDocument, std::less<>>;  // by the names that scenes include

// An avatar finds a seat by its number among those that the scene lists. Any other looks right and does nothing.
class SeatCheck {
 public:
  explicit SeatCheck(const Things& things) : things_(things) {}

  // What a scene adds to an included thing has the same path, and so changes the same seat.
  void read(engine::Json object, const std::string& path) {
    const std::string name(object["include"].asText());
    if (const auto thing = things_.find(name); thing != things_.end() && open_.insert(name).second) {
      read(thing->second.root(), path);
      open_.erase(name);
    }
    if (const engine::Json seat = object["MMOLocalProp"]; seat.exists()) {
      std::int64_t& number = seats_.try_emplace(path, kUnnumbered).first->second;
      if (seat["Idx"].exists()) number = seat["Idx"].asInt64();
    }
    if (const engine::Json list = object["MMOActorManager"]["listLocalProp"]; list.exists()) {
      listed_.clear();
      for (std::size_t i = 0; i < list.size(); ++i) listed_.insert(target(path, list[i]));
    }
    if (const engine::Json cushion = object["MyRoom"]["m_kPetCusion"]; cushion.exists()) {
      cushion_ = target(path, cushion);  // the room itself sends the pet there
    }
    readChildren(object["children"], path);
  }

  void tell(Workshop& workshop, const std::string& scene) const {
    std::map<std::int64_t, std::string> taken;
    for (const auto& [path, number] : seats_) {
      if (path == cushion_) continue;
      if (!listed_.contains(path)) workshop.fault(scene, "listLocalProp lacks the seat \"" + path + "\"");
      const auto [first, isFree] = taken.emplace(number, path);
      if (isFree) continue;
      workshop.fault(scene, "the seats \"" + first->second + "\" and \"" + path + "\" have the same Idx, " +
                                std::to_string(number));
    }
  }

 private:
  void readChildren(engine::Json children, const std::string& path) {
    std::set<std::string_view> names;
    for (std::size_t i = 0; i < children.size(); ++i) {
      const std::string_view name = children[i]["name"].asText();
      const bool isFound = names.insert(name).second;  // a path leads to the first of a name
      read(children[i], path + "/" + std::string(name) + (isFound ? "" : " (" + std::to_string(i + 1) + ")"));
    }
  }

  static std::string target(const std::string& from, engine::Json reference) {
    return (std::filesystem::path(from) / reference.asText()).lexically_normal().string();
  }

  const Things& things_;
  std::set<std::string> open_;  // being read: stops things that include themselves
  std::map<std::string, std::int64_t> seats_;
  std::set<std::string> listed_;
  std::string cushion_;
};

}  // namespace

void checkSeats(Workshop& workshop) {
  Things things;
  for (const std::string& file : workshop.list("things", "*.json")) {
    things.emplace("things/" + file.substr(0, file.rfind('.')), readJsonSource(workshop, "things/" + file));
  }
  for (const std::string& file : workshop.list("scenes", "*.json")) {
    const engine::JsonDocument scene = readJsonSource(workshop, "scenes/" + file);
    SeatCheck check(things);
    check.read(scene.root(), "");
    check.tell(workshop, "scenes/" + file);
  }
}

}  // namespace content
