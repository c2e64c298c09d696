#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "records/enums/Adventure.h"

class IAdventureFacade;

// What people do while a line is spoken, each at its second: "Face,0.5,mira,,Shy" and one such line for each more.
class AdventureTalkInCmds {
 public:
  // Opens mouths wider or less; without a name those of all who speak.
  class ILipFacade {
   public:
    virtual void SetRandomMouthWeightScale(const std::string& chara_name, float scale) = 0;

   protected:
    ~ILipFacade() = default;
  };

  struct Motion {
    std::string motionID, param;
  };
  struct Face {
    std::string faceType;
    bool keepLookAt = false;
    std::string speedScale;
  };
  struct Lip {
    float weightWcale = 0;
  };
  struct Cmd {
    float time = 0; // seconds after the line began
    std::string charaName;
    std::variant<Motion, Face, Lip> what;
  };

  void Setup(std::string_view commands);                  // a line begins
  void Update(IAdventureFacade* stage, ILipFacade* lips); // each frame of it
  // The line is over, maybe early: everybody is brought to where the rest of it would have led.
  void Cleanup(IAdventureFacade* stage, ILipFacade* lips);

  static std::vector<Cmd> Parse(std::string_view commands);

 private:
  void Run(const Cmd& cmd, IAdventureFacade& stage, ILipFacade* lips);

  std::vector<Cmd> cmds_;
  float time_ = 0;
  bool executedLip_ = false;
};
