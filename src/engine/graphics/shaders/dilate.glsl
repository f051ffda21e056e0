R"glsl(
@shader MMO/Dilate
@like Copy
@property _BackgroundColor color 0 0 0 1
@fragment
in vec2 v_uv;
// Lets drawn pixels grow into the background around them, so that seams don't show.
void main() {
  vec2 pixel = 1.0 / vec2(textureSize(_MainTex, 0));
  vec4 own = texture(_MainTex, v_uv);
  vec4 sum = vec4(0.0);
  float count = 0.0;
  for (int ring = 1; ring <= 2 && count == 0.0; ++ring) {
    for (int y = -1; y <= 1; ++y) {
      for (int x = -1; x <= 1; ++x) {
        vec4 other = texture(_MainTex, v_uv + vec2(float(x), float(y)) * float(ring) * pixel);
        float drawn = distance(other.rgb, _BackgroundColor.rgb) > 0.004 ? 1.0 : 0.0;
        sum += other * drawn;
        count += drawn;
      }
    }
  }
  bool background = distance(own.rgb, _BackgroundColor.rgb) <= 0.004;
  fragColor = background && count > 0.0 ? sum / count : own;
}
)glsl"
