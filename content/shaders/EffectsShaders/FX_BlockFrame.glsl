@queue 2999
@blend alpha
@depth-write off
@property _Color color 1 1 1 0.95
@property _FillColor color 1 0.95 0.75 0.16

@vertex
out vec3 v_place;
void main() {
  v_place = a_position * 2.0;
  gl_Position = clipPoint(worldPoint(a_position));
}

@fragment
in vec3 v_place;
void main() {
  // On a face one coordinate is at its end; an edge is where the next one comes near to it, a corner both.
  vec3 place = abs(v_place);
  float near = min(min(place.x, place.y), place.z), middle = place.x + place.y + place.z - near - 1.0;
  float line = smoothstep(0.9, 0.92, middle), strength = 0.5 + 0.5 * smoothstep(0.5, 0.6, near);
  fragColor = mix(_FillColor * vec4(1.0, 1.0, 1.0, 0.85 + 0.15 * sin(fogRange.w * 3.0)), _Color * vec4(1.0, 1.0, 1.0, strength), line);
}
