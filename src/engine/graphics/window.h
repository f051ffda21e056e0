#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/math.h"

namespace engine {

struct Image;

// What the device reports, in the order it happened. Positions are pixels from the lower left corner.
struct WindowEvent {
  enum class Type {
    FingerDown,  // the left mouse button counts as finger 0
    FingerMove,
    FingerUp,
    FingerCancel,
    MouseMove,
    MouseDown,
    MouseUp,
    Wheel,
    KeyDown,
    KeyUp,
    Text,
    Resized,
    Paused,  // sent to the background
    Resumed,
    Quit
  };

  Type type = Type::Quit;
  int finger = 0;
  bool byMouse = false;  // a finger event that the mouse makes
  int button = 0;        // 0 left, 1 right, 2 middle
  Vec2 position{0};      // of finger or mouse
  Vec2 delta{0};         // of a move or of the wheel
  std::string key;       // "A", "Left", "Return", "Escape"; the back key of a phone is "Escape"
  bool repeated = false;
  std::string text;  // typed characters
};

struct WindowOptions {
  std::string title{};
  int width = 1280;
  int height = 720;
  bool offscreen = false;  // a surface that nobody sees, for pictures and tests
  bool resizable = true;
  bool vsync = true;
  int samples = 4;  // smooth edges of models; 0 switches them off
};

// The one window of the program and its drawing context. While none is open,
// everything drawn is skipped and the rest of the library works as plain data.
class Window {
 public:
  // None, with one log line, where the device can't give it.
  static std::unique_ptr<Window> open(const WindowOptions& options);
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;

  int width() const;  // in pixels
  int height() const;
  void resize(int width, int height);
  void setVsync(bool on);

  // The events since the last call; the list is reused.
  const std::vector<WindowEvent>& pollEvents();
  // Shows what was drawn.
  void swap();
  // What has been drawn since the last swap.
  Image capture() const;

  // While on, typed characters arrive as text and a phone shows its keyboard.
  void setTextInput(bool on);

 private:
  struct Impl;

 public:
  explicit Window(std::unique_ptr<Impl> impl);  // for open() only

 private:
  std::unique_ptr<Impl> impl_;
};

// True while a window is open.
bool graphicsReady();
// What has been drawn since the last swap; clear without a window.
Image captureScreen();
// Pixel size of the window; 1280 x 720 without one, or what a test set.
Vec2 screenSize();
void setScreenSizeWithoutWindow(int width, int height);

// For who fits something to the screen, which a player may resize.
class ScreenWatch {
 public:
  // Since the last question; true at the first one.
  bool changed() { return std::exchange(seen_, screenSize()) != screenSize(); }

 private:
  Vec2 seen_{0};
};

}  // namespace engine
