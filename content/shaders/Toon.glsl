@property _MainTex texture white
@property _Color color 1 1 1 1
@property _AmbColor color 1 1 1 1
@property _Alpha float 1
@property _RimStrength float 0.25

@vertex
out vec2 v_uv;
out vec4 v_color;
out vec3 v_world;
out vec3 v_normal;
void main() {
  v_world = worldPoint(a_position);
  v_normal = worldDirection(a_normal);
  v_uv = placed(a_uv0, _MainTex_Placing);
  v_color = a_color * _Color * vec4(_AmbColor.rgb, _Alpha);
  gl_Position = clipPoint(v_world);
}

@fragment
in vec2 v_uv;
in vec4 v_color;
in vec3 v_world;
in vec3 v_normal;
void main() {
  vec4 color = texture(_MainTex, v_uv) * v_color;
  vec3 normal = normalize(v_normal);
  vec3 toCamera = normalize(cameraPosition.xyz - v_world);
  // A little skylight on the outline lifts figures off the ground.
  float rim = 1.0 - max(dot(normal, toCamera), 0.0);
  vec3 light = sunlight(normal, v_world) + ambientSky.rgb * (rim * rim * rim * _RimStrength);
  fragColor = vec4(fogged(color.rgb * light, v_world), color.a);
}
