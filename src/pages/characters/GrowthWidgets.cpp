/*
 * Provides the pieces that growth panels share: gains, costs, the item for a broken limit, and the
 * stepping buttons. They read the card, the proposal or the account at the moment of the call and
 * keep nothing, so they must be called again after each change.
 */
#include "pages/characters/GrowthWidgets.h"

#include "cards/growth/GrowLevelCardExpCondition.h"
#include "cards/growth/GrowLevelCardStatus.h"
#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "cards/info/ICardInfo.h"
#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "engine/text/Format.h"
#include "game/session/MaintenanceManager.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/Widgets.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(GrowthStepper, txt_Level, btn_ResetButton, btn_Minus, btn_MaxButton, btn_Plus, go_ResetButtonDisable,
                 go_MinusDisable, go_MaxButtonDisable, go_PlusDisable)

void StatusGains::Show(const ICardStatus& now, const ICardStatus& then) const {
  // The getter comes as a member pointer, so one lambda serves all five values. From 100 to 130,
  // the first text gets 100 and the second 130 with a gain of 30. A row with fewer than two texts
  // is skipped.
  const auto show = [&](const Texts& texts, int32_t (ICardStatus::*value)() const) {
    if (texts.size() < 2) return;
    SetNumber(texts[0], (now.*value)());
    SetText(texts[1], Words("card_statusup", 1, (then.*value)(), (then.*value)() - (now.*value)()));
  };
  show(txt_LevelupStatusPower, &ICardStatus::totalPower);
  show(txt_LevelupStatusHp, &ICardStatus::hp);
  show(txt_LevelupStatusAtk, &ICardStatus::atk);
  show(txt_LevelupStatusDef, &ICardStatus::def);
  show(txt_LevelupStatusSupport, &ICardStatus::support);
}

std::string WayToNextLevel(const GrowLevelCardStatus& proposal) {
  return engine::Format("{0}/{1}", proposal.exp(), proposal.expCondition()->nextTotalExp);
}

void ShowMoney(const engine::Ref<engine::Text>& now, const engine::Ref<engine::Text>& then,
               const std::vector<engine::Color>& colors, int32_t cost, std::string_view format) {
  // In 64 bits, so the subtraction below is too. With 300 held and a cost of 500 the second amount
  // is -200 and the colour flag is true; an exact match still counts as enough.
  const int64_t money = UserAccount::instance()->money();
  SetText(now, engine::Format(format, money));
  SetText(then, engine::Format(format, money - cost));
  SetColor(then, colors, money < cost);
}

void ShowLimitBreakItem(ItemIcon& icon, const ICardInfo& card) {
  const auto growth = card.grow().limitBreak.CreateEditStatus();
  if (!growth) return;
  cache::RewardSimple item = growth->rewardCondition().NeedReward();
  // Changes only the local copy, and must come before the icon is set from it.
  item.rarity = card.data()->rarity;
  icon.SetRewardIcon(item, nullptr);
  if (icon.icon().num) icon.icon().num->SetVisble(false);
  const auto& touch = icon.icon().longDownButton;
  // Touching and holding send the same event, which GrowthPage::OnEvent notes so that the proposal
  // can survive the visit.
  if (touch && touch->button()) touch->button()->clickEventName = touch->button()->longDownEventName = "OpenItemDetail";
}

bool IsGrowthClosed() {
  // Asks about Card, where CharacterTop asks about Chara, so the two answers can differ.
  return MaintenanceManager::instance()->IsSelectContentUnderMaintenance(ContentType::Card);
}

void GrowthStepper::Set(int32_t value, bool canBeLess, bool canBeMore) {
  SetNumber(txt_Level, value);
  // Reset goes with minus and maximum with plus: at the lowest value the first two are disabled
  // together, at the highest the others.
  SetUsable(btn_ResetButton, go_ResetButtonDisable, canBeLess);
  SetUsable(btn_Minus, go_MinusDisable, canBeLess);
  SetUsable(btn_MaxButton, go_MaxButtonDisable, canBeMore);
  SetUsable(btn_Plus, go_PlusDisable, canBeMore);
}
