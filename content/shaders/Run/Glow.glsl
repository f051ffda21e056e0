@like Toon
@property _CoreColor color 1 1 1 1

@vertex
out vec3 v_world;
out vec3 v_normal;
void main() {
  v_world = worldPoint(a_position);
  v_normal = worldDirection(a_normal);
  gl_Position = clipPoint(v_world);
}

@fragment
in vec3 v_world;
in vec3 v_normal;
void main() {
  // Bright in the middle, coloured at the edge, whatever the light.
  float facing = max(dot(normalize(v_normal), normalize(cameraPosition.xyz - v_world)), 0.0);
  fragColor = vec4(mix(_Color.rgb, _CoreColor.rgb, smoothstep(0.45, 0.95, facing)), 1.0);
}
