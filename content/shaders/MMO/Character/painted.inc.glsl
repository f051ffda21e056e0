// Two painted tones that meet softly, in the light of the scene.
vec3 painted(vec3 base, vec3 dark, vec3 normal, vec3 world) {
  float lit = smoothstep(-0.25, 0.55, dot(normal, -sunDirection.xyz)) * sunShare(world, normal);
  vec3 light = ambientEquator.rgb + sunColor.rgb * 0.52 + lamplight(world);
  vec3 toCamera = normalize(cameraPosition.xyz - world);
  float rim = 1.0 - max(dot(normal, toCamera), 0.0);
  return mix(dark, base, lit) * light + ambientSky.rgb * base * (rim * rim * rim * 0.3);
}
