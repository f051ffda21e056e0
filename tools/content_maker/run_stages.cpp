/*
 * Turns the description of a run stage into the table of blocks that the game reads and the script
 * by which a demonstration plays it. StageMaker lays the patterns of the sections one behind the
 * other: begin_ holds where the present one starts, and blocks and actions are stored at places
 * counted from the track's origin. Once both lists are sorted by their place along the track, the
 * order is checked, the pools are measured and the files are written. Faults go to the workshop
 * and don't stop the making.
 */
#include "tools/content_maker/run_stages.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <vector>

#include "engine/core/text.h"
#include "foundation/fixed_values.h"
#include "games/run/authoring/run_path.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

using namespace client;

// One block set up at several points, all turned alike. The points count from where the pattern
// begins, or the section if it is listed there.
struct Place {
  static void describe(engine::Description& d) {
    d.field("block", &Place::block).field("at", &Place::at).field("turn", &Place::turn);
  }

  std::string block;
  std::vector<engine::Vec2> at;
  float turn = 0;  // degrees
};

struct Slide {
  static void describe(engine::Description& d) { d.field("from", &Slide::from).field("to", &Slide::to); }

  IFloat from, to;
};

// Items along the way of who plays as the demonstration does; or along another one, as that from a spring.
struct Trail {
  static void describe(engine::Description& d) {
    d.field("items", &Trail::items).field("from", &Trail::from).field("to", &Trail::to).field("every", &Trail::every);
    d.field("height", &Trail::height).field("landing", &Trail::landing).field("way", &Trail::way);
  }

  std::vector<std::string> items;  // one after the other, again and again
  IFloat from, to;
  float every = 0.8f;
  IFloat height = IFloat::Create(0.6f);
  IFloat landing;  // how much higher than it began a jump ends
  eRunPathType way = eRunPathType::Run;
};

// All places count from its beginning.
struct Pattern {
  static void describe(engine::Description& d) {
    d.field("name", &Pattern::name).field("length", &Pattern::length).field("holes", &Pattern::holes);
    d.field("places", &Pattern::places).field("trails", &Pattern::trails);
    d.field("jumps", &Pattern::jumps).field("slides", &Pattern::slides);
  }

  std::string name;
  float length = 0;
  std::vector<float> holes;  // where a piece of the ground is missing
  std::vector<Place> places;
  std::vector<Trail> trails;
  // How a demonstration gets past; in the air a slide flies upwards
  std::vector<IFloat> jumps;
  std::vector<Slide> slides;
};

struct Section {
  static void describe(engine::Description& d) {
    d.field("about", &Section::about).field("patterns", &Section::patterns).field("places", &Section::places);
  }

  std::string about;  // for its readers
  std::vector<std::string> patterns;
  std::vector<Place> places;  // beside theirs
};

struct Stage {
  static void describe(engine::Description& d) {
    d.field("look", &Stage::look).field("ground", &Stage::ground);
    d.field("patterns", &Stage::patterns).field("sections", &Stage::sections);
  }

  RunStageData look;  // all but the blocks
  std::string ground;
  std::vector<Pattern> patterns;
  std::vector<Section> sections;
};

// Makes a single stage: data_, script_ and begin_ grow while it is built and are never reset, so
// each file needs a maker of its own.
class StageMaker {
 public:
  StageMaker(Workshop& workshop, const RunShapes& shapes, const RunGlobalData& global, const std::string& file)
      : workshop_(workshop), shapes_(shapes), global_(global), source_("runs/stages/" + file) {}

  void make(const std::string& file) {
    const Stage stage = readRecord<Stage>(workshop_, source_);
    data_ = stage.look;
    for (const Section& section : stage.sections) add(section, stage);
    // checkOrder and measurePools both rely on blocks that stand in order along the track. The
    // sort is stable, so blocks at the same X keep the order in which they were added.
    std::ranges::stable_sort(data_.blocks, {}, [](const RunBlockData& block) { return block.position.X; });
    std::ranges::stable_sort(script_.actions, {}, &RunAutoPlayActionData::positionX);
    checkOrder();
    measurePools();
    workshop_.writeToBundle("table", file, engine::writeJson(data_));
    // From "RunStage12.json" this leaves "12.json", and the part before the dot gives stage 12.
    const std::string number = file.substr(std::string("RunStage").size());
    writeScript(engine::parseInt(number.substr(0, number.find('.'))).value_or(0));
  }

 private:
  void fault(const std::string& what) { workshop_.fault(source_, what); }

  void add(const Section& section, const Stage& stage) {
    // These come before the patterns, while begin_ still stands where the section starts.
    for (const Place& place : section.places) add(place);
    for (const std::string& name : section.patterns) {
      const auto pattern = std::ranges::find(stage.patterns, name, &Pattern::name);
      if (pattern == stage.patterns.end()) {
        fault("there is no pattern \"" + name + "\"");
      } else {
        add(*pattern, stage.ground);
      }
    }
  }

  void add(const Pattern& pattern, const std::string& ground) {
    // Trails come after the places, because coversItem has to find the items that already stand
    // there. begin_ moves on only at the end, since all the steps before count from it.
    addGround(pattern, ground);
    for (const Place& place : pattern.places) add(place);
    for (const Trail& trail : pattern.trails) add(trail, pattern);
    for (const IFloat at : pattern.jumps) act(at, eRunAutoPlayAction::Jump);
    for (const Slide& slide : pattern.slides) {
      act(slide.from, eRunAutoPlayAction::SlideStart);
      act(slide.to, eRunAutoPlayAction::SlideEnd);
    }
    begin_.X += IFloat::Create(pattern.length);
  }

  void add(const Trail& trail, const Pattern& pattern) {
    // pathOf relies on this test: with an empty stretch it would have no point to hang the items
    // on.
    if (trail.to <= trail.from || trail.every <= 0 || trail.items.empty()) {
      return fault("a trail of pattern \"" + pattern.name + "\" leads nowhere");
    }
    for (const RunPathBlock& item : PlaceBlocks(pathOf(trail, pattern), global_)) {
      // An item that is added counts for those after it, so a trail also leaves out items that
      // would overlap its own earlier ones.
      if (!coversItem(item)) add(item.strTemplate, item.vPosition);
    }
  }

  // Where a letter stands in its way, or where it crosses another one, a trail has a gap.
  bool coversItem(const RunPathBlock& item) const {
    return std::ranges::any_of(data_.blocks, [&](const RunBlockData& other) {
      const std::string& name = data_.blockTemplates[static_cast<std::size_t>(other.templateIndex)];
      if (!name.starts_with("item_")) return false;
      const engine::Vec3 way = (begin_ + item.vPosition - other.position).AsVector3();
      // Two items overlap if they are nearer to each other than half the sum of their widths: with
      // widths of 0.5 and 0.7, anything below 0.6. Only X and Y count.
      return std::hypot(way.x, way.y) < (width(name) + width(item.strTemplate)) / 2;
    });
  }

  float width(const std::string& block) const {
    const auto shape = shapes_.find(block);
    // A block without a shape has no width here; add() reports it when it is to be placed.
    return shape == shapes_.end() ? 0 : (shape->second.maxBound - shape->second.minBound).X.AsFloat();
  }

  void act(IFloat at, eRunAutoPlayAction action) { script_.actions.push_back({begin_.X + at, action}); }

  void add(const std::string& block, const IVector3& place, float turn = 0) {
    if (!shapes_.contains(block)) return fault("there is no block \"" + block + "\"");
    const auto known = std::ranges::find(data_.blockTemplates, block);
    // For a new name this is the index it is about to get, the old size of the list. It has to be
    // worked out before push_back, which may make known invalid.
    const auto index = static_cast<std::int32_t>(known - data_.blockTemplates.begin());
    if (known == data_.blockTemplates.end()) data_.blockTemplates.push_back(block);
    data_.blocks.push_back({index, begin_ + place, IFloat::Create(turn)});
  }

  void add(const Place& place) {
    for (const engine::Vec2 at : place.at) add(place.block, IVector3::Create(at.x, at.y, 0), place.turn);
  }

  void addGround(const Pattern& pattern, const std::string& ground) {
    if (!shapes_.contains(ground)) return fault("there is no ground \"" + ground + "\"");
    const float piece = width(ground);
    // Only whole pieces can be laid: on ground 2 wide, a length of 10 is fine and 9 is not. The
    // faulty pattern gets no ground, but its other blocks are still added.
    if (pattern.length <= 0 || std::fmod(pattern.length, piece) != 0) {
      return fault("pattern \"" + pattern.name + "\" isn't a whole number of its ground long");
    }
    for (float x = 0; x < pattern.length; x += piece) {
      // A hole has to name the exact beginning of a piece. With pieces 2 wide, a hole at 4 leaves
      // out the third one, while a hole at 5 would match none.
      if (!std::ranges::count(pattern.holes, x)) add(ground, IVector3::Create(x, 0, 0));
    }
  }

  static RunPathData pathOf(const Trail& trail, const Pattern& pattern) {
    RunPathData path;
    path.position = {trail.from, trail.height};
    // Adds a point where the way changes, counted from the start of the trail. Changes before
    // from, or at to and beyond, are dropped.
    const auto go = [&](IFloat at, eRunPathType way) {
      if (at < trail.from || at >= trail.to) return;
      RunPathPointData& point = path.points.emplace_back();
      point.positionX = at - trail.from;
      point.pathType = way;
      point.groundY = trail.landing;
      point.blockInterval = trail.every;
      // Only the first point gets the list of items, further down; the later ones go on with it.
      point.usePreviousBlockPlaceDatas = true;
    };
    if (trail.way == eRunPathType::Run) {
      // The items have to follow the runner, who leaves the ground a little after the button is
      // pressed, so the jump begins kAnswer later than in the script.
      for (const IFloat jump : pattern.jumps) go(jump + kAnswer, eRunPathType::Jump);
      for (const Slide& slide : pattern.slides) {
        go(slide.from, eRunPathType::Slide);
        go(slide.to, eRunPathType::Run);
      }
      std::ranges::stable_sort(path.points, {}, &RunPathPointData::positionX);
    }
    // The path needs a point at its very start. go() can only append one, so the rotation brings
    // it from the end to the front.
    if (path.points.empty() || path.points[0].positionX > IFloat::Zero) {
      go(trail.from, trail.way);
      std::ranges::rotate(path.points, path.points.end() - 1);
    }
    for (const std::string& item : trail.items) path.points[0].blockPlaceDatas.push_back({item});
    // What remains after the last point: for a trail from 2 to 12 whose last point lies at 6, that
    // is 10 - 6 = 4.
    path.lastPointLength = (trail.to - trail.from - path.points.back().positionX).AsFloat();
    return path;
  }

  // A higher difficulty has the same stages under numbers of its own, and looks for their scripts by these.
  void writeScript(std::int64_t stage) {
    // A bonus stage gets one script, another stage one for each difficulty. With three
    // difficulties and a MAX_STAGE_COUNT of 20, stage 5 is written as 05, 25 and 45.
    const std::size_t difficulties = stage < global_.BONUS_STAGE_START_ID ? global_.DIFFICULTY_DATA.size() : 1;
    for (std::size_t i = 0; i < difficulties; ++i, stage += global_.MAX_STAGE_COUNT) {
      const std::string number = (stage < 10 ? "0" : "") + std::to_string(stage);
      workshop_.writeToBundle("table", "RunAutoPlay" + number + ".json", engine::writeJson(script_));
    }
  }

  // What the track needs while it is built ahead of a runner.
  void checkOrder() {
    const auto first = [this](const std::string& kind) {
      return std::ranges::find_if(data_.blocks, [&](const RunBlockData& block) {
        return data_.blockTemplates[static_cast<std::size_t>(block.templateIndex)].starts_with(kind);
      });
    };
    // The blocks are sorted, so comparing iterators compares places. Without letters the first
    // search gives the end, which comes before nothing, so there is no fault.
    if (first("item_bonus_") < first("item_score_")) fault("a letter comes before the first item that scores");
    const IFloat nextGround = global_.STAGE_OFFSET_X - global_.BLOCK_VISIBLE_RANGE + kFirst;
    // begin_ has passed the last pattern by now, so its X is the end of the track.
    if (data_.blocks.empty() || data_.blocks.back().position.X + nextGround > begin_.X) {
      fault("its last block stands too near to its end: the next stage would leave a gap");
    }
  }

  // As many as are there at the same time.
  void measurePools() {
    const IFloat sight = global_.BLOCK_VISIBLE_RANGE * IFloat::iTwo + IFloat::iFour;
    data_.blockTemplatePoolSize.assign(data_.blockTemplates.size(), 1);
    for (std::size_t i = 0; i < data_.blockTemplates.size(); ++i) {
      std::vector<IFloat> places;
      for (const RunBlockData& block : data_.blocks) {
        if (block.templateIndex == static_cast<std::int32_t>(i)) places.push_back(block.position.X);
      }
      // Slides a window over the sorted places and keeps the largest number of blocks in it. With
      // a sight of 10 and places 0, 4, 8 and 12, the window drops 0 when it reaches 12, so the
      // pool needs 3.
      for (std::size_t first = 0, next = 0; next < places.size(); ++next) {
        while (places[next] - places[first] > sight) ++first;
        data_.blockTemplatePoolSize[i] = std::max(data_.blockTemplatePoolSize[i], static_cast<int>(next - first) + 1);
      }
    }
  }

  static constexpr IFloat kFirst = IFloat::iMinusTwo;  // where a track begins
  static constexpr IFloat kAnswer = IFloat::Zero3;     // as far a runner gets before he does what a button says

  Workshop& workshop_;
  // Both are only referred to and must outlive the maker.
  const RunShapes& shapes_;
  const RunGlobalData& global_;
  std::string source_;
  RunStageData data_;
  RunAutoPlayData script_;
  IVector3 begin_{kFirst, {}, {}};  // of the present pattern
};

}  // namespace

// The same file name serves for the source in runs/stages and for the table in the bundle, and
// must begin with "RunStage" for its number to be found.
void makeRunStage(Workshop& workshop, const RunShapes& shapes, const RunGlobalData& global, const std::string& file) {
  StageMaker(workshop, shapes, global, file).make(file);
}

}  // namespace content
