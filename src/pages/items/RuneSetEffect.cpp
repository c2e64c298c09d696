/*
 * Shows what the runes of one set give together, either as the whole list of effects or as those
 * that a number of runes reaches. Both views look the set up in the tables by its name and compare
 * the key of each effect, the number of runes it needs, with the number given. A small listener
 * also lets a list scroll only while its scroll bar is active.
 */
#include "pages/items/RuneSetEffect.h"

#include <algorithm>
#include <array>
#include <tuple>

#include "data/tables/RuneTables.h"
#include "data/tables/TextTables.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/ScrollRect.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(RuneSetEffect, go_SetLable, txt_SetName, go_SetEffect, txt_SetNum, txt_SetEffect, disableColor)
COMPONENT_FIELDS(RuneSetEffectDetail, txt_SetEffectName, go_Effect_01, txt_EffectLabel_01, txt_EffectText_01,
                 go_Effect_02, txt_EffectLabel_02, txt_EffectText_02)

// All of a set

void RuneSetEffect::Needs(engine::TemplateNeeds& needs) {
  needs.List(go_SetEffect, SetNumMax);
  needs.List(txt_SetNum, SetNumMax);
  needs.List(txt_SetEffect, SetNumMax);
}

void RuneSetEffect::OnCreated() {
  // The colours of the first line serve as those of active effects, so they are read before any
  // line is greyed.
  if (!txt_SetNum.empty() && txt_SetNum[0]) numColor_ = txt_SetNum[0]->GetColor();
  if (!txt_SetEffect.empty() && txt_SetEffect[0]) effectColor_ = txt_SetEffect[0]->GetColor();
}

void RuneSetEffect::SetRuneSetEffect(int32_t runeId, int32_t count) {
  const auto rune = ItemRuneContainer::Find(runeId);
  const auto set = rune && !rune->setName.empty() ? ItemRuneSetContainer::Find(rune->setName) : nullptr;
  Show(go_SetLable, set);
  // A negative count means that none was given: the name stands alone and no colours are set.
  SetText(txt_SetName, !set ? "" : count < 0 ? rune->setName : Words("rune_set_effect", 1, rune->setName, count));
  for (size_t i = 0; i < go_SetEffect.size(); i++) {
    const bool isThere = set && i < set->container.items.size();
    Show(go_SetEffect[i], isThere);
    if (!isThere || i >= txt_SetNum.size() || i >= txt_SetEffect.size()) continue;
    const ItemRuneSet& effect = set->container.items[i];
    SetText(txt_SetNum[i], Words("rune_set_num", 1, effect.key));
    SetText(txt_SetEffect[i], effect.description);
    if (count < 0) continue;
    // With effects for 2 and 4 runes, a count of 3 lights the first and greys the second.
    const bool isActive = count >= effect.key;
    SetColor(txt_SetNum[i], {numColor_, disableColor}, !isActive);
    SetColor(txt_SetEffect[i], {effectColor_, disableColor}, !isActive);
  }
}

void RuneSetEffectScrollbarListener::Follow(const engine::Ref<engine::ScrollRect>& list) {
  if (!list) return;
  callback = {list.Get(), [list](bool isShown) { list->vertical = isShown; }};
  // The bar reports only later changes, so its present state is applied at once.
  callback(Object().IsActive());
}

// What is active

bool RuneSetEffectDetail::SetSetEffect(const std::string& setName, int32_t count) {
  const std::array lines{std::tuple(go_Effect_01, txt_EffectLabel_01, txt_EffectText_01),
                         std::tuple(go_Effect_02, txt_EffectLabel_02, txt_EffectText_02)};
  const auto set = ItemRuneSetContainer::Find(setName);
  if (!set) return false;
  SetText(txt_SetEffectName, setName);
  const auto& effects = set->container.items;
  if (effects.size() > lines.size()) return false;
  for (size_t i = 0; i < lines.size(); i++) {
    const auto& [line, label, text] = lines[i];
    // A set with a single effect hides the second line; the size is tested first to keep the index
    // in range.
    const bool isActive = i < effects.size() && effects[i].key <= count;
    Show(line, isActive);
    if (!isActive) continue;
    SetText(label, Words("rune_set_num", 1, effects[i].key));
    SetText(text, effects[i].description);
  }
  // With effects for 2 and 4 runes, a count of 1 reaches none, and the whole object is switched
  // off.
  const bool isAny = std::ranges::any_of(effects, [&](const ItemRuneSet& effect) { return effect.key <= count; });
  Object().SetActive(isAny);
  return isAny;
}
