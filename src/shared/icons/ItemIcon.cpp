/*
 * Turns a reward into a picture, a count and stars on the icon beside it. The SetRewardIcon
 * overloads reduce their records to an id, type, param and count for ShowItemIcon, which sets the
 * layers, lets LoadIcon find the picture, and then fills in the number or falls back to the empty
 * icon. LoadImage is the shorter way: it takes its path from the reward manager and touches only
 * the item part. Both ways meet in LoadPicture, which chooses between the plain picture and the
 * framed card.
 */
#include "shared/icons/ItemIcon.h"

#include <algorithm>

#include "data/tables/CardTables.h"
#include "data/tables/GuildTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/TextTables.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/rewards/EnumGenEx.h"
#include "game/rewards/RewardManager.h"
#include "settings/GlobalSettings.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsItem.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/IconPartsRarity.h"
#include "ui/images/ImagePaths.h"

using engine::Format;

namespace {

// Titles look the same whatever their rarity.
int32_t TitleIcon(RewardType type, int32_t titleId) {
  const GlobalSettings& icons = GlobalSettings::Current();
  const bool isGuild = type == RewardType::GuildTitle || type == RewardType::GuildTitleRanking;
  // The category of the id decides on the ranking picture, not the reward type: a GuildTitle whose
  // category is an event gets it as well.
  const bool isEvent = isGuild ? EnumGenEx::IsEvent(GuildTitleId::Category(titleId))
                               : EnumGenEx::IsEvent(UserTitleId::Category(titleId));
  if (isGuild) return 1 + (isEvent ? icons.guildTitleRankingIcon : icons.guildTitleIcon);
  return 1 + (isEvent ? icons.userTitleRankingIcon : icons.userTitleIcon);
}

std::string BoostPicture(int32_t boostId) {
  const auto boost = GuildBoostContainer::Find(boostId);
  // A boost without an iconid of its own uses its boost id as the picture number; an unknown boost
  // gives an empty path.
  return boost ? LoadSupportUtility::GetGuildBoostIconPath(boost->iconid > 0 ? boost->iconid : boostId) : "";
}

// For all but items; empty for rewards that are not shown so.
std::string Picture(RewardType type, int32_t rewardId, int32_t param) {
  using enum RewardType;
  // Rewards that belong to another kind of icon end here with an empty path, before the reward
  // manager is asked.
  if (Icon::GetSetupIconType(type) != IconType::Item) return "";
  switch (type) {
    case UserTitle:
    case UserTitleRanking:
    case UserTitleWithChara:
    case UserTitleStepupParam:
    case GuildTitle:
    case GuildTitleRanking:
      return LoadSupportUtility::GetItemIconPath(TitleIcon(type, rewardId));
    case GuildBattleBoost:
      return BoostPicture(rewardId);
    default:
      return RewardManager::instance()->GetRewardIconPath(type, rewardId, param);
  }
}

// The text depends on the running events: without the manager, the boost's row or its current
// value there is none.
std::string BoostText(int32_t boostId, int32_t num) {
  const auto boost = GuildBoostContainer::Find(boostId);
  const auto* events = EventFloodCoopManager::instance().Get();
  const auto value = events ? events->GetGuildBoost(boostId) : std::nullopt;
  if (!boost || !value) return "";
  // A boost at its maximum shows fixed words, whatever num is.
  if (value->value >= events->GetGuildBoostMax(boostId)) return Words("item_num", 5);
  const bool isRate = boost->boostEffectType == BattleBoostEffectType::ParamRate;
  // Rates are counted in tenths of a percent: 125 becomes "+12.5%". Other boosts show the plain
  // number, so 125 becomes "+125".
  return isRate ? Format("+{0}.{1}%", num / 10, num % 10) : Format("+{0:D}", num);
}

} // namespace

void ItemIcon::SetRewardIcon(const cache::RewardSimple& reward, const Done& on_loadIcon) {
  ShowItemIcon(reward.id, reward.type, reward.param1, reward.num, on_loadIcon);
}

void ItemIcon::SetRewardIcon(const cache::RewardCommon& reward, const Done& on_loadIcon) {
  ShowItemIcon(reward.id, reward.type, reward.param1, reward.num, on_loadIcon);
}

void ItemIcon::SetRewardIcon(const cache::RewardMinimal& reward, const Done& on_loadIcon) {
  // This record can hold several ids and params, of which the first are shown, or 0 if there are
  // none. It brings no count, so 0 is passed on.
  ShowItemIcon(First(reward.id), reward.type, First(reward.param_list), 0, on_loadIcon);
}

void ItemIcon::ShowItemIcon(int32_t rewardID, RewardType rewardType, int32_t param, int32_t rewardNum,
                            const Done& on_loadIcon) {
  Icon& icon = this->icon();
  icon.SetEnableFlags(UseIconFlags);
  bool isLimitBreakIcon = false;
  const bool isThere = LoadIcon(rewardID, rewardType, param, on_loadIcon, isLimitBreakIcon);
  // The getters must not tell of a reward that isn't shown, so a failed load resets all three
  // values.
  itemId_ = isThere ? rewardID : 0;
  rewardType_ = isThere ? rewardType : RewardType::None;
  param1_ = isThere ? param : 0;
  if (isThere) {
    if (icon.num) {
      const bool isBoost = rewardType == RewardType::GuildBattleBoost;
      // A count of 3 reads "x 3" and 0 leaves the text empty. The raw number still goes to
      // SetValue, where it chooses the layout even for boosts, whose text is made differently.
      const std::string count = rewardNum == 0 ? "" : Format("x {0:D}", rewardNum); // titles come without one
      icon.num->SetValue(rewardNum, isBoost ? BoostText(rewardID, rewardNum) : count);
      icon.num->SetVisbleLevel(false);
    }
    // LoadIcon has already set the card's rarity if there is one; the flag it returned decides
    // here whether the stars are shown.
    icon.ShowStars(isLimitBreakIcon);
  } else {
    ShowEmptyIcon();
  }
  if (icon.item) icon.item->LoadElementBackImage(ElementType::None);
}

// Only an item missing from its table makes this fail. Rewards of other types succeed even when
// their path is empty, so they keep their count and don't become an empty icon.
bool ItemIcon::LoadIcon(int32_t rewardID, RewardType rewardType, int32_t param, const Done& on_loadIcon,
                        bool& isLimitBreakIcon) {
  std::string path;
  isLimitBreakIcon = false;
  if (rewardType == RewardType::Item) {
    const auto item = ItemContainer::Find(rewardID);
    if (!item) return false;
    const auto showFace = [&](const auto card) {
      // A param that names no known card leaves the flag false, so the item falls back to its own
      // picture below.
      if (!card) return;
      isLimitBreakIcon = true;
      path = LoadSupportUtility::GetFaceImagePath(card->imageid);
      if (icon().rarity) icon().rarity->SetRarity(card->rarity);
    };
    if (ItemContainerEx::IsBattleCardLimitBreak(item, param)) showFace(BattleCardContainer::Find(param));
    if (ItemContainerEx::IsAssistCardLimitBreak(item, param)) showFace(AssistCardContainer::Find(param));
    // An image of 0 keeps the path empty, but the item still counts as found.
    if (!isLimitBreakIcon && item->image != 0) path = LoadSupportUtility::GetItemIconPath(item->image);
  } else {
    path = Picture(rewardType, rewardID, param);
  }
  LoadPicture(AssetPath(path), isLimitBreakIcon, {.type = rewardType, .id = rewardID, .param1 = param}, on_loadIcon);
  return true;
}

void ItemIcon::LoadPicture(const AssetPath& path, bool isLimitBreakIcon, const cache::RewardSimple& reward,
                           const Done& on_loadIcon) {
  const auto& part = icon().item;
  // With no part to draw on, nothing will load, so the callback is run at once.
  if (!part) return on_loadIcon();
  part->ShowMaterialLevel(reward);
  // The kind of picture is set for each reward, because the icon may have shown the other kind
  // before.
  part->SetIconImageType(isLimitBreakIcon);
  if (isLimitBreakIcon) {
    part->LoadLimitBreakIconImage(path, on_loadIcon);
    part->SetLimitBreakFrame(reward.id, reward.param1);
  } else {
    part->LoadIconImage(path, on_loadIcon);
  }
}

void ItemIcon::LoadImage(int32_t itemId, RewardType rewardType, int32_t param, const Done& on_loadIcon) {
  // Unlike ShowItemIcon, this keeps the ids as they were given, without looking up the item first.
  itemId_ = itemId;
  rewardType_ = rewardType;
  param1_ = param;
  LoadPicture(RewardManager::instance()->GetRewardIconAssetPath(rewardType, itemId, param),
              IsLimitBreakItem(rewardType, itemId, param), {.type = rewardType, .id = itemId, .param1 = param},
              on_loadIcon);
  if (icon().item) icon().item->ShowStarStrip(false); // the picture alone has no stars
}

bool ItemIcon::IsLimitBreakItem(RewardType rewardType, int32_t rewardID, int32_t param) {
  if (rewardType != RewardType::Item) return false;
  const auto item = ItemContainer::Find(rewardID);
  // The card itself must exist too. LoadIcon asks the same, so both ways agree on which items get
  // a frame.
  return (ItemContainerEx::IsBattleCardLimitBreak(item, param) && BattleCardContainer::Find(param)) ||
         (ItemContainerEx::IsAssistCardLimitBreak(item, param) && AssistCardContainer::Find(param));
}
