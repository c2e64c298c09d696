#include "pages/items/RuneSetEffect.h"

#include "data/tables/RuneTables.h"
#include "data/tables/TextTables.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/ui/graphics/Text.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(RuneSetEffect, go_SetLable, txt_SetName, go_SetEffect, txt_SetNum, txt_SetEffect)

void RuneSetEffect::Needs(engine::TemplateNeeds& needs) {
  needs.List(go_SetEffect, SetNumMax);
  needs.List(txt_SetNum, SetNumMax);
  needs.List(txt_SetEffect, SetNumMax);
}

void RuneSetEffect::SetRuneSetEffect(int32_t runeId) {
  const auto rune = ItemRuneContainer::Find(runeId);
  const auto set = rune && !rune->setName.empty() ? ItemRuneSetContainer::Find(rune->setName) : nullptr;
  Show(go_SetLable, set);
  SetText(txt_SetName, set ? rune->setName : "");
  for (size_t i = 0; i < go_SetEffect.size(); i++) {
    const bool isThere = set && i < set->container.items.size();
    Show(go_SetEffect[i], isThere);
    if (!isThere) continue;
    const ItemRuneSet& effect = set->container.items[i];
    if (i < txt_SetNum.size()) SetText(txt_SetNum[i], Words("rune_set_num", 1, effect.key));
    if (i < txt_SetEffect.size()) SetText(txt_SetEffect[i], effect.description);
  }
}
