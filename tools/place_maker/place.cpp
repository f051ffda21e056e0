/*
 * Binds the members of a place's description to the names they have in content, with one
 * describe() for each struct. Place holds lists of the other structs, so its fields lead to
 * theirs. The quoted names are what content is written with: changing one changes the format.
 */
#include "tools/place_maker/place.h"

#include "engine/scene/description.h"

namespace content {

void Placed::describe(engine::Description& d) {
  d.field("thing", &Placed::thing).field("at", &Placed::at).field("lift", &Placed::lift).field("turn", &Placed::turn);
  // A level other than Stroke::kAsItIs replaces both the ground's height and the lift.
  d.field("level", &Placed::level);
  d.field("size", &Placed::size).field("colors", &Placed::colors).field("name", &Placed::name);
}

void Row::describe(engine::Description& d) {
  d.field("thing", &Row::thing).field("line", &Row::line).field("sharp", &Row::sharp).field("every", &Row::every);
  d.field("lift", &Row::lift).field("colors", &Row::colors);
}

void Strewn::describe(engine::Description& d) {
  d.field("things", &Strewn::things).field("area", &Strewn::area).field("on", &Strewn::on);
  d.field("every", &Strewn::every).field("size", &Strewn::size).field("crowd", &Strewn::crowd);
  d.field("seed", &Strewn::seed);
}

void Water::describe(engine::Description& d) {
  d.field("line", &Water::line).field("area", &Water::area).field("width", &Water::width);
  d.field("level", &Water::level).field("swim", &Water::swim);
}

void Place::describe(engine::Description& d) {
  // The order here doesn't matter for planting: plant() takes things, then rows, then strewn.
  d.field("ground", &Place::ground).field("water", &Place::water).field("things", &Place::things);
  d.field("rows", &Place::rows).field("strewn", &Place::strewn).field("starts", &Place::starts);
  d.field("scenery", &Place::scenery).field("walkers", &Place::walkers);
}

}  // namespace content
