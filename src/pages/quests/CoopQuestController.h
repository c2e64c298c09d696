#pragma once

#include <memory>
#include <vector>

#include "engine/base/Hold.h"
#include "pages/quests/QuestCategoryController.h"

struct CoopResults;
namespace proto {
struct EventTopCacheInfo;
struct ReceiveCoopRewardListReceiveData;
} // namespace proto

// Quests that several players fight together: in a room that the player opens, in a friend's, or with whoever is there.
// What battles have brought is shown when the player comes here.
class CoopQuestController : public QuestCategoryController {
 public:
  using QuestCategoryController::QuestCategoryController;

  engine::Task<> OnMakePage() override;
  bool OnEvent(PageEvent& ev) override;
  engine::Task<> OnFinalize() override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void OnUpdate() override;
  void LoadBackGround() override;
  bool IsFocusDetail() const override;

 private:
  void ShowFlood();
  static void TellFullStorage();
  engine::Task<> MakeMultiSelect();
  engine::Task<> EndUnfinished();
  engine::Task<bool> ReceiveList(); // false when it was refused
  engine::Task<> ReceiveRewards();
  void AddResults(const proto::ReceiveCoopRewardListReceiveData& reply);
  void MakeMultiSelectList();
  bool OpenResultPop();
  void SelectTab(bool isCreate);
  static void ChooseCoop(PageEvent& ev);

  std::vector<std::shared_ptr<CoopResults>> results_; // still to be shown
  engine::Hold stays_;                                // the player sees them before they are led home
  std::shared_ptr<proto::EventTopCacheInfo> flood_;   // that rages now; null for none
};
