/*
 * Keeps two sides of an event apart: EventTopCacheInfo says how it is set up, while the User
 * records say where the player stands. The two meet through event_topid, which is the key of the
 * event top, of the player's state in it and of the flood coop points, so the same number can be
 * looked up in all three. Maintenance rows stand alone and are keyed by content type. Each kind
 * here is a list whose rows can be removed singly, so each Diff has a del.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/data/EventTops.h"
#include "records/enums/Events.h"
#include "records/enums/Home.h"

// Events, as they are set up and as the player stands in them.

namespace proto {

// The key is event_topid alone. The vectors default to empty, so an event without a given feature
// simply has no entries for it, and a reader has to cope with that for each list.
struct EventTopCacheInfo {
  int32_t event_topid = 0;
  std::string name;
  std::string banner_name;
  int32_t imageid = 0;
  int32_t home_iconid = 0;
  int32_t point_iconid = 0;
  int32_t sort_order = 0;
  cache::ScheduleSimple schedule;
  // Has the same type as schedule, so the compiler won't notice if the two are swapped.
  cache::ScheduleSimple main_schedule;
  std::vector<cache::EventStoryCache> stories;
  // Shares its element type with stories; only the member tells which of the two lists an entry
  // came from.
  std::vector<cache::EventStoryCache> story_republishes;
  std::vector<cache::EventPointCache> points;
  std::vector<cache::EventTotalBeatCache> total_beats;
  std::vector<cache::EventTrailerCache> trailers;
  std::vector<cache::EventCardLimitBreakCache> card_limit_breaks;
  std::vector<cache::EventBossCache> bosses;
  std::vector<cache::EventGachaBoxCache> box_gachas;
  std::vector<cache::EventGachaZentorCache> zentor_gachas;
  std::vector<cache::EventBattleBoostCache> battle_boosts;
  std::vector<cache::EventCoopBoostCache> coop_boosts;
  // EventCache is also the element type of raid_rankings, missions, guild_battle_rankings,
  // competitions, event_point_shops, flood_coop_rankings and recapture_battle_rankings. Assigning
  // one of these lists to another compiles, so take care when copying lines here.
  std::vector<cache::EventCache> raids;
  std::vector<cache::EventCache> raid_rankings;
  std::vector<cache::EventRaidBoostCache> raid_boosts;
  std::vector<cache::EventCache> missions;
  std::vector<cache::EventSpecialMissionCache> special_missions;
  std::vector<cache::EventSubTutorialCache> sub_tutorials;
  std::vector<cache::EventUIMissionCache> ui_missions;
  std::vector<cache::EventPageBackgroundCache> page_backgrounds;
  std::vector<cache::EventGuildBattleCache> guild_battles;
  std::vector<cache::EventCache> guild_battle_rankings;
  std::vector<cache::EventBonusCache> event_bonuses;
  std::vector<cache::EventButtonCache> buttons;
  std::vector<cache::EventHomeEffectCache> home_effects;
  std::vector<cache::EventWorldCache> worlds;
  std::vector<cache::EventRelationEventTopCache> relation_event_tops;
  std::vector<cache::EventRecaptureBattleCache> recapture_battle;
  std::vector<cache::EventCache> competitions;
  std::vector<cache::EventDropStoryEventPointCache> drop_story_event_points;
  std::vector<cache::EventLoginBonusShopCache> login_bonus_shop;
  std::vector<cache::EventExchangePowerUpItemRateUpCache> powerup_item_rate_up_info;
  std::vector<cache::EventCache> event_point_shops;
  std::vector<cache::EventPanelMissionCache> panel_missions;
  std::vector<cache::EventRentalDeckCache> rental_decks;
  std::vector<cache::EventFloodCoopCache> flood_coops;
  std::vector<cache::EventCache> flood_coop_rankings;
  std::vector<cache::EventLimitedPvpCache> limited_pvps;
  std::vector<cache::EventCommonSubTutorialCache> common_sub_tutorials;
  std::vector<cache::EventOfficeWorkCache> event_office_works;
  std::vector<cache::EventCarnivalCache> event_carnivals;
  std::vector<cache::EventCache> recapture_battle_rankings;
  // Follows the declaration order of the fields above. Keeping it so makes it easy to check by eye
  // that none was left out.
  DESCRIBE(EventTopCacheInfo, event_topid, name, banner_name, imageid, home_iconid, point_iconid, sort_order, schedule,
           main_schedule, stories, story_republishes, points, total_beats, trailers, card_limit_breaks, bosses,
           box_gachas, zentor_gachas, battle_boosts, coop_boosts, raids, raid_rankings, raid_boosts, missions,
           special_missions, sub_tutorials, ui_missions, page_backgrounds, guild_battles, guild_battle_rankings,
           event_bonuses, buttons, home_effects, worlds, relation_event_tops, recapture_battle, competitions,
           drop_story_event_points, login_bonus_shop, powerup_item_rate_up_info, event_point_shops, panel_missions,
           rental_decks, flood_coops, flood_coop_rankings, limited_pvps, common_sub_tutorials, event_office_works,
           event_carnivals, recapture_battle_rankings)
};

// Removal needs only the event_topid, so del holds plain numbers and not whole records with their
// many lists.
struct DiffEventTopCache {
  std::vector<EventTopCacheInfo> modify;
  std::vector<int32_t> del;
  DESCRIBE(DiffEventTopCache, modify, del)
};

// Keyed by eventid, not by event_topid as the two player records below; both are int32_t, so a
// mix-up compiles.
struct UserEventInfo {
  int32_t eventid = 0;
  int32_t received_total = 0;
  DESCRIBE(UserEventInfo, eventid, received_total)
};

struct DiffUserEvent {
  std::vector<UserEventInfo> modify;
  std::vector<int32_t> del;
  DESCRIBE(DiffUserEvent, modify, del)
};

struct UserEventTopInfo {
  int32_t event_topid = 0;
  EventTopState state{};
  DESCRIBE(UserEventTopInfo, event_topid, state)
};

struct DiffUserEventTop {
  std::vector<UserEventTopInfo> modify;
  std::vector<int32_t> del;
  DESCRIBE(DiffUserEventTop, modify, del)
};

// The guild id is a plain field and not part of the key: a record for the same event_topid with
// another guild is still the same row.
struct UserFloodCoopInfo {
  int32_t event_topid = 0;
  // 64 bits wide, as UserGuildInfo::cache_guildid is; storing it in an int32_t could cut it off.
  int64_t guild_point_guildid = 0;
  int64_t guild_point_score = 0;
  DESCRIBE(UserFloodCoopInfo, event_topid, guild_point_guildid, guild_point_score)
};

struct DiffUserFloodCoop {
  std::vector<UserFloodCoopInfo> modify;
  std::vector<int32_t> del;
  DESCRIBE(DiffUserFloodCoop, modify, del)
};

// The two int8_t fields are numbers, not bool, and start at zero; one row covers one content type.
struct ContentMaintenanceCacheInfo {
  ContentType content_type{};
  int8_t mode = 0;
  int8_t is_tutorial_safe = 0;
  DESCRIBE(ContentMaintenanceCacheInfo, content_type, mode, is_tutorial_safe)
};

struct DiffContentMaintenanceCache {
  std::vector<ContentMaintenanceCacheInfo> modify;
  std::vector<ContentType> del;
  DESCRIBE(DiffContentMaintenanceCache, modify, del)
};

} // namespace proto
