/*
 * Brings the pictures of enabled widgets up to date. In run(), follow() first finds each widget's
 * panel and matrix and collects changes, then orderWidgets() rebuilds the lists of panels that ask
 * for it, and redrawIfChanged() patches a panel's canvas or draws it whole. Flags carry the state
 * between these steps: a widget's changed_ leads to a patch where possible, a panel's reorder_ to
 * a new order, and its stale_ to a whole redraw. Patching works because each widget remembers its
 * stretch of vertices in drawn_.
 */
#include "engine/ui/widget_update.h"

#include <algorithm>
#include <cmath>
#include <glm/matrix.hpp>

#include "engine/core/active_list.h"
#include "engine/graphics/canvas.h"
#include "engine/graphics/fonts.h"
#include "engine/graphics/window.h"
#include "engine/scene/world.h"
#include "engine/ui/mesh_effect.h"
#include "engine/ui/panel.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/ui_root.h"
#include "engine/ui/widget.h"

namespace engine {
namespace {

constexpr int kFirstQueue = 3000;
// Half a step of an 8-bit channel; what is fainter counts as invisible.
constexpr float kFaintest = 0.5f / 255;

ActiveList<Widget> g_widgets;
// The glyph generation at the last drawing. When it differs, every panel is drawn anew.
int g_letters = 0;

// A panel that moves as a whole changes nothing in its own space, but for the last digits.
bool samePlace(const Mat4& a, const Mat4& b) {
  for (int column = 0; column < 4; ++column) {
    // The last column holds the offset and gets a wider limit than the columns for turn and scale.
    const float limit = column == 3 ? 0.02f : 1e-4f;
    for (int row = 0; row < 3; ++row) {
      if (std::abs(a[column][row] - b[column][row]) > limit) return false;
    }
  }
  return true;
}

// All four corners are needed because the matrix may turn the area: a square of 100 turned by 45
// degrees needs a box of about 141.
Rect boxAround(const Rect& area, const Mat4& matrix) {
  Bounds bounds;
  for (const Vec2 corner : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 0), Vec2(1, 1)}) {
    bounds.add(transformPoint(matrix, Vec3(area.x + area.width * corner.x, area.y + area.height * corner.y, 0)));
  }
  return {bounds.min.x, bounds.min.y, bounds.max.x - bounds.min.x, bounds.max.y - bounds.min.y};
}

bool apart(const Rect& a, const Rect& b, float margin) {
  return a.x > b.x + b.width + margin || b.x > a.x + a.width + margin || a.y > b.y + b.height + margin ||
         b.y > a.y + a.height + margin;
}

// Nothing of it shows, not even its shadow.
bool isCutOff(const Rect& area, const Mat4& matrix, const Rect& clip) {
  constexpr float kShadow = 40;
  return apart(boxAround(area, matrix), clip, kShadow);
}

struct Clip {
  bool on = false;
  Rect area;
  Vec2 softness{0};
};

// The part of a panel's own space in which it may draw: its own region and those of the panels around it.
Clip clipOf(const Panel& panel) {
  // Starts with the panel's own region, if it has one, and cuts it with each clipping panel
  // further out.
  Clip clip{panel.clips(), panel.clipArea(), panel.clipSoftness()};
  for (const Panel* outer = panel.outer(); outer; outer = outer->outer()) {
    if (!outer->clips()) continue;
    // From the outer panel's space to the world, and from there into this panel's space.
    const Rect around = boxAround(outer->clipArea(), glm::inverse(panel.object().matrix()) * outer->object().matrix());
    if (!clip.on) {
      // The innermost clipping panel gives the softness; those further out only make the area
      // smaller.
      clip = {true, around, outer->clipSoftness()};
      continue;
    }
    const float left = std::max(clip.area.x, around.x), bottom = std::max(clip.area.y, around.y);
    const float right = std::min(clip.area.x + clip.area.width, around.x + around.width);
    const float top = std::min(clip.area.y + clip.area.height, around.y + around.height);
    // Regions that don't meet give an empty area instead of a negative one: 0 to 100 and 150 to
    // 250 have left 150 and right 100, so the width is 0.
    clip.area = {left, bottom, std::max(right - left, 0.0f), std::max(top - bottom, 0.0f)};
  }
  return clip;
}

bool same(const Rect& a, const Rect& b) {
  return std::abs(a.x - b.x) + std::abs(a.y - b.y) + std::abs(a.width - b.width) + std::abs(a.height - b.height) <
         0.01f;
}

}  // namespace

void WidgetUpdate::add(Widget& widget) { g_widgets.join(widget); }

void WidgetUpdate::remove(Widget& widget) {
  g_widgets.leave(widget);
  if (widget.panel_) {
    Panel& panel = *widget.panel_;
    // Both lists hold plain pointers, so the widget must leave them before it can be destroyed.
    std::erase(panel.widgets_, &widget);
    std::erase(panel.changed_, &widget);
    panel.stale_ = true;
    ++panel.contentVersion_;
  }
  // Without a panel, follow() looks for the place again after the next enabling, even if the
  // object hasn't moved.
  widget.panel_.reset();
  widget.queue_ = -1;
}

void WidgetUpdate::run() {
  // Must come before the ordering, since findPlace() sets reorder_ on the panels that a widget
  // leaves and joins.
  for (Widget& widget : g_widgets) follow(widget);
  for (Panel& panel : Panel::enabled_) {
    if (panel.reorder_) orderWidgets(panel);
  }
  // Places and orders are kept up without graphics too; stale_ stays set until a panel can be
  // drawn.
  if (!graphicsReady()) return;

  Panel::enabled_.sort(Panel::drawnBefore);
  const int letters = glyphGeneration();
  int queue = kFirstQueue;
  for (Panel& panel : Panel::enabled_) {
    if (letters != g_letters) panel.stale_ = true;
    redrawIfChanged(panel);
    // Comes after the redraw, which counts queues_. Panels with 1 and 5 queues start at 3000 and
    // 3001, and the next at 3006. Panels in the world all start at the first number and use none
    // up.
    panel.queue_ = panel.inWorld_ ? kFirstQueue : queue;
    if (!panel.inWorld_) queue += panel.queues_;
  }
  g_letters = letters;
}

void WidgetUpdate::follow(Widget& widget) {
  if (widget.object().poseVersion() != widget.seenPose_ || !widget.panel_) findPlace(widget);
  // Measures before changed_ is cleared, because takeSize() sets it again; otherwise the widget
  // would be handled once more in the next run.
  if (widget.unmeasured_) widget.size();
  if (!widget.changed_) return;
  widget.changed_ = false;
  Panel& panel = *widget.panel_;
  ++panel.contentVersion_;
  // A stale panel draws all its widgets anyway and needs no list of changes.
  if (!panel.stale_) panel.changed_.push_back(&widget);
}

void WidgetUpdate::findPlace(Widget& widget) {
  SceneObject& object = widget.object();
  Panel* panel = Panel::above(object);
  // A widget with no panel above it gets one on the root of its tree.
  if (panel == nullptr) panel = object.root().add<Panel>();
  if (panel != widget.panel_ || object.parent() != widget.seenParent_) {
    // The old panel must drop the widget from its list, and the new one must take it in.
    if (widget.panel_) widget.panel_->reorder_ = true;
    panel->reorder_ = true;
    widget.panel_ = panel;
    widget.seenParent_ = object.parent();
    // A widget on the panel's own object has no parent here, and one beyond the panel is dropped
    // below. Otherwise its alpha would count although it belongs to another panel.
    widget.parent_ = &object == &panel->object() || !object.parent() ? nullptr : object.parent()->getAbove<Widget>();
    if (widget.parent_ && !widget.parent_->object().isBelow(panel->object())) widget.parent_.reset();
    // Tells the parent's setAlpha() that it has widgets below to mark.
    if (widget.parent_) widget.parent_->fadesOthers_ = true;
    widget.changed_ = true;
  }
  const std::uint32_t panelPose = panel->object().poseVersion();
  // The inverse is kept per panel and made anew only when the panel's pose changes, so its widgets
  // share it.
  if (panelPose != panel->inversePose_) {
    panel->inversePose_ = panelPose;
    panel->inverse_ = glm::inverse(panel->object().matrix());
  }
  const Mat4 matrix = panel->inverse_ * object.matrix();
  // matrix_ stays as it was for a tiny difference. Slow movement therefore adds up against the
  // kept matrix until it passes the limit, and isn't lost step by step.
  if (!samePlace(matrix, widget.matrix_)) {
    widget.matrix_ = matrix;
    widget.changed_ = true;
  }
  widget.seenPose_ = object.poseVersion();
}

void WidgetUpdate::orderWidgets(Panel& panel) {
  panel.reorder_ = false;
  panel.stale_ = true;
  ++panel.contentVersion_;
  panel.widgets_.clear();
  // Walks parents before children, which gives the tree's order. An inactive object ends its whole
  // branch.
  const auto walk = [&panel](const auto& self, const SceneObject& object) -> void {
    if (!object.active()) return;
    for (const auto& component : object.components()) {
      auto* widget = dynamic_cast<Widget*>(component.get());
      // The walk also enters objects that belong to panels further down; their widgets are left
      // out by this test.
      if (widget && widget->panel_ == &panel && widget->enabled()) panel.widgets_.push_back(widget);
    }
    for (const auto& child : object.children()) self(self, *child);
  };
  walk(walk, panel.object());
  // Stable, so equal depths keep the tree's order: A, B and C with depths 2, 0 and 0 become B, C,
  // A.
  std::stable_sort(panel.widgets_.begin(), panel.widgets_.end(),
                   [](const Widget* a, const Widget* b) { return a->depth_ < b->depth_; });
}

void WidgetUpdate::redrawIfChanged(Panel& panel) {
  const Clip clip = clipOf(panel);
  const DrawnPanel now{panel.visibleAlpha(), screenSize().y, clip.area, clip.softness};
  // An invisible panel isn't drawn anew for changes that could be made in place.
  const bool seen = now.alpha >= kFaintest;
  // Patching draws with the values in drawn_, so it is tried only when these still hold. The first
  // widget that doesn't fit ends the attempt, and the whole panel is drawn below. Changes to an
  // invisible panel can be dropped, because its return changes the alpha and so leads to a whole
  // redraw.
  if (!panel.stale_ && now.alpha == panel.drawn_.alpha && now.pixels == panel.drawn_.pixels &&
      same(now.clip, panel.drawn_.clip) && now.softness == panel.drawn_.softness &&
      std::all_of(panel.changed_.begin(), panel.changed_.end(),
                  [&](Widget* widget) { return !seen || redrawInPlace(panel, *widget, clip.on); })) {
    panel.changed_.clear();
    return;
  }
  panel.changed_.clear();
  panel.drawn_ = now;
  panel.stale_ = false;
  panel.inWorld_ = panel.object().layer() != UiCamera::kLayer && panel.object().getAbove<UiRoot>() == nullptr;
  if (!panel.canvas_) panel.canvas_ = std::make_unique<Canvas>();
  redraw(panel, clip.on);
}

void WidgetUpdate::redraw(Panel& panel, bool clipped) {
  const DrawnPanel& now = panel.drawn_;
  Canvas& canvas = *panel.canvas_;
  canvas.clear();
  // An empty panel still takes one queue number.
  panel.queues_ = 1;
  if (now.alpha < kFaintest) return;

  // Letters are made for the size at which a panel is usually seen, not for that of a passing animation.
  canvas.setPixelsPerUnit(now.pixels / UiRoot::kHeight);
  if (clipped) canvas.setClip(now.clip, now.softness);
  int queue = 0;
  for (Widget* widget : panel.widgets_) {
    // A widget that is skipped below has no stretch in the canvas, and redrawInPlace() must not
    // write to its old one.
    widget->drawn_.room = 0;
    if (clipped && isCutOff(widget->area(), widget->matrix_, now.clip)) continue;
    // Room for a model right behind and one right before it.
    if (widget->ownDrawCall_) canvas.setQueueOffset(queue += 2);
    widget->queue_ = queue;
    const std::size_t firstVertex = canvas.vertices().size(), firstIndex = canvas.indices().size();
    draw(*widget, canvas, now.alpha);
    noteDrawn(widget->drawn_, canvas, firstVertex, firstIndex);
    if (widget->ownDrawCall_) canvas.setQueueOffset(queue += 2);
  }
  // If a widget with its own draw call stands between two plain ones, they get 0, 2 and 4. Numbers
  // 1 and 3 stay free for models, and the panel takes 5.
  panel.queues_ = queue + 1;
}

// Fills the stretch up to the wanted room with quads whose corners coincide and show nothing, so
// that a later, longer picture fits. With 8 vertices and 30 wanted, it ends at 32.
void WidgetUpdate::noteDrawn(DrawnWidget& drawn, Canvas& canvas, std::size_t firstVertex, std::size_t firstIndex) {
  static const std::vector<CanvasVertex> kNothing(4);
  constexpr std::uint32_t kQuad[] = {0, 1, 2, 0, 2, 3};
  while (canvas.vertices().size() - firstVertex < drawn.wantedRoom) canvas.triangles(kNothing, kQuad, nullptr);
  drawn.firstVertex = firstVertex;
  drawn.room = canvas.vertices().size() - firstVertex;
  // The last range holds the whole widget only if it began no later than the widget's first index.
  // Otherwise the widget is spread over several and gets -1.
  const bool together = !canvas.ranges().empty() && canvas.ranges().back().firstIndex <= firstIndex;
  drawn.range = together ? static_cast<int>(canvas.ranges().size()) - 1 : -1;
}

// Puts the widget's new picture where its old one was; false where it doesn't fit in there.
bool WidgetUpdate::redrawInPlace(Panel& panel, Widget& widget, bool clipped) {
  static Canvas fresh;
  static std::vector<CanvasVertex> vertices;
  const DrawnPanel& now = panel.drawn_;
  DrawnWidget& drawn = widget.drawn_;
  // It was left out at the last drawing and still lies outside, so nothing has to change.
  if (drawn.room == 0 && clipped && isCutOff(widget.area(), widget.matrix_, now.clip)) return true;
  fresh.clear();
  fresh.setPixelsPerUnit(now.pixels / UiRoot::kHeight);
  draw(widget, fresh, now.alpha);
  vertices = fresh.vertices();
  if (vertices.empty() && drawn.room == 0) return true;
  // Noted for the whole redraw that follows, with 24 vertices, or six quads, to spare: a picture
  // of 48 asks for 72.
  if (vertices.size() > drawn.room) drawn.wantedRoom = vertices.size() + 24;

  // All shapes are rows of quads, but for those that somebody else has made.
  if (vertices.size() > drawn.room || fresh.ranges().size() > 1 || fresh.indices().size() * 4 != vertices.size() * 6) {
    return false;
  }
  if (!fresh.ranges().empty()) {
    if (drawn.range < 0) return false;
    const Canvas::Range& has = panel.canvas_->ranges()[static_cast<std::size_t>(drawn.range)];
    const Canvas::Range& wants = fresh.ranges().front();
    // The range keeps its texture, material and letter page, so the new picture must agree with
    // them. One without a texture or letters accepts what is there.
    if ((wants.texture && wants.texture != has.texture) || wants.material != has.material ||
        (wants.letterPage >= 0 && wants.letterPage != has.letterPage)) {
      return false;
    }
  }
  // The rest of the stretch gets equal vertices, which wipes out what a longer old picture left
  // behind.
  vertices.resize(drawn.room, CanvasVertex{});
  panel.canvas_->replace(drawn.firstVertex, vertices);
  return true;
}

void WidgetUpdate::draw(const Widget& widget, Canvas& canvas, float alpha) {
  // The alpha passed in is the panel's; those of the widgets above are multiplied in here. The
  // widget's own is only tested below and isn't part of the tint.
  for (const Widget* above = widget.parent_.get(); above; above = above->parent_.get()) alpha *= above->alpha();
  if (alpha * widget.alpha() < kFaintest) return;
  canvas.setTint({1, 1, 1, alpha});
  canvas.setMatrix(widget.matrix_);
  // With the widget as the only component there can be no effect, which saves the search.
  const bool alone = widget.object().components().size() == 1;
  MeshEffect* effect = alone ? nullptr : widget.object().get<MeshEffect>();
  if (effect == nullptr) return widget.draw(canvas);

  // Drawn without tint and matrix first, so the effect works in the widget's own space; both are
  // applied when the result goes to the real canvas.
  Canvas plain;
  widget.draw(plain);
  if (plain.empty()) return;
  std::vector<CanvasVertex> stream;
  std::vector<std::uint32_t> indices;
  // Gives each triangle corner a vertex of its own, so a quad's 4 vertices become 6 and the
  // indices simply count up.
  for (const std::uint32_t index : plain.indices()) {
    indices.push_back(static_cast<std::uint32_t>(stream.size()));
    stream.push_back(plain.vertices()[index]);
  }
  effect->changeMesh(stream);
  // The effect may have removed vertices. As the indices count up from 0, cutting them to the
  // stream's length keeps each within it.
  indices.resize(std::min(indices.size(), stream.size()));
  canvas.triangles(stream, indices, plain.ranges().front().texture);
}

}  // namespace engine
