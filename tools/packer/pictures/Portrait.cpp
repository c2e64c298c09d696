/*
 * Puts a portrait together as the text of an SVG, from the back to the front: what is in the hand,
 * hair behind, body, head, face, fringe, and what lies on top. Clothes and marks are only named,
 * as <picture> tags for the sheet to fill in; hair and face come as paths from the other methods.
 * Colours stay names such as $hair, whose values travel along in the PictureSource.
 */
#include "Portrait.h"

#include <cmath>

#include "SvgPen.h"

bool Portrait::Wears(std::string_view piece) const {
  return std::ranges::find(character_.wear, piece) != character_.wear.end();
}

std::string Portrait::Layer(std::string_view layer) const {
  std::string text;
  // Garments come in the order in which they lie over each other, and the text keeps it.
  for (const PictureSheet::Garment& garment : sheet_.Garments()) {
    if (garment.layer == layer && Wears(garment.piece)) text += "<picture id='" + garment.name + "'/>";
  }
  return text;
}

// On the skin, or in the air above the hair.
std::string Portrait::Marks(std::string_view place) const {
  std::vector<std::string> marks = face_.marks;
  if (face_.shape.blush > 0) marks.emplace_back("blush");
  if (face_.shape.tears > 0) marks.emplace_back("tears");
  std::string text;
  for (const std::string& mark : marks) {
    // A mark without a picture, or whose picture has no "on" value, is left out.
    const PictureSource* picture = sheet_.Find("mark_" + mark);
    const auto on = picture ? picture->values.find("on") : TextValues::const_iterator();
    if (picture && on != picture->values.end() && on->second == place) text += "<picture id='mark_" + mark + "'/>";
  }
  return text;
}

PictureSource Portrait::Draw(float turn, bool isArmed) const {
  const bool hasHair = !character_.hair.words.empty();
  // What is nearer moves further when the head turns.
  const auto middle = [&](double near) {
    // At turn 1 the eyes, 6 near, are at 206 and the hair behind, -4, at 196.
    return "<g transform='translate(" + SvgNumber(200 + near * turn) + " 190)'>";
  };
  const std::string head = "<g transform='rotate(" + SvgNumber(turn * 3.5) + " 200 300)'>";
  const double wide = 0.9 * std::clamp(std::sqrt(character_.height / 1.6) * (character_.isFemale ? 1 : 1.07), 0.9, 1.2);
  // The shift keeps the body's middle at 200: a width of 0.9 starts at 20. SvgNumber would round
  // the scale to one digit, hence to_string.
  const std::string body =
      "<g transform='translate(" + SvgNumber(200 - 200 * wide) + " 14) scale(" + std::to_string(wide) + " .9)'>";

  std::string text =
      "<linearGradient id='iris' x1='0' y1='0' x2='0' y2='1'><stop offset='0' stop-color='$eyes-7'/><stop offset='.5' "
      "stop-color='$eyes'/><stop offset='1' stop-color='$eyes+5'/></linearGradient>";
  if (isArmed) text += Layer("behind");
  text += head + Layer("hatback") + middle(-4) + (hasHair ? HairBehind() : "") + "</g></g>";
  text += body + Layer("body") + "</g>";
  // This head group stays open until the last line, so that all up to the marks in the air tilts
  // with it.
  text += head + Layer("head") + middle(0) + Head() + "</g>" + Layer("face");
  text += middle(6) + Eyes() + Mouth() +
          "<path d='M2 44L-2 50' stroke='$skin-4' stroke-width='2.4' stroke-linecap='round'/></g>";
  text += Marks("skin") + Layer("glasses") + middle(2) + (hasHair ? Fringe() + HairAtSides() : "") + "</g>";
  text += Layer("top") + Marks("air") + "</g>";
  std::ranges::replace(text, '\'', '"'); // as in the SVG files

  PictureSource source{std::move(text), character_.colours, "", ""};
  // Colours that the character brings itself stay, since insert doesn't replace them.
  source.values.insert({{"width", "400"}, {"height", "480"}, {"lash", "$hair-8"}, {"lip", "#b4545a"}});
  return source;
}
