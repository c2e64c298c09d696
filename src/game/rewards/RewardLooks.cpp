// What rewards look like and are called.

#include "assets/load/AssetLoadManager.h"
#include "data/tables/CardTables.h"
#include "data/tables/CharaTables.h"
#include "data/tables/EventTables.h"
#include "data/tables/GuildTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/OfficeTables.h"
#include "data/tables/RuneTables.h"
#include "data/tables/SceneTables.h"
#include "data/tables/TextTables.h"
#include "data/tables/UserTables.h"
#include "game/home/ProfileManager.h"
#include "game/items/ItemManager.h"
#include "game/missions/MissionManager.h"
#include "game/rewards/EnumGenEx.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "records/player/Events.h"
#include "settings/GlobalSettings.h"
#include "ui/images/ImagePaths.h"

using LoadSupportUtility::GetItemIconPath;

namespace {

// Fixed item picture numbers, for rewards whose icon is not read from GlobalSettings.
constexpr int32_t boxIcon = 150006001, staminaIcon = 150001001, rescueTicketIcon = 140006001;
constexpr int32_t bossTicketIcon = 140002001, raidBeatIcon = 140005001, raidRescueIcon = 140004001;

// Zero means that no icon is set, and is replaced by the default event point icon.
int32_t OrUsual(int32_t icon) {
  return icon != 0 ? icon : RewardManager::DefaultEventPointIconID;
}

// The first entry with the key wins; the caller decides through the last argument what an unlisted
// key gives.
int32_t IconOf(const std::vector<GlobalSettings::EventPointIconInfo>& infos, int32_t key, int32_t otherwise) {
  const auto found = std::ranges::find(infos, key, &GlobalSettings::EventPointIconInfo::keyID);
  return found != infos.end() ? found->iconID : otherwise;
}

template <class Table>
std::string CardPicture(int32_t cardId) {
  // A picture stored under the card's own id comes first. If its bundle is missing, or
  // AssetLoadManager is not there to ask, the imageid of the table row is used. A card without a
  // row gets the first path back, although no bundle was found for it.
  const std::string path = LoadSupportUtility::GetCardIconImagePath(cardId);
  if (AssetLoadManager::isValid() && AssetLoadManager::instance()->CheckBundleExist(AsciiString(path))) return path;
  const auto card = Table::Find(cardId);
  return card ? LoadSupportUtility::GetCardIconImagePath(card->imageid) : path;
}

// For an unknown card the picture of the item itself is used, whose number the caller passes as
// image.
template <class Table>
std::string FaceOr(int32_t cardId, int32_t image) {
  const auto card = Table::Find(cardId);
  return card ? LoadSupportUtility::GetFaceImagePath(card->imageid) : GetItemIconPath(image);
}

std::string ItemPicture(int32_t itemId, int32_t param) {
  const auto item = ItemContainer::Find(itemId);
  const int32_t image = item ? item->image : 0;
  // For limit break items param is the id of the card they belong to, and the face of that card is
  // shown in place of the item's picture.
  if (ItemContainerEx::IsBattleCardLimitBreak(item, param)) return FaceOr<BattleCardContainer>(param, image);
  if (ItemContainerEx::IsAssistCardLimitBreak(item, param)) return FaceOr<AssistCardContainer>(param, image);
  // Items that are unknown or have no image give the plain word "default", not a path built from
  // 0.
  return image != 0 ? GetItemIconPath(image) : "default";
}

std::string CardName(const auto card) {
  // Both namespaces are opened so that overload resolution finds the shortName that fits the row,
  // as this template serves battle and assist cards alike.
  if (!card) return "";
  using namespace BattleCardContainerEx;
  using namespace AssistCardContainerEx;
  std::string name = shortName(*card);
  // Spaces are dropped from the short name only; second_name goes into the text unchanged.
  std::erase(name, ' ');
  return Words("card_name", 1, name, card->second_name);
}

std::string CharaName(int32_t charaId) {
  return CharaContainerEx::GetName(CharaContainer::Find(charaId));
}

std::string ItemName(int32_t itemId, int32_t param, int32_t param2) {
  const auto item = ItemContainer::Find(itemId);
  if (!item) return "";
  // For status-up items param is the character and param2 the amount. Without an amount, or if
  // either text is missing, the code falls through to the plain item name.
  if (ItemContainerEx::IsCharaStatusUp(item) && param2 > 0) {
    const std::string chara = CharaName(param), status = Words("reward_name_chara_status_up_type", item->type);
    if (!chara.empty() && !status.empty()) {
      return Words("reward_name_chara_status_up", 1, chara, status, param2);
    }
  }
  // Here param is the card; an item that is not for limit breaks, or whose piece has no name,
  // keeps the name from its row.
  const std::string piece = ItemContainerEx::IsCardLimitBreak(item) ? ItemManager::GetLimitBreakItemName(param) : "";
  return piece.empty() ? item->name : piece;
}

std::string UserTitleName(RewardType type, int32_t titleId, int32_t param) {
  const auto title = UserTitleContainer::Find(titleId);
  if (!title) return "";
  // Ranking event titles have their text in event_user_title. EventRecaptureBattle is an event
  // category too, but IsRankingEvent leaves it out, so its titles use the ordinary text.
  const bool isRanking = EnumGenEx::IsRankingEvent(UserTitleId::Category(title->key));
  std::string name = isRanking ? title->event_user_title : title->title;
  if (type == RewardType::UserTitleStepupParam) {
    constexpr std::string_view place = "[PARAM]";
    const std::string number = std::to_string(param);
    // Replaces each placeholder and continues after the inserted number, so inserted text is not
    // searched again. With "Step [PARAM]" and 12, the match at 5 is replaced, the search goes on
    // from 7 and ends with "Step 12".
    for (size_t at = 0; (at = name.find(place, at)) != std::string::npos; at += number.size()) {
      name.replace(at, place.size(), number);
    }
  }
  // The character id sits in the title id above the last three digits: 31234567 % 10000000 is
  // 1234567, and divided by 1000 that gives 1234.
  const std::string chara = type == RewardType::UserTitleWithChara ? CharaName(titleId % 10000000 / 1000) : "";
  // Other title types and unknown characters both arrive here with an empty name and get the bare
  // title.
  if (chara.empty()) return name;
  return Words("reward_name_user_title_with_chara", 1, chara, name);
}

std::string GuildTitleName(int32_t titleId) {
  const auto title = GuildTitleContainer::Find(titleId);
  if (!title) return "";
  // Unlike for user titles, the category is worked out from the id itself and not from a key in
  // the row.
  return EnumGenEx::IsEvent(GuildTitleId::Category(titleId)) ? title->event_guild_title : title->title;
}

// Of the points of an event. The group is that of names or of descriptions.
std::string EventPointText(const std::string& group, int32_t eventTopId) {
  const auto event = MissionManager::GetEventTopCacheInfoToTopID(eventTopId);
  // Drop story points take precedence over an icon of the event's own. In the next case the icon
  // id also selects the text: group "reward_type" with icon 5 reads entry 5 of
  // "reward_type_money_event_points". An unknown event gets the general text.
  if (event && !event->drop_story_event_points.empty()) return Words(group + "_drop_story_event_points", 1);
  if (event && event->point_iconid != 0) return Words(group + "_money_event_points", event->point_iconid);
  return Words(group, RewardType::MoneyEventPoint);
}

int32_t EventCarnivalTopId() {
  int32_t topId = 0;
  // The result can be ignored because topId is set to 0 when no carnival is held.
  RewardManager::TryGetEventCarnivalEventTopId(topId);
  return topId;
}

// Returns an empty string for a missing row, which GetRewardName may either replace by the name of
// the type or pass on, depending on the case.
template <class Row>
std::string NameOf(const Found<Row>& row) {
  return row ? row->name : "";
}

template <class Row>
std::string DescriptionOf(const Found<Row>& row) {
  return row ? row->description : "";
}

// The number of the item picture that stands for a reward without a picture of its own.
int32_t IconId(RewardType type, int32_t rewardId, int32_t param) {
  using enum RewardType;
  const GlobalSettings& icons = GlobalSettings::Current();
  switch (type) {
    case ExpUser:
      return icons.userExpIcon;
    case ShowStatusup:
    case Box:
    case BoxRepeat:
      return boxIcon;
    case PaypointFree:
      // A nonzero reward id is itself the picture number and overrides the setting.
      return rewardId != 0 ? rewardId : icons.paypointFreeIcon;
    case Stamina:
      return staminaIcon;
    case UserTitle:
    case UserTitleRanking:
    case UserTitleWithChara:
    case UserTitleStepupParam:
      // Title pictures are numbered by rarity upwards from a base icon: with a base of 500, rarity
      // 3 gives 503. When isCBT holds, the offset is 1 whatever the rarity. The base depends on
      // whether the category belongs to an event.
      return (GameManager::isCBT() ? 1 : static_cast<int32_t>(UserTitleId::RarityType(rewardId))) +
             (EnumGenEx::IsEvent(UserTitleId::Category(rewardId)) ? icons.userTitleRankingIcon : icons.userTitleIcon);
    case GuildTitle:
    case GuildTitleRanking:
      // The same sum as for user titles, but the rarity counts even when isCBT holds.
      return static_cast<int32_t>(GuildTitleId::RarityType(rewardId)) +
             (EnumGenEx::IsEvent(GuildTitleId::Category(rewardId)) ? icons.guildTitleRankingIcon
                                                                   : icons.guildTitleIcon);
    case RaidRescueTicket:
      return rescueTicketIcon;
    case Money:
      return icons.moneyIcon;
    case MoneyCoop:
      return icons.moneyIconCoop;
    case MoneyArena:
      return icons.moneyIconArena;
    case MoneyArenaTrinity:
      return icons.moneyIconArenaTrinity;
    case MoneyLimitBreakPieceBattle:
      return icons.moneyIconLimitBreakBattle;
    case MoneyLimitBreakPieceAssist:
      return icons.moneyIconLimitBreakAssist;
    case MoneyLimitBreakPieceBattleFestival:
      return icons.moneyIconLimitBreakBattleFestival;
    case MoneyLimitBreakPieceAssistFestival:
      return icons.moneyIconLimitBreakAssistFestival;
    case MoneyLimitBreakPieceBattleShopLimited:
      return icons.moneyIconLimitBreakBattleShopLimited;
    case MoneyLimitBreakPieceAssistShopLimited:
      return icons.moneyIconLimitBreakAssistShopLimited;
    case MoneyEventPoint: {
      const int32_t icon = MissionManager::GetEventPointIconID(param);
      // The event's icon id is looked up as a key in the settings; an unlisted one is used as the
      // picture number itself. If the outcome is 0, the default icon is taken.
      return OrUsual(IconOf(icons.eventMoneyIcons, icon, icon));
    }
    case MoneyEventBossTicket:
      return bossTicketIcon;
    case MoneyRaidBeat:
      return raidBeatIcon;
    case MoneyRaidRescue:
      return raidRescueIcon;
    case MoneyGuild:
      return icons.moneyIconGuild;
    case MoneyGuildBattle:
      return icons.moneyIconGuildBattle;
    case MoneyEventGuildBattleRaid:
      return icons.moneyIconGuildBattleMedal;
    case MoneyWorldPoint: {
      // The world point is identified by param, not by the reward id.
      const auto world = EventWorldPointContainer::Find(param);
      return world ? world->point_iconid : RewardManager::DefaultEventPointIconID;
    }
    case MoneyCompetition:
      return icons.moneyIconAuctionQuest;
    case MoneyEventCarnival:
      return icons.moneyEventShopIcon;
    case MoneyRecaptureBattle:
      return icons.moneyRecaptureBattle;
    case MoneyGuildStaminaTradeTicket:
      return icons.staminaTicketIcon;
    case MoneyFloodCoop:
      return icons.moneyIconFloodCoop;
    case MoneyFloodCoopTicket:
      return icons.moneyIconFloodCoopTicket;
    case FloodCoopPoint:
      // Here an unlisted key gives the flood coop default, and OrUsual only matters for an entry
      // whose iconID is 0.
      return OrUsual(IconOf(icons.eventFloodCoopPointIconInfos, param, icons.DefaultEventFloodCoopPointIconID));
    case UserGuildExpPoint:
      return icons.jvPointIcon;
    default:
      // Also where a new reward type ends up until it has a case; GetRewardIconPath then builds
      // the path of item picture 0.
      return 0;
  }
}

} // namespace

// Cards, items, runes, stamps and furniture take their picture from their own tables. The other
// types share item pictures, whose number comes from IconId.
std::string RewardManager::GetRewardIconPath(RewardType type, int32_t rewardId, int32_t param) const {
  using enum RewardType;
  switch (type) {
    case BattleCard:
      return CardPicture<BattleCardContainer>(rewardId);
    case AssistCard:
      return CardPicture<AssistCardContainer>(rewardId);
    case Item:
      return ItemPicture(rewardId, param);
    case Rune: {
      const auto rune = ItemRuneContainer::Find(rewardId);
      return LoadSupportUtility::GetRunePatternPath(rune ? rune->image : 0);
    }
    case Stamp: {
      const auto stamp = StampContainer::Find(rewardId);
      // An unknown stamp falls back to item picture 0, not to a stamp path.
      return stamp ? LoadSupportUtility::GetStampIconPath(stamp->iconid) : GetItemIconPath(0);
    }
    case OfficeFurniture: {
      const auto furniture = OfficeRoomFurnitureContainer::Find(rewardId);
      return GetItemIconPath(furniture ? furniture->imageid : 0);
    }
    default:
      return GetItemIconPath(IconId(type, rewardId, param));
  }
}

// Cases that return directly may give an empty name for an unknown id. Those that break out of the
// switch get the general name of the type instead, so choose between the two deliberately when
// adding a case. The count has no influence on the name.
std::string RewardManager::GetRewardName(RewardType type, int32_t rewardId, int32_t /*num*/, int32_t param,
                                         int32_t param2) const {
  using enum RewardType;
  std::string name;
  switch (type) {
    case None:
      if (rewardId == -10) return Words("reward_type_other", 1);
      if (rewardId != -20 && rewardId != -30) return "";
      // The id selects the text: -20 gives entry 2 and -30 entry 3, both with the name of the
      // character in param. Entry 1, for -10, takes no character.
      return Words("reward_type_other", -rewardId / 10, CharaName(param));
    case Rune:
      return NameOf(ItemRuneContainer::Find(rewardId));
    case GuildBattleBoost:
      return NameOf(GuildBoostContainer::Find(rewardId));
    case MoneyWorldPoint:
      return NameOf(EventWorldPointContainer::Find(param));
    case MoneyEventPoint:
      return EventPointText("reward_type", param);
    case MoneyEventCarnival:
      // Without an event in param the carnival now held is used, or 0 if there is none.
      return Words("reward_type_money_event_carnival", param != 0 ? param : EventCarnivalTopId());
    case UserTitle:
    case UserTitleRanking:
    case UserTitleWithChara:
    case UserTitleStepupParam:
      return UserTitleName(type, rewardId, param);
    case GuildTitle:
    case GuildTitleRanking:
      return GuildTitleName(rewardId);
    case BattleCard:
      name = CardName(BattleCardContainer::Find(rewardId));
      break;
    case AssistCard:
      name = CardName(AssistCardContainer::Find(rewardId));
      break;
    case Item:
      name = ItemName(rewardId, param, param2);
      break;
    case OfficeFurniture:
      name = NameOf(OfficeRoomFurnitureContainer::Find(rewardId));
      break;
    default:
      break;
  }
  return name.empty() ? Words("reward_type", type) : name;
}

std::string RewardManager::GetRewardDescription(RewardType type, int32_t rewardId, int32_t param) const {
  using enum RewardType;
  switch (type) {
    case None:
      if (rewardId != -10 && rewardId != -20 && rewardId != -30) return Words("reward_description", 0);
      // The same ids as in GetRewardName: -10, -20 and -30 read entries 1, 2 and 3. Other ids get
      // entry 0 of the general descriptions.
      return Words("reward_description_other", -rewardId / 10);
    case Item:
      return DescriptionOf(ItemContainer::Find(rewardId));
    case Rune:
      return DescriptionOf(ItemRuneContainer::Find(rewardId));
    case GuildBattleBoost:
      return DescriptionOf(GuildBoostContainer::Find(rewardId));
    case UserTitle:
    case UserTitleRanking:
    case UserTitleWithChara:
    case UserTitleStepupParam:
      // The row is looked up first so that an unknown title gives an empty text without asking
      // ProfileManager.
      return UserTitleContainer::Find(rewardId) ? ProfileManager::GetUserTitleLookupText(rewardId, 0) : "";
    case OfficeFurniture:
      return DescriptionOf(OfficeRoomFurnitureContainer::Find(rewardId));
    case MoneyWorldPoint:
      return DescriptionOf(EventWorldPointContainer::Find(param));
    case MoneyEventPoint:
      return EventPointText("reward_description", param);
    case MoneyEventCarnival:
      return Words("reward_description_type_money_event_carnival", param != 0 ? param : EventCarnivalTopId());
    default:
      return Words("reward_description", type);
  }
}

// Gives the card a reward concerns: the card itself, or the one a limit break item is for, held in
// param1. Zero means that no card is involved.
int32_t RewardManager::GetCardID(RewardType type, int32_t id, int32_t param1) {
  if (type == RewardType::BattleCard || type == RewardType::AssistCard) return id;
  // For types other than Item this stays null and is still passed to both tests below, so they
  // have to accept null.
  const auto item = type == RewardType::Item ? ItemContainer::Find(id) : nullptr;
  const bool isForCard =
      ItemContainerEx::IsBattleCardLimitBreak(item, param1) || ItemContainerEx::IsAssistCardLimitBreak(item, param1);
  return isForCard ? param1 : 0;
}
