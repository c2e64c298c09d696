#pragma once

#include "shared/icons/EnemyThumbnail.h"
#include "ui/navigation/Page.h"

class TextProhibition;

// Tells who an enemy is, beside its thumbnail that the player holds: on the other half of the screen. The page
// "CommonEnemyDetails".
class CommonEnemyDetail : public Page {
 public:
  engine::Ref<EnemyThumbnail> cmp_EnemyIcon;
  engine::Ref<engine::SceneObject> t_Base;
  engine::Ref<engine::SceneObject> t_RightPos;
  engine::Ref<engine::SceneObject> t_LeftPos;
  engine::Ref<TextEx> txt_EnemyName;
  engine::Ref<TextProhibition> txt_EnemyInfo;

  // Opens it for the enemy, or for that of the thumbnail whose button has sent the event.
  static void OpenEnemyDetail(PageEvent& ev);
  static void OpenEnemyDetail(PageEvent& ev, const EnemyIcon::Enemy& enemy);

  engine::Task<> OnInitialize(PageEvent& ev) override;

 private:
  void Place(const engine::SceneObject* thumbnail);
  void ShowEnemy(const EnemyIcon::Enemy& enemy);

  COMPONENT_CLASS(CommonEnemyDetail, Page)
};
