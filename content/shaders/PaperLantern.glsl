// Paper lanterns, many at once: each has its own colour of paper and of the light inside, which PaperLanternRenderer sets.

#property _MainTex white

const int most = 100;

passed vec2 uv;
passed vec3 paper;
passed vec3 light;

#vertex
uniform vec4 _MainColor[most], _SubColor[most];
void main() {
  int number = min(gl_InstanceID, most - 1);
  uv = uv0.xy;
  paper = _MainColor[number].rgb * color.rgb;
  light = _SubColor[number].rgb;
  gl_Position = ToClip(WorldPosition());
}

#fragment
#include DynamicRange
uniform sampler2D _MainTex;
void main() {
  result = vec4(texture(_MainTex, uv).rgb * paper + light, 1);
  result.rgb *= StageScale();
}
