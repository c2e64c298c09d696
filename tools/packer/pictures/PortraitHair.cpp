/*
 * Turns the numbers of a character's hair into SVG paths around the head's middle, where y grows
 * downwards and lengths in metres are multiplied by 480. HairBehind, with the tails, is drawn
 * before the body, Fringe and HairAtSides after the face. Locks share one outline and one light
 * through Lock, and fine strands are drawn over them. Shades such as $hair-3 keep the layers
 * apart.
 */
#include <cmath>
#include <numbers>

#include "Portrait.h"
#include "SvgPen.h"

namespace {

constexpr double metre = 480;
constexpr std::string_view edge = "stroke='$hair-6' stroke-width='2.4' stroke-linejoin='round'";
constexpr std::string_view strand =
    "fill='none' stroke='$hair-4' stroke-width='1.8' stroke-linecap='round' opacity='.7'";

double Radians(double degrees) {
  return degrees * std::numbers::pi / 180;
}

std::string Lock(const SvgPen& pen, std::string_view colour) {
  return pen.Path("fill='lit(" + std::string(colour) + ")' " + std::string(edge));
}

} // namespace

// The hair's upper edge from one temple over the top to the other, with tufts when it is spiky.
void Portrait::AddDome(SvgPen& pen) const {
  // Goes on from where the pen is, which must be the left temple, and leaves the path open at the
  // right one.
  constexpr double wide = 82, high = 110;
  constexpr int tufts = 9;
  const double spiky = character_.hair.Get("spiky");
  if (spiky == 0) {
    pen.Curve(-wide - 6, -52, -66, -high, 0, -high).Curve(66, -high, wide + 6, -52, wide, 6);
    return;
  }
  // Turn 0 is the left side, 90 the top, 180 the right; `out` is the distance from the dome's
  // edge.
  const auto at = [&](double turn, double out) {
    return std::pair(-std::cos(Radians(turn)) * (wide + out), -8 - std::sin(Radians(turn)) * (high - 8 + out));
  };
  for (int i = 0; i < tufts; i++) {
    // Nine tufts share 190 degrees, from -5 to 185, about 21 each.
    const double from = 190.0 * i / tufts - 5, to = 190.0 * (i + 1) / tufts - 5;
    // Every second tuft is longer: spiky 0.05 gives 27, the others about 21.
    const double out = 6 + spiky * 420 * (i % 2 ? 1 : 0.72);
    // The tip lies early in the four tufts on the left and late in the others, so that both sides
    // lean outwards.
    const auto [tipX, tipY] = at(from + (to - from) * (i < tufts / 2 ? 0.3 : 0.7), out);
    const auto [endX, endY] = at(to, -2);
    const auto [bendX, bendY] = at(from + 3, out * 0.4);
    const auto [backX, backY] = at(to - 4, out * 0.45);
    pen.Bend(bendX, bendY, tipX, tipY).Bend(backX, backY, endX, endY);
  }
}

std::string Portrait::Tails() const {
  const Style& hair = character_.hair;
  const double length = hair.Get("tail", 1, hair.Get("twin")) * metre;
  std::string text;
  // Twins are mirrored by the sign of x; a single tail hangs at the right of the picture.
  for (double side : hair.Has("twin") ? std::vector<double>{-1, 1} : std::vector<double>{1}) {
    SvgPen tail, inner;
    // A length of 0.5 is 240 units, which puts the main tip at 270 and a second, shorter one at
    // about 206.
    tail.Move(side * 52, -74)
        .Curve(side * 96, -122, side * 150, -74, side * 140, 0)
        .Curve(side * 134, length * 0.5, side * 146, length * 0.7, side * 112, length + 30)
        .Curve(side * 112, length * 0.8, side * 100, length * 0.7, side * 98, length * 0.5)
        .Curve(side * 94, length * 0.7, side * 88, length * 0.75, side * 80, length * 0.86)
        .Curve(side * 92, length * 0.3, side * 104, -20, side * 56, -52)
        .Close();
    inner.Move(side * 66, -74).Curve(side * 120, -80, side * 124, 0, side * 116, length * 0.7);
    text += Lock(tail, "$hair-1") + inner.Path(strand);
    const std::string x = SvgNumber(side * 62);
    // The band comes last and covers the root of the tail.
    text += "<ellipse cx='" + x + "' cy='-70' rx='11' ry='15' transform='rotate(" + SvgNumber(side * 40) + " " + x +
            " -70)' fill='lit($trim)' stroke='$trim-6' stroke-width='2'/>";
  }
  return text;
}

std::string Portrait::HairBehind() const {
  const Style& hair = character_.hair;
  std::string text;
  if (hair.Has("tail") || hair.Has("twin")) text += Tails();
  if (!hair.Has("back")) return text;
  // The first number counts the points, the second is the length. At least 1, since the width is
  // divided by it.
  const int count = std::max(int(hair.Get("back")), 1);
  // Longer hair is also wider, up to 0.45 metres: 0.3 gives 99 to each side, 0.45 and more 109.5.
  const double length = hair.Get("back", 2), low = (length + 0.02) * metre, wide = 78 + std::min(length, 0.45) * 70;
  SvgPen pen;
  pen.Move(-82, 0).Curve(-92, low * 0.4, -wide - 4, low * 0.6, -wide, low - 14);
  for (int i = 0; i < count; i++) { // pointed ends
    // Tips end in turn 2 above and 10 below `low`. The last gap rises only 14, where the curve of
    // the right side begins.
    const double step = 2 * wide / count, x = -wide + step * i, tip = low + (i % 2 ? 10 : -2);
    pen.Bend(x + step * 0.1, tip - 8, x + step * 0.42, tip)
        .Bend(x + step * 0.75, tip - 10, x + step, low - (i + 1 < count ? 22 : 14));
  }
  pen.Curve(wide + 4, low * 0.6, 92, low * 0.4, 82, 0).Line(0, -60).Close();
  text += Lock(pen, "$hair-3");
  if (length > 0.2) {
    for (double x : {-0.8, -0.45, 0.45, 0.8}) {
      text += SvgPen()
                  .Move(x * 84, 20)
                  .Curve(x * 96, low * 0.5, x * wide, low * 0.6, x * wide * 0.96, low - 30)
                  .Path(strand);
    }
  }
  return text;
}

// Locks that end above the eyes, and the cap of hair that they grow from.
std::string Portrait::Fringe() const {
  struct Spot {
    double x, y;
  };
  const Style& hair = character_.hair;
  const int count = int(hair.Get("fringe"));
  // Two at least, because count - 1 divides below.
  if (count < 2) return "";
  const double low = hair.Get("fringe", 2, 0.1f), sweep = hair.Get("sweep");
  std::vector<Spot> tips, between;
  for (int k = 0; k < count; k++) {
    // From right to left, closer together at the temples as on a round head: five locks without
    // sweep stand at 64, 38, 0, -38 and -64. Sweep moves them left, those at the temples half as
    // far.
    const double t = double(k) / (count - 1), side = std::sin(Radians(66 - 132 * t)) / std::sin(Radians(66));
    tips.push_back({side * 64 - sweep * (1 - 0.5 * std::abs(side)),
                    -metre * (low - 0.05 * std::abs(t - 0.5) * 2 + (k % 2 ? 0.014 : -0.004))});
  }
  // Few locks have deep gaps: five give 38, three are held at 40, and from fourteen on it is 14.
  const double depth = std::clamp(190.0 / count, 14.0, 40.0);
  for (size_t k = 0; k + 1 < tips.size(); k++) {
    between.push_back({(tips[k].x + tips[k + 1].x) / 2 + sweep * 0.35, std::min(tips[k].y, tips[k + 1].y) - depth});
  }

  SvgPen pen;
  // One outline: from the left temple over the dome to the right one, then back along the tips.
  // That is why the tips run from right to left.
  pen.Move(-82, 6);
  AddDome(pen);
  pen.Bend(76, 10, 72, 2).Line(70, -14);
  Spot from{70, -14};
  for (size_t k = 0; k < tips.size(); k++) { // out to the tip, back up beside it
    const Spot tip = tips[k], to = k < between.size() ? between[k] : Spot{-70, -14};
    pen.Curve(from.x + 1, from.y + (tip.y - from.y) * 0.5, tip.x + 7 + sweep * 0.25, tip.y - 9, tip.x, tip.y);
    pen.Curve(tip.x - 3 + sweep * 0.2, tip.y - 9, to.x - 1 + sweep * 0.12, to.y + (tip.y - to.y) * 0.4, to.x, to.y);
    from = to;
  }
  pen.Line(-72, 2).Close();
  // The same path, moved and cut off at the "head" of Portrait::Head, written first so that the
  // hair lies over it.
  std::string text = "<g clip-path='url(#head)'>" +
                     pen.Path("fill='$skin-3' opacity='.75' transform='translate(3 11)'") + "</g>"; // its shadow
  text += Lock(pen, "$hair");
  for (const Spot& spot : between) {
    // From each gap up towards the crown, where the strands draw together.
    text += SvgPen()
                .Move(spot.x, spot.y)
                .Curve(spot.x * 1.02 + sweep * 0.3, spot.y - 24, spot.x * 0.7 + sweep * 0.5, -84,
                       spot.x * 0.3 + sweep * 0.9, -98)
                .Path(strand);
  }

  // The shine lies to the left, where the light comes from.
  SvgPen shine;
  shine.Move(-60, -50).Curve(-48, -78, -22, -88, 6, -88).Curve(22, -88, 34, -84, 44, -76);
  constexpr int teeth = 8;
  // Back along the lower edge from right to left, in teeth that reach 1 or 7 below the arc. The
  // last one goes to -50, the height at which the outline began.
  for (int i = 0; i < teeth; i++) {
    const double t = double(i + 1) / teeth, x = 44 - 104 * t;
    const double arc = -66 - 15 * std::sin((0.12 + t * 0.88) * std::numbers::pi);
    shine.Line(x + 8, arc + (i % 2 ? 7 : 1)).Line(x + 2, i + 1 < teeth ? arc - 6 : -50);
  }
  return text + shine.Close().Path("fill='$hair+4' opacity='.6'");
}

std::string Portrait::HairAtSides() const {
  const Style& hair = character_.hair;
  std::string text;
  if (!hair.Has("sides")) return text;
  // Sides 0.2 give 67, sides 0.1 give 19. Very short ones are held at 10, so that a lock is left.
  const double low = std::max((hair.Get("sides") - 0.06) * metre, 10.0);
  for (double x : {-1.0, 1.0}) {
    // The right lock is a little shorter, so the two aren't exact mirrors.
    const double end = low * (x < 0 ? 1 : 0.93);
    SvgPen outer, inner;
    if (low <= 40) { // in front of the ear
      outer.Move(x * 78, -30)
          .Curve(x * 82, -6, x * 78, end * 0.7, x * 69, end + 8)
          .Curve(x * 70, end * 0.3, x * 64, -4, x * 62, -24);
      text += Lock(outer.Close(), "$hair-1");
      continue;
    }
    // The darker lock lies behind and further out, the brighter one over it.
    outer.Move(x * 74, -24)
        .Curve(x * 98, 0, x * 98, end * 0.5, x * 90, end * 0.86)
        .Curve(x * 84, end * 0.5, x * 74, end * 0.3, x * 68, -10);
    inner.Move(x * 72, -36)
        .Curve(x * 90, -10, x * 88, end * 0.55, x * 70, end)
        .Curve(x * 72, end * 0.7, x * 62, end * 0.35, x * 60, -6)
        .Bend(x * 60, -26, x * 72, -36);
    text += Lock(outer.Close(), "$hair-2") + Lock(inner.Close(), "$hair");
  }
  if (hair.Has("ahoge")) {
    SvgPen pen;
    pen.Move(-6, -104).Curve(-22, -134, -46, -142, -62, -130).Curve(-40, -132, -20, -122, 8, -104).Close();
    text += Lock(pen, "$hair");
  }
  return text;
}
