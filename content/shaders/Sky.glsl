@queue 2400
@depth-write off
@cull off
@property _Top color 0.36 0.66 0.95 1
@property _Horizon color 0.80 0.92 0.99 1
@property _Ground color 0.74 0.86 0.90 1
@property _SunSize float 0.02
@property _SunColor color 1 0.97 0.85 1
@property _Stars float 0
@property _Clouds float 0
@property _Weather vector 0 0 0 0

@vertex
out vec3 v_direction;
void main() {
  v_direction = a_position;
  // Behind everything, whatever the camera's far end is.
  gl_Position = (viewProjection * vec4(a_position + cameraPosition.xyz, 1.0)).xyww;
}

@fragment
in vec3 v_direction;
float starAt(vec3 direction) {
  vec3 cell = floor(direction * 90.0);
  float chance = fract(sin(dot(cell, vec3(12.9898, 78.233, 37.719))) * 43758.5453);
  float near = 1.0 - 2.0 * length(fract(direction * 90.0) - 0.5);
  return chance > 0.992 ? clamp(near, 0.0, 1.0) * (0.7 + 0.3 * sin(fogRange.w * 2.0 + chance * 9000.0)) : 0.0;
}

float luck(vec2 corner) { return fract(sin(dot(corner, vec2(12.9898, 78.233))) * 43758.5453); }

float noise(vec2 place) {
  vec2 corner = floor(place), share = fract(place);
  share = share * share * (3.0 - 2.0 * share);
  return mix(mix(luck(corner), luck(corner + vec2(1.0, 0.0)), share.x),
             mix(luck(corner + vec2(0.0, 1.0)), luck(corner + 1.0), share.x), share.y);
}

// Plump clouds that drift; x is how thick they are, y how bright from above.
vec2 cloudAt(vec3 direction) {
  vec2 place = direction.xz / (direction.y + 0.12) * 1.1 + vec2(fogRange.w * 0.006, 0.0);
  float thick = 0.62 * noise(place) + 0.28 * noise(place * 2.3 + 7.0) + 0.1 * noise(place * 5.1);
  float lower = 0.62 * noise(place - 0.16) + 0.38 * noise((place - 0.16) * 2.3 + 7.0);
  return vec2(smoothstep(0.53, 0.62, thick) * smoothstep(0.02, 0.16, direction.y), clamp(0.75 + 1.6 * (thick - lower), 0.0, 1.0));
}

void main() {
  vec3 direction = normalize(v_direction);
  float height = direction.y;
  // Where hardly any light comes from above it is night.
  float night = 1.0 - smoothstep(0.42, 0.62, dot(ambientSky.rgb, vec3(1.0 / 3.0)));
  float gray = max(_Weather.x, _Weather.y);
  vec3 dim = mix(_Horizon.rgb * vec3(0.2, 0.22, 0.42), fogColor.rgb, fogColor.a);
  vec3 horizon = mix(_Horizon.rgb, dim, max(night, gray));
  vec3 top = mix(_Top.rgb, horizon * 0.8, gray * 0.8);
  top = mix(top, mix(vec3(0.07, 0.08, 0.27), horizon * 0.6, gray), night);
  vec3 color = height > 0.0 ? mix(horizon, top, pow(min(height * 1.4, 1.0), 0.6))
                            : mix(horizon, mix(_Ground.rgb, horizon, night), min(-height * 6.0, 1.0));
  float toSun = 1.0 - dot(direction, -sunDirection.xyz);
  vec3 sun = mix(_SunColor.rgb, vec3(0.93, 0.95, 1.0), night);
  color += sun * (smoothstep(_SunSize, _SunSize * 0.8, toSun) + mix(0.18, 0.12, night) * exp(-toSun * 14.0)) *
           (_SunColor.a * (1.0 - gray));
  float stars = max(_Stars, night) * (1.0 - gray);
  if (stars > 0.0 && height > 0.0) color += vec3(starAt(direction) * stars * min(height * 4.0, 1.0));
  if (_Clouds > 0.0 && height > 0.0) {
    vec2 cloud = cloudAt(direction);
    vec3 white = mix(mix(vec3(0.86, 0.92, 0.99), vec3(1.0), cloud.y), horizon * mix(0.9, 1.15, cloud.y), max(night, gray));
    color = mix(color, white, cloud.x * _Clouds * mix(1.0, 0.55, night));
  }
  fragColor = vec4(color, 1.0);
}
