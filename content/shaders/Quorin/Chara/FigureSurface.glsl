// The figure itself.
#pass Base

#vertex
uniform vec4 _MainTex_ST;
uniform float _EyebrowsZShiftRate;

void main() {
  const float throughHair = 0.06; // metres
  tint = color;
  uv = uv0.xy * _MainTex_ST.xy + _MainTex_ST.zw;
  shineUv = uv1.xy;
  worldNormal = WorldNormal();
  worldPlace = WorldPosition();
  gl_Position = ToClip(worldPlace);
#if Z_SHIFT
  float shift = throughHair * _EyebrowsZShiftRate * uv1.x;
  gl_Position = Nearer(gl_Position, ToClip(worldPlace + normalize(CameraPosition - worldPlace) * shift));
#endif
}

#fragment
uniform sampler2D _MainTex;
uniform sampler2D _Matcap1Tex;
uniform sampler2D _Matcap2Tex;
uniform float _MatcapHighlightOffsetU;
uniform vec4 _ShadeColor;
uniform float _ApplyVertexR;
uniform vec4 _RimColor;
uniform float _RimScale;
uniform float _RimOffset;
uniform vec4 _CharaLightDir;
uniform sampler2D _HairShadowMap; // distances from the camera
uniform float _HairShadowOffsetU;
uniform float _HairShadowOffsetV;

// Only hair right in front of the face counts, not that of somebody else.
bool IsBehindHair() {
  float own = (WorldToView * vec4(worldPlace, 1)).z;
  vec2 offset = vec2(_HairShadowOffsetU, _HairShadowOffsetV);
  vec2 onScreen = gl_FragCoord.xy * TargetSize.zw + offset * ScreenScale() * 0.5 / own;
  float hair = textureLod(_HairShadowMap, onScreen, 0.0).r;
  return offset != vec2(0) && hair > own - 0.3 && hair < own - 0.004;
}

void main() {
  if (IsFaded(gl_FragCoord.xy)) discard;
  vec4 painted = texture(_MainTex, uv);
  if (painted.a < 0.5) discard;
  vec3 base = tint.rgb * painted.rgb;
  vec3 surface = normalize(worldNormal), toCamera = normalize(CameraPosition - worldPlace);
  vec3 toLight = dot(_CharaLightDir.xyz, _CharaLightDir.xyz) > 0.0 ? normalize(_CharaLightDir.xyz) : LightDirection;
  float lit = smoothstep(0.02, 0.10, dot(surface, toLight) + 0.12);
#if !QUALITY_LOW
  if (IsBehindHair()) lit = 0.0;
#endif
  // Shades keep their colour: those of skin are warm, those of white things as the material says.
  vec3 pure = base / max(max(base.r, base.g), max(base.b, 0.01));
  vec3 shade = _ShadeColor.rgb * mix(vec3(1), pure, 0.5);
  vec3 seen = base * mix(vec3(1), mix(shade, vec3(1), lit), _ApplyVertexR);

#if !QUALITY_LOW
  vec2 onBall = (mat3(WorldToView) * surface).xy * 0.49 + 0.5;
  seen *= texture(_Matcap1Tex, onBall).rgb;
#if _MATCAP_HIGHLIGHT_UV2
  seen += texture(_Matcap2Tex, shineUv + vec2(_MatcapHighlightOffsetU, 0)).rgb * base;
#elif _MATCAP_HIGHLIGHT
  seen += texture(_Matcap2Tex, onBall + vec2(_MatcapHighlightOffsetU, 0)).rgb * base;
#else
  seen += texture(_Matcap2Tex, onBall).rgb * base;
#endif
#endif

  float edge = smoothstep(0.62, 0.74, 1.0 - abs(dot(surface, toCamera)) + _RimOffset) * tint.a;
  vec3 rim = _RimColor.rgb * mix(base, vec3(1), _RimColor.a); // a coloured one hides what it lies on
  seen += rim * edge * _RimScale * max(lit, _RimColor.a);
  result = InTheScene(seen);
}
