@like Toon
@queue 3110
@blend add
@depth-write off
@property _HitPositions vectors 1
@property _HitSizes floats 1

@fragment
in vec3 v_world;
void main() {
  // A wave that runs from the place of the last hit over the bubble.
  float from = distance(v_world, _HitPositions.xyz), size = _HitSizes;
  float wave = smoothstep(0.5, 0.0, abs(from - size)) * smoothstep(3.5, 0.5, size);
  fragColor = vec4(mix(_Color.rgb, vec3(1.0), 0.5) * wave, wave);
}
