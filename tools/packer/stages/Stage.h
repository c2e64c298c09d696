#pragma once

#include "Furnisher.h"
#include "Ground.h"
#include "Hours.h"
#include "tools/packer/texts/ContentTexts.h"

namespace stages {

// What all stages share.
struct StageKit {
  Look look;
  Palette palette{look};
  Things things;
  std::vector<Hours> hours;

  explicit StageKit(const ContentTexts& texts); // throws a TextError
  StageKit(const StageKit&) = delete;
};

// Where somebody stands in the room, and the camera before them.
struct StagePoint {
  Vector3 place;
  float yaw = 0;
  float cameraDistance = 3, cameraHeight = 1.4f, cameraTurn = 0;
  Vector2 cameraShift;
};

// A place as its *.stage.txt tells it.
class Stage {
 public:
  // Throws a TextError.
  Stage(const StageKit& kit, const std::vector<TextLine>& lines);

  StageMesh mesh;
  std::map<int, StageMesh> seasons; // what stands in the room only then
  StageMesh water;
  std::vector<Hours> hours; // one at least
  std::vector<StagePoint> points;
  Vector3 lightAngles{38, 150, 0}; // in which the sun shines
  Vector3 TowardsSun() const;
  void Light();

 private:
  // How things of a line stand, besides their places.
  struct Placing {
    float turn = 0, size = 1, up = 0;
    explicit Placing(TextLine& line);
  };

  void TakeHours(const StageKit& kit, TextLine& line);
  void Furnish(const std::string& word, TextLine& line);
  void AddPoint(TextLine& line);
  void AddRow(TextLine& line);
  void AddRing(TextLine& line);
  void AddSome(TextLine& line);
  void AddPaving(TextLine& line);
  void AddRidge(TextLine& line);
  void Put(const std::string& name, const Vector2& place, const Placing& placing, float turn, const TextLine& line);

  Ground ground_;
  Furnisher furnisher_;
};

} // namespace stages
