@like Toon
@cull front
@property _Outline float 0.013

@vertex
out vec2 v_uv;
out vec3 v_world;
void main() {
  v_uv = a_uv0;
  // Who is pale would show it through himself.
  v_world = worldPoint(a_position) + normalize(worldDirection(a_normal)) * (_Alpha < 0.95 ? 0.0 : _Outline);
  // A little behind him, or it would come through where his parts meet.
  v_world += normalize(v_world - cameraPosition.xyz) * 0.03;
  gl_Position = clipPoint(v_world);
}

@fragment
in vec2 v_uv;
in vec3 v_world;
void main() {
  if (_Alpha < 0.95) discard;
  fragColor = vec4(fogged(mix(texture(_MainTex, v_uv).rgb * 0.35, vec3(0.27, 0.14, 0.32), 0.5), v_world), 1.0);
}
