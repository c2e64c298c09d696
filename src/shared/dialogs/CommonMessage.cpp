/*
 * Sets up the titles and buttons of a message from the event that opens it. The first two objects
 * of the event are title and subtitle; SetTitles reads them before they are cleared and the base
 * class gets the event. The button labels are looked at after that call.
 */
#include "shared/dialogs/CommonMessage.h"

#include "engine/ui/graphics/Text.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CommonMessage, btn_Button1, btn_Button2, btn_Button3, go_TitleBase, txt_Title, txt_SubTitle)

engine::Task<> CommonMessage::OnInitialize(PageEvent& ev) {
  SetTitles(ev);
  ev.objects.Clear(); // the titles are no arguments of the message
  engine::Task<> base = CommonDialog::OnInitialize(ev);
  const std::array buttons{btn_Button1, btn_Button2, btn_Button3};
  for (size_t i = 0; i < buttons.size(); i++) {
    // A button whose label is empty is hidden; one without a label object stays as it is.
    if (buttons[i] && Labels()[i]) buttons[i]->Object().SetActive(!Labels()[i]->GetText().empty());
  }
  return base;
}

void CommonMessage::SetTitles(PageEvent& ev) {
  const engine::Value title = ev.GetObject(0);
  const std::string ownTitle = GetString("TITLE");
  // A text from the caller wins even when empty, which hides the title base. With neither text the
  // title isn't touched.
  if (title.IsText() || !ownTitle.empty()) SetTitle(title.Get(ownTitle));
  std::string subTitle = ev.GetObject(1).Get<std::string>();
  // Unlike the title, an empty subtitle from the caller falls back to the page's own.
  if (subTitle.empty()) subTitle = GetString("SUBTITLE");
  if (!subTitle.empty()) SetSubTitle(subTitle);
}

void CommonMessage::SetTitle(const std::string& title) {
  SetText(txt_Title, title);
  Show(go_TitleBase, !title.empty());
}

void CommonMessage::SetSubTitle(const std::string& subTitle) {
  SetText(txt_SubTitle, subTitle);
}
