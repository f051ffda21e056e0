@like Toon
@property _Bright float 0
@property _Swing float 0
@property _Breath float 0

@vertex
@include Run/block_moves
out vec4 v_color;
out vec3 v_world;
out vec3 v_normal;
void main() {
  v_world = placeOfBlock();
  v_normal = worldDirection(swung(a_normal));
  v_color = a_color * _Color;
  gl_Position = clipPoint(v_world);
}

@fragment
in vec4 v_color;
in vec3 v_world;
in vec3 v_normal;
void main() {
  // What shines by itself has no alpha. Items stay bright wherever the track leads.
  vec3 normal = normalize(v_normal);
  float rim = 1.0 - max(dot(normal, normalize(cameraPosition.xyz - v_world)), 0.0);
  vec3 light = sunlight(normal, v_world) + ambientSky.rgb * (rim * rim * rim * _RimStrength);
  vec3 own = mix(vec3(0.82, 0.74, 0.88), vec3(1.12), 0.5 + 0.5 * normal.y);
  light = v_color.a < 0.1 ? vec3(1.0) : mix(light, own, _Bright);
  fragColor = vec4(fogged(v_color.rgb * light, v_world), _Alpha);
}
