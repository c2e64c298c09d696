/*
 * Holds the game's tunable numbers as plain data, with no logic beyond the default values.
 * DiffServerConst wraps a list of ServerConstInfo entries, and an entry has room for the whole set
 * of constants, not for one changed number. Both structs name their fields a second time in
 * DESCRIBE, and the two lists have to be kept in step by hand. Fields start at 0, so a reader
 * needs a filled entry before it uses a number as a price, a cap or a divisor. Range checks and
 * consistency between related fields are left to the code that reads them.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/describe/Description.h"

// The game's numbers that the server decides.

namespace proto {

// One flat record of 267 numbers: 266 are int32_t and money_max alone is int64_t. Families such as
// the per-rarity or per-step values are separate named members, not arrays, so code that holds a
// rarity or a step must map it to a member itself, for instance with a switch. The fields alone
// take 266 * 4 + 8 = 1072 bytes, so pass the struct by reference instead of copying it for one
// lookup. No field has a presence flag: a received 0 and a 0 left from the default look the same.
struct ServerConstInfo {
  int32_t actionsv_comeback_battle_count = 0;
  // This member and the seven after it, up to arena_defend_reward_arena_money, form a group of
  // eight that comes back under the arena_trinity_ prefix. The two groups share no storage, so
  // code that serves both modes has to choose the group first and then the member.
  int32_t arena_play_shortcut_need_pay_point = 0;
  // The numbering starts at 1 and ends at 5. A zero-based counter must add one before it picks a
  // member: counter 0 goes with point1 and counter 4 with point5. A step past the fifth has no
  // member, so the caller needs its own rule for it.
  int32_t arena_play_heal_need_pay_point1 = 0;
  int32_t arena_play_heal_need_pay_point2 = 0;
  int32_t arena_play_heal_need_pay_point3 = 0;
  int32_t arena_play_heal_need_pay_point4 = 0;
  int32_t arena_play_heal_need_pay_point5 = 0;
  // Whole seconds in an int32_t. Widen before turning such a value into milliseconds, because the
  // product leaves the int32_t range above 2,147,483 seconds. The default 0 would make a timer
  // built on it fire at once.
  int32_t arena_matching_interval_sec = 0;
  int32_t arena_defend_reward_arena_money = 0;
  // Same eight members, in the same order, as the plain arena_ group above. A new member in one
  // group usually has to be considered for the other, since nothing ties them together in the
  // type.
  int32_t arena_trinity_play_shortcut_need_pay_point = 0;
  int32_t arena_trinity_play_heal_need_pay_point1 = 0;
  int32_t arena_trinity_play_heal_need_pay_point2 = 0;
  int32_t arena_trinity_play_heal_need_pay_point3 = 0;
  int32_t arena_trinity_play_heal_need_pay_point4 = 0;
  int32_t arena_trinity_play_heal_need_pay_point5 = 0;
  int32_t arena_trinity_matching_interval_sec = 0;
  int32_t arena_trinity_defend_reward_arena_money = 0;
  int32_t webview_login_information = 0;
  // Two separate caps. UserInfo spreads its points over several int32_t members, so build a total
  // in int64_t before comparing it with a cap: two balances of 1,500,000,000 make 3,000,000,000,
  // past the int32_t limit of 2,147,483,647.
  int32_t paypoint_max = 0;
  int32_t paypoint_free_max = 0;
  // A bare hour with neither minutes nor a time zone, so the code that compares it with a clock
  // must settle the zone. The default 0 is also a valid hour, midnight, and can't serve as a mark
  // for a value that was not set.
  int32_t date_change_hour = 0;
  // First of the families with the suffixes n, r, sr, ssr and ur, always in that order here. Since
  // the rarity is part of the member name, a new rarity means a new member in each such family and
  // a new name in DESCRIBE.
  int32_t card_exchange_need_material_num_n = 0;
  int32_t card_exchange_need_material_num_r = 0;
  int32_t card_exchange_need_material_num_sr = 0;
  int32_t card_exchange_need_material_num_ssr = 0;
  int32_t card_exchange_need_material_num_ur = 0;
  // Twelve members cover battle or assist, with or without festival, for three rarities: 2 * 2 * 3
  // = 12. Unlike the exchange family above, this one has no ssr or ur member, so a lookup by
  // rarity must handle those two cases separately.
  int32_t card_gacha_sub_reward_limit_break_piece_battle_n = 0;
  int32_t card_gacha_sub_reward_limit_break_piece_battle_r = 0;
  int32_t card_gacha_sub_reward_limit_break_piece_battle_sr = 0;
  int32_t card_gacha_sub_reward_limit_break_piece_battle_festival_n = 0;
  int32_t card_gacha_sub_reward_limit_break_piece_battle_festival_r = 0;
  int32_t card_gacha_sub_reward_limit_break_piece_battle_festival_sr = 0;
  int32_t card_gacha_sub_reward_limit_break_piece_assist_n = 0;
  int32_t card_gacha_sub_reward_limit_break_piece_assist_r = 0;
  int32_t card_gacha_sub_reward_limit_break_piece_assist_sr = 0;
  int32_t card_gacha_sub_reward_limit_break_piece_assist_festival_n = 0;
  int32_t card_gacha_sub_reward_limit_break_piece_assist_festival_r = 0;
  int32_t card_gacha_sub_reward_limit_break_piece_assist_festival_sr = 0;
  // The type does not say what a rate is a fraction of. With integers, multiply first and divide
  // last: for a rate of 50 out of 100, 7 * 50 / 100 gives 3, while 7 * (50 / 100) gives 0.
  int32_t card_pair_bonus_rate = 0;
  // Seven weights with one member per kind of value. Summing several products in int32_t can
  // overflow: 30,000,000 * 100 is already 3,000,000,000, so the sum is better kept in int64_t.
  int32_t card_power_hp_rate = 0;
  int32_t card_power_attack_rate = 0;
  int32_t card_power_defence_rate = 0;
  int32_t card_power_support_rate = 0;
  int32_t card_power_agi_rate = 0;
  int32_t card_power_skill_rate = 0;
  int32_t card_power_skilltag_rate = 0;
  int32_t card_rank_exp_rate_rarity_n = 0;
  int32_t card_rank_exp_rate_rarity_r = 0;
  int32_t card_rank_exp_rate_rarity_sr = 0;
  int32_t card_rank_exp_rate_rarity_ssr = 0;
  int32_t card_rank_exp_rate_rarity_ur = 0;
  // Three families of six follow, 18 members in all, numbered 1 to 6 by limit break. There is no
  // member for 0, so a card without a limit break needs a value from elsewhere. This first family
  // has max in its names and the passive and office work ones do not, which matters when names are
  // built or searched by pattern.
  int32_t card_skill_rank_max_limit_break_1 = 0;
  int32_t card_skill_rank_max_limit_break_2 = 0;
  int32_t card_skill_rank_max_limit_break_3 = 0;
  int32_t card_skill_rank_max_limit_break_4 = 0;
  int32_t card_skill_rank_max_limit_break_5 = 0;
  int32_t card_skill_rank_max_limit_break_6 = 0;
  int32_t card_passive_skill_rank_limit_break_1 = 0;
  int32_t card_passive_skill_rank_limit_break_2 = 0;
  int32_t card_passive_skill_rank_limit_break_3 = 0;
  int32_t card_passive_skill_rank_limit_break_4 = 0;
  int32_t card_passive_skill_rank_limit_break_5 = 0;
  int32_t card_passive_skill_rank_limit_break_6 = 0;
  int32_t card_office_work_skill_rank_limit_break_1 = 0;
  int32_t card_office_work_skill_rank_limit_break_2 = 0;
  int32_t card_office_work_skill_rank_limit_break_3 = 0;
  int32_t card_office_work_skill_rank_limit_break_4 = 0;
  int32_t card_office_work_skill_rank_limit_break_5 = 0;
  int32_t card_office_work_skill_rank_limit_break_6 = 0;
  // Three costs told apart by an item number, not by rarity or rank. The numbers 1 to 3 are part
  // of the names and say nothing about which item ids they belong to.
  int32_t card_active_skill_rankup_cost_item1 = 0;
  int32_t card_active_skill_rankup_cost_item2 = 0;
  int32_t card_active_skill_rankup_cost_item3 = 0;
  int32_t card_status_type_node_rate = 0;
  // Battle and assist cards have separate values here, so a lookup needs the card kind first.
  // Using one for both would go unnoticed by the compiler, because the two have the same type.
  int32_t card_sub_status_damage_cut_element_battle = 0;
  int32_t card_sub_status_damage_cut_element_assist = 0;
  // A count limit next to ten numbered prices. The type does not tie the two together: with a
  // limit of 12, steps 11 and 12 would have no member to read, so a caller must bound its step by
  // 10 as well as by this limit.
  int32_t coop_stamina_buy_paypoint_count_max = 0;
  int32_t coop_stamina_buy_pay_point1 = 0;
  int32_t coop_stamina_buy_pay_point2 = 0;
  int32_t coop_stamina_buy_pay_point3 = 0;
  int32_t coop_stamina_buy_pay_point4 = 0;
  int32_t coop_stamina_buy_pay_point5 = 0;
  int32_t coop_stamina_buy_pay_point6 = 0;
  int32_t coop_stamina_buy_pay_point7 = 0;
  int32_t coop_stamina_buy_pay_point8 = 0;
  int32_t coop_stamina_buy_pay_point9 = 0;
  int32_t coop_stamina_buy_pay_point10 = 0;
  // Two rates come first and then two amounts, each pair in the order rankup, refine. All four are
  // int32_t, so swapping a rate and an amount compiles without complaint.
  int32_t coop_battle_reward_no_boost_rune_rankup_rate = 0;
  int32_t coop_battle_reward_no_boost_rune_refine_rate = 0;
  int32_t coop_battle_reward_no_boost_rune_rankup_num = 0;
  int32_t coop_battle_reward_no_boost_rune_refine_num = 0;
  int32_t coop_room_member_max = 0;
  int32_t coop_room_rematch_sec = 0;
  // Two durations in seconds, the second being the minimum. Nothing here makes the minimum the
  // smaller one, so code that clamps between them should not rely on their order: std::clamp has
  // undefined behaviour when its low bound is above its high bound.
  int32_t coop_room_cl_force_start_sec = 0;
  int32_t coop_room_cl_force_start_minimum_sec = 0;
  // Ids, not amounts, although they share the int32_t type and the default 0 with the numbers
  // around them. Look an id up and handle a miss before using the result, since an unfilled record
  // gives id 0.
  int32_t create_user_have_battle_cardid1 = 0;
  int32_t create_user_have_battle_cardid2 = 0;
  int32_t create_user_have_assist_cardid1 = 0;
  int32_t create_user_have_statusup_card_itemid = 0;
  int32_t create_user_background_cardid = 0;
  // The four homeuitab members match those of UserStatusInfo in name and order once the
  // create_user_ prefix is dropped. Adding a tab there calls for a start value here too.
  int32_t create_user_homeuitab_home_battle_cardid = 0;
  int32_t create_user_homeuitab_quest_battle_cardid = 0;
  int32_t create_user_homeuitab_chara_battle_cardid = 0;
  int32_t create_user_homeuitab_story_battle_cardid = 0;
  int32_t deck_trinity_type_arena_trinity_defence_deck_pair_max = 0;
  int32_t deck_trinity_type_arena_trinity_attack_deck_pair_max = 0;
  int32_t dungeon_pay_play_need_pay_point = 0;
  // One member per difficulty: normal, hard, very hard and very hard without limit. The story skip
  // family further down uses the same four cases in the same order, so a switch over the
  // difficulty has to be extended for both families together.
  int32_t use_event_boss_ticket_normal = 0;
  int32_t use_event_boss_ticket_hard = 0;
  int32_t use_event_boss_ticket_very_hard = 0;
  int32_t use_event_boss_ticket_very_hard_no_limit = 0;
  int32_t use_event_point_event_gacha_box = 0;
  int32_t use_event_gacha_zentor_num = 0;
  // Kept apart from the use_event_boss_ticket_ values above even though the difficulties match.
  // Playing and skipping can therefore cost different numbers of tickets, and one must not stand
  // in for the other.
  int32_t event_boss_normal_story_skip_use_ticket_num = 0;
  int32_t event_boss_hard_story_skip_use_ticket_num = 0;
  int32_t event_boss_very_hard_story_skip_use_ticket_num = 0;
  int32_t event_boss_very_hard_no_limit_story_skip_use_ticket_num = 0;
  int32_t event_raid_refresh_count_max = 0;
  int32_t event_raid_battle_max = 0;
  int32_t event_raid_get_event_rescue_raid_list_interval_sec = 0;
  int32_t flood_coop_guild_mission_need_value = 0;
  int32_t guild_rank_max = 0;
  int32_t user_guild_exp_point_max = 0;
  int32_t guild_leader_change_becomes_possible_day = 0;
  // Three day counts, short, middle and long. The type does not enforce that they rise in that
  // order, so a chain of comparisons that stops at the first match depends on the values it is
  // given.
  int32_t guild_exile_auto_day_short = 0;
  int32_t guild_exile_auto_day_middle = 0;
  int32_t guild_exile_auto_day_long = 0;
  int32_t guild_search_num = 0;
  // This interval has no _sec suffix, unlike the arena, coop room and raid list ones, and the same
  // goes for the guild and chat intervals below. Confirm the unit before passing one to a timer:
  // 30 read as milliseconds instead of seconds is off by a factor of 1000.
  int32_t guild_search_interval = 0;
  int32_t guild_scouting_search_active_time = 0;
  int32_t guild_scouting_search_num = 0;
  int32_t guild_scouting_search_interval = 0;
  int32_t guild_scouting_general_max = 0;
  int32_t guildchat_get_list_interval = 0;
  int32_t guildchat_get_list_max = 0;
  int32_t guildchat_get_list_retry_interval = 0;
  int32_t guildchat_submit_interval = 0;
  int32_t guild_battle_raid_play_daily_max = 0;
  int32_t guild_battle_damage_log_get_interval = 0;
  int32_t guild_battle_league_prediction_limit_hour = 0;
  // Two sets of five rates, the second for event items, with the same rarity suffixes. A lookup
  // needs both the rarity and whether the item is an event one, which gives 2 * 5 = 10 members.
  int32_t item_limit_break_sell_rate_n = 0;
  int32_t item_limit_break_sell_rate_r = 0;
  int32_t item_limit_break_sell_rate_sr = 0;
  int32_t item_limit_break_sell_rate_ssr = 0;
  int32_t item_limit_break_sell_rate_ur = 0;
  int32_t item_limit_break_event_sell_rate_n = 0;
  int32_t item_limit_break_event_sell_rate_r = 0;
  int32_t item_limit_break_event_sell_rate_sr = 0;
  int32_t item_limit_break_event_sell_rate_ssr = 0;
  int32_t item_limit_break_event_sell_rate_ur = 0;
  int32_t exchange_powerupitem_rate = 0;
  int32_t item_card_limit_break_itemid = 0;
  int32_t limited_point_story_hard_mode_play_max = 0;
  int32_t limited_point_story_book_grow_play_max = 0;
  int32_t limited_point_event_story_hard_mode_play_max = 0;
  int32_t limited_point_event_boss_very_hard_mode_play_max = 0;
  int32_t expiration_date_for_receive_expired_mission_reward = 0;
  // Two alternative maxima, one normal and one for the purchase case. They are independent
  // numbers, and the type does not say that the second includes the first.
  int32_t office_room_stamina_max_normal = 0;
  int32_t office_room_stamina_max_purchase = 0;
  int32_t office_work_worker_expansion_slot_no = 0;
  int32_t office_work_worker_season_pass_slot_no = 0;
  // Card power and skilltag have four numbers each, but split normal and rare in different places.
  // For card power the base differs and base_per_rate is shared; for skilltag base_num is shared
  // and the per_rate differs. A helper that treats both alike would read the wrong member. Check
  // base_per_rate for 0 before dividing by it, as that is its default.
  int32_t office_work_worker_big_rate_by_card_power_max_rate = 0;
  int32_t office_work_worker_big_rate_by_card_power_base_for_normal = 0;
  int32_t office_work_worker_big_rate_by_card_power_base_for_rare = 0;
  int32_t office_work_worker_big_rate_by_card_power_base_per_rate = 0;
  int32_t office_work_worker_big_rate_by_skilltag_max_rate = 0;
  int32_t office_work_worker_big_rate_by_skilltag_base_num = 0;
  int32_t office_work_worker_big_rate_by_skilltag_per_rate_for_normal = 0;
  int32_t office_work_worker_big_rate_by_skilltag_per_rate_for_rare = 0;
  int32_t office_work_guild_support_need_money = 0;
  int32_t office_work_guild_support_reward_guild_coin = 0;
  int32_t office_work_guild_support_reward_daily_receive_max = 0;
  int32_t purchase_item_season_pass_limit_notify_start_day = 0;
  int32_t purchase_shop_lineup_daily_missionpass_buy_warn_hour = 0;
  int32_t recapture_battle_game_limit_time_sec = 0;
  int32_t recapture_battle_force_unlock_time_sec = 0;
  // This limit and the _v170 one after it are two stored values under nearly the same name.
  // Changing one leaves the other as it was, so make sure which of them a caller reads before
  // editing either.
  int32_t recapture_battle_deck_battle_max = 0;
  int32_t recapture_battle_deck_battle_max_v170 = 0;
  int32_t recapture_battle_deck_character_bonus_max = 0;
  int32_t recapture_battle_hard_deck_battle_max = 0;
  int32_t recapture_battle_rental_deck_set_max = 0;
  int32_t record_daily_login_hour1 = 0;
  int32_t record_daily_login_hour2 = 0;
  int32_t rune_rank_limit_n = 0;
  int32_t rune_rank_limit_r = 0;
  int32_t rune_rank_limit_sr = 0;
  int32_t rune_rank_limit_ssr = 0;
  int32_t rune_rank_limit_ur = 0;
  int32_t rune_refine_cost_n = 0;
  int32_t rune_refine_cost_r = 0;
  int32_t rune_refine_cost_sr = 0;
  int32_t rune_refine_cost_ssr = 0;
  int32_t rune_refine_cost_ur = 0;
  int32_t rune_refine_cost_item = 0;
  // Here the order changes: slot2 and slot3 alternate within a rarity, so the members run n, n, r,
  // r and so on. That makes 5 * 2 = 10 members. No member exists for slot 1, and code must not
  // step through these by offset as if one slot's five rarities lay side by side.
  int32_t rune_refine_slot2_rate_n = 0;
  int32_t rune_refine_slot3_rate_n = 0;
  int32_t rune_refine_slot2_rate_r = 0;
  int32_t rune_refine_slot3_rate_r = 0;
  int32_t rune_refine_slot2_rate_sr = 0;
  int32_t rune_refine_slot3_rate_sr = 0;
  int32_t rune_refine_slot2_rate_ssr = 0;
  int32_t rune_refine_slot3_rate_ssr = 0;
  int32_t rune_refine_slot2_rate_ur = 0;
  int32_t rune_refine_slot3_rate_ur = 0;
  int32_t rune_refine_num_of_exec_onetime = 0;
  // One rate for the cost item, with no rarity suffix, followed by five separate return values for
  // the refine item. Only the second kind needs the rune's rarity to pick a member.
  int32_t rune_disassemble_cost_item_return_rate = 0;
  int32_t rune_disassemble_refine_item_return_n = 0;
  int32_t rune_disassemble_refine_item_return_r = 0;
  int32_t rune_disassemble_refine_item_return_sr = 0;
  int32_t rune_disassemble_refine_item_return_ssr = 0;
  int32_t rune_disassemble_refine_item_return_ur = 0;
  int32_t rune_inventory_extend_step = 0;
  int32_t rune_inventory_extend_count_max = 0;
  int32_t rune_inventory_extend_price = 0;
  int32_t rune_max_rarity = 0;
  // Three update times in numbered members. The type neither sorts them nor marks an unused one,
  // so a search for the next update has to compare all three and decide what a 0 means.
  int32_t shop_lineup_normal_update_time1 = 0;
  int32_t shop_lineup_normal_update_time2 = 0;
  int32_t shop_lineup_normal_update_time3 = 0;
  // A start price and an added price, in contrast to the numbered price lists used for healing and
  // coop stamina. Compute in int64_t if the added part is multiplied by a count, since both
  // factors are int32_t.
  int32_t shop_limit_break_start_price = 0;
  int32_t shop_limit_break_add_price = 0;
  int32_t shop_limit_break_buy_count1 = 0;
  int32_t shop_limit_break_buy_count2 = 0;
  int32_t shop_limit_break_buy_count3 = 0;
  int32_t shop_limit_break_buy_count4 = 0;
  int32_t shop_limited_shop_open_minute = 0;
  int32_t shop_limited_shop_open_max = 0;
  int32_t shop_competition_lineup_reset_day = 0;
  int32_t story_skip_use_max = 0;
  int32_t story_tower_stamina_max = 0;
  // The interval in seconds and the points added per interval are separate members, interval_sec
  // here and add_point below. Check the interval for 0 before dividing elapsed time by it. With an
  // interval of 300 and 2 points, 750 seconds hold two full intervals, which gives 4 points and
  // leaves 150 seconds over.
  int32_t story_tower_stamina_heal_interval_sec = 0;
  int32_t story_tower_stamina_use = 0;
  int32_t story_tower_stamina_heal_interval_add_point = 0;
  int32_t story_tower_stamina_first_point = 0;
  int32_t chara_rank_max = 0;
  // The one 64-bit member. UserMoneyInfo::num is int64_t as well, so copying this cap into an
  // int32_t would cut off values above 2,147,483,647 that a balance can hold.
  int64_t money_max = 0;
  // From here the money_ caps are int32_t. Compared with an int64_t balance they widen without
  // loss; narrowing the balance instead could turn a large one negative and let it pass under the
  // cap.
  int32_t money_arena_max = 0;
  int32_t money_coop_max = 0;
  int32_t money_limit_break_piece_max = 0;
  int32_t money_event_point_max = 0;
  int32_t money_event_boss_ticket_max = 0;
  int32_t money_raid_beat_max = 0;
  int32_t money_raid_rescue_max = 0;
  int32_t money_arena_trinity_max = 0;
  int32_t money_guild_max = 0;
  int32_t money_guild_battle_max = 0;
  int32_t money_event_guild_battle_raid_max = 0;
  int32_t money_event_gacha_zentor_max = 0;
  int32_t money_event_world_point_max = 0;
  int32_t money_competition_max = 0;
  int32_t money_event_shop_max = 0;
  int32_t money_recapture_battle_max = 0;
  int32_t money_guild_stamina_trade_ticket_max = 0;
  int32_t money_flood_coop_max = 0;
  int32_t money_flood_coop_ticket_max = 0;
  int32_t inventory_item_max = 0;
  int32_t inventory_rune_max = 0;
  int32_t user_rank_over_exp_exchange_rate = 0;
  int32_t user_rank_over_exp_exchange_rate_by_mission = 0;
  int32_t stamina_point_max = 0;
  // Has no number, unlike the four need_pay_point members below. It is a value of its own, not a
  // total or a default that the type links to them.
  int32_t stamina_heal_need_pay_point = 0;
  // Four counts and, further down, four prices share the numbers 1 to 4. The pairing exists in the
  // names alone, so count2 has to be used with need_pay_point2 by hand, and adding a fifth step
  // means adding one member to both groups.
  int32_t stamina_heal_count1 = 0;
  int32_t stamina_heal_count2 = 0;
  int32_t stamina_heal_count3 = 0;
  int32_t stamina_heal_count4 = 0;
  int32_t stamina_heal_need_pay_point1 = 0;
  int32_t stamina_heal_need_pay_point2 = 0;
  int32_t stamina_heal_need_pay_point3 = 0;
  int32_t stamina_heal_need_pay_point4 = 0;
  // Lists the type and then the 267 fields in declaration order. A field declared above but left
  // out here still compiles, yet DESCRIBE never gets its name, so it would be easy to miss that it
  // stays 0. Renaming a member means renaming it here too.
  DESCRIBE(
      ServerConstInfo, actionsv_comeback_battle_count, arena_play_shortcut_need_pay_point,
      arena_play_heal_need_pay_point1, arena_play_heal_need_pay_point2, arena_play_heal_need_pay_point3,
      arena_play_heal_need_pay_point4, arena_play_heal_need_pay_point5, arena_matching_interval_sec,
      arena_defend_reward_arena_money, arena_trinity_play_shortcut_need_pay_point,
      arena_trinity_play_heal_need_pay_point1, arena_trinity_play_heal_need_pay_point2,
      arena_trinity_play_heal_need_pay_point3, arena_trinity_play_heal_need_pay_point4,
      arena_trinity_play_heal_need_pay_point5, arena_trinity_matching_interval_sec,
      arena_trinity_defend_reward_arena_money, webview_login_information, paypoint_max, paypoint_free_max,
      date_change_hour, card_exchange_need_material_num_n, card_exchange_need_material_num_r,
      card_exchange_need_material_num_sr, card_exchange_need_material_num_ssr, card_exchange_need_material_num_ur,
      card_gacha_sub_reward_limit_break_piece_battle_n, card_gacha_sub_reward_limit_break_piece_battle_r,
      card_gacha_sub_reward_limit_break_piece_battle_sr, card_gacha_sub_reward_limit_break_piece_battle_festival_n,
      card_gacha_sub_reward_limit_break_piece_battle_festival_r,
      card_gacha_sub_reward_limit_break_piece_battle_festival_sr, card_gacha_sub_reward_limit_break_piece_assist_n,
      card_gacha_sub_reward_limit_break_piece_assist_r, card_gacha_sub_reward_limit_break_piece_assist_sr,
      card_gacha_sub_reward_limit_break_piece_assist_festival_n,
      card_gacha_sub_reward_limit_break_piece_assist_festival_r,
      card_gacha_sub_reward_limit_break_piece_assist_festival_sr, card_pair_bonus_rate, card_power_hp_rate,
      card_power_attack_rate, card_power_defence_rate, card_power_support_rate, card_power_agi_rate,
      card_power_skill_rate, card_power_skilltag_rate, card_rank_exp_rate_rarity_n, card_rank_exp_rate_rarity_r,
      card_rank_exp_rate_rarity_sr, card_rank_exp_rate_rarity_ssr, card_rank_exp_rate_rarity_ur,
      card_skill_rank_max_limit_break_1, card_skill_rank_max_limit_break_2, card_skill_rank_max_limit_break_3,
      card_skill_rank_max_limit_break_4, card_skill_rank_max_limit_break_5, card_skill_rank_max_limit_break_6,
      card_passive_skill_rank_limit_break_1, card_passive_skill_rank_limit_break_2,
      card_passive_skill_rank_limit_break_3, card_passive_skill_rank_limit_break_4,
      card_passive_skill_rank_limit_break_5, card_passive_skill_rank_limit_break_6,
      card_office_work_skill_rank_limit_break_1, card_office_work_skill_rank_limit_break_2,
      card_office_work_skill_rank_limit_break_3, card_office_work_skill_rank_limit_break_4,
      card_office_work_skill_rank_limit_break_5, card_office_work_skill_rank_limit_break_6,
      card_active_skill_rankup_cost_item1, card_active_skill_rankup_cost_item2, card_active_skill_rankup_cost_item3,
      card_status_type_node_rate, card_sub_status_damage_cut_element_battle, card_sub_status_damage_cut_element_assist,
      coop_stamina_buy_paypoint_count_max, coop_stamina_buy_pay_point1, coop_stamina_buy_pay_point2,
      coop_stamina_buy_pay_point3, coop_stamina_buy_pay_point4, coop_stamina_buy_pay_point5,
      coop_stamina_buy_pay_point6, coop_stamina_buy_pay_point7, coop_stamina_buy_pay_point8,
      coop_stamina_buy_pay_point9, coop_stamina_buy_pay_point10, coop_battle_reward_no_boost_rune_rankup_rate,
      coop_battle_reward_no_boost_rune_refine_rate, coop_battle_reward_no_boost_rune_rankup_num,
      coop_battle_reward_no_boost_rune_refine_num, coop_room_member_max, coop_room_rematch_sec,
      coop_room_cl_force_start_sec, coop_room_cl_force_start_minimum_sec, create_user_have_battle_cardid1,
      create_user_have_battle_cardid2, create_user_have_assist_cardid1, create_user_have_statusup_card_itemid,
      create_user_background_cardid, create_user_homeuitab_home_battle_cardid,
      create_user_homeuitab_quest_battle_cardid, create_user_homeuitab_chara_battle_cardid,
      create_user_homeuitab_story_battle_cardid, deck_trinity_type_arena_trinity_defence_deck_pair_max,
      deck_trinity_type_arena_trinity_attack_deck_pair_max, dungeon_pay_play_need_pay_point,
      use_event_boss_ticket_normal, use_event_boss_ticket_hard, use_event_boss_ticket_very_hard,
      use_event_boss_ticket_very_hard_no_limit, use_event_point_event_gacha_box, use_event_gacha_zentor_num,
      event_boss_normal_story_skip_use_ticket_num, event_boss_hard_story_skip_use_ticket_num,
      event_boss_very_hard_story_skip_use_ticket_num, event_boss_very_hard_no_limit_story_skip_use_ticket_num,
      event_raid_refresh_count_max, event_raid_battle_max, event_raid_get_event_rescue_raid_list_interval_sec,
      flood_coop_guild_mission_need_value, guild_rank_max, user_guild_exp_point_max,
      guild_leader_change_becomes_possible_day, guild_exile_auto_day_short, guild_exile_auto_day_middle,
      guild_exile_auto_day_long, guild_search_num, guild_search_interval, guild_scouting_search_active_time,
      guild_scouting_search_num, guild_scouting_search_interval, guild_scouting_general_max,
      guildchat_get_list_interval, guildchat_get_list_max, guildchat_get_list_retry_interval, guildchat_submit_interval,
      guild_battle_raid_play_daily_max, guild_battle_damage_log_get_interval, guild_battle_league_prediction_limit_hour,
      item_limit_break_sell_rate_n, item_limit_break_sell_rate_r, item_limit_break_sell_rate_sr,
      item_limit_break_sell_rate_ssr, item_limit_break_sell_rate_ur, item_limit_break_event_sell_rate_n,
      item_limit_break_event_sell_rate_r, item_limit_break_event_sell_rate_sr, item_limit_break_event_sell_rate_ssr,
      item_limit_break_event_sell_rate_ur, exchange_powerupitem_rate, item_card_limit_break_itemid,
      limited_point_story_hard_mode_play_max, limited_point_story_book_grow_play_max,
      limited_point_event_story_hard_mode_play_max, limited_point_event_boss_very_hard_mode_play_max,
      expiration_date_for_receive_expired_mission_reward, office_room_stamina_max_normal,
      office_room_stamina_max_purchase, office_work_worker_expansion_slot_no, office_work_worker_season_pass_slot_no,
      office_work_worker_big_rate_by_card_power_max_rate, office_work_worker_big_rate_by_card_power_base_for_normal,
      office_work_worker_big_rate_by_card_power_base_for_rare, office_work_worker_big_rate_by_card_power_base_per_rate,
      office_work_worker_big_rate_by_skilltag_max_rate, office_work_worker_big_rate_by_skilltag_base_num,
      office_work_worker_big_rate_by_skilltag_per_rate_for_normal,
      office_work_worker_big_rate_by_skilltag_per_rate_for_rare, office_work_guild_support_need_money,
      office_work_guild_support_reward_guild_coin, office_work_guild_support_reward_daily_receive_max,
      purchase_item_season_pass_limit_notify_start_day, purchase_shop_lineup_daily_missionpass_buy_warn_hour,
      recapture_battle_game_limit_time_sec, recapture_battle_force_unlock_time_sec, recapture_battle_deck_battle_max,
      recapture_battle_deck_battle_max_v170, recapture_battle_deck_character_bonus_max,
      recapture_battle_hard_deck_battle_max, recapture_battle_rental_deck_set_max, record_daily_login_hour1,
      record_daily_login_hour2, rune_rank_limit_n, rune_rank_limit_r, rune_rank_limit_sr, rune_rank_limit_ssr,
      rune_rank_limit_ur, rune_refine_cost_n, rune_refine_cost_r, rune_refine_cost_sr, rune_refine_cost_ssr,
      rune_refine_cost_ur, rune_refine_cost_item, rune_refine_slot2_rate_n, rune_refine_slot3_rate_n,
      rune_refine_slot2_rate_r, rune_refine_slot3_rate_r, rune_refine_slot2_rate_sr, rune_refine_slot3_rate_sr,
      rune_refine_slot2_rate_ssr, rune_refine_slot3_rate_ssr, rune_refine_slot2_rate_ur, rune_refine_slot3_rate_ur,
      rune_refine_num_of_exec_onetime, rune_disassemble_cost_item_return_rate, rune_disassemble_refine_item_return_n,
      rune_disassemble_refine_item_return_r, rune_disassemble_refine_item_return_sr,
      rune_disassemble_refine_item_return_ssr, rune_disassemble_refine_item_return_ur, rune_inventory_extend_step,
      rune_inventory_extend_count_max, rune_inventory_extend_price, rune_max_rarity, shop_lineup_normal_update_time1,
      shop_lineup_normal_update_time2, shop_lineup_normal_update_time3, shop_limit_break_start_price,
      shop_limit_break_add_price, shop_limit_break_buy_count1, shop_limit_break_buy_count2, shop_limit_break_buy_count3,
      shop_limit_break_buy_count4, shop_limited_shop_open_minute, shop_limited_shop_open_max,
      shop_competition_lineup_reset_day, story_skip_use_max, story_tower_stamina_max,
      story_tower_stamina_heal_interval_sec, story_tower_stamina_use, story_tower_stamina_heal_interval_add_point,
      story_tower_stamina_first_point, chara_rank_max, money_max, money_arena_max, money_coop_max,
      money_limit_break_piece_max, money_event_point_max, money_event_boss_ticket_max, money_raid_beat_max,
      money_raid_rescue_max, money_arena_trinity_max, money_guild_max, money_guild_battle_max,
      money_event_guild_battle_raid_max, money_event_gacha_zentor_max, money_event_world_point_max,
      money_competition_max, money_event_shop_max, money_recapture_battle_max, money_guild_stamina_trade_ticket_max,
      money_flood_coop_max, money_flood_coop_ticket_max, inventory_item_max, inventory_rune_max,
      user_rank_over_exp_exchange_rate, user_rank_over_exp_exchange_rate_by_mission, stamina_point_max,
      stamina_heal_need_pay_point, stamina_heal_count1, stamina_heal_count2, stamina_heal_count3, stamina_heal_count4,
      stamina_heal_need_pay_point1, stamina_heal_need_pay_point2, stamina_heal_need_pay_point3,
      stamina_heal_need_pay_point4)
};

// There is a modify list but no del list, so this type can't express the removal of constants. An
// entry has no id that tells it from another, so if the list holds several, their order is all
// that separates them. Check for an empty list before reading the first entry.
struct DiffServerConst {
  std::vector<ServerConstInfo> modify;
  DESCRIBE(DiffServerConst, modify)
};

} // namespace proto
