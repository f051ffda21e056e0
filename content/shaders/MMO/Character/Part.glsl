@property _MainTex texture clear
@property _ChannelTex texture black
@property _MaskTexture0 texture clear
@property _MaskTexture1 texture clear
@property _MaskTexture2 texture clear
@property _Color0Base color 1 1 1 1
@property _Color0Shadow color 0.5 0.5 0.5 1
@property _Color1Base color 1 1 1 1
@property _Color1Shadow color 0.5 0.5 0.5 1
@property _Color2Base color 1 1 1 1
@property _Color2Shadow color 0.5 0.5 0.5 1
@property _Color3Base color 1 1 1 1
@property _Color3Shadow color 0.5 0.5 0.5 1
@property _Alpha float 1
@property _Cull float 2
@property _LampLight texture black
@property _LampArea vector 0 0 0 0
@property _BakesShadow float 0
@keywords _IS_TEXTURE_BAKING _TEXTURE_BAKING_UVSET_UV1 _TEXTURE_BAKING_UVSET_UV2 _MASK0_UVSET_UV0 _MASK0_UVSET_UV1

@vertex
out vec2 v_uv;
out vec2 v_maskUv;
out vec3 v_world;
out vec3 v_normal;
void main() {
#if defined(_TEXTURE_BAKING_UVSET_UV1)
  v_uv = a_uv1;
#elif defined(_TEXTURE_BAKING_UVSET_UV2)
  v_uv = a_uv2;
#else
  v_uv = a_uv0;
#endif
#ifdef _MASK0_UVSET_UV1
  v_maskUv = a_uv1;
#else
  v_maskUv = a_uv0;
#endif
#ifdef _IS_TEXTURE_BAKING
  // Spread out as the part's own picture, where the matrix puts it.
  gl_Position = clipPoint(worldPoint(vec3(clamp(v_uv, 0.0, 1.0), 0.0)));
#else
  v_world = worldPoint(a_position);
  v_normal = worldDirection(a_normal);
  gl_Position = clipPoint(v_world);
#endif
}

@fragment
@include Place/lamplight
@include MMO/Character/painted
in vec2 v_uv;
in vec2 v_maskUv;
in vec3 v_world;
in vec3 v_normal;

void cover(inout vec3 base, inout vec3 shadow, vec4 colorBase, vec4 colorShadow, float share) {
  base = mix(base, colorBase.rgb, share);
  shadow = mix(shadow, colorShadow.rgb, share);
}

void main() {
  vec3 base = _Color0Base.rgb, dark = _Color0Shadow.rgb;
  vec3 shares = texture(_ChannelTex, v_uv).rgb;
  cover(base, dark, _Color1Base, _Color1Shadow, max(shares.r, texture(_MaskTexture0, v_maskUv).a));
  cover(base, dark, _Color2Base, _Color2Shadow, max(shares.g, texture(_MaskTexture1, v_uv).a));
  cover(base, dark, _Color3Base, _Color3Shadow, max(shares.b, texture(_MaskTexture2, v_uv).a));
  vec4 detail = texture(_MainTex, v_uv);
  dark = mix(dark, detail.rgb * min(dark / max(base, vec3(0.01)), vec3(1.0)), detail.a);
  base = mix(base, detail.rgb, detail.a);
#ifdef _IS_TEXTURE_BAKING
  // Black means that nothing was drawn there.
  fragColor = vec4(max(_BakesShadow > 0.5 ? dark : base, vec3(0.008)), 1.0);
#else
  fragColor = vec4(fogged(painted(base, dark, normalize(v_normal), v_world), v_world), _Alpha);
#endif
}
