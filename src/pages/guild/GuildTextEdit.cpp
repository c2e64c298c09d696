#include "pages/guild/GuildTextEdit.h"

#include "engine/text/Replace.h"
#include "ui/Widgets.h"
#include "ui/text/WrittenText.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/InputFieldEx.h"
#include "ui/widgets/NameField.h"

COMPONENT_FIELDS(GuildTextEdit, input, btn_Registration)

engine::Task<> GuildTextEdit::OnInitialize(PageEvent& ev) {
  LimitToName(*input, 0); // what is too much is shown, not cut off
  input->SetText(ev.Take<GuildText>().text);
  edited_ = input->onEndEdit.Connect({this, [this](const std::string&) { UpdateButton(); }});
  UpdateButton();
  return {};
}

std::string GuildTextEdit::Written() const {
  return engine::Replace(input->GetText(), "\u00A0", " ");
}

// What is good is shown as the guild's pages do: its lines break at no space.
void GuildTextEdit::UpdateButton() {
  const bool isGood = Length().Fits(Written());
  if (isGood) input->SetText(WithoutBreaks(Written()));
  SetUsable(btn_Registration, isGood);
  ZunUIUtility::ShowButtonDisable(btn_Registration.Get(), !isGood);
}

bool GuildTextEdit::OnEvent(PageEvent& ev) {
  if (ev.name == "OnChangeButton") {
    ev.Give(GuildText{Written()});
    ev.name = "[BACK]";
  }
  return Page::OnEvent(ev);
}
