float darkness() { return 1.0 - smoothstep(0.42, 0.62, dot(ambientSky.rgb, vec3(1.0 / 3.0))); }

// What lamps give at a place once it is dark, as far as they reach up.
vec3 lamplight(vec3 world) {
  if (_LampArea.z <= 0.0) return vec3(0.0);
  vec2 lamps = texture(_LampLight, vec2(0.5) + (world.xz - _LampArea.xy) * (0.5 / _LampArea.z)).rg;
  float above = world.y - (lamps.g * 32.0 - 8.0);
  return vec3(0.62, 0.44, 0.2) * (darkness() * lamps.r * (1.0 - smoothstep(0.2, 2.2, above)));
}
