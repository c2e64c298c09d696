/*
 * Collects what the player wants filled and lets the game fill the edited deck with it. The
 * switches are the source: each touch changes one and ReadWishes derives wishes_ from all of them
 * anew, while priority, targets and the cost limit are set beside it. A trip to the target page
 * brings back marks for single places through OnReturn. Build then fills the working copy of the
 * deck, cards before runes, sends it and goes back once it is saved.
 */
#include "pages/decks/DeckAutoBuild.h"

#include "data/player/UserDeckInfoEx.h"
#include "game/arena/CompetitionManager.h"
#include "game/decks/DeckAutoBuildRune.h"
#include "game/decks/DeckMembers.h"
#include "game/decks/DeckSave.h"
#include "game/decks/DeckUtility.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/decks/DeckAutoTargetSelect.h"
#include "records/player/Cards.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageActions.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(DeckAutoBuild, swt_battleDeckBuild, swt_assitsDeckBuild, swt_runeDeckBuild, swt_priorityStatus,
                 cmp_elementItems, cmp_pairBonus, cmp_runeSetEffect, btn_Ok, go_OkDisable)

namespace {

// Each way that it turns has its own motion.
TweenGroup* MotionOfSwitch(const engine::Ref<Switcher>& bonus, bool isOn) {
  return TweenGroup::Find(&bonus->Object(), isOn ? "On" : "Off");
}

void TurnSwitch(const engine::Ref<Switcher>& bonus, bool isOn) {
  // A switch that already stands right must not play its motion again, as when the defaults are
  // set twice.
  if (bonus->IsOn() == isOn) return;
  bonus->SetOn(isOn);
  if (TweenGroup* motion = MotionOfSwitch(bonus, isOn)) motion->PlayTweens();
}

// What is put into a place counts as a change, also when it is what stood there: runes, and nobody.
bool CountsAsChange(const proto::UserDeckInfo& deck, const DeckBuildWishes& wishes, bool isSecondOpen) {
  return std::ranges::any_of(MembersOf(deck), [&](const DeckMemberCards& member) {
    // Without a battle card the battle wish alone decides, whatever is wished for assists and
    // runes.
    if (!member.battle) return !wishes.isBattle;
    // Rune wishes count at once. Assist wishes count for an empty place: with the first filled and
    // the second empty, only when the second is open to the player.
    return wishes.isRune || (wishes.isAssist && (!member.assists[0] || (isSecondOpen && !member.assists[1])));
  });
}

} // namespace

engine::Task<> DeckAutoBuild::OnInitialize(PageEvent&) {
  for (auto& places : wishes_.targets) places.fill(true);
  // This also reads the wishes, which the check of the OK button below depends on.
  SetSwitches(true);
  CheckSetSlotBattleCards();
  // There is nothing to fill without a deck, so the page closes itself.
  if (!DeckUtility::GetEditDeckInfo()) PostEvent("[BACK]");
  return {};
}

engine::Task<> DeckAutoBuild::OnReturn(PageEvent& ev) {
  // Returns that bring no Choice leave the wishes as they are.
  if (!ev.Has<DeckAutoTargetSelect::Choice>()) return {};
  const auto chosen = ev.Take<DeckAutoTargetSelect::Choice>();
  // The marks are kept also when the player only went back; building needs their OK.
  wishes_.targets = chosen.targets;
  if (chosen.isToBuild) Build();
  return {};
}

bool DeckAutoBuild::OnEvent(PageEvent& ev) {
  static const PageActions<DeckAutoBuild> actions{{"Battle", &DeckAutoBuild::SwitchKind},
                                                  {"Assist", &DeckAutoBuild::SwitchKind},
                                                  {"Rune", &DeckAutoBuild::SwitchKind},
                                                  {"FilterType", &DeckAutoBuild::SwitchElement},
                                                  {"SwitchUsePairBonus", &DeckAutoBuild::SwitchBonus},
                                                  {"SwitchUseRuneSetEffect", &DeckAutoBuild::SwitchBonus},
                                                  {"PriorityStatus", &DeckAutoBuild::SetPriority},
                                                  {"Default", &DeckAutoBuild::SetDefault},
                                                  {"Remove", &DeckAutoBuild::SetNothing},
                                                  {"TargetSelect", &DeckAutoBuild::SelectTargets},
                                                  {"OK", &DeckAutoBuild::BuildAll}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

// Wishes

void DeckAutoBuild::SetSwitches(bool isBonus) {
  for (const auto& kind : {swt_battleDeckBuild, swt_assitsDeckBuild, swt_runeDeckBuild}) kind->SetOn(false);
  for (const auto& element : cmp_elementItems) element->SetOn(false);
  TurnSwitch(cmp_pairBonus, isBonus);
  TurnSwitch(cmp_runeSetEffect, isBonus);
  // ReadWishes looks at isNoKind_ and isNoElement_ too, so callers set those before they come
  // here.
  ReadWishes();
}

void DeckAutoBuild::ReadWishes() {
  // No kind switched on means all three, one switched on means that one alone. After "Remove" the
  // same empty switches mean none, which isNoKind_ tells apart.
  const bool isBattle = swt_battleDeckBuild->IsOn(), isAssist = swt_assitsDeckBuild->IsOn(),
             isRune = swt_runeDeckBuild->IsOn(), isAll = !isBattle && !isAssist && !isRune && !isNoKind_;
  wishes_.isBattle = isAll || isBattle;
  wishes_.isAssist = isAll || isAssist;
  // Runes that are still locked stay out even when everything is wished.
  wishes_.isRune = (isAll || isRune) && !TutorialManager::IsContentLock(TutorialType::ItemRune);
  using enum CardFilterTypeFlags;
  // The place in this array is the place of the switch in cmp_elementItems, so both must keep the
  // same order.
  static constexpr std::array filters = {Element_Red,   Element_Blue, Element_Green,
                                         Element_White, Element_Gray, Element_Black};
  int32_t elements = 0;
  for (size_t i = 0; i < std::min(filters.size(), cmp_elementItems.size()); i++) {
    // The flags add up: with the first and third switch on, the result is Element_Red |
    // Element_Green.
    if (cmp_elementItems[i]->IsOn()) elements |= int32_t(filters[i]);
  }
  // No element switched on becomes the filter for all of them, or after "Remove" an empty one.
  wishes_.elements =
      elements == 0 && !isNoElement_ ? CardFilterTypeFlags::Element : static_cast<CardFilterTypeFlags>(elements);
  wishes_.isPairBonus = cmp_pairBonus->IsOn();
  wishes_.isRuneSetEffect = cmp_runeSetEffect->IsOn();
}

void DeckAutoBuild::CheckSetSlotBattleCards() {
  // Assists and runes go to members who have a battle card, so either battle cards are filled as
  // well or the deck must already hold somebody.
  const auto deck = DeckUtility::GetEditDeckInfo();
  ::SetUsable(btn_Ok, go_OkDisable, wishes_.isBattle || (deck && !UserDeckInfoEx::IsEmptyTeamMember(*deck)));
}

void DeckAutoBuild::SwitchKind(PageEvent& ev) {
  const auto& kind = ev.name == "Battle"   ? swt_battleDeckBuild
                     : ev.name == "Assist" ? swt_assitsDeckBuild
                                           : swt_runeDeckBuild;
  kind->Switch();
  // One touch ends the state after "Remove". Switching Battle on and off again then wishes for all
  // kinds, not for none.
  isNoKind_ = false;
  ReadWishes();
  if (ev.name == "Battle") CheckSetSlotBattleCards();
}
void DeckAutoBuild::SwitchElement(PageEvent& ev) {
  // A negative id becomes a huge size_t and is left out by the same comparison.
  if (size_t(ev.id) < cmp_elementItems.size()) cmp_elementItems[size_t(ev.id)]->Switch();
  isNoElement_ = false;
  ReadWishes();
}
void DeckAutoBuild::SwitchBonus(PageEvent& ev) {
  const auto& bonus = ev.name == "SwitchUsePairBonus" ? cmp_pairBonus : cmp_runeSetEffect;
  const TweenGroup* motion = MotionOfSwitch(bonus, !bonus->IsOn());
  if (motion && motion->isPlaying()) return;
  TurnSwitch(bonus, !bonus->IsOn());
  ReadWishes();
}
void DeckAutoBuild::SetPriority(PageEvent& ev) {
  swt_priorityStatus->SetActiveSwitcherIndex(ev.id);
  // Id 1 is attack; any other id is total power.
  wishes_.priority = ev.id == 1 ? CardSortType::Atk : CardSortType::TotalPower;
}
void DeckAutoBuild::SetDefault() {
  // The flags are cleared before SetSwitches, which reads the wishes from them.
  isNoKind_ = isNoElement_ = false;
  SetSwitches(true);
}
void DeckAutoBuild::SetNothing(PageEvent& ev) {
  // The event is used again for SetPriority, with the id of the first choice, total power.
  ev.id = 0;
  SetPriority(ev);
  // Set before the switches go off: otherwise ReadWishes would take the empty switches for
  // "everything".
  isNoKind_ = isNoElement_ = true;
  SetSwitches(false);
}

// Building

bool DeckAutoBuild::SelectTargets(PageEvent& ev) {
  // The event takes the wishes along to the target page, and false lets it go on to Page::OnEvent.
  ev.Give(wishes_);
  return false;
}

void DeckAutoBuild::BuildAll() {
  // Marks from an earlier visit to the target page, and places closed by an earlier Build, must
  // not limit a build of the whole deck.
  for (auto& places : wishes_.targets) places.fill(true);
  Build();
}

void DeckAutoBuild::Build() {
  DeckManager& decks = *DeckManager::instance();
  const auto deck = DeckUtility::GetEditDeckInfo();
  if (!deck) return;
  const bool isSecondOpen = TutorialManager::IsUnlockUserExpansion(UserExpansionType::DeckAssistAdd);
  if (!isSecondOpen) {
    // The second assist place is taken out for each member while the player hasn't unlocked it,
    // whatever the marks say.
    for (auto& places : wishes_.targets) places[DeckBuildWishes::assistPlaces + 1] = false;
  }
  // The limit comes from the competition; elsewhere 0 is handed on.
  wishes_.costMax = StoryManager::instance()->IsSelectCompetiton() ? CompetitionManager::instance()->DeckCostMax() : 0;
  // Both fillers write into tempEditDeck, so they have to stand between EditStart and EditSave.
  decks.EditStart();
  DeckAutoBuildCard(wishes_).Fill(*decks.tempEditDeck);
  // Runes come second, when the cards that will wear them are already in their places.
  if (wishes_.isRune) DeckAutoBuildRune(wishes_).Fill(*decks.tempEditDeck);
  decks.EditSave();
  decks.EditEnd();
  // The flag marks the team as changed, so it has to be set before the deck is sent.
  if (CountsAsChange(*deck, wishes_, isSecondOpen)) decks.SetEditFlag(decks.editDeckIndex());
  DeckSave::Send({this, [this] { PostEvent("[BACK]"); }});
}
