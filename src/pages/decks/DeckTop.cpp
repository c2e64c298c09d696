/*
 * Runs the page on which the player looks through decks, names them and goes on to change their
 * cards and runes. The shared deck manager holds which deck and which place are being edited:
 * OnInitialize restores them or sets them up, and scrolling the list changes the deck through
 * OnMemberListValueChanged. ShowDeck then redraws the name, power, arrows and rows. OnEvent hands
 * a press to its handler, and a handler that returns false lets the event go on to open another
 * page.
 */
#include "pages/decks/DeckTop.h"

#include "cards/CardManager.h"
#include "cards/lists/CardListSettings.h"
#include "cards/lists/CardLists.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "engine/base/Hold.h"
#include "engine/tasks/Answer.h"
#include "engine/text/Replace.h"
#include "engine/text/Strings.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "game/characters/CardDetail.h"
#include "game/decks/DeckInHand.h"
#include "game/decks/DeckSave.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/RuneWearer.h"
#include "game/decks/UserDeckCards.h"
#include "game/events/CharacterBonusManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/decks/DeckGroupChangeMenu.h"
#include "pages/decks/DeckMemberList.h"
#include "pages/decks/Decks.h"
#include "records/player/Cards.h"
#include "records/player/Events.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/cards/CardListChoices.h"
#include "shared/menus/MenuBars.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/DynamicListEx.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/NameField.h"
#include "ui/widgets/SwitcherGroup.h"

DESCRIPTION_OF(DeckTop::ButtonUIParts, button, disableFrame)
COMPONENT_FIELDS(DeckTop, lst_MemberList, btn_Left, btn_Right, swt_ListIndicator, txt_EditTeamTypeName,
                 txt_DrawTeamName, txt_TeamName, go_NameEditIcon, btn_ChangeGroup, txt_TeamGroup, go_TeamGroupArrow,
                 cmp_DeckGroupChangeMenu, img_ParamType, txt_ParamType, txt_TeamTotalStrength, go_TeamCost,
                 txt_TeamCostNum, go_ArenaDefenceButton, go_ChangeTeamButton, go_Regulation, statusDetail, editMenu,
                 autoBuild, isResetBackGround)

namespace {

constexpr int32_t nameLength = 10;

// The wide blanks of Japanese keyboards, too.
std::string WithoutBlanksAtEnd(std::string_view name) {
  constexpr std::string_view wide = "\u3000";
  // Both kinds of blanks may be mixed. The wide one takes several bytes and has to go as a whole:
  // from "A", a space and a wide blank, the wide one goes first, then the space, leaving "A". A
  // name of nothing but blanks comes out empty.
  while (!name.empty() && (engine::IsBlank(name.back()) || name.ends_with(wide))) {
    name.remove_suffix(name.ends_with(wide) ? wide.size() : 1);
  }
  return std::string(name);
}

} // namespace

void DeckTop::ButtonUIParts::SetUsable(bool isUsable) const {
  ::SetUsable(button, disableFrame, isUsable);
}

// Its life

void DeckTop::SetupDeck(PageEvent& ev) {
  Decks().InitDeck(ev.page == "ArenaTop"        ? DeckType::ArenaDefence // whatever was fought last
                   : ev.page == "LimitedPvpTop" ? DeckType::EventLimitedPvpDefence
                                                : DeckType::Common);
  Decks().InitEditDeck(DeckManager::DeckSaveIDType::None, true);
  Decks().editCardIndex = 0;
}

engine::Task<> DeckTop::OnInitialize(PageEvent& ev) {
  if (isResetBackGround && BackGroundManager::isValid()) BackGroundManager::instance()->ResetDefault();
  StoryManager& stories = *StoryManager::instance();
  // Restore picks up what OnLeave or OnFinalize kept. Only when that fails does ev.page decide the
  // deck type, so coming back doesn't lose the player's deck.
  if (Visit<ShownDecks>().Restore()) {
    Decks().UpdateGroupDeckInfos();
    Decks().editCardIndex = 0;
  } else {
    if (ev.page == "HomeTop") stories.ChooseBattle(WorkerType::None);
    SetupDeck(ev);
  }
  // IsLimitedPvp() looks at the deck type, so this has to follow the restoring or setup above.
  const bool hasNoBonus = workerType == WorkerType::None || workerType == WorkerType::ArenaTrinity;
  if (hasNoBonus && !IsLimitedPvp() && CharacterBonusManager::isValid()) {
    CharacterBonusManager::instance()->ResetBonus();
  }
  // Only competitions know costs.
  CardManager& cards = *CardManager::instance();
  // Cost is the last of the values that cards can show. A competition chooses it on entering;
  // elsewhere only a choice left on cost goes back to 0, and other choices stay.
  constexpr auto cost = int32_t(CardManager::drawCardListParamType.size()) - 1;
  if (stories.IsSelectCompetiton()) {
    cards.SetDrawCardListParamTypeIndex(cost);
  } else if (cards.drawCardListParamTypeIndex() == cost) {
    cards.SetDrawCardListParamTypeIndex(0);
  }

  LimitToName(*txt_TeamName, nameLength);
  typed_ = txt_TeamName->onEndEdit.Connect({this, &DeckTop::SaveName});
  changed_ = txt_TeamName->onValueChanged.Connect({this, &DeckTop::CleanName});
  cmp_DeckGroupChangeMenu->changeGroupCallBack = {this, &DeckTop::ShowDeck};
  cmp_DeckGroupChangeMenu->deckTop = this;
  ShowKind();
  ShowValueChoice(txt_ParamType, img_ParamType);
  ShowList();
  return {};
}

void DeckTop::OnPageStart() {
  SetHeaderHelp(HeaderHelp::Character_DeckBuild, HeaderSubTutorial::Deck_Top);
  ShowDeck();
  StartTask(TellWhatOpened());
  if (PageHistoryDataManager::isValid() && PageHistoryDataManager::instance()->isExistHistory()) {
    PageHistoryDataManager::instance()->UpdatePageHistory(PageManager::mainHistory().last());
  }
}

engine::Task<> DeckTop::OnFinalize(PageEvent&) {
  Visit<ShownDecks>() = ShownDecks::Now();
  return {};
}

engine::Task<> DeckTop::OnLeave(PageEvent&) {
  Visit<ShownDecks>() = ShownDecks::Now();
  // Ends the typing, so a half-typed name goes to SaveName before the player moves on.
  txt_TeamName->EndEditing();
  return {};
}

engine::Task<> DeckTop::OnReturn(PageEvent&) {
  const ShownDecks& own = Visit<ShownDecks>();
  // Only another deck type calls for a restore. With the same type, a deck chosen on a page above
  // stays chosen.
  if (Decks().deckType() != own.place.type) own.Restore(); // the pages above have shown others
  ShowValueChoice(txt_ParamType, img_ParamType);
  ShowDeck();
  if (cmp_DeckGroupChangeMenu->Object().IsActiveSelf()) {
    cmp_DeckGroupChangeMenu->Open(); // a group may have another name
  }
  return {};
}

// What has been unlocked is told once on each device, one after the other.
engine::Task<> DeckTop::TellWhatOpened() {
  PageManager* pages = PageManager::instance().Get();
  const auto tell = [pages](std::string_view group, int32_t text, const engine::Answer<bool>& closed) {
    pages->OpenSystemMessage(Words(group, text), {pages, closed.Closer()});
  };
  co_await engine::Until([pages] { return pages->isQuiet() && !pages->mainContext->isAutoEventPlaying; });

  constexpr auto secondAssist = UserExpansionType::DeckAssistAdd;
  const auto [isUnlocked, isTold] = TutorialManager::GetUnlockUserExpansionFlag(secondAssist);
  if (isUnlocked && !isTold) {
    // Each answer is finished by the callback handed out for it: closed by the message, opened by
    // the row's effect. Without a row nobody would finish opened, so it is awaited only where
    // there is one.
    const engine::Answer<bool> closed, opened;
    tell("user_expansion", 0, closed);
    co_await closed;
    if (DeckMemberList* row = Row()) {
      row->OpenAssistSlot({this, opened.Closer()});
      co_await opened;
    }
    // Marked as told only after the waits above, so what was cut short isn't taken for seen.
    PlayerPrefsWrapper::SetIsUserExpansionLock(secondAssist, true);
    ShowDeck();
  }

  constexpr auto groups = DeckManager::DeckUnlockEffectType::DeckGroupInformation;
  if (Decks().deckType() == DeckType::Common && // others have none
      !TutorialManager::instance()->CheckContentLock(TutorialType::Coop, false) &&
      !PlayerPrefsWrapper::GetIsDeck(groups)) {
    const engine::Answer<bool> closed;
    tell("deck_group", 1, closed);
    co_await closed;
    PlayerPrefsWrapper::SetIsDeck(groups, true);
  }

  // GetIsRuneLockEffect is true while the effect is still to be played; Unlock clears it.
  if (TutorialManager::IsContentLock(TutorialType::ItemRune) || !PlayerPrefsWrapper::GetIsRuneLockEffect()) co_return;
  if (TutorialManager::instance()->CheckSubTutorial("DeckTop", 1)) co_return; // the explanation comes first
  Unlock("rune", {});
}

// cb_end is called either way: at once if the key isn't "rune" or no row stands in the centre,
// otherwise after the row's effect. In the first case the preference stays set, so the effect is
// still due.
void DeckTop::Unlock(const std::string& unlockKey, const engine::Callback<void()>& cb_end) {
  DeckMemberList* row = unlockKey == "rune" ? Row() : nullptr;
  if (!row) return cb_end();
  row->OpenRuneLock({this, [this, cb_end] {
                       PlayerPrefsWrapper::SetIsRuneLockEffect(false);
                       ShowDeck();
                       cb_end();
                     }});
}

// What is seen

int32_t DeckTop::GetMemberListIndex() const {
  return lst_MemberList->GetShowCenterIndex();
}
// Takes the deck in the centre of the list, which can differ from editDeckIndex() until the scroll
// has been handled.
int16_t DeckTop::GetEditDeckID() const {
  return DeckUtility::ConvDeckIndex2DeckID(Decks().deckType(), GetMemberListIndex());
}
bool DeckTop::IsMoving() const {
  return lst_MemberList->isMove();
}

// Finds the row by its nowIndex, not by its place among the items. The result is null when no item
// stands for the centre index, so callers have to check it.
DeckMemberList* DeckTop::Row() const {
  for (const auto& row : lst_MemberList->GetItemList()) {
    if (row && row->nowIndex == GetMemberListIndex()) return row->As<DeckMemberList>();
  }
  return nullptr;
}

void DeckTop::ShowList() {
  const int32_t count = Decks().GetEditDeckLength();
  DynamicListEx::Initialize(*lst_MemberList, count);
  lst_MemberList->horizontal = count > 1;
  const auto& marks = swt_ListIndicator->switchers;
  // Spare marks are hidden: with five marks and three decks, the last two aren't seen.
  for (size_t i = 0; i < marks.size(); i++) Show(marks[i], int32_t(i) < count);
  lst_MemberList->FocusIndex(Decks().editDeckIndex(), true);
  // Listening starts after the list has been put on the edited deck. The call below passes true
  // because the index may be unchanged, and would then be ignored.
  scrolled_ = lst_MemberList->onValueChanged.Connect(
      {this, [this](const engine::Vector2&) { OnMemberListValueChanged(false); }});
  OnMemberListValueChanged(true);
}

bool DeckTop::IsLimitedPvp() const {
  return Decks().deckType() == DeckType::EventLimitedPvpDefence || workerType == WorkerType::EventLimitedPvp;
}

void DeckTop::ShowKind() {
  const DeckType type = Decks().deckType();
  const bool isDefence = Decks().isEditDefenceDeck();
  Show(go_Regulation, IsLimitedPvp());
  Show(btn_ChangeGroup, type == DeckType::Common);
  Show(txt_TeamGroup, type == DeckType::Common || type == DeckType::ArenaDefence);
  Show(go_TeamGroupArrow, !isDefence && workerType != WorkerType::Arena && workerType != WorkerType::EventLimitedPvp);
  Show(go_ChangeTeamButton, !isDefence);
  Show(go_ArenaDefenceButton, isDefence);
  SetText(txt_EditTeamTypeName, isDefence ? Words("arena_edit", 1) : Words("deck_build_teams", type));
}

void DeckTop::OnMemberListValueChanged(bool isInit) {
  const int32_t index = GetMemberListIndex();
  // Scrolling can report many positions with the same deck in the centre; those are dropped here.
  if (!isInit && index == Decks().editDeckIndex()) return;
  if (!isInit) {
    Decks().SetEditDeckIndex(index);
    if (isQuiet()) SoundManagerEx::instance()->PlaySE(SoundSettings::Current().SE.buttonPage);
  }
  ShowDeck();
}

void DeckTop::ShowDeck() {
  const auto deck = DeckUtility::GetEditDeckInfo();
  if (!deck) return;
  swt_ListIndicator->SetActiveSwitcherIndex(Decks().editDeckIndex());
  Show(btn_Left, Decks().editDeckIndex() > 0);
  // For the last of three decks, 2 + 1 < 3 is false and the right arrow goes.
  Show(btn_Right, Decks().editDeckIndex() + 1 < Decks().GetEditDeckLength());
  ShowName(*deck);
  const bool isArena = Decks().deckType() == DeckType::ArenaDefence;
  SetWritten(txt_TeamGroup, isArena ? Words("arena_edit", 2) : Decks().GetGroupName(Decks().editDeckGroupIndex()));
  const int32_t power = UserDeckInfoEx::GetTotal(*deck);
  SetNumber(txt_TeamTotalStrength, power);
  statusDetail.SetUsable(power > 0);
  SetDeckCost(*deck);
  lst_MemberList->UpdateAllItem();
}

void DeckTop::SetDeckCost(const proto::UserDeckInfo&) {
  Hide(go_TeamCost);
}

// The name

void DeckTop::ShowName(const proto::UserDeckInfo& deck) {
  // The name has two places: a text to read and a field to type in. This shows the first and fills
  // the second, so it also ends what EditName began and puts back the old name when the typed one
  // wasn't taken.
  const std::string& name = UserDeckInfoEx::GetName(deck);
  SetWritten(txt_DrawTeamName, name);
  Show(txt_DrawTeamName);
  txt_TeamName->SetText(name);
  Hide(txt_TeamName);
}

void DeckTop::EditName() {
  Hide(txt_DrawTeamName);
  Show(txt_TeamName);
  txt_TeamName->StartEditing();
}

// No name holds what some devices can't show, however it came into the field.
void DeckTop::CleanName(const std::string& typed) {
  // Setting the text changes the field, which can call this again from within. The flag stops
  // that, and ScopedValue resets it on leaving.
  if (isCleaning_) return;
  const engine::ScopedValue cleaning(isCleaning_, true);
  txt_TeamName->SetText(engine::ReplaceMatches(typed, Words("surrogate_pair", 1), Words("surrogate_pair", 2)));
}

void DeckTop::SaveName(const std::string& typed) {
  const auto deck = DeckUtility::GetEditDeckInfo();
  if (!deck) return;
  const std::string name = WithoutBlanksAtEnd(typed);
  // A name that is empty after trimming, or the same as before, isn't sent: with a deck called
  // "A", typing "A" and a space changes nothing.
  if (!name.empty() && name != deck->name) {
    DeckUtility::SetEditDeckName(name);
    DeckSave::Send({}, {this, &DeckTop::ShowDeck});
  }
  ShowName(*deck);
}

// What the player does

bool DeckTop::OnEvent(PageEvent& ev) {
  static const PageActions<DeckTop> actions{
      {"Deck", &DeckTop::SelectCard},
      {"DeckLong", &DeckTop::SelectCard},
      {"Rune", &DeckTop::SelectRune},
      {"OpenGroupChangeMenu", &DeckTop::OpenGroups},
      {"ChangeGroup", &DeckTop::ChangeGroup},
      {"Left", &DeckTop::Turn},
      {"Right", &DeckTop::Turn},
      {"Tab", &DeckTop::ToDeck},
      {"ChangeParam", &DeckTop::ChangeParam},
      {"EditName", &DeckTop::EditName},
      {"LockAssistSlot", &DeckTop::TellLockedAssist},
      {"DeckMenu", &DeckTop::OpenUnlessMoving},
      {"DeckMemberDetail", &DeckTop::OpenUnlessMoving},
      {"DeckAuto", &DeckTop::BuildAutomatically},
      {"[BACK]", &DeckTop::GoBack},
  };
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

// Selects the deck in the centre and tells whether it may be used. A rental deck passes without
// further checks; another one must not count as empty and has to keep to the rules.
bool DeckTop::CheckDeck() {
  // Nobody knows yet which deck is meant, or the server hasn't got it yet.
  if (IsMoving() || Decks().IsEdit()) return false;
  Decks().SelectDeck(GetEditDeckID());
  const auto deck = DeckUtility::GetDeckInfo();
  if (deck && UserDeckInfoEx::IsRental(*deck)) return true;
  if (deck && !UserDeckInfoEx::IsEmptyTeamMember(*deck)) return KeepsToRules(*deck);
  ShowBelt("quest_deck_warning", 1);
  return false;
}

// Checks the teams one by one and stops at the first that breaks a rule, so the player is told one
// problem at a time.
bool DeckTop::KeepsToRules(const proto::UserDeckInfo& deck) {
  const auto rules = DeckUtility::GetBattleRegulation();
  for (size_t team = 0; team < deck.decks.size(); team++) {
    std::string problem;
    if (BattleRegulationContainerEx::IsValidDeckTrinity(rules, &deck, int32_t(team), &problem)) continue;
    PageManager::instance()->OpenSystemScrollMessage(problem);
    return false;
  }
  return true;
}

// While an event keeps what is left of its members, a deck stays as it is.
bool DeckTop::IsKept(const proto::UserDeckInfo& deck) {
  const bool isUsed = UserDeckInfoEx::IsUsed(deck);
  // isUsed is enough by itself, and its text goes before the one for kept members.
  if (!isUsed && !UserDeckInfoEx::IsExistKeep(deck)) return false;
  ShowBelt("deck_build_recapture_battle", isUsed ? 1 : 2);
  return true;
}

// The id tells the deck by dozens, and the place in it.
bool DeckTop::SelectCard(PageEvent& ev) {
  // Id 30 is deck 2, place 6.
  const auto deck = DeckUtility::GetEditDeckInfo(ev.id / 12);
  if (IsMoving() || !deck) return true;
  const int32_t place = ev.id % 12;
  if (IsKept(*deck)) return true;
  // OpenCard reads the edited deck from the manager, so the pressed deck has to be set before it
  // is called.
  Decks().SetEditDeckIndex(ev.id / 12);
  Decks().editCardIndex = place;
  // A long press on an empty place of the player's own deck gets false from OpenCard and goes on
  // as a plain press.
  if (ev.name == "DeckLong" && OpenCard(place)) return true;
  if (UserDeckInfoEx::IsRental(*deck)) {
    ShowBelt("rental_deck_warning", 1);
    return true;
  }
  constexpr int32_t firstOfSecondAssists = 8;
  // Places 8 to 11 need the second assist slot to be unlocked; 7 passes without it.
  if (place < firstOfSecondAssists || TutorialManager::IsUnlockUserExpansion(UserExpansionType::DeckAssistAdd)) {
    ev.name = "Deck"; // an empty place has no card to tell of
    return false;
  }
  return TellLockedAssist(ev);
}

// True means the press is dealt with, even if a rental deck turns out to hold no cards; false is
// left for an empty place in the player's own deck. It needs an edited deck to exist, which
// SelectCard has looked for.
bool DeckTop::OpenCard(int32_t place) {
  const auto deck = DeckUtility::GetEditDeckInfo();
  const bool isRental = UserDeckInfoEx::IsRental(*deck);
  if (!isRental && !UserDeckInfoEx::IsValidCardInfo(*deck, place)) return false;
  if (isRental && deck->rental_decks[0].rental_decks.empty()) return true;
  const auto cards = isRental ? std::make_shared<FreedomCardList>(deck->rental_decks[0].rental_decks[0], place)
                              : std::make_shared<FreedomCardList>(*deck, place);
  const auto settings = std::make_shared<CardListSettings>();
  settings->SetCard(cards, cards->selectCardId);
  // Rental and arena decks get a popup with the status only, the others the full page. A rental
  // deck hands its card list to the popup, the arena just the id.
  if (isRental || workerType == WorkerType::Arena) {
    Open(CardPopup{.cardId = cards->selectCardId,
                   .settings = isRental ? settings : nullptr,
                   .isDrawStatusOnly = true,
                   .isNotUsePageHistoryData = true,
                   .isRental = isRental});
  } else {
    Open(CardDetail{.settings = settings});
    ScrollRectEx::StopEnableMovement(*lst_MemberList);
  }
  return true;
}

// The id tells the member by fives, and the slot. The page that opens gets the slot.
bool DeckTop::SelectRune(PageEvent& ev) {
  if (IsMoving() || TutorialManager::instance()->CheckContentLock(TutorialType::ItemRune, true)) return true;
  const auto deck = DeckUtility::GetEditDeckInfo();
  if (!deck) return true;
  // With five slots each, id 13 gives member 2 and slot 3.
  const int32_t member = ev.id / UserDeckInfoEx::runeCount, slot = ev.id % UserDeckInfoEx::runeCount;
  // The card may be null, so it is asked for its slots only after the check for that. With three
  // open slots, 0 to 2 pass and 3 brings the message.
  const auto card = UserDeckInfoEx::GetBattleCard(*deck, member);
  if (UserDeckInfoEx::IsRental(*deck)) {
    ShowBelt("rental_deck_warning", 1);
  } else if (UserDeckInfoEx::IsExistKeep(*deck)) {
    ShowBelt("deck_build_recapture_battle", 4);
  } else if (!card) {
    ShowBelt("quest_deck_warning", 4);
  } else if (slot >= card->GetTotalRuneSlotNum()) {
    ShowBelt("open_rune_slot", 4);
  } else {
    // The slot replaces the id, so the member has to travel separately in the RuneWearer.
    ev.id = slot;
    ev.Give(RuneWearer{.member = member});
    return false;
  }
  return true;
}

void DeckTop::OpenGroups() {
  cmp_DeckGroupChangeMenu->OpenClose();
}
void DeckTop::ChangeGroup(PageEvent& ev) {
  cmp_DeckGroupChangeMenu->Select(ev.id);
}

void DeckTop::Turn(PageEvent& ev) {
  // Nothing happens past either end, and a press while the list moves is dropped. The edited index
  // isn't set here: it follows when the list reports the new centre.
  const int32_t next = GetMemberListIndex() + (ev.name == "Left" ? -1 : 1);
  if (IsMoving() || next < 0 || next >= Decks().GetEditDeckLength()) return;
  lst_MemberList->FocusIndex(next, false);
  SoundManagerEx::instance()->PlaySE(SoundSettings::Current().SE.buttonPage);
}
void DeckTop::ToDeck(PageEvent& ev) {
  lst_MemberList->FocusIndex(ev.id, true);
  // If the list has already reported the jump, the index matches and this returns at once.
  OnMemberListValueChanged(false);
}

void DeckTop::ChangeParam() {
  CardManager::instance()->NextCardParam(workerType);
  ShowValueChoice(txt_ParamType, img_ParamType);
  lst_MemberList->UpdateAllItem();
}

bool DeckTop::TellLockedAssist(PageEvent&) {
  if (!IsMoving()) ShowBelt("user_expansion", 1);
  return true;
}

bool DeckTop::OpenUnlessMoving(PageEvent&) {
  // True swallows the press while the list moves; false lets it go on.
  return IsMoving();
}

bool DeckTop::BuildAutomatically(PageEvent&) {
  const auto deck = DeckUtility::GetEditDeckInfo();
  if (IsMoving() || !deck || IsKept(*deck)) return true;
  if (UserDeckInfoEx::IsRental(*deck)) ShowBelt("rental_deck_warning", 1);
  return UserDeckInfoEx::IsRental(*deck);
}

// A deck that defends is never left without anybody in it, and a name that is being typed is saved.
bool DeckTop::GoBack(PageEvent&) {
  // CheckDeck also fails while the list moves or an edit is still open, so going back is held then
  // as well, without a message.
  if (Decks().isEditDefenceDeck() && !CheckDeck()) return true;
  // Ending the typing raises onEndEdit, which leads to SaveName.
  if (txt_TeamName->IsEditing()) txt_TeamName->EndEditing();
  return false;
}
