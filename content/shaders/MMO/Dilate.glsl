@like Copy
@property _BackgroundColor color 0 0 0 1
@fragment
bool isDrawn(vec4 color) { return distance(color.rgb, _BackgroundColor.rgb) > 0.004; }
// Lets drawn pixels grow into the background around them, so that seams don't show. Further off, the target stays as it
// is. It is as large as the source.
void main() {
  ivec2 place = ivec2(gl_FragCoord.xy), last = textureSize(_MainTex, 0) - 1;
  vec4 own = texelFetch(_MainTex, place, 0);
  vec4 sum = own;
  float count = isDrawn(own) ? 1.0 : 0.0;
  for (int ring = 1; ring <= 2 && count == 0.0; ++ring) {
    sum = vec4(0.0);
    for (int i = 0; i < 9; ++i) {
      vec4 other = texelFetch(_MainTex, clamp(place + ring * ivec2(i % 3 - 1, i / 3 - 1), ivec2(0), last), 0);
      if (!isDrawn(other)) continue;
      sum += other;
      ++count;
    }
  }
  if (count == 0.0) discard;
  fragColor = sum / count;
}
