/*
 * Turns one table of kinds into forward declarations and into a PlayerKind trait for each record,
 * so generic code can go from a record type to its Diff, its member name and its key. PLAYER_KINDS
 * calls whichever two macros it is given, once per row, and the caller undefines them afterwards.
 * The table starts with user, while DiffResultReceiveData starts with content_maintenance_cache,
 * so match the two by name and never by position.
 */
#pragma once

#include <string_view>
#include <tuple>
#include <type_traits>

// The 49 kinds of the player's state, in the order of the store, for whoever needs a row or a member for each:
//   ONE(member, Name)            the client holds one proto::NameInfo
//   MANY(member, Name, fields)   it holds a list of them, told apart by one or two fields
// Changes arrive as a proto::DiffName, in the member of that name of DiffResultReceiveData.
#define PLAYER_KINDS(ONE, MANY)                                              \
  ONE(user, User)                                                            \
  MANY(user_arena, UserArena, arena_type)                                    \
  MANY(user_assist_card, UserAssistCard, assist_card_uniqid)                 \
  ONE(user_battle, UserBattle)                                               \
  MANY(user_battle_bstg, UserBattleBstg, worker_type)                        \
  MANY(user_battle_card, UserBattleCard, battle_card_uniqid)                 \
  MANY(user_battle_keep_enemy, UserBattleKeepEnemy, battle_type, contentid)  \
  MANY(user_card_unique_skilltag, UserCardUniqueSkilltag, unique_skilltagid) \
  MANY(user_chara, UserChara, charaid)                                       \
  MANY(user_deck, UserDeck, deck_type, deckid)                               \
  MANY(user_deck_group, UserDeckGroup, deck_type, group_idx)                 \
  MANY(user_deck_type, UserDeckType, deck_type)                              \
  ONE(user_device, UserDevice)                                               \
  MANY(user_effect, UserEffect, item_effect_type, param)                     \
  MANY(user_event, UserEvent, eventid)                                       \
  MANY(user_event_top, UserEventTop, event_topid)                            \
  MANY(user_flag, UserFlag, flag_type, flag_index)                           \
  MANY(user_flood_coop, UserFloodCoop, event_topid)                          \
  ONE(user_guild, UserGuild)                                                 \
  MANY(user_guild_battle, UserGuildBattle, guild_battleid)                   \
  MANY(user_item, UserItem, uniqid)                                          \
  MANY(user_limited_point, UserLimitedPoint, type, id)                       \
  MANY(user_mission, UserMission, missionid)                                 \
  MANY(user_money, UserMoney, type, param)                                   \
  ONE(user_name, UserName)                                                   \
  MANY(user_office_furniture, UserOfficeFurniture, uniqid)                   \
  ONE(user_office_work, UserOfficeWork)                                      \
  MANY(user_play_battle_content, UserPlayBattleContent, battle_type)         \
  ONE(user_play_raid, UserPlayRaid)                                          \
  MANY(user_purchase_item, UserPurchaseItem, purchase_itemid)                \
  MANY(user_record, UserRecord, record_count_type, param)                    \
  MANY(user_rune, UserRune, uniqid)                                          \
  MANY(user_rune_sub_lot, UserRuneSubLot, rune_uniqid)                       \
  MANY(user_shop, UserShop, shopid)                                          \
  MANY(user_shop_normal_lineups, UserShopNormalLineups, shopid)              \
  MANY(user_stamp, UserStamp, stampid)                                       \
  ONE(user_status, UserStatus)                                               \
  MANY(user_story, UserStory, storyid)                                       \
  MANY(user_story_book, UserStoryBook, story_bookid)                         \
  MANY(user_story_series, UserStorySeries, story_seriesid)                   \
  MANY(user_story_type, UserStoryType, story_type)                           \
  ONE(user_tutorial, UserTutorial)                                           \
  MANY(user_user_title, UserUserTitle, user_titleid)                         \
  ONE(server_const, ServerConst)                                             \
  MANY(event_top_cache, EventTopCache, event_topid)                          \
  ONE(user_present_box_count_cache, UserPresentBoxCountCache)                \
  ONE(user_raid_battle_count_cache, UserRaidBattleCountCache)                \
  MANY(content_maintenance_cache, ContentMaintenanceCache, content_type)     \
  MANY(mission_pass_cache, MissionPassCache, purchase_itemid)

namespace proto {

// Who reads a record includes its header, records/player/Items.h and its neighbours.
#define DECLARE(member, Name, ...) \
  struct Name##Info;               \
  struct Diff##Name;
// One macro serves both row forms, since the variadic tail swallows the key fields. Forward
// declarations are enough here: the traits below only alias the Diff type, and KeyOf is a template
// whose body looks at fields when it is called. A caller of KeyOf therefore needs the full record
// type.
PLAYER_KINDS(DECLARE, DECLARE)
#undef DECLARE

// What can be asked of a kind by its record.
template <class Record>
struct PlayerKind;

// There is no KeyOf for a single record, so generic code has to test IsList with if constexpr
// before asking for a key. Member is the stringized name: the row for UserInfo gives "user".
#define RECORDS_ONE(member, Name)                       \
  template <>                                           \
  struct PlayerKind<Name##Info> {                       \
    using Diff = Diff##Name;                            \
    static constexpr std::string_view Member = #member; \
    static constexpr bool IsList = false;               \
  };

// KeyOf accepts both a record and a del entry and copies the key into a tuple. For decks, a
// UserDeckInfo and a UserDeckDelete with deckid 3 both give (deck_type, 3); for items, the del
// entry 7 is no class and gives (7), equal to the key of the item with uniqid 7. The reference has
// to be stripped first, because is_class_v is false for a reference type. At most two key fields
// work: entry. is put before the variadic part only once, so a third name would stand alone.
#define RECORDS_MANY(member, Name, first, ...)                                     \
  template <>                                                                      \
  struct PlayerKind<Name##Info> {                                                  \
    using Diff = Diff##Name;                                                       \
    static constexpr std::string_view Member = #member;                            \
    static constexpr bool IsList = true;                                           \
    /* What tells records apart: of a record, and of an entry of the diff's del */ \
    static auto KeyOf(const auto& entry) {                                         \
      if constexpr (std::is_class_v<std::remove_cvref_t<decltype(entry)>>) {       \
        return std::tuple(entry.first __VA_OPT__(, entry.__VA_ARGS__));            \
      } else {                                                                     \
        return std::tuple(entry);                                                  \
      }                                                                            \
    }                                                                              \
  };

// Each row becomes a full specialization, so a record listed twice fails to compile as a
// redefinition. A record not listed leaves PlayerKind incomplete, and using its members is a
// compile error too. Adding a kind takes a row in the table, the Info and Diff structs, and a
// member of that name in DiffResultReceiveData with its entry in the description.
PLAYER_KINDS(RECORDS_ONE, RECORDS_MANY)
#undef RECORDS_ONE
#undef RECORDS_MANY

} // namespace proto
