@like Copy
@property _CutOff float 0.5

@fragment
in vec2 v_uv;
// Nearer to 1 in the middle of each bubble.
float bubbles(vec2 place) {
  vec2 cell = floor(place);
  float nearest = 1.0;
  for (int i = 0; i < 9; ++i) {
    vec2 other = cell + vec2(i % 3 - 1, i / 3 - 1);
    vec2 chance = fract(sin(vec2(dot(other, vec2(12.9, 78.2)), dot(other, vec2(39.3, 11.1)))) * 437.5);
    nearest = min(nearest, length(other + chance - place));
  }
  return 1.0 - nearest;
}
// The picture grows out of its middle, through bubbles. Where it doesn't stand yet, one sees what lies behind it.
void main() {
  vec2 size = vec2(textureSize(_MainTex, 0));
  vec2 place = (v_uv - 0.5) * vec2(size.x / size.y, 1.0);
  float height = 0.33 + 0.34 * (0.6 * (1.0 - min(length(place), 1.0)) + 0.4 * bubbles(place * 7.0));
  float above = height - _CutOff;
  fragColor = above < 0.0 ? vec4(0.0) : mix(vec4(1.0), texture(_MainTex, v_uv), step(0.012, above));
}
