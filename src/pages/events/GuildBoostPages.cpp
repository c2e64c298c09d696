/*
 * Fills the pages about the boosts that a guild finds in floods. The lists come from Floods(), and
 * the table behind GuildBoostContainer adds rarity and kind of effect. Both list pages fill their
 * lists in OnPretreat through ShowBoosts, and a row puts the shared event name and the id of its
 * boost into its button. That event leads to CommonGuildBoostDetail::Open, which finds out the
 * boost and passes its id to a new page. Rows and detail page share ShowPicture and ShowEffect, so
 * a boost looks the same in both.
 */
#include "pages/events/GuildBoostPages.h"

#include <algorithm>

#include "data/tables/GuildTables.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/text/Format.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/rewards/RewardManager.h"
#include "records/player/Events.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/ItemIcon.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(EventFloodCoopSeasonChangeListItem, cmp_Icon, btn_Button, txt_Name, go_NormalRareBase, go_RareBase)
COMPONENT_FIELDS(EventFloodCoopGuildBoostListItem, go_EffectParam, txt_EffectParam, go_Overlay, txt_OverlayText,
                 clr_EffectParamNormalColor, clr_EffectParamFullColor)
COMPONENT_FIELDS(EventFloodCoopGuildBoost, lst_NormalGuildBoostList, lst_RareGuildBoostList, txt_Message,
                 cantVerticalScrollCount)
COMPONENT_FIELDS(EventFloodCoopSeasonChange, go_RareGuildBoost, lst_RareGuildBoostList, txt_SeasonMessage, txt_Message,
                 cantVerticalScrollCount)
COMPONENT_FIELDS(CommonGuildBoostDetail, cmp_Icon, txt_Name, txt_Info, go_EffectParam, txt_EffectParam,
                 clr_EffectParamNormalColor, clr_EffectParamFullColor)

namespace {

using GuildBoosts = EventFloodCoopManager::GuildBoosts;

// As a reward a bare id is enough for the icon and for the name and description of RewardManager.
// The 1 is not seen, since ShowPicture hides the number.
cache::RewardSimple RewardOf(int32_t boostId) {
  return {.type = RewardType::GuildBattleBoost, .id = boostId, .num = 1};
}

// Its picture alone: how much of it there is stands beside it.
void ShowPicture(const engine::Ref<Icon>& icon, const cache::RewardSimple& reward) {
  if (!icon) return;
  icon->SetRewardIcon(reward);
  if (icon->num) icon->num->SetVisble(false);
}

// How far the guild has raised it, of how far it can rise.
void ShowEffect(int32_t boostId, const engine::Ref<engine::SceneObject>& place, const engine::Ref<engine::Text>& text,
                const std::vector<engine::Color>& colors) {
  // It takes both the table's row and the guild's own boost. If either is missing the place is
  // hidden, and text and colour stay as they were.
  const auto row = GuildBoostContainer::Find(boostId);
  const auto boost = Floods().GetGuildBoost(boostId);
  Show(place, row && boost);
  if (!row || !boost) return;
  // A value beyond the max counts as the max, so the comparison for the colour below holds for it
  // too. std::clamp needs a max of at least 0.
  const int32_t max = Floods().GetGuildBoostMax(boostId), value = std::clamp(boost->value, 0, max);
  const bool isRate = row->boostEffectType == BattleBoostEffectType::ParamRate;
  // Rates are whole numbers of tenths, handed over as whole part and digit: 125 of 300 gives 12,
  // 5, 30 and 0. Other kinds are written as they are, such as "3 / 10".
  SetText(text, isRate ? Words("common_guild_boost_detail", 1, value / 10, value % 10, max / 10, max % 10)
                       : engine::Format("{0} / {1}", value, max));
  // The colours come as normal, then full. With a max of 0 the value is 0 too and counts as full.
  SetColor(text, colors, value == max);
}

// Show is not virtual, so the type of the row is a template argument: it decides at compile time
// whose Show runs. The lambda holds its own copy of the boosts, because the caller's list may be a
// local one that ends before a row is filled.
template <class Row>
void ShowBoosts(const engine::Ref<DynamicList>& list, const engine::Tracked* owner, const GuildBoosts& boosts,
                int32_t fitting) {
  FillList<Row>(list, int(boosts.size()), owner, [boosts](Row& row, int index) { row.Show(boosts[size_t(index)]); });
  // With room for 3, three boosts lie still and a fourth makes the list scroll.
  if (list) list->vertical = int32_t(boosts.size()) > fitting;
}

// Made with the program's static objects, so the event is bound before one of these pages has been
// opened.
const SharedPageEvent detail(CommonGuildBoostDetail::BtnEventName, CommonGuildBoostDetail::Open);

} // namespace

// Rows

void EventFloodCoopSeasonChangeListItem::Show(const Boost& boost) {
  // Without a row in the table neither base is touched below, and both keep the state they had.
  const cache::RewardSimple reward = RewardOf(boost.boostId);
  ShowPicture(cmp_Icon, reward);
  SetText(txt_Name, RewardManager::instance()->GetRewardName(reward));
  if (const auto row = GuildBoostContainer::Find(boost.boostId)) {
    ::Show(go_NormalRareBase, row->rarity <= Rarity::N);
    ::Show(go_RareBase, row->rarity > Rarity::N);
  }
  // The id goes along for Open, which falls back on it when it finds no boost's icon near the
  // button.
  btn_Button->clickEventName = CommonGuildBoostDetail::BtnEventName;
  btn_Button->clickEventID = boost.boostId;
}

// This hides the Show of the base class and does not override it, so it must be called on this
// very type. The base part runs first and sets the button that is locked below.
void EventFloodCoopGuildBoostListItem::Show(const Boost& boost) {
  EventFloodCoopSeasonChangeListItem::Show(boost);
  ShowEffect(boost.boostId, go_EffectParam, txt_EffectParam, {clr_EffectParamNormalColor, clr_EffectParamFullColor});
  // In season 2 a boost of season 3 is covered and its button locked, while those of seasons 1 and
  // 2 are open.
  const bool isLater = boost.season > Floods().GetCurrentSeason();
  ::Show(go_Overlay, isLater);
  SetUsable(btn_Button, !isLater);
  const auto& event = Floods().eventTopCache;
  // Without the event's data, or with no window for that season, the overlay gets an empty text.
  // The test for empty must come before front().
  const auto windows = event ? EventTopCacheInfoEx::GetFloodCoopSeasonScheduleList(*event, boost.season) : std::nullopt;
  const bool hasWindow = windows && !windows->empty();
  SetText(txt_OverlayText, hasWindow ? ScheduleSimpleEx::ToStartString(windows->front(), Words("guild_boost_detail", 1),
                                                                       Words("guild_boost_detail", 2))
                                     : "");
}

// The guild's

engine::Task<> EventFloodCoopGuildBoost::OnPretreat(PageEvent&) {
  using Row = EventFloodCoopGuildBoostListItem;
  SetText(txt_Message, Words("guild_boost_detail", 3));
  ShowBoosts<Row>(lst_NormalGuildBoostList, this, Floods().normalBoostRewardList, cantVerticalScrollCount);
  ShowBoosts<Row>(lst_RareGuildBoostList, this, Floods().rareBoostRewardList, cantVerticalScrollCount);
  return {};
}

// The back key comes here as an event, as OnBackKey says. Page gets the event as well, whatever
// the closing did with it.
bool EventFloodCoopGuildBoost::OnEvent(PageEvent& ev) {
  PageManager::CloseByKeyOrBlocker(ev);
  return Page::OnEvent(ev);
}

// Of a new season

engine::Task<> EventFloodCoopSeasonChange::OnPretreat(PageEvent& ev) {
  // An event with id 4 shows season 4; 0 or less means the present season.
  const int32_t season = ev.id > 0 ? ev.id : Floods().GetCurrentSeason();
  const auto& all = Floods().seasonRareBoostRewardTable;
  const auto found = all.find(season);
  // A season that the table lacks is treated like one without rare boosts: text 3 in place of 2,
  // the group hidden, and a list of no rows.
  const GuildBoosts boosts = found == all.end() ? GuildBoosts() : found->second;
  SetText(txt_SeasonMessage, Words("flood_coop_season_change", 1, season));
  SetText(txt_Message, Words("flood_coop_season_change", boosts.empty() ? 3 : 2));
  Show(go_RareGuildBoost, !boosts.empty());
  ShowBoosts<EventFloodCoopSeasonChangeListItem>(lst_RareGuildBoostList, this, boosts, cantVerticalScrollCount);
  return {};
}

bool EventFloodCoopSeasonChange::OnEvent(PageEvent& ev) {
  PageManager::CloseByKeyOrBlocker(ev);
  return Page::OnEvent(ev);
}

// One of them

void CommonGuildBoostDetail::Open(PageEvent& ev) {
  // An icon around the sender goes before one inside it. If it shows a boost, its id wins over
  // that of the event; an icon of another kind is passed over in favour of the event's id. Without
  // a sender nothing opens.
  if (!ev.sender) return;
  const auto* icon = ev.sender->GetAbove<ItemIcon>();
  if (!icon) icon = ev.sender->GetBelow<ItemIcon>();
  const bool isBoost = icon && icon->rewardType() == RewardType::GuildBattleBoost;
  const PageEvent::Var opening = PageEvent::Make();
  opening->id = isBoost ? icon->itemId() : ev.id;
  PageManager::instance()->systemContext->Change("CommonGuildBoostDetail", opening.obj());
}

// The id is the one that Open put into the new event.
engine::Task<> CommonGuildBoostDetail::OnInitialize(PageEvent& ev) {
  const cache::RewardSimple reward = RewardOf(ev.id);
  ShowPicture(cmp_Icon, reward);
  SetText(txt_Name, RewardManager::instance()->GetRewardName(reward));
  SetText(txt_Info, RewardManager::instance()->GetRewardDescription(reward));
  ShowEffect(ev.id, go_EffectParam, txt_EffectParam, {clr_EffectParamNormalColor, clr_EffectParamFullColor});
  return {};
}

bool CommonGuildBoostDetail::OnEvent(PageEvent& ev) {
  // A tap on the icon of this page ends here and is not handed to Page, so no further detail page
  // opens from it.
  return ev.name == "OpenItemDetail" || Page::OnEvent(ev);
}
