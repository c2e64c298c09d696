// Light that is brighter than white, for bloom. A picture holds 0 to 1; so while there is bloom, the shaders of a 3D scene
// multiply their finished colour by a scale, and the pass that adds the glow divides by it again. A shader of the scene
// includes this in its fragment stage and ends with one of
//   result.rgb *= StageScale();    FxScale()    CharaScale()

uniform float _DynamicRangeScale, _FX_DynamicRangeScale, _Chr_DynamicRangeScale;

float ScaleOr1(float scale) { return scale > 0.0 ? scale : 1.0; } // 0: nobody has set it
float StageScale() { return ScaleOr1(_DynamicRangeScale); }
float FxScale() { return ScaleOr1(_FX_DynamicRangeScale); }
float CharaScale() { return ScaleOr1(_Chr_DynamicRangeScale); }
