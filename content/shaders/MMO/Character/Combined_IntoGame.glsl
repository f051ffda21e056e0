@like MMO/Character/Combined
@property _TargetX float 0
@property _TargetY float 0
@property _TargetZ float 0
@property _Offset float 1

@vertex
out vec2 v_uv;
out vec3 v_world;
out vec3 v_normal;
out float v_gone;
void main() {
  v_uv = a_uv0;
  v_normal = worldDirection(a_normal);
  vec3 whole = worldPoint(a_position);
  vec3 target = vec3(_TargetX, _TargetY, _TargetZ);
  // What is nearest to the target goes first and draws the rest along.
  float late = clamp(length(whole - target) * 0.7, 0.0, 1.0);
  v_gone = clamp((1.0 - _Offset) - late, 0.0, 1.0);
  v_world = mix(whole, target, v_gone * v_gone);
  gl_Position = clipPoint(v_world);
}

@fragment
@include Place/lamplight
@include MMO/Character/painted
in vec2 v_uv;
in vec3 v_world;
in vec3 v_normal;
in float v_gone;
void main() {
  // A net of light spreads over the body, and its squares fall out one after the other.
  vec2 place = v_uv * 32.0;
  vec2 inSquare = fract(place);
  vec2 square = floor(place);
  float luck = fract(sin(dot(square, vec2(12.9898, 78.233))) * 43758.5453);
  if (v_gone >= 1.0 || luck < v_gone * 1.4 - 0.4) discard;
  float line = step(min(min(inSquare.x, inSquare.y), min(1.0 - inSquare.x, 1.0 - inSquare.y)), 0.09);
  vec3 base = texture(_ColorTexture, v_uv).rgb, dark = texture(_ShadowTexture, v_uv).rgb;
  vec3 shown = painted(base, dark, normalize(v_normal), v_world);
  vec3 glow = mix(vec3(0.25, 0.7, 1.0), vec3(0.8, 1.0, 1.0), line);
  shown = mix(shown, glow, clamp(v_gone * (0.8 + line), 0.0, 1.0));
  fragColor = vec4(fogged(shown, v_world), 1.0);
}
