@like Copy
@property _Amount float 0

@fragment
in vec2 v_uv;
// A star closes over the picture; behind it lies the evening's sky.
void main() {
  vec2 size = vec2(textureSize(_MainTex, 0));
  vec2 place = (v_uv - 0.5) * vec2(size.x / size.y, 1.0);
  float angle = atan(place.x, place.y) + 1.6 * _Amount;
  float reach = 1.0 + 0.28 * cos(angle * 5.0);
  float inside = 1.75 * (1.0 - _Amount) * reach - length(place);
  vec3 cover = mix(vec3(0.43, 0.36, 0.83), vec3(0.62, 0.50, 0.93), v_uv.y);
  vec3 rim = mix(vec3(1.0, 0.85, 0.4), cover, step(inside, -0.03));
  fragColor = _Amount >= 1.0 ? vec4(cover, 1.0) : mix(vec4(rim, 1.0), texture(_MainTex, v_uv), step(0.0, inside));
}
