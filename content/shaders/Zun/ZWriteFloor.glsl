// Isn't seen itself, but hides what lies below it and is drawn later: transparent things, such as effects.
#queue 2500
#blend Zero One
#vertex
void main() { gl_Position = ToClip(WorldPosition()); }
#fragment
void main() { result = vec4(0); }
