#include "pages/recapture/RecaptureBattleRankings.h"

#include <algorithm>

#include "assets/load/SingleAssetLoader.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/GuildTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "records/player/Battles.h"
#include "shared/icons/RewardIconListItem.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/lists/DynamicListEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(RecaptureBattleRanking, txt_SummaryTime, txt_CurrentRank, txt_GuildName, txt_GroupScore,
                 txt_TotalScore, go_TotalTabDisable, go_NotJoinRanking, go_NotAggregationRanking, lst_RankingList,
                 swt_Tab)
COMPONENT_FIELDS(RecaptureBattleRankingListItem, img_Ranking, rankingLabels, go_GuildRank, txt_GuildRank, txt_Rank,
                 txt_GuildNameText, txt_Score, img_CharacterIcon, go_GuildMessage, txt_GuildMessage, txt_MemberNum,
                 go_GuildIcon, go_InstantGuildIcon)
COMPONENT_FIELDS(RecaptureBattleRankingReward, lst_RewardList, swt_Tab, txt_Info)
COMPONENT_FIELDS(RecaptureBattleRankingRewardListItem, txt_rank, lst_Rewards)
COMPONENT_FIELDS(RecaptureBattleGroupHistory, lst_GroupList)
COMPONENT_FIELDS(RecaptureBattleGroupHistoryListItem, txt_Day, txt_Rank, txt_Score, img_Ranking, rankingLabels)

namespace {

enum Tab { Today, Total };

std::shared_ptr<const proto::RankingInfo> RankingOf(int tab) {
  return tab == Total ? Recapture().totalRankingInfo : Recapture().groupRankingInfo;
}

std::string RankingWords(int32_t id, auto... arguments) {
  return Words("recapture_battle_ranking", id, arguments...);
}

std::string RankText(int32_t rank) {
  return RankingWords(13, rank < 1 ? std::string("-") : std::to_string(rank));
}

void ShowRankLabel(const engine::Ref<ImageEx>& image, const std::vector<engine::Ref<engine::Sprite>>& labels,
                   int32_t rank) {
  constexpr size_t others = 3;
  const size_t label = rank >= 1 && size_t(rank) <= others ? size_t(rank) - 1 : others;
  if (label < labels.size()) SetSprite(image, labels[label]);
}

} // namespace

engine::Task<> RecaptureBattleRanking::OnInitialize(PageEvent& ev) {
  const auto* player = DiffResultDataManagerGen::Current();
  const auto guild = player ? player->user_guild() : nullptr;
  SetText(txt_GuildName, guild ? guild->cache_guild_name : "");
  Show(go_TotalTabDisable, !Recapture().isJoinTotalRanking());
  UpdateDisplay(Today);
  return Page::OnInitialize(ev);
}

void RecaptureBattleRanking::UpdateDisplay(int tab) {
  if (swt_Tab) swt_Tab->SetActiveSwitcherIndex(tab);
  const auto ranking = RankingOf(tab), today = RankingOf(Today), total = RankingOf(Total);
  const auto hasPlace = [](const auto& info) { return info && !info->ranking_rank.empty(); };
  const std::string none = RankingWords(0);
  SetText(txt_CurrentRank, hasPlace(ranking) ? RankingWords(2, ranking->ranking_rank[0]) : none);
  SetText(txt_GroupScore, hasPlace(today) ? std::to_string(today->score_point) : none);
  SetText(txt_TotalScore, hasPlace(total) ? std::to_string(total->score_point) : none);
  SetText(txt_SummaryTime,
          hasPlace(today) && !today->summary_time.empty() ? RankingWords(7, today->summary_time[0]) : "");
  const bool isWaiting = ranking && !hasPlace(ranking) && ranking->score_point > 0;
  Show(go_NotAggregationRanking, isWaiting);
  Show(go_NotJoinRanking, !hasPlace(ranking) && !isWaiting);
  if (!lst_RankingList) return;
  lst_RankingList->OnCreateItemCallback = {this, [this, ranking](DynamicListItemBase& item, int, int, int) {
                                             auto* row = item.As<RecaptureBattleRankingListItem>();
                                             if (!row) return;
                                             row->getRankingFunc = {this, [ranking](int index) {
                                                                      const auto& users = ranking->ranking_users;
                                                                      return size_t(index) < users.size()
                                                                                 ? &users[size_t(index)]
                                                                                 : nullptr;
                                                                    }};
                                           }};
  lst_RankingList->DestroyList(); // its rows still ask for the other tab
  DynamicListEx::Initialize(*lst_RankingList, hasPlace(ranking) ? int(ranking->ranking_users.size()) : 0);
}

bool RecaptureBattleRanking::OnEvent(PageEvent& ev) {
  if (ev.name == "ToOtherProfile") return true; // guilds don't show themselves here yet
  if (ev.name != "Tab") return Page::OnEvent(ev);
  if (Recapture().isJoinTotalRanking()) UpdateDisplay(ev.id);
  return true;
}

void RecaptureBattleRankingListItem::UpdateItem(int index, int x, int y) {
  DynamicListItemBase::UpdateItem(index, x, y);
  const proto::RankingUserInfo* info = getRankingFunc ? getRankingFunc(index) : nullptr;
  if (!info || info->detail.ranking_guild.empty()) return;
  const cache::RankingGuildCache& guild = info->detail.ranking_guild[0];
  const auto rank = GuildRankContainer::Find(guild.rank);
  SetText(txt_MemberNum, rank ? Words("guild_info", 4, guild.member_num, rank->maxMemberNum) : "");
  SetNumber(txt_Score, info->score_point);
  ShowRankLabel(img_Ranking, rankingLabels, info->ranking_rank);
  SetText(txt_Rank, info->ranking_rank > 3 ? RankText(info->ranking_rank) : "");
  SetText(txt_GuildNameText, guild.name);
  const bool isInstant = !guild.is_instant_guild.empty();
  Show(go_InstantGuildIcon, isInstant);
  for (const auto& part : {go_GuildIcon, go_GuildRank, go_GuildMessage}) Show(part, !isInstant);
  SetText(txt_GuildMessage, guild.comment);
  SetText(txt_GuildRank, "Lv." + std::to_string(guild.rank));
  if (isInstant || guild.leader_profile_cardid < 1 || !img_CharacterIcon) return;
  LoadSupportUtility::LoadSprite(img_CharacterIcon->Object().GetOrAdd<SingleAssetLoader>(), *img_CharacterIcon,
                                 LoadSupportUtility::GetFaceImageAssetPath(guild.leader_profile_cardid), true, nullptr,
                                 false);
}

// Rewards

engine::Task<> RecaptureBattleRankingReward::OnInitialize(PageEvent& ev) {
  UpdateDisplay(Today);
  return Page::OnInitialize(ev);
}

void RecaptureBattleRankingReward::UpdateDisplay(int tab) {
  if (swt_Tab) swt_Tab->SetActiveSwitcherIndex(tab);
  SetText(txt_Info, RankingWords(tab == Total ? 12 : 11));
  const auto ranking = RankingOf(tab);
  if (!lst_RewardList) return;
  lst_RewardList->OnCreateItemCallback = {
      this, [this, ranking](DynamicListItemBase& item, int, int, int) {
        auto* row = item.As<RecaptureBattleRankingRewardListItem>();
        if (!row) return;
        row->onUpdateItem = {this, [ranking](auto& shown, int index) {
                               const auto& places = ranking->ranking_rewards;
                               if (size_t(index) < places.size()) shown.Setup(places[size_t(index)]);
                             }};
      }};
  lst_RewardList->DestroyList();
  DynamicListEx::Initialize(*lst_RewardList, ranking ? int(ranking->ranking_rewards.size()) : 0);
}

bool RecaptureBattleRankingReward::OnEvent(PageEvent& ev) {
  if (ev.name != "Tab") return Page::OnEvent(ev);
  UpdateDisplay(ev.id);
  return true;
}

void RecaptureBattleRankingRewardListItem::UpdateItem(int index, int x, int y) {
  DynamicListItemBase::UpdateItem(index, x, y);
  onUpdateItem(*this, index);
}

void RecaptureBattleRankingRewardListItem::Setup(const proto::RankingRewardInfo& info) {
  constexpr int32_t last = 999; // so large a number has no end
  const bool isOpen = info.max_rank == 0 || info.max_rank >= last;
  SetText(txt_rank, isOpen                          ? RankingWords(10, info.min_rank)
                    : info.max_rank == info.min_rank ? RankingWords(8, info.min_rank)
                                                     : RankingWords(9, info.min_rank, info.max_rank));
  rewards_ = info.rewards;
  if (!lst_Rewards) return;
  lst_Rewards->OnCreateItemCallback = {
      this, [this](DynamicListItemBase& item, int, int, int) {
        auto* row = item.As<RewardIconListItem>();
        if (!row) return;
        row->getRewardFunc = {this, [this](int index) {
                                const auto at = size_t(index);
                                return at < rewards_.size() ? rewards_[at] : cache::RewardSimple();
                              }};
        row->getButtonClickEventFunc = {this, [](int) { return std::string("OpenItemSimpleDetail"); }};
      }};
  DynamicListEx::Initialize(*lst_Rewards, int(rewards_.size()));
}

// Days that are over

engine::Task<> RecaptureBattleGroupHistory::OnInitialize(PageEvent& ev) {
  if (lst_GroupList) DynamicListEx::Initialize(*lst_GroupList, 0);
  const engine::Hold busy = HoldBusy();
  Recapture().SendGetEventRecaptureBattleDailyGuildGroupRankingDays(
      {this,
       [this, busy] {
         if (lst_GroupList) DynamicListEx::Initialize(*lst_GroupList, int(Recapture().groupHistoryList.size()));
       }},
      {this, [this, busy](int64_t code, const std::string& text) { CommonWarningCallback(code, text); }});
  return Page::OnInitialize(ev);
}

void RecaptureBattleGroupHistoryListItem::UpdateItem(int index, int x, int y) {
  DynamicListItemBase::UpdateItem(index, x, y);
  const auto& days = Recapture().groupHistoryList;
  if (size_t(index) >= days.size()) return;
  const auto& day = days[size_t(index)];
  const bool hasGroup = day.groupid > 0;
  SetText(txt_Day, Words("recapture_battle_log", 15, int32_t(days.size()) - index));
  ShowRankLabel(img_Ranking, rankingLabels, hasGroup ? day.rank : 0);
  SetText(txt_Rank, hasGroup ? RankText(day.rank) : RankingWords(0));
  SetText(txt_Score, hasGroup ? std::to_string(day.daily_score) : RankingWords(0));
}
