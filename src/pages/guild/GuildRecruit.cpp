/*
 * Runs the page where a guild finds new members: it picks one of four lists, gets it from the
 * server and acts on the person in a row. The people themselves live in Guilds(), and recruitType_
 * says which of those lists is on screen. A fetch ends in ShowTab(), which sets recruitType_ and
 * calls ShowList() to draw title, numbers and rows from what is in memory. Row events carry an
 * index into the shown list, so whatever changes a list has to be followed by ShowList(). Once the
 * server agrees, the person is taken out by userid through Forget().
 */
#include "pages/guild/GuildRecruit.h"

#include <algorithm>

#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildInfoEx.h"
#include "pages/guild/CommonGuildTitle.h"
#include "pages/guild/GuildRecruitList.h"
#include "pages/guild/GuildTop.h"
#include "records/SvErr.h"
#include "records/data/Guilds.h"
#include "records/player/ServerConst.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(GuildRecruitParam, txt_ParamLabel, txt_ParamValue, labelTextTypes)
COMPONENT_FIELDS(GuildRecruit, txt_Title, lnk_GuildTitle, swt_Switcher, cmp_Param, cmp_List, cmp_LayoutSwitcher,
                 btn_CloseButton, btn_ScoutButton, go_ScoutRequestBadge)

using Type = GuildRecruitType;

namespace {

int32_t IdOf(const proto::GuildUserInfo& user) {
  return user.battle_user.buser.userid;
}

} // namespace

// The numbers

void GuildRecruitParam::Setup(Type list) {
  // The first pair serves the tab of people asked and the search alike: how many are asked, how
  // many more can be. The other two lists replace it below.
  const proto::GuildInfo* guild = Guilds().myGuildInfo();
  const auto* constants = ServerConstants();
  std::array<int32_t, 2> values{GuildRecruitList::CountOf(Type::Scouting), Guilds().scoutRemain()};
  if (list == Type::JoinRequest && guild) values = {guild->member_num, GuildInfoEx::GetMaxMemberNum(*guild)};
  // With a limit of 10 and 3 introduced this gives 3 and 7. With 12 introduced the difference is
  // -2 and max makes it 0, as it does when the constants are missing.
  if (list == Type::Introduction) {
    const int32_t introduced = GuildRecruitList::CountOf(list);
    values = {introduced, std::max((constants ? constants->guild_scouting_general_max : 0) - introduced, 0)};
  }
  const auto number = size_t(list);
  for (size_t i = 0; i < values.size(); i++) {
    // Labels are optional: a list without a text group keeps what the layout holds, while its
    // value is still set. Texts count from 1, so value 0 takes text 1.
    const bool hasLabel = number < labelTextTypes.size() && !labelTextTypes[number].empty();
    if (hasLabel && i < txt_ParamLabel.size()) {
      SetText(txt_ParamLabel[i], Words(labelTextTypes[number], int32_t(i) + 1));
    }
    if (i < txt_ParamValue.size()) SetNumber(txt_ParamValue[i], values[i]);
  }
}

// Its life

engine::Task<> GuildRecruit::OnPretreat(PageEvent& ev) {
  auto& start = Visit<GuildRecruitStart>(); // made anew on the way back, the page has no event that tells it
  start = ev.Take(start);
  recruitType_ = start.list;
  GuildTop::SetGuildBG();
  return {};
}

engine::Task<> GuildRecruit::OnInitialize(PageEvent&) {
  lnk_GuildTitle->Setup(Guilds().myGuildInfo(), GuildTitleMode::ExpOnly);
  recruitType_ == Type::Introduction ? ShowList() : FetchAll(); // the former came before the page
  return {};
}

// Whoever was asked, taken back or let in there may be in another list now, and the numbers have changed.
engine::Task<> GuildRecruit::OnReturn(PageEvent& ev) {
  // The page name is tested first, so the flag is only read and cleared on the way back from a
  // profile. Clearing it here makes one change cause one refresh.
  if (ev.page == "ProfileOther" && std::exchange(Guilds().scoutUpdateFlag, false)) {
    recruitType_ == Type::Scout ? FetchAsked() : Fetch(recruitType_);
  }
  return {};
}

// The lists

Type GuildRecruit::ActiveTab() const {
  return swt_Switcher->activeSwitcherIndex() == 1 ? Type::JoinRequest : Type::Scouting;
}

// Whatever it showed before stays until the answer.
void GuildRecruit::Fetch(Type list) {
  // What HoldBusy() returns lives inside the callback and goes with its last copy, so nothing here
  // has to release it by hand.
  const auto fetched = [this, list, busy = HoldBusy()] { ShowTab(list); };
  cmp_List->SendGetList(list, {this, fetched}, &GuildManager::WarningCallback);
}

// Whichever tab is open, the badge tells who wants to join.
void GuildRecruit::FetchAll() {
  // Three steps, each sent from the answer to the one before: the people asked, the join requests
  // for the badge, then the open tab. The lambdas are therefore written in reverse order. Only the
  // last step draws, when both counts are already in.
  const auto fetched = [this, busy = HoldBusy()] { Fetch(ActiveTab()); };
  const auto fetchRequests = [this, fetched] {
    cmp_List->SendGetList(Type::JoinRequest, {this, fetched}, &GuildManager::WarningCallback);
  };
  Guilds().SendGetScoutUserListGuild({this, fetchRequests}, &GuildManager::WarningCallback);
}

// A new search would find others: whom it has found stays until they are asked.
void GuildRecruit::FetchAsked() {
  const auto fetched = [this, busy = HoldBusy()] {
    // People are matched by userid, as the two lists come from different answers. If 5, 8 and 9
    // were found and 8 has been asked, 5 and 9 stay.
    const auto isAsked = [](const auto& found) {
      return std::ranges::count(Guilds().scoutUserList, IdOf(*found), [](const auto& user) { return IdOf(*user); }) > 0;
    };
    std::erase_if(Guilds().searchScoutUsers, isAsked);
    ShowList();
  };
  Guilds().SendGetScoutUserListGuild({this, fetched}, &GuildManager::WarningCallback);
}

// The switcher knows only the two tabs. For the search it is left alone, so ActiveTab() still
// names the tab that BackToTab() returns to.
void GuildRecruit::ShowTab(Type list) {
  recruitType_ = list;
  if (list <= Type::JoinRequest) swt_Switcher->SetActiveSwitcherIndex(int(list));
  ShowList();
}

// Sends nothing, so it can follow any change made to the lists in memory.
void GuildRecruit::ShowList() {
  UpdateLayout();
  cmp_Param->Setup(recruitType_);
  cmp_List->Show(recruitType_);
}

void GuildRecruit::UpdateLayout() {
  // The comparison relies on the order of GuildRecruitType: both tabs must come before the other
  // lists. A tab shows layout 0 and the search layout 1; the introduced people have no layout to
  // switch, only the close button.
  const bool isTab = recruitType_ <= Type::JoinRequest, isIntroduction = recruitType_ == Type::Introduction;
  cmp_LayoutSwitcher->SetCurrentIndex(!isTab);
  Show(cmp_LayoutSwitcher, !isIntroduction);
  Show(btn_CloseButton, isIntroduction);
  Show(btn_ScoutButton, isTab);
  SetText(txt_Title, Words("guild_recruit_title", int32_t(recruitType_) + 1));
  const bool isWaiting = GuildRecruitList::CountOf(Type::JoinRequest) > 0;
  for (const auto& badge : go_ScoutRequestBadge) Show(badge, isWaiting);
}

// recruitType_ is read when this runs, not when the request was sent. The list the person was
// picked from must still be the shown one, or the removal goes to another list.
void GuildRecruit::Forget(int32_t userid) {
  Guilds().RemoveRecruitList(recruitType_, userid);
  ShowList();
}

// What the player does

bool GuildRecruit::OnEvent(PageEvent& ev) {
  // A handler that returns false, as BackToTab() does outside the search, leaves the event to
  // Page::OnEvent().
  static const PageActions<GuildRecruit> actions{{"ToChangeTab", &GuildRecruit::ChangeTab},
                                                 {"[BACK]", &GuildRecruit::BackToTab},
                                                 {"ToScout", &GuildRecruit::ToScout},
                                                 {"UpdateScoutList", &GuildRecruit::SearchAgain},
                                                 {"Sort", &GuildRecruit::Sort},
                                                 {"MemberInfo", &GuildRecruit::ShowProfile},
                                                 {"Scout", &GuildRecruit::Scout},
                                                 {"RemoveScout", &GuildRecruit::RemoveScout},
                                                 {"AcceptJoin", &GuildRecruit::AcceptJoin},
                                                 {"RejectJoin", &GuildRecruit::RejectJoin},
                                                 {"RemoveInvite", &GuildRecruit::RemoveInvite}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void GuildRecruit::ChangeTab(PageEvent& ev) {
  const Type tab = ev.id == 0 ? Type::Scouting : Type::JoinRequest;
  // recruitType_ changes only with the answer, in ShowTab(), so until then the page still belongs
  // to the old tab.
  if (tab != recruitType_) Fetch(tab);
}

// From the search it leads to the lists, from those out of the page.
bool GuildRecruit::BackToTab(PageEvent&) {
  if (recruitType_ != Type::Scout) return false;
  Fetch(ActiveTab());
  return true;
}

void GuildRecruit::ToScout() {
  if (Guilds().scoutRemain() >= 1) {
    Fetch(Type::Scout);
  } else {
    PageManager::instance()->OpenSystemMessage(Words("guild_empty_scout_remain", 1));
  }
}

void GuildRecruit::SearchAgain() {
  if (cmp_List->isDisableUpdate) {
    PageManager::instance()->OpenSystemMessage(Words("guild_scout_update_interval", 1));
  } else {
    cmp_List->lst_MemberList->ResetScroll();
    Fetch(Type::Scout);
  }
}

void GuildRecruit::Sort() {
  if (recruitType_ > Type::JoinRequest) return;
  // One direction is shared by both tabs. GuildRecruitList::Show() reads it too, for the text of
  // the button.
  Guilds().recruitSortReverse = !Guilds().recruitSortReverse;
  recruitType_ == Type::JoinRequest ? Guilds().SortJoinRequest() : Guilds().SortScoutUserList();
  cmp_List->lst_MemberList->ResetScroll();
  ShowList();
}

void GuildRecruit::ShowProfile(PageEvent& ev) {
  const auto user = GuildRecruitList::UserAt(recruitType_, ev.id);
  if (user) GuildManager::OpenUserProfile(IdOf(*user), ShowRefusal(), recruitType_ == Type::JoinRequest);
}

GuildRecruit::Done GuildRecruit::ForgetAfter(std::string_view texts, int32_t userid) {
  // The group name is copied into a string, because the answer comes long after the caller's view
  // may have ended. Each group needs texts 1 to 3, of which 3 is the message.
  return {this, [this, group = std::string(texts), userid] {
            PageManager::instance()->OpenSystemMessage(Words(group, 3), {this, [this, userid] { Forget(userid); }},
                                                       Words(group, 1), Words(group, 2));
          }};
}

// For the codes given, the message is shown and the list drawn again with the person still in it.
// Any other code goes to the common warning.
Refused GuildRecruit::TellOr(std::vector<int64_t> harmless) {
  return {this, [this, harmless = std::move(harmless)](int64_t code, const std::string& text) {
            if (std::ranges::count(harmless, code) == 0) return GuildManager::WarningCallback(code, text);
            PageManager::instance()->OpenSystemMessage(text, {this, &GuildRecruit::ShowList});
          }};
}

void GuildRecruit::Scout(PageEvent& ev) {
  const auto user = GuildRecruitList::UserAt(Type::Scout, ev.id);
  if (!user) return;
  // The callback holds the user itself, not the row, which may have moved by the time of the
  // answer. The user joins the asked list before done() leads to Forget(), so the redraw already
  // counts them there.
  const auto asked = [user, done = ForgetAfter("guild_scout", IdOf(*user))] {
    Guilds().AddScoutUserList(user);
    done();
  };
  GuildManager::SendScoutRequestGuild(
      IdOf(*user), {this, asked}, TellOr({int64_t(SvErr::GuildScoutingInvalidWarn), int64_t(SvErr::GuildJoinWarn)}));
}

void GuildRecruit::RemoveScout(PageEvent& ev) {
  const auto user = GuildRecruitList::UserAt(Type::Scouting, ev.id);
  if (!user) return;
  GuildManager::SendDropScoutRequestGuild(IdOf(*user), ForgetAfter("guild_scout_delete", IdOf(*user)),
                                          TellOr({int64_t(SvErr::GuildScoutingInvalidWarn)}));
}

void GuildRecruit::AcceptJoin(PageEvent& ev) {
  const auto user = GuildRecruitList::UserAt(Type::JoinRequest, ev.id);
  if (!user) return;
  if (Guilds().IsGuildProhibit(GuildProhibitType::Join)) return Guilds().OpenGuildLockMessage();
  // Forget() takes the row away without waiting for another answer. The fetch after it also asks
  // for the guild's data, which the member count is taken from.
  const auto joined = [this, id = IdOf(*user)] {
    Forget(id);
    Fetch(Type::JoinRequest); // the guild has one more now
  };
  GuildManager::SendApprovalJoinRequest(
      IdOf(*user), {this, joined}, TellOr({int64_t(SvErr::GuildJoinAcceptWarn), int64_t(SvErr::GuildOhterJoinWarn)}));
}

void GuildRecruit::RejectJoin(PageEvent& ev) {
  const auto user = GuildRecruitList::UserAt(Type::JoinRequest, ev.id);
  if (!user) return;
  // The number of members stays as it was, so dropping the row is enough and nothing is fetched
  // again.
  GuildManager::SendDenialJoinRequest(IdOf(*user), {this, [this, id = IdOf(*user)] { Forget(id); }},
                                      &GuildManager::WarningCallback);
}

void GuildRecruit::RemoveInvite(PageEvent& ev) {
  const auto user = GuildRecruitList::UserAt(Type::Introduction, ev.id);
  if (!user) return;
  // The id is taken before the question is asked, so the answer concerns the same person even if
  // the rows have changed meanwhile. Anything but yes sends nothing.
  const auto answered = [this, id = IdOf(*user)](bool isYes) {
    if (!isYes) return;
    GuildManager::SendRemoveInviteGuild(id, ForgetAfter("guild_introduce_delete", id), &GuildManager::WarningCallback);
  };
  PageManager::instance()->OpenSystemYesNo(Words("guild_introduce_info", 3) + "\n" + Words("guild_introduce_info", 4),
                                           {this, answered}, Words("guild_introduce_info", 1),
                                           Words("guild_introduce_info", 2));
}
