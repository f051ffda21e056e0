R"glsl(
// Two painted tones that meet softly, in the light of the scene.
vec3 painted(vec3 base, vec3 dark, vec3 normal, vec3 world) {
  float lit = smoothstep(-0.25, 0.55, dot(normal, -sunDirection.xyz)) * sunShare(world, normal);
  vec3 light = ambientEquator.rgb + sunColor.rgb * 0.52;
  vec3 toCamera = normalize(cameraPosition.xyz - world);
  float rim = 1.0 - max(dot(normal, toCamera), 0.0);
  return mix(dark, base, lit) * light + ambientSky.rgb * base * (rim * rim * rim * 0.3);
}

// A baked texel keeps the light tone and how much darker the other one is. Its shade is always warmer
// than the light tone, so that one number is enough. Black means that nothing was drawn there.
vec4 baked(vec3 base, vec3 shade) {
  return vec4(max(base, vec3(0.008)), dot(clamp(shade, 0.0, 1.0), vec3(0.3333)));
}
vec3 unbakedShade(vec4 texel) { return clamp(texel.a + (1.0 - texel.a) * vec3(0.167, -0.167, 0.0), 0.0, 1.0); }
)glsl"
