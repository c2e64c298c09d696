#include "EffectKind.h"

#include <set>

#include "EffectAssets.h"
#include "tools/packer/TextKind.h"

void ListEffects(TextAssets& assets) {
  if (assets.texts->Find(".effects.txt").empty()) return;
  const auto made = std::make_shared<const effects::EffectAssets>(*assets.texts, assets.pictures);
  assets.complaints.insert(assets.complaints.end(), made->complaints.begin(), made->complaints.end());
  const std::string digest = made->Digest(*assets.texts);
  for (const effects::EffectText& effect : made->effects) {
    // Capturing made keeps alive the vector into which effect refers; all functions share that one
    // object.
    assets.assets.push_back({"off/one/effect/" + effect.name, effect.place, digest,
                             [made, &effect](Conversion& conversion) { made->Convert(effect, conversion); }});
  }
}

static const TextKind effectKind(ListEffects);

void ListSilence(TextAssets& assets) {
  // A set, so a sound of several effects is listed once.
  std::set<std::string> sounds;
  for (const effects::EffectText& effect : effects::EffectAssets(*assets.texts, assets.pictures).effects) {
    for (const effects::EffectText::Sound& sound : effect.sounds) sounds.insert(sound.name + ".sab");
  }
  for (const std::string& name : sounds) {
    // The name is copied, as the set is gone when this runs.
    assets.assets.push_back({"xor/one/se/" + name, name, "",
                             [name](Conversion& conversion) { conversion.Add(AssetType::Text, name, ""); }});
  }
}
