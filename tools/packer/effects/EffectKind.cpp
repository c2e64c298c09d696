#include "EffectKind.h"

#include "EffectAssets.h"
#include "tools/packer/TextKind.h"

void ListEffects(TextAssets& assets) {
  if (assets.texts->Find(".effects.txt").empty()) return;
  const auto made = std::make_shared<const effects::EffectAssets>(*assets.texts, assets.pictures);
  assets.complaints.insert(assets.complaints.end(), made->complaints.begin(), made->complaints.end());
  const std::string digest = made->Digest(*assets.texts);
  for (const effects::EffectText& effect : made->effects) {
    assets.assets.push_back({"off/one/effect/" + effect.name, effect.place, digest,
                             [made, &effect](Conversion& conversion) { made->Convert(effect, conversion); }});
  }
}

static const TextKind effectKind(ListEffects);
