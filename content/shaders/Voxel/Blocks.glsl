@like Toon
@property _LeafTiles vector 0 0.25 0.5 0.5
@property _BushTile vector 0 0.25 0.25 0.5
@property _GlowTile vector 0 0 0.25 0.25

@vertex
out vec2 v_uv;
out vec3 v_shade;
out vec3 v_world;
out vec3 v_normal;
out float v_glow;
out float v_leaf;
// A picture lies between the lower left and the upper right corner of its part of the atlas.
float within(vec4 part, vec2 uv) {
  vec2 inside = step(part.xy, uv) * step(uv, part.zw);
  return inside.x * inside.y;
}

void main() {
  v_world = worldPoint(a_position);
  v_normal = round(a_color.gba * 2.0 - 1.0);
  v_uv = a_uv0;
  v_glow = within(_GlowTile, a_uv0);
  // Corners between blocks are violet, not grey.
  v_shade = mix(vec3(0.35, 0.3, 0.6), vec3(1.0), a_color.r);
  v_leaf = within(_LeafTiles, a_uv0);
  // Only bushes sway: behind the leaves of trees nothing is drawn, and gaps would show.
  float time = fogRange.w;
  vec2 breeze = vec2(sin(time * 1.1 + v_world.x * 0.7 + v_world.y), sin(time * 0.9 + v_world.z * 0.8));
  v_world.xz += 0.04 * within(_BushTile, a_uv0) * breeze;
  gl_Position = clipPoint(v_world);
}

@fragment
in vec2 v_uv;
in vec3 v_shade;
in vec3 v_world;
in vec3 v_normal;
in float v_glow;
in float v_leaf;
// Slow thick soup with bright veins and a few islands of crust.
vec3 magma(vec2 place, float time) {
  place += 0.7 * sin(place.yx * 1.1 + vec2(time, -0.7 * time)) + 0.3 * sin(place.yx * 2.7 - time);
  float wave = sin(place.x * 1.3) + sin(place.y * 1.5);
  vec3 color = mix(vec3(0.96, 0.36, 0.2), vec3(1.0, 0.6, 0.22), smoothstep(-1.2, 0.8, wave));
  color = mix(color, vec3(1.0, 0.88, 0.45), 1.0 - smoothstep(0.0, 0.3, abs(wave - 0.5)));
  return mix(color, vec3(0.72, 0.25, 0.25), smoothstep(1.45, 1.6, -wave));
}

void main() {
  vec4 color = texture(_MainTex, v_uv);
  if (color.a < 0.6) discard;
  if (v_glow > 0.5) {
    vec2 place = v_world.xz + 0.8 * v_world.y;
    fragColor = vec4(fogged(magma(place * 1.6, 0.35 * fogRange.w), v_world), 1.0);
    return;
  }
  // Wide meadows are no carpet: sunny and cool places, and near ones block by block.
  vec2 place = v_world.xz * 0.09;
  float patches = sin(place.x + 1.7 * sin(place.y * 0.7)) + sin(place.y * 1.3 + 1.3 * sin(place.x * 0.9));
  vec3 block = floor(v_world - v_normal * 0.5 + 0.5);
  float luck = fract(sin(dot(block, vec3(12.9898, 78.233, 37.719))) * 43758.5453) - 0.5;
  float near = 1.0 - smoothstep(12.0, 40.0, length(v_world - cameraPosition.xyz));
  vec3 tint = 1.0 + vec3(0.045, 0.02, -0.03) * patches + 0.07 * near * luck;
  // Leaves let some light through.
  vec3 light = mix(sunlight(v_normal, v_world) * v_shade, vec3(1.0), 0.3 * v_leaf);
  fragColor = vec4(fogged(color.rgb * tint * light, v_world), 1.0);
}
