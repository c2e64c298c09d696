#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/events/EventFloodCoopManager.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// Which rewards the page below is opened for.
struct DamageRankingReward {
  int32_t tab = 0; // the season to begin with, from 0 on
  bool isTotal = false;
  EventFloodCoopManager::EventFloodCoopRankingType type{};
};

// For pages of rankings: shows one as soon as it is held. One that is refused is told, and shown as empty.
void FetchRanking(Page& page, EventFloodCoopManager::EventFloodCoopRankingType type, int32_t season, bool isTotal,
                  const engine::Callback<void()>& show);

// What the places in a ranking of the flood bring: season by season, or in all.
class EventFloodCoopDamageRankingReward : public Page {
 public:
  struct SeasonRankInfo {
    engine::Ref<DynamicList> lst_SeasonRankList;
    engine::Ref<engine::SceneObject> go_SeasonTabLock;
    engine::Ref<ButtonEx> btn_TabButton;
    DESCRIBED_IN_SOURCE(SeasonRankInfo)
  };
  struct RewardInfo {
    std::string name; // of the places
    std::vector<cache::RewardSimple> rewards;
    bool is_percent = false;
    int32_t max_rank = 0;
  };

  engine::Ref<SwitcherGroup> swt_Tab;
  std::vector<SeasonRankInfo> seasonRankInfos;
  engine::Ref<engine::Text> txt_Attention;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(EventFloodCoopDamageRankingReward, Page)

 private:
  using Ranking = EventFloodCoopManager::Ranking;

  // The best places first, then those in per cent.
  static std::vector<RewardInfo> RewardsOf(const Ranking& ranking, bool isTotal);
  void SetupTabs() const;
  void SelectTab(int32_t tab);
  void UpdateDisplay();

  DamageRankingReward shown_;
};

class EventFloodCoopDamageRankingRewardListItem : public FilledListItem {
 public:
  using RewardInfo = EventFloodCoopDamageRankingReward::RewardInfo;

  engine::Ref<engine::Text> txt_Name;
  engine::Ref<DynamicList> lst_Rewards;

  void Show(const RewardInfo& info);

  COMPONENT_CLASS(EventFloodCoopDamageRankingRewardListItem, FilledListItem)
};
