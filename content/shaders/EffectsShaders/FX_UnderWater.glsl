@queue 3900
@blend multiply
@depth off
@depth-write off
@cull off
@property _Color color 0.76 0.97 1 1
@property _DeepColor color 0.48 0.78 0.95 1
@property _WaterHeight float -1000
@property _Lower float 0.12

// A box around the eye: what of it lies under water is tinted, with light that wanders through from above.
@vertex
out vec3 v_world;
void main() {
  v_world = worldPoint(a_position);
  gl_Position = clipPoint(v_world);
}

@fragment
in vec3 v_world;
void main() {
  float time = fogRange.w;
  float under = _WaterHeight - _Lower - v_world.y;
  if (under < 0.0) discard;
  vec3 look = normalize(v_world - cameraPosition.xyz);
  vec3 water = mix(_Color.rgb, _DeepColor.rgb, clamp(0.06 * under + 0.35 - 0.6 * look.y, 0.0, 1.0));
  float along = atan(look.x, look.z) * 9.0;
  float rays = smoothstep(0.5, 1.0, 0.5 + 0.25 * (sin(along + time * 0.6) + sin(along * 1.7 - time * 0.45)));
  float brim = 1.0 - smoothstep(0.0, 0.012, under);
  fragColor = vec4(mix(water, vec3(1.0), max(0.55 * rays * smoothstep(-0.5, 0.5, look.y), brim)), 1.0);
}
