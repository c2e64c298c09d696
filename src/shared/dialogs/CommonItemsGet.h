#pragma once

#include <vector>

#include "records/data/Common.h"
#include "shared/dialogs/CommonMessage.h"

struct GotRewards;

// Lists several rewards that the player got: the page "SystemItemsGet". It opens when the pictures of its rows are
// there.
class CommonItemsGet : public CommonMessage {
 public:
  engine::Ref<DynamicList> lst_Items;
  engine::Ref<engine::SceneObject> go_MessageBase;
  engine::Ref<engine::Text> txt_Caution;
  engine::Ref<engine::SceneObject> go_CautionBase;
  // What there is to add.
  engine::Ref<engine::SceneObject> go_PombelWarningText;
  engine::Ref<engine::SceneObject> go_PresentBoxMaxWarningText;
  engine::Ref<engine::SceneObject> go_PlayerLvMaxWarningText;
  engine::Ref<engine::SceneObject> go_GachaBonusWarningText;
  engine::Ref<engine::SceneObject> go_GetOverWarningText;
  engine::Ref<engine::SceneObject> go_PresentText; // when the first of them expires, in place of the message
  engine::Ref<engine::Text> txt_PresentText;

  struct Entry {
    cache::RewardCommon reward;
    std::string message;
  };
  // Those that are listed, in their order. With isCollectItems, those of one kind are added up.
  static std::vector<Entry> Collect(const std::vector<cache::RewardCommon>& rewards,
                                    const std::vector<std::string>& messages, bool isCollectItems);

  engine::Task<> OnPretreat(PageEvent& ev) override;

 private:
  void SetWarning(const GotRewards& got);
  void SetLimitTime(const std::vector<cache::RewardCommon>& rewards);
  void SetRewards(std::vector<Entry> entries, bool hasMessages);

  COMPONENT_CLASS(CommonItemsGet, CommonMessage)
};
