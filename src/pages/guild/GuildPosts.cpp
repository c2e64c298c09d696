/*
 * Changes who holds a post in the guild, and exiles members. Each page fills its rows in
 * UpdateList from one of GuildManager's lists. A change of leader or an exile goes from the
 * touched row through AskAbout to the request, while sub-leaders are changed without a question.
 * GuildSubLeaderChange hands the former sub-leader, or null, to GuildSubLeaderSelect, and gets an
 * "UpdateList" event back after a success.
 */
#include "pages/guild/GuildPosts.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "game/guild/GuildInfoEx.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/GuildStarts.h"
#include "records/SvErr.h"
#include "records/data/Guilds.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"

namespace {

using Done = GuildManager::Done;

void FetchMembers(const Done& cb) {
  Guilds().SendGetMemberGuild(cb, &GuildManager::WarningCallback);
}

// Who has left meanwhile is no longer in the list after the message.
Refused OrWithoutWhoLeft(const engine::Tracked* page, const Done& updateList) {
  // Other codes than GuildNotMemberWarn go to the common warning. For that one the members are
  // fetched from the message's callback, and updateList runs only after the fetch; drawn earlier,
  // the list would still hold the one who left.
  return {page, [page, updateList](int64_t code, const std::string& text) {
            if (code != int64_t(SvErr::GuildNotMemberWarn)) return GuildManager::WarningCallback(code, text);
            PageManager::instance()->OpenSystemMessage(text, {page, [updateList] { FetchMembers(updateList); }});
          }};
}

// "Yes" means the member whom the question names, whatever the list shows by then.
void AskAbout(const engine::Tracked* page, std::string_view texts, const std::string& name, const Done& yes) {
  PageManager::instance()->OpenSystemYesNo(std::vector{Words(texts, 3, AsWritten(name)), Words(texts, 4)},
                                           {page,
                                            [yes](bool isYes) {
                                              if (isYes) yes();
                                            }},
                                           Words(texts, 1), Words(texts, 2));
}

} // namespace

// The leader

void GuildLeaderChange::UpdateList() {
  ShowRows(RowsOf(Guilds().notLeaders, Mode::LeaderChangeBase));
}

bool GuildLeaderChange::OnEvent(PageEvent& ev) {
  if (ev.name != "Change") return GuildMemberPage::OnEvent(ev);
  const Member member = MemberAt(ev.id);
  if (!member) return true;
  // Captures the id and not the row, because a row's number may mean another member once the list
  // is filled anew.
  const auto change = [this, userid = IdOf(*member)] {
    Guilds().SendGuildChangeLeader(userid, &OpenGuildTopAnew, OrWithoutWhoLeft(this, {this, [this] { UpdateList(); }}));
  };
  AskAbout(this, "guild_change_leader", NameOf(*member), {this, change});
  return true;
}

// Exile

void GuildMemberKick::UpdateList() {
  ShowRows(RowsOf(Guilds().guildMembers, Mode::MemberKickBase));
}

bool GuildMemberKick::OnEvent(PageEvent& ev) {
  if (ev.name != "Kick") return GuildMemberPage::OnEvent(ev);
  const Member member = MemberAt(ev.id);
  if (!member) return true;
  const auto kick = [this, userid = IdOf(*member)] {
    const auto kicked = [this] {
      // Set before the fetch, so it stays set even if the fetch fails. The exiled member's row
      // goes only when the fetched list is drawn.
      Guilds().topUpdateFlag = GuildManager::TopUpdateFlag::All; // it has one less
      FetchMembers({this, [this] { UpdateList(); }});
    };
    Guilds().SendGuildMemberExile(userid, {this, kicked}, &GuildManager::WarningCallback);
  };
  AskAbout(this, "guild_kick", NameOf(*member), {this, kick});
  return true;
}

// The sub-leaders

void GuildSubLeaderChange::UpdateList() {
  const proto::GuildInfo* own = Guilds().myGuildInfo();
  std::vector<Row> rows = RowsOf(Guilds().subLeaders, Mode::SubLeaderChangeBase);
  // Without a guild the limit is 0 and no row for adding appears. With a limit of 3 and one
  // sub-leader a single such row is added, not one for each free place.
  const int32_t most = own ? GuildInfoEx::GetMaxSubLeaderNum(*own) : 0;
  if (int32_t(rows.size()) < most) rows.push_back({nullptr, Mode::SubLeaderAddBase});
  ShowRows(std::move(rows));
}

engine::Task<> GuildSubLeaderChange::OnReturn(PageEvent&) {
  UpdateList(); // one may have gone though nobody came for them
  return {};
}

bool GuildSubLeaderChange::OnEvent(PageEvent& ev) {
  if (ev.name == "UpdateList") {
    FetchMembers({this, [this] { UpdateList(); }});
    return true;
  }
  if (ev.name == "Change" || ev.name == "Add") {
    // "Add" gives null, which makes the next page append without removing anybody first. MemberAt
    // has to be asked before the name changes, as the name tells the two cases apart.
    ev.Give(GuildSubLeaderSelect::Start{ev.name == "Change" ? MemberAt(ev.id) : nullptr});
    ev.name = "ToSelect";
    return false;
  }
  return GuildMemberPage::OnEvent(ev);
}

engine::Task<> GuildSubLeaderSelect::OnInitialize(PageEvent& ev) {
  // Has to come before the base call, which runs UpdateList and so already needs the former
  // sub-leader.
  baseUser_ = ev.Take<Start>().former;
  return GuildMemberPage::OnInitialize(ev);
}

void GuildSubLeaderSelect::UpdateList() {
  std::vector<Row> rows = RowsOf(Guilds().generalMembers, Mode::SubLeaderSelectBase);
  // The former one takes row 0 and moves the others down by one. MemberAt reads the same shifted
  // rows, so the first general member is rightly found at row 1.
  if (baseUser_) rows.insert(rows.begin(), {baseUser_, Mode::SubLeaderRemoveBase});
  ShowRows(std::move(rows));
}

namespace {

// The event ends up in GuildSubLeaderChange::OnEvent, which fetches the members before it draws
// them.
void BackToSubLeaders() {
  PageContextBaseEx::BackToAndSendEvent(*PageManager::instance()->mainContext, "GuildSubLeaderChange", "UpdateList");
}

} // namespace

// The former sub-leader goes first: there may be no room for both.
bool GuildSubLeaderSelect::OnEvent(PageEvent& ev) {
  // Removes baseUser_ whatever the event's id is, and does nothing when there is none.
  if (ev.name == "Remove") return RemoveSubLeader(&BackToSubLeaders), true;
  if (ev.name != "Change") return GuildMemberPage::OnEvent(ev);
  const Member member = MemberAt(ev.id);
  if (!member) return true;
  const Done append(this, [this, userid = IdOf(*member)] {
    baseUser_ = nullptr; // they no longer are one, whatever becomes of the other
    AppendSubLeader(userid);
  });
  // With a former sub-leader, append waits for the removal to succeed; if that is refused, nobody
  // is appended. Without one it runs at once.
  baseUser_ ? RemoveSubLeader(append) : append();
  return true;
}

void GuildSubLeaderSelect::RemoveSubLeader(const Done& cb) {
  if (!baseUser_) return;
  // For a former sub-leader who has left the guild: there is nobody to remove any more, so they
  // are forgotten and their row goes. The next choice then appends directly.
  const Done updateList(this, [this] {
    baseUser_ = nullptr;
    UpdateList();
  });
  Guilds().SendRemoveSubLeader(IdOf(*baseUser_), cb, OrWithoutWhoLeft(this, updateList));
}

void GuildSubLeaderSelect::AppendSubLeader(int32_t userid) {
  // By now a former sub-leader has already been removed, so a refusal leaves the place empty. The
  // list is drawn first, then the reason is told; if the chosen member has left, it is drawn once
  // more after a fetch. Another try appends at once, as baseUser_ is null.
  const auto refused = [this, tell = OrWithoutWhoLeft(this, {this, [this] { UpdateList(); }})](
                           int64_t code, const std::string& text) {
    UpdateList(); // without the former one
    tell(code, text);
  };
  Guilds().SendAppendSubLeader(userid, &BackToSubLeaders, {this, refused});
}
