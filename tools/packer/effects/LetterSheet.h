#pragma once

#include <map>
#include <string>
#include <vector>

#include "EffectTexts.h"
#include "engine/draw/Picture.h"
#include "tools/packer/pictures/Pictures.h"

namespace effects {

// The letters of an effect's words in one picture, each once in a cell of its own. They are drawn as the picture
// "effect_letter" of the sources *.svg says, in the colours of their word.
class LetterSheet {
 public:
  struct Letter {
    int cell = 0;
    float left = 0, right = 0; // its ink, from the middle of the cell, in shares of the cell's height
  };

  LetterSheet(const EffectText& effect, const Pictures& pictures, std::vector<std::string>& complaints);

  bool IsEmpty() const { return cells_.empty(); }
  engine::Picture MakePicture() const;
  // Null for a blank.
  const Letter* Find(const EmitterText& word, char32_t letter) const;

  int Columns() const;
  int Rows() const { return (int(cells_.size()) + Columns() - 1) / Columns(); }
  float Aspect() const { return float(width_) / float(height_); } // of a cell

 private:
  void Add(const EmitterText& word, const std::string& letter, const Pictures& pictures,
           std::vector<std::string>& complaints);

  int width_ = 1, height_ = 1; // of a cell
  std::vector<engine::Picture> cells_;
  std::map<std::string, Letter> letters_; // by their colours and themselves
};

} // namespace effects
