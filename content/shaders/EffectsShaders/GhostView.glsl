@property _MainTex texture black
@property _BlurTex texture black
@property _MaskTex texture white
@property _BlurAmount float 1
@property _Offset float 0
@keywords BLUR CHROMA
@depth off
@depth-write off
@cull off
@vertex
@include EffectsShaders/whole_picture
@fragment
in vec2 v_uv;
void main() {
  vec2 step = _BlurAmount * 2.0 / vec2(textureSize(_MainTex, 0));
  vec4 sum = texture(_MainTex, v_uv) * 2.0;
  for (int i = 0; i < 8; ++i) {
    float angle = float(i) * PI / 4.0;
    sum += texture(_MainTex, v_uv + step * vec2(cos(angle), sin(angle)) * (i % 2 == 0 ? 1.0 : 2.0));
  }
  fragColor = sum / 10.0;
}
@pass
@depth off
@depth-write off
@cull off
@vertex
@include EffectsShaders/whole_picture
@fragment
in vec2 v_uv;
vec4 seen(vec2 place) {
  vec4 color = texture(_MainTex, place);
#ifdef BLUR
  color = mix(color, texture(_BlurTex, place), texture(_MaskTex, place).r);
#endif
  return color;
}
void main() {
  fragColor = seen(v_uv);
#ifdef CHROMA
  vec2 apart = vec2(_Offset, 0.0) / vec2(textureSize(_MainTex, 0));
  fragColor.r = seen(v_uv + apart).r;
  fragColor.b = seen(v_uv - apart).b;
#endif
}
