/*
 * Decides where everything in a place stands, and gives each thing its matrix, colours and
 * brightness. One Planter takes the things set by hand, then the rows, then the strewn ones. That
 * order counts: the first two take room without asking, and only strewn things look for what is
 * taken. All of them end in stand(), which appends to the list that plant() returns. Chance is
 * seeded by the description or by the position, so the same place comes out the same again.
 */
#include "tools/place_maker/planting.h"

#include <algorithm>
#include <cmath>

#include "engine/core/random.h"
#include "tools/place_maker/flat.h"

namespace content {
namespace {

using engine::Mat4;
using engine::Vec2;
using engine::Vec3;
using engine::Vec4;

class Planter {
 public:
  Planter(const Ground& ground, ThingShelf& things, const ThingShelf::Fault& fault)
      : ground_(ground), things_(things), fault_(fault) {}

  void add(const Placed& placed) {
    const MadeThing* thing = find(placed.thing);
    if (thing == nullptr) return;
    const float height = placed.level != Stroke::kAsItIs ? placed.level : ground_.height(placed.at) + placed.lift;
    const Vec3 at(placed.at.x, height, placed.at.y);
    stand(thing, engine::composeMatrix(at, engine::fromEuler({0, placed.turn, 0}), placed.size), placed.colors);
    // stand() has just appended this one. The pointer leads into place.things, so the Place has to
    // outlive what plant() returns.
    if (!placed.name.empty()) standing_.back().own = &placed;
    // The larger of both flat sizes counts: a radius of 1 with a size of 3 by 1 takes 3 all round.
    takeRoom(placed.at, thing->radius() * std::max(placed.size.x, placed.size.z));
  }

  void add(const Row& row) {
    const MadeThing* thing = find(row.thing);
    const std::vector<Vec2> line = row.sharp ? row.line : softLine(row.line, false);
    if (thing == nullptr) return;
    // A sharp line is divided stretch by stretch, so that a thing ends at every corner. A soft one
    // is divided as a whole.
    if (row.sharp) {
      for (std::size_t i = 0; i + 1 < line.size(); ++i) addStretch(*thing, row, {line[i], line[i + 1]});
    } else {
      addStretch(*thing, row, line);
    }
  }

  void add(const Strewn& strewn) {
    // A name told twice is in here twice, so "pine birch birch" gives birches two times in three.
    std::vector<const MadeThing*> choice;
    for (const std::string& name : wordsOf(strewn.things)) {
      if (const MadeThing* thing = find(name)) choice.push_back(thing);
    }
    const std::vector<std::string> paints = wordsOf(strewn.on);
    engine::Random random(static_cast<std::uint64_t>(strewn.seed));
    engine::Bounds area;
    for (const Vec2 corner : strewn.area) area.add(Vec3(corner, 0));
    const float reach = ground_.reach();
    if (area.empty()) area = {{-reach, -reach, 0}, {reach, reach, 0}};
    // Keeps the division below from zero.
    const float every = std::max(strewn.every, 0.1f);
    // Six tries for each square of that distance: 30 by 30 with 3 between gives 600. Many fail the
    // tests below, so this is no number of things.
    const int tries = static_cast<int>(area.size().x * area.size().y / (every * every) * 6);
    std::vector<Vec2> own;
    for (int i = 0; i < tries && !choice.empty(); ++i) {
      const Vec2 at(random.range(area.min.x, area.max.x), random.range(area.min.y, area.max.y));
      const MadeThing* thing = choice[static_cast<std::size_t>(random.range(0, static_cast<int>(choice.size())))];
      const float size = random.range(strewn.size.x, strewn.size.y), turn = random.range(0.0f, 360.0f);
      const float room = thing->radius() * size;
      if (!strewn.area.empty() && distanceToArea(at, strewn.area) > 0) continue;
      // Only against this group; other groups are seen through the room they took.
      if (std::any_of(own.begin(), own.end(), [&](Vec2 other) { return glm::distance(at, other) < every; })) continue;
      // Seven tenths of the room have to be free: with a room of 1, something that took 0.5 must
      // be at least 1.2 away.
      if (!isOn(paints, at, std::min(room, 0.6f)) || (!strewn.crowd && isTaken(at, room * 0.7f))) continue;
      // The negative room lets a crowd reach 0.1 into what is taken: up to 0.4 from the middle of
      // something that took 0.5. A crowd takes no room itself.
      if (strewn.crowd && isTaken(at, -0.1f)) continue;
      own.push_back(at);
      if (!strewn.crowd) takeRoom(at, room * 0.7f);
      stand(thing,
            engine::composeMatrix(Vec3(at.x, ground_.height(at), at.y), engine::fromEuler({0, turn, 0}), Vec3(size)),
            {});
      standing_.back().light = random.range(0.93f, 1.04f);
    }
  }

  std::vector<Standing> take() { return std::move(standing_); }

 private:
  struct Room {
    Vec2 at;
    float radius;
  };

  const MadeThing* find(const std::string& name) {
    const MadeThing* thing = things_.find(name);
    if (thing == nullptr) fault_(name, "there is no such thing");
    return thing;
  }

  void takeRoom(Vec2 at, float radius) { taken_.push_back({at, radius}); }
  bool isTaken(Vec2 at, float room) const {
    return std::any_of(taken_.begin(), taken_.end(),
                       [&](const Room& other) { return glm::distance(at, other.at) < other.radius + room; });
  }
  // The middle and four points around it must all have one of the paints, which keeps things off
  // the borders. Without paints nothing fits.
  bool isOn(const std::vector<std::string>& paints, Vec2 at, float room) const {
    for (const Vec2 aside : {Vec2(0), Vec2(room, 0), Vec2(-room, 0), Vec2(0, room), Vec2(0, -room)}) {
      if (std::find(paints.begin(), paints.end(), ground_.paint(at + aside)) == paints.end()) return false;
    }
    return true;
  }

  // The thing's own colours, one chosen by where it stands: so none changes when another is added.
  void stand(const MadeThing* thing, const Mat4& matrix, const Names& told) {
    // Hundredths of a unit, moved up so that coordinates down to -1000 don't become negative:
    // -12.5 gives 98750.
    const auto number = [](float value) { return static_cast<std::uint64_t>(std::lround(value * 100) + 100000); };
    engine::Random random(number(matrix[3].x) * 1000003 + number(matrix[3].z));
    Standing standing{thing, matrix, told};
    for (const auto& [name, colors] : thing->colors) {
      const std::vector<std::string> choice = wordsOf(colors);
      // Drawn even for a colour that is already told, so that telling one doesn't change the
      // choice of those after it. try_emplace() then keeps the told one.
      const int chosen = random.range(0, static_cast<int>(choice.size()));
      if (!choice.empty()) standing.colors.try_emplace(name, choice[static_cast<std::size_t>(chosen)]);
    }
    standing_.push_back(std::move(standing));
  }

  // Things of a row reach from one point to the next: they are stretched to fit, and stay upright.
  void addStretch(const MadeThing& thing, const Row& row, const std::vector<Vec2>& line) {
    float length = 0;
    for (std::size_t i = 0; i + 1 < line.size(); ++i) length += glm::distance(line[i], line[i + 1]);
    // At least one, and always a whole number: a length of 10 with 3 for each gives 3 things of
    // about 3.33.
    const int count = std::max(static_cast<int>(std::lround(length / std::max(row.every, 0.05f))), 1);
    const auto pointAt = [&](int i) {
      float way = length * static_cast<float>(i) / static_cast<float>(count);
      std::size_t stretch = 0;
      // Stops at the last stretch even if rounding leaves a little more way, so that stretch + 1
      // stays a valid index.
      for (; stretch + 2 < line.size() && way > glm::distance(line[stretch], line[stretch + 1]); ++stretch) {
        way -= glm::distance(line[stretch], line[stretch + 1]);
      }
      const Vec2 from = line[stretch], to = line[stretch + 1];
      // The lower limit keeps two equal points from dividing by zero.
      const Vec2 at = engine::lerp(from, to, way / std::max(glm::distance(from, to), 1e-6f));
      return Vec3(at.x, ground_.height(at) + row.lift, at.y);
    };
    for (int i = 0; i < count; ++i) {
      // A thing is taken to be row.every long, so this is its stretch: 3.33 over 3 gives 1.11. Its
      // height difference makes the thing follow the slope.
      const Vec3 from = pointAt(i), to = pointAt(i + 1), along = (to - from) / row.every;
      // Level and of length one, so the depth of a thing is neither tilted nor stretched.
      const Vec3 across = glm::normalize(Vec3(-along.z, 0, along.x));
      const Vec3 middle = (from + to) * 0.5f;
      stand(&thing, Mat4(Vec4(along, 0), Vec4(engine::kUp, 0), Vec4(across, 0), Vec4(middle, 1)), row.colors);
      takeRoom({middle.x, middle.z}, row.every / 2);
    }
  }

  const Ground& ground_;
  ThingShelf& things_;
  const ThingShelf::Fault& fault_;
  std::vector<Standing> standing_;
  std::vector<Room> taken_;
};

}  // namespace

std::vector<Standing> plant(const Place& place, const Ground& ground, ThingShelf& things,
                            const ThingShelf::Fault& fault) {
  Planter planter(ground, things, fault);
  for (const Placed& placed : place.things) planter.add(placed);
  for (const Row& row : place.rows) planter.add(row);
  for (const Strewn& strewn : place.strewn) planter.add(strewn);
  return planter.take();
}

}  // namespace content
