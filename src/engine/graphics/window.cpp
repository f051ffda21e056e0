/*
 * Opens an SDL window with an OpenGL ES 3.0 context, turns SDL's reports into WindowEvents and
 * shows or reads back what was drawn. Window::open() fills an Impl step by step, and the
 * constructor enters the window in g_window, through which the free functions at the end find it.
 * Offscreen, a RenderTarget takes the place of the window's own framebuffer, so drawing, resizing,
 * swapping and capturing each ask first whether there is one. Sizes and positions are kept in
 * pixels, while SDL counts the mouse in points from the top.
 */
#include "engine/graphics/window.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <string_view>
#include <utility>

#include "engine/core/log.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/image.h"
#include "engine/graphics/render_target.h"

namespace engine {

struct Window::Impl {
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  // Stands in for the window where nobody sees it: hidden windows needn't keep their pixels.
  std::unique_ptr<RenderTarget> surface;
  std::vector<WindowEvent> events;
  // Pixels that can be drawn to, which on a dense screen are more than the points the window was
  // asked for.
  int width = 0;
  int height = 0;
  // Set by the first swap().
  bool shown = false;
};

namespace {

// Neither pointer owns anything: Window's constructor and destructor set and clear this one, and
// the next one points into Impl::surface.
Window* g_window = nullptr;
RenderTarget* g_surface = nullptr;
Vec2 g_sizeWithoutWindow{1280, 720};

// The device's libraries stay loaded for the next window.
bool startVideo() {
  // A second window finds video running and skips the rest; the context attributes below stay set
  // in SDL.
  if (SDL_WasInit(SDL_INIT_VIDEO) != 0) return true;
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  return SDL_GL_LoadLibrary(nullptr) == 0;
}

SDL_Window* createWindow(const WindowOptions& options, int samples) {
  // SDL reads these attributes while it creates the window, so they have to be set before. A
  // second try with 0 samples overwrites the multisample settings of the first.
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
  SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0 ? 1 : 0);
  SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
  // It appears with its first picture.
  Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN;
  if (options.resizable) flags |= SDL_WINDOW_RESIZABLE;
  return SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.width,
                          options.height, flags);
}

// SDL numbers left 1, middle 2 and right 3. The middle button and any further ones all become 2.
int buttonNumber(Uint8 button) {
  if (button == SDL_BUTTON_LEFT) return 0;
  return button == SDL_BUTTON_RIGHT ? 1 : 2;
}

std::string keyName(SDL_Keycode key) { return key == SDLK_AC_BACK ? "Escape" : SDL_GetKeyName(key); }

// Turns one report of the device into events.
class EventReader {
 public:
  EventReader(std::vector<WindowEvent>& events, SDL_Window* window, int width, int height)
      : events_(events), width_(static_cast<float>(width)), height_(static_cast<float>(height)) {
    // SDL reports the mouse in points. A window 1280 points wide with 2560 pixels gives a factor
    // of 2; with a width of 0 the factor stays 1, which avoids a division by zero.
    int points = 0;
    SDL_GetWindowSize(window, &points, nullptr);
    if (points > 0) pixelsPerPoint_ = width_ / static_cast<float>(points);
  }

  void read(const SDL_Event& event) {
    using Type = WindowEvent::Type;
    switch (event.type) {
      case SDL_QUIT:
        add(Type::Quit);
        break;
      case SDL_APP_WILLENTERBACKGROUND:
        add(Type::Paused);
        break;
      case SDL_APP_DIDENTERFOREGROUND:
        add(Type::Resumed);
        break;
      case SDL_KEYDOWN:
      case SDL_KEYUP: {
        WindowEvent& e = add(event.type == SDL_KEYDOWN ? Type::KeyDown : Type::KeyUp);
        e.key = keyName(event.key.keysym.sym);
        e.repeated = event.key.repeat != 0;
        break;
      }
      case SDL_TEXTINPUT:
        add(Type::Text).text = event.text.text;
        break;
      case SDL_MOUSEWHEEL:
        add(Type::Wheel).delta = {static_cast<float>(event.wheel.x), static_cast<float>(event.wheel.y)};
        break;
      case SDL_MOUSEMOTION:
        readMouseMove(event.motion);
        break;
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP:
        readMouseButton(event.button);
        break;
      case SDL_FINGERDOWN:
        readFinger(Type::FingerDown, event.tfinger);
        break;
      case SDL_FINGERMOTION:
        readFinger(Type::FingerMove, event.tfinger);
        break;
      case SDL_FINGERUP:
        readFinger(Type::FingerUp, event.tfinger);
        break;
      default:
        break;
    }
  }

 private:
  // The reference holds only until the next add(), since the list may move when it grows. Callers
  // finish one event before they add another.
  WindowEvent& add(WindowEvent::Type type) {
    WindowEvent& event = events_.emplace_back();
    event.type = type;
    return event;
  }

  Vec2 mousePosition(int x, int y) const {
    // SDL's y runs down from the top, so it is turned over: with 1440 pixels of height and a
    // factor of 2, y = 100 becomes 1440 - 200 = 1240.
    return {static_cast<float>(x) * pixelsPerPoint_, height_ - static_cast<float>(y) * pixelsPerPoint_};
  }

  void readMouseMove(const SDL_MouseMotionEvent& motion) {
    const Vec2 delta = Vec2(motion.xrel, -motion.yrel) * pixelsPerPoint_;
    const bool pressed = (motion.state & SDL_BUTTON_LMASK) != 0;
    // A move gives a MouseMove and, while the left button is held, the same move again as finger
    // 0. Without the button the loop ends before the second.
    for (const auto type : {WindowEvent::Type::MouseMove, WindowEvent::Type::FingerMove}) {
      if (type == WindowEvent::Type::FingerMove && !pressed) break;
      WindowEvent& e = add(type);
      e.position = mousePosition(motion.x, motion.y);
      e.delta = delta;
      e.byMouse = true;
    }
  }

  void readMouseButton(const SDL_MouseButtonEvent& button) {
    using Type = WindowEvent::Type;
    const bool down = button.type == SDL_MOUSEBUTTONDOWN;
    WindowEvent& e = add(down ? Type::MouseDown : Type::MouseUp);
    e.button = buttonNumber(button.button);
    e.position = mousePosition(button.x, button.y);
    // Only the left button doubles as finger 0, which is the default of WindowEvent::finger.
    if (button.button != SDL_BUTTON_LEFT) return;
    WindowEvent& finger = add(down ? Type::FingerDown : Type::FingerUp);
    finger.position = mousePosition(button.x, button.y);
    finger.byMouse = true;
  }

  void readFinger(WindowEvent::Type type, const SDL_TouchFingerEvent& finger) {
    WindowEvent& e = add(type);
    e.finger = static_cast<int>(finger.fingerId);
    // SDL gives touches as shares of the window from 0 to 1, with y downwards. At 1280 x 720,
    // (0.25, 0.25) becomes (320, 540).
    e.position = {finger.x * width_, (1 - finger.y) * height_};
    e.delta = {finger.dx * width_, -finger.dy * height_};
  }

  std::vector<WindowEvent>& events_;
  float width_;
  float height_;
  float pixelsPerPoint_ = 1;
};

}  // namespace

std::unique_ptr<Window> Window::open(const WindowOptions& options) {
  const auto failed = [](std::string_view what) {
    logWarning(std::string("no window: ").append(what).append(": ").append(SDL_GetError()));
    return nullptr;
  };
  if (g_window != nullptr) {
    logWarning("no window: another one is open");
    return nullptr;
  }
  // Fingers and mouse are told apart here, so neither shall imitate the other.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  // SDL chooses its video driver when video starts, so this hint must come before startVideo().
  if (options.offscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  // The program has its own main() instead of SDL's, and SDL wants to be told before it is
  // initialised.
  SDL_SetMainReady();
  if (!startVideo()) return failed("video");

  auto impl = std::make_unique<Impl>();
  // Offscreen the samples belong to the RenderTarget below, and the window itself gets by without
  // them.
  const int windowSamples = options.offscreen ? 0 : options.samples;
  impl->window = createWindow(options, windowSamples);
  // Some devices refuse multisampling; a window with rough edges is better than none.
  if (impl->window == nullptr && windowSamples > 0) impl->window = createWindow(options, 0);
  if (impl->window != nullptr) impl->context = SDL_GL_CreateContext(impl->window);
  // Covers a missing window as well, because then no context was tried. The error is logged before
  // the clean-up, which could change SDL's error text.
  if (impl->context == nullptr) {
    failed("drawing context");
    if (impl->window != nullptr) SDL_DestroyWindow(impl->window);
    return nullptr;
  }
  // SDL_GL_CreateContext() has also made the context current, so device calls work from here on.
  // The surface needs that.
  gl::open();
  if (options.offscreen) {
    impl->surface = std::make_unique<RenderTarget>(options.width, options.height, options.samples);
    g_surface = impl->surface.get();
  }
  impl->width = options.width;
  impl->height = options.height;
  // On a dense screen there may be more pixels than the options asked for.
  if (!options.offscreen) SDL_GL_GetDrawableSize(impl->window, &impl->width, &impl->height);
  auto window = std::make_unique<Window>(std::move(impl));
  window->setVsync(options.vsync && !options.offscreen);
  // On some platforms SDL starts with text input on, so it is switched off until someone asks for
  // it.
  window->setTextInput(false);
  return window;
}

Window::Window(std::unique_ptr<Impl> impl) : impl_(std::move(impl)) { g_window = this; }

// The order matters: what lives on the device goes, and textures fetch their pixels back, while
// the context still exists. Only then are the context and, last, its window destroyed.
Window::~Window() {
  dropIdleTargets();
  impl_->surface.reset();
  g_surface = nullptr;
  g_window = nullptr;
  Texture::fetchAll();
  gl::close();
  SDL_GL_DeleteContext(impl_->context);
  SDL_DestroyWindow(impl_->window);
}

int Window::width() const { return impl_->width; }
int Window::height() const { return impl_->height; }

void Window::resize(int width, int height) {
  if (width <= 0 || height <= 0) return;
  if (impl_->surface) {
    impl_->surface->resize(width, height);
    impl_->width = width;
    impl_->height = height;
  } else {
    SDL_SetWindowSize(impl_->window, width, height);
    // The system may grant another size than the one asked for, so the real one is read back.
    // pollEvents() compares with it and reports no Resized for a change already noted here.
    SDL_GL_GetDrawableSize(impl_->window, &impl_->width, &impl_->height);
  }
}

void Window::setVsync(bool on) { SDL_GL_SetSwapInterval(on ? 1 : 0); }

const std::vector<WindowEvent>& Window::pollEvents() {
  impl_->events.clear();
  // The size is compared instead of taken from SDL's window reports. Resized thus comes first in
  // the list, and the positions after it are already in the new pixels. Offscreen, only resize()
  // changes the size.
  if (!impl_->surface) {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(impl_->window, &width, &height);
    if (width != impl_->width || height != impl_->height) {
      impl_->width = width;
      impl_->height = height;
      impl_->events.emplace_back().type = WindowEvent::Type::Resized;
    }
  }
  // Made anew at each call, since size and pixels per point may have changed.
  EventReader reader(impl_->events, impl_->window, impl_->width, impl_->height);
  SDL_Event event;
  while (SDL_PollEvent(&event) != 0) reader.read(event);
  return impl_->events;
}

void Window::swap() {
  if (impl_->surface) return;
  // exchange() returns the old value, so the window is shown just once, right before its first
  // picture.
  if (!std::exchange(impl_->shown, true)) SDL_ShowWindow(impl_->window);
  SDL_GL_SwapWindow(impl_->window);
}

Image Window::capture() const {
  if (impl_->surface) return impl_->surface->read();
  gl::bindWindow();
  // glReadPixels() delivers the bottom row first, while the image starts with the top one. With a
  // height of 720, image row 0 is taken from row 719. Alpha is set to 255, because what drawing
  // left there has no meaning for a picture of the screen.
  std::vector<Color32> rows(static_cast<std::size_t>(impl_->width) * static_cast<std::size_t>(impl_->height));
  glReadPixels(0, 0, impl_->width, impl_->height, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
  Image image(impl_->width, impl_->height);
  for (int y = 0; y < impl_->height; ++y) {
    const auto from = rows.begin() + static_cast<std::ptrdiff_t>(impl_->height - 1 - y) * impl_->width;
    std::transform(from, from + impl_->width, &image.at(0, y), [](Color32 c) { return Color32{c.r, c.g, c.b, 255}; });
  }
  return image;
}

void Window::setTextInput(bool on) {
  if (on) {
    SDL_StartTextInput();
  } else {
    SDL_StopTextInput();
  }
}

Image captureScreen() {
  if (g_window != nullptr) return g_window->capture();
  return Image(static_cast<int>(g_sizeWithoutWindow.x), static_cast<int>(g_sizeWithoutWindow.y));
}

bool graphicsReady() { return gl::ready(); }

Vec2 screenSize() {
  if (g_window == nullptr) return g_sizeWithoutWindow;
  return {static_cast<float>(g_window->width()), static_cast<float>(g_window->height())};
}

void setScreenSizeWithoutWindow(int width, int height) { g_sizeWithoutWindow = Vec2(width, height); }

// Drawing meant for the window comes through here and so lands in the surface when there is one.
// Framebuffer 0 is the window's own.
void gl::bindWindow() {
  if (g_surface != nullptr) {
    g_surface->bind();
  } else {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
  }
}

}  // namespace engine
