#pragma once

#include <memory>
#include <optional>
#include <set>
#include <vector>

#include "records/data/Arena.h"
#include "records/enums/Battle.h"
#include "shared/quests/QuestDropListItem.h"
#include "shared/quests/QuestMultiResultReportItem.h"
#include "ui/navigation/Page.h"

class ButtonEx;
class DynamicList;
namespace engine {
class Text;
}

// What battles of one co-op quest have brought. The pages below are opened with it.
struct CoopResults {
  struct Game {
    GameResult result{};
    proto::CoopReceiveHistoryInfo received;
  };
  int32_t coopid = 0;
  std::vector<Game> games;
  bool isPresentBox = false;    // some of it is in there
  bool isRuneConverted = false; // some of it became money
  std::set<int32_t> scouted;    // whom the player has asked to join the guild, from here

  // Those of one kind together, but each rune by itself.
  std::vector<cache::RewardSimple> GetTotalRewards() const;
};

// All battles together.
class QuestMultiResultRewards : public Page {
 public:
  engine::Ref<engine::SceneObject> go_result_win; // for a single battle
  engine::Ref<engine::SceneObject> go_result_lose;
  engine::Ref<engine::SceneObject> go_result_finish;
  engine::Ref<engine::SceneObject> go_MultiResult;
  engine::Ref<engine::Text> txt_win_num;
  engine::Ref<engine::Text> txt_lose_num;
  engine::Ref<ButtonEx> btn_report;
  engine::Ref<ButtonEx> btn_breakdown;
  engine::Ref<DynamicList> lst_ItemList;
  engine::Ref<engine::SceneObject> go_ItemEmpty;
  engine::Ref<engine::Text> txt_message;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(QuestMultiResultRewards, Page)

 private:
  std::shared_ptr<CoopResults> results_;
  std::vector<cache::RewardSimple> rewards_;
};

class QuestMultiResultBreakdownItem : public DynamicListItemBase {
 public:
  engine::Callback<const CoopResults::Game*(int index)> getGame;

  engine::Ref<engine::Text> txt_GameNumber;
  engine::Ref<engine::SceneObject> go_TextWin;
  engine::Ref<engine::SceneObject> go_TextLose;
  engine::Ref<ButtonEx> btn_Report;
  engine::Ref<DynamicList> lst_rewards;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(QuestMultiResultBreakdownItem, DynamicListItemBase)
};

// Battle by battle.
class QuestMultiResultBreakdown : public Page {
 public:
  engine::Ref<DynamicList> lst_Results;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(QuestMultiResultBreakdown, Page)

 private:
  std::shared_ptr<CoopResults> results_;
};

// What each member did in one battle, which is the id of the opening event.
class QuestMultiResultReport : public Page {
 public:
  engine::Ref<DynamicList> lst_users;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(QuestMultiResultReport, Page)

 private:
  std::optional<QuestMultiResultReportItem::Told> Tell();
  void Recommend(int32_t userid); // to the guild

  std::shared_ptr<CoopResults> results_;
  size_t game_ = 0;
};
