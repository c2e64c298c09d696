/*
 * Shows another player's profile in a popup and runs its guild button. OnPretreat keeps whom it is
 * about and shows the reply it was given; SetupScoutButton picks the button's event from the state
 * in that reply and the player's own post. A click comes back through OnEvent to Ask, TakeBack or
 * Approve, which send the request through GuildManager. On success UpdateInfo loads the profile
 * again, so the button is chosen anew from what the server says rather than changed by hand.
 */
#include "pages/home/OtherUserProfileTop.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/OtherProfile.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/home/ProfileSecret.h"
#include "pages/home/UserProfileChanger.h"
#include "records/SvErr.h"
#include "records/methods/Account.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(OtherUserProfile, go_GuildNameEmpty, txt_GuildNameEmpty)
COMPONENT_FIELDS(OtherUserProfileTop, cmp_OtherUserProfile, cmp_OtherUserSecret, cmp_PlayerProfileChanger,
                 cmp_ScreenGroup, btn_ScoutButton, txt_ScoutButton)

void OtherUserProfile::SetupUserProfile(const proto::GetUserProfileReceiveData& reply) {
  const rocache::ReadOnlyUser& user = reply.user;
  // The guild comes as a list of which only the first entry counts; an empty one leaves the name
  // empty. The limit break count isn't given and stays 0.
  ProfileData profile{.name = user.name,
                      .level = user.rank,
                      .guildName = reply.guild.empty() ? "" : reply.guild[0].name,
                      .comment = ProfileData::CommentOf(user.comment),
                      .cardId = user.profile_cardid,
                      .userId = user.user_inviteid};
  const auto& titles = user.select_user_titles.select_user_title_list;
  // The profile has two places for titles, so further ones are left out. With a single title the
  // second place keeps its 0, which stands for none.
  for (size_t i = 0; i < std::min(titles.size(), profile.titleId.size()); i++) {
    profile.titleId[i] = titles[i].select_user_title_id;
    profile.titleParam[i] = titles[i].select_user_title_param;
  }
  InitBaseProfile(profile);
  Show(go_GuildNameEmpty, reply.guild.empty());
  SetText(txt_GuildNameEmpty, Words("profile_info", 0));
}

// The popup

engine::Task<> OtherUserProfileTop::OnPretreat(PageEvent& ev) {
  const OtherProfile with = ev.Take<OtherProfile>();
  // Both members are set before ShowPlayer: the button's setup reads isJoinRequest_, and later
  // requests go to userId_.
  userId_ = with.userid;
  isJoinRequest_ = with.isJoinRequest;
  if (with.reply) ShowPlayer(*with.reply);
  return {};
}

void OtherUserProfileTop::ShowPlayer(const Reply& reply) {
  cmp_OtherUserProfile->SetupUserProfile(reply);
  cmp_OtherUserSecret->Setup(reply.user);
  SetupScoutButton(reply);
}

void OtherUserProfileTop::SetupScoutButton(const Reply& reply) {
  using enum UserGuildScoutState;
  const UserGuildScoutState state = reply.scout_state;
  // In other states the button is hidden. Impossible still shows it, but it can't be used and has
  // no event.
  Show(btn_ScoutButton, state == Impossible || state == Possible || state == Ongoing);
  SetUsable(btn_ScoutButton, state != Impossible);
  struct Way {
    const char* event;
    int32_t text; // of the group "guild_profile_button"
  };
  const bool isGeneral = GuildManager::guildPost() == GuildPostType::General;
  // The order of the questions matters. An ongoing request can only be taken back, whatever led
  // here. A join request counts only if the state is Possible and the player's post isn't General:
  // then it gives JoinRequest with text 6, while a General member gets Introduce with text 4.
  const Way way = state == Impossible ? Way{"", 1}
                  : state == Ongoing  ? isGeneral ? Way{"CancelIntroduce", 5} : Way{"CancelScout", 3}
                   : isGeneral ? Way{"Introduce", 4}
                  : isJoinRequest_    ? Way{"JoinRequest", 6}
                                      : Way{"Scout", 2};
  // These names have to match the table in OnEvent, or the click would go on to Page::OnEvent.
  btn_ScoutButton->clickEventName = way.event;
  SetText(txt_ScoutButton, Words("guild_profile_button", way.text));
}

void OtherUserProfileTop::UpdateInfo() {
  // A refusal goes to OnReloadRefused and not to OnRefused, which could ask for another reload and
  // so go round in circles.
  SocialsvProtoGen::Send(proto::GetUserProfileSendData{userId_},
                         {this, [this](const std::shared_ptr<Reply>& reply) { ShowPlayer(*reply); }},
                         {this, &OtherUserProfileTop::OnReloadRefused});
}

// What the player does

bool OtherUserProfileTop::OnEvent(PageEvent& ev) {
  // Built once for all popups, as it holds member pointers and no object. Ask and TakeBack serve
  // two events each and look at the name to tell scouting from introducing.
  static const PageActions<OtherUserProfileTop> actions{{"OnChangeProfileInfo", &OtherUserProfileTop::ChangeTab},
                                                        {"Scout", &OtherUserProfileTop::Ask},
                                                        {"Introduce", &OtherUserProfileTop::Ask},
                                                        {"CancelScout", &OtherUserProfileTop::TakeBack},
                                                        {"CancelIntroduce", &OtherUserProfileTop::TakeBack},
                                                        {"JoinRequest", &OtherUserProfileTop::Approve}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

bool OtherUserProfileTop::ChangeTab(PageEvent& ev) {
  cmp_PlayerProfileChanger->ChangeProfileInfo(UserProfileChanger::ProfileType(ev.id), *cmp_ScreenGroup);
  return false;
}

// Sends at once, whereas TakeBack first asks the player to confirm.
void OtherUserProfileTop::Ask(PageEvent& ev) {
  if (ev.name == "Scout") {
    SendToGuild(&GuildManager::SendScoutRequestGuild, "guild_scout", {this, &OtherUserProfileTop::OnAskRefused});
  } else {
    SendToGuild(&GuildManager::SendRequestInviteGuild, "guild_introduce", {this, &OtherUserProfileTop::OnAskRefused});
  }
}

void OtherUserProfileTop::TakeBack(PageEvent& ev) {
  const bool isScout = ev.name == "CancelScout";
  const std::string question = isScout ? "guild_scout_info" : "guild_introduce_info";
  const Send send = isScout ? &GuildManager::SendDropScoutRequestGuild : &GuildManager::SendRemoveInviteGuild;
  const std::string success = isScout ? "guild_scout_delete" : "guild_introduce_delete";
  // Captured by value: the answer to the question comes after TakeBack has returned and its locals
  // are gone. On a no, nothing is sent and the popup stays as it is.
  const auto takeBack = [this, send, success](bool isYes) {
    if (isYes) SendToGuild(send, success, {this, &OtherUserProfileTop::OnAnswerRefused});
  };
  PageManager::instance()->OpenSystemYesNo(Words(question, 3) + "\n" + Words(question, 4), {this, takeBack},
                                           Words(question, 1), Words(question, 2));
}

bool OtherUserProfileTop::Approve(PageEvent&) {
  // Unlike SendToGuild, this shows no message on success but reloads the profile right away.
  GuildManager::SendApprovalJoinRequest(userId_,
                                        {this,
                                         [this] {
                                           GuildManager::instance()->scoutUpdateFlag = true;
                                           UpdateInfo();
                                         }},
                                        {this, &OtherUserProfileTop::OnAnswerRefused});
  return false;
}

void OtherUserProfileTop::SendToGuild(Send send, const std::string& textsOfSuccess, const Refused& refused) {
  // The last of three steps: the request succeeds, a message tells so, and only when that is
  // closed is the flag set and the profile loaded again.
  const engine::Callback<void()> closed(this, [this] {
    GuildManager::instance()->scoutUpdateFlag = true;
    UpdateInfo();
  });
  // The name of the texts is copied, since the reply comes after this method has returned and the
  // reference may no longer hold.
  const auto tell = [texts = textsOfSuccess, closed] {
    PageManager::instance()->OpenSystemMessage(Words(texts, 3), closed, Words(texts, 1), Words(texts, 2));
  };
  send(userId_, {this, tell}, refused);
}

void OtherUserProfileTop::OnAskRefused(int64_t code, const std::string& text) {
  using enum SvErr;
  // These four codes lead to a reload. The answers in OnAnswerRefused name only two of them, so
  // there the limit and the join warning go the general way.
  OnRefused(code, text, {GuildScoutingInvalidWarn, GuildScoutingLimitOverWarn, GuildJoinWarn, GuildNotJoinWarn});
}

void OtherUserProfileTop::OnAnswerRefused(int64_t code, const std::string& text) {
  OnRefused(code, text, {SvErr::GuildScoutingInvalidWarn, SvErr::GuildNotJoinWarn});
}

// Where what is shown was outdated, it is loaded anew.
void OtherUserProfileTop::OnRefused(int64_t code, const std::string& text, std::initializer_list<SvErr> outdated) {
  GuildManager::instance()->scoutUpdateFlag = true; // the list that led here is out of date, too
  // Three ways out: an outdated view is loaded again after the warning, a deleted account goes to
  // OnReloadRefused, and anything else gets the warning that also knows of maintenance, without a
  // reload.
  if (std::ranges::count(outdated, SvErr(code)) > 0) {
    CommonWarningCallback(code, text, {this, &OtherUserProfileTop::UpdateInfo});
  } else if (SvErr(code) == SvErr::UserProfileAccountDeleteWarn) {
    OnReloadRefused(code, text);
  } else {
    CommonWarningCallbackWithMaintenance(code, text);
  }
}

void OtherUserProfileTop::OnReloadRefused(int64_t code, const std::string& text) {
  // Worked out now because the callback runs later. Only a deleted account closes the popup; after
  // other refusals it stays open with what it showed before.
  const bool isGone = SvErr(code) == SvErr::UserProfileAccountDeleteWarn;
  CommonWarningCallback(code, text, {this, [this, isGone] {
                                       if (isGone) PostEvent("[BACK]");
                                     }});
}
