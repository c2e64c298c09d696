#pragma once

#include "game/recapture/RecaptureBattleManager.h"
#include "ui/lists/DynamicElementBase.h"
#include "ui/navigation/Page.h"

class CharaIcon;
class RecaptureBattleObjectStage;

// Who fought where, and what it brought: in the whole event, or at the chosen place.
class RecaptureBattleLog : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<DynamicElements> lst_List; // its rows stand in the order of LogDetailData::TYPE
  engine::Ref<engine::SceneObject> go_BlankMsg;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleLog, Page)

 private:
  std::shared_ptr<const RecaptureBattleManager::LogData> log_;
};

class RecaptureBattleLogDateListItem : public DynamicElementBase {
 public:
  engine::Ref<engine::Text> txt_Date;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(RecaptureBattleLogDateListItem, DynamicElementBase)
};

class RecaptureBattleLogListItem : public DynamicElementBase {
 public:
  engine::Ref<engine::Text> txt_StageNo;
  engine::Ref<engine::Text> txt_UserName;
  engine::Ref<ButtonEx> btn_DeckButton;
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<CharaIcon> cmp_ProfileCardIcon;
  engine::Ref<engine::Text> txt_Time;
  engine::Ref<engine::SceneObject> go_Clear;
  engine::Ref<engine::SceneObject> go_Complete;
  engine::Ref<engine::SceneObject> go_Defeat;
  engine::Ref<RecaptureBattleObjectStage> StageIcon;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(RecaptureBattleLogListItem, DynamicElementBase)
};

// The team of one of these battles; the event that opens it brings the battle.
class RecaptureBattleLogDeck : public Page {
 public:
  engine::Ref<TemplateLinker> lnk_DeckItem;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleLogDeck, Page)
};
