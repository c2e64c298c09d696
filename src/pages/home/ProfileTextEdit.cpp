/*
 * Ties a text field to its change button. Begin puts the limit on the field, listens to it and
 * fills it; a change of the text then switches the button, and the end of editing cuts what is
 * over the limit. The two Initialize methods choose the text to start with.
 */
#include "pages/home/ProfileTextEdit.h"

#include "data/tables/TextTables.h"
#include "engine/text/Utf.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "pages/home/ProfileBase.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/InputFieldEx.h"
#include "ui/widgets/NameField.h"

COMPONENT_FIELDS(ProfileTextEditBase, min, cmp_InputField, btn_ChangeButton, go_DisableObj)
COMPONENT_FIELDS(ProfileCommentEdit, txt_LimitText)

int32_t ProfileTextEditBase::GetCharacterLimit() const {
  return cmp_InputField->characterLimit;
}

std::string ProfileTextEditBase::Written() const {
  return cmp_InputField->GetText();
}

void ProfileTextEditBase::Begin(const std::string& text) {
  LimitToName(*cmp_InputField, GetCharacterLimit());
  typing_ = cmp_InputField->onValueChanged.Connect({this, [this](const std::string&) { OnValueChanged(); }});
  ended_ = cmp_InputField->onEndEdit.Connect({this, [this](const std::string&) { OnEndEdit(); }});
  cmp_InputField->SetText(text);
  // Settles the button for the first text even if SetText raises no change.
  OnValueChanged();
}

bool ProfileTextEditBase::IsComplete() const {
  // Equal to min isn't enough: with min 2, two units fail and three pass. An emoji outside the
  // basic plane counts as two.
  return int32_t(engine::ToUtf16(Written()).size()) > min;
}

void ProfileTextEditBase::OnValueChanged() {
  SetUsable(btn_ChangeButton, go_DisableObj, IsComplete());
}

// Typing ends at the limit, but what was there before may be longer.
void ProfileTextEditBase::OnEndEdit() {
  std::u16string text = engine::ToUtf16(Written());
  const size_t limit = size_t(GetCharacterLimit());
  // A limit of 0 means that nothing is cut.
  if (limit == 0 || text.size() <= limit) return;
  // A cut before a low surrogate would leave half a character. With a limit of 10 and a pair at
  // indexes 9 and 10, only 9 units stay.
  const bool isInsideCharacter = (text[limit] & 0xFC00) == 0xDC00;
  text.resize(isInsideCharacter ? limit - 1 : limit);
  cmp_InputField->SetText(engine::ToUtf8(text));
}

void ProfileNameEdit::Initialize() {
  Begin(UserManager::instance()->username());
}

void ProfileCommentEdit::Initialize() {
  SetText(txt_LimitText, Words("profile_edit_string_limit", 1, min, GetCharacterLimit()));
  Begin(ProfileData::CommentOf(UserManager::instance()->userComment()));
}
