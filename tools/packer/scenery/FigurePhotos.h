#pragma once

#include <map>
#include <string>
#include <vector>

#include "tools/packer/pictures/PictureSheet.h"

// The 3D figures as cards, banners and pages show them. A file *.figures.txt has a line for each:
//   1 chr_001_001_01 idl_01 .5 14
// makes the picture whole_1: the model, its motion, how much of that has passed, and by how many degrees one sees it
// from its left.
class FigurePhotos {
 public:
  explicit FigurePhotos(const ContentTexts& texts);

  // By their names; without those that have to be taken first.
  std::map<std::string, PictureSource> Pictures(const std::string& keptFolder) const;

  // Takes the photos that are missing because their figure is new or has changed. Nobody may have a world meanwhile.
  // Returns what is wrong.
  std::vector<std::string> Take(const std::string& content, const std::string& keptFolder) const;

  std::vector<std::string> complaints;

 private:
  struct Photo {
    std::string name, model, motion, digest;
    float share = 0, turn = 0;
  };
  std::vector<Photo> photos_;
};
