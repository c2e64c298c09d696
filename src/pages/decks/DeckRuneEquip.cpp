/*
 * Changes the runes of one card, either as a member of the edited deck or, outside a deck, in the
 * card's own preset. Runes() and Equip() hide which of the two is meant, so the rest of the page
 * works alike for both. A change is followed by SelectSlot(), which makes the inventory anew and
 * then shows slots, list and comparison from it. In a deck the changes go to a temporary copy
 * between EditStart() and EditEnd(), and reach the real one only through Save(). OnFinalize()
 * leaves the unsaved choice in Left, from which OnInitialize() takes it up again.
 */
#include "pages/decks/DeckRuneEquip.h"

#include "assets/load/AssetLoader.h"
#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "cards/status/UserCardInfoEx.h"
#include "data/tables/TextTables.h"
#include "engine/text/Utf.h"
#include "engine/ui/graphics/Text.h"
#include "game/characters/RuneSlotOpening.h"
#include "game/decks/DeckSave.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/RuneWearer.h"
#include "game/decks/UserDeckCards.h"
#include "game/session/GameManager.h"
#include "game/tutorials/TutorialManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/decks/DeckRuneEquipBeforeAfterParam.h"
#include "pages/decks/Decks.h"
#include "records/methods/Cards.h"
#include "records/player/Cards.h"
#include "records/player/Items.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/RuneIconListItem.h"
#include "shared/icons/RuneIconSetEffect.h"
#include "shared/icons/SmallIconParts.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/Header.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/LongDownableButton.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(DeckRuneEquip, img_CardImage, cmp_EquipRuneIcons, cmp_RuneIconSetEffects, go_OpenRuneSlotBtn,
                 go_RunePresetBtn, txt_CompleteButton, lst_RuneList, swt_SortIcon, txt_SortName, swt_FilterToggle,
                 go_SortFilterBadge, txt_SortFilterNum, equipBeforeAfterParam, txt_BeforeRuneSetText,
                 txt_AfterRuneSetText)

using Inventory = RuneInventoryManager;

namespace {

// The effects of the sets that some runes make, a line for each. Those that the others don't make stand out.
std::string SetTexts(const std::vector<int64_t>& runes, const std::vector<int64_t>& others, int32_t highlight) {
  // ShowChange() calls this once in each direction. With sets A and B before and B and C now, A
  // stands out in the first text and C in the second; highlight picks the wording that does it.
  const RuneManager& manager = *RuneManager::instance();
  const auto theirs = manager.GetActiveSetRunes(others);
  std::string lines;
  for (const auto& set : manager.GetActiveSetRunes(runes)) {
    const bool isInBoth = std::ranges::count(theirs, set.effect, &RuneEffects::ActiveSet::effect) > 0;
    const std::string line = DeckRuneEquip::ConvertTextLine(set.effect->description);
    if (!lines.empty()) lines += "\n";
    lines += isInBoth ? line : Words("chara_detail_rune_equip", highlight, line);
  }
  return lines;
}

} // namespace

// Its life

engine::Task<> DeckRuneEquip::OnInitialize(PageEvent& ev) {
  const auto wearer = ev.Take<RuneWearer>();
  // Three ways in: back to a card without a deck, which a negative member tells, a card that was
  // given anew, or a member of a deck. A null card in Left means that there is nothing to come
  // back to.
  const Left& left = Visit<Left>();
  const bool isBack = left.card != nullptr;
  if (isBack && left.member < 0) {
    card_ = left.card;
  } else if (!isBack && wearer.card > 0) {
    CardManager::instance()->GetCard(wearer.card, card_);
  } else {
    member_ = isBack ? left.member : std::max(wearer.member, 0);
    if (!left.decks.Restore() && Decks().deckType() == DeckType::None) Decks().InitDeck(DeckType::Common);
    // Has to come before tempEditDeck is read below. OnFinalize() ends the edit.
    Decks().EditStart();
    if (Decks().tempEditDeck) card_ = UserDeckInfoEx::GetBattleCard(*Decks().tempEditDeck, member_);
  }
  // The place in the deck may be empty. The handlers check card_ too, as the page lives on until
  // it is left.
  if (!card_) {
    PostEvent("[BACK]");
    return {};
  }
  stays_ = GameManager::KeepFromHome();
  preset_ = UserBattleCardInfoEx::GetPresetRuneUniqIds(card_->userCardInfo.get(), 0);
  // Equip() writes by slot without a check, so there must be an entry for each; those added are 0,
  // which means empty.
  preset_.resize(UserDeckInfoEx::runeCount);
  // Taken before the unsaved choice is put back, or the comparison, Revert() and the check for
  // changes in Save() would start from that choice instead of the saved runes.
  before_ = Runes();
  // The member's place may hold another card by now, and the runes were chosen for the former one.
  if (isBack && left.card->uniqueId() == card_->uniqueId()) {
    for (size_t i = 0; i < left.runes.size(); i++) {
      const bool isThere = RuneManager::instance()->GetUserRuneInfo(left.runes[i]) != nullptr; // not taken apart since
      Equip(int32_t(i), isThere ? left.runes[i] : 0);
    }
  }

  // Starts with no rows; SelectSlot() below gives the list its count. The rows ask for the worn
  // runes through functions, so they follow each change without being set up again.
  ShowRows<RuneIconListItem>(lst_RuneList, 0, this, [this](RuneIconListItem& row) {
    row.getRunePowerLabelTypeFunc = [] { return RuneIcon::RunePowerLabelType::Sort; };
    row.getButtonClickEventFunc = [] { return std::string("SelectRune"); };
    row.getEquipRuneUniqIds = {this, [this] { return Runes(); }};
    row.getOtherEquipRuneUniqIds = {this, [this] { return OthersRunes(); }};
  });
  // Without a deck the page already edits the preset itself, and there is nothing to copy into it.
  Show(go_RunePresetBtn, IsOfDeck());
  if (!IsOfDeck()) SetText(txt_CompleteButton, Words("deck_rune_equip_button", 1));
  ShowCard();
  SelectSlot(isBack ? left.slot : ev.id);
  // The player was opening a slot when the page was left. This follows SelectSlot() because
  // ShowSlots() decides there whether the button is still shown.
  if (left.isOpeningSlot && go_OpenRuneSlotBtn->IsActiveSelf()) PostEvent("ToOpenRuneSlot");
  if (Header* header = Header::Instance()) {
    header->SetTitle(Words("deck_rune_equip_header", IsOfDeck() ? 1 : 2));
    header->SetHelp(IsOfDeck() ? Header::Help::RuneDeckEquip : Header::Help::RunePresetEquip);
    header->SetSubTutorial(IsOfDeck() ? Header::SubTutorial::Rune_Deck_Equip : Header::SubTutorial::Rune_Preset_Equip);
    // Reads the sub-tutorial that the header was given just before.
    TutorialManager::instance()->CheckSubTutorial(hierarchyData->name, int32_t(header->subTutorial()));
  }
  return {};
}

engine::Task<> DeckRuneEquip::OnReturn(PageEvent& ev) {
  // Kept so that OpenSortFilter() can open the same tab next time.
  if (ev.Has<Inventory::SettingsTab>()) sortFilterTab_ = ev.Take<Inventory::SettingsTab>();
  // Otherwise the popup would come up by itself on the next visit.
  if (ev.page == "CharacterOpenRuneSlotPopup") isOpeningSlot_ = false;
  // A page on top may have opened a slot or changed the filters, so everything is made anew.
  if (card_) SelectSlot(slot_);
  return {};
}

// Who raises a rune meanwhile finds their choice again when they come back.
engine::Task<> DeckRuneEquip::OnFinalize(PageEvent&) {
  // Runes() reads the edited deck, so the choice is kept before the edit ends.
  Visit<Left>() = {ShownDecks::Now(), member_, slot_, card_, Runes(), isOpeningSlot_};
  if (IsOfDeck()) Decks().EditEnd();
  return {};
}

// The runes

std::vector<int64_t> DeckRuneEquip::Runes() const {
  if (!IsOfDeck()) return preset_;
  return Decks().tempEditDeck ? UserDeckInfoEx::GetRuneUniqIdsInDeckSlot(*Decks().tempEditDeck, member_) : preset_;
}

// The keys below memberCount are members of this deck, those from there on are the other teams. If
// a deck had five members, team 2 would stand at 7. The card itself and its own team are left out,
// and without a deck the map is empty.
std::map<int32_t, std::vector<int64_t>> DeckRuneEquip::OthersRunes() const {
  std::map<int32_t, std::vector<int64_t>> runes;
  if (!IsOfDeck() || !Decks().tempEditDeck) return runes;
  for (int32_t i = 0; i < UserDeckInfoEx::memberCount; i++) {
    if (i != member_) runes[i] = UserDeckInfoEx::GetRuneUniqIdsInDeckSlot(*Decks().tempEditDeck, i);
  }
  if (!DeckUtility::IsTrinityDeck(Decks().deckType())) return runes;
  for (int32_t i = 0; i < Decks().GetEditDeckLength(); i++) { // all three fight together
    if (i == Decks().editDeckIndex()) continue;
    runes[UserDeckInfoEx::memberCount + i] = UserDeckInfoEx::GetRuneUniqIDs(*Decks().GetEditDeckInfo(i));
  }
  return runes;
}

void DeckRuneEquip::Equip(int32_t slot, int64_t rune) {
  if (IsOfDeck()) {
    if (Decks().tempEditDeck) UserDeckInfoEx::EquipDeckRune(*Decks().tempEditDeck, member_, slot, rune);
    return;
  }
  // A rune can be in one slot only, so it leaves its former one: from 7, 8, 0, putting 7 into slot
  // 2 gives 0, 8, 7. The rune that was in the slot just drops out.
  if (rune > 0) std::ranges::replace(preset_, rune, int64_t{0});
  preset_[size_t(slot)] = rune;
}

void DeckRuneEquip::SetRunes(const std::vector<int64_t>& runes) {
  // All slots are emptied before the first is filled, so the result doesn't depend on what was
  // worn. In a preset, 7, 8 becomes 8, 7 by way of 0, 0 and 8, 0.
  for (size_t i = 0; i < runes.size(); i++) Equip(int32_t(i), 0);
  for (size_t i = 0; i < runes.size(); i++) Equip(int32_t(i), runes[i]);
  SelectSlot(slot_);
}

// What is seen

void DeckRuneEquip::ShowCard() {
  const ICardData& data = *card_->data();
  const int32_t limitBreak = card_->status()->limitBreak();
  // Cards of rarity N keep their usual picture even at the highest limit break.
  const bool isMax = data.rarity > Rarity::N && CardUtility::IsLimitBreakMax(limitBreak);
  auto& loader = img_CardImage->Object().GetOrAdd<AssetLoader>();
  LoadSupportUtility::LoadCardCutinWithAlpha(loader, *img_CardImage, data.imageid, isMax, data.rarity);
}

// Also the way to refresh the page: callers pass slot_ again after a change. The slot must be one
// that the card has a shape for, as it is used as an index unchecked.
void DeckRuneEquip::SelectSlot(int32_t slot) {
  slot_ = slot;
  Inventory& inventory = *Inventory::instance();
  // Set before the inventory is made, as it is made for the shape of this slot. ShowList() reads
  // its counts from there, so it comes later still.
  inventory.targetShapeType = BattleCardContainerEx::GetRuneShapeTypes(card_->cardData())[size_t(slot)];
  inventory.CreateInventory(Inventory::InventoryType::EQUIP, card_->uniqueId(), DeckManager::GetAllEquipRuneUniqIds());
  ShowSlots();
  ShowList();
  ShowChange();
}

void DeckRuneEquip::ShowSlots() {
  const auto shapes = BattleCardContainerEx::GetRuneShapeTypes(card_->cardData());
  const std::vector<int64_t> runes = Runes();
  const int32_t open = card_->GetTotalRuneSlotNum();
  // The last two icons appear just for cards that have slots to open. With 4 slots open, such a
  // card shows five icons, the fifth with a lock, and the button to open it.
  const size_t seen = card_->HasOpenRuneSlotInfo() ? 5 : 3;
  Show(go_OpenRuneSlotBtn, card_->HasOpenRuneSlotInfo() && open < UserDeckInfoEx::runeCount);
  const auto sets = RuneManager::instance()->GetActiveSetRunes(runes);
  for (size_t i = 0; i < std::min(cmp_EquipRuneIcons.size(), runes.size()); i++) {
    RuneIcon& icon = *cmp_EquipRuneIcons[i];
    Show(cmp_EquipRuneIcons[i], i < seen);
    icon.SetRuneData(runes[i]);
    icon.SetShapeType(shapes[i], RuneIcon::ShapeTypeViewCase::Default);
    icon.ShowRuneTypeOnly(runes[i] < 1);
    icon.SetRuneSelect(int32_t(i) == slot_, true);
    icon.SetForceVisibleRuneLock(int32_t(i) >= open);
    const auto* touch = icon.icon().longDownButton.Get();
    if (touch && touch->button()) {
      // The id is the slot, which ChooseSlot() gets.
      touch->button()->clickEventName = "EquipRune";
      touch->button()->clickEventID = int32_t(i);
    }
    // There may be fewer effects than icons. What is meant for each icon has to stand above this
    // line.
    if (i >= cmp_RuneIconSetEffects.size()) continue;
    const auto rune = RuneManager::instance()->GetRune(runes[i]);
    // An empty slot gives no rune and so belongs to no set. The others light up when their set is
    // among the active ones.
    const bool isInSet =
        rune && std::ranges::count(sets, rune->runeItem->setName, &RuneEffects::ActiveSet::setName) > 0;
    cmp_RuneIconSetEffects[i]->SetActive(isInSet);
    if (isInSet) cmp_RuneIconSetEffects[i]->SetColor(rune->runeItem->color);
  }
}

void DeckRuneEquip::ShowList() {
  const Inventory& inventory = *Inventory::instance();
  const int32_t filters = inventory.GetFilterCount();
  const int32_t count = inventory.GetInventoryCount();
  // The list keeps its place while the count stays the same. The old count has to be compared
  // before Update() gets the new one.
  if (count != lst_RuneList->settings.itemCount) lst_RuneList->ResetScroll();
  DynamicListEx::Update(*lst_RuneList, count);
  swt_SortIcon->SetOn(!inventory.GetSortDir());
  SetText(txt_SortName, Words("rune_sort_name", inventory.GetSortElement()));
  swt_FilterToggle->SetOn(filters > 0);
  Show(go_SortFilterBadge, filters > 0);
  SetNumber(txt_SortFilterNum, filters);
}

// Breaks the text into lines of 15 places, the dot or the blank in front included, so each takes
// up to 14 characters of the text. With 40 characters the breaks go in at 15 and 31, which makes
// lines of 14, 14 and 12. The second position is 16 further, not 15, because the line break itself
// takes a place. Counting in UTF-16 keeps Japanese characters whole, where bytes would cut them.
std::string DeckRuneEquip::ConvertTextLine(const std::string& text) {
  constexpr size_t length = 15, next = length + 1; // with the blank before each further line
  constexpr std::u16string_view newLine = u"\n ";
  std::u16string line = u"･" + engine::ToUtf16(text);
  if (line.size() > length) line.insert(length, newLine);
  const size_t lines = line.size() / length;
  for (size_t i = 1, at = length + next; i < lines && at <= line.size(); i++, at += next) line.insert(at, newLine);
  return engine::ToUtf8(line);
}

void DeckRuneEquip::ShowChange() {
  const std::vector<int64_t> runes = Runes();
  // In a deck the values are worked out with the whole entry of the member, otherwise with the
  // card alone.
  const DeckMemberCards cards = IsOfDeck() && Decks().tempEditDeck ? MembersOf(*Decks().tempEditDeck)[size_t(member_)]
                                                                   : DeckMemberCards{card_, {}, {}};
  for (const auto& line : equipBeforeAfterParam) line->SetParam(cards, before_, runes, IsOfDeck());
  const std::string sets = SetTexts(before_, runes, 1);
  SetText(txt_BeforeRuneSetText, sets);
  Show(txt_BeforeRuneSetText, !sets.empty()); // and the arrow below it
  SetText(txt_AfterRuneSetText, SetTexts(runes, before_, 0));
}

// What the player does

bool DeckRuneEquip::OnEvent(PageEvent& ev) {
  static const PageActions<DeckRuneEquip> actions{{"EquipRune", &DeckRuneEquip::ChooseSlot},
                                                  {"SelectRune", &DeckRuneEquip::ChooseRune},
                                                  {"RemoveRune", &DeckRuneEquip::RemoveRune},
                                                  {"Cancel", &DeckRuneEquip::RemoveAll},
                                                  {"Revert", &DeckRuneEquip::Revert},
                                                  {"RunePreset", &DeckRuneEquip::SetPreset},
                                                  {"SortSwitch", &DeckRuneEquip::ReverseOrder},
                                                  {"ToSortFilter", &DeckRuneEquip::OpenSortFilter},
                                                  {"ToOpenRuneSlot", &DeckRuneEquip::OpenSlot},
                                                  {"RuneDetail", &DeckRuneEquip::OpenDetail},
                                                  {"Ok", &DeckRuneEquip::Save}};
  // Without a card none of these run. OpenSortFilter() and OpenSlot() return false after adding
  // something to the event, so that it goes on to the base page with what they gave.
  return (card_ && actions.Run(*this, ev)) || Page::OnEvent(ev);
}

void DeckRuneEquip::ChooseSlot(PageEvent& ev) {
  // Slots count from 0: with 3 open, 0 to 2 can be chosen and 3 brings the message.
  if (ev.id < card_->GetTotalRuneSlotNum()) {
    SelectSlot(ev.id);
  } else {
    ShowBelt("open_rune_slot", 4);
  }
}

// One that another member wears is taken from them when the player agrees: they get the rune of this slot.
void DeckRuneEquip::ChooseRune(PageEvent& ev) {
  const auto* entry = Inventory::instance()->GetInventoryData(ev.id);
  if (!entry) return;
  // The entry for taking off stands for rune 0, which empties the slot.
  const int64_t rune = entry->isRemove ? 0 : entry->uniqid();
  const engine::Callback<void(bool)> equip(this, [this, rune](bool isYes) {
    if (!isYes) return;
    Equip(slot_, rune);
    SelectSlot(slot_);
  });
  int64_t wearer = 0;
  if (IsOfDeck() && Decks().tempEditDeck) {
    wearer = UserDeckInfoEx::GetEquipRuneCardUniqId(*Decks().tempEditDeck, rune);
    // Looked for in the other teams only when nobody in this deck wears it.
    if (wearer == 0) wearer = Decks().WearerInOtherTeam(rune);
  }
  std::shared_ptr<BattleCardInfo> other;
  // A rune that this card wears in another slot is moved without a question.
  if (wearer > 0 && wearer != card_->uniqueId()) CardManager::instance()->GetCard(wearer, other);
  if (other) {
    // Marks the rune in the list while the question is open. Nothing is equipped until the answer
    // is yes.
    Inventory::instance()->SetSelectRune(ev.id);
    lst_RuneList->UpdateAllItem();
    PageManager::instance()->OpenSystemYesNo(
        Words("chara_detail_rune_equip_warning", 2, other->data()->secondName, other->data()->name), equip);
  } else {
    equip(true);
  }
}

void DeckRuneEquip::RemoveRune() {
  Equip(slot_, 0);
  SelectSlot(slot_);
}
void DeckRuneEquip::RemoveAll() {
  SetRunes(std::vector<int64_t>(UserDeckInfoEx::runeCount));
}
void DeckRuneEquip::Revert() {
  if (IsOfDeck()) {
    Decks().EditStart(); // what others gave comes back to them
    SelectSlot(slot_);
  } else {
    SetRunes(before_);
  }
}

void DeckRuneEquip::SetPreset() {
  // Copies the runes of the deck as they are now, saved or not, into the card's preset. The deck
  // itself isn't saved by this.
  preset_ = Runes();
  SendPreset({this, [] { ShowBelt("deck_rune_equip_ser_preset", 1); }});
}

void DeckRuneEquip::SendPreset(const engine::Callback<void()>& saved) {
  const auto busy = BusyUntilCalled(); // ends with the request
  SocialsvProtoGen::Send(
      proto::SetRunePresetSendData{.battle_card_uniqid = card_->uniqueId(), .rune_presets = {{{preset_}}}},
      {this,
       [saved, busy](auto) {
         busy();
         saved();
       }},
      DeckSave::OrTell());
}

void DeckRuneEquip::ReverseOrder() {
  Inventory& inventory = *Inventory::instance();
  // Keeps the sort type and turns the direction round. The inventory gets its new order when
  // SelectSlot() makes it again.
  inventory.SetSortType(inventory.GetSortType(), !inventory.GetSortDir(), {}, {});
  SelectSlot(slot_);
}
bool DeckRuneEquip::OpenSortFilter(PageEvent& ev) {
  ev.Give(sortFilterTab_);
  return false;
}
bool DeckRuneEquip::OpenSlot(PageEvent& ev) {
  // Remembered until the popup returns, so that leaving the page from there leads back to it.
  isOpeningSlot_ = true;
  ev.Give(RuneSlotOpening{.card = card_});
  return false;
}

void DeckRuneEquip::OpenDetail(PageEvent& ev) {
  IconDetails::OpenRune(ev, true);
}

void DeckRuneEquip::Save() {
  if (IsOfDeck()) {
    // The temporary deck is written back first, then the deck is flagged, then sent; sending
    // earlier would miss the change.
    Decks().EditSave();
    Decks().SetEditFlag(Decks().editDeckIndex()); // also without a change the server learns which deck was chosen
    // The page is left from the callback, not straight away.
    DeckSave::Send({this, [this] { PostEvent("[BACK]"); }});
  } else if (preset_ != before_) {
    SendPreset({this, [this] { PostEvent("[BACK]", 1); }}); // the card's page tells that they are saved
  } else {
    PostEvent("[BACK]");
  }
}
