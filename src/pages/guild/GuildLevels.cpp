/*
 * Tells what each guild level brings, in a list of all levels and in one of those just gained.
 * GuildLevelReward builds the text of a level by comparing its table row with the one before.
 * ShowLevels makes a list row of each text, as high as its lines need, and Refresh writes it into
 * the item. Both pages differ only in the range, the focus and the spare room they pass.
 */
#include "pages/guild/GuildLevels.h"

#include <algorithm>

#include "data/tables/GuildTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildInfoEx.h"
#include "game/guild/GuildManager.h"
#include "records/data/Guilds.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicElements.h"
#include "ui/widgets/SliderEx.h"

COMPONENT_FIELDS(GuildLevelDetailListItem, txt_Level, txt_Reward, go_Get)
COMPONENT_FIELDS(GuildLevelDetail, txt_GuildLevel, txt_Exp, sld_Exp, lst_RewardList)
COMPONENT_FIELDS(GuildLevelUp, txt_BeforeLevel, txt_AfterLevel, txt_GuildLevel, lst_RewardList)

std::string GuildLevelReward(int32_t level) {
  if (level <= 1) return Words("guild_rank_reward", 2);
  // Gains are differences, so both rows are needed; if either is missing, a general text takes
  // their place.
  const auto former = GuildRankContainer::Find(level - 1), reached = GuildRankContainer::Find(level);
  if (!former || !reached) return Words("guild_rank_reward", 1);
  std::string lines;
  const auto add = [&lines](int32_t text, const auto& value) {
    lines += (lines.empty() ? "" : "\n") + Words("guild_rank_reward", text, value);
  };
  struct Gain {
    int32_t text;
    int32_t GuildRankRow::*column;
    int32_t unit; // rates stand in thousandths, and are told in percent
  };
  static constexpr Gain gains[] = {{8, &GuildRankRow::maxMemberNum, 1},
                                   {3, &GuildRankRow::moneyGuildRate, 1},
                                   {4, &GuildRankRow::expCardRate, 10},
                                   {5, &GuildRankRow::moneyRate, 10},
                                   {6, &GuildRankRow::itemDropRate, 10}};
  for (const Gain& gain : gains) {
    // A rate going from 50 to 75 gives 25 / 10 = 2 percent, as whole numbers drop the rest. A gain
    // under one percent becomes 0 and gets no line.
    const int32_t more = ((*reached).*gain.column - (*former).*gain.column) / gain.unit;
    if (more > 0) add(gain.text, more);
  }
  if (const auto title = GuildTitleContainer::Find(reached->guildTitleid)) add(7, title->title);
  return lines;
}

namespace {

using Data = GuildLevelDetailListItem::GuildLevelDetailListData;

// Rows with many lines are higher: from the third one on, but for the lines that have room anyway.
void ShowLevels(const engine::Ref<DynamicElements>& list, int32_t first, int32_t last, int32_t focused, int32_t room) {
  constexpr int32_t addNewLineCount = 3;
  constexpr float newLinePosY = 34, spaceY = 20;
  if (!list) return;
  const proto::GuildInfo* own = GuildManager::instance()->myGuildInfo();
  list->ClearElements();
  engine::Vector2 total{0}, place{0};
  for (int32_t level = first; level <= last; level++) {
    const std::string reward = GuildLevelReward(level);
    const auto lines = 1 + int32_t(std::ranges::count(reward, '\n'));
    engine::Vector2 size = list->GetModelElementSize(0);
    // With room 0, two lines add nothing, three add 34 and four add 68. With room 1 the growth
    // starts at the fourth line.
    size.y += spaceY + newLinePosY * float(std::max(lines - addNewLineCount + 1 - room, 0));
    // Without a guild no level is marked as reached.
    const auto data = std::make_shared<Data>(Data{level, reward, own && level <= own->rank});
    list->AddElement(0, total, place, level, data, size);
    // Moved on by hand, because the rows differ in height.
    place.y += size.y;
  }
  list->ApplyElements(total);
  // The focus is a row, not a level: level 5 in a list that begins at 4 is row 1.
  list->SetFocus(focused - first, 0);
  list->RefreshAllInstance();
}

} // namespace

void GuildLevelDetailListItem::Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) {
  if (const auto data = element.obj.GetShared<Data>()) {
    SetText(txt_Level, Words("guild_info", 3, data->level));
    SetText(txt_Reward, data->drawReward);
    Show(go_Get, data->isGetRank);
  }
  DynamicElementBase::Refresh(view, elementIndex, element);
}

engine::Task<> GuildLevelDetail::OnInitialize(PageEvent&) {
  const proto::GuildInfo* own = GuildManager::instance()->myGuildInfo();
  if (own) {
    const int32_t reached = GuildInfoEx::GetRankTotalExp(*own);
    // If the level starts at 1000, the next at 1500 and the guild has 1200, then span is 500 and
    // gained 200: 300 are missing and the gauge stands at 0.4. A span below 1 shows 0 for both,
    // and keeps the division from a zero.
    const int32_t span = GuildInfoEx::GetNextRankTotalExp(*own) - reached, gained = own->total_exp - reached;
    SetNumber(txt_GuildLevel, own->rank);
    SetNumber(txt_Exp, span < 1 ? 0 : span - gained);
    sld_Exp->SetValue(span < 1 ? 0 : float(gained) / float(span));
  }
  const auto ranks = GuildRankContainer::instance();
  // Takes the ranks to be numbered from 1 without gaps, so that their count is the last level.
  // Without a table the last level is 0 and the list stays empty.
  ShowLevels(lst_RewardList, 1, ranks ? int32_t(ranks->items.size()) : 0, own ? own->rank : 1, 0);
  return {};
}

engine::Task<> GuildLevelUp::OnInitialize(PageEvent& ev) {
  const proto::GuildInfo* own = GuildManager::instance()->myGuildInfo();
  const int32_t after = own ? own->rank : 1;
  SetNumber(txt_BeforeLevel, ev.id);
  SetNumber(txt_AfterLevel, after);
  SetNumber(txt_GuildLevel, after);
  // ev.id is the level before the rise: from 3 to 5, the list shows 4 and 5 and focuses on 4.
  ShowLevels(lst_RewardList, ev.id + 1, after, ev.id + 1, 1);
  return {};
}
