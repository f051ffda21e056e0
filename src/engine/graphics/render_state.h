#pragma once

#include <cstdint>

namespace engine {

enum class Blend : std::uint8_t { Off, Alpha, Add, Multiply, Premultiplied };
enum class Cull : std::uint8_t { Off, Front, Back };
enum class Compare : std::uint8_t { Off, LessEqual, Less, Equal, GreaterEqual, Always };  // Off: no depth test at all
enum class StencilUse : std::uint8_t { Off, Write, DrawWhereEqual };

// How a pass meets what has been drawn before.
struct RenderState {
  Blend blend = Blend::Off;
  Cull cull = Cull::Back;
  Compare depthTest = Compare::LessEqual;
  bool depthWrite = true;
  bool colorWrite = true;
  bool inFront = false;  // of all that is drawn with depth, and still sound in itself
  StencilUse stencil = StencilUse::Off;
  std::uint16_t stencilRef = 0;  // its low 8 bits count

  friend bool operator==(const RenderState&, const RenderState&) = default;
};

}  // namespace engine
