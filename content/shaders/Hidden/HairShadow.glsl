// Draws "_HairShadowMap": the distance from the camera where hair hides what lies behind, 0 elsewhere. It is half as large
// as the picture. The shader of characters looks up a place moved by _HairShadowOffsetU and _HairShadowOffsetV: hair there
// that is nearer than the face casts its shadow on it.

passed float depth;

#vertex
void main() {
  vec3 place = WorldPosition();
  depth = (WorldToView * vec4(place, 1)).z;
  gl_Position = ToClip(place);
}

#pass Face
#fragment
void main() { result = vec4(0); }

#pass Hair
#cull Off
#fragment
void main() { result = vec4(depth); }
