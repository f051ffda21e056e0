@like Run/Block
@cull front
@property _Outline float 0.022

@vertex
@include Run/block_moves
out vec4 v_color;
out vec3 v_world;
void main() {
  // What shines by itself, as eyes do, has none.
  v_world = placeOfBlock() + worldDirection(swung(a_normal)) * (a_color.a < 0.1 ? 0.0 : _Outline);
  v_color = a_color;
  gl_Position = clipPoint(v_world);
}

@fragment
in vec4 v_color;
in vec3 v_world;
void main() { fragColor = vec4(fogged(mix(v_color.rgb * 0.35, vec3(0.27, 0.14, 0.32), 0.5), v_world), _Alpha); }
