@queue 2400
@depth-write off
@cull off
@property _Top color 0.36 0.66 0.95 1
@property _Horizon color 0.80 0.92 0.99 1
@property _Ground color 0.74 0.86 0.90 1
@property _SunSize float 0.02
@property _SunColor color 1 0.97 0.85 1
@property _Stars float 0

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
  return chance > 0.992 ? clamp(near, 0.0, 1.0) : 0.0;
}

void main() {
  vec3 direction = normalize(v_direction);
  float height = direction.y;
  vec3 color = height > 0.0 ? mix(_Horizon.rgb, _Top.rgb, pow(min(height * 1.4, 1.0), 0.6))
                            : mix(_Horizon.rgb, _Ground.rgb, min(-height * 6.0, 1.0));
  float toSun = 1.0 - dot(direction, -sunDirection.xyz);
  color += _SunColor.rgb * (smoothstep(_SunSize, _SunSize * 0.8, toSun) + 0.18 * exp(-toSun * 14.0)) * _SunColor.a;
  // Where hardly any light comes from above it is night.
  float night = 1.0 - smoothstep(0.2, 0.5, dot(ambientSky.rgb, vec3(1.0 / 3.0)));
  color = mix(color, mix(fogColor.rgb, vec3(0.05, 0.07, 0.22), clamp(height * 2.0, 0.0, 1.0)), night);
  float stars = max(_Stars, night);
  if (stars > 0.0 && height > 0.0) color += vec3(starAt(direction) * stars * min(height * 4.0, 1.0));
  fragColor = vec4(color, 1.0);
}
