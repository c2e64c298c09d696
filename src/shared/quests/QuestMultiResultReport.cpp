/*
 * Lists the members of one battle and lets the player invite them to the guild or introduce them
 * to it. The page shares the CoopResults with whoever opened it and finds its battle by place on
 * each use. A row's button comes back as the event "ToRecommend" with a user id, and the player's
 * post in the guild decides which request is sent.
 */
#include "shared/quests/QuestMultiResultReport.h"

#include "data/tables/TextTables.h"
#include "game/guild/GuildManager.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(QuestMultiResultReport, lst_users)

const CoopResults::Game* QuestMultiResultReport::game() const {
  // Null without results or for a place past the end. A negative event id becomes a huge size_t
  // and is turned down by the same comparison.
  return results_ && place_ < results_->games.size() ? &results_->games[place_] : nullptr;
}

engine::Task<> QuestMultiResultReport::OnInitialize(PageEvent& ev) {
  results_ = ev.Take<std::shared_ptr<CoopResults>>();
  place_ = size_t(ev.id);
  if (game()) {
    const bool isForDamage = results_->IsForDamage(*game());
    FillList<QuestMultiResultReportItem>(lst_users, int(game()->received.members.size()), this,
                                         [this, isForDamage](QuestMultiResultReportItem& row, int index) {
                                           // Must be set before Show, which reads it to choose
                                           // between damage and points.
                                           row.isExistHistoryInfo = isForDamage;
                                           row.Show(game()->received.members, size_t(index), results_->scouted);
                                         });
  }
  return {};
}

bool QuestMultiResultReport::OnEvent(PageEvent& ev) {
  if (ev.name != "ToRecommend") return Page::OnEvent(ev);
  Recommend(ev.id);
  return true;
}

void QuestMultiResultReport::Recommend(int32_t userid) {
  if (!GuildManager::isGuildJoined()) return;
  const auto tell = [](const std::string& texts) {
    GuildManager* guilds = GuildManager::instance().Get();
    // The flag is raised by the message's own callback, not as soon as the server has answered.
    PageManager::instance()->OpenSystemMessage(Words(texts, 3), {guilds, [guilds] { guilds->scoutUpdateFlag = true; }},
                                               Words(texts, 1), Words(texts, 2));
  };
  if (!QuestMultiResultReportItem::IsLeading()) {
    GuildManager::SendRequestInviteGuild(userid, {this, [tell] { tell("guild_introduce"); }},
                                         ShowRefusalWithMaintenance());
    return;
  }
  const auto asked = [this, userid, tell] {
    // The id goes in before the rows are updated, because their binding reads this set to hide the
    // button. The set belongs to the shared results, so it outlives this page as long as somebody
    // else holds them.
    results_->scouted.insert(userid);
    lst_users->UpdateAllItem();
    tell("guild_scout");
  };
  GuildManager::SendScoutRequestGuild(userid, {this, asked}, ShowRefusalWithMaintenance());
}
