/*
 * Binds the members of things and their parts to the names they have in content, and names the
 * kinds of solid. Thing lists its parts, and each Part is described by its own fields.
 */
#include "tools/place_maker/thing.h"

#include "engine/scene/description.h"

namespace content {

// The unused parameter only picks the overload. The order has to match the enum, as does kKinds in
// place_tree.cpp, where the names differ: content says "Wall", the template "Walls".
const std::array<const char*, kSolidKinds>& enumNames(Solid) {
  static constexpr std::array<const char*, kSolidKinds> kNames{"None", "Ground", "Wall", "Prop"};
  return kNames;
}

void Part::describe(engine::Description& d) {
  d.field("box", &Part::box).field("ball", &Part::ball).field("turned", &Part::turned);
  d.field("outline", &Part::outline).field("tube", &Part::tube).field("soft", &Part::soft);
  d.field("thing", &Part::thing).field("edge", &Part::edge).field("sides", &Part::sides);
  d.field("depth", &Part::depth).field("radius", &Part::radius);
  d.field("at", &Part::at).field("turn", &Part::turn).field("size", &Part::size);
  d.field("repeat", &Part::repeat).field("step", &Part::step).field("around", &Part::around);
  d.field("mirror", &Part::mirror);
  d.field("color", &Part::color).field("top", &Part::top).field("glow", &Part::glow).field("colors", &Part::colors);
  d.field("light", &Part::light).field("solid", &Part::solid);
}

void Thing::describe(engine::Description& d) {
  d.field("colors", &Thing::colors).field("parts", &Thing::parts);
  d.field("detail", &Thing::detail).field("wall", &Thing::wall);
}

}  // namespace content
