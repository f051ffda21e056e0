#pragma once

#include <cstddef>

namespace engine {

class Canvas;
class Panel;
class Widget;
struct DrawnWidget;

// Once a frame: finds what has moved or changed among all enabled widgets and draws only that anew.
class WidgetUpdate {
 public:
  static void add(Widget& widget);
  static void remove(Widget& widget);

  static void run();

 private:
  static void follow(Widget& widget);
  static void findPlace(Widget& widget);
  static void orderWidgets(Panel& panel);
  static void redrawIfChanged(Panel& panel);
  static void redraw(Panel& panel, bool clipped);
  static bool redrawInPlace(Panel& panel, Widget& widget, bool clipped);
  static void noteDrawn(DrawnWidget& drawn, Canvas& canvas, std::size_t firstVertex, std::size_t firstIndex);
  static void draw(const Widget& widget, Canvas& canvas, float alpha);
};

}  // namespace engine
