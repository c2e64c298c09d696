/*
 * Small parts of the guild forms: a choice from a numbered group of texts, a field that displays a
 * written text, and the check of a text's length. A choice is known by its id outside, while the
 * opened list counts from 0, so first_ is added or taken away between them.
 */
#include "pages/guild/GuildFormElements.h"

#include "data/tables/TextTables.h"
#include "engine/text/Utf.h"
#include "engine/ui/graphics/Text.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/InputFieldEx.h"

COMPONENT_FIELDS(GuildDropdownElement, btn_Button, txt_ButtonLabel)
COMPONENT_FIELDS(GuildInputFieldElement, txt_EditText)

void GuildDropdownElement::SetDropdownText(std::string_view group, int32_t first, int32_t last) {
  dropDownTexts_.clear();
  for (int32_t i = first; i <= last; i++) dropDownTexts_.push_back(Words(group, i));
  first_ = first;
  Select(first);
}

void GuildDropdownElement::Select(int32_t id) {
  const bool isThere = id >= first_ && size_t(id - first_) < dropDownTexts_.size();
  // With ids 1 to 4, id 3 shows the text at index 2, and id 9 falls back to 1.
  selected_ = isThere ? id : first_;
  if (!dropDownTexts_.empty()) SetText(txt_ButtonLabel, dropDownTexts_[size_t(selected_ - first_)]);
}

void GuildDropdownElement::DrawDropdown() {
  PageManager::instance()->OpenPulldownList(btn_Button->Object().Position(), dropDownTexts_, selected_ - first_,
                                            {this, [this](int index) { Select(first_ + index); }});
}

void GuildInputFieldElement::SetupInputFieldLabel(const std::string& text) {
  // Keeps the text with its line breaks for editText, while the field shows it without them.
  inputText_ = text;
  Draw(WithoutBreaks(text));
}

void GuildInputFieldElement::Draw(const std::string& text) {
  txt_EditText->SetInteractable(false);
  txt_EditText->SetText(text);
}

const std::string& GuildInputFieldElement::drawText() const {
  static const std::string none;
  return txt_EditText->GetText();
}

bool GuildTextLength::Fits(const std::string& text) const {
  // Counts UTF-16 units, so a character outside the basic plane, such as most emoji, counts as
  // two.
  const size_t length = engine::Utf16Length(text);
  return !IsBlank(text) && length >= min && length <= max;
}
