/*
 * Lists the highest floor that each guild member in the server's reply has cleared in a tower.
 * OnPretreat sends the request, the reply is stored in members_, and OnInitialize makes a row of
 * each member.
 */
#include "pages/quests/TowerQuestJVMemberProgressDialog.h"

#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "engine/ui/graphics/Text.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/quests/ListedProfile.h"
#include "pages/quests/TowerProgress.h"
#include "records/methods/Story.h"
#include "shared/icons/PlayerFace.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(TowerQuestJVMemberListItem, txt_UserName, txt_ProgressStage, txt_ClearDate, btn_Base,
                 img_CharacterIcon)
COMPONENT_FIELDS(TowerQuestJVMemberProgressDialog, txt_SubTitle, lst_MemberList)

void TowerQuestJVMemberListItem::Show(const proto::StoryTowerClearHighestUserInfo& member) {
  // A story id without a row counts as no floor cleared: the row then shows a fixed text and
  // leaves the date blank.
  const auto floor = StoryContainer::Find(member.clear_highest_storyid);
  SetWritten(txt_UserName, member.user_name);
  SetText(txt_ProgressStage, floor ? floor->main : Words("tower_quest_jv_member_list_item", 1));
  SetText(
      txt_ClearDate,
      floor ? UnixTime::FromUnixTime(member.clear_time).ToText(Words("tower_quest_clear_ranking_list_item", 3)) : "");
  btn_Base->clickEventID = member.userid;
  ShowPlayerFace(img_CharacterIcon, member.profile_cardid);
}

engine::Task<> TowerQuestJVMemberProgressDialog::OnPretreat(PageEvent& ev) {
  proto::GetStoryTowerClearHighestGuildMemberSendData request;
  // The event carries a story id; dividing by LargeNum cuts off the part below the series.
  request.story_seriesid = ev.id / StoryId::LargeNum;
  SetText(txt_SubTitle, TowerProgress::GetTitle(StoryId::LargeId(ev.id)));
  SocialsvProtoGen::Send(
      request,
      {this, [this, busy = HoldBusy()](const auto& reply) { members_ = reply->story_tower_clear_highest_user_infos; }},
      ShowRefusal());
  return {};
}

engine::Task<> TowerQuestJVMemberProgressDialog::OnInitialize(PageEvent&) {
  // Keeps the order of the reply, as nothing is sorted here.
  FillList(lst_MemberList, members_, this, &TowerQuestJVMemberListItem::Show);
  return {};
}

bool TowerQuestJVMemberProgressDialog::OnEvent(PageEvent& ev) {
  if (ev.name != "ToOtherProfile") return Page::OnEvent(ev);
  OpenListedProfile(*this, ev.id);
  return true;
}
