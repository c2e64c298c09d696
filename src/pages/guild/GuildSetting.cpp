// What the guild's settings show; GuildSettingEvents.cpp has what the player does with them.
#include "pages/guild/GuildSetting.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "pages/guild/GuildFormElements.h"
#include "pages/guild/GuildStarts.h"
#include "records/data/Guilds.h"
#include "records/player/Events.h"
#include "shared/icons/GuildTitleIcon.h"
#include "ui/Widgets.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

// Fills the guild's settings page and fits it to the player's post. OnInitialize sets up the
// choices and then calls UpdateSetting, which copies the guild's record into the form and its
// labels, shows or hides the parts for the post, and marks the buttons that a lock forbids.
// OnFrame compares shownPost_ with the current post and redoes the parts that depend on it. The
// title icon is part of the form's state: a title picked on the list page is held there until the
// settings are sent.
COMPONENT_FIELDS(GuildSetting, txt_AutoExpulsionSubLeaderLabel, go_AutoExpulsionSubLeaderLabel,
                 txt_InstantSubLeaderLabel, go_InstantSubLeaderLabel, go_MemberOption, go_LeaderOption, go_RightOption,
                 go_MemberInvisibleObjects, btn_CommentEdit, go_MemberAndSubLeaderInvisibleObjects, btn_Button1,
                 txt_PolicyLabel, txt_TimeLabel, txt_TermsLabel, txt_AutoExpulsionLabel, txt_SearchLabel,
                 txt_EntryInstantLabel, btn_ForceLeaderChangeButton, btn_LeaveButton, btn_KickButton, lnk_GuildTitle,
                 go_GuildTitleListBadge, go_Instants)

namespace {

// The post is read anew at each call, so the answer can change while the page is open.
bool IsLeading() {
  return GuildManager::Leads(GuildManager::guildPost());
}

void ShowAll(const GuildSetting::Objects& objects, bool isShown) {
  for (const auto& object : objects) Show(object, isShown);
}

} // namespace

engine::Task<> GuildSetting::OnInitialize(PageEvent& ev) {
  // UpdateSetting selects among the choices, so they have to be set up first.
  SetupChoices();
  UpdateSetting();
  return GuildFormPage::OnInitialize(ev);
}

engine::Task<> GuildSetting::OnReturn(PageEvent& ev) {
  if (ev.page == "GuildNickNameList") {
    const auto chosen = ev.Take<GuildTitleChoice>();
    // The picked title goes into the icon alone; the guild's record keeps the old one until the
    // settings are applied.
    if (ev.Has<GuildTitleChoice>() && IsLeading() && TitleIcon()) TitleIcon()->Setup(chosen.id, chosen.param);
    ShowAll(go_GuildTitleListBadge, false);
    // The list was fetched for that page, so it is let go once the page has closed.
    titles_ = nullptr;
  }
  return GuildFormPage::OnReturn(ev);
}

GuildTitleIcon* GuildSetting::TitleIcon() const {
  // Place 0 is the icon for those who lead, place 1 the one for all others. The result is null
  // when the list is too short or the place is empty, so callers check it.
  const size_t place = IsLeading() ? 0 : 1;
  return place < lnk_GuildTitle.size() ? lnk_GuildTitle[place].Get() : nullptr;
}

// Somebody may change the player's post. What they have typed stays.
void GuildSetting::OnFrame() {
  const GuildPostType post = GuildManager::guildPost(), former = shownPost_;
  // None means that ShowByPost has not run yet, and there is nothing to correct.
  if (former == GuildPostType::None || former == post) return;
  // A change between leading and not leading brings the other icon into use, which may not hold
  // the guild's title yet. ShowGuild is not called here, as it would overwrite the form's fields.
  if (GuildManager::Leads(former) != GuildManager::Leads(post)) ShowTitle();
  ShowByPost();
}

void GuildSetting::UpdateSetting() {
  // The form is filled before ShowByPost, which ends by judging in CheckString whether it is
  // complete. Running this again replaces whatever the player has entered.
  ShowGuild();
  ShowByPost();
  const auto own = Guilds().myGuild;
  // The list may be empty, so that is tested before its first number is read; the button shows
  // when that number is above 0.
  Show(btn_ForceLeaderChangeButton,
       own && !own->on_leader_change_button.empty() && own->on_leader_change_button[0] > 0);
  ZunUIUtility::ShowButtonDisable(btn_LeaveButton.Get(), Guilds().IsGuildProhibit(GuildProhibitType::Leave));
  ZunUIUtility::ShowButtonDisable(btn_KickButton.Get(), Guilds().IsGuildProhibit(GuildProhibitType::Exile));
}

void GuildSetting::ShowTitle() {
  const proto::GuildInfo* guild = Guilds().myGuildInfo();
  if (guild && TitleIcon()) {
    TitleIcon()->Setup(guild->guild_title.guild_titleid, guild->guild_title.guild_title_param);
  }
}

void GuildSetting::ShowGuild() {
  const proto::GuildInfo* guild = Guilds().myGuildInfo();
  if (!guild) return;
  // One number serves both to select a choice and to find its words: a style of 2 is passed to
  // Select and also picks number 2 of "guild_policy".
  const auto style = int32_t(guild->style), time = int32_t(guild->activity_time);
  const auto terms = int32_t(guild->request_type), exile = int32_t(guild->exile_auto_type);
  cmp_Policy->Select(style);
  cmp_Time->Select(time);
  cmp_Terms->Select(terms);
  cmp_AutoExpulsion->Select(exile);
  SetText(txt_PolicyLabel, Words("guild_policy", style));
  SetText(txt_TimeLabel, Words("guild_activetime", time));
  SetText(txt_TermsLabel, Words("guild_jointerms", terms));
  // Both labels get the text whatever the post is; ShowByPost decides whether the sub-leader's
  // label is seen.
  for (const auto& label : {txt_AutoExpulsionLabel, txt_AutoExpulsionSubLeaderLabel}) {
    SetText(label, Words("guild_exileauto", exile));
  }
  SetText(txt_SearchLabel, Words("guild_isvisible", guild->is_search));
  for (const auto& label : {txt_EntryInstantLabel, txt_InstantSubLeaderLabel}) {
    SetText(label, Words("guild_isentryinstant", guild->is_allow_instant));
  }
  cmp_Name->SetupInputFieldLabel(guild->name);
  cmp_Comment->SetupInputFieldLabel(guild->comment);
  tgl_Search->SetActiveSwitcherIndex(guild->is_search);
  tgl_EntryInstant->SetActiveSwitcherIndex(guild->is_allow_instant);
  // While the battle is open, a guild whose value is 1 gets its entry buttons disabled.
  // ToggleEntryInstant keeps the matching rule for taps.
  const bool isFixed = RecaptureBattleManager::instance()->isOpen() && guild->is_allow_instant == 1;
  for (const auto& choice : tgl_EntryInstant->switchers) {
    if (choice) ZunUIUtility::ShowButtonDisable(choice->button.Get(), isFixed);
  }
  ShowTitle();
}

void GuildSetting::ShowByPost() {
  // Noting the post here is what stops OnFrame from calling this again in the next frame.
  const GuildPostType post = shownPost_ = GuildManager::guildPost();
  const bool isLeading = IsLeading(), isLeader = post == GuildPostType::Leader;
  const bool isSubLeader = post == GuildPostType::SubLeader;
  Show(go_MemberOption, !isLeading);
  Show(go_LeaderOption, isLeading);
  ShowAll(go_MemberInvisibleObjects, isLeading);
  Show(btn_Button1, isLeading);
  Show(btn_CommentEdit, isLeading);
  Show(go_RightOption, isLeader);
  Show(tgl_EntryInstant, isLeader);
  Show(cmp_AutoExpulsion, isLeader);
  ShowAll(go_MemberAndSubLeaderInvisibleObjects, isLeader);
  Show(go_AutoExpulsionSubLeaderLabel, isSubLeader);
  Show(go_InstantSubLeaderLabel, isSubLeader);
  // Sub-leaders get go_InstantSubLeaderLabel instead of these objects.
  ShowAll(go_Instants, !isSubLeader);
  // The same places as in TitleIcon. For somebody who leads, badge 0 shows if there is a new
  // title, and badge 1 stays hidden.
  const size_t place = isLeading ? 0 : 1;
  for (size_t i = 0; i < go_GuildTitleListBadge.size(); i++) {
    Show(go_GuildTitleListBadge[i], i == place && Guilds().isRecivNewGuildTitle());
  }
  CheckString();
}

void GuildSetting::CheckString() {
  ZunUIUtility::SetUsable(btn_Button1.Get(), IsComplete());
}
