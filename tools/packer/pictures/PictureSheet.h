#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vectors.h"
#include "tools/packer/texts/ContentTexts.h"
#include "tools/packer/texts/Look.h"

// A picture of the sources *.svg: its SVG without the tag around it, and its values.
struct PictureSource {
  std::string body;
  TextValues values;
  std::string place; // file and line
  std::string atlas; // of its file
};

// All pictures of the sources *.svg. Each <svg id="gem" width="64" height="64" tint="$Red"> is one; its other
// attributes are values:
//   $tint            a value of the picture, of the one that it stands in, or of the look, see Look.h
//   lit($tint)       the colour in the light that all pictures share, from above left; soft($skin) the same for skin
//   <svg id="ruby" like="gem" tint="$Red"/>                          the same with other values
//   <picture id="ruby|gem" x="4" y="4" width="32" height="32"/>      another picture inside; the first that there is;
//                    view="x y w h" shows a part of it, fit="fill" covers the whole place, both cut off what is
//                    outside; more attributes are its values
// Once read it doesn't change: any thread may compose.
class PictureSheet {
 public:
  PictureSheet(const ContentTexts& texts, const Look& look);

  // Pictures that code makes from the values that are given to them, such as portraits. They throw
  // std::invalid_argument when these are wrong.
  std::map<std::string, std::function<PictureSource(const TextValues&)>, std::less<>> makers;
  std::vector<std::string> complaints;

  const PictureSource* Find(std::string_view name) const;
  const std::vector<std::string>& Names() const { return names_; } // as they stand in the files

  // What people wear, in the order in which it lies over each other.
  struct Garment {
    std::string name; // of the picture
    std::string piece, layer;
  };
  const std::vector<Garment>& Garments() const { return garments_; }

  // What pages must know: the size, and what stays unstretched: left, bottom, right, top.
  struct Frame {
    engine::Vector2 size{0, 0};
    engine::Vector4 border{0};
  };
  Frame FrameOf(const PictureSource& source) const;

  struct Document {
    std::string svg;
    double width = 0, height = 0;
    std::vector<std::string> complaints;
  };
  // "ruby|gem": the first that there is.
  Document Compose(std::string_view names, const TextValues& values) const;

 private:
  void Read(const ContentTexts::File& file);
  std::string Light(std::string svg) const;

  const Look& look_;
  std::map<std::string, PictureSource, std::less<>> sources_;
  std::vector<std::string> names_;
  std::vector<Garment> garments_;
  std::string shared_; // <defs> of all files
};

// With one digit behind the point at most.
std::string SvgNumber(double number);
