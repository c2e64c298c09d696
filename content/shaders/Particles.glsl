// Everything that effects are made of, in one draw call: uv1.x says which shape a particle has, numbered as in
// tools/packer/effects/EffectShapes.h, uv1.y how much it shines. What doesn't shine covers what lies behind it.

#property _MainTex white
#property _Color 1 1 1 1
#property _BaseAlpha 1
#property _Look 0 0
#keywords ON_SCREEN
#queue 3000
#blend One OneMinusSourceAlpha
#depth LessEqual ReadOnly
#cull Off

passed vec2 uv;
passed vec4 tint;
passed vec2 look;

#vertex
uniform vec4 _Look; // added to uv1, for meshes that have none
void main() {
  uv = uv0.xy;
  look = uv1.xy + _Look.xy;
  tint = color;
  gl_Position = ToClip(WorldPosition());
}

#fragment
#include DynamicRange
uniform sampler2D _MainTex;
uniform vec4 _Color;
uniform float _BaseAlpha;
uniform vec4 _Fx_AmbientColor;

const float Pi = 3.14159265;

// 1 on the near side of the edge, 0 beyond it.
float Inside(float edge, float far, float soft) {
  return smoothstep(edge + soft, edge - soft, far);
}
// How far inside the edge of a star; `notch` is how far its inner corners are from the middle.
float Star(vec2 p, float points, float notch) {
  float part = Pi / points, angle = abs(mod(atan(p.x, p.y) + part, 2.0 * part) - part);
  vec2 q = length(p) * vec2(sin(angle), cos(angle)), edge = notch * vec2(sin(part), cos(part)) - vec2(0, 1);
  return (edge.y * q.x - edge.x * (q.y - 1.0)) / length(edge);
}
float Line(float at, float place, float width) {
  return smoothstep(width, width * 0.5, abs(at - place));
}

// How much of the shape is at that place, from -1 to 1 both ways.
float Shape(int shape, vec2 p) {
  float r = length(p), angle = atan(p.y, p.x);
  vec2 q = abs(p);
  switch (shape) {
    case 0: // dot
      return smoothstep(1.0, 0.1, r);
    case 1: // glint
      return smoothstep(0.11, 0.0, q.x * q.y) * smoothstep(1.0, 0.4, r) + smoothstep(0.45, 0.0, r);
    case 2: // ring
      return smoothstep(0.70, 0.92, r) * smoothstep(1.0, 0.95, r);
    case 3: // spark
      return smoothstep(1.0, 0.2, q.x + q.y * 0.95);
    case 4: { // smoke
      float edge = 0.86 + 0.06 * sin(angle * 3.0 + 1.0) + 0.05 * sin(angle * 4.0 + 2.6);
      return smoothstep(edge, edge * 0.1, r);
    }
    case 5: // cross
      return Inside(0.26, min(q.x, q.y), 0.04) * Inside(0.85, max(q.x, q.y), 0.05);
    case 6: // bubble
      return smoothstep(1.0, 0.92, r) * (0.35 + 0.65 * smoothstep(0.55, 0.95, r)) +
             smoothstep(0.22, 0.1, length(p - vec2(-0.35, 0.35)));
    case 7: // star
      return smoothstep(-0.03, 0.03, Star(p, 5.0, 0.48));
    case 8: // heart
      return Inside(0.74, length(vec2(q.x, p.y * 1.05 + 0.1 - sqrt(q.x) * 0.45)), 0.04);
    case 9: { // petal
      float edge = 0.42 * sqrt(max(1.0 - p.y * p.y, 0.0)) * (1.0 + 0.35 * p.y);
      return smoothstep(edge, edge - 0.08, q.x) * step(r, 1.0);
    }
    case 10: // bar
      return smoothstep(1.0, 0.55, q.x) * smoothstep(1.0, 0.9, q.y);
    case 11: // rays
      return smoothstep(0.05, 0.5, cos(angle * 11.0)) * smoothstep(1.0, 0.0, r) * smoothstep(0.02, 0.14, r);
    case 12: // paper
      return Inside(0.60, q.x, 0.04) * Inside(0.88, q.y, 0.04);
    case 13: { // bolt
      float x = p.x + 0.34 * (abs(fract(p.y * 1.4 + 0.1) * 2.0 - 1.0) - 0.5);
      return smoothstep(0.20 * (1.1 - q.y), 0.02, abs(x));
    }
    case 14: // arrow
      return Inside(0.93, q.x + p.y, 0.03) * Inside(-0.13, -q.x - p.y, 0.03) * Inside(0.8, q.x, 0.02);
    case 15: { // aim
      float ticks = smoothstep(0.07, 0.04, min(q.x, q.y)) * step(0.55, r) * smoothstep(1.0, 0.95, r);
      return (Line(r, 0.72, 0.06) + ticks) * step(0.25, fract(angle * 2.0 / Pi + 0.5) + step(0.8, r));
    }
    case 16: { // note
      float head = smoothstep(0.30, 0.24, length((p - vec2(-0.3, -0.62)) * vec2(0.8, 1)));
      float stem = Inside(0.06, abs(p.x + 0.02), 0.02) * step(-0.6, p.y) * step(p.y, 0.8);
      return head + stem + step(0.0, p.x) * step(p.x, 0.5) * Inside(0.15, abs(p.y - 0.66 + p.x * 0.5), 0.02);
    }
    case 17: // edge
      return smoothstep(0.55, 1.0, max(q.x, q.y)) * 0.5 + smoothstep(0.75, 1.3, r) * 0.6;
    case 18: // mark
      return Inside(0.24 + 0.12 * p.y, q.x, 0.02) * step(-0.3, p.y) * Inside(0.94, p.y, 0.02) +
             smoothstep(0.24, 0.2, length(p - vec2(0, -0.68)));
    case 19: // burst
      return smoothstep(-0.02, 0.04, Star(p, 9.0, 0.52));
    default:
      return 1.0;
  }
}

void main() {
  int shape = int(look.x + 0.5);
  vec4 seen = tint * _Color;
  seen.a *= _BaseAlpha;
  if (shape == 20) { // a trail is brightest at its far edge
    seen.a *= pow(clamp(uv.y, 0.0, 1.0), 1.4);
  } else if (shape == 21) { // a letter
    seen *= texture(_MainTex, uv);
  } else {
    seen.a *= clamp(Shape(shape, uv * 2.0 - 1.0), 0.0, 1.0);
  }
#if !ON_SCREEN
  seen.rgb *= _Fx_AmbientColor.rgb * FxScale();
#endif
  result = vec4(seen.rgb * seen.a, seen.a * (1.0 - look.y * 0.6)); // wholly without it, light vanishes by day
}
