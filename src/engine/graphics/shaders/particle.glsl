R"glsl(
@queue 3000
@blend alpha
@depth-write off
@cull off
@property _MainTex texture white
@property _TintColor color 1 1 1 1
@property _ColorStrength float 1

@vertex
out vec2 v_uv;
out vec4 v_color;
out vec3 v_world;
void main() {
  v_world = worldPoint(a_position);
  v_uv = placed(a_uv0, _MainTex_Placing);
  v_color = a_color * _TintColor * vec4(vec3(_ColorStrength), 1.0);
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
