/*
 * Turns filter buttons and a word field into filters on several card lists at once, and shows how
 * many cards they leave. The lists are passed in by the caller and not kept here; changes are
 * applied to them alike, so the first can stand for the others when the buttons are set up. Reset,
 * Toggle and the word search end by counting anew.
 */
#include "pages/characters/CharacterFilter.h"

#include <algorithm>

#include "cards/lists/CardList.h"
#include "data/EnumExtensions.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "shared/cards/CardListChoices.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageEvent.h"
#include "ui/widgets/NameField.h"

COMPONENT_FIELDS(CharacterFilter, txt_Result, items)

void CharacterFilter::Initialize(const Lists& lists) {
  // There must be at least one list.
  const CardList& first = *lists.front();
  for (size_t i = 0; i < items.size(); i++) {
    CharacterFilterItem& item = *items[i];
    // The id is the index by which OnEvent finds the item again.
    item.SetClickId(static_cast<int32_t>(i));
    item.SetLabel(EnumExtensions::ToNameString(item.type()));
    item.SetOn(Has(first.filterTypeFlasg(), item.filterTypeFlag()));
    RefuseEmoji(*item.txt_filterName);
    item.txt_filterName->SetText(first.filterWordList()->at(static_cast<size_t>(item.type())));
  }
  ShowCount(lists);
}

void CharacterFilter::OnEvent(const PageEvent& ev, const Lists& lists) {
  if (ev.name == "FilterReset") {
    Reset(lists);
  } else if (ev.name == "FilterType" && static_cast<size_t>(ev.id) < items.size()) {
    // Cast to size_t, a negative id such as -1 becomes a huge number, so the one comparison above
    // keeps out both ends.
    Toggle(*items[ev.id], lists);
  }
}

void CharacterFilter::Reset(const Lists& lists) {
  for (const auto& list : lists) list->Filter(CardFilterTypeFlags::None);
  for (const auto& item : items) item->SetOn(false);
  ShowCount(lists);
}

void CharacterFilter::Toggle(CharacterFilterItem& item, const Lists& lists) {
  const bool isOn = !item.IsOn();
  for (const auto& list : lists) {
    // The word goes in before the flag, so that switching on already finds the text of the field.
    if (item.isInputWordFilter()) list->SetFilterWord(item.type(), item.inputText());
    isOn ? list->FilterOn(item.filterTypeFlag()) : list->FilterOff(item.filterTypeFlag());
  }
  item.SetOn(isOn);
  ShowCount(lists);
}

CharacterFilterItem* CharacterFilter::skillTagNameItem() const {
  const auto found = std::ranges::find_if(items, [](const auto& item) { return item->isInputWordFilter(); });
  return found == items.end() ? nullptr : found->Get();
}

void CharacterFilter::SearchSkillTagName(const Lists& lists) {
  // May be called only where skillTagNameItem() isn't null.
  const CharacterFilterItem* item = skillTagNameItem();
  for (const auto& list : lists) list->FilterWordUpdate(item->type(), item->inputText());
  ShowCount(lists);
}

void CharacterFilter::ShowCount(const Lists& lists) {
  int32_t count = 0;
  for (const auto& list : lists) count += list->cardNum();
  SetText(txt_Result, Words("card_filter_count", 1, count));
}
