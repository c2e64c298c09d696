#pragma once

#include "Palette.h"

namespace stages {

// The lines of each thing in *.things.txt, which tells at its top what they mean.
using Things = std::map<std::string, std::vector<TextLine>, std::less<>>;

// Reads things, and colours into the palette.
Things ReadThings(std::vector<TextLine> lines, Palette& palette);

// Puts things onto a stage.
class Furnisher {
 public:
  Furnisher(const Things& things, const Palette& palette, StageMesh& mesh)
      : palette(palette), things_(things), mesh_(mesh) {}

  // `line` is the one that wants it; grass has the colour of the ground.
  void Put(const std::string& name, const Matrix4& place, const Color& ground, const TextLine& line);

  Palette palette;
  Chance chance{7};

 private:
  void PutThing(const std::string& name, Matrix4 place, const TextLine& line);
  void AddPart(const std::string& word, TextLine& line);
  void AddLeaves(TextLine& line);
  void AddTuft(TextLine& line);

  const Things& things_;
  StageMesh& mesh_;
  Matrix4 place_{1}; // of the parts that follow
  int depth_ = 0;    // of things within things
};

} // namespace stages
