R"glsl(
@queue 3000
@blend premultiplied
@depth off
@depth-write off
@cull off
@property _MainTex texture white

@vertex
layout(location = 8) in vec2 a_local;
layout(location = 9) in vec2 a_half;
layout(location = 10) in vec2 a_edge;
layout(location = 11) in vec2 a_borderTurn;
layout(location = 12) in vec4 a_borderColor;
layout(location = 13) in vec4 a_effect;
out vec2 v_uv;
out vec2 v_local;
out vec2 v_place;
out vec4 v_color;
out vec4 v_effect;
flat out vec4 v_box;          // half size, corner radius, width of the soft edge
flat out vec4 v_borderColor;
flat out vec4 v_turn;         // end of a radial filling as a line's normal, its kind, border width
void main() {
  v_uv = a_uv0;
  v_local = a_local;
  v_place = a_position.xy;
  v_color = a_color;
  v_effect = a_effect;
  v_box = vec4(a_half, a_edge);
  v_borderColor = a_borderColor;
  float angle = (abs(a_borderTurn.y) - 1.0) * 2.0 * PI;
  float kind = a_borderTurn.y == 0.0 ? 0.0 : sign(a_borderTurn.y) * (angle > PI ? 2.0 : 1.0);
  v_turn = vec4(cos(angle), -sin(angle), kind, a_borderTurn.x);
  gl_Position = clipPoint(worldPoint(a_position));
  if (a_effect.a == 1.0 && a_effect.b == 1.0) {
    // Base lines on whole pixels keep letters sharp.
    float height = targetSize.y * 0.5;
    gl_Position.y = (floor(gl_Position.y / gl_Position.w * height + 0.5) / height) * gl_Position.w;
  }
}

@fragment
uniform sampler2D u_glyphs;
uniform vec4 u_clip;          // middle and half size
uniform vec2 u_clipSoftness;
in vec2 v_uv;
in vec2 v_local;
in vec2 v_place;
in vec4 v_color;
in vec4 v_effect;             // gray, mask, height on the picture, letter
flat in vec4 v_box;
flat in vec4 v_borderColor;
flat in vec4 v_turn;

float radialShare(float pixel) {
  vec2 point = vec2(v_local.x * sign(v_turn.z), v_local.y);
  float afterStart = point.x;
  float beforeEnd = -dot(point, v_turn.xy);
  float inside = abs(v_turn.z) < 1.5 ? min(afterStart, beforeEnd) : max(afterStart, beforeEnd);
  return clamp(0.5 + inside / pixel, 0.0, 1.0);
}

void main() {
  vec4 color = mix(texture(_MainTex, v_uv), vec4(1.0, 1.0, 1.0, texture(u_glyphs, v_uv).r), v_effect.a);
  color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.3, 0.59, 0.11))), v_effect.r);
  color *= v_color;

  float pixel = max(0.7 * length(fwidth(v_local)), 1e-5);
  vec2 corner = abs(v_local) - v_box.xy + v_box.z;
  float outside = length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - v_box.z;
  float border = v_turn.w > 0.0 ? clamp(0.5 + (outside + v_turn.w) / pixel, 0.0, 1.0) : 0.0;
  color = mix(color, v_borderColor, border);

  float soft = max(v_box.w, pixel);
  float share = smoothstep(0.0, 1.0, 0.5 - outside / soft);
  if (v_turn.z != 0.0) share *= radialShare(pixel);
  share *= clamp(((1.0 - v_effect.g) * 1.15 - v_effect.b) / 0.15, 0.0, 1.0);

  vec2 clipPixel = max(u_clipSoftness, max(fwidth(v_place), vec2(1e-5)));
  vec2 clip = clamp((u_clip.zw - abs(v_place - u_clip.xy)) / clipPixel, 0.0, 1.0);
  color.a *= share * clip.x * clip.y;
  fragColor = vec4(color.rgb * color.a, color.a);
}
)glsl"
