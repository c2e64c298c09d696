// The last pass over the picture of a 3D scene: camera_effect::FinalEffects tells what the values mean.

#keywords APPLY_FXAA APPLY_SHARP APPLY_DIFFUSION APPLY_VIGNETTE APPLY_SIDE_COLOR
#property _VignetteTex white
#include WholePicture
#include Fxaa

uniform float _SharpAlpha, _SharpOffset, _SharpStrength;
uniform vec4 _DiffusuionParams;  // the distances of three rings, in pixels
uniform vec4 _DiffusuionParams2; // overlay, screen

uniform float _VertexColorFade;
uniform vec4 _VertexColor00, _VertexColor01, _VertexColor10, _VertexColor11;

uniform sampler2D _VignetteTex;
uniform vec4 _VignetteColor;
uniform vec4 _VignetteParam; // centre, strength

uniform float _SideColorFade;
uniform vec4 _SideColorScale; // left, right, bottom, top: 1 / how far each reaches in
uniform vec4 _SideColorL, _SideColorR, _SideColorB, _SideColorU;

// The mean of four neighbours.
vec3 Around(float distance, float turn) {
  vec2 x = vec2(cos(turn), sin(turn)) * distance, y = vec2(-x.y, x.x);
  vec2 pixel = _MainTex_TexelSize.xy;
  return (texture(_MainTex, uv + x * pixel).rgb + texture(_MainTex, uv - x * pixel).rgb +
          texture(_MainTex, uv + y * pixel).rgb + texture(_MainTex, uv - y * pixel).rgb) * 0.25;
}

vec3 Overlay(vec3 below, vec3 above) {
  return mix(2.0 * below * above, 1.0 - 2.0 * (1.0 - below) * (1.0 - above), step(0.5, below));
}

vec3 Tinted(vec3 color, vec4 tint, float amount) { return mix(color, tint.rgb, tint.a * amount); }

void main() {
#if APPLY_FXAA
  vec3 color = Smoothed();
#else
  vec3 color = Pixel(ivec2(0));
#endif
#if APPLY_SHARP
  color += (color - Around(_SharpOffset, 0.785)) * _SharpStrength * _SharpAlpha;
#endif
#if APPLY_DIFFUSION
  vec3 soft = (Around(_DiffusuionParams.x, 0.0) + Around(_DiffusuionParams.y, 0.52) +
               Around(_DiffusuionParams.z, 1.05)) / 3.0;
  color = mix(color, Overlay(color, soft), _DiffusuionParams2.x);
  color = mix(color, 1.0 - (1.0 - color) * (1.0 - soft), _DiffusuionParams2.y);
#endif
  vec4 corners = mix(mix(_VertexColor00, _VertexColor10, uv.x), mix(_VertexColor01, _VertexColor11, uv.x), uv.y);
  color = Tinted(color, corners, _VertexColorFade);
#if APPLY_VIGNETTE
  float covered = texture(_VignetteTex, uv - _VignetteParam.xy).r * _VignetteParam.z;
  color = mix(color, _VignetteColor.rgb, clamp(covered, 0.0, 1.0));
#endif
#if APPLY_SIDE_COLOR
  vec4 near = clamp(1.0 - vec4(uv.x, 1.0 - uv.x, uv.y, 1.0 - uv.y) * _SideColorScale, 0.0, 1.0) * _SideColorFade;
  color = Tinted(color, _SideColorL, near.x);
  color = Tinted(color, _SideColorR, near.y);
  color = Tinted(color, _SideColorB, near.z);
  color = Tinted(color, _SideColorU, near.w);
#endif
  result = vec4(color, 1);
}
