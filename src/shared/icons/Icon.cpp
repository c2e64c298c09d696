/*
 * Holds the parts that reward icons are built from and picks the kind of icon that draws a given
 * reward. Both SetRewardIcon overloads go through one template: it maps the reward's type to an
 * icon kind, finds the component of that kind on the same object and passes the reward on. Which
 * parts are on is a set of bits, one for each part type, applied by SetEnableFlags.
 */
#include "shared/icons/Icon.h"

#include "engine/objects/MakeTemplate.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/IconPartsChara.h"
#include "shared/icons/IconPartsItem.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/IconPartsRarity.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/RuneIcon.h"
#include "shared/icons/SmallIconParts.h"

COMPONENT_FIELDS(Icon, backImage, rarity, num, selectFrame, status, stamp, chara, item, runeType, runeLock, remove,
                 longDownButton, elementBackImage, runePattern)

namespace {

IconPartsFlag FlagsOf(std::initializer_list<IconPartsType> types) {
  IconPartsFlag flags = 0;
  for (const IconPartsType type : types) flags |= FlagOf(type);
  return flags;
}

} // namespace

// Each kind of icon beside this one is given the parts it uses. A part whose bit is missing here
// is not among the flags of that kind.
void Icon::Needs(engine::TemplateNeeds& needs) {
  using enum IconPartsType;
  needs.Beside<ItemIcon>().UseIconFlags = FlagsOf({BackImage, Number, Item, LongDownButton});
  needs.Beside<CharaIcon>().UseIconFlags = FlagsOf({BackImage, Rarity, Chara, LongDownButton});
  needs.Beside<RuneIcon>().UseIconFlags =
      FlagsOf({BackImage, Rarity, Number, Status, Item, RuneType, RunePattern, LongDownButton});
}

Icon::Parts Icon::IconPartsList() const {
  // The position in this list is taken as the number of the part's type, so the order must follow
  // IconPartsType. Parts that were not assigned stay in as null to hold their place.
  return {backImage.Get(),        rarity.Get(),     num.Get(),    selectFrame.Get(),
          status.Get(),           stamp.Get(),      chara.Get(),  item.Get(),
          runeType.Get(),         runeLock.Get(),   remove.Get(), longDownButton.Get(),
          elementBackImage.Get(), runePattern.Get()};
}

RewardIconBase* Icon::RewardIcon(IconType type) const {
  switch (type) {
    case IconType::Item:
      return Get<ItemIcon>();
    case IconType::Rune:
      return Get<RuneIcon>();
    case IconType::Chara:
      return Get<CharaIcon>();
    default:
      return nullptr;
  }
}

void Icon::SetEnableFlags(IconPartsFlag flags) {
  // The counter moves on before the null check, so a missing part still uses up its number: if the
  // third is null, the fourth is still tested against type 3.
  for (int32_t type = 0; IconPartsBase * part : IconPartsList()) {
    const bool isOn = (flags & FlagOf(static_cast<IconPartsType>(type++))) != 0;
    if (!part) continue;
    part->SetVisble(isOn);
    part->SetEnable(isOn);
  }
  enableFlags_ = flags;
}

// Only the contents go; which parts are enabled stays as it was.
void Icon::SetEmpty() {
  for (IconPartsBase* part : IconPartsList()) {
    if (part) part->SetEmpty();
  }
}

// Stars can come from the rarity part or from the strip of the item part, so both are switched.
void Icon::ShowStars(bool isShown) const {
  if (rarity) rarity->SetVisble(isShown);
  if (item) item->ShowStarStrip(isShown);
}

void Icon::Show(const auto& reward, const Done& on_loadIcon) {
  const IconType type = GetSetupIconType(reward.type);
  if (type == IconType::None) { // a reused row shows nothing of its last reward
    SetEnableFlags(0);
    // The callback runs here too, so that a caller waiting for the icon can go on though nothing
    // is loaded.
    return on_loadIcon();
  }
  useIconType_ = type;
  if (RewardIconBase* icon = RewardIcon(type)) icon->SetRewardIcon(reward, on_loadIcon);
}

void Icon::SetRewardIcon(const cache::RewardSimple& reward, const Done& on_loadIcon) {
  Show(reward, on_loadIcon);
}

void Icon::SetRewardIcon(const cache::RewardCommon& reward, const Done& on_loadIcon) {
  Show(reward, on_loadIcon);
}

bool Icon::IsDraw(const IconPartsBase* part) {
  // Being enabled is not enough: the object must be active as well. A null part counts as not
  // drawn.
  return part && part->Object().IsActive() && part->IsEnabled();
}

IconType Icon::GetSetupIconType(RewardType type) {
  using enum RewardType;
  switch (type) {
    // Both kinds of cards share the character icon.
    case BattleCard:
    case AssistCard:
      return IconType::Chara;
    case Rune:
      return IconType::Rune;
    case ExpUser:
    case Item:
    case ShowStatusup:
    case PaypointFree:
    case ExpCharaUnique:
    case Stamina:
    case UserTitle:
    case UserTitleRanking:
    case UserTitleWithChara:
    case GuildTitle:
    case GuildTitleRanking:
    case Box:
    case BoxRepeat:
    case Stamp:
    case Money:
    case MoneyCoop:
    case MoneyArena:
    case MoneyArenaTrinity:
    case MoneyLimitBreakPieceBattle:
    case MoneyLimitBreakPieceAssist:
    case MoneyLimitBreakPieceBattleFestival:
    case MoneyLimitBreakPieceAssistFestival:
    case MoneyLimitBreakPieceBattleShopLimited:
    case MoneyLimitBreakPieceAssistShopLimited:
    case MoneyEventPoint:
    case MoneyEventBossTicket:
    case MoneyGuild:
    case MoneyCompetition:
    case MoneyEventCarnival:
    case MoneyRecaptureBattle:
    case MoneyGuildStaminaTradeTicket:
    case OfficeFurniture:
    case MoneyFloodCoop:
    case MoneyFloodCoopTicket:
    case GuildBattleBoost:
    case FloodCoopPoint:
    case UserGuildExpPoint:
    case UserTitleStepupParam:
      return IconType::Item;
    // A type that isn't listed above ends up as None, and Show then turns all parts off. A new
    // kind of reward needs its case here to be seen.
    default:
      return IconType::None;
  }
}
