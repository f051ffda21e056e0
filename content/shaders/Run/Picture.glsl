@like Particle
@property _Spin float 0
@property _Alpha float 1

@vertex
out vec2 v_uv;
out vec4 v_color;
out vec3 v_world;
void main() {
  // Always turned to the eye; its top points where the object goes, or it spins so many times a second.
  vec3 middle = worldPoint(vec3(0.0));
  vec3 right = vec3(view[0][0], view[1][0], view[2][0]), up = vec3(view[0][1], view[1][1], view[2][1]);
  vec3 along = worldDirection(vec3(0.0, 0.0, 1.0));
  vec2 top = vec2(dot(along, right), dot(along, up));
  top = dot(top, top) > 0.0001 ? normalize(top) : vec2(0.0, 1.0);
  float turn = _Spin * fogRange.w * 6.2832;
  top = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * top;
  vec2 corner = vec2(dot(a_position.xy, vec2(top.y, top.x)), dot(a_position.xy, vec2(-top.x, top.y)));
  v_world = middle + (right * corner.x + up * corner.y) * length(worldDirection(vec3(1.0, 0.0, 0.0)));
  v_uv = placed(a_uv0, _MainTex_Placing);
  v_color = a_color * _TintColor * vec4(vec3(_ColorStrength), _Alpha);
  gl_Position = clipPoint(v_world);
}

@fragment
in vec2 v_uv;
in vec4 v_color;
in vec3 v_world;
void main() { fragColor = texture(_MainTex, v_uv) * v_color; }
