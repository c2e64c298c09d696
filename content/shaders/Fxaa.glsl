// Smooths jagged edges of _MainTex. For shaders that include WholePicture and draw a picture of the same size.

#keywords QUALITY_LOW
uniform vec4 _QualitySettings; // what single pixels lose; the contrast that is an edge: as a share, and at least
uniform vec4 _ConsoleSettings; // for the quick form: width, -, and such contrasts

float BrightnessAt(vec2 place) { return Brightness(textureLod(_MainTex, place, 0.0).rgb); }

// How far the edge goes on from the place in steps, until its two sides no longer have that brightness together.
float FollowEdge(vec2 place, vec2 along, float edge, float contrast, out float last) {
  const float steps[8] = float[8](1.0, 1.0, 1.0, 1.5, 2.0, 2.0, 4.0, 8.0);
  float way = 0.0;
  for (int i = 0; i < 8; i++) {
    way += steps[i];
    last = BrightnessAt(place + along * way) - edge;
    if (abs(last) >= contrast) break;
  }
  return way;
}

vec3 Smoothed() {
  vec3 color = Pixel(ivec2(0));
  float middle = Brightness(color);
  float up = Brightness(Pixel(ivec2(0, 1))), down = Brightness(Pixel(ivec2(0, -1)));
  float right = Brightness(Pixel(ivec2(1, 0))), left = Brightness(Pixel(ivec2(-1, 0)));
  float lightest = max(middle, max(max(up, down), max(left, right)));
  float contrast = lightest - min(middle, min(min(up, down), min(left, right)));
  vec2 pixel = _MainTex_TexelSize.xy;

#if QUALITY_LOW // mixes what lies along the edge on both sides
  if (contrast < max(_ConsoleSettings.w, lightest * _ConsoleSettings.z)) return color;
  vec2 along = normalize(vec2(down - up, right - left) + 1e-6) * pixel * _ConsoleSettings.x * 2.0;
  return (texture(_MainTex, uv - along).rgb + texture(_MainTex, uv + along).rgb) * 0.5;

#else
  if (contrast < max(_QualitySettings.z, lightest * _QualitySettings.y)) return color;
  float upRight = Brightness(Pixel(ivec2(1, 1))), downLeft = Brightness(Pixel(ivec2(-1, -1)));
  float upLeft = Brightness(Pixel(ivec2(-1, 1))), downRight = Brightness(Pixel(ivec2(1, -1)));
  float lying = abs(upLeft + downLeft - 2.0 * left) + 2.0 * abs(up + down - 2.0 * middle) +
                abs(upRight + downRight - 2.0 * right);
  float standing = abs(upLeft + upRight - 2.0 * up) + 2.0 * abs(left + right - 2.0 * middle) +
                   abs(downLeft + downRight - 2.0 * down);
  bool isLying = lying >= standing;

  // The edge lies between this pixel and the neighbour that differs more.
  float ahead = isLying ? up : right, behind = isLying ? down : left;
  bool isAhead = abs(ahead - middle) >= abs(behind - middle);
  float other = isAhead ? ahead : behind;
  vec2 across = (isLying ? vec2(0, pixel.y) : vec2(pixel.x, 0)) * (isAhead ? 1.0 : -1.0);
  vec2 along = isLying ? vec2(pixel.x, 0) : vec2(0, pixel.y);

  // Near an end of its step, the edge runs through this pixel.
  float edge = (middle + other) * 0.5, difference = abs(other - middle) * 0.25, end, otherEnd;
  float way = FollowEdge(uv + across * 0.5, along, edge, difference, end);
  float otherWay = FollowEdge(uv + across * 0.5, -along, edge, difference, otherEnd);
  float nearest = way < otherWay ? end : otherEnd;
  bool isCut = (nearest < 0.0) != (middle < edge);
  float shift = isCut ? 0.5 - min(way, otherWay) / (way + otherWay) : 0.0;

  // A pixel that stands out from all around it gives way.
  float around = (2.0 * (up + down + left + right) + upLeft + upRight + downLeft + downRight) / 12.0;
  float alone = smoothstep(0.0, 1.0, clamp(abs(around - middle) / contrast, 0.0, 1.0));
  shift = max(shift, alone * alone * _QualitySettings.x);
  return textureLod(_MainTex, uv + across * shift, 0.0).rgb;
#endif
}
