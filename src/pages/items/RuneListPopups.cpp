/*
 * Holds two list pages. The first gathers the set names found among the player's runes, marks one
 * as selected and gives it back on "[YES]". The second follows a rune's lottery to the sub effects
 * it can yield and sorts them for display. The row callback of the first reads names_ and
 * selectIndex_ from the page, so a redraw of the list is enough to move the mark.
 */
#include "pages/items/RuneListPopups.h"

#include <algorithm>
#include <tuple>

#include "data/tables/TextTables.h"
#include "engine/math/StableSort.h"
#include "engine/ui/graphics/Text.h"
#include "pages/items/RuneView.h"
#include "records/player/Items.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(RuneSelectSetNamePopup, lst_SetNameList)
COMPONENT_FIELDS(RuneSetNameListItem, btn_Button, txt_SetName, go_Select, txt_SetNameSelect)
COMPONENT_FIELDS(RuneSubEffectListPopup, lst_SubEffectList)
COMPONENT_FIELDS(RuneSubEffectListItem, txt_SubEffectName, img_SubEffectIcon)

// Sets

engine::Task<> RuneSelectSetNamePopup::OnInitialize(PageEvent& ev) {
  // Entry 0 stands for all sets and is answered with an empty name. The others follow in the order
  // in which the player's runes first mention them.
  names_ = {Words("rune_filter_setname_default", 1)};
  if (const auto* runes = RuneManager::userRuneInfos()) {
    for (const auto& rune : *runes) {
      const auto row = ItemRuneContainer::Find(rune->runeid);
      const bool isNew = row && !row->setName.empty() && std::ranges::find(names_, row->setName) == names_.end();
      if (isNew) names_.push_back(row->setName);
    }
  }
  // A name that isn't in the list, such as the empty one, selects entry 0.
  const auto chosen = std::ranges::find(names_, ev.Take<RuneSetName>().name);
  selectIndex_ = chosen == names_.end() ? 0 : int32_t(chosen - names_.begin());
  FillList<RuneSetNameListItem>(lst_SetNameList, int(names_.size()), this, [this](RuneSetNameListItem& row, int index) {
    // The row's index goes out with the click and comes back as ev.id in the Select event.
    if (row.btn_Button) row.btn_Button->clickEventID = index;
    SetText(row.txt_SetName, names_[size_t(index)]);
    SetText(row.txt_SetNameSelect, names_[size_t(index)]);
    Show(row.go_Select, index == selectIndex_);
  });
  return {};
}

bool RuneSelectSetNamePopup::OnEvent(PageEvent& ev) {
  if (ev.name == "Select") {
    selectIndex_ = ev.id;
    lst_SetNameList->UpdateAllItem();
    return true;
  }
  if (ev.name == "[YES]") ev.Give(RuneSetName{selectIndex_ > 0 ? names_.at(size_t(selectIndex_)) : ""});
  return Page::OnEvent(ev);
}

// Sub effects

engine::Task<> RuneSubEffectListPopup::OnInitialize(PageEvent& ev) {
  const auto rune = ItemRuneContainer::Find(ev.id);
  // An unknown rune, an empty lottery name or a missing lottery leaves the list empty.
  const auto lots = rune && !rune->lotName.empty() ? ItemRuneSubLotteryContainer::Find(rune->lotName) : nullptr;
  std::vector<const ItemRuneSubEffectRow*> effects;
  if (lots) {
    for (const ItemRuneSubLottery& lot : lots->container.items) {
      if (const auto effect = ItemRuneSubEffectContainer::Find(lot.key)) effects.push_back(effect);
    }
  }
  engine::StableSort(effects, [](const auto* a, const auto* b) {
    const auto place = [](const ItemRuneSubEffectRow& effect) {
      // Defence stands before support.
      const StatusType type = effect.paramType == StatusType::Def       ? StatusType::Support
                              : effect.paramType == StatusType::Support ? StatusType::Def
                                                                        : effect.paramType;
      return std::tuple(-int32_t(effect.rarity), type, effect.effectType, -effect.effectValue);
    };
    return place(*a) < place(*b);
  });
  FillList<RuneSubEffectListItem>(
      lst_SubEffectList, effects, this, [](RuneSubEffectListItem& row, const ItemRuneSubEffectRow* effect) {
        // ShowSubEffects works on lists, so the single effect is passed as a list of one.
        RuneView::ShowSubEffects({effect->key}, row.txt_SubEffectName, row.img_SubEffectIcon);
      });
  return {};
}
