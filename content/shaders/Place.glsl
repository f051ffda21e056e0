@like Toon
@property _Seen vector 0 0 0 0
@property _Room vector 0 0 0 0
@property _Weather vector 0 0 0 0
@property _LampLight texture black
@property _LampArea vector 0 0 0 0

@fragment
@include Place/lamplight
@include Place/weather
in vec4 v_color;
in vec3 v_world;
in vec3 v_normal;

// Alpha tells apart what shines by itself (0), the ground (0.5), and all else (1). Of rooms' walls, and what hangs on
// them, it is 0.05 and 0.8.
float kind() { return v_color.a / max(_Alpha, 0.01); }

bool isWall() { return (kind() > 0.03 && kind() < 0.1) || (kind() > 0.7 && kind() < 0.9); }

// Rooms have no wall at their front. Before a camera that looks in elsewhere, the one there isn't drawn.
bool isWallBefore() {
  vec2 here = v_world.xz - _Room.xy, eye = cameraPosition.xz - _Room.xy;
  vec2 side = vec2(sign(eye.x), 1.0);
  vec2 beyond = min(here * side, eye * side);  // of both
  return _Room.z > 0.0 && isWall() && v_world.y > 0.3 && any(greaterThan(beyond, _Room.zw));
}

// What stands between the camera and whom it follows is opened, and so is what is close to the camera.
void openView() {
  bool ground = kind() > 0.1 && kind() < 0.7;
  float low = _Alpha < 1.0 ? -0.42 : 0.1;  // benches and fences stay whole, the feet of walls that fade don't
  if (_Seen.w <= 0.0 || ground || v_world.y < _Seen.y + low) return;
  vec3 way = _Seen.xyz - cameraPosition.xyz;
  vec3 here = v_world - cameraPosition.xyz;
  float share = dot(here, way) / dot(way, way);
  if (dot(way.xz - here.xz, normalize(way.xz)) < 0.15) return;
  vec3 offset = here - way * share, right = normalize(cross(way, vec3(0.0, 1.0, 0.0)));
  offset += 0.5 * dot(offset, right) * right;  // avatars are slender
  float aside = length(offset) / (max(share, 0.0) * _Seen.w + 0.05);
  float near = length(here) / min(0.3 * length(way), 3.0);  // houses so close fade as a whole
  float open = max(1.0 - smoothstep(0.9, 1.1, aside), 1.0 - smoothstep(0.93, 1.0, near));
  // For a soft edge, each of four by four points goes at a share of its own.
  ivec2 point = ivec2(gl_FragCoord.xy) & 3;
  int order = ((point.x ^ point.y) & 1) * 8 + (point.y & 1) * 4 + (((point.x ^ point.y) >> 1) & 1) * 2 + (point.y >> 1);
  if (open > (float(order) + 0.5) / 16.0) discard;
}

void main() {
  if (isWallBefore()) discard;
  openView();
  if (kind() < 0.1) {
    // Windows and lamps shine by themselves, warmer when it is dark.
    vec3 warm = mix(v_color.rgb, vec3(1.0, 0.85, 0.5), 0.8 * darkness());
    fragColor = vec4(fogged(warm, v_world), _Alpha);
    return;
  }
  vec3 normal = normalize(v_normal);
  vec3 toCamera = normalize(cameraPosition.xyz - v_world);
  vec3 color = v_color.rgb;
  float shine = 0.0;
  if (_Weather.x > 0.0) {
    // Wet things are darker, and on flat ground stand puddles.
    float puddle = _Weather.x * smoothstep(0.97, 0.995, normal.y) * smoothstep(0.62, 0.7, patches(v_world.xz * 1.1));
    float slant = 1.0 - max(toCamera.y, 0.0);
    color *= 1.0 - 0.16 * _Weather.x - 0.12 * puddle;
    shine = puddle * (0.25 + 0.4 * slant * slant + 0.5 * rings(v_world.xz * 2.5, fogRange.w));
  }
  if (_Weather.y > 0.0) {
    float lying = smoothstep(0.3, 0.72, normal.y + 0.3 * (patches(v_world.xz * 1.7) - 0.5));
    // Ways, which are warmer than grass, are trodden.
    float trodden = smoothstep(0.03, 0.08, color.r - color.g) * smoothstep(0.9, 0.97, normal.y);
    color = mix(color, vec3(0.76, 0.82, 0.92), (0.92 - 0.4 * trodden) * lying * _Weather.y);
  }
  float rim = 1.0 - max(dot(normal, toCamera), 0.0);
  vec3 light = sunlight(normal, v_world) + ambientSky.rgb * (rim * rim * rim * _RimStrength) + lamplight(v_world);
  fragColor = vec4(fogged(mix(color * light, fogColor.rgb, shine), v_world), _Alpha);
}
