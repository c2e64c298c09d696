#pragma once

#include <vector>

#include "records/data/Common.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class Icon;
namespace cache {
struct ArenaBestRankReward;
}

// What places and victories bring in an arena, by tabs.
class ArenaRankingReward : public Page {
 public:
  enum class Display : int32_t { Daily, Rank, Def, SeasonRank };

  // A range of places, from 1 on; an open one ends with 0.
  struct Row {
    std::string title;
    std::vector<cache::RewardSimple> rewards;
  };

  engine::Ref<engine::Text> txt_Info;
  engine::Ref<DynamicList> lst_RewardList;
  engine::Ref<SwitcherGroup> cmp_Tabs;
  std::vector<engine::Ref<engine::SceneObject>> go_Tabs; // by Display
  engine::Ref<engine::SceneObject> go_EmptyMessage;
  int32_t scrollItemCount = 2; // fewer rows don't scroll

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ArenaRankingReward, Page)

 private:
  void Show(Display display);
  static std::vector<Row> RowsOf(Display display);
  static std::string InfoOf(Display display);
};

class ArenaRankingRewardListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Title;
  std::vector<engine::Ref<Icon>> cmp_Icons;

  void Show(const ArenaRankingReward::Row& row);

  COMPONENT_CLASS(ArenaRankingRewardListItem, FilledListItem)
};
