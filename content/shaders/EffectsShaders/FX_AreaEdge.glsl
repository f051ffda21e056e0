@queue 2998
@blend alpha
@cull off
@depth-write off
@property _Color color 0.62 0.48 1 1
@property _FarColor color 1 0.62 0.86 1

// The edge of an area: walls of soft light with small squares that rise in them, all counted in blocks, however large
// the area is.
@vertex
out vec3 v_world;
out vec2 v_wall;
out float v_upright;
void main() {
  v_world = worldPoint(a_position);
  v_upright = 1.0 - abs(a_normal.y);
  v_wall = vec2(dot(v_world.xz, vec2(abs(a_normal.z), abs(a_normal.x))), v_world.y);
  gl_Position = clipPoint(v_world);
}

@fragment
in vec3 v_world;
in vec2 v_wall;
in float v_upright;
float chance(vec2 cell) { return fract(sin(dot(cell, vec2(12.9898, 78.233))) * 43758.5453); }

float squares(vec2 place) {
  float luck = chance(floor(place));
  vec2 from = abs(fract(place) - 0.5);
  float size = 0.1 + 0.26 * luck;
  return step(0.62, luck) * (1.0 - smoothstep(size - 0.04, size, max(from.x, from.y)));
}

void main() {
  if (v_upright < 0.5) discard;
  float time = fogRange.w;
  // Brightest where one stands, and gone some steps above.
  float above = v_world.y - cameraPosition.y;
  float high = 1.0 - smoothstep(-1.0, 5.0, above);
  float foot = 1.0 - smoothstep(0.0, 0.5, abs(roomBehind(v_world)));
  float away = length(v_world - cameraPosition.xyz);
  float breath = 0.85 + 0.15 * sin(v_wall.x * 0.7 + time * 1.5);
  float rising = squares(v_wall * 1.2 - vec2(0.0, time * 0.5)) + 0.6 * squares(v_wall * 2.3 - vec2(4.0, time * 0.9));
  float alpha = high * (high * 0.5 * breath + 0.5 * rising) + 0.6 * foot;
  vec3 color = mix(_Color.rgb, _FarColor.rgb, smoothstep(-2.0, 4.0, above));
  fragColor = vec4(mix(color, vec3(1.0), 0.45 * rising), clamp(alpha, 0.0, 0.85) * (1.0 - smoothstep(50.0, 100.0, away)));
}
