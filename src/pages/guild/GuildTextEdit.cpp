#include "pages/guild/GuildTextEdit.h"

#include "ui/Widgets.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/InputFieldEx.h"
#include "ui/widgets/NameField.h"

COMPONENT_FIELDS(GuildTextEdit, input, btn_Registration)

GuildText GuildText::Of(const PageEvent& ev) {
  return {ev.GetString(0)};
}

void GuildText::Write(PageEvent& ev) const {
  ev.strings.Clear();
  ev.strings.Add(text);
}

engine::Task<> GuildTextEdit::OnInitialize(PageEvent& ev) {
  LimitToName(*input, int(Length().max));
  input->SetText(GuildText::Of(ev).text);
  changed_ = input->onValueChanged.Connect({this, [this](const std::string&) { UpdateButton(); }});
  UpdateButton();
  return Page::OnInitialize(ev);
}

void GuildTextEdit::UpdateButton() {
  const bool isGood = Length().Fits(input->GetText());
  SetUsable(btn_Registration, isGood);
  ZunUIUtility::ShowButtonDisable(btn_Registration.Get(), !isGood);
}

bool GuildTextEdit::OnEvent(PageEvent& ev) {
  if (ev.name == "OnChangeButton") {
    GuildText{input->GetText()}.Write(ev);
    ev.name = "[BACK]";
  }
  return Page::OnEvent(ev);
}
