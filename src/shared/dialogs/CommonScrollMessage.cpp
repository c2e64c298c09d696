/*
 * Lays the message out in the scroll area first and waits a frame to see whether the scrollbar is
 * active. If not, the text fits: it is copied to the static text and the scroll area is hidden.
 */
#include "shared/dialogs/CommonScrollMessage.h"

#include "engine/ui/widgets/Scrollbar.h"
#include "ui/Widgets.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/ScrollRectEx.h"

COMPONENT_FIELDS(CommonScrollMessage, scl_Scroll, txt_StaticMessage, go_ScrollBase)

engine::Task<> CommonScrollMessage::OnInitialize(PageEvent& ev) {
  if (auto* message = txt_Message->As<TextEx>()) message->richTextMyOverflow = true;
  co_await CommonMessage::OnInitialize(ev);
  // Hides the base also where no title was given and the base class left it alone.
  go_TitleBase->SetActive(!txt_Title->GetText().empty());
  if (scl_Scroll->content) scl_Scroll->content->SetAnchoredPosition({0, 0});
  co_await engine::NextFrame(); // it is laid out then
  const engine::Scrollbar* bar = scl_Scroll->verticalScrollbar.Get();
  const bool isLong = bar && bar->Object().IsActive();
  txt_StaticMessage->Object().SetActive(!isLong);
  if (isLong) co_return;
  txt_StaticMessage->SetText(txt_Message->GetText());
  Hide(go_ScrollBase);
}
