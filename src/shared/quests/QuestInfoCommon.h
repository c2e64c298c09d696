#pragma once

#include <string>
#include <vector>

#include "records/enums/Events.h"
#include "records/enums/Home.h"
#include "ui/lists/FilledList.h"

class EnemyThumbnail;
namespace proto {
struct CoopInfo;
struct EnemyInfo;
} // namespace proto

// An enemy in a list, or the boss by himself.
class QuestEnemyDetailListItem : public FilledListItem {
 public:
  engine::Ref<EnemyThumbnail> cmp_EnemyTmb;

  void Show(const proto::EnemyInfo& enemy);
  void SetClickEventName(const std::string& name);

  COMPONENT_CLASS(QuestEnemyDetailListItem, FilledListItem)
};

// What there is to know of a quest before it begins, in one block: name, recommended power, place, the boss and the
// other enemies. Pages may leave out any of it.
class QuestInfoCommon : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_QuestName;
  engine::Ref<engine::Text> txt_QuestStrengthLabel;
  engine::Ref<engine::Text> txt_QuestStrength;
  engine::Ref<engine::Text> txt_MapName;
  engine::Ref<ImageEx> img_MapImage;
  engine::Ref<QuestEnemyDetailListItem> cmp_BossIcon;
  engine::Ref<DynamicList> lst_EnemyList;
  engine::Ref<engine::Text> txt_EventBonus;
  engine::Ref<engine::SceneObject> go_EventBonus;
  int32_t scrollEnemyCount = 3; // so many don't fit any more

  void UpdateDisplay(const proto::CoopInfo& coop); // nothing for one that the tables don't know
  void UpdateDisplay(const std::string& title, int32_t power, const std::string& powerLabel, FavoritePlace place,
                     const std::vector<proto::EnemyInfo>& enemies);
  // What that deck and the player's passes earn more at the event's boss, where the chosen story is one.
  void UpdateEventBonus(int32_t deckIndex, EventRewardBonusType bonusType);

  COMPONENT_CLASS(QuestInfoCommon, Component)

 private:
  void ShowEnemies(const std::vector<proto::EnemyInfo>& enemies);
};
