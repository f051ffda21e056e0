@cull front
@property _OutlineColor color 1 0.5 0 1
@property _LineWidth float 0

@vertex
out vec3 v_world;
void main() {
  v_world = worldPoint(a_position) + normalize(worldDirection(a_normal)) * _LineWidth;
  // Without a width nothing is drawn: all corners fall together.
  gl_Position = _LineWidth > 0.0 ? clipPoint(v_world) : vec4(0.0, 0.0, 2.0, 1.0);
}

@fragment
in vec3 v_world;
void main() { fragColor = vec4(fogged(_OutlineColor.rgb, v_world), 1.0); }
