/*
 * Widens and narrows a card by blending between two widths, and plays its open and close motions.
 * OnCreated fixes both widths from the template before it sets the first scale. After that,
 * SetWidthScale and the focus methods work independently of each other.
 */
#include "shared/quests/QuestChapterScrollListItemBase.h"

#include "engine/math/Scalars.h"
#include "engine/ui/RectTransform.h"
#include "ui/Widgets.h"
#include "ui/tweens/TweenGroup.h"

engine::RectTransform* QuestChapterScrollListItemBase::GetLayoutRect() const {
  return Get<engine::RectTransform>();
}

float QuestChapterScrollListItemBase::OwnWidth() const {
  const auto* rectangle = GetLayoutRect();
  return rectangle ? rectangle->SizeDelta().x : 0;
}

void QuestChapterScrollListItemBase::OnFocus() {
  PlayTweenGroup(&Object(), "Open");
}

void QuestChapterScrollListItemBase::OnOutFocus() {
  PlayTweenGroup(&Object(), "Close");
}

void QuestChapterScrollListItemBase::SetWidthScale(float scale) {
  const float width = engine::Lerp(GetMinWidth(), GetMaxWidth(), scale);
  auto* rectangle = GetLayoutRect();
  if (rectangle && rectangle->SizeDelta().x != width) rectangle->SetSizeDelta({width, rectangle->SizeDelta().y});
}

void QuestChapterScrollListItemBase::OnCreated() {
  // Both widths must be taken before SetWidthScale changes the rectangle, since OwnWidth reads its
  // present size.
  if (maxWidth <= 0) maxWidth = OwnWidth();
  if (minWidth <= 0) minWidth = OwnWidth();
  SetWidthScale(0);
  if (TweenGroup* close = TweenGroup::Find(&Object(), "Close")) {
    close->PlayTweens();
    // Jumps to the end of the motion, so that a new card isn't seen closing.
    close->FinishImmediate();
  }
}
