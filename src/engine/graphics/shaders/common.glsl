R"glsl(
#define PI 3.14159265

layout(std140) uniform Frame {
  mat4 viewProjection;
  mat4 view;
  vec4 cameraPosition;
  vec4 sunDirection;   // the way the light travels
  vec4 sunColor;
  vec4 ambientSky;
  vec4 ambientEquator;
  vec4 ambientGround;
  vec4 fogColor;       // a: 1 where there is fog
  vec4 fogRange;       // start, end, -, time in seconds
  vec4 bend;           // size and start, upwards and to the right
  vec4 targetSize;     // width, height, 1 / width, 1 / height
  mat4 toShadow;       // from the world into the shadow map, 0..1
  vec4 shadow;         // 1 where there are shadows, 1 where distances are known, and how to read those
};

#ifdef VERTEX
layout(location = 0) in vec3 a_position;
layout(location = 1) in vec3 a_normal;
layout(location = 2) in vec2 a_uv0;
layout(location = 3) in vec2 a_uv1;
layout(location = 4) in vec2 a_uv2;
layout(location = 5) in vec4 a_color;

#ifdef SKINNED
layout(location = 6) in uvec4 a_bones;
layout(location = 7) in vec4 a_weights;
layout(std140) uniform Bones { vec4 u_bones[768]; };

mat3x4 bone(uint index) {
  uint first = index * 3u;
  return mat3x4(u_bones[first], u_bones[first + 1u], u_bones[first + 2u]);
}

mat3x4 toWorldMatrix() {
  return bone(a_bones.x) * a_weights.x + bone(a_bones.y) * a_weights.y +
         bone(a_bones.z) * a_weights.z + bone(a_bones.w) * a_weights.w;
}
#else
layout(std140) uniform Objects { vec4 u_objects[192]; };

mat3x4 toWorldMatrix() {
  int first = gl_InstanceID * 3;
  return mat3x4(u_objects[first], u_objects[first + 1], u_objects[first + 2]);
}
#endif

vec3 worldPoint(vec3 point) { return vec4(point, 1.0) * toWorldMatrix(); }
vec3 worldDirection(vec3 direction) { return vec4(direction, 0.0) * toWorldMatrix(); }

vec4 clipPoint(vec3 world) {
  vec2 ahead = max(vec2(world.z - cameraPosition.z) - bend.wy, 0.0);
  world.xy += bend.zx * ahead * ahead * 0.001;
  return viewProjection * vec4(world, 1.0);
}

vec2 placed(vec2 uv, vec4 placing) { return uv * placing.xy + placing.zw; }
#endif

#ifdef FRAGMENT
out vec4 fragColor;

uniform highp sampler2DShadow u_shadow;
uniform highp sampler2D u_depth;

// How far behind a see-through place the next solid thing is; far away where the camera keeps no distances.
float roomBehind(vec3 world) {
  if (shadow.y == 0.0) return 1000.0;
  float depth = texture(u_depth, gl_FragCoord.xy * targetSize.zw).r * 2.0 - 1.0;
  return shadow.w / (depth - shadow.z) - (view * vec4(world, 1.0)).z;
}

// How much of the sun reaches a place; shadows thin out towards the end of their map.
float sunShare(vec3 world, vec3 normal) {
  if (shadow.x == 0.0) return 1.0;
  vec3 place = (toShadow * vec4(world + normal * 0.05, 1.0)).xyz;
  vec2 fromMiddle = abs(place.xy * 2.0 - 1.0);
  float fade = smoothstep(0.8, 1.0, max(fromMiddle.x, fromMiddle.y));
  if (fade >= 1.0) return 1.0;
  vec2 soft = 0.9 / vec2(textureSize(u_shadow, 0));
  float lit = texture(u_shadow, place + vec3(soft.x, soft.y * 0.4, 0.0)) +
              texture(u_shadow, place + vec3(-soft.x * 0.4, soft.y, 0.0)) +
              texture(u_shadow, place + vec3(-soft.x, -soft.y * 0.4, 0.0)) +
              texture(u_shadow, place + vec3(soft.x * 0.4, -soft.y, 0.0));
  return mix(0.25 + 0.1875 * lit, 1.0, fade);
}

// Soft two-tone sunlight over light from above, around and below.
vec3 sunlight(vec3 normal, vec3 world) {
  vec3 ambient = normal.y > 0.0 ? mix(ambientEquator.rgb, ambientSky.rgb, normal.y)
                                : mix(ambientEquator.rgb, ambientGround.rgb, -normal.y);
  float facing = dot(normal, -sunDirection.xyz);
  return ambient + sunColor.rgb * (0.5 * smoothstep(-0.1, 0.5, facing) * sunShare(world, normal));
}

vec3 fogged(vec3 color, vec3 world) {
  float distance = length(world - cameraPosition.xyz);
  float share = clamp((distance - fogRange.x) / max(fogRange.y - fogRange.x, 0.001), 0.0, 1.0);
  return mix(color, fogColor.rgb, share * fogColor.a);
}
#endif
)glsl"
