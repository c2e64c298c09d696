/*
 * Wraps an enemy icon as a row of a list or an element of a larger view, with the shared work in
 * one template. Both ways in end in Set, which swaps body and empty mark, and then give the button
 * the row's index as its event.
 */
#include "shared/icons/EnemyThumbnail.h"

#include "records/data/Battle.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(EnemyThumbnail, enemyIcon, btn_Body, go_Body, go_Empty)
COMPONENT_FIELDS(EnemyThumbnailDynamicElementsItem, enemyIcon, btn_Body, go_Body, go_Empty)

template <class Base>
void EnemyThumbnailOf<Base>::SetClickEventID(int32_t id) {
  btn_Body->clickEventID = id;
  btn_Body->longDownEventID = id;
}

template <class Base>
void EnemyThumbnailOf<Base>::ShowBody(bool isThere) {
  IconBase::ShowObject(go_Body, isThere);
  IconBase::ShowObject(go_Empty, !isThere);
}

template <class Base>
void EnemyThumbnailOf<Base>::Initialize() {
  if (enemyIcon) enemyIcon->Initialize();
  ShowBody(true);
}

template <class Base>
void EnemyThumbnailOf<Base>::Set(const EnemyIcon::Enemy& enemy, bool isShowHp, bool /*isQuestClear*/) {
  if (!enemy) return ShowEmpty();
  ShowBody(true);
  if (enemyIcon) enemyIcon->Show(enemy, isShowHp);
}

template <class Base>
void EnemyThumbnailOf<Base>::ShowEmpty() {
  ShowBody(false);
  if (!enemyIcon) return;
  enemyIcon->Initialize();
  // Initialize leaves the gauge as it was, so it is hidden here.
  enemyIcon->ShowHpGauge(false);
}

// The template's bodies are in this source, so each base it is used with must be instantiated
// here.
template class EnemyThumbnailOf<FilledListItem>;
template class EnemyThumbnailOf<DynamicElementBase>;

void EnemyThumbnail::ShowRow(const proto::EnemyInfo& enemy, bool isShowHp) {
  Set(std::make_shared<proto::EnemyInfo>(enemy), isShowHp);
  SetClickEventID(nowIndex);
}

void EnemyThumbnailDynamicElementsItem::Refresh(DynamicElements& /*view*/, int elementIndex, DynamicElement& element) {
  // The listener may be held either way; the shared pointer stays in a local so that it outlives
  // the call below.
  const auto shared = element.obj.GetShared<ILisner>();
  ILisner* listener = shared ? shared.get() : element.obj.GetRef<ILisner>().Get();
  if (!listener) return;
  Set(listener->GetEnemyInfo(element.id), false);
  SetClickEventID(elementIndex);
}
