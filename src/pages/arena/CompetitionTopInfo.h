#pragma once

#include <memory>
#include <string>
#include <vector>

#include "shared/icons/EnemyThumbnail.h"

namespace proto {
struct CompetitionInfo;
struct EventTopCacheInfo;
} // namespace proto

// What the page of a competition tells: its event, if it has one, what the player has reached, and who waits for them.
class CompetitionTopInfo : public engine::Component, public EnemyThumbnailDynamicElementsItem::ILisner {
 public:
  using Event = std::shared_ptr<proto::EventTopCacheInfo>;

  engine::Ref<engine::Text> txt_Title;
  engine::Ref<Switcher> cmp_Title; // of an event, or for training
  engine::Ref<engine::Text> txt_Schedule;
  engine::Ref<ImageEx> img_MoneyIcon;
  engine::Ref<engine::Text> txt_Money;
  engine::Ref<ImageEx> img_Rank;
  engine::Ref<engine::Text> txt_highScore;
  engine::Ref<ImageEx> img_PMCLogo; // where all enemies belong to one organisation
  engine::Ref<DynamicElements> lst_EnemyList;
  engine::Ref<engine::SceneObject> go_SelectCondButton;
  engine::Ref<engine::SceneObject> go_EndEventInfo; // in its place once nobody can fight any more
  // Only events have these.
  engine::Ref<engine::SceneObject> go_Day;
  engine::Ref<engine::SceneObject> go_SubButtons;
  engine::Ref<engine::SceneObject> go_CharaBonus;
  engine::Ref<engine::SceneObject> go_MissionInfo;
  engine::Ref<ButtonEx> btn_Mission;
  engine::Ref<engine::SceneObject> go_MissionBadgeNum;
  engine::Ref<engine::Text> txt_MissionBadgeNum;

  void ShowEvent(const Event& event); // null for training
  void ShowCompetition(const proto::CompetitionInfo& competition);

  EnemyIcon::Enemy GetEnemyInfo(int32_t index) override;

  COMPONENT_CLASS(CompetitionTopInfo, Component)

 private:
  void ShowMissions(int32_t event_topid);
  void ShowLogo();
  AssetLoader& Loader() const;

  std::vector<EnemyIcon::Enemy> enemies_;
};
