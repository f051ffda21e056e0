@like Copy
@property _Ripple1 vector 0.5 0.5 1 0
@property _Ripple2 vector 0.5 0.5 1 0

@fragment
in vec2 v_uv;
// How far a ring moves the picture, and how much it shines.
vec3 ring(vec4 ripple, vec2 toSquare) {
  float left = 1.0 - ripple.z;
  if (left <= 0.0) return vec3(0.0);
  vec2 way = (v_uv - ripple.xy) * toSquare;
  float away = length(way), inRing = (away - ripple.z * 0.45) / (0.02 + ripple.z * 0.05);
  float wave = sin(inRing * 4.0) * exp(-inRing * inRing) * left;
  return vec3(way / max(away, 0.001) / toSquare * wave * 0.02, max(wave, 0.0) * 0.35);
}
void main() {
  vec2 size = vec2(textureSize(_MainTex, 0)), toSquare = vec2(size.x / size.y, 1.0);
  vec3 rings = ring(_Ripple1, toSquare) + ring(_Ripple2, toSquare);
  fragColor = texture(_MainTex, v_uv + rings.xy) + vec4(vec3(rings.z), 0.0);
}
