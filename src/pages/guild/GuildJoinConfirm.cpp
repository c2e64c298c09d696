/*
 * Shows one guild and carries out what the page was opened for: to look, to join, to accept an
 * offer or to withdraw a request. start_.showType steers both UpdateInfo, which picks the texts,
 * and Confirm, which picks the request to the server. Whether a request is open is read from the
 * manager's recruit record, which NoteRequest brings up to date after an answer. RequestToJoin
 * works without the page, so its callback belongs to the manager.
 */
#include "pages/guild/GuildJoinConfirm.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/CommonGuildMemberInfo.h"
#include "pages/guild/CommonGuildTitle.h"
#include "records/data/Guilds.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(GuildJoinConfirm, cmp_Layout, lnk_GuildTitle, lnk_MemberInfo, txt_Title, txt_Message, txt_Comment,
                 txt_Button, txt_BlankMessage, txt_JVName, btn_Button)

namespace {

// Without a recruit record this counts as no request.
bool HasRequested() {
  const auto recruit = GuildManager::instance()->recruit;
  return recruit && !recruit->request_get_info.empty();
}

// The manager hears of the answer: the page may be gone by then.
void TellResult(int32_t texts, const std::string& guildName) {
  // The texts lie at fixed steps from the base: for isIn, 20, the message is text 23, and 21 and
  // 22 go along with it.
  PageManager* manager = PageManager::instance().Get();
  manager->OpenSystemMessage(Words("guild_join_result", texts + 3, AsWritten(WithoutBreaks(guildName))),
                             {manager, &OpenGuildTopAnew}, Words("guild_join_result", texts + 1),
                             Words("guild_join_result", texts + 2));
}

constexpr int32_t hasAsked = 10, isIn = 20;

// Known at once: what the hall asks of the server comes later, and disturbs nobody.
void NoteRequest(std::vector<proto::GuildGetInfo> asked) {
  auto& recruit = GuildManager::instance()->recruit;
  // A copy is changed and then put in place of the old record, so whoever still holds that one
  // sees no change, and the other fields are carried over.
  auto now =
      recruit ? std::make_shared<proto::GuildRecruitInfo>(*recruit) : std::make_shared<proto::GuildRecruitInfo>();
  now->request_get_info = std::move(asked);
  recruit = std::move(now);
}

} // namespace

void RequestToJoin(const proto::GuildGetInfo& guild) {
  // One open request is the limit, so a second is refused before anything is sent.
  if (HasRequested()) return PageManager::instance()->OpenSystemMessage(Words("guild_join", 100));
  GuildManager* guilds = GuildManager::instance().Get();
  // The guild is captured by value, because the page that owns the original may be gone when the
  // answer comes.
  const auto answered = [guild] { // it may have changed its terms since it was found
    // Asked only now, after the answer: a guild may let the player in at once, and then there is
    // no request to note.
    const bool isJoined = GuildManager::isGuildJoined();
    if (!isJoined) NoteRequest({guild});
    TellResult(isJoined ? isIn : hasAsked, guild.guild.name);
  };
  guilds->SendJoinRequestGuild(guild.guild.guildid, {guilds, answered}, &GuildManager::WarningCallback);
}

engine::Task<> GuildJoinConfirm::OnInitialize(PageEvent& ev) {
  start_ = ev.Take<GuildJoinConfirmStart>();
  if (start_.guild) {
    lnk_GuildTitle->Setup(&start_.guild->guild, GuildTitleMode::Default);
    lnk_MemberInfo->SetupGuildLeader(CommonGuildMemberInfo::Mode::None, 0, *start_.guild);
    SetWritten(txt_Comment, WithoutBreaks(start_.guild->guild.comment));
  }
  UpdateInfo();
  return {};
}

void GuildJoinConfirm::UpdateInfo() {
  const ShowType type = start_.showType;
  // A request that is no longer there can't be withdrawn, so JoinCancel without one shows just a
  // message.
  const bool isOver = type == ShowType::JoinCanceled || (type == ShowType::JoinCancel && !HasRequested());
  const bool isBlank = isOver || !start_.guild;
  // Index 0 is the layout with the guild, 1 the one with only a message.
  cmp_Layout->SetCurrentIndex(isBlank);
  if (isBlank) {
    const bool isCanceled = type == ShowType::JoinCanceled;
    SetText(txt_BlankMessage, isCanceled ? Words("guild_join_result", 33) : Words("guild_join", 99));
    // Everything below reads start_.guild, which may be null up to here.
    return;
  }
  struct Texts {
    int32_t title, message, button;
  };
  // Indexed by ShowType, so the rows must keep the order of the enum. JoinCanceled needs none,
  // having returned above, and the zeros stand where Info looks up no text.
  static constexpr Texts texts[] = {{1, 0, 0}, {11, 13, 14}, {21, 23, 24}, {31, 34, 35}};
  const Texts& shown = texts[size_t(type)];
  const bool isInfo = type == ShowType::Info;
  SetText(txt_Title, Words("guild_join", shown.title));
  SetText(txt_Message, isInfo ? "" : Words("guild_join", shown.message));
  if (!isInfo) SetText(txt_Button, Words("guild_join", shown.button));
  Show(btn_Button, !isInfo);
  Show(txt_JVName, !isInfo);
  const std::string name = WithoutBreaks(start_.guild->guild.name);
  SetWritten(txt_JVName, type == ShowType::JoinCancel ? Words("guild_join", 33, name) : name);
  ZunUIUtility::ShowButtonDisable(btn_Button.Get(), type == ShowType::Join && HasRequested());
}

bool GuildJoinConfirm::OnEvent(PageEvent& ev) {
  // Handled here in every case, so the base page doesn't see [YES].
  if (ev.name == "[YES]") return Confirm(), true;
  if (ev.name == "MemberInfo" && start_.guild) {
    GuildManager::OpenUserProfile(start_.guild->leader.battle_user.buser.userid, ShowRefusal());
    return true;
  }
  return Page::OnEvent(ev);
}

void GuildJoinConfirm::Confirm() {
  if (!start_.guild) return;
  GuildManager& guilds = *GuildManager::instance();
  if (start_.showType == ShowType::Join) RequestToJoin(*start_.guild);
  if (start_.showType == ShowType::ScoutRequest) {
    const proto::GuildInfo& guild = start_.guild->guild;
    // The name is copied, since the answer comes after this reference has gone out of scope.
    guilds.SendApprovalScoutOfferGuild(guild.guildid, {this, [name = guild.name] { TellResult(isIn, name); }},
                                       &GuildManager::WarningCallback);
  }
  if (start_.showType == ShowType::JoinCancel) {
    const auto dropped = [this] {
      NoteRequest({});
      // Set before UpdateInfo, which then tells of the withdrawal with text 33; left at
      // JoinCancel, it would show text 99 instead.
      start_.showType = ShowType::JoinCanceled;
      UpdateInfo();
      GuildManager::instance()->topUpdateFlag = GuildManager::TopUpdateFlag::All;
    };
    guilds.SendDropGuildJoinRequest({this, dropped}, &GuildManager::WarningCallback);
  }
}
