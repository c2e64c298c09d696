// Its outline: the back of a figure that is somewhat thicker.
#pass Outline
#cull Front

#vertex
uniform float _OutlineScale;
uniform float _OutlineScaleZun;
uniform float _OutlineOffset;
uniform float _OutlineOffsetZun;

void main() {
  const float width = 0.0042; // metres, where the screen shows two of them from top to bottom
  tint = color;
  uv = shineUv = vec2(0);
  worldNormal = WorldNormal();
  vec3 place = WorldPosition(), toCamera = CameraPosition - place;
  float far = clamp(length(toCamera) / ScreenScale().y, 0.55, 3.0); // lines don't get thinner as fast as the figure
  worldPlace = place + worldNormal * (width * far * color.a * _OutlineScale * _OutlineScaleZun);
  gl_Position = ToClip(worldPlace);
  float offset = _OutlineOffset + _OutlineOffsetZun;
  if (offset != 0.0) gl_Position = Nearer(gl_Position, ToClip(worldPlace - normalize(toCamera) * offset));
}

#fragment
void main() {
  const vec3 ink = vec3(0.44, 0.27, 0.38);
  if (tint.a < 0.35 || IsFaded(gl_FragCoord.xy)) discard;
  result = InTheScene(tint.rgb * tint.rgb * ink); // of the part's own colour, but deeper
}
