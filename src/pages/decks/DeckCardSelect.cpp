/*
 * Puts battle and assist cards into the places of the edited deck, with a sortable list of cards
 * to choose from. Decks().editCardIndex names the place, and nearly everything shown follows from
 * it and from tempEditDeck, the working copy between EditStart and EditEnd. Put is the one way to
 * change a card; it marks the page as edited and draws it anew. Confirm saves at once, Cancel
 * drops the change, and any other way out with an unsaved change is held by OnQueryFinal until it
 * is settled.
 */
#include "pages/decks/DeckCardSelect.h"

#include "cards/CardUtility.h"
#include "cards/lists/CardInventoryManager.h"
#include "cards/lists/CardLists.h"
#include "cards/lists/CardSortFilterTab.h"
#include "cards/status/CardStatus.h"
#include "cards/status/UserCardInfoEx.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/CompetitionManager.h"
#include "game/characters/CardDetail.h"
#include "game/decks/DeckMembers.h"
#include "game/decks/DeckSave.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/decks/DeckCardSelectListItem.h"
#include "pages/decks/DeckCardSelectSkillFilter.h"
#include "pages/decks/DeckMemberListItem.h"
#include "pages/decks/DeckSkillDetail.h"
#include "pages/decks/Decks.h"
#include "records/player/Cards.h"
#include "settings/GlobalSettings.h"
#include "shared/cards/CardListChoices.h"
#include "shared/icons/SkillTag.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(DeckCardSelect, lst_MemberList, lst_CardList, cmp_SortFilter, cmp_SkillFilter, img_ParamType,
                 txt_ParamType, go_Regulation, go_CardInfo, go_CardEmptyInfo, swt_CardInfo, go_CardInfoPages,
                 txt_CardName, txt_CardSubName, txt_Power, txt_Values, txt_Adds, go_Agi, go_MatchBonus, cmp_SkillInfos,
                 cmp_SkillTags, txt_TotalPower, go_TeamCost, txt_TeamCost, txt_TeamMaxCost, teamCostColot)

namespace {

constexpr int32_t members = UserDeckInfoEx::memberCount;

bool IsForBattleCard() {
  // Places are numbered kind by kind: first the battle cards of all members, then their first
  // assists, then their second ones. So members + 2 is the first assist of member 2.
  return Decks().editCardIndex < members;
}

constexpr auto typedFilter = CardFilterType::SkillTag_Word;

// What is left for a card's own page: the list stands there again when the player comes back.
struct CardsInSight {
  int32_t first = 0; // that is seen whole
};

} // namespace

// Its life

engine::Task<> DeckCardSelect::OnInitialize(PageEvent&) {
  stays_ = GameManager::KeepFromHome();
  // The decks this page stood on when it was last closed come back first, because EditStart opens
  // the one that is current.
  Visit<ShownDecks>().Restore();
  Decks().EditStart();
  settings_ = CardInventoryManager::instance()->Get(hierarchyData->name);
  const bool isCompetition = StoryManager::instance()->IsSelectCompetiton();
  auto sort = static_cast<CardSortType>(PlayerPrefsWrapper::GetDeckEditSort());
  // Sorting by cost is kept for competitions. A stored choice of it is replaced elsewhere, in the
  // preferences too, so that it doesn't come back the next time.
  if (sort == CardSortType::Cost && !isCompetition) {
    sort = CardSortType::TotalPower;
    PlayerPrefsWrapper::SetDeckEditSort(int32_t(sort));
  }
  // The lists below are built from these settings, so sorting and filters have to be in place
  // before.
  settings_->SetSort(sort, PlayerPrefsWrapper::GetDeckEditSortReverse());
  settings_->filterTypeFlasg = static_cast<CardFilterTypeFlags>(PlayerPrefsWrapper::GetDeckEditFilter());
  settings_->filterWordList = std::make_shared<CardFilterWords>();
  settings_->filterWordList->at(size_t(typedFilter)) = PlayerPrefsWrapper::GetDeckEditFilterWord(int32_t(typedFilter));
  // Battle cards stand at 0 and assists at 1, as Cards() and OpenFilter expect.
  cards_ = {std::make_shared<DeckBattleCardList>(*settings_), std::make_shared<DeckAssistCardList>(*settings_)};
  // OnFinalize takes this request back; the two belong together.
  CardManager::instance()->AddNotificationRequet(this);

  // The button of each skill carries its index, which TurnSkill gets back as the id of the event.
  for (size_t i = 0; i < cmp_SkillInfos.size(); i++) cmp_SkillInfos[i]->SetTriggerButtonEventID(int32_t(i));
  Show(go_Regulation, Decks().deckType() == DeckType::EventLimitedPvpDefence ||
                          StoryManager::instance()->workerType() == WorkerType::EventLimitedPvp);
  Show(go_TeamCost, isCompetition);
  // The list starts without rows; ShowPlace gives it their real number.
  FillList<DeckCardSelectListItem>(lst_CardList, 0, this, [this](DeckCardSelectListItem& row, int index) {
    row.Show(GetItem(index), ElementOfMember());
  });
  DynamicListEx::Initialize(*lst_MemberList, members);
  ShowValueChoice(txt_ParamType, img_ParamType);
  ShowPlace();
  // This needs the rows, so it comes after ShowPlace. On a first visit the index is 0, the top.
  lst_CardList->FocusIndex(Visit<CardsInSight>().first, true);
  SetHeaderHelp(HeaderHelp::Character_DeckBuild, HeaderSubTutorial::Deck_Top);
  co_await engine::Until([this] { return !lst_CardList->isBuilding(); });
}

engine::Task<> DeckCardSelect::OnReturn(PageEvent& ev) {
  // The tab of the filter page that was used last is kept, to open it there again.
  if (ev.Has<CardSortFilter::Tab>()) sortFilterTab_ = ev.Take<CardSortFilter::Tab>();
  ShowPlace();
  return {};
}

// Who leaves without a word is asked whether to save, unless they don't want to be: then it is. Or they stay.
engine::Task<> DeckCardSelect::OnQueryFinal(PageEvent&) {
  // After a refused save the player can leave without being asked again, until Put changes
  // something more.
  if (isEdited_ && !isRefused_) held_.Hold(*this, {this, &DeckCardSelect::AskToSave});
  return {};
}

void DeckCardSelect::AskToSave() {
  const engine::Callback<void()> leave(this, [this] {
    // Cleared before going on, so that the page isn't held a second time for the same change.
    isEdited_ = false;
    held_.GoOn();
  });
  // With the question switched off in the options the deck is saved right away.
  if (!GlobalSettings::Current().option.systemPushSaveDeck) return Save(leave);
  PageManager::instance()->OpenDeckSaveConfirmation(
      {this, [this, leave](bool isYes) { isYes ? Save(leave) : ComeBack(); }});
}

// Another page may lie above.
void DeckCardSelect::ComeBack() {
  PageContextBase& context = *PageManager::instance()->mainContext;
  if (context.TopPage() != this) context.Change(hierarchyData->name);
}

engine::Task<> DeckCardSelect::OnFinalize(PageEvent&) {
  CardManager::instance()->RemoveNotificationRequet(this);
  // Taken before EditEnd, for the Restore in OnInitialize.
  Visit<ShownDecks>() = ShownDecks::Now();
  // Adding a row less one unit finds the first row that is seen whole. With rows 100 high, a list
  // scrolled by 0 looks at 99, still the first row; scrolled by 1 it looks at 100, the second, as
  // the first is now cut off.
  const engine::Vector2 almostARow{0, lst_CardList->listInfo().cellSize.y - 1};
  Visit<CardsInSight>().first =
      lst_CardList->GetContentItemIndex(-lst_CardList->content->AnchoredPosition() - almostARow);
  Decks().EditEnd();
  return {};
}

void DeckCardSelect::OnDiffUserCard(const CardManager::DiffUserCard&) {
  // Both lists are made anew, since the changed cards may be of either kind and the hidden list
  // can be shown at the next touch.
  for (const auto& list : cards_) list->ReCraete();
  ShowCards();
}

// What is seen

DeckCardList& DeckCardSelect::Cards() const {
  return *cards_[IsForBattleCard() ? 0 : 1];
}

std::shared_ptr<ICardInfo> DeckCardSelect::GetItem(int32_t index) const {
  std::shared_ptr<ICardInfo> card;
  // GetItem also reports a sort type, which isn't needed here.
  CardSortType sort{};
  Cards().GetItem(index, card, sort);
  return card;
}

DeckMemberCards DeckCardSelect::Member() const {
  // An empty member has no cards, so Card() gives nullptr and the page shows its empty state.
  if (!Decks().tempEditDeck) return {};
  // The remainder is the member, whichever kind the place is for.
  return MembersOf(*Decks().tempEditDeck)[size_t(Decks().editCardIndex % members)];
}

std::shared_ptr<ICardInfo> DeckCardSelect::Card() const {
  const DeckMemberCards member = Member();
  if (IsForBattleCard()) return member.battle;
  // The quotient tells the kind: 1 is the first assist and 2 the second, so one is taken off for
  // the array. The quotient 0 never gets here, as battle cards returned above.
  return member.assists[size_t(Decks().editCardIndex / members) - 1];
}

ElementType DeckCardSelect::ElementOfMember() const {
  const auto battle = Member().battle;
  // A member without a battle card has no element, and the rows of the list are then drawn with
  // None.
  return battle ? battle->data()->element : ElementType::None;
}

void DeckCardSelect::ShowPlace() {
  lst_MemberList->UpdateAllItem();
  ShowCards();
  ShowCard();
  ShowDeck();
}

void DeckCardSelect::ShowCards() {
  // The number of rows follows the filtered list, so this has to run after each change of filter,
  // kind or cards.
  DynamicListEx::Update(*lst_CardList, Cards().num());
  cmp_SortFilter->Set(Cards().cardOnlyList());
  cmp_SkillFilter->SetSkillButtonFilter(Cards().filterTypeFlasg());
}

void DeckCardSelect::ShowCard() {
  const auto card = Card();
  Show(go_CardInfo, card != nullptr);
  Show(go_CardEmptyInfo, card == nullptr);
  if (!card) return;
  SetText(txt_CardName, card->data()->name);
  SetText(txt_CardSubName, card->data()->secondName);
  ShowValues(*card);
  const bool isBattle = IsForBattleCard();
  // Battle cards show two skills and assist cards one, so the second box is hidden for assists.
  if (cmp_SkillInfos.size() >= 2) {
    if (isBattle) {
      cmp_SkillInfos[0]->SetSkillInfo(card, BattleCardSkillCategory::Special);
      cmp_SkillInfos[1]->SetSkillInfo(card, BattleCardSkillCategory::Normal);
    } else {
      cmp_SkillInfos[0]->SetSkillInfo(card, AssistCardSkillCategory::Special);
    }
    Show(cmp_SkillInfos[1], isBattle);
  }
  const auto& tags = card->data()->skillTags;
  for (size_t i = 0; i < cmp_SkillTags.size(); i++) {
    // A tag opens with the limit break: at 2 the tags 0 and 1 are shown and the third isn't. Tags
    // without a name are left out.
    const bool isOpen = i < tags.size() && !tags[i].name.empty() && int32_t(i) < card->status()->limitBreak();
    Show(cmp_SkillTags[i], isOpen);
    if (isOpen) cmp_SkillTags[i]->LoadTag(tags[i]);
  }
}

void DeckCardSelect::ShowValues(const ICardInfo& card) {
  const bool isBattle = IsForBattleCard();
  const DeckMemberCards member = Member();
  // For a battle card this is nullptr, and so there is no match and no bonus for it.
  const auto* assist = dynamic_cast<const AssistCardInfo*>(&card);
  const bool isMatch = assist && member.IsMatch(*assist);
  const auto base = card.GetRuneValueStatus({}), beside = card.GetPairBonusStatus(isMatch);
  using Number = int32_t (ICardStatus::*)() const;
  static constexpr Number numbers[] = {&ICardStatus::hp, &ICardStatus::atk, &ICardStatus::def, &ICardStatus::support,
                                       &ICardStatus::agi};
  for (size_t i = 0; i < std::min({std::size(numbers), txt_Values.size(), txt_Adds.size()}); i++) {
    // The second status already contains the first, so the bonus is the difference: 1200 against
    // 1000 is shown as "+200". Without a gain the text is hidden.
    const int32_t value = ((*base).*numbers[i])(), more = ((*beside).*numbers[i])() - value;
    SetNumber(txt_Values[i], value);
    SetText(txt_Adds[i], engine::Format("+{0}", more));
    Show(txt_Adds[i], more > 0);
  }
  Show(go_Agi, isBattle);
  Show(go_MatchBonus, isMatch);
  // The card given here is the one in the current place, so in a battle place member.battle can't
  // be null.
  SetNumber(txt_Power, isBattle ? CardStatus::CalcTotalPower(*member.battle, {})
                       : assist ? CardStatus::CalcTotalPower(*assist, isMatch)
                                : 0);
}

void DeckCardSelect::ShowDeck() {
  if (!Decks().tempEditDeck) return;
  int32_t power = 0; // of the cards alone
  for (DeckMemberCards& member : MembersOf(*Decks().tempEditDeck)) {
    // Cleared in the gathered member before Power() is asked, so that runes don't count in the
    // sum.
    member.runes.clear();
    power += member.Power();
  }
  SetNumber(txt_TotalPower, power);

  const auto [cost, isReduced] = UserDeckInfoEx::GetTotalDeckCostDown(*Decks().tempEditDeck);
  const int32_t most = CompetitionManager::instance()->DeckCostMax();
  SetNumber(txt_TeamCost, cost);
  SetText(txt_TeamMaxCost, engine::Format("/{0}", most));
  Show(txt_TeamMaxCost, most > 0);
  // Colour 2 is for a reduced cost and wins over 1, for a cost above the limit. A cost of 55 with
  // a limit of 50 gives 1, or 2 if it was reduced; a limit of 0 never gives 1.
  const size_t colour = isReduced ? 2 : most > 0 && cost > most;
  if (colour < teamCostColot.size()) txt_TeamCost->SetColor(teamCostColot[colour]);
}

// Sorting and filtering count for both lists, and for the next time.
void DeckCardSelect::OnUpdateCardListSortFilter() {
  const DeckCardList& shown = Cards();
  // The list out of sight takes over the choice too, so that changing between battle and assist
  // places keeps it.
  for (const auto& list : cards_) list->SortFilterLike(shown);
  settings_->SetSort(shown.sortType(), shown.reverse());
  settings_->SetFilter(shown.filterTypeFlasg(), shown.filterWordList());
  PlayerPrefsWrapper::SetDeckEditSort(int32_t(shown.sortType()));
  PlayerPrefsWrapper::SetDeckEditSortReverse(shown.reverse());
  PlayerPrefsWrapper::SetDeckEditFilter(int32_t(shown.filterTypeFlasg()));
  PlayerPrefsWrapper::SetIsDeckEditFilterWord(int32_t(typedFilter), shown.filterWordList()->at(size_t(typedFilter)));
  // itemCount is still the old number of rows here, because ShowCards only updates it below. The
  // player keeps their position when the number stays the same, as after reversing the order.
  if (Cards().num() != lst_CardList->settings.itemCount) lst_CardList->ResetScroll();
  ShowCards();
}

// What the player does

bool DeckCardSelect::OnEvent(PageEvent& ev) {
  static const PageActions<DeckCardSelect> actions{{"Deck", &DeckCardSelect::SelectPlace},
                                                   {"CharIcon", &DeckCardSelect::SelectCard},
                                                   {"RemoveChar", &DeckCardSelect::RemoveCard},
                                                   {"CharacterLong", &DeckCardSelect::OpenCard},
                                                   {"DeckLong", &DeckCardSelect::OpenMember},
                                                   {"ChangeParam", &DeckCardSelect::ChangeParam},
                                                   {"SortSwitch", &DeckCardSelect::ReverseOrder},
                                                   {"FilterSkillType", &DeckCardSelect::FilterSkillType},
                                                   {"ToSortFilter", &DeckCardSelect::OpenFilter},
                                                   {"CardInfo", &DeckCardSelect::ShowTab},
                                                   {"SkillTrigger", &DeckCardSelect::TurnSkill},
                                                   {"SkillTagOneDetail", &DeckCardSelect::OpenTag},
                                                   {"OK", &DeckCardSelect::Confirm},
                                                   {"Cancel", &DeckCardSelect::Cancel}};
  // A handler that returns false, as Cancel does, lets the event go on to Page.
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void DeckCardSelect::SelectPlace(PageEvent& ev) {
  // Second assists start after the battle cards and first assists of all members.
  const bool isSecondAssist = ev.id >= 2 * members;
  if (isSecondAssist && !TutorialManager::IsUnlockUserExpansion(UserExpansionType::DeckAssistAdd)) {
    ShowBelt("user_expansion", 1);
    return;
  }
  // Remembered before the index changes. Only a change between battle and assist cards shows
  // another list, which has to start at its top.
  const bool wasForBattleCard = IsForBattleCard();
  Decks().editCardIndex = ev.id;
  if (IsForBattleCard() != wasForBattleCard) lst_CardList->ResetScroll();
  ShowPlace();
}

void DeckCardSelect::SelectCard(PageEvent& ev) {
  int32_t index = -1;
  // The id is that of a card; if the shown list doesn't hold it, nothing happens.
  if (Cards().GetCardIndex(ev.id, index)) Put(GetItem(index)->uniqueId());
}

void DeckCardSelect::RemoveCard() {
  // The id 0 empties the place.
  Put(0);
}

// Ids above 0 put a card into the current place, others empty it. The checks run before the deck
// is touched, so a refused card leaves it and isEdited_ unchanged.
void DeckCardSelect::Put(int64_t uniqueId) {
  const auto deck = Decks().tempEditDeck;
  const int32_t place = Decks().editCardIndex;
  const bool isBattle = IsForBattleCard();
  if (!deck) return;
  if (uniqueId < 1 && isBattle && Decks().isEditDefenceDeck()) {
    const auto cards = UserDeckInfoEx::GetBattleCards(*deck);
    // With members - 1 places empty only one battle card is left, and a defence deck has to keep
    // it.
    if (std::ranges::count(cards, nullptr) >= members - 1) return ShowBelt("quest_deck_warning", 3);
  }
  // An assist needs a battle card to stand beside; taking an assist out is always allowed by this
  // check.
  if (uniqueId > 0 && !isBattle && !Member().battle) return ShowBelt("deck_build_warning", 7);
  if (uniqueId > 0 && isBattle && !Decks().IsCanSelect(uniqueId)) return;
  if (uniqueId > 0 && !DeckUtility::IsCanSelectRecaptureBattle(isBattle, uniqueId)) return;
  // When SetCard reports no success, the page doesn't count as edited.
  if (!UserDeckInfoEx::SetCard(*deck, place, uniqueId)) return;
  // Only after SetCard, because WearPreset reads the new battle card from the deck.
  if (uniqueId > 0 && isBattle) WearPreset(uniqueId);
  isEdited_ = true;
  // A new change after a refusal is worth asking about again when the player leaves.
  isRefused_ = false;
  ShowPlace();
}

// A card brings its own runes along, where the others leave them to it.
void DeckCardSelect::WearPreset(int64_t uniqueId) {
  proto::UserDeckInfo& deck = *Decks().tempEditDeck;
  // The place is also the member here, since this is called for battle cards alone.
  const int32_t member = Decks().editCardIndex;
  std::vector<int64_t> worn = UserDeckInfoEx::GetRuneUniqIdsInDeckSlot(deck, member);
  const auto card = UserDeckInfoEx::GetBattleCard(deck, member);
  if (!card) return;
  const auto preset = UserBattleCardInfoEx::GetPresetRuneUniqIds(card->userCardInfo.get(), 0);
  bool isTaken = false;
  for (size_t i = 0; i < std::min(worn.size(), preset.size()); i++) {
    if (preset[i] < 1) continue;
    // Another team is asked first, then this one; 0 from both means that the rune is free.
    const int64_t beside = Decks().WearerInOtherTeam(preset[i]);
    const int64_t wearer = beside > 0 ? beside : UserDeckInfoEx::GetEquipRuneCardUniqId(deck, preset[i]);
    // A rune that this card already wears isn't taken from anybody and brings no warning.
    isTaken |= wearer > 0 && wearer != uniqueId;
    // Only a free rune goes into an empty place. If place 0 holds a rune and place 1 is empty,
    // only the preset for place 1 can come in.
    if (wearer == 0 && worn[i] < 1) worn[i] = preset[i];
  }
  // All places are handed over at once, the runes that stay among them.
  UserDeckInfoEx::EquipDeckRunes(deck, member, worn);
  if (isTaken) ShowBelt("deck_build_warning", 8);
}

// While an opponent waits, cards are only looked at: their own page would let them go.
void DeckCardSelect::OpenCard(PageEvent& ev) {
  const WorkerType battle = StoryManager::instance()->workerType();
  // The detail page gets a copy of the list, apart from the one that is sorted and filtered here.
  settings_->SetCard(Cards().cardOnlyList().Clone(), ev.id);
  OpenDetail(settings_, battle == WorkerType::Arena || battle == WorkerType::EventLimitedPvp);
}
void DeckCardSelect::OpenMember(PageEvent& ev) {
  const auto deck = Decks().tempEditDeck;
  // A long touch on a place without a valid card does nothing.
  if (!deck || !UserDeckInfoEx::IsValidCardInfo(*deck, ev.id)) return;
  const auto cards = std::make_shared<FreedomCardList>(*deck, ev.id);
  const auto settings = std::make_shared<CardListSettings>();
  settings->SetCard(cards, cards->selectCardId);
  OpenDetail(settings, StoryManager::instance()->workerType() == WorkerType::Arena);
}
void DeckCardSelect::OpenDetail(const std::shared_ptr<CardListSettings>& settings, bool isPopup) {
  // The full page can move through the cards in the settings; the popup gets a single card id.
  if (!isPopup) return Open(CardDetail{.settings = settings});
  Open(CardPopup{.cardId = settings->selectCardId, .isDrawStatusOnly = true, .isNotUsePageHistoryData = true});
}

void DeckCardSelect::ChangeParam() {
  CardManager::instance()->NextCardParam(StoryManager::instance()->workerType());
  ShowValueChoice(txt_ParamType, img_ParamType);
  // Both lists show the chosen value, so both are drawn again; the cards themselves stay in their
  // places.
  lst_MemberList->UpdateAllItem();
  lst_CardList->UpdateAllItem();
}

void DeckCardSelect::ReverseOrder() {
  Cards().SortSwitch();
  // The same path as for a choice from the filter page, so the order is stored and reaches the
  // other list as well.
  OnUpdateCardListSortFilter();
}
void DeckCardSelect::FilterSkillType(PageEvent& ev) {
  // The id counts from the attack skill type: 0 is its own bit and 2 the bit two places higher.
  const auto flag = static_cast<CardFilterTypeFlags>(1 << (int32_t(CardFilterType::SkillType_Attack) + ev.id));
  const bool isOn = (int32_t(Cards().filterTypeFlasg()) & int32_t(flag)) != 0;
  isOn ? Cards().FilterOff(flag) : Cards().FilterOn(flag);
  OnUpdateCardListSortFilter();
}
bool DeckCardSelect::OpenFilter(PageEvent& ev) {
  // Only the list in sight is handed over; OnUpdateCardListSortFilter carries the outcome to the
  // other one.
  ev.Give(CardSortFilter{.listener = this,
                         .cards = {cards_[IsForBattleCard() ? 0 : 1]},
                         .tab = sortFilterTab_.value_or(CardSortFilter::Tab::Filter),
                         .isCompetition = StoryManager::instance()->IsSelectCompetiton()});
  return false;
}

void DeckCardSelect::ShowTab(PageEvent& ev) {
  swt_CardInfo->SetActiveSwitcherIndex(ev.id);
  // Exactly the page with the number of the tab is shown; an id without a page hides them all.
  for (size_t i = 0; i < go_CardInfoPages.size(); i++) Show(go_CardInfoPages[i], int32_t(i) == ev.id);
}
void DeckCardSelect::TurnSkill(PageEvent& ev) {
  if (size_t(ev.id) < cmp_SkillInfos.size()) cmp_SkillInfos[size_t(ev.id)]->SetSwitchSkillText();
}
void DeckCardSelect::OpenTag(PageEvent& ev) {
  const auto card = Card();
  // The card may be gone from the place, and the id must lie within its tags.
  if (!card || size_t(ev.id) >= card->data()->skillTags.size()) return;
  PageManager::instance()->OpenCommonSkillTagDetail(
      std::make_shared<SkillTagData>(card->data()->skillTags[size_t(ev.id)]));
}

// After a refusal the page stays, with all that was tried out.
void DeckCardSelect::Save(const engine::Callback<void()>& saved) {
  // Both answers below have to call this, or the page would stay busy for good.
  const engine::Callback<void()> answered = BusyUntilCalled();
  // The working copy is taken over before sending.
  Decks().EditSave();
  DeckSave::Send({this,
                  [answered, saved] {
                    answered();
                    saved();
                  }},
                 {this, [this, answered] {
                    answered();
                    // isEdited_ stays set, so OK tries to save again while leaving is no longer
                    // held.
                    isRefused_ = true;
                  }});
}

bool DeckCardSelect::Confirm(PageEvent&) {
  // With nothing changed there is nothing to save, and the event closes the page as usual.
  if (!isEdited_) return false;
  Save({this, [this] {
          // Cleared before the way back, or OnQueryFinal would hold the page and ask about a deck
          // that is already saved.
          isEdited_ = false;
          PostEvent("[BACK]");
        }});
  return true;
}

bool DeckCardSelect::Cancel(PageEvent&) {
  // Without this mark OnQueryFinal lets the player go, and the working copy is never taken over by
  // EditSave.
  isEdited_ = false;
  return false;
}
