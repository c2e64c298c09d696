/*
 * Defines the special members and the field description that the header only declares, so that
 * code for the 49 vectors is generated here and not in each file that includes it.
 */
#include "records/player/DiffResult.h"

namespace proto {

// Defaulted here, these still work member by member; a new vector in the struct needs no change to
// them.
DiffResultReceiveData::DiffResultReceiveData() = default;
DiffResultReceiveData::DiffResultReceiveData(const DiffResultReceiveData& other) = default;
DiffResultReceiveData::DiffResultReceiveData(DiffResultReceiveData&& other) noexcept = default;
DiffResultReceiveData& DiffResultReceiveData::operator=(const DiffResultReceiveData& other) = default;
DiffResultReceiveData& DiffResultReceiveData::operator=(DiffResultReceiveData&& other) noexcept = default;
DiffResultReceiveData::~DiffResultReceiveData() = default;

// Goes with DESCRIBED_IN_SOURCE in the header. The names are written out by hand in the order of
// the members, so adding a member means adding it here too.
DESCRIPTION_OF(DiffResultReceiveData, content_maintenance_cache, event_top_cache, mission_pass_cache, server_const,
               user, user_arena, user_assist_card, user_battle, user_battle_bstg, user_battle_card,
               user_battle_keep_enemy, user_card_unique_skilltag, user_chara, user_deck, user_deck_group,
               user_deck_type, user_device, user_effect, user_event, user_event_top, user_flag, user_flood_coop,
               user_guild, user_guild_battle, user_item, user_limited_point, user_mission, user_money, user_name,
               user_office_furniture, user_office_work, user_play_battle_content, user_play_raid,
               user_present_box_count_cache, user_purchase_item, user_raid_battle_count_cache, user_record, user_rune,
               user_rune_sub_lot, user_shop, user_shop_normal_lineups, user_stamp, user_status, user_story,
               user_story_book, user_story_series, user_story_type, user_tutorial, user_user_title)

} // namespace proto
