#pragma once

#include "Character.h"
#include "Tubes.h"

namespace figures {

// All garments and tools that there are, content/wardrobe/*.wardrobe.txt. body.wardrobe.txt tells how they are written.
class Wardrobe {
 public:
  // Both throw a TextError.
  Wardrobe(const ContentTexts& texts, const Look& look, const Rig& rig);
  void Dress(const Character& character, Rig& rig, Parts& parts) const;

  float HatHeight(const Character& character) const; // 0 without a hat

 private:
  struct Colour {
    std::string word;  // "$top-2"
    std::string place; // file and line
  };
  struct TubeRing {
    std::vector<std::pair<std::string, float>> bones; // "*_Arm" for both sides
    Ring ring;
    Colour colour;
  };
  struct Tube {
    int sides = 8;
    bool isPaired = false;
    bool isRound = false; // curved from ring to ring
    bool swings = false;  // below its first ring
    Folds folds;
    float shine = 0;      // 1 like metal, -1 glows
    bool isGlass = false; // shows only its far side, and what is in it
    std::vector<TubeRing> rings;
  };
  struct Garment {
    std::vector<std::string> hides;
    float hatHeight = 0;
    std::vector<Tube> tubes;
    Colour colour;        // of the rings that come next
    bool isSharp = false; // it has changed on the way
  };

  static void ReadHead(TextLine& line, Garment& garment);
  void ReadPart(TextLine& line, Garment& garment) const;
  TubeRing ReadRing(TextLine& line) const;
  const Garment& Find(const std::string& name) const;
  void Make(const Tube& tube, bool isLeft, const TextValues& colours, Rig& rig, Part& part) const;
  engine::Color32 Resolve(const Colour& colour, const TextValues& colours) const;

  const Look& look_;
  const Rig& rig_;
  std::map<std::string, Garment> garments_;
};

} // namespace figures
