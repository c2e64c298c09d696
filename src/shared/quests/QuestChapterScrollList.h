#pragma once

#include <vector>

#include "core/math/MoveFloat.h"
#include "engine/tasks/Task.h"
#include "shared/quests/QuestChapterScrollListItemBase.h"
#include "ui/widgets/ScrollRectEx.h"

// Chapters as a row of cards, of which the one in focus stands in the middle and is wide. Dragged and let go, the row
// snaps to the card that is next to the middle; meanwhile the two cards there share the width. A notch of the wheel
// goes on by one card.
//
// Its viewport gets the width of one wide card, so it must not hide what lies beside it. The content lays out its cards
// in a row.
class QuestChapterScrollList : public ScrollRectEx {
 public:
  using Card = QuestChapterScrollListItemBase;
  using OnCreate = engine::Callback<void(int index, Card& card)>;

  std::vector<engine::Ref<Card>> listItems; // from the left; those still to be made are null
  int focusIndex = 0;

  // Makes as many cards, in place of those that there are, and brings the first one into focus. The template has a card
  // on it. Of a long row only the beginning is there at once, the rest comes over the next frames.
  void Initialize(int itemCount, engine::SceneObject* itemTemplate, const OnCreate& on_create);
  int ItemCount() const { return int(listItems.size()); }
  bool isBuilding() const { return bool(building_); }
  void UpdateAllItem();
  void DeleteListItemAll();

  // Ignored while somebody drags.
  void FocusIndex(int index, bool isImmediate);
  void SetDefaultFocusSpeed(float speed) { focusSpeed_ = speed; } // in units a second

  void OnCreated() override;
  void OnLateFrame() override;
  void OnBeginDrag(engine::PointerEventData& pointer) override;
  void OnEndDrag(engine::PointerEventData& pointer) override;

  COMPONENT(QuestChapterScrollList, ScrollRectEx)

 protected:
  void ScrollBy(engine::Axis axis, float notches) override;

 private:
  engine::Task<> MakeCards(engine::Ref<engine::SceneObject> itemTemplate, OnCreate on_create);
  Card* Focused() const;
  void StartFocus(int index, bool isImmediate);
  void EndFocus();
  void MoveTo(float x);
  int GetCenterItemIndex() const;
  std::vector<float> DistancesFromCenter() const;
  void ShareWidth();
  void SetWidthScales(int wide, float scale = 1, int next = -1);

  float itemMaxWidth_ = 0;
  float itemMinWidth_ = 0;
  float focusSpeed_ = 500;
  bool isFocusing_ = false; // the row is on its way to the card in focus
  MoveFloat focusX_;
  engine::TaskHandle building_;
  engine::Connection scrolled_;
};
