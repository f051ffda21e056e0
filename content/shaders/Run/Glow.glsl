@like Toon
@property _CoreColor color 1 1 1 1

@fragment
in vec3 v_world;
in vec3 v_normal;
void main() {
  // Bright in the middle, coloured at the edge, whatever the light.
  float facing = max(dot(normalize(v_normal), normalize(cameraPosition.xyz - v_world)), 0.0);
  fragColor = vec4(mix(_Color.rgb, _CoreColor.rgb, smoothstep(0.45, 0.95, facing)), 1.0);
}
