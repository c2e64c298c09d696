/*
 * Fills lists with reward rows and, on pages that want it, brings those rows in one after the
 * other. Fill gives each row a callback that shows the reward of the index it is asked for. Rows
 * filled as hidden get alpha 0 and stay unseen until DoPlayDropListOpen passes them to
 * DoOpenDropItem, so a hidden Fill has to be followed by that call.
 */
#include "shared/quests/QuestDropListItem.h"

#include <cmath>

#include "data/tables/TextTables.h"
#include "engine/base/Hold.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/Icon.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/effect/EffectManager.h"
#include "stage/settings/InGameSettings.h"
#include "ui/Widgets.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(QuestDropListItem, cmp_Icon, go_RewardLabel, txt_RewardLabelText, cvs_Drop, twn_Drop)

QuestDropListItem::RewardItem::RewardItem(const cache::RewardSimple& reward, RewardLabel label)
    : reward(reward), label(label == RewardLabel::None ? GetRewardLabelByRewardViewType(reward.view_type) : label) {}

QuestDropListItem::RewardLabel QuestDropListItem::GetRewardLabelByRewardViewType(RewardViewType viewType) {
  if (viewType == RewardViewType::Bonus) return RewardLabel::Bonus;
  if (viewType == RewardViewType::RuneDisassemble) return RewardLabel::RuneAutoDisassemble;
  return RewardLabel::None;
}

std::string QuestDropListItem::DetailEventOf(RewardType type) {
  if (type == RewardType::GuildBattleBoost) return "OpenEventFloodCoopGuildBoostDetail";
  return type == RewardType::Rune ? "RuneDetail" : "OpenItemSimpleDetail";
}

void QuestDropListItem::Fill(const engine::Ref<DynamicList>& list, const std::vector<RewardItem>& items, Touch touch,
                             bool isHidden, const std::string& tapEvent) {
  // The callbacks run after Fill has returned, so they share one copy of the items instead of
  // pointing into the caller's vector.
  const auto kept = std::make_shared<const std::vector<RewardItem>>(items);
  ShowRows<QuestDropListItem>(list, int(items.size()), list.Get(), [=](QuestDropListItem& row) {
    row.onUpdateItem = {
        &row, [&row, kept, touch, tapEvent](int index) { row.Show((*kept)[size_t(index)], touch, tapEvent); }};
    if (isHidden) InitDropItem(row);
  });
}

// What it shows

void QuestDropListItem::Show(const RewardItem& item, Touch touch, const std::string& tapEvent) {
  ::Show(go_RewardLabel, item.label != RewardLabel::None);
  SetText(txt_RewardLabelText, Words("ingame_result_reward_label", int32_t(item.label)));
  IconDetails::SetTouch(*cmp_Icon, touch, DetailEventOf(item.reward.type), 0, tapEvent);
  cmp_Icon->SetRewardIcon(item.reward);
}

// How it comes

void QuestDropListItem::InitDropItem(DynamicListItemBase& row) {
  const auto* drop = row.As<QuestDropListItem>();
  if (!drop) return;
  drop->cvs_Drop->SetAlpha(0);
  drop->twn_Drop->StopTweens();
}

engine::Task<> QuestDropListItem::DoPlayDropListOpen(DynamicList& list) {
  if (EffectManager::isValid()) {
    EffectManager::instance()->LoadAhead(InGameSettings::Current().effect.resultDrop);
    // Also ends when the manager goes away during the wait, or the rows would never come.
    co_await engine::Until([] { return !EffectManager::isValid() || !EffectManager::instance()->isLoading(); });
  }
  const engine::Ref<DynamicList> scrolled(&list);
  // The player can't scroll vertically while the rows come. The hold keeps the former value and
  // puts it back, provided the list still exists by then.
  const engine::Hold stillness([scrolled, vertical = std::exchange(list.vertical, false)] {
    if (scrolled) scrolled->vertical = vertical;
  });
  const int count = list.settings.itemCount;
  if (count > 0 && SoundManagerEx::isValid()) SoundManagerEx::instance()->PlaySE(SoundSettings::Current().SE.getReward);
  const auto* rowRectangle =
      list.settings.itemTemplate ? list.settings.itemTemplate->Get<engine::RectTransform>() : nullptr;
  // A custom size goes before the height of the template. With neither, the height is 0 and the
  // lines can't be counted.
  const float height = list.settings.useCustomItemSize ? list.settings.customSize.y
                       : rowRectangle                  ? rowRectangle->SizeDelta().y
                                                       : 0;
  const int columns = list.settings.constraintCount;
  // Only whole lines count: a viewport of 500 with rows of 120 gives 4. Without a height or a
  // viewport the number of items stands in, so that no line is taken for unseen.
  const int seenLines = height > 0 && list.viewport ? int(std::floor(list.viewport->Size().y / height)) : count;
  for (int i = 0; i < count; i++) {
    const int line = columns > 0 ? i / columns : 0;
    const auto& rows = list.GetItemList();
    // Rows are looked up by the index they show now, and anew in each round, because the list may
    // change during the waits. An index without a row is passed over.
    const auto row = std::ranges::find_if(rows, [i](const auto& shown) { return shown && shown->nowIndex == i; });
    // The first line gets its effect even if the viewport is lower than one row, where seenLines
    // is 0.
    if (row != rows.end()) co_await DoOpenDropItem(**row, line < 1 || line < seenLines);
  }
}

engine::Task<> QuestDropListItem::DoOpenDropItem(DynamicListItemBase& row, bool isPlayEffect) {
  auto* drop = row.As<QuestDropListItem>();
  if (!drop) co_return;
  // Comes before the checks below, so that a row without motion or effect still becomes visible.
  drop->cvs_Drop->SetAlpha(1);
  if (!drop->Object().IsActive()) co_return;
  drop->twn_Drop->PlayTweens();
  // Rows below the visible part end here without the pause, so they don't hold up the end of the
  // sequence.
  if (!isPlayEffect) co_return;
  if (EffectManager::isValid()) {
    constexpr int inFront = 31999;
    EffectManager::instance()->PlayOneShot(drop->Object().LocalPosition(), InGameSettings::Current().effect.resultDrop,
                                           drop->Object().Parent(), -1, -1, inFront);
  }
  // The caller awaits this, which spaces the rows out: ten visible ones take about half a second.
  co_await engine::Seconds(0.05);
}
