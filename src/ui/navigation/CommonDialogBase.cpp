/*
 * Fills a dialog from the event that opened it: argument 0 is the message, 1 to 3 are the buttons.
 * An empty argument falls back to the page's string, then for buttons to GetDefaultButtonString;
 * if that is empty too, the text keeps its words.
 */
#include "ui/navigation/CommonDialogBase.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"

COMPONENT_FIELDS(CommonDialogBase, txt_Message, txt_Button1, txt_Button2, txt_Button3)

engine::Task<> CommonDialogBase::OnInitialize(PageEvent&) {
  SetTextAndEvent(txt_Message.Get(), 0, "MESSAGE");
  SetTextAndEvent(txt_Button1.Get(), 1, "BUTTON1");
  SetTextAndEvent(txt_Button2.Get(), 2, "BUTTON2");
  SetTextAndEvent(txt_Button3.Get(), 3, "BUTTON3");
  return {};
}

void CommonDialogBase::OnQuery(PageEvent& ev) {
  // Without an opening event the answer keeps the id it has.
  if (const PageEvent* asked = initEvent()) ev.id = asked->id;
}

std::string CommonDialogBase::ProcessString(const std::string& str) {
  if (str.find("STR[") == std::string::npos) return str;
  return StringContainerEx::PageString(StringContainer::instance(), str);
}

void CommonDialogBase::SetTextAndEvent(engine::Text* text, int idx, std::string_view str_key) {
  const PageEvent* asked = initEvent();
  if (!text || !asked) return;
  text->isTold = true; // also when nobody gives other words than the page's own
  std::string string = asked->GetString(idx);
  if (string.empty()) string = GetString(str_key);
  if (string.empty() && idx != 0) string = GetDefaultButtonString(idx);
  if (string.empty()) return;
  // Only the message has the event's objects put into it, wherever its words came from.
  if (idx == 0 && asked->objects.Count() > 0) string = engine::Format(string, std::span(asked->objects.datas));
  text->SetText(string);
}
