/*
 * Plays touches on a page with two drag areas and checks where the dragged card ends up and which
 * events the page hears. Touch passes on one phase and lets a frame go by, so a whole drag is a
 * Began, one or more Moved and an Ended. The areas send their events under the names set in the
 * fixture, and NotingDesk, on the canvas object above them, writes them down in order. Notes()
 * empties that list, so a check sees what came since the one before.
 */
#include "tests/ui/navigation/PageDesk.h"
#include "ui/input/DragArea.h"
#include "ui/input/DropArea.h"
#include "ui/root/Blocker.h"

namespace {

using engine::SceneObject;
using engine::TouchPhase;
using engine::Vector2;

class NotingDesk : public engine::Component, public PageEvent::IReceiver {
 public:
  std::string notes;
  void OnReceive(PageEvent& ev) override { notes += ev.name + " "; }
  COMPONENT(NotingDesk, Component)
};

// A card on the left, a place for it on the right.
struct DragAreaTest : PageDesk {
  DragAreaTest() {
    canvas = UISystemManager::instance()->canvasContainer->Get("page", 5, true, true);
    desk = &canvas.gameObject->Add<NotingDesk>();
    from = &Place("from", -200).Add<DragArea>();
    from->dragStartEventName = "Start";
    from->dropOutsideEventName = "Outside";
    // The card is a child of its area, so its place 0 is -200 on the canvas.
    card = &Place("card", 0, &from->Object());
    from->dragObj = card;
    drop = &Place("to", 200).Add<DropArea>();
    drop->dropEventName = "Drop";
    drop->pointerEnterEventName = "Enter";
    // The place for the card is a drag area as well, still without a card, so that it can take one
    // over.
    to = &drop->Object().Add<DragArea>();
  }
  SceneObject& Place(const char* name, float x, SceneObject* parent = nullptr) {
    auto& object = SceneObject::Create(name, parent ? parent : canvas.gameObject.Get());
    object.Add<engine::RectTransform>().SetAnchoredPosition({x, 0});
    object.Add<Blocker>();
    return object;
  }
  // Points count from the middle of the screen.
  void Touch(TouchPhase phase, Vector2 point) {
    input.BeginFrame();
    // The middle of the screen is at 568, 320 for the input, so {-190, 10} arrives as {378, 330}.
    input.TellTouch(0, phase, point + Vector2(568, 320));
    Settle(1);
    input.BeginFrame();
  }
  std::string Notes() { return std::exchange(desk->notes, ""); }
  // Measured on the canvas, whatever the parent is, so that it can be compared with the points
  // given to Touch.
  Vector2 Seen(SceneObject& object) { return round(Vector2(canvas.gameObject->ToLocal(object.Position()))); }

  CanvasItem canvas;
  NotingDesk* desk;
  DragArea* from;
  DragArea* to;
  DropArea* drop;
  SceneObject* card;
};

TEST_F(DragAreaTest, WhatIsDroppedElsewhereGoesBack) {
  Touch(TouchPhase::Began, {-190, 10});
  Touch(TouchPhase::Moved, {-90, 110});
  EXPECT_EQ(Notes(), "Start ");
  // The finger took the card 10 right of and 10 above its middle and keeps that distance: -90, 110
  // puts the card at -100, 100.
  EXPECT_EQ(Seen(*card), Vector2(-100, 100)) << "held where it was taken";
  Touch(TouchPhase::Ended, {-90, 210});
  EXPECT_EQ(Notes(), "Outside ");
  EXPECT_EQ(Seen(*card), Vector2(-200, 0));
  EXPECT_EQ(card->Parent(), &from->Object());

  // A copy in its place, at a fixed distance from the finger.
  from->isDragObjCopy = from->isDragObjFixed = true;
  from->dragFixedSize = {0, -50};
  Touch(TouchPhase::Began, {-190, 10});
  Touch(TouchPhase::Moved, {0, 100});
  SceneObject* copy = from->Object().FindChild("card(Clone)");
  ASSERT_TRUE(copy);
  // The fixed size is taken off the finger's place: 100 - (-50) = 150. Where the card was touched
  // no longer matters.
  EXPECT_EQ(Seen(*copy), Vector2(0, 150));
  EXPECT_EQ(Seen(*card), Vector2(-200, 0));
  DragArea::ResetDraggingCurrent();
  // The copy is looked for a frame after the reset, not right away.
  Settle(1);
  EXPECT_FALSE(from->Object().FindChild("card(Clone)"));
  Touch(TouchPhase::Ended, {0, 100});
  EXPECT_EQ(Notes(), "Start ") << "the drag was over before";
}

TEST_F(DragAreaTest, APlaceTakesWhatIsDroppedOnIt) {
  auto dragOver = [&] {
    Touch(TouchPhase::Began, {-190, 10});
    // The stop between the two places starts the drag, so Start comes before Enter.
    Touch(TouchPhase::Moved, {0, 10});
    Touch(TouchPhase::Moved, {200, 10});
    Touch(TouchPhase::Ended, {200, 10});
    return Notes();
  };
  EXPECT_EQ(dragOver(), "Start Enter Drop ");
  EXPECT_EQ(card->Parent(), &from->Object()) << "the page decides";
  // The first round left the card with its old area, so the same drag can be repeated. Now the
  // drop moves the card to the new parent and passes dragObj on from one area to the other.
  drop->autoTransferDragObj = true;
  EXPECT_EQ(dragOver(), "Start Enter Drop ");
  EXPECT_EQ(card->Parent(), &to->Object());
  EXPECT_EQ(to->dragObj.Get(), card);
  EXPECT_FALSE(from->dragObj);
}

TEST_F(DragAreaTest, AnAreaThatGoesAwayEndsItsDrag) {
  Touch(TouchPhase::Began, {-190, 10});
  Touch(TouchPhase::Moved, {0, 10});
  // Switched off in the middle of a drag, with the finger still down. The card has to go home, and
  // the Ended that follows must not leave anything behind that blocks the next drag.
  from->Object().SetActive(false);
  Touch(TouchPhase::Ended, {0, 10});
  from->Object().SetActive(true);
  EXPECT_EQ(Seen(*card), Vector2(-200, 0));
  // Throws away the notes up to here, so the last check sees just the new drag.
  Notes();
  Touch(TouchPhase::Began, {-190, 10});
  Touch(TouchPhase::Moved, {0, 10});
  EXPECT_EQ(Notes(), "Start ");
}

} // namespace
