@like Toon
@property _AmbientColor color 0.12 0.12 0.12 1
@property _OutlineColor color 0.12 0.12 0.12 1
@property _ZTest float 4

@fragment
in vec2 v_uv;
in vec3 v_world;
in vec3 v_normal;
void main() {
  vec3 base = texture(_MainTex, v_uv).rgb * _Color.rgb;
  vec3 normal = normalize(v_normal), toCamera = normalize(cameraPosition.xyz - v_world);
  float lit = smoothstep(-0.25, 0.55, dot(normal, -sunDirection.xyz)) * sunShare(v_world, normal);
  float rim = 1.0 - max(dot(normal, toCamera), 0.0);
  // The tint shines through all of the figure, the outline's colour where it turns away.
  vec3 glow = mix(_AmbientColor.rgb, _OutlineColor.rgb, rim * rim);
  vec3 light = mix(vec3(0.5, 0.41, 0.52), vec3(0.8), lit) * (ambientEquator.rgb + sunColor.rgb * 0.52) + glow;
  fragColor = vec4(fogged(base * light, v_world), _Alpha);
}
