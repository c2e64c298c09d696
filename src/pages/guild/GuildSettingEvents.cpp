// What the player does with the guild's settings.
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "game/guild/GuildManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/session/GameManager.h"
#include "pages/guild/GuildFormElements.h"
#include "pages/guild/GuildSetting.h"
#include "pages/guild/GuildStarts.h"
#include "records/methods/Guilds.h"
#include "records/player/Events.h"
#include "shared/icons/GuildTitleIcon.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/SwitcherGroup.h"

// Carries out the player's actions on the guild's settings: switching instant entry, picking a
// title, going to the members, leaving, taking over the lead and applying the form. OnEvent looks
// the event's name up in the table first; what no action settles goes on to GuildFormPage, so an
// action returning false lets the event take its usual course. Picking a title takes two events,
// as FetchTitles stores the reply in titles_ and then posts the one that ToTitles answers.
// Requests that change the guild end by opening its top page anew, and applying goes through
// Decide, which picks the request by the player's post.
bool GuildSetting::OnEvent(PageEvent& ev) {
  static const PageActions<GuildSetting> actions{{"EntryInstantToggle", &GuildSetting::ToggleEntryInstant},
                                                 {"ToCheckGuildNickNameList", &GuildSetting::FetchTitles},
                                                 {"ToGuildNickNameList", &GuildSetting::ToTitles},
                                                 {"ToLeaderChange", &GuildSetting::ToMembers},
                                                 {"ToSubLeaderChange", &GuildSetting::ToMembers},
                                                 {"ToKick", &GuildSetting::ToKick},
                                                 {"ToLeave", &GuildSetting::Leave},
                                                 {"ForceLeaderChange", &GuildSetting::ForceLeaderChange},
                                                 {"[YES]", &GuildSetting::Decide}};
  return actions.Run(*this, ev) || GuildFormPage::OnEvent(ev);
}

// While an event lets people in for its length, a guild that takes them can't stop that.
bool GuildSetting::ToggleEntryInstant(PageEvent& ev) {
  const RecaptureBattleManager& recapture = *RecaptureBattleManager::instance();
  if (!recapture.isOpen()) return false; // as all else in the form
  const auto event = recapture.recaptureBattleCache;
  const auto date = [](int64_t time) { return UnixTime::FromUnixTime(time).ToText(Words("guild_joinlimit", 2)); };
  const auto text = [&](int32_t number) {
    return Words("guild_joinlimit", number, event->name, date(event->main_schedule.open_time),
                 date(event->main_schedule.close_time));
  };
  PageManager& pages = *PageManager::instance();
  const proto::GuildInfo* own = Guilds().myGuildInfo();
  // The guild's stored value counts here, not the switcher's present position. Returning true
  // keeps the event from the form, so the switcher stays as it is.
  if (own && own->is_allow_instant != 0) return pages.OpenSystemRichMessage(text(4)), true;
  // The stored value is 0 here, so a tap on 0 asks for nothing new and ends without a question.
  if (ev.id == 0) return true;
  // The index is copied because the answer comes after this event is over. With 0 stored and a tap
  // on 1, the switcher moves to 1 on yes and stays put on no; nothing is sent before the settings
  // are applied.
  const auto answered = [this, index = ev.id](bool isYes) {
    if (isYes) tgl_EntryInstant->SetActiveSwitcherIndex(index);
  };
  pages.OpenSystemRichYesNo(std::vector{text(3), Words("common", 2), Words("common", 3)}, {this, answered});
  return true;
}

// The titles come first, then the page that lists them.
void GuildSetting::FetchTitles() {
  const auto fetched = [this](const auto& reply) {
    // The titles must be stored before the event is posted, because ToTitles hands titles_ to the
    // page.
    titles_ = reply;
    PostEvent("ToGuildNickNameList");
  };
  Guilds().SendGetGuildTitle({this, fetched}, &GuildManager::WarningCallback);
}

bool GuildSetting::ToTitles(PageEvent& ev) {
  const GuildTitleIcon* icon = TitleIcon();
  // The icon's title may be one that was picked but not applied yet, so the list opens with that
  // one as the current title. Without an icon both numbers are 0.
  ev.Give(GuildTitleListStart{titles_, {icon ? icon->guildTitleId() : 0, icon ? icon->guildTitleParam() : 0}});
  return false;
}

bool GuildSetting::ToMembers(PageEvent& ev) {
  Guilds().SendGetMemberGuild({}, GuildManager::OrStay(ev));
  return false;
}

bool GuildSetting::ToKick(PageEvent& ev) {
  // Without a lock this is the same as ToMembers. With one, the message opens and true ends the
  // event here, so it does not reach the form.
  if (!Guilds().IsGuildProhibit(GuildProhibitType::Exile)) return ToMembers(ev);
  Guilds().OpenGuildLockMessage();
  return true;
}

void GuildSetting::Leave() {
  // UpdateSetting marks the button when it runs; testing again here also covers a lock that has
  // begun since then.
  if (Guilds().IsGuildProhibit(GuildProhibitType::Leave)) return Guilds().OpenGuildLockMessage();
  const auto answered = [](bool isYes) {
    if (isYes) Guilds().SendLeaveGuild(&OpenGuildTopAnew, &GuildManager::WarningCallback);
  };
  PageManager::instance()->OpenSystemYesNo(std::vector{Words("guild_leave", 3), Words("guild_leave", 4)},
                                           {this, answered}, Words("guild_leave", 1), Words("guild_leave", 2));
}

// Who doesn't become the leader sees the guild as it is now, then why.
void GuildSetting::ForceLeaderChange() {
  const auto changed = [this] {
    PageManager::instance()->OpenSystemMessage(Words("guild_leader_change", 21), {this, &OpenGuildTopAnew});
  };
  // A refusal first fetches the guild and redraws the page, then gives the reason. If that fetch
  // fails as well, its own warning is shown and the player is taken home.
  const auto refused = [this](int64_t code, const std::string& text) {
    // The code and the text are copied, since they are needed again after the second request has
    // been answered.
    const auto fetched = [this, code, text](const auto&) {
      UpdateSetting();
      GuildManager::WarningCallback(code, text);
    };
    const auto failed = [this](int64_t why, const std::string& words) {
      CommonWarningCallback(why, words);
      GameManager::instance()->HomeReturn();
    };
    Guilds().SendGetGuildParam({this, fetched}, {this, failed});
  };
  // The two handlers are captured by value because the answer comes after this function has
  // returned.
  const auto answered = [this, changed, refused](bool isYes) {
    if (isYes) Guilds().SendForceLeaderChange({this, changed}, {this, refused});
  };
  const auto text = [](int32_t number) { return Words("guild_leader_change", number); };
  PageManager::instance()->OpenSystemYesNo(std::vector{text(13), text(14), text(15)}, {this, answered}, text(11),
                                           text(12));
}

// Applying

void GuildSetting::Decide() {
  const GuildPostType post = GuildManager::guildPost();
  // A sub-leader's settings go out without a question, and the next line then ends the call. For a
  // post that is neither leader nor sub-leader nothing is sent.
  if (post == GuildPostType::SubLeader) SendSubLeaderSetting();
  if (post != GuildPostType::Leader) return;
  // The selected choice is tested, not the stored one, so the warning comes before a stricter
  // limit takes effect.
  if (!IsExistExileAutoMember(GuildExileAutoType(cmp_AutoExpulsion->selectElementID()))) return SendLeaderSetting();
  const auto answered = [this](bool isYes) {
    if (isYes) SendLeaderSetting();
  };
  PageManager::instance()->OpenSystemYesNo(Words("guild_exile_auto_warning", 1), {this, answered});
}

// Whether somebody has been away for so long that they would go at once.
bool GuildSetting::IsExistExileAutoMember(GuildExileAutoType type) {
  // The days are found by the enum's number, so a new kind of GuildExileAutoType needs an entry
  // here.
  static constexpr int32_t days[] = {0, 3, 10, 30};
  const auto own = Guilds().myGuild;
  if (type == GuildExileAutoType::None || !own) return false;
  // One time stands for the whole guild, that of the member away the longest. With a limit of 10
  // days, a time 11 days back lies before now minus 10 days and gives true; 9 days back gives
  // false, and so does exactly 10.
  return SvTime::Now() - std::chrono::days(days[size_t(type)]) > UnixTime::FromUnixTime(own->member_oldest_home_time);
}

// The title is read from the icon, so one picked in OnReturn is sent with the rest of the form;
// without an icon it is 0.
void GuildSetting::SendLeaderSetting() {
  const proto::CreateGuildSendData form = Chosen();
  Guilds().SendChangeOptionGuild({.name = form.name,
                                  .style = form.style,
                                  .activity_time = form.activity_time,
                                  .is_view = form.is_search,
                                  .request_type = form.request_type,
                                  .exile_auto_type = form.exile_auto_type,
                                  .is_allow_instant = form.is_allow_instant,
                                  .comment = form.comment,
                                  .guild_titleid = TitleIcon() ? TitleIcon()->guildTitleId() : 0},
                                 &OpenGuildTopAnew, &GuildManager::WarningCallback);
}

// This request has no name, automatic expulsion or instant entry. ShowByPost hides the controls of
// the last two from sub-leaders, so what the form holds for them is left out.
void GuildSetting::SendSubLeaderSetting() {
  const proto::CreateGuildSendData form = Chosen();
  Guilds().SendChangeOptionGuildBySubLeader({.style = form.style,
                                             .activity_time = form.activity_time,
                                             .is_view = form.is_search,
                                             .request_type = form.request_type,
                                             .comment = form.comment,
                                             .guild_titleid = TitleIcon() ? TitleIcon()->guildTitleId() : 0},
                                            &OpenGuildTopAnew, &GuildManager::WarningCallback);
}
