#pragma once

#include <cstdint>
#include <string>

#include "records/enums/Home.h"
#include "records/enums/Quests.h"
#include "shared/quests/QuestChapterScrollListItemBase.h"
#include "ui/WidgetClasses.h"

class CampaignIconController;

// A card in the row of chapters for whatever isn't a chapter of the story: events, and quests by which people grow. One
// that is locked, closed for maintenance or only announced says so, and so does a tap on it.
class QuestBaseButtonListItem : public QuestChapterScrollListItemBase {
 public:
  struct QuestData {
    ContentType contentType = ContentType::StoryMainQuest;
    QuestCategory questType{};
    std::string drawQuestName;
    int32_t uniqueImageID = -1; // below 0 for none
    int32_t bookID = 0;         // whose campaigns the card shows; 0 for none
    int32_t eventTopId = -1;
    std::string buttonEvent;
    int32_t buttonEventId = 0;
  };
  engine::Callback<void(QuestBaseButtonListItem& card, int index)> cbUpdateItem; // fills it

  engine::Ref<engine::Text> txt_EventName;
  engine::Ref<engine::Text> txt_Schedule;
  engine::Ref<engine::Text> txt_ScheduleType;
  engine::Ref<engine::Text> txt_OpenCondition;
  engine::Ref<engine::Text> txt_QuestTypeTitle;
  engine::Ref<engine::Text> txt_ChallengeNum;
  engine::Ref<engine::SceneObject> go_Schedule;
  engine::Ref<ImageEx> img_TmbImg;
  engine::Ref<ButtonEx> btn_EventButton;
  engine::Ref<TweenGroup> twn_Unlock; // on what covers a locked one
  engine::Ref<engine::SceneObject> go_Campaign;
  engine::Ref<CampaignIconController> cmp_CampaignIcon;

  void Setup(const QuestData& data);
  void SetChallengeNum(int32_t now, int32_t max);
  void SetButtonRaycast(bool isOn);
  // The lock opens before the player's eyes; then the card leads where its owner wants.
  void PlayUnlockTween(const engine::Callback<void()>& cb);
  void UpdateItem(int dataIndex, int x, int y) override;

  COMPONENT_CLASS(QuestBaseButtonListItem, QuestChapterScrollListItemBase)

 private:
  bool ShowSchedule(const QuestData& data); // true when it is only announced
  void LoadPicture(const QuestData& data);

  std::string eventButtonName_; // also while the button says why the card is locked
  int32_t eventButtonId_ = 0;
};
