#pragma once

#include <memory>

#include "shared/quests/CoopResults.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// What the battles of one quest of the flood have brought, for the player and for the guild. Opened with CoopResults.
class EventFloodCoopBattleResultDrop : public Page {
 public:
  engine::Ref<engine::SceneObject> go_result_finish, go_result_win, go_result_lose;
  engine::Ref<ButtonEx> btn_report, btn_breakdown; // who did what in the only battle; or each of them by itself
  engine::Ref<DynamicList> lst_ItemList, lst_GuildBoostList;
  engine::Ref<engine::SceneObject> go_ItemEmpty, go_GuildBoostEmpty, go_GuildBoostGuildNotJoined;
  engine::Ref<engine::Text> txt_message;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(EventFloodCoopBattleResultDrop, Page)

 private:
  void UpdateUI();
  void ShowResult() const;

  std::shared_ptr<CoopResults> results_;
};

// The same battles one by one.
class EventFloodCoopBattleResultDropDetail : public Page {
 public:
  engine::Ref<DynamicList> lst_Results;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(EventFloodCoopBattleResultDropDetail, Page)

 private:
  std::shared_ptr<CoopResults> results_;
};

class EventFloodCoopBattleResultDropDetailListItem : public FilledListItem {
 public:
  engine::Ref<DynamicList> lst_rewards;
  engine::Ref<engine::Text> txt_GameNumber;
  engine::Ref<ButtonEx> btn_Report;
  engine::Ref<engine::SceneObject> go_TextWin, go_TextLose, go_TextFinish;

  void Show(const CoopResults& results, int index);

  COMPONENT_CLASS(EventFloodCoopBattleResultDropDetailListItem, FilledListItem)
};
