#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/math/Color.h"
#include "engine/tasks/Task.h"
#include "records/enums/Users.h"
#include "ui/lists/FilledList.h"

class ItemIcon;
struct StoryRow;
namespace proto {
struct UserStoryInfo;
}
namespace Detail {
struct TowerSmallItem;
}

// A stage in the list of a chapter, an event or a tower: what it costs, which of its stars the player has, and what
// opens it while it is locked.
class QuestStoryChapterSelectQuestListItem : public FilledListItem {
 public:
  enum class BadgeType : int32_t { None = -1, New, Clear, Challenge, Complete };
  using Info = std::shared_ptr<proto::UserStoryInfo>;

  engine::Ref<engine::Text> txt_Chapter;
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::SceneObject> go_StarList;
  engine::Ref<engine::SceneObject> go_Stamina;
  engine::Ref<engine::Text> txt_StaminaNum;
  engine::Ref<engine::SceneObject> go_StaminaLabel;
  engine::Ref<engine::SceneObject> go_BossTicketIcon;
  engine::Ref<engine::SceneObject> go_ChallengeNum;
  engine::Ref<engine::Text> txt_ChallengeNumNum;
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<engine::SceneObject> go_Overlay;
  engine::Ref<engine::SceneObject> go_LockIcon;
  engine::Ref<engine::Text> txt_LockText;
  engine::Ref<ImageEx> go_CommonIcon; // the place, unless somebody is shown
  engine::Ref<SplitAlphaImage> img_Character;
  engine::Ref<engine::SceneObject> go_DropLimitBreakItemTop;
  engine::Ref<ItemIcon> cmp_DropLimitBreakItem; // what breaks the limit of a card; several take turns
  engine::Ref<TweenGroup> twn_UnlockTween;
  engine::Ref<Switcher> swt_Badge;
  std::vector<engine::Color> textColorType; // usual, cheaper by a campaign

  void Setup(const Info& info);
  void SetupTowerQuest(const Detail::TowerSmallItem& floor);
  int32_t GetButtonClickEventID() const;
  void DoUnlockEffect(const engine::Callback<void()>& cb);

  void OnObjectEnabled() override;

  COMPONENT_CLASS(QuestStoryChapterSelectQuestListItem, FilledListItem)

 private:
  void Setup(const StoryRow& story, const Info& info);
  void ShowCost(const StoryRow& story);
  void ShowStars(const StoryRow& story, int32_t subgoal_flag);
  void ShowPlaysLeft(const StoryRow& story);
  void SetButton(const StoryRow& story);
  void ShowLock(const StoryRow& story, const Info& info);
  void ShowBadge(bool isOpen);
  void ShowPlace(const StoryRow& story);
  engine::Task<> DoShowLockTexts();
  void ShowLimitBreakItems(const StoryRow& story);
  engine::Task<> DoShowLimitBreakItems(std::vector<int32_t> cards);

  BadgeType badgeType_ = BadgeType::None;
  std::vector<std::string> lockTexts_; // several take turns
  engine::TaskHandle lockTask_, dropTask_;
};
