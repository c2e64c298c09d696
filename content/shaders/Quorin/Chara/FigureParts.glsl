// What the shaders of characters have in common. A corner has the colour of the figure there; its alpha is the width of
// the outline. What else it knows depends on the part:
//   plain   uv0 is its place on _MainTex, uv1.x is 1 where the figure shows through its hair: the brows
//   CLOTHES uv0.x counts the folds around the body, uv0.y is how wide they are there; uv1.y is above 0 for what shines
//           like metal, below 0 for what glows by itself
//   HAIR    uv1.x counts the strands, uv1.y is the height above the band of light, in halves of its width

// Painted faces; for all else white.
#property _MainTex white
#property _MainTex_ST 1 1 0 0
// How much of the figure is there, 0 to 1.
#property _Alpha 1
// Light in two steps that go over into each other. _ApplyVertexR: whether it counts beside the matcaps.
#property _ShadeColor 0.84 0.75 0.86 1
#property _ApplyVertexR 1
// The rim has the colour of the sky: how bright it is, and how much wider than usual. With its alpha it hides what it lies on.
#property _RimColor 1 1 1 0
#property _RimScale 0.5
#property _RimOffset 0
// Light by the direction in which the surface looks, as the camera sees it: the first is multiplied, the second added.
// NO_MATCAP spares those that have neither.
#property _Matcap1Tex white
#property _Matcap2Tex black
#property _MatcapHighlightOffsetU 0
#property _EyebrowsZShiftRate 0
// Where the hair is that casts its shadow on this: so many metres to the right and upwards, as the camera sees it. 0: it
// casts none.
#property _HairShadowOffsetU 0
#property _HairShadowOffsetV 0
// The outline's width, and how far it lies behind the figure, in metres. Battles have values of their own.
#property _OutlineScale 1
#property _OutlineScaleZun 1
#property _OutlineOffset 0
#property _OutlineOffsetZun 0
#keywords _MATCAP_HIGHLIGHT _MATCAP_HIGHLIGHT_UV2 QUALITY_LOW NO_MATCAP CLOTHES HAIR

passed vec4 tint;
passed vec2 uv;
passed vec2 shineUv;
passed vec3 worldNormal;
passed vec3 worldPlace;

uniform float _Alpha;
uniform vec4 _AmbientLightColor;
uniform vec4 _Chr_AmbientColor;
uniform vec4 kavik_FogParams;
uniform vec4 kavik_FogColor;
#include DynamicRange

// How many halves of the screen a metre takes up, across and upwards, one metre away.
vec2 ScreenScale() {
  return vec2(length(vec3(WorldToClip[0].x, WorldToClip[1].x, WorldToClip[2].x)),
              length(vec3(WorldToClip[0].y, WorldToClip[1].y, WorldToClip[2].y)));
}

// The same place on the screen, but so many metres nearer to the camera.
vec4 Nearer(vec4 clip, vec4 nearerClip) { return vec4(clip.xy, nearerClip.z / nearerClip.w * clip.w, clip.w); }

// A figure that fades leaves out pixels, more and more of them: so nothing of its inside shows.
bool IsFaded(vec2 pixel) {
  int x = int(pixel.x), y = int(pixel.y), across = x ^ y;
  int order = (across & 1) * 8 + (y & 1) * 4 + (across & 2) + (y >> 1 & 1); // of the 16 pixels of a square
  return _Alpha < (float(order) + 0.5) / 16.0;
}

// White where nobody has set the colour.
vec3 OrWhite(vec4 colour) { return colour == vec4(0) ? vec3(1) : colour.rgb; }

// As the place lets it look.
vec4 InTheScene(vec3 lit) {
  float near = clamp(length(worldPlace - CameraPosition) * kavik_FogParams.z + kavik_FogParams.w, 0.0, 1.0) *
               clamp(worldPlace.y * kavik_FogParams.x + kavik_FogParams.y, 0.0, 1.0);
  if (kavik_FogParams == vec4(0)) near = 1.0;
  vec3 seen = mix(kavik_FogColor.rgb, lit * OrWhite(_AmbientLightColor) * OrWhite(_Chr_AmbientColor), near);
  return vec4(seen * CharaScale(), 1);
}
