@property _ColorTexture texture white
@property _ShadowTexture texture white
@property _Cull float 2
@property _LampLight texture black
@property _LampArea vector 0 0 0 0

@vertex
out vec2 v_uv;
out vec3 v_world;
out vec3 v_normal;
void main() {
  v_uv = a_uv0;
  v_world = worldPoint(a_position);
  v_normal = worldDirection(a_normal);
  gl_Position = clipPoint(v_world);
}

@fragment
@include Place/lamplight
@include MMO/Character/painted
in vec2 v_uv;
in vec3 v_world;
in vec3 v_normal;
void main() {
  vec3 base = texture(_ColorTexture, v_uv).rgb, dark = texture(_ShadowTexture, v_uv).rgb;
  fragColor = vec4(fogged(painted(base, dark, normalize(v_normal), v_world), v_world), 1.0);
}
