/*
 * Spreads the server's replies for home over the waiting lists by kind. Take adds to the lists, so
 * notices that weren't shown survive the next reply, but sale lineups are replaced when new ones
 * come and the information message is set anew each time. NeedNoticesSaleLineupPopup then reads
 * the sale list that Take has filled.
 */
#include "game/home/HomeNotices.h"

#include <algorithm>

#include "game/session/MaintenanceManager.h"
#include "game/shops/SaleOffers.h"
#include "records/methods/Home.h"

namespace {

template <class List, class Added>
void Append(List& list, const Added& added) {
  list.insert(list.end(), added.begin(), added.end());
}

} // namespace

void HomeNotices::Take(const proto::GetHomeReceiveData& home, const proto::GetHome2ReceiveData* home2) {
  Append(gachaPointResetInfoList, home.gacha_point_resets);
  for (const proto::RankingResultInfo& result : home.ranking_results) {
    using enum RankingType;
    switch (result.ranking_type) {
      case EventGuildBattleRankingGuildGroupDailyScore:
        guildBattleDailyGuildRanks.push_back(result);
        break;
      case EventGuildBattleRankingGuildMemberDailyScore:
        guildBattleDailyMemberRanks.push_back(result);
        break;
      case EventGuildBattleRaidRankingGuildTotalScore:
        guildBattleTotalRanks.push_back(result);
        break;
      case EventGuildBattleLeagueUniqueRankingGuildTotalScore:
        guildTournamentTotalResults.push_back(result);
        break;
      case EventRecaptureBattleRankingGuildGroupDailyScore:
        recaptureBattleGroupRankingResults.push_back(result);
        break;
      // Results of other ranking types are dropped, as no list here is meant for them.
      default:
        break;
    }
  }
  for (const proto::CeremonyInfo& ceremony : home.ceremony_info) {
    Append(preliminaryCeremonyInfos, ceremony.guild_battles);
    Append(groupCeremonyInfos, ceremony.guild_battle_groups);
    // The same groups go into two lists, so that one can be emptied while the other still waits.
    Append(groupCeremonyInfosForRewards, ceremony.guild_battle_groups);
    Append(leagueCeremonyInfos, ceremony.guild_battle_leagues);
  }
  // Without a second reply, the covers that already wait stay as they are.
  if (home2) Append(purchaseItemCoverInfos, home2->purchase_item_cover_infos);
  std::ranges::copy_if(home.season_pass_expired_notifies, std::back_inserter(seasonPassNotices),
                       [](const auto& notice) {
                         using enum SeasonPassExpiredNotifyType;
                         return notice.type == ExpiredSoon || notice.type == Expired;
                       });
  // An empty reply leaves the older lineups waiting. Otherwise the list is emptied first, so that
  // a lineup sent again isn't queued twice; if none of the new ones passes the filter, none waits.
  if (!home.sale_lineups.empty()) {
    saleLineupNotices.clear();
    std::ranges::copy_if(home.sale_lineups, std::back_inserter(saleLineupNotices),
                         PurchaseShopLineupOneInfoEx::IsShowSaleInfomation);
  }
  // Just the first message is kept, and a reply without one clears the message of an earlier
  // reply.
  informationMessageInfo = home.info.empty() ? std::nullopt : std::optional(home.info.front());
}

bool HomeNotices::NeedNoticesSaleLineupPopup() const {
  const auto maintenance = MaintenanceManager::instance();
  // Without the manager the shop counts as open.
  const bool isShut = maintenance && maintenance->IsSelectContentUnderMaintenance(ContentType::Purchase);
  return !saleLineupNotices.empty() && !isShut;
}
