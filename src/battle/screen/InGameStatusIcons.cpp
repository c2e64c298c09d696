/*
 * Turns the condition and parameter records of a card into sorted icon entries and shows them in a
 * fixed number of slots, page by page when they don't all fit. UpdateIcon builds two lists from
 * the same records, one merged by category and one with each entry by itself, then requests the
 * pictures and refreshes the viewers and the slots. Pictures arrive through callbacks, which
 * refresh both again. The base row owns the paging and reaches the icons through its virtual
 * methods.
 */
#include "battle/screen/InGameStatusIcons.h"

#include <algorithm>

#include "battle/screen/BattleMotions.h"
#include "battle/screen/InGameAssetLoaders.h"
#include "battle/screen/InGameStatusIconViewer.h"
#include "battle/state/InGameManager.h"
#include "engine/math/StableSort.h"
#include "engine/text/Strings.h"
#include "settings/FeatureSettings.h"
#include "stage/settings/InGameSettings.h"
#include "ui/Widgets.h"
#include "ui/text/TextEx.h"
#include "ui/tweens/TweenTargets.h"

COMPONENT_FIELDS(InGameStatusIcons, img_State, viewers, txt_Action)

using Entries = std::vector<InGameStateIconData>;

namespace {

InGameStateIconData Entry(const InGameCard& card, const CommonMsgPackGen::BattleBuffInfo& info, std::string unknown) {
  InGameStateIconData entry{
      .turn = info.turn, .name = unknown, .desc = unknown, .useCount = info.use_count, .order = info.order};
  // Without a row for the function, the name and description keep the caller's fallback and iconId
  // stays empty, so LoadIcons requests nothing for the entry.
  if (const auto* func = card.manager.playerGame->GetSkillCustomFuncCsv(info.func_id)) {
    entry.iconId = func->icon_id;
    entry.name = func->name;
    entry.desc = func->description;
  }
  return entry;
}

int Compare(int32_t a, int32_t b) {
  return a < b ? -1 : a > b;
}

} // namespace

// The entries

Entries InGameStateIconData::Of(const InGameCard& card) {
  Entries entries;
  for (const auto* conditions : {&card.param().battle_conditions, &card.param().resist_conditions}) {
    for (const CommonMsgPackGen::BattleCondition& condition : *conditions) {
      entries.push_back(Entry(card, condition.info, "Unknown"));
      entries.back().stateType = condition.battle_condition;
    }
  }
  for (const CommonMsgPackGen::BattleParam& param : card.param().battle_params) {
    entries.push_back(Entry(card, param.info, ""));
    entries.back().buffType = param.battle_param;
    entries.back().isPer = param.is_per == 1;
    entries.back().priority = 1;
  }
  return entries;
}

bool InGameStateIconData::IsSameCategory(const InGameStateIconData& other) const {
  const auto hasType = [](const InGameStateIconData& entry) {
    return entry.stateType != BattleConditionType::None || entry.buffType != BattleParamType::None;
  };
  // An entry with neither type matches nothing, not even itself, so Combine never merges it and
  // SortLike finds no place for it.
  if (!hasType(*this) || !hasType(other)) return false;
  const bool isSameState = stateType == other.stateType, isSameBuff = buffType == other.buffType;
  // With the feature on, both types must match. With it off one is enough: two conditions both
  // leave buffType at its default, so only the icon and isPer tell them apart.
  const bool isSameType =
      FeatureEx::IsFix(Feature::Type::InGameFixStatusIconsCmp) ? isSameState && isSameBuff : isSameState || isSameBuff;
  return isSameType && iconId == other.iconId && isPer == other.isPer;
}

int InGameStateIconData::Comp(const InGameStateIconData& a, const InGameStateIconData& b) {
  if (const int turn = Compare(a.turn, b.turn)) return turn;
  // The arguments are swapped so that the higher priority comes first: of two entries with 3 turns
  // left, a value (1) precedes a condition (0).
  if (const int priority = Compare(b.priority, a.priority)) return priority;
  return Compare(a.order, b.order);
}

Entries InGameStateIconData::Combine(const Entries& all) {
  Entries combined;
  for (const InGameStateIconData& entry : all) {
    const auto same =
        std::ranges::find_if(combined, [&](const InGameStateIconData& one) { return one.IsSameCategory(entry); });
    if (same == combined.end()) {
      combined.push_back(entry);
    } else {
      // The first entry of a category keeps its name, description, order and use count. Turns 2
      // and 5 become one entry with turn 5 and effectNum 2.
      same->turn = std::max(same->turn, entry.turn);
      same->effectNum += entry.effectNum;
    }
  }
  // Sorting has to wait until all are merged, because a merge can raise the turn, which is the
  // first sort key.
  engine::StableSort(combined, &Comp);
  return combined;
}

Entries InGameStateIconData::SortLike(const Entries& combined, Entries all) {
  const auto placeOf = [&](const InGameStateIconData& entry) {
    const auto same =
        std::ranges::find_if(combined, [&](const InGameStateIconData& one) { return one.IsSameCategory(entry); });
    return same == combined.end() ? -1 : int32_t(same - combined.begin());
  };
  // The place of the category decides first, and Comp only within it. With A lasting 2 and 5 turns
  // and B 3, the merged order is B, A, so this gives B3, A2, A5. Entries without a category get -1
  // and lead.
  engine::StableSort(all, [&](const InGameStateIconData& a, const InGameStateIconData& b) {
    const int place = Compare(placeOf(a), placeOf(b));
    return place ? place : Comp(a, b);
  });
  return all;
}

// Pages

void InGameStatusIconRow::ShowIcons() {
  const size_t slots = SlotCount(), icons = IconCount();
  const bool isPaging = slots > 0 && slots < icons;
  // Starts over after the last page, or when the list has shrunk below the current one. With 3
  // slots and 7 icons first_ runs 0, 3, 6, and then 9 falls back to 0.
  if (!isPaging || first_ >= icons) first_ = 0;
  for (size_t slot = 0; slot < slots; slot++) {
    // Each slot is hidden before it is filled, so the rest of a short last page and icons without
    // a picture leave no old image behind.
    HideSlot(slot);
    if (first_ + slot < icons) FillSlot(slot, first_ + slot, isPaging);
  }
  TweenGroup* page = BattleMotions::Find(&Object(), "Page");
  if (!page) return;
  if (!isPaging) {
    page->StopTweens();
    // The motion may be stopped halfway through a fade, so its canvas groups are set back to full
    // alpha.
    for (const TweenAction& tween : page->tweenArray) {
      auto* group = dynamic_cast<engine::CanvasGroup*>(const_cast<TweenAction&>(tween).Target());
      if (group) group->SetAlpha(1);
    }
  } else if (!page->isPlaying()) {
    BattleMotions::Play(page, {this, &InGameStatusIconRow::TurnPage});
  }
}

void InGameStatusIconRow::TurnPage() {
  first_ += SlotCount();
  ShowIcons();
}

// The icons of a card

const Entries& InGameStatusIcons::order() const {
  const bool isEachShown = InGameSettings::Current().feature.isEnabledStatusIconEffectNum;
  // IconCount and FillSlot both go through this choice, so an index is used on the list it was
  // counted from.
  return isEachShown ? orderListNotUnique_ : orderList_;
}

void InGameStatusIcons::UpdateIcon(InGameCard* card) {
  if (!card) return;
  Entries all = InGameStateIconData::Of(*card);
  orderList_ = InGameStateIconData::Combine(all);
  orderListNotUnique_ = InGameStateIconData::SortLike(orderList_, std::move(all));
  LoadIcons(*card);
  UpdateViewers();
  ShowIcons();
}

void InGameStatusIcons::LoadIcons(InGameCard& card) {
  for (const StateIconData& entry : orderList_) {
    const std::string id = engine::ToLower(entry.iconId);
    // The empty entry marks the id as requested, so later updates don't load it again. Ids are in
    // lower case, which lets spellings that differ in case share one picture. The merged list
    // suffices, since merged entries have the same iconId.
    if (id.empty() || !sprites_.try_emplace(id).second) continue;
    InGameAssetLoaders::Of(card.manager)
        .LoadStatusIcon(id, {this, [this, id](engine::Sprite* sprite, engine::Texture* alpha) {
                               sprites_[id] = {sprite, alpha};
                               UpdateViewers();
                               ShowIcons();
                             }});
  }
}

ImageEx::SpriteData InGameStatusIcons::GetIconSpriteData(std::string_view iconId) const {
  const auto found = sprites_.find(engine::ToLower(iconId));
  return found != sprites_.end() ? found->second : ImageEx::SpriteData();
}

void InGameStatusIcons::HideSlot(size_t slot) {
  Hide(img_State[slot]);
}

void InGameStatusIcons::FillSlot(size_t slot, size_t icon, bool isPaging) {
  const ImageEx::SpriteData picture = GetIconSpriteData(order()[icon].iconId);
  ImageEx* image = img_State[slot].Get();
  // The slot stays hidden until its picture has come; the callback in LoadIcons then calls
  // ShowIcons again.
  if (!image || !picture.sprite) return;
  image->SetSpriteData(picture);
  if (!isPaging) TweenTargets::SetAlpha(*image, 1);
  image->Object().SetActive(true);
}

void InGameStatusIcons::UpdateViewers() {
  int shown = 0;
  for (const auto& viewer : viewers) {
    if (!viewer) continue;
    viewer->UpdateIcon();
    shown += viewer->Object().IsActiveSelf();
  }
  if (viewers.empty()) return;
  constexpr int upperRow = 0, lowerRow = 6; // of three anchors each
  // The remainder by 3 keeps the column and drops the row. Anchor 4 gives 1, which becomes 7 in
  // the lower row with fewer than two viewers active, and stays 1 in the upper row with two or
  // more.
  txt_Action->SetAlignment(engine::TextAnchor(int(txt_Action->Alignment()) % 3 + (shown < 2 ? lowerRow : upperRow)));
}
