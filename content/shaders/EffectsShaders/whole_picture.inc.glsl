out vec2 v_uv;
void main() {
  v_uv = a_uv0;
  gl_Position = vec4(a_position.xy * 2.0, 0.0, 1.0);
}
