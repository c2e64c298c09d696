#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "FigurePhotos.h"
#include "engine/math/Vectors.h"
#include "tools/packer/pictures/PictureSheet.h"

// What lies behind pages and cards: photos of 3D places, made soft, and of the figures that stand there. A file
// town.scenery.txt tells of the place as those of stages do, see content/README.md; beside that
//   photo day evening  0 3.4 -9  -4 40    its pictures scenery_town_day and scenery_town_evening, one for each of its
//                                         hours: from where, how far down the camera looks, its angle of view
//   stage bg_00_000_06                    all that this stage has, and its hours before those that are told here
// The picture soft_town_day of the *.svg, or else soft_day, makes it soft: in it $photo is what was taken.
class Scenery {
 public:
  explicit Scenery(const ContentTexts& texts);

  // By their names; places are plain until they are taken.
  std::map<std::string, PictureSource> Pictures(const std::string& keptFolder) const;

  // Takes the photos that are missing because what they show is new or has changed. Nobody may have a world meanwhile.
  // Returns what is wrong.
  static std::vector<std::string> TakeAll(const std::string& content, const std::string& keptFolder);

  std::vector<std::string> complaints;

 private:
  struct Photo {
    std::string place, time, digest;
    int hours = 0; // of those that the place has
    engine::Vector3 from{0};
    float pitch = 0, view = 0;

    std::string Stage() const { return "scenery_" + place; }
  };

  void Read(const ContentTexts& texts, const ContentTexts::File& file);

  std::shared_ptr<ContentTexts> places_; // as stages
  std::vector<Photo> photos_;
  FigurePhotos figures_;
};
