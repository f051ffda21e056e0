#pragma once

namespace engine {

class Canvas;
class Panel;
class Widget;

// Once a frame: finds what has moved or changed among all enabled widgets and redraws only the panels it belongs to.
class WidgetUpdate {
 public:
  static void add(Widget& widget);
  static void remove(Widget& widget);

  static void run();

 private:
  static void follow(Widget& widget);
  static void findPlace(Widget& widget);
  static void orderPanels();
  static void orderWidgets(Panel& panel);
  static void redrawIfChanged(Panel& panel);
  static void redraw(Panel& panel, bool clipped);
  static void draw(const Widget& widget, Canvas& canvas, float alpha);
};

}  // namespace engine
