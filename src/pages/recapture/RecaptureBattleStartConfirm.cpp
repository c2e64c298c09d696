/*
 * Fills the confirm page before a recapture battle and decides whether its yes may pass. On
 * opening, it shows the deck being edited and gathers element, character and place bonuses into
 * bonusList_, from which the list is filled. A "[YES]" event is held back while a question or a
 * warning is open, and the same event is posted again once the player has answered. isWarned_ and
 * the manager's first-start flag keep that from going round in circles. The second page only shows
 * the deck, as a list of card ids.
 */
#include "pages/recapture/RecaptureBattleStartConfirm.h"

#include <algorithm>
#include <array>

#include "cards/info/CardInfos.h"
#include "core/objects/TemplateLinker.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckMembers.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/events/CharacterBonusManager.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "pages/recapture/RecaptureBattleDeckInfo.h"
#include "records/player/Events.h"
#include "settings/OutGameSettings.h"
#include "shared/decks/DeckSimpleItem.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"

using Bonus = RecaptureBattleStartConfirm::BonusInfo;

COMPONENT_FIELDS(RecaptureBattleStartConfirm, lnk_Deck, lst_BonusList)
COMPONENT_FIELDS(RecaptureBattleStartWarningConfirm, lnk_Deck)
COMPONENT_FIELDS(RecaptureBattleStartConfirmListItem, txt_Description, bonusEnableColor, img_ElementBonus,
                 go_CharacterBonusIcon, go_PlaceBonusIcon)

engine::Task<> RecaptureBattleStartConfirm::OnInitialize(PageEvent&) {
  const auto deck = DeckUtility::GetEditDeckInfo();
  auto* team = ShowLinked<RecaptureBattleDeckInfo>(lnk_Deck);
  if (deck && team) team->SetupDeck(*deck);
  // Must run before FillList, which takes its rows from bonusList_.
  CollectBonuses();
  const auto place = Recapture().GetLocation();
  // Without a place the element is None. No row ever uses that value, because CollectBonuses
  // leaves the list empty in the same case.
  const ElementType element = place ? place->location_base.deck_bonus_element : ElementType::None;
  FillList<RecaptureBattleStartConfirmListItem>(
      lst_BonusList, bonusList_, this, [element](auto& row, const Bonus& bonus) { row.Setup(bonus, element); });
  return {};
}

void RecaptureBattleStartConfirm::CollectBonuses() {
  // Cleared ahead of the early return, so a missing deck or place gives an empty list and not the
  // rows of an earlier call.
  bonusList_.clear();
  const auto deck = DeckUtility::GetEditDeckInfo();
  const auto place = Recapture().GetLocation();
  if (!deck || !place) return;
  const int32_t count = UserDeckInfoEx::GetElementBonusCount(*deck, place->location_base.deck_bonus_element);
  const int32_t lv = RecaptureBattleLocationInfoEx::GetDeckBonus(*place, count).lv;
  // Level 0 means the deck has too few matching cards for a bonus, and then there is no row for
  // it.
  if (lv > 0) bonusList_.push_back({Bonus::Type::ELEMENT, Words("battle_elementbonus", 3, lv)});
  auto& cards = *CharacterBonusManager::instance();
  if (cards.IsBonus()) {
    for (const auto& bonus : cards.UpdateDeckBonus(*deck)) {
      // param counts tenths of a percent: 150 is shown as 15%.
      constexpr int32_t perPercent = 10;
      bonusList_.push_back({Bonus::Type::CHARACTER,
                            Words("character_bonus_view", 1, CharacterBonusManager::GetBonusEffectName(bonus.type),
                                  std::to_string(bonus.param / perPercent) + "%")});
    }
  }
  AddPlaceBonuses();
}

// Those with the same text add up.
void RecaptureBattleStartConfirm::AddPlaceBonuses() {
  // One entry for each different description, in the order in which they first turn up, which is
  // also the order of the rows.
  std::vector<proto::BattleBonusCountRuleInfo> sums;
  for (const auto& bonus : Recapture().locationBonusList) {
    if (!bonus.isComplete) continue;
    auto sum = std::ranges::find(sums, bonus.info.description, &proto::BattleBonusCountRuleInfo::description);
    // Growing the vector can move its entries, so sum has to be taken anew from what insert
    // returns.
    if (sum == sums.end()) sum = sums.insert(sums.end(), {.description = bonus.info.description});
    using Values = std::vector<int32_t> proto::BattleBonusCountRuleInfo::*;
    // The three value lists are treated alike through member pointers. Only the first number of
    // each counts: two complete bonuses with the same description and desc_value1 of {5} and {10}
    // become one entry with {15}. An empty list adds nothing and leaves a 0 in its place.
    for (const Values values : std::array<Values, 3>{&proto::BattleBonusCountRuleInfo::desc_value1,
                                                     &proto::BattleBonusCountRuleInfo::desc_value2,
                                                     &proto::BattleBonusCountRuleInfo::desc_value3}) {
      const auto& more = bonus.info.*values;
      ((*sum).*values).resize(1);
      if (!more.empty()) ((*sum).*values)[0] += more[0];
    }
  }
  for (const auto& sum : sums) {
    bonusList_.push_back({Bonus::Type::LOCATION, RecaptureBattleManager::BuildBonusDescription(sum)});
  }
}

// Events

engine::Task<> RecaptureBattleStartConfirm::OnReturn(PageEvent& ev) {
  if (ev.isOkOrYes()) {
    // Set before the event is posted, so WarnOfNewDay lets this yes through without a message of
    // its own.
    isWarned_ = true;
    PostEvent("[YES]");
  }
  return {};
}

bool RecaptureBattleStartConfirm::OnEvent(PageEvent& ev) {
  if (ev.name == "ToInformation") {
    PageManager::instance()->OpenSystemMessage(Words("recapture_battle_start", 1));
    return true;
  }
  // At most one dialog opens for a yes, because WarnOfNewDay is only asked when AskFirstTime had
  // nothing to ask. True stops the event here. When neither objects, Page::OnEvent gets it and the
  // battle can go ahead.
  if (ev.name == "[YES]" && (AskFirstTime() || WarnOfNewDay())) return true;
  return Page::OnEvent(ev);
}

bool RecaptureBattleStartConfirm::AskFirstTime() {
  if (!Recapture().isNotifyFirstStartWarn) return false;
  PageManager::instance()->OpenSystemYesNo(Words("recapture_battle_start", 4),
                                           {this, [this](bool isYes) {
                                              // After a no the flag stays as it was, so the next
                                              // yes brings the same question.
                                              if (!isYes) return;
                                              Recapture().UpdateNotifyFirstStartWarnFlag();
                                              // WarnOfNewDay posts "[YES]" itself when its message
                                              // is done, so it is posted here only if there is no
                                              // such message. The posted event passes through
                                              // AskFirstTime once more, which is why the flag is
                                              // updated first.
                                              if (!WarnOfNewDay()) PostEvent("[YES]");
                                            }});
  return true;
}

// Whoever waits a little has their teams healed. On the last day nothing is gained by that.
bool RecaptureBattleStartConfirm::WarnOfNewDay() {
  const int32_t minutes = OutGameSettings::Current().recaptureBattleSettings.startConfirmWarningPopupRemainMinutes;
  const int32_t left = SvTime::GetRemainDateChangeTime();
  const auto& event = Recapture().recaptureBattleCache;
  // The last day is the one whose change comes at or after the end of the event. A missing event
  // counts as the last day too, so there is no warning.
  const bool isLastDay = !event || event->main_schedule.end_time <= UnixTime::Now() + left;
  // left is in seconds and the setting in minutes: with a setting of 30 the warning comes from
  // 1800 seconds down to 1, and not at 1801 or 0.
  if (isWarned_ || isLastDay || left < 1 || left > minutes * 60) return false;
  isWarned_ = true;
  const engine::Callback<void()> goOn(this, [this] { PostEvent("[YES]"); });
  PageManager::instance()->OpenSystemMessage(Words("recapture_battle_start", 3), goOn,
                                             Words("recapture_battle_start", 2));
  return true;
}

engine::Task<> RecaptureBattleStartWarningConfirm::OnInitialize(PageEvent&) {
  std::vector<int32_t> cards; // the player's own, or of a lent team
  if (const auto deck = DeckUtility::GetEditDeckInfo()) {
    // A member without a battle card adds a 0 instead of being skipped, so the later cards keep
    // their places in the team.
    for (const DeckMemberCards& member : MembersOf(*deck)) cards.push_back(member.battle ? member.battle->cardId() : 0);
  }
  if (auto* team = ShowLinked<DeckSimpleItem>(lnk_Deck)) team->SetDeck(cards);
  return {};
}

void RecaptureBattleStartConfirmListItem::Setup(const Bonus& bonus, ElementType element) {
  // All three icons are set each time, so a row set up again for another kind of bonus keeps
  // nothing of the last one.
  Show(img_ElementBonus, bonus.type == Bonus::Type::ELEMENT);
  Show(go_CharacterBonusIcon, bonus.type == Bonus::Type::CHARACTER);
  Show(go_PlaceBonusIcon, bonus.type == Bonus::Type::LOCATION);
  if (bonus.type == Bonus::Type::ELEMENT) LoadSupportUtility::LoadElementIcon(*img_ElementBonus, element);
  SetText(txt_Description, bonus.description);
  // Works on the text already in the widget, so it has to follow SetText.
  ZunUIUtility::ReplaceColorTagToColorCode(*txt_Description, bonusEnableColor);
}
