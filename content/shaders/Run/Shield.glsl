@like Toon
@queue 3100
@blend alpha
@depth-write off
@property _Amount float 1

@vertex
out vec3 v_world;
out vec3 v_normal;
out vec3 v_place;
void main() {
  v_place = a_normal;
  v_world = worldPoint(a_position);
  v_normal = worldDirection(a_normal);
  gl_Position = clipPoint(v_world);
}

@fragment
in vec3 v_world;
in vec3 v_normal;
in vec3 v_place;
void main() {
  // A soap bubble that fills from below while it is charged; a full one glitters.
  vec3 normal = normalize(v_normal);
  vec3 toCamera = normalize(cameraPosition.xyz - v_world);
  float rim = 1.0 - abs(dot(normal, toCamera));
  float time = fogRange.w;
  float level = v_place.y * 0.5 + 0.5 + sin(v_place.x * 5.0 + time * 5.0) * 0.04;
  float share = sqrt(_Amount);
  float filled = 1.0 - smoothstep(share - 0.03, share + 0.03, level);
  float full = smoothstep(0.97, 1.0, _Amount) * (0.5 + 0.5 * sin(time * 14.0));
  float gloss = smoothstep(0.965, 0.985, dot(normal, normalize(toCamera + vec3(-0.8, 0.6, 0.2))));
  vec3 color = mix(_Color.rgb, vec3(1.0), clamp(rim * rim * 0.7 + gloss + full * 0.35, 0.0, 1.0));
  fragColor = vec4(color, clamp(0.12 + rim * rim * 0.75 + filled * 0.38 + gloss * 0.7, 0.0, 0.92));
}
