@queue 2999
@blend alpha
@property _WaterColor01 color 0.40 0.82 0.90 0.85
@property _WaterColor02 color 0.16 0.52 0.80 0.95
@property _Caustic_Str float 0.35
@property _FoamStr float 0.8
@property _Glossness float 0.6
@property _ReflectionTex texture black
@property _ReflectionShare float 0
@property _WaveHeight float 0.02
@property _Weather vector 0 0 0 0

@vertex
out vec3 v_world;
void main() {
  v_world = worldPoint(a_position);
  float time = fogRange.w;
  v_world.y += _WaveHeight * (sin(v_world.x * 2.1 + time * 1.3) + sin(v_world.z * 1.7 - time * 1.1));
  gl_Position = clipPoint(v_world);
}

@fragment
@include Place/weather
in vec3 v_world;
// Bright lines that cross each other and wander.
float net(vec2 place, float time) {
  place += 0.55 * sin(place.yx * 1.3 + vec2(time, -0.8 * time)) + 0.25 * sin(place.yx * 3.1 - time);
  return 1.0 - smoothstep(0.0, 0.28, abs(sin(place.x) + sin(place.y)));
}

void main() {
  float time = fogRange.w;
  vec3 toCamera = normalize(cameraPosition.xyz - v_world);
  vec3 normal = normalize(vec3(0.05 * sin(v_world.x * 3.0 + time * 1.4), 1.0, 0.05 * sin(v_world.z * 2.6 - time)));
  float steep = clamp(dot(normal, toCamera), 0.0, 1.0);
  vec4 water = mix(_WaterColor01, _WaterColor02, smoothstep(0.1, 0.9, steep));
  vec3 light = sunlight(normal, v_world);
  float near = exp(-0.07 * length(cameraPosition.xyz - v_world));
  vec2 seen = gl_FragCoord.xy * targetSize.zw + normal.xz * 0.25;
  vec3 mirrored = texture(_ReflectionTex, seen).rgb;
  float share = _ReflectionShare * (1.0 - 0.6 * steep);
  vec3 color = mix(water.rgb * light, mirrored, share);
  color += light * (_Caustic_Str * near * net(v_world.xz * 4.5, time));
  float shore = roomBehind(v_world) + 0.06 * sin(8.0 * (v_world.x + v_world.z) + 2.0 * time);
  // What lies before the water, and was drawn as a sieve, makes no foam.
  color = mix(color, light, _FoamStr * (1.0 - smoothstep(0.12, 0.2, shore)) * step(-0.1, shore));
  if (_Weather.x > 0.0) color += light * (0.45 * near * _Weather.x * rings(v_world.xz * 2.0, time));
  float glint = pow(max(dot(reflect(sunDirection.xyz, normal), toCamera), 0.0), 90.0);
  color += sunColor.rgb * (glint * _Glossness * (1.0 - max(_Weather.x, _Weather.y)));
  fragColor = vec4(fogged(color, v_world), water.a);
}
