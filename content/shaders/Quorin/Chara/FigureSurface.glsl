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
#if Z_SHIFT && !CLOTHES && !HAIR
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
  vec3 base = tint.rgb;
#if !CLOTHES && !HAIR
  vec4 painted = texture(_MainTex, uv);
  if (painted.a < 0.5) discard;
  base *= painted.rgb;
#endif
  vec3 surface = normalize(worldNormal), toCamera = normalize(CameraPosition - worldPlace);
  vec3 toLight = dot(_CharaLightDir.xyz, _CharaLightDir.xyz) > 0.0 ? normalize(_CharaLightDir.xyz) : LightDirection;
  float facing = dot(surface, toLight), ahead = dot(surface, toCamera);
#if CLOTHES || HAIR
  const float edge = 0.05;
#else
  const float edge = 0.12; // skin is softer
#endif
  float lit = 0.72 * smoothstep(-0.08 - edge, -0.08 + edge, facing) + 0.28 * smoothstep(-0.1, 0.55, facing);
#if CLOTHES // a fold is a wedge of shade
  lit *= 0.25 + 0.75 * smoothstep(uv.y - 0.16, uv.y, abs(fract(uv.x) - 0.5) * 2.0);
#elif HAIR
  float strand = abs(fract(shineUv.x) - 0.5) * 2.0;
  lit *= 0.6 + 0.4 * smoothstep(0.0, 0.22, strand);
#elif !QUALITY_LOW
  if (IsBehindHair()) lit = 0.0;
#endif
  // Shades keep their colour: those of skin are warm, those of white things as the material says. Where light goes over
  // into shade it is warmest.
  vec3 pure = base / max(max(base.r, base.g), max(base.b, 0.01));
  vec3 shade = _ShadeColor.rgb * mix(vec3(1), pure, 0.6);
  vec3 light = mix(shade, vec3(1), lit) + vec3(0.2, 0.02, -0.06) * (lit * (1.0 - lit));
  vec3 seen = base * mix(vec3(1), light, _ApplyVertexR);

#if !QUALITY_LOW && !NO_MATCAP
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
#if CLOTHES
  float metal = max(shineUv.y, 0.0), glint = dot(surface, normalize(toLight + toCamera));
  seen *= 1.0 + metal * (0.35 * smoothstep(0.1, 0.8, surface.y) - 0.22);
  seen += (base * 0.3 + 0.16) * (metal * smoothstep(0.90, 0.95, glint));
#elif HAIR // the band ends in the tips of its strands
  float band = 1.0 - smoothstep(0.1, 0.35, abs(shineUv.y) - strand * 0.5);
  seen += (base * 0.4 + 0.1) * (band * smoothstep(0.2, 0.8, ahead) * (0.35 + 0.65 * lit));
#endif

  float rimmed = smoothstep(0.58, 0.76, 1.0 - abs(ahead) + _RimOffset) * tint.a * (0.6 + 0.4 * surface.y);
  vec3 sky = mix(base, OrWhite(kavik_FogColor), 0.45);
  vec3 rim = _RimColor.rgb * mix(sky, vec3(1), _RimColor.a);
  seen += rim * (rimmed * _RimScale * max(0.35 + 0.65 * lit, _RimColor.a));
#if CLOTHES
  seen = mix(seen, base * (0.85 + 0.55 * ahead * ahead), max(-shineUv.y, 0.0)); // brightest in its middle
#endif
  result = InTheScene(seen);
}
