R"glsl(
@queue 3000
@depth off
@depth-write off
@cull off
@property _MainTex texture clear

@vertex
out vec2 v_uv;
void main() {
  v_uv = a_uv0;
  gl_Position = vec4(a_position.xy * 2.0, 0.0, 1.0);
}

@fragment
in vec2 v_uv;
void main() { fragColor = texture(_MainTex, v_uv); }
)glsl"
