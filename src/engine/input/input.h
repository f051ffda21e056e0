#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/math.h"

namespace engine {

// What the device or a test reports. Positions are pixels from the lower left corner.
struct InputEvent {
  enum class Type : std::uint8_t {
    FingerDown,
    FingerMove,
    FingerUp,
    FingerCancel,
    MouseMove,
    MouseDown,
    MouseUp,
    Wheel,
    KeyDown,
    KeyUp,
    Text
  };

  Type type = Type::FingerDown;
  int id = 0;  // of the finger or the mouse button: 0 left, 1 right, 2 middle
  Vec2 position{0};
  Vec2 delta{0};       // of a mouse move or of the wheel
  std::string text{};  // typed characters or the name of a key: "A", "Left", "Return", "Escape"
};

enum class TouchPhase : std::uint8_t { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
  int finger = 0;
  TouchPhase phase = TouchPhase::Began;
  Vec2 position{0};
  Vec2 delta{0};  // since the last frame
  Vec2 start{0};  // where it began
};

// Something typed, in the order it came: characters or a key.
struct Typed {
  std::string text;
  bool isKey = false;
};

enum class Axis : std::uint8_t { MouseX, MouseY, MouseWheel };

// Touches, mouse and keys as they stand in the present frame. The newest one alive is Input::current().
class Input : public Current<Input> {
 public:
  // Events are collected and count from the next beginFrame() on. What begins and ends within one
  // frame is spread over two, so that nobody misses a quick tap.
  void add(InputEvent event);
  void beginFrame();

  const std::vector<Touch>& touches() const { return touches_; }
  const Touch* touch(int finger) const;  // none where that finger is up
  int touchCount() const { return static_cast<int>(touches_.size()); }
  bool primaryReleased() const;  // the first finger left the screen in this frame

  Vec2 mousePosition() const { return mousePosition_; }
  bool mouseHeld(int button) const { return state(mouseName(button)).held; }
  bool mousePressed(int button) const { return state(mouseName(button)).pressed; }
  bool mouseReleased(int button) const { return state(mouseName(button)).released; }
  float axis(Axis axis) const { return axes_[static_cast<int>(axis)]; }
  bool tapped() const;  // a finger or the left button went down in this frame

  bool keyHeld(std::string_view key) const { return state(key).held; }
  bool keyPressed(std::string_view key) const { return state(key).pressed; }
  bool backPressed() const { return keyPressed("Escape"); }
  const std::vector<Typed>& typed() const { return typed_; }

  bool touchDevice() const { return touchDevice_; }
  void setTouchDevice(bool touchDevice) { touchDevice_ = touchDevice; }

  bool textWanted() const { return textWanted_; }  // a phone shows its keyboard meanwhile
  void wantText(bool wanted) { textWanted_ = wanted; }

  void releaseAll();  // as when the window loses its focus

 private:
  struct Key {
    std::string name;
    bool held = false, pressed = false, released = false;
  };

  static std::string_view mouseName(int button);
  const Key& state(std::string_view name) const;
  Key& change(std::string_view name);
  bool waitsFor(const InputEvent& event, std::size_t kept) const;
  bool apply(const InputEvent& event);  // false: it must wait for the next frame
  bool applyTouch(const InputEvent& event);

  std::vector<InputEvent> waiting_;
  std::vector<Touch> touches_;
  std::vector<Key> keys_;
  std::vector<Typed> typed_;
  Vec2 mousePosition_{0};
  float axes_[3]{};
  bool touchDevice_ = false;
  bool textWanted_ = false;
};

}  // namespace engine
