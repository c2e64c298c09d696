/*
 * Opens a page about one enemy and sets it on the half of the screen away from the thumbnail. The
 * static methods put the enemy into the event as its first object; OnInitialize reads it from
 * there and takes the place from the event's sender.
 */
#include "shared/dialogs/CommonEnemyDetail.h"

#include "data/tables/TextTables.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/ui/RectTransform.h"
#include "records/data/Battle.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"
#include "ui/text/TextEx.h"
#include "ui/text/TextProhibition.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(CommonEnemyDetail, cmp_EnemyIcon, t_Base, t_RightPos, t_LeftPos, txt_EnemyName, txt_EnemyInfo)

void CommonEnemyDetail::OpenEnemyDetail(PageEvent& ev) {
  if (!ev.sender) return;
  // The sender may lie within the thumbnail or hold it, so the search goes up first and then down.
  const EnemyThumbnail* thumbnail = ev.sender->GetAbove<EnemyThumbnail>();
  if (!thumbnail) thumbnail = ev.sender->GetBelow<EnemyThumbnail>();
  if (thumbnail) OpenEnemyDetail(ev, thumbnail->icon()->enemyInfo());
}

void CommonEnemyDetail::OpenEnemyDetail(PageEvent& ev, const EnemyIcon::Enemy& enemy) {
  // Leaves the enemy at index 0, where OnInitialize looks for it.
  ev.objects.Clear();
  ev.objects.Add(enemy);
  PageManager::instance()->systemContext->Change("CommonEnemyDetails", &ev);
}

engine::Task<> CommonEnemyDetail::OnInitialize(PageEvent& ev) {
  Place(ev.sender.Get());
  ShowEnemy(ev.GetObject(0).GetShared<proto::EnemyInfo>());
  return {};
}

void CommonEnemyDetail::Place(const engine::SceneObject* thumbnail) {
  if (!thumbnail || !UISystemManager::instance()) return;
  const engine::Vector3 point = UISystemManager::instance()->uiCamera->WorldToScreen(thumbnail->Position());
  // On a screen 1080 wide, a thumbnail at x 300 is left of 540, so the base goes to the right; one
  // at exactly 540 counts as right.
  const bool isLeft = point.x < static_cast<float>(engine::Screen::Current().Size().x) / 2;
  t_Base->SetParent((isLeft ? t_RightPos : t_LeftPos).Get(), engine::KeepPlacement::Local);
  if (auto* rectangle = t_Base->Get<engine::RectTransform>()) {
    rectangle->SetAnchoredPosition({0, 0});
  } else {
    t_Base->SetLocalPosition({0, 0, 0});
  }
}

void CommonEnemyDetail::ShowEnemy(const EnemyIcon::Enemy& enemy) {
  cmp_EnemyIcon->Set(enemy, false);
  for (LongDownableButton* button : cmp_EnemyIcon->Object().GetAllBelow<LongDownableButton>()) {
    // The icon here is only a picture: its buttons are disabled and their images let touches
    // through.
    button->SetEnabled(false);
    if (auto* image = button->Get<engine::Graphic>()) image->raycastTarget = false;
  }
  if (!enemy) return;
  // An enemy with image id 0 gets a text from the tables in place of its name.
  txt_EnemyName->SetText(enemy->imageid != 0 ? enemy->name : Words("story_enemy_detail", 1));
  txt_EnemyInfo->SetText(enemy->description);
}
