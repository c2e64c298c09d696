/*
 * Draws the face as SVG text around the head's middle, with y growing downwards; Portrait::Draw
 * moves the parts to their place. What exists twice is drawn for one side and mirrored by a
 * negative scale. The parts refer to each other by ids: "iris" comes from Portrait::Draw, and
 * "head", made here, also cuts the shadow of the fringe. An id must therefore stay unique in the
 * whole portrait.
 */
#include "Portrait.h"
#include "SvgPen.h"

// The head without hair: ears, skin, cheeks.
std::string Portrait::Head() const {
  std::string text;
  const double jaw = character_.isFemale ? 0 : 5;
  SvgPen outline;
  // A jaw of 5 moves the corners of the chin from 26 to 31. The curve goes only half the way to
  // its middle point: 100 gives a chin at 92.
  outline.Move(-74, -20)
      .Curve(-76, 26, -62 - jaw, 58, -26 - jaw, 84)
      .Bend(0, 100 + jaw * 0.6, 26 + jaw, 84)
      .Curve(62 + jaw, 58, 76, 26, 74, -20)
      .Curve(70, -100, -70, -100, -74, -20)
      .Close();
  // Written even when a wisp hides the skin, because Fringe needs it.
  text += "<clipPath id='head'>" + outline.Path() + "</clipPath>";
  if (!Wears("wisp")) {
    for (const char* side : {"-1", "1"}) {
      // The ears come before the skin, which covers their inner edge.
      text += "<g transform='scale(" + std::string(side) +
              " 1)'><path d='M70 10C84 2 92 12 88 26C86 40 78 48 70 42Z' fill='$skin' stroke='$skin-5' "
              "stroke-width='2'/><path d='M76 18Q84 18 80 32' fill='none' stroke='$skin-4' stroke-width='2'/></g>";
    }
    text += outline.Path("fill='soft($skin)' stroke='$skin-5' stroke-width='2.2'");
  }
  const std::string strength = character_.isFemale ? ".3" : ".14";
  return text + "<g fill='#f0706a' opacity='" + strength +
         "'><ellipse cx='-48' cy='52' rx='13' ry='6.5'/><ellipse cx='48' cy='52' rx='13' ry='6.5'/></g>";
}

std::string Portrait::Eyes() const {
  return Eye(-1) + Eye(1);
}

std::string Portrait::Eye(double side) const {
  const FaceShape& look = face_.shape;
  const double tall = character_.eyes.Get("tall", 1, character_.isFemale ? 1 : 0.84f);
  const double tilt = character_.eyes.Get("tilt") - (character_.isFemale ? 0 : 1);
  const bool winks = side < 0 && look.wink > 0; // the right eye is on the left of the picture
  const double lids = winks ? 0 : look.lids, arch = winks ? 1 : look.arch;

  // Mirrored for side -1, so in all that follows a positive x points away from the nose.
  std::string text = "<g transform='translate(" + SvgNumber(side * 36) + " 27) scale(" + SvgNumber(side) + " 1)'>";
  // A closed eye is one line. Arch 1 puts its middle point at -14 and it bulges upwards; arch 0
  // puts it at 8 and it sags, with a short lash at the outer end.
  if (lids < 0.2) {
    text += SvgPen()
                .Move(-19, 6)
                .Bend(0, 8 - arch * 22, 21, 5 - tilt)
                .Path("fill='none' stroke='$lash' stroke-width='4.2' stroke-linecap='round'");
    if (arch < 0.5) {
      text +=
          SvgPen().Move(18, 5 - tilt).Line(24, 8 - tilt).Path("stroke='$lash' stroke-width='3' stroke-linecap='round'");
    }
  } else {
    text += OpenEye(side, lids, tall, tilt);
  }
  // Counted from the eye's full height, not from the lids, so a brow doesn't sink when the eye
  // closes. Tall 1 gives -35, and a lift of 0.01 metres takes it 4.8 higher.
  const double browY = -22 * tall - 13 - look.lift * 480;
  const std::string width = character_.isFemale ? "3.2" : "4.8";
  const std::string brow =
      SvgPen()
          .Move(-17, 1)
          .Bend(3, -7, 22, 0 - tilt * 0.5)
          .Path("fill='none' stroke='$hair-5' stroke-width='" + width + "' stroke-linecap='round'");
  // A positive brow lowers the outer ends and raises the inner ones, on both sides alike because
  // of the mirror.
  return text + "<g transform='translate(0 " + SvgNumber(browY) + ") rotate(" + SvgNumber(look.brow * 26) + ")'>" +
         brow + "</g></g>";
}

std::string Portrait::OpenEye(double side, double lids, double tall, double tilt) const {
  // Lids above 1.25 open the eye no further: at tall 1 that is 27.5 instead of 22.
  const double up = 22 * tall * std::min(lids, 1.25), low = 17 * tall, size = face_.shape.size;
  const double wide = 14.6 * size, high = 19 * tall * size;
  // Each eye needs a clip of its own, as the lids can differ.
  const std::string name = side < 0 ? "left" : "right";
  const auto ellipse = [](double x, double y, double width, double height, const std::string& look) {
    return "<ellipse cx='" + SvgNumber(x) + "' cy='" + SvgNumber(y) + "' rx='" + SvgNumber(width) + "' ry='" +
           SvgNumber(height) + "' " + look + "/>";
  };
  SvgPen white, lash, corner;
  white.Move(-18, 4)
      .Curve(-15, -up * 1.12, 10, -up * 1.3, 20, -3 - tilt)
      .Curve(19, low * 0.8, 8, low, 0, low)
      .Curve(-9, low, -17, low * 0.7, -18, 4)
      .Close();
  // Iris, pupil and the lid's shadow are cut off at the white's edge, so a large iris slips under
  // the lids.
  std::string text = "<clipPath id='" + name + "'>" + white.Path() + "</clipPath>" + white.Path("fill='#ffffff'") +
                     "<g clip-path='url(#" + name + ")'>";
  text += ellipse(0, -1, wide, high, "fill='url(#iris)' stroke='$eyes-7' stroke-width='1.6'");
  text += ellipse(0, -2, wide * 0.42, high * 0.5, "fill='#1c1430'");
  text += ellipse(0, high * 0.55, wide * 0.62, high * 0.26, "fill='$eyes+5' opacity='.8'");
  text += white.Path("fill='none' stroke='$shade' stroke-width='7' opacity='.22' transform='translate(0 3)'") +
          "</g>"; // the lid's shadow
  lash.Move(-20, 6)
      .Curve(-17, -up * 1.2 - 2, 10, -up * 1.4 - 3, 26, -7 - tilt)
      .Curve(22, -2 - tilt, 21, -1 - tilt, 20, 0 - tilt)
      .Curve(12, -up, -12, -up * 0.98 + 1, -20, 6)
      .Close();
  text += lash.Path("fill='$lash' stroke='$lash' stroke-width='1.4' stroke-linejoin='round'");
  corner.Move(4, low + 1).Bend(14, low, 18, low * 0.55);
  text += corner.Path("fill='none' stroke='$lash' stroke-width='1.5' stroke-linecap='round'");
  // Both lights are on the left, whichever eye it is.
  text += ellipse(-5 * side, -high * 0.42, 4.4, 5.6, "fill='#ffffff'");
  return text + ellipse(5 * side, high * 0.42, 2.3, 2.3, "fill='#ffffff' opacity='.9'");
}

std::string Portrait::Mouth() const {
  const FaceShape& look = face_.shape;
  const double wide = 18 * look.wide, bend = 7.5 * look.smile, open = 20 * look.open;
  SvgPen pen;
  // Below 0.05 of look.open the mouth is a single line. Smile 1 puts its corners at 63.75 and its
  // middle point at 73.5; a negative smile turns the bow over.
  if (open < 1) {
    pen.Move(-wide, 66 - bend * 0.3).Bend(0, 66 + bend, wide, 66 - bend * 0.3);
    return pen.Path("fill='none' stroke='$lip' stroke-width='2.6' stroke-linecap='round'");
  }
  pen.Move(-wide, 64 - bend * 0.3)
      .Bend(0, 64 + bend * 0.5, wide, 64 - bend * 0.3)
      .Curve(wide * 0.9, 64 + open * 0.9, wide * 0.5, 64 + open, 0, 64 + open)
      .Curve(-wide * 0.5, 64 + open, -wide * 0.9, 64 + open * 0.9, -wide, 64 - bend * 0.3)
      .Close();
  // Tongue and teeth are simple shapes that reach beyond the lips, and the clip cuts them. With
  // smile 1 the teeth end at 68.25 while the upper lip's middle is at 64.75, so a narrow strip
  // shows.
  return "<clipPath id='mouth'>" + pen.Path() + "</clipPath>" +
         pen.Path("fill='$lip-3' stroke='$lip-4' stroke-width='2.4' stroke-linejoin='round'") +
         "<g clip-path='url(#mouth)'><ellipse cy='" + SvgNumber(66 + open) + "' rx='" + SvgNumber(wide * 0.8) +
         "' ry='" + SvgNumber(open * 0.45) + "' fill='$lip+3'/><rect x='" + SvgNumber(-wide) + "' y='56' width='" +
         SvgNumber(wide * 2) + "' height='" + SvgNumber(10 + bend * 0.3) + "' fill='#ffffff'/></g>";
}
