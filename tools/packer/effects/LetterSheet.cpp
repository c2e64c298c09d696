/*
 * Draws the letters of an effect's words and lays them out in equal cells of one picture. The
 * constructor takes the words apart and hands their characters, except spaces, to Add, which draws
 * a letter unless it is there already in the same colours. Find builds the same key as Add did. A
 * letter's cell number is its index in cells_, so the map and the cells have to grow together.
 */
#include "LetterSheet.h"

#include <algorithm>
#include <cmath>

#include "engine/text/Utf.h"

namespace effects {
namespace {

std::string KeyOf(const EmitterText& word, std::string_view letter) {
  std::string key;
  for (const std::string& colour : word.colours) key += colour;
  return key.append(letter);
}

// The first and the last column with something to see.
std::pair<int, int> InkOf(const engine::Picture& picture) {
  // Fainter pixels don't count as ink. The right end is one past the last column; a picture
  // without ink gives 0 and 0, as left then still is the width.
  constexpr int faint = 24;
  int left = picture.width, right = 0;
  for (int y = 0; y < picture.height; y++) {
    for (int x = 0; x < picture.width; x++) {
      if (picture.At(x, y).a < faint) continue;
      left = std::min(left, x);
      right = std::max(right, x + 1);
    }
  }
  return {std::min(left, right), right};
}

} // namespace

LetterSheet::LetterSheet(const EffectText& effect, const Pictures& pictures, std::vector<std::string>& complaints) {
  for (const EmitterText& word : effect.emitters) {
    for (size_t i = 0; i < word.word.size();) {
      const size_t start = i;
      if (engine::NextCharacter(word.word, i) == U' ') continue;
      Add(word, word.word.substr(start, i - start), pictures, complaints);
    }
  }
}

void LetterSheet::Add(const EmitterText& word, const std::string& letter, const Pictures& pictures,
                      std::vector<std::string>& complaints) {
  // The number is that of the cell pushed at the end, so no path for a new letter may leave before
  // that.
  const auto [place, isNew] = letters_.emplace(KeyOf(word, letter), Letter{int(cells_.size())});
  if (!isNew) return;
  // A word with fewer than three colours repeats its last one; it needs one at least.
  const auto colour = [&](size_t index) { return word.colours[std::min(index, word.colours.size() - 1)]; };
  const Pictures::Drawing drawing =
      pictures.Compose({.path = letter,
                        .names = "effect_letter",
                        .values = {{"text", letter}, {"light", colour(0)}, {"main", colour(1)}, {"deep", colour(2)}},
                        .place = word.place});
  complaints.insert(complaints.end(), drawing.complaints.begin(), drawing.complaints.end());
  std::string reason;
  std::optional<engine::Picture> picture =
      drawing.complaints.empty() ? pictures.DrawPixels(drawing, reason) : std::nullopt;
  if (!reason.empty()) complaints.push_back(word.place + ": " + reason);
  // A letter that can't be drawn still takes a cell, a clear one, or the numbers of later letters
  // would be off by one.
  if (!picture) picture = engine::Picture{1, 1, {{0, 0, 0, 0}}};

  width_ = std::max(width_, picture->width);
  height_ = std::max(height_, picture->height);
  const auto [left, right] = InkOf(*picture);
  // Ink from 30 to 80 in a picture 100 wide and 50 high gives -0.4 and 0.6.
  const float middle = float(picture->width) / 2, height = float(picture->height);
  place->second.left = (float(left) - middle) / height;
  place->second.right = (float(right) - middle) / height;
  cells_.push_back(std::move(*picture));
}

const LetterSheet::Letter* LetterSheet::Find(const EmitterText& word, char32_t letter) const {
  std::string text;
  engine::AppendUtf8(text, letter);
  const auto found = letters_.find(KeyOf(word, text));
  return found == letters_.end() ? nullptr : &found->second;
}

int LetterSheet::Columns() const {
  // As near to a square as it gets: 5 cells make 3 columns and 2 rows. Without cells it is 0, by
  // which Rows would divide.
  return int(std::ceil(std::sqrt(float(cells_.size()))));
}

// Cells are read like a page; the rows of a picture count from the bottom.
engine::Picture LetterSheet::MakePicture() const {
  engine::Picture sheet{width_ * Columns(), height_ * Rows(), {}};
  sheet.pixels.resize(size_t(sheet.width) * size_t(sheet.height), {0, 0, 0, 0});
  for (size_t i = 0; i < cells_.size(); i++) {
    const engine::Picture& cell = cells_[i];
    // With 5 cells, cell 0 goes to the upper row, at y = height_, and cell 3 starts the lower one
    // at y = 0.
    const int x = int(i) % Columns() * width_, y = (Rows() - 1 - int(i) / Columns()) * height_;
    for (int row = 0; row < cell.height; row++) {
      const auto from = cell.pixels.begin() + row * cell.width;
      std::copy_n(from, cell.width, sheet.pixels.begin() + (y + row) * sheet.width + x);
    }
  }
  return sheet;
}

} // namespace effects
