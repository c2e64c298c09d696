// The guild's machine, help with office work, and titles.
#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/ServerConstants.h"
#include "data/player/UserAccount.h"
#include "data/tables/GuildTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "game/guild/GuildManager.h"
#include "game/guild/GuildTitleId.h"
#include "game/home/ProfileManager.h"
#include "game/session/GameManager.h"
#include "records/methods/Guilds.h"
#include "records/player/Events.h"
#include "records/player/ServerConst.h"

// The machine

std::shared_ptr<const proto::GuildStaminaTradeInfo> GuildManager::nowStaminaTradeInfo() const {
  const int32_t rank = myStaminaTrade ? myStaminaTrade->trade_rank : 0;
  // Ranks count from 1 and the list is sorted by rank, so rank 1 is at index 0. Rank 0, no
  // machine, or a rank beyond the list, such as 3 with two offers, gives null, which callers have
  // to check.
  return rank >= 1 && size_t(rank) <= staminaTradeInfos.size() ? staminaTradeInfos[size_t(rank) - 1] : nullptr;
}

bool GuildManager::isOpenStaminaTrade() const {
  return myStaminaTrade && myStaminaTrade->trade_rank >= 1 && !staminaTradeInfos.empty();
}

bool GuildManager::isCanStaminaTrade() const {
  // A next_trade_time of 0 means there is no wait. Without machine data no trade is possible.
  return myStaminaTrade && myStaminaTrade->next_trade_time == 0;
}

void GuildManager::ForgetOldTradeRank() {
  isTradeRankTold_ = true;
  if (!myStaminaTrade) return;
  // The data belongs to a shared reply, so a copy is cleared and put in its place. topData still
  // holds the old rank, and it is the flag set above that stops KeepUntold from carrying it into
  // the next reply.
  const auto now = std::make_shared<proto::GuildStaminaTradeMyInfo>(*myStaminaTrade);
  now->old_trade_rank.clear();
  myStaminaTrade = now;
}

bool GuildManager::isStaminaTradeOver() const {
  const auto* constants = ServerConstants();
  const auto offer = nowStaminaTradeInfo();
  const int32_t gain = offer ? offer->get_stamina : 0;
  // Reaching the maximum exactly is allowed: with a maximum of 100, 90 + 10 is not over but 91 +
  // 10 is. Without an offer the gain is 0, and without constants the answer is no.
  return constants && UserAccount::instance()->stamina() + gain > constants->stamina_point_max;
}

int64_t GuildManager::GetStaminaNextTradeTime() const {
  // The order matters: after a change of date a stored time is out of date, so 0 comes first. Then
  // the server's time counts, and without one the end of the current server day.
  if (UserAccount::instance()->IsChangeDate()) return 0;
  if (myStaminaTrade && myStaminaTrade->next_trade_time > 0) return myStaminaTrade->next_trade_time;
  return UnixTime::ToUnixTime(SvTime::GetDateEndTime(SvTime::Now()));
}

GuildManager::Price GuildManager::GetStaminaTradeMoneyInfo(RewardType type) const {
  const auto offer = nowStaminaTradeInfo();
  if (!offer) return {};
  if (type == RewardType::MoneyGuildStaminaTradeTicket) {
    // What the player owns comes first, then what the trade costs. Every type other than the
    // ticket is priced in guild money below.
    return {UserAccount::instance()->GetMoney(type), offer->trade_need_ticket_num};
  }
  return {UserAccount::instance()->moneyGuild(), offer->trade_need_money_guild};
}

// Help with office work

bool GuildManager::isOfficeWorkSupportRequest() const {
  return topData && !topData->is_office_work_support_request.empty() && topData->is_office_work_support_request[0] == 1;
}

// Titles

bool GuildManager::isRecivNewGuildTitle() const {
  return topData && !areTitlesSeen_ && !topData->new_guild_title.empty();
}

std::vector<cache::GuildTitleSimple> GuildManager::TakeNewGuildTitles() {
  // The exchange marks the titles as told and returns the old flag, so a second call for the same
  // reply gets an empty list. It is not reached without new titles, so the flag stays down for
  // later ones.
  if (!isRecivNewGuildTitle() || std::exchange(areTitlesTold_, true)) return {};
  if (topData->new_guild_title[0].popup_info.empty()) return {};
  return topData->new_guild_title[0].popup_info[0].guild_title;
}

void GuildManager::CheckNewGuildTitle() {
  if (!isRecivNewGuildTitle()) return;
  // From here on isRecivNewGuildTitle is false until TakeTop takes another reply, so calling this
  // twice does no more than calling it once.
  areTitlesSeen_ = true;
  topUpdateFlag = TopUpdateFlag::All;
}

namespace {

bool IsEventOn(int32_t event_topid) {
  if (!DiffResultDataManagerGen::isValid()) return true; // nobody knows better
  const auto event = DiffResultDataManagerGen::Current().event_top_cache().Find(event_topid);
  // An unknown event counts as over, and a known one needs both of its schedules to be running.
  return event && ScheduleSimpleEx::Available(event->main_schedule) && ScheduleSimpleEx::Available(event->schedule);
}

bool IsHigher(int32_t titleId, int32_t than) {
  // Pairs compare the rarity first and the index only on a tie, so rarity 2 with index 1 is above
  // rarity 1 with index 9.
  const auto place = [](int32_t id) { return std::pair(GuildTitleId::RarityType(id), GuildTitleId::Idx(id)); };
  return GuildTitleId::Category(titleId) == GuildTitleId::Category(than) &&
         GuildTitleId::Group(titleId) == GuildTitleId::Group(than) && !ProfileManager::IsNotUpgradeTitle(titleId) &&
         place(titleId) > place(than);
}

} // namespace

std::string GuildManager::GetTitleIconDetailEvent(int32_t titleId) {
  const auto titles = GuildTitleContainer::instance();
  const GuildTitleCategory category = GuildTitleId::Category(titleId);
  // For event titles the group is the event's id, which is why it can be looked up there.
  const bool isOver = category == GuildTitleCategory::Event && !IsEventOn(GuildTitleId::Group(titleId));
  const bool hasLine = titles && category != GuildTitleCategory::General && !isOver;
  // hasLine comes first because it also proves that `titles` is not null.
  const bool hasHigher =
      hasLine && std::ranges::any_of(titles->items, [titleId](const GuildTitleRow& row) {
        // A higher title counts only once its schedule tag is released, so the detail does not
        // hint at titles yet to come.
        return GameManager::instance()->IsReleasedScheduleTag(row.scheduleTag) && IsHigher(row.key, titleId);
      });
  return hasHigher ? "ToDetail" : "ToSingleDetail";
}
