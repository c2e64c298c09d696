/*
 * Fills a dialog from the present that the event hands over: the sender's words, the reward's name
 * and icon, and the time that is left.
 */
#include "pages/missions/PresentInformationPopup.h"

#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/TimeSpanEx.h"
#include "engine/ui/graphics/Text.h"
#include "records/data/Shops.h"
#include "shared/dialogs/RewardView.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(PresentInformationPopup, txt_ItemName, txt_TimeLimit, cmp_Icon)

engine::Task<> PresentInformationPopup::OnInitialize(PageEvent& ev) {
  // A copy, so it outlasts the wait for the base dialog below.
  const auto present = ev.Take<proto::PresentInfo>();
  co_await CommonDialog::OnInitialize(ev);
  // The comment is the sender's text, so tags in it must not take effect.
  txt_Message->SetRichText(false);
  SetText(txt_Message, present.comment);
  engine::TimeSpan remain;
  SvTime::Remain(present.limit_tm, remain);
  // A limit_tm of 0 stands for no limit, so the remaining time is put into words only for other
  // values.
  SetText(txt_TimeLimit, present.limit_tm == 0
                             ? ""
                             : Words("present_information", 1) + TimeSpanEx::RemainText(remain, "present_limit"));
  cmp_Icon->SetRewardIcon(present.reward);
  SetText(txt_ItemName, RewardView::GetName(present.reward));
}
