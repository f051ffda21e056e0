R"glsl(
@property _MainTex texture white
@property _Color color 1 1 1 1
@property _Alpha float 1

@vertex
out vec2 v_uv;
out vec4 v_color;
out vec3 v_world;
void main() {
  v_world = worldPoint(a_position);
  v_uv = placed(a_uv0, _MainTex_Placing);
  v_color = a_color * _Color * vec4(1.0, 1.0, 1.0, _Alpha);
  gl_Position = clipPoint(v_world);
}

@fragment
in vec2 v_uv;
in vec4 v_color;
in vec3 v_world;
void main() {
  vec4 color = texture(_MainTex, v_uv) * v_color;
  fragColor = vec4(fogged(color.rgb, v_world), color.a);
}
)glsl"
