#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "game/items/RuneManager.h"
#include "ui/WidgetClasses.h"

class Page;
class RuneIcon;

// What all pages about runes show of one.
namespace RuneView {

using Texts = std::vector<engine::Ref<engine::Text>>;
using Icons = std::vector<engine::Ref<SplitAlphaImage>>;

// Each in its place, with a speck in the colour of its rarity; 0 leaves a place empty.
void ShowSubEffects(const std::vector<int32_t>& subids, const Texts& texts, const Icons& icons);
void ShowSpeck(const engine::Ref<SplitAlphaImage>& icon, const ItemRuneSubEffectRow* effect); // null for none
std::vector<int32_t> SubEffectsOf(const proto::UserRuneInfo& rune);

void ShowIcon(const engine::Ref<RuneIcon>& icon, const proto::UserRuneInfo& rune); // with its level
std::string MainEffectName(const ItemRuneRow& rune);
std::string LevelText(const ItemRuneRow& rune, int32_t lv); // "Lv.3/15"

bool CanReinforce(const RuneData& rune);
bool CanRefine(const RuneData& rune); // not one whose sub effects are always the same

void TellRefusal(Page& page, int64_t code, const std::string& text); // maintenance closes the page, too

} // namespace RuneView
