// What the pictures in a story have in common. A shader that includes this goes on in its fragment stage: uv is its place
// on _MainTex.
#property _MainTex white
#queue 2450
#blend SourceAlpha OneMinusSourceAlpha
#depth LessEqual ReadOnly
#cull Off
passed vec2 uv;
#vertex
void main() {
  uv = uv0.xy;
  gl_Position = ToClip(WorldPosition());
}
#fragment
#include DynamicRange
uniform sampler2D _MainTex;
uniform vec4 _StageColor;
