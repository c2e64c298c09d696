/*
 * Holds the data of an event page as plain records. A shared header carries id, type, banner and
 * schedule, small records add what one sort of event needs, and EventTopCache gathers them, one
 * list per sort. Readers go from the top down: choose a list, take an element, read its header,
 * then its extras. DESCRIBE is handed each struct's name and its fields in declared order, so that
 * order and those names matter as much as the types. Element types stand above the records that
 * hold them by value. Nothing here checks ids, ranges or duplicates, and a list may be empty.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/enums/Cards.h"
#include "records/enums/EventBattles.h"
#include "records/enums/Events.h"
#include "records/enums/Story.h"

// What an event top holds: one record for each sort of event.

namespace cache {

// Many records below hold this by value as event_info, so each has its own copy of the banner name
// and schedule. It is a member and not a base class: code reaches the id through
// event_info.eventid, and a change to one copy does not show in another.
struct EventCache {
  int32_t eventid = 0;
  // Empty braces give the enum the value zero, whether or not the enum names it, so a record that
  // was never filled still has a defined type.
  ZunEventType event_type{};
  std::string banner_name;
  ScheduleSimple schedule;
  DESCRIBE(EventCache, eventid, event_type, banner_name, schedule)
};

// Serves both stories and story_republishes in EventTopCache. The record does not say which of the
// two lists it came from, so code that merges them must note that itself.
struct EventStoryCache {
  EventCache event_info;
  std::vector<int32_t> top_cardids;
  DESCRIBE(EventStoryCache, event_info, top_cardids)
};

// Ties several rewards to one number without repeating it: a total_num of 100 with two rewards is
// one record with a vector of two, not two records.
struct EventItemTotalRewardSimple {
  int32_t total_num = 0;
  std::vector<RewardCommon> rewards;
  DESCRIBE(EventItemTotalRewardSimple, total_num, rewards)
};

struct EventPointCache {
  EventCache event_info;
  int32_t itemid = 0;
  // Keeps the order in which it was filled. Nothing here sorts by total_num, so a search that
  // stops at the first larger total relies on whoever filled the list.
  std::vector<EventItemTotalRewardSimple> item_total_rewards;
  DESCRIBE(EventPointCache, event_info, itemid, item_total_rewards)
};

// Repeats the id and type in place of event_info, so there is no banner name or schedule to read,
// and a template that asks for event_info will not compile for it.
struct EventTotalBeatCache {
  int32_t eventid = 0;
  ZunEventType event_type{};
  EventTotalBeatUnit total_beat_unit{};
  DESCRIBE(EventTotalBeatCache, eventid, event_type, total_beat_unit)
};

// Adds no field to the header but stays a type of its own, so a trailer cannot be passed where a
// plain EventCache is wanted. It is described as one nested field, where a bare EventCache has
// four.
struct EventTrailerCache {
  EventCache event_info;
  DESCRIBE(EventTrailerCache, event_info)
};

struct EventCardLimitBreakCache {
  EventCache event_info;
  std::vector<int32_t> itemids;
  DESCRIBE(EventCardLimitBreakCache, event_info, itemids)
};

// Ticket numbers for one boss_type. The vector in EventBossCache does not stop a type from
// occurring twice, so the outcome of a lookup by type would then depend on which entry it meets
// first.
struct EventBossTicketCache {
  BossType boss_type{};
  int32_t story_skip_use_ticket_num = 0;
  int32_t boss_ticket_num = 0;
  DESCRIBE(EventBossTicketCache, boss_type, story_skip_use_ticket_num, boss_ticket_num)
};

struct EventBossCache {
  EventCache event_info;
  std::vector<EventBossTicketCache> ticket_info;
  // The name is a negation and the default is 0, so take care not to invert it twice when turning
  // it into a bool.
  int8_t is_not_save_hp = 0;
  DESCRIBE(EventBossCache, event_info, ticket_info, is_not_save_hp)
};

struct EventGachaBoxCache {
  EventCache event_info;
  int32_t point_iconid = 0;
  DESCRIBE(EventGachaBoxCache, event_info, point_iconid)
};

struct EventGachaZentorCache {
  EventCache event_info;
  int32_t point_iconid = 0;
  // 64 bits wide, unlike start_time in EventLimitedPvpTypeScheduleInfoCache: a value above
  // 4294967295 fits here but would be cut short there.
  int64_t coin_schedule_start_time = 0;
  DESCRIBE(EventGachaZentorCache, event_info, point_iconid, coin_schedule_start_time)
};

struct EventBattleBoostCache {
  EventCache event_info;
  int32_t rate = 0;
  // A list in spite of the singular name. It may hold no id at all, so check for empty before
  // reading the first.
  std::vector<int32_t> targetid;
  StoryType story_type{};
  int32_t story_seriesid = 0;
  int32_t story_bookid = 0;
  int8_t is_hard = 0;
  DESCRIBE(EventBattleBoostCache, event_info, rate, targetid, story_type, story_seriesid, story_bookid, is_hard)
};

// Has the same shape as EventRaidBoostCache. Keeping two types lets the compiler reject a coop
// boost put into the raid list.
struct EventCoopBoostCache {
  EventCache event_info;
  int32_t rate = 0;
  DESCRIBE(EventCoopBoostCache, event_info, rate)
};

struct EventRaidBoostCache {
  EventCache event_info;
  int32_t rate = 0;
  DESCRIBE(EventRaidBoostCache, event_info, rate)
};

struct EventSpecialMissionCache {
  EventCache event_info;
  int32_t priority_desc = 0;
  std::string tab_name;
  DESCRIBE(EventSpecialMissionCache, event_info, priority_desc, tab_name)
};

struct EventSubTutorialCache {
  int32_t eventid = 0;
  int32_t scriptid = 0;
  DESCRIBE(EventSubTutorialCache, eventid, scriptid)
};

struct EventUIMissionCache {
  EventCache event_info;
  int32_t priority_desc = 0;
  int32_t bgid = 0;
  int32_t charaid = 0;
  int32_t iconid = 0;
  DESCRIBE(EventUIMissionCache, event_info, priority_desc, bgid, charaid, iconid)
};

// Carries no event id, so only its place in page_backgrounds ties it to an event top. Copied out
// alone, it loses that link.
struct EventPageBackgroundCache {
  int32_t bgid = 0;
  EventPageBackgroundType bgtype{};
  int32_t mask = 0;
  DESCRIBE(EventPageBackgroundCache, bgid, bgtype, mask)
};

struct ScheduleBossCache {
  int32_t day = 0;
  ScheduleBossType type{};
  std::vector<int32_t> boss_cardids;
  // One day can have several windows, so a time has to be tried against each entry and not just
  // the first. An empty list holds no window, and the reader has to decide what that means.
  std::vector<ScheduleStartEndSimple> battle_limit_schedule;
  DESCRIBE(ScheduleBossCache, day, type, boss_cardids, battle_limit_schedule)
};

struct EventGuildBattleCache {
  EventCache event_info;
  GuildBattleType guild_battle_type{};
  int32_t prologue_storyid = 0;
  std::vector<ScheduleBossCache> boss_schedules;
  // A flag inside a vector has three states: empty, a stored 0 and a stored 1. Test for empty
  // before reading the element, or a missing value gets treated as a real one.
  std::vector<int8_t> preliminary;
  std::vector<int32_t> ceremony_eventid;
  // Named like a flag but made of 32-bit numbers. Turning an element into a bool would make 1 and
  // 5 look the same.
  std::vector<int32_t> is_league_rank_max;
  DESCRIBE(EventGuildBattleCache, event_info, guild_battle_type, prologue_storyid, boss_schedules, preliminary,
           ceremony_eventid, is_league_rank_max)
};

// The number does not tell what it applies to without type beside it, so copy and compare the two
// together.
struct EventRewardBonusCache {
  EventRewardBonusType type{};
  int32_t param = 0;
  DESCRIBE(EventRewardBonusCache, type, param)
};

struct EventCharaRewardBonusCache {
  int32_t charaid = 0;
  std::vector<EventRewardBonusCache> bonuses;
  DESCRIBE(EventCharaRewardBonusCache, charaid, bonuses)
};

struct EventCardRewardBonusCache {
  int32_t cardid = 0;
  std::vector<EventRewardBonusCache> bonuses;
  DESCRIBE(EventCardRewardBonusCache, cardid, bonuses)
};

// The two lists are independent, one keyed by charaid and the other by cardid. A card may find a
// match in both, and the records do not settle how such bonuses combine.
struct EventBonusCache {
  EventCache event_info;
  std::vector<EventCharaRewardBonusCache> chara_bonuses;
  std::vector<EventCardRewardBonusCache> card_bonuses;
  DESCRIBE(EventBonusCache, event_info, chara_bonuses, card_bonuses)
};

// Keyed by event_type alone. Two events of the same type on one event top cannot be told apart
// through this record, which also holds for EventRentalDeckCache, EventOfficeWorkCache and
// EventCarnivalCache.
struct EventButtonCache {
  ZunEventType event_type{};
  std::vector<int32_t> button_cardid;
  DESCRIBE(EventButtonCache, event_type, button_cardid)
};

struct EventHomeEffectCache {
  HomeEffectType home_effect_type{};
  DESCRIBE(EventHomeEffectCache, home_effect_type)
};

struct EventWorldCache {
  int32_t eventid = 0;
  // A plain integer here, where the other records use ZunEventType. If that enum is scoped,
  // comparing the two needs a cast.
  int32_t event_type = 0;
  DESCRIBE(EventWorldCache, eventid, event_type)
};

// Points to other event tops by id instead of nesting them, so two tops can name each other
// without a record having to contain itself.
struct EventRelationEventTopCache {
  int32_t eventid = 0;
  std::vector<int32_t> event_topids;
  DESCRIBE(EventRelationEventTopCache, eventid, event_topids)
};

struct EventGuildEncourageRewardSimple {
  std::vector<RewardCommon> rewards;
  int32_t param = 0;
  DESCRIBE(EventGuildEncourageRewardSimple, rewards, param)
};

// The name rewards occurs at two levels: the first actual reward is rewards[0].rewards[0]. Either
// level may be empty, so check both.
struct EventGuildEncourageCache {
  EventCache event_info;
  std::vector<EventGuildEncourageRewardSimple> rewards;
  DESCRIBE(EventGuildEncourageCache, event_info, rewards)
};

// Shares story_type, story_seriesid, story_bookid and is_hard with EventBattleBoostCache, name for
// name, so one template can match a story against both.
struct EventDropStoryEventPointCache {
  EventCache event_info;
  StoryType story_type{};
  int32_t story_seriesid = 0;
  int32_t story_bookid = 0;
  int8_t is_hard = 0;
  DESCRIBE(EventDropStoryEventPointCache, event_info, story_type, story_seriesid, story_bookid, is_hard)
};

struct EventLoginBonusShopCache {
  EventCache event_info;
  int32_t login_bonus_id = 0;
  int32_t shopid = 0;
  DESCRIBE(EventLoginBonusShopCache, event_info, login_bonus_id, shopid)
};

struct EventExchangePowerUpItemRateUpCache {
  EventCache event_info;
  int32_t exchange_rate = 0;
  DESCRIBE(EventExchangePowerUpItemRateUpCache, event_info, exchange_rate)
};

struct EventRecaptureBattleCache {
  EventCache event_info;
  DESCRIBE(EventRecaptureBattleCache, event_info)
};

struct EventPanelMissionCache {
  EventCache event_info;
  int32_t panel_bgid = 0;
  int8_t is_home_popup = 0;
  int8_t use_event_icon = 0;
  // An int8_t ends at 127, and a C++ stream prints it as a character: 65 comes out as A. Convert
  // it to int before printing.
  int8_t page_index = 0;
  DESCRIBE(EventPanelMissionCache, event_info, panel_bgid, is_home_popup, use_event_icon, page_index)
};

struct EventRentalDeckOneCache {
  int32_t rental_deckid = 0;
  std::vector<ElementType> rental_deck_elements;
  // Stored beside the deck and not worked out here, so it must be filled anew whenever the deck
  // changes.
  int32_t rental_deck_total_power = 0;
  DESCRIBE(EventRentalDeckOneCache, rental_deckid, rental_deck_elements, rental_deck_total_power)
};

struct EventRentalDeckCache {
  ZunEventType event_type{};
  std::vector<EventRentalDeckOneCache> rental_deck_infos;
  DESCRIBE(EventRentalDeckCache, event_type, rental_deck_infos)
};

struct ScheduleEventFloodCoopCache {
  int32_t day = 0;
  std::vector<ScheduleStartEndSimple> battle_limit_schedule;
  DESCRIBE(ScheduleEventFloodCoopCache, day, battle_limit_schedule)
};

// Middle level of the flood coop data. A window is reached as
// seasons[i].schedules[j].battle_limit_schedule[k], with each index checked against its own
// vector. Note that seasonid and season are separate numbers, so a lookup must not swap them.
struct EventFloodCoopSeasonCache {
  int32_t seasonid = 0;
  int32_t season = 0;
  std::vector<ScheduleEventFloodCoopCache> schedules;
  DESCRIBE(EventFloodCoopSeasonCache, seasonid, season, schedules)
};

struct EventFloodCoopCache {
  EventCache event_info;
  std::vector<EventFloodCoopSeasonCache> seasons;
  DESCRIBE(EventFloodCoopCache, event_info, seasons)
};

struct EventLimitedPvpTypeScheduleInfoCache {
  int32_t day = 0;
  EventLimitedPvpScheduleType sched_type{};
  // Both times are unsigned, so a difference taken the wrong way round wraps: 100 - 160 gives
  // 4294967236, not -60. Compare first, then subtract.
  uint32_t start_time = 0;
  uint32_t end_time = 0;
  std::vector<int8_t> is_edit_deck;
  DESCRIBE(EventLimitedPvpTypeScheduleInfoCache, day, sched_type, start_time, end_time, is_edit_deck)
};

// Wraps one list, which makes schedules in EventLimitedPvpCache a list of groups. Flattening it
// would lose which entries belong together.
struct EventLimitedPvpScheduleInfoCache {
  std::vector<EventLimitedPvpTypeScheduleInfoCache> type_schedules;
  DESCRIBE(EventLimitedPvpScheduleInfoCache, type_schedules)
};

struct EventLimitedPvpCache {
  EventCache event_info;
  std::vector<EventLimitedPvpScheduleInfoCache> schedules;
  DESCRIBE(EventLimitedPvpCache, event_info, schedules)
};

// Differs from EventSubTutorialCache only in the field name scriptid1, so the two cannot share
// code that names the field.
struct EventCommonSubTutorialCache {
  int32_t eventid = 0;
  int32_t scriptid1 = 0;
  DESCRIBE(EventCommonSubTutorialCache, eventid, scriptid1)
};

struct EventOfficeWorkCache {
  ZunEventType event_type{};
  DESCRIBE(EventOfficeWorkCache, event_type)
};

struct EventCarnivalCache {
  ZunEventType event_type{};
  DESCRIBE(EventCarnivalCache, event_type)
};

struct EventTopCache {
  int32_t event_topid = 0;
  std::string name;
  std::string banner_name;
  int32_t imageid = 0;
  int32_t home_iconid = 0;
  int32_t point_iconid = 0;
  int32_t sort_order = 0;
  ScheduleSimple schedule;
  // Has the same type as schedule above, so the compiler will not notice if the two are swapped.
  ScheduleSimple main_schedule;
  std::vector<EventStoryCache> stories;
  std::vector<EventStoryCache> story_republishes;
  std::vector<EventPointCache> points;
  std::vector<EventTotalBeatCache> total_beats;
  std::vector<EventTrailerCache> trailers;
  std::vector<EventCardLimitBreakCache> card_limit_breaks;
  std::vector<EventBossCache> bosses;
  std::vector<EventGachaBoxCache> box_gachas;
  std::vector<EventGachaZentorCache> zentor_gachas;
  std::vector<EventBattleBoostCache> battle_boosts;
  std::vector<EventCoopBoostCache> coop_boosts;
  // Uses the bare header because nothing is added to it. Other lists do the same, such as missions
  // and guild_login, so assigning one to another compiles and only the field name tells them
  // apart.
  std::vector<EventCache> raids;
  std::vector<EventCache> raid_rankings;
  std::vector<EventRaidBoostCache> raid_boosts;
  std::vector<EventCache> missions;
  std::vector<EventSpecialMissionCache> special_missions;
  std::vector<EventSubTutorialCache> sub_tutorials;
  std::vector<EventUIMissionCache> ui_missions;
  std::vector<EventPageBackgroundCache> page_backgrounds;
  std::vector<EventGuildBattleCache> guild_battles;
  std::vector<EventCache> guild_battle_rankings;
  std::vector<EventBonusCache> event_bonuses;
  std::vector<EventButtonCache> buttons;
  std::vector<EventHomeEffectCache> home_effects;
  std::vector<EventWorldCache> worlds;
  std::vector<EventRelationEventTopCache> relation_event_tops;
  std::vector<EventGuildEncourageCache> guild_encourage;
  std::vector<EventCache> guild_login;
  std::vector<EventCache> competitions;
  std::vector<EventDropStoryEventPointCache> drop_story_event_points;
  std::vector<EventLoginBonusShopCache> login_bonus_shop;
  std::vector<EventExchangePowerUpItemRateUpCache> powerup_item_rate_up_info;
  std::vector<EventRecaptureBattleCache> recapture_battle;
  std::vector<EventCache> event_point_shops;
  std::vector<EventPanelMissionCache> panel_missions;
  std::vector<EventRentalDeckCache> rental_decks;
  std::vector<EventFloodCoopCache> flood_coops;
  std::vector<EventCache> flood_coop_rankings;
  std::vector<EventLimitedPvpCache> limited_pvps;
  std::vector<EventCommonSubTutorialCache> common_sub_tutorials;
  std::vector<EventOfficeWorkCache> event_office_works;
  std::vector<EventCache> recapture_battle_rankings;
  std::vector<EventCarnivalCache> event_carnivals;
  // Kept as text. Comparing two values with < gives time order only if the text has a fixed width
  // with the largest unit first.
  std::string update_time;
  // Names are passed one by one, so a list added above has to be added here as well, or the macro
  // never receives it.
  DESCRIBE(EventTopCache, event_topid, name, banner_name, imageid, home_iconid, point_iconid, sort_order, schedule,
           main_schedule, stories, story_republishes, points, total_beats, trailers, card_limit_breaks, bosses,
           box_gachas, zentor_gachas, battle_boosts, coop_boosts, raids, raid_rankings, raid_boosts, missions,
           special_missions, sub_tutorials, ui_missions, page_backgrounds, guild_battles, guild_battle_rankings,
           event_bonuses, buttons, home_effects, worlds, relation_event_tops, guild_encourage, guild_login,
           competitions, drop_story_event_points, login_bonus_shop, powerup_item_rate_up_info, recapture_battle,
           event_point_shops, panel_missions, rental_decks, flood_coops, flood_coop_rankings, limited_pvps,
           common_sub_tutorials, event_office_works, recapture_battle_rankings, event_carnivals, update_time)
};

// Stands apart from EventTopCache, none of whose lists has this element type, so walking an event
// top does not reach it.
struct EventDungeonCache {
  EventCache event_info;
  int32_t regulationid = 0;
  DESCRIBE(EventDungeonCache, event_info, regulationid)
};

} // namespace cache
