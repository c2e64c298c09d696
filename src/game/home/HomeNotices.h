#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "records/data/GuildBattles.h"
#include "records/data/Home.h"
#include "records/data/Rankings.h"
#include "records/data/Shops.h"

namespace proto {
struct GetHome2ReceiveData;
struct GetHomeReceiveData;
} // namespace proto

// What the server told with home's data and the player hasn't seen yet. Home leads to the pages that show it; who shows
// something takes it out.
struct HomeNotices {
  std::vector<proto::GachaPointResetInfo> gachaPointResetInfoList;

  std::vector<proto::RankingResultInfo> guildBattleTotalRanks;
  std::vector<proto::RankingResultInfo> guildBattleDailyGuildRanks;
  std::vector<proto::RankingResultInfo> guildBattleDailyMemberRanks;
  std::vector<proto::RankingResultInfo> guildTournamentTotalResults;
  std::vector<proto::RankingResultInfo> recaptureBattleGroupRankingResults;

  std::vector<proto::EventGuildBattlePreliminaryCeremonyInfo> preliminaryCeremonyInfos;
  std::vector<proto::EventGuildBattleGroupCeremonyInfo> groupCeremonyInfos;
  std::vector<proto::EventGuildBattleGroupCeremonyInfo> groupCeremonyInfosForRewards;
  std::vector<proto::EventGuildBattleLeagueCeremonyInfo> leagueCeremonyInfos;

  std::deque<proto::SeasonPassExpiredNotifyInfo> seasonPassNotices;
  std::deque<proto::PurchaseShopLineupOneInfo> saleLineupNotices;
  std::deque<proto::PurchaseItemCoverInfo> purchaseItemCoverInfos;
  std::optional<proto::InformationMessageInfo> informationMessageInfo;

  // The second reply may be missing.
  void Take(const proto::GetHomeReceiveData& home, const proto::GetHome2ReceiveData* home2);

  bool NeedNoticesSaleLineupPopup() const; // not while nothing can be bought

  // The first one, or none.
  template <class Notice>
  static std::optional<Notice> Pop(std::deque<Notice>& notices) {
    if (notices.empty()) return std::nullopt;
    std::optional<Notice> first(std::move(notices.front()));
    notices.pop_front();
    return first;
  }
};
