/*
 * Turns a rune's stored record and its table row into the texts, icons and yes-or-no answers that
 * rune pages need. Nothing is kept between calls, so the caller brings the widgets and the rune
 * each time. Sub effect ids pass from SubEffectsOf to ShowSubEffects, which finds their table rows
 * and leaves the specks to ShowSpeck.
 */
#include "pages/items/RuneView.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "records/player/Items.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/RuneIcon.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/Page.h"

// Texts and icons are walked separately, so the two lists may differ in length. With two ids and
// three texts, the third text is asked for with id 0.
void RuneView::ShowSubEffects(const std::vector<int32_t>& subids, const Texts& texts, const Icons& icons) {
  const auto subidAt = [&](size_t place) { return place < subids.size() ? subids[place] : 0; };
  for (size_t i = 0; i < texts.size(); i++) SetText(texts[i], RuneManager::GetSubEffectText(subidAt(i)));
  for (size_t i = 0; i < icons.size(); i++) {
    ShowSpeck(icons[i], subidAt(i) > 0 ? ItemRuneSubEffectContainer::Find(subidAt(i)) : nullptr);
  }
}

void RuneView::ShowSpeck(const engine::Ref<SplitAlphaImage>& icon, const ItemRuneSubEffectRow* effect) {
  Show(icon, effect);
  if (!icon || !effect) return;
  const auto& specks = OutGameSettings::Current().linkResources.commonAtlas.SubEffectIcon;
  // A negative rarity becomes a huge number when cast to size_t, so this one comparison guards
  // both ends of the list. Out of range, the icon is visible but keeps its former sprite.
  if (size_t(effect->rarity) < specks.size()) icon->SetSprite(specks[size_t(effect->rarity)].Get());
}

std::vector<int32_t> RuneView::SubEffectsOf(const proto::UserRuneInfo& rune) {
  return {rune.subid1, rune.subid2, rune.subid3};
}

void RuneView::ShowIcon(const engine::Ref<RuneIcon>& icon, const proto::UserRuneInfo& rune) {
  if (!icon) return;
  icon->SetRuneData(rune.uniqid);
  icon->SetRuneLevelLabel(true);
  icon->SetRunePower(rune.lv);
}

std::string RuneView::MainEffectName(const ItemRuneRow& rune) {
  return Words("status_type", rune.paramType);
}

std::string RuneView::LevelText(const ItemRuneRow& rune, int32_t lv) {
  return Words("rune_detail", 1, lv, RuneManager::GetMaxLevelByRarity(rune.rarity));
}

bool RuneView::CanReinforce(const RuneData& rune) {
  return rune.userRune->lv < RuneManager::GetMaxLevelByRarity(rune.runeItem->rarity);
}

bool RuneView::CanRefine(const RuneData& rune) {
  return rune.runeItem->subId1 == 0;
}

void RuneView::TellRefusal(Page& page, int64_t code, const std::string& text) {
  page.CommonWarningCallbackWithMaintenance(code, text, {&page, [&page, code] {
                                                           if (code == Page::MaintenanceCode) page.PostEvent("[BACK]");
                                                         }});
}
