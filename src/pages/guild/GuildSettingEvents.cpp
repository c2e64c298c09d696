// What the player does with the guild's settings.
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "game/guild/GuildManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "pages/guild/GuildFormElements.h"
#include "pages/guild/GuildSetting.h"
#include "pages/guild/GuildStarts.h"
#include "pages/guild/GuildTextEdit.h"
#include "records/methods/Guilds.h"
#include "records/player/Events.h"
#include "shared/icons/GuildTitleIcon.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/SwitcherGroup.h"

bool GuildSetting::OnEvent(PageEvent& ev) {
  static const PageActions<GuildSetting> actions{{"EditName", &GuildSetting::Edit},
                                                 {"EditComment", &GuildSetting::Edit},
                                                 {"PolicyDropdown", &GuildSetting::Choose},
                                                 {"TimeDropdown", &GuildSetting::Choose},
                                                 {"TermsDropdown", &GuildSetting::Choose},
                                                 {"AutoExpulsion", &GuildSetting::Choose},
                                                 {"SearchToggle", &GuildSetting::ToggleSearch},
                                                 {"EntryInstantToggle", &GuildSetting::ToggleEntryInstant},
                                                 {"ToCheckGuildNickNameList", &GuildSetting::FetchTitles},
                                                 {"ToGuildNickNameList", &GuildSetting::ToTitles},
                                                 {"ToLeaderChange", &GuildSetting::ToMembers},
                                                 {"ToSubLeaderChange", &GuildSetting::ToMembers},
                                                 {"ToKick", &GuildSetting::ToKick},
                                                 {"ToLeave", &GuildSetting::Leave},
                                                 {"ForceLeaderChange", &GuildSetting::ForceLeaderChange},
                                                 {"[YES]", &GuildSetting::Decide}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

bool GuildSetting::Edit(PageEvent& ev) {
  GuildText{(ev.name == "EditName" ? cmp_Name : cmp_Comment)->editText()}.Write(ev);
  return false;
}

bool GuildSetting::Choose(PageEvent& ev) {
  if (ev.name == "PolicyDropdown") cmp_Policy->DrawDropdown();
  if (ev.name == "TimeDropdown") cmp_Time->DrawDropdown();
  if (ev.name == "TermsDropdown") cmp_Terms->DrawDropdown();
  if (ev.name == "AutoExpulsion") cmp_AutoExpulsion->DrawDropdown();
  return true;
}

bool GuildSetting::ToggleSearch(PageEvent& ev) {
  tgl_Search->SetActiveSwitcherIndex(ev.id);
  return true;
}

// While an event lets people in for its length, a guild that takes them can't stop that.
bool GuildSetting::ToggleEntryInstant(PageEvent& ev) {
  const auto event = RecaptureBattleManager::instance()->recaptureBattleCache;
  if (!event || !ScheduleSimpleEx::IsOpen(event->main_schedule)) {
    tgl_EntryInstant->SetActiveSwitcherIndex(ev.id);
    return true;
  }
  const auto date = [](int64_t time) { return UnixTime::FromUnixTime(time).ToText(Words("guild_joinlimit", 2)); };
  const auto text = [&](int32_t number) {
    return Words("guild_joinlimit", number, event->name, date(event->main_schedule.open_time),
                 date(event->main_schedule.close_time));
  };
  PageManager& pages = *PageManager::instance();
  const proto::GuildInfo* own = Guilds().myGuildInfo();
  if (own && own->is_allow_instant != 0) return pages.OpenSystemRichMessage(text(4)), true;
  if (ev.id == 0) return true;
  const auto answered = [this, index = ev.id](bool isYes) {
    if (isYes) tgl_EntryInstant->SetActiveSwitcherIndex(index);
  };
  pages.OpenSystemRichYesNo(std::vector{text(3), Words("common", 2), Words("common", 3)}, {this, answered});
  return true;
}

// The titles come first, then the page that lists them.
bool GuildSetting::FetchTitles(PageEvent&) {
  const auto fetched = [this](const auto& reply) {
    titles_ = reply;
    PostEvent("ToGuildNickNameList");
  };
  Guilds().SendGetGuildTitle({this, fetched}, &GuildManager::WarningCallback);
  return true;
}

bool GuildSetting::ToTitles(PageEvent& ev) {
  const GuildTitleIcon* icon = TitleIcon();
  GuildTitleListStart{titles_, {icon ? icon->guildTitleId() : 0, icon ? icon->guildTitleParam() : 0}}.Write(ev);
  return false;
}

bool GuildSetting::ToMembers(PageEvent& ev) {
  const auto refused = [held = PageEvent::Var(&ev)](int64_t code, const std::string& text) {
    held->name.clear();
    GuildManager::WarningCallback(code, text);
  };
  Guilds().SendGetMemberGuild({}, {this, refused});
  return false;
}

bool GuildSetting::ToKick(PageEvent& ev) {
  if (!Guilds().IsGuildProhibit(GuildProhibitType::Exile)) return ToMembers(ev);
  Guilds().OpenGuildLockMessage();
  return true;
}

bool GuildSetting::Leave(PageEvent&) {
  if (Guilds().IsGuildProhibit(GuildProhibitType::Leave)) return Guilds().OpenGuildLockMessage(), true;
  const auto answered = [](bool isYes) {
    if (isYes) Guilds().SendLeaveGuild(&OpenGuildTopAnew, &GuildManager::WarningCallback);
  };
  PageManager::instance()->OpenSystemYesNo(std::vector{Words("guild_leave", 3), Words("guild_leave", 4)},
                                           {this, answered}, Words("guild_leave", 1), Words("guild_leave", 2));
  return true;
}

// Who doesn't become the leader sees the guild as it is now, then why.
bool GuildSetting::ForceLeaderChange(PageEvent&) {
  const auto changed = [this] {
    PageManager::instance()->OpenSystemMessage(Words("guild_leader_change", 21), {this, &OpenGuildTopAnew});
  };
  const auto refused = [this](int64_t code, const std::string& text) {
    const auto fetched = [this, code, text](const auto&) {
      UpdateSetting();
      GuildManager::WarningCallback(code, text);
    };
    Guilds().SendGetGuildParam({this, fetched}, &GuildManager::WarningCallback);
  };
  const auto answered = [this, changed, refused](bool isYes) {
    if (isYes) Guilds().SendForceLeaderChange({this, changed}, {this, refused});
  };
  const auto text = [](int32_t number) { return Words("guild_leader_change", number); };
  PageManager::instance()->OpenSystemYesNo(std::vector{text(13), text(14), text(15)}, {this, answered}, text(11),
                                           text(12));
  return true;
}

// Applying

bool GuildSetting::Decide(PageEvent&) {
  const GuildPostType post = GuildManager::guildPost();
  if (post == GuildPostType::SubLeader) SendSubLeaderSetting();
  if (post != GuildPostType::Leader) return true;
  if (!IsExistExileAutoMember(GuildExileAutoType(cmp_AutoExpulsion->selectElementID()))) {
    return SendLeaderSetting(), true;
  }
  const auto answered = [this](bool isYes) {
    if (isYes) SendLeaderSetting();
  };
  PageManager::instance()->OpenSystemYesNo(Words("guild_exile_auto_warning", 1), {this, answered});
  return true;
}

// Whether somebody has been away for so long that he would go at once.
bool GuildSetting::IsExistExileAutoMember(GuildExileAutoType type) {
  static constexpr int32_t days[] = {0, 3, 10, 30};
  const auto own = Guilds().myGuild;
  if (type == GuildExileAutoType::None || !own) return false;
  return SvTime::Now() - std::chrono::days(days[size_t(type)]) >
         UnixTime::FromUnixTime(own->member_oldest_home_time);
}

void GuildSetting::SendLeaderSetting() {
  const proto::ChangeOptionGuildSendData options{
      .name = cmp_Name->editText(),
      .style = GuildStyle(cmp_Policy->selectElementID()),
      .activity_time = GuildActivityTimeType(cmp_Time->selectElementID()),
      .is_view = tgl_Search->activeSwitcherIndex() > 0,
      .request_type = GuildRequestType(cmp_Terms->selectElementID()),
      .exile_auto_type = GuildExileAutoType(cmp_AutoExpulsion->selectElementID()),
      .is_allow_instant = tgl_EntryInstant->activeSwitcherIndex() > 0,
      .comment = cmp_Comment->editText(),
      .guild_titleid = TitleIcon() ? TitleIcon()->guildTitleId() : 0};
  Guilds().SendChangeOptionGuild(options, &OpenGuildTopAnew, &GuildManager::WarningCallback);
}

void GuildSetting::SendSubLeaderSetting() {
  const proto::ChangeOptionGuildBySubLeaderSendData options{
      .style = GuildStyle(cmp_Policy->selectElementID()),
      .activity_time = GuildActivityTimeType(cmp_Time->selectElementID()),
      .is_view = tgl_Search->activeSwitcherIndex() > 0,
      .request_type = GuildRequestType(cmp_Terms->selectElementID()),
      .comment = cmp_Comment->editText(),
      .guild_titleid = TitleIcon() ? TitleIcon()->guildTitleId() : 0};
  Guilds().SendChangeOptionGuildBySubLeader(options, &OpenGuildTopAnew, &GuildManager::WarningCallback);
}
