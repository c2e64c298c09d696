// What every shader for widgets has in common. A shader that includes this goes on in its fragment stage, with
// WidgetColor().

#property _MainTex white
#property _AlphaTex white
#property _ClipRect -1e9 -1e9 1e9 1e9
#property _ClipRectSoft -1000 -1000 1000 1000
#keywords CLIPPING SOFT_CLIPPING SPLIT_ALPHA
#queue 3000
#blend Alpha
#depth LessEqual ReadOnly
#cull Off

passed vec4 uv; // z is 1 where it names a place in the glyph atlas
passed vec4 tint;
passed vec3 onCanvas;

#vertex
void main() {
  uv = uv0;
  tint = color;
  onCanvas = position;
  gl_Position = ToClip(WorldPosition());
}

#fragment
uniform sampler2D _MainTex;
uniform sampler2D _AlphaTex;
uniform vec4 _ClipRect;     // left, bottom, right, top, on the canvas
uniform vec4 _ClipRectSoft; // 1 / how far inside each edge the fading reaches; negative at the left and the bottom
uniform sampler2D _GlyphPage0, _GlyphPage1, _GlyphPage2, _GlyphPage3;
uniform sampler2D _GlyphPage4, _GlyphPage5, _GlyphPage6, _GlyphPage7;

// How much of the pixel a glyph covers. The whole part of x is the page.
float GlyphCoverage(vec2 place) {
  vec2 onPage = vec2(fract(place.x), place.y);
  switch (int(place.x)) {
    case 0: return textureLod(_GlyphPage0, onPage, 0.0).r;
    case 1: return textureLod(_GlyphPage1, onPage, 0.0).r;
    case 2: return textureLod(_GlyphPage2, onPage, 0.0).r;
    case 3: return textureLod(_GlyphPage3, onPage, 0.0).r;
    case 4: return textureLod(_GlyphPage4, onPage, 0.0).r;
    case 5: return textureLod(_GlyphPage5, onPage, 0.0).r;
    case 6: return textureLod(_GlyphPage6, onPage, 0.0).r;
    default: return textureLod(_GlyphPage7, onPage, 0.0).r;
  }
}

// How much the masks leave of the pixel.
float Clipping() {
#if SOFT_CLIPPING
  vec4 inside = clamp((_ClipRect - onCanvas.xyxy) * _ClipRectSoft, 0.0, 1.0);
  return min(inside.x, inside.z) * min(inside.y, inside.w);
#elif CLIPPING
  vec4 inside = vec4(step(_ClipRect.xy, onCanvas.xy), step(onCanvas.xy, _ClipRect.zw));
  return inside.x * inside.y * inside.z * inside.w;
#else
  return 1.0;
#endif
}

vec4 TextureColor(vec2 place) {
  vec4 found = texture(_MainTex, place);
#if SPLIT_ALPHA
  found.a *= texture(_AlphaTex, place).r;
#endif
  return found;
}

// The picture or glyph in the widget's colour, as the masks leave it.
vec4 WidgetColor() {
  vec4 shown = TextureColor(uv.xy);
  if (uv.z > 0.5) shown = vec4(1, 1, 1, GlyphCoverage(uv.xy));
  return shown * tint * vec4(1, 1, 1, Clipping());
}
