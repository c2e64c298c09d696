/*
 * Fills a scrolling list from templates and checks which elements have an instance, where these
 * lie and when they are refreshed or released. A test clears the list, adds elements, which adds
 * to a total size, and hands them over with ApplyElements; after some frames Seen() reads the
 * instances back as text. Elements are plain entries, and just those in view have an instance,
 * which is used again for others. NotingElement counts in static members that the instances share,
 * so the fixture resets them before a test.
 */
#include "tests/ui/navigation/PageDesk.h"
#include "ui/lists/DynamicElements.h"
#include "ui/root/Blocker.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/ScrollbarEx.h"

namespace {

using engine::SceneObject;
using engine::Vector2;

class NotingElement : public DynamicElementBase {
 public:
  static inline int refreshed = 0;
  static inline std::string released;
  int id = 0;
  // Keeps the id of the element shown last. Instances are used again, so a missed refresh would
  // show up in Seen() as an old id.
  void Refresh(DynamicElements&, int, DynamicElement& element) override {
    id = element.id;
    refreshed++;
  }
  // Notes the place in the list, not the id. After Fill the two are equal.
  void Release(DynamicElements&, int index) override { released += std::to_string(index) + " "; }
  COMPONENT(NotingElement, DynamicElementBase)
};

// A view of 300 x 200 with templates of 300 x 50 and 100 x 80, and one as wide as the view.
struct DynamicElementsTest : PageDesk, DynamicElements::IElementSnapCheck, engine::Tracked {
  DynamicElementsTest() {
    canvas = UISystemManager::instance()->canvasContainer->Get("page", 5, true, true);
    auto& object = SceneObject::Create("elements", canvas.gameObject.Get());
    // Stays off until the view, the content, the bar and the templates are set, so the list starts
    // with them in place.
    object.SetActive(false);
    object.Add<engine::RectTransform>().SetSizeDelta({300, 200});
    view = &object.Add<DynamicElements>();
    view->horizontal = false;
    view->viewport = &SceneObject::Create("view", &object).Add<engine::RectTransform>();
    view->viewport->SetSizeDelta({300, 200});
    view->content = &SceneObject::Create("content", &view->viewport->Object()).Add<engine::RectTransform>();
    view->verticalScrollbar = &SceneObject::Create("bar", &object).Add<ScrollbarEx>();
    AddModel({300, 50});
    AddModel({100, 80});
    view->content->SetSizeDelta({300, 200});
    // The anchors below span the parent's width and make this 0 a difference from it: the template
    // is as wide as its parent, 300 here.
    AddModel({0, 40});
    view->elementModels.back()->Get<engine::RectTransform>()->SetAnchors({0, 1}, {1, 1});
    object.SetActive(true);
    // Setting up must not count, so both are reset after the list was switched on.
    NotingElement::refreshed = 0;
    NotingElement::released.clear();
  }
  void AddModel(const Vector2& size) {
    // Templates are children of the content, next to the instances, which is why Instances() has
    // to take them off.
    auto& model = SceneObject::Create("model", view->content.Get() ? &view->content->Object() : nullptr);
    model.Add<engine::RectTransform>().SetSizeDelta(size);
    view->elementModels.push_back(&model.Add<NotingElement>());
  }
  // Called by the list once it stands still, if the test has made itself the listener.
  void SnapCheckDynamicElements(DynamicElements&) override { stops++; }

  void Fill(int count) {
    view->ClearElements();
    Vector2 total{0}, place{0};
    // Puts elements of 50 below each other, with the index as id; total and place grow with each.
    // 100 of them make a height of 5000.
    for (int i = 0; i < count; i++) view->AddElementPositionMove(0, total, place, i);
    view->ApplyElements(total);
    Settle(2);
  }
  // What is seen, each by its id at its place down from the upper edge of the view.
  std::string Seen() {
    std::string text;
    for (const auto& [place, instance] : view->elementInstances()) {
      // The upper left corner, seen from the view. Upwards is positive there, so the sign is
      // turned to count down from the edge.
      const auto corner = instance->Get<engine::RectTransform>()->WorldCorners()[1];
      const Vector2 at(view->viewport->Object().ToLocal(corner));
      const auto& element = dynamic_cast<NotingElement&>(*instance);
      text +=
          std::to_string(element.id) + "@" + std::to_string(int(std::lround(view->horizontal ? at.x : -at.y))) + " ";
    }
    return text;
  }
  void ScrollTo(float y) {
    view->content->SetAnchoredPosition({0, y});
    Settle(2);
  }
  // Instances that are out of use but kept for later are counted too.
  size_t Instances() { return view->content->Object().ChildCount() - view->elementModels.size(); }

  CanvasItem canvas;
  DynamicElements* view;
  int stops = 0;
};

TEST_F(DynamicElementsTest, SaysSoWhenItHasNone) {
  auto& note = SceneObject::Create("go_NoRows", &view->Object());
  // From some to none and back to one, so the note has to appear and also to go away again.
  for (const int count : {2, 0, 1}) {
    Fill(count);
    EXPECT_EQ(note.IsActive(), count == 0) << count;
  }
}

TEST_F(DynamicElementsTest, TheViewStaysBesideItsBar) {
  auto& object = SceneObject::Create("beside", canvas.gameObject.Get());
  object.SetActive(false);
  object.Add<engine::RectTransform>().SetSizeDelta({300, 200});
  auto& list = object.Add<DynamicElements>();
  list.viewport = &SceneObject::Create("view", &object).Add<engine::RectTransform>();
  list.viewport->SetAnchors({0, 0}, {1, 1});
  list.viewport->SetOffsetMin({0, 0});
  // Leaves 14 at the right for a bar. Switching the list on must not stretch the view over it.
  list.viewport->SetOffsetMax({-14, 0});
  list.content = &SceneObject::Create("content", &list.viewport->Object()).Add<engine::RectTransform>();
  object.SetActive(true);
  EXPECT_EQ(list.viewport->OffsetMin(), Vector2(0, 0));
  EXPECT_EQ(list.viewport->OffsetMax(), Vector2(-14, 0));
}

TEST_F(DynamicElementsTest, OnlyWhatIsSeenExists) {
  Fill(2000);
  // An element that just touches the edge counts as seen: the fifth starts at 200, where the view
  // ends.
  EXPECT_EQ(Seen(), "0@0 1@50 2@100 3@150 4@200 ");
  EXPECT_EQ(NotingElement::refreshed, 5);
  ScrollTo(60);
  EXPECT_EQ(Seen(), "1@-10 2@40 3@90 4@140 5@190 ");
  // Element 0 now ends at -10 and goes, 5 comes in at 190: one refresh more.
  EXPECT_EQ(NotingElement::refreshed, 6) << "those that stay are not refreshed";
  ScrollTo(99000);
  // 99000 / 50 = 1980 is at the top, and 1979 touches the edge from above. With both edges
  // touched, six instances are needed.
  EXPECT_EQ(Seen(), "1979@-50 1980@0 1981@50 1982@100 1983@150 1984@200 ");
  EXPECT_EQ(Instances(), 6u);

  NotingElement::released.clear();
  Fill(1);
  // The content is now far shorter than the place scrolled to, and the way back takes some frames.
  Settle(60);
  EXPECT_EQ(Seen(), "0@0 ") << "the view comes back to its content";
  EXPECT_EQ(NotingElement::released, "1984 1983 1982 1981 1980 1979 ");
  // Five are released but not destroyed.
  EXPECT_EQ(Instances(), 6u);
}

TEST_F(DynamicElementsTest, ElementsMayLieAnywhere) {
  Vector2 total{0};
  view->ClearElements();
  // Starts at the top and is 5000 high, so it is in view wherever the list is scrolled, though its
  // own start is far above.
  view->AddElement(0, total, {0, 0}, 1, {}, {300, 5000}); // behind all others
  for (int i = 0; i < 100; i++) view->AddElement(1, total, {float(i % 3) * 100, float(i / 3) * 80}, i + 10);
  // Lies above the start of the content, so it neither adds to the total nor is seen.
  view->AddElement(1, total, {0, -500}, 2); // beyond the content
  EXPECT_EQ(total, Vector2(300, 5000));
  view->ApplyElements();
  ScrollTo(1000);
  // At 1000, row 12 starts at 12 * 80 - 1000 = -40, and its first id is 12 * 3 + 10 = 46.
  EXPECT_EQ(Seen(), "1@-1000 46@-40 47@-40 48@-40 49@40 50@40 51@40 52@120 53@120 54@120 55@200 56@200 57@200 ");
}

TEST_F(DynamicElementsTest, GoesToAnElement) {
  Fill(100);
  view->SetFocus(20, 0.25f);
  // Three frames are less than the quarter of a second, so the list is still on its way to 20 * 50
  // = 1000.
  Settle(3);
  EXPECT_GT(view->elementViewPosition().y, 0);
  EXPECT_LT(view->elementViewPosition().y, 1000);
  Settle(10);
  EXPECT_EQ(view->elementViewPosition().y, 1000);
  view->SetFocus(99, 0);
  Settle(2);
  // Element 99 starts at 4950, but a content of 5000 in a view of 200 ends at 4800.
  EXPECT_EQ(view->elementViewPosition().y, 4800) << "not beyond the end";
  // An index before the first goes to the start.
  view->SetFocus(-1, 0);
  Settle(2);
  EXPECT_EQ(view->elementViewPosition().y, 0);

  auto* bar = view->verticalScrollbar->As<ScrollbarEx>();
  view->SetFocus(50, 0.25f);
  // The bar is held before the list has moved, so it stays at 0 and doesn't go to 2500.
  bar->OnPointerDownCallback.Emit();
  Settle(10);
  EXPECT_EQ(view->elementViewPosition().y, 0) << "a held scroll bar ends it";
  bar->OnPointerUpCallback.Emit();
}

TEST_F(DynamicElementsTest, APressThatCameToNothingDoesNotHoldIt) {
  Fill(100);
  auto& button = SceneObject::Create("button", &view->viewport->Object());
  button.Add<engine::RectTransform>();
  button.Add<Blocker>();
  // The button takes the press but can't act on it. The list must still notice that the finger is
  // up again, or it would count as held and refuse to move.
  button.Add<ButtonEx>().SetInteractable(false);
  for (const auto phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended}) {
    input.BeginFrame();
    input.TellTouch(0, phase, {568, 320});
    Settle(1);
    input.BeginFrame();
  }
  view->SetFocus(20, 0);
  Settle(2);
  EXPECT_EQ(view->elementViewPosition().y, 1000);
}

TEST_F(DynamicElementsTest, TellsWhereItStops) {
  view->elementSnapCheckListener = this;
  Fill(100);
  Settle(5);
  // Told once for a standstill, not again in each frame that follows; the next scroll brings the
  // second.
  EXPECT_EQ(stops, 1);
  ScrollTo(100);
  EXPECT_EQ(stops, 2);
}

TEST_F(DynamicElementsTest, ComesRound) {
  view->isLoop = view->horizontal = true;
  view->vertical = false;
  view->ClearElements();
  Vector2 total{0}, place{0};
  for (int i = 0; i < 2; i++) view->AddElementPositionMove(1, total, place, i);
  view->ApplyElements(total);
  Settle(2);
  // Two elements of 100 make a round of 200. One is too short for a view of 300, so there are two:
  // 400.
  EXPECT_EQ(view->content->SizeDelta().x, 400) << "whole rounds that fill the view";
  EXPECT_EQ(Seen(), "0@0 1@100 0@200 1@300 ");
  view->content->SetAnchoredPosition({30, 0});
  Settle(2);
  // Moved past its start, the content jumps back by its whole width: 30 - 400 = -370. As the
  // rounds are alike, the jump can't be seen.
  EXPECT_EQ(view->content->AnchoredPosition().x, -370);
  EXPECT_EQ(Seen(), "1@-70 0@30 1@130 0@230 ");
}

TEST_F(DynamicElementsTest, GrowsWithItsText) {
  auto& text = SceneObject::Create("text", canvas.gameObject.Get()).Add<TextEx>();
  text.Rectangle().SetSizeDelta({200, 20});
  text.SetText("one line");
  Vector2 total{0}, place{0};
  view->ClearElements();
  view->AddElementStretchTextPositionMove(0, total, place, text, "two\nlines");
  // The text box is 20 high and two lines need more, so the element outgrows the 50 of its
  // template.
  EXPECT_GT(place.y, 60);
  EXPECT_EQ(total.y, place.y);
  // The text is kept with the element, so that an instance can show it later.
  EXPECT_EQ(view->elements[0].obj.Get<std::string>(), "two\nlines");
  const float first = place.y;
  view->AddElementStretchTextPositionMove(0, total, place, text, "");
  EXPECT_EQ(place.y - first, 50) << "never smaller than its template";
}

TEST_F(DynamicElementsTest, RowsStayAsWideAsTheView) {
  constexpr int row = 2;
  Vector2 total{0}, place{0};
  // The model number also serves as the id. The second element has a fixed width and shows that
  // just the stretched one follows the view.
  for (const int model : {row, 0}) view->AddElementPositionMove(model, total, place, model);
  view->ApplyElements(total);
  Settle(2);
  for (const float width : {420.0f, 250.0f}) {
    view->viewport->SetSizeDelta({width, 200});
    Settle(2);
    EXPECT_EQ(view->GetModelElementSize(row).x, width) << "for those that are still to come";
    for (const auto& [at, instance] : view->elementInstances()) {
      // Instances that already exist have to follow too: 420 and then 250 for the row, while the
      // other stays at 300.
      EXPECT_EQ(instance->Get<engine::RectTransform>()->Size().x, instance->modelIndex == row ? width : 300);
    }
  }
}

TEST_F(DynamicElementsTest, AViewOfAnotherSizeShowsTheSameElements) {
  Fill(20);
  ScrollTo(800); // its end
  const auto resize = [this](float height) {
    view->viewport->SetSizeDelta({300, height});
    Settle(2);
  };
  const std::string atEnd = Seen();
  resize(300);
  // The end stays the end: a view of 300 shows the content from 700 on, so 14 is at the top.
  EXPECT_EQ(Seen(), "13@-50 14@0 15@50 16@100 17@150 18@200 19@250 ");
  resize(200);
  EXPECT_EQ(Seen(), atEnd);

  // The elements become twice as high while the list is scrolled to 800. Element 800 / 50 = 16 was
  // at the top and has to stay there, which now means scrolling to 1600.
  view->viewport->SetSizeDelta({100, 200}); // its owner finds room for half as many side by side
  view->ClearElements();
  Vector2 total{0};
  for (int i = 0; i < 20; i++) view->AddElement(0, total, {0, float(i) * 100}, i, {}, {100, 100});
  view->ApplyElements(total);
  Settle(2);
  EXPECT_EQ(Seen(), "15@-100 16@0 17@100 18@200 ");
}

TEST_F(DynamicElementsTest, WhatIsLaidOutAnewStaysInItsInstance) {
  Fill(20);
  // A copy, taken before the list is cleared and filled again. The visible elements keep their
  // places, so the same instances must come back at them.
  const auto before = view->elementInstances();
  Fill(21);
  EXPECT_EQ(view->elementInstances(), before);
}

} // namespace
