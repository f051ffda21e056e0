@like Water
@cull off
@property _Lower float 0.12

@vertex
out vec3 v_world;
void main() {
  v_world = worldPoint(a_position);
  float time = fogRange.w;
  v_world.y += _WaveHeight * (sin(v_world.x * 2.1 + time * 1.3) + sin(v_world.z * 1.7 - time * 1.1)) - _Lower;
  gl_Position = clipPoint(v_world);
}
