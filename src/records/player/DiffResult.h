/*
 * Bundles the changes to all kinds of player state into one object. Reading it takes two steps:
 * first see whether the vector of a kind has an element, then go through the modify list of that
 * Diff and, where it has one, its del list. Kinds.h ties each record to its member here by name,
 * so the names have to agree.
 */
#pragma once

#include <vector>

#include "engine/describe/Description.h"
#include "records/player/Battles.h"
#include "records/player/Cards.h"
#include "records/player/Events.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "records/player/Story.h"
#include "records/player/User.h"

namespace proto {

// What changed in the player's state: one member for each kind, in the order in which they are applied; each holds
// no or one element.
struct DiffResultReceiveData {
  // In the source file: each takes long to compile.
  DiffResultReceiveData();
  // A deep copy: each vector, the Diffs in it and their rows are duplicated. Pass by reference or
  // move where one owner is enough.
  DiffResultReceiveData(const DiffResultReceiveData& other);
  // The noexcept matters to containers: a std::vector of these moves its elements when it grows,
  // where it would copy them if the move could throw.
  DiffResultReceiveData(DiffResultReceiveData&& other) noexcept;
  DiffResultReceiveData& operator=(const DiffResultReceiveData& other);
  DiffResultReceiveData& operator=(DiffResultReceiveData&& other) noexcept;
  ~DiffResultReceiveData();

  // An empty vector means there is no Diff for that kind. With one arena changed and one removed,
  // user_arena has size 1, and its single element has one entry in modify and one in del.
  std::vector<DiffContentMaintenanceCache> content_maintenance_cache;
  std::vector<DiffEventTopCache> event_top_cache;
  std::vector<DiffMissionPassCache> mission_pass_cache;
  std::vector<DiffServerConst> server_const;
  std::vector<DiffUser> user;
  std::vector<DiffUserArena> user_arena;
  std::vector<DiffUserAssistCard> user_assist_card;
  std::vector<DiffUserBattle> user_battle;
  std::vector<DiffUserBattleBstg> user_battle_bstg;
  std::vector<DiffUserBattleCard> user_battle_card;
  std::vector<DiffUserBattleKeepEnemy> user_battle_keep_enemy;
  std::vector<DiffUserCardUniqueSkilltag> user_card_unique_skilltag;
  std::vector<DiffUserChara> user_chara;
  std::vector<DiffUserDeck> user_deck;
  std::vector<DiffUserDeckGroup> user_deck_group;
  std::vector<DiffUserDeckType> user_deck_type;
  std::vector<DiffUserDevice> user_device;
  std::vector<DiffUserEffect> user_effect;
  std::vector<DiffUserEvent> user_event;
  std::vector<DiffUserEventTop> user_event_top;
  std::vector<DiffUserFlag> user_flag;
  std::vector<DiffUserFloodCoop> user_flood_coop;
  std::vector<DiffUserGuild> user_guild;
  std::vector<DiffUserGuildBattle> user_guild_battle;
  std::vector<DiffUserItem> user_item;
  std::vector<DiffUserLimitedPoint> user_limited_point;
  std::vector<DiffUserMission> user_mission;
  std::vector<DiffUserMoney> user_money;
  std::vector<DiffUserName> user_name;
  std::vector<DiffUserOfficeFurniture> user_office_furniture;
  std::vector<DiffUserOfficeWork> user_office_work;
  std::vector<DiffUserPlayBattleContent> user_play_battle_content;
  std::vector<DiffUserPlayRaid> user_play_raid;
  std::vector<DiffUserPresentBoxCountCache> user_present_box_count_cache;
  std::vector<DiffUserPurchaseItem> user_purchase_item;
  std::vector<DiffUserRaidBattleCountCache> user_raid_battle_count_cache;
  std::vector<DiffUserRecord> user_record;
  std::vector<DiffUserRune> user_rune;
  std::vector<DiffUserRuneSubLot> user_rune_sub_lot;
  std::vector<DiffUserShop> user_shop;
  std::vector<DiffUserShopNormalLineups> user_shop_normal_lineups;
  std::vector<DiffUserStamp> user_stamp;
  std::vector<DiffUserStatus> user_status;
  std::vector<DiffUserStory> user_story;
  std::vector<DiffUserStoryBook> user_story_book;
  std::vector<DiffUserStorySeries> user_story_series;
  std::vector<DiffUserStoryType> user_story_type;
  std::vector<DiffUserTutorial> user_tutorial;
  std::vector<DiffUserUserTitle> user_user_title;
  // Only declares the description; the list of names is in DiffResult.cpp, unlike the structs that
  // use DESCRIBE in place.
  DESCRIBED_IN_SOURCE(DiffResultReceiveData)
};

// Has no fields, so its DESCRIBE list is empty and there is nothing to fill in before use.
struct DiffResultSendData {
  DESCRIBE(DiffResultSendData)
};

} // namespace proto
