#pragma once

#include <memory>
#include <string>
#include <vector>

#include "EffectTexts.h"
#include "tools/packer/Conversion.h"
#include "tools/packer/people/Rig.h"
#include "tools/packer/pictures/Pictures.h"

namespace effects {

// Makes what the game loads of the effects' texts.
class EffectAssets {
 public:
  EffectAssets(const ContentTexts& texts, std::shared_ptr<const Pictures> pictures);

  std::vector<EffectText> effects;
  std::vector<std::string> complaints;

  // Tells apart all that they are made of.
  std::string Digest(const ContentTexts& texts) const;
  // A template with the effect's name, its materials, and a texture when it has words.
  void Convert(const EffectText& effect, Conversion& conversion) const;

 private:
  std::shared_ptr<const Pictures> pictures_;
  std::unique_ptr<const figures::Rig> rig_; // for effects on bones; null when it is broken
};

} // namespace effects
