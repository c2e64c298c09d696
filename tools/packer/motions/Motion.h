#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/events/ProceduralEventData.h"
#include "engine/motion/AnimationClip.h"
#include "tools/packer/people/Faces.h"
#include "tools/packer/people/Rig.h"

namespace figures {

// Degrees from hanging straight down, or from standing upright.
struct Turns {
  float forward = 0, out = 0, turn = 0, lean = 0;
};

struct MotionPose {
  std::map<std::string, Turns, std::less<>> bones;
  float air = 0;    // height of the lowest foot, in metres
  std::string face; // empty: the plain one
};

// What a text tells of a motion: some poses, and what lies between them.
struct Motion {
  struct Key {
    float time = 0;
    MotionPose pose;
  };

  std::string name;
  std::string number; // by which stories ask for it and what belongs with it
  std::string place;  // file and line
  float length = 1;
  bool loops = false;
  std::vector<Key> keys;                                  // one at least
  std::vector<engine::ClipEvent> events;                  // told to the figure itself
  std::vector<ProceduralEventData::EventInfo> happenings; // on the stage, in battles
  std::vector<float> blinks;

  // From then on the camera goes that way, beside who acts or beside the first one who is hit.
  struct Cut {
    float time = 0;
    std::string camera;
    bool isOfTarget = false;
    std::string place;
  };
  std::vector<Cut> cuts;

  // Smoothly from pose to pose, and never beyond them.
  MotionPose At(float time) const;
};

// Reads the lines of a file ".motions.txt"; throws a TextError.
std::vector<Motion> ReadMotions(std::vector<TextLine> lines, const Rig& rig, const Faces& faces);

} // namespace figures
