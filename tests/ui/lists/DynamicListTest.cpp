#include "engine/objects/MakeTemplate.h"
#include "engine/ui/PointerEventData.h"
#include "tests/ui/navigation/PageDesk.h"
#include "ui/lists/DynamicListEx.h"

namespace {

class NotingRow : public DynamicListItemBase {
 public:
  static inline int bound = 0;
  void UpdateItem(int, int, int) override { bound++; }
  COMPONENT(NotingRow, DynamicListItemBase)
};

// A list of 300 x 200 whose cells measure 100 x 50.
struct DynamicListTest : PageDesk {
  DynamicListTest() {
    canvas = UISystemManager::instance()->canvasContainer->Get("page", 5, true, true);
    auto& object = engine::SceneObject::Create("list", canvas.gameObject.Get());
    object.Add<engine::RectTransform>().SetSizeDelta({300, 200});
    list = &object.Add<DynamicList>();
    auto& view = engine::SceneObject::Create("view", &object).Add<engine::RectTransform>();
    list->viewport = &view;
    list->content = &engine::SceneObject::Create("content", &view.Object()).Add<engine::RectTransform>();
    list->OnCreated();
    row->GetOrAdd<engine::RectTransform>().SetSizeDelta({100, 50});
    row->Add<NotingRow>();
    list->settings.itemTemplate = row.get();
    list->settings.constraintCount = 1;
    NotingRow::bound = 0;
  }

  void Fill(int count) {
    DynamicListEx::Initialize(*list, count);
    Settle(2);
  }
  // The indexes that are seen, in their order, and whether each stands where it belongs.
  std::string Seen() {
    std::map<int, bool> seen;
    for (const auto& item : list->GetItemList()) {
      if (!item->Object().IsActive()) continue;
      const engine::Vector2 place = list->listInfo().PlaceOf(item->nowIndex);
      const engine::Vector3 own = item->Object().LocalPosition();
      const bool isThere = list->isLoop || own == engine::Vector3(place.x + 50, place.y - 25, 0);
      seen[item->nowIndex] = isThere && !seen.contains(item->nowIndex);
    }
    std::string text;
    for (const auto& [index, isThere] : seen) text += std::to_string(index) + (isThere ? " " : "! ");
    return text;
  }
  void ScrollTo(float x, float y) {
    list->content->SetAnchoredPosition({x, y});
    Settle(2);
  }

  CanvasItem canvas;
  DynamicList* list;
  std::unique_ptr<engine::SceneObject> row = engine::SceneObject::CreateTemplate("row");
};

TEST_F(DynamicListTest, MakesOnlyTheRowsThatAreSeen) {
  list->isSnap = false; // halves of cells are seen, too
  Fill(2000);
  EXPECT_EQ(list->GetItemList().size(), 5u);
  EXPECT_EQ(Seen(), "0 1 2 3 ");
  EXPECT_EQ(list->content->SizeDelta(), engine::Vector2(100, 100000));
  ScrollTo(0, 125);
  EXPECT_EQ(Seen(), "2 3 4 5 6 ");
  ScrollTo(0, 90000); // at once over most of them
  EXPECT_EQ(Seen(), "1800 1801 1802 1803 ");
  ScrollTo(0, 0);
  EXPECT_EQ(Seen(), "0 1 2 3 ");

  const int before = NotingRow::bound;
  Settle(10);
  EXPECT_EQ(NotingRow::bound, before) << "a list at rest binds nothing";
  Fill(2);
  EXPECT_EQ(Seen(), "0 1 ");
  Fill(0);
  EXPECT_EQ(Seen(), "");
  Fill(5);
  EXPECT_EQ(Seen(), "0 1 2 3 ");
}

TEST_F(DynamicListTest, FillsBothWays) {
  list->settings.constraintCount = 3;
  Fill(11);
  EXPECT_EQ(list->listInfo().real, (ListCell{3, 4}));
  EXPECT_EQ(Seen(), "0 1 2 3 4 5 6 7 8 9 10 ");

  list->horizontal = true;
  list->vertical = false;
  list->settings.direction = DynamicList::Direction::TopToBottom;
  list->settings.constraintCount = 2;
  Fill(100);
  ScrollTo(-250, 0);
  EXPECT_EQ(Seen(), "4 5 6 7 8 9 10 11 ");
}

TEST_F(DynamicListTest, GoesToACell) {
  list->FocusIndex(3, true);
  Fill(20);
  list->FocusIndex(10, true);
  Settle(2);
  EXPECT_EQ(Seen(), "10 11 12 13 ");
  list->FocusIndex(5, false);
  Settle(1);
  list->FocusIndex(9, false); // it keeps to where it is going
  Settle(10);
  EXPECT_EQ(Seen(), "5 6 7 8 ");
  list->FocusIndex(19, true);
  Settle(2);
  EXPECT_EQ(Seen(), "16 17 18 19 ") << "not beyond the end";
  DynamicListEx::Initialize(*list, 20);
  list->FocusIndex(7, true); // waits until the list is built
  Settle(2);
  EXPECT_EQ(Seen(), "7 8 9 10 ");
  DynamicListEx::Initialize(*list, 20);
  list->FocusIndexTail(19, true); // this one too
  Settle(2);
  EXPECT_EQ(Seen(), "16 17 18 19 ");

  list->FocusIndex(0, true);
  Settle(1);
  EXPECT_EQ(Seen(), "0 1 2 3 ");
  DynamicListEx::Initialize(*list, 20);
  list->FocusIndex(7, true);
  Settle(1);
  list->FocusIndex(0, true); // another one wants it back at the start
  Settle(1);
  EXPECT_EQ(Seen(), "0 1 2 3 ");
  list->FocusIndex(7, true);
  Settle(1);
  list->settings.isRepositionWhenInitialize = false;
  Fill(9);
  EXPECT_EQ(Seen(), "5 6 7 8 ") << "stays as far as there are rows";
}

TEST_F(DynamicListTest, FitsAViewOfAnotherSize) {
  list->isSnap = false; // halves of cells are seen, too
  Fill(50);
  ScrollTo(0, 500);
  EXPECT_EQ(Seen(), "10 11 12 13 ");
  const auto resize = [this](float width, float height) {
    list->Get<engine::RectTransform>()->SetSizeDelta({width, height});
    Settle(2);
  };
  resize(300, 400);
  EXPECT_EQ(Seen(), "10 11 12 13 14 15 16 17 ");
  resize(300, 100);
  EXPECT_EQ(Seen(), "10 11 ");
  resize(300, 200);
  EXPECT_EQ(Seen(), "10 11 12 13 ");
  ScrollTo(0, 2300);
  resize(300, 400);
  EXPECT_EQ(Seen(), "42 43 44 45 46 47 48 49 ") << "not beyond the end";
  resize(300, 200);
  EXPECT_EQ(Seen(), "46 47 48 49 ") << "as before";
  resize(300, 2500);
  list->FocusIndex(20, true); // all are seen
  resize(300, 200);
  EXPECT_EQ(Seen(), "20 21 22 23 ");
  list->FocusIndex(30, false);
  resize(300, 100);
  EXPECT_EQ(Seen(), "30 31 ") << "on its way there";
  resize(300, 200);

  list->settings.fillsWidth = true; // 2 columns, then 3
  resize(200, 200);
  Fill(50);
  ScrollTo(0, 500);
  EXPECT_EQ(Seen(), "20 21 22 23 24 25 26 27 ");
  resize(300, 200);
  EXPECT_EQ(Seen(), "18 19 20 21 22 23 24 25 26 27 28 29 ");
}

TEST_F(DynamicListTest, StandsAtOnceWhereItsOwnerPutsIt) {
  Fill(50);
  list->FocusIndex(40, false);
  Settle(1);
  list->FocusIndex(10, true);
  Settle(20);
  EXPECT_EQ(Seen(), "10 11 12 13 ");
}

TEST_F(DynamicListTest, ShowsAllRowsThoughItsViewWasHigherForAMoment) {
  DynamicListEx::Initialize(*list, 50);
  for (const float height : {400.0f, 200.0f}) {
    list->Get<engine::RectTransform>()->SetSizeDelta({300, height});
    Settle(1);
  }
  Settle(1);
  EXPECT_EQ(Seen(), "0 1 2 3 ");
}

TEST_F(DynamicListTest, ANotchOfTheWheelIsARow) {
  Fill(20);
  engine::PointerEventData wheel;
  const auto turn = [&](float notches) {
    wheel.scrollDelta = {0, notches};
    list->OnScroll(wheel);
  };
  for (int i = 0; i < 3; i++) turn(-1); // faster than it moves
  Settle(20);
  EXPECT_EQ(Seen(), "3 4 5 6 ");
  turn(-.5f);
  turn(-.5f);
  turn(1);
  turn(1);
  Settle(20);
  EXPECT_EQ(Seen(), "2 3 4 5 ");
  turn(-99);
  Settle(20);
  EXPECT_EQ(Seen(), "16 17 18 19 ");
}

TEST_F(DynamicListTest, StopsAtWholeCells) {
  Fill(20);
  ScrollTo(0, 130);
  Settle(20);
  EXPECT_EQ(list->content->AnchoredPosition().y, 150);
  std::string stops;
  list->OnStop = {list, [&] { stops += "stop "; }};
  ScrollTo(0, 120);
  Settle(20);
  EXPECT_EQ(list->content->AnchoredPosition().y, 100);
  EXPECT_EQ(stops, "stop ");
}

TEST_F(DynamicListTest, ComesRound) {
  list->isSnap = false; // halves of cells are seen, too
  list->isLoop = true;
  list->horizontal = true;
  list->vertical = false;
  list->settings.constraintCount = 0;
  Fill(5);
  EXPECT_EQ(Seen(), "0 1 2 ");
  ScrollTo(-450, 0);
  EXPECT_EQ(Seen(), "0 1 2 4 ");
  ScrollTo(-500, 0);
  EXPECT_EQ(Seen(), "0 1 2 ");
  EXPECT_EQ(list->GetLoopCount(), 1);
  ScrollTo(150, 0);
  EXPECT_EQ(Seen(), "0 1 3 4 ");
  EXPECT_EQ(list->GetShowCenterIndex(), 0);
}

TEST_F(DynamicListTest, AFlickTurnsAPage) {
  list->snapType = DynamicList::SnapType::Cell;
  Fill(20);
  const auto letGo = [&](float place, float speed) {
    list->content->SetAnchoredPosition({0, place});
    list->velocity.y = speed;
    Settle(10);
    return list->content->AnchoredPosition().y;
  };
  EXPECT_EQ(letGo(110, 600), 150);
  EXPECT_EQ(letGo(140, -600), 100);
  EXPECT_EQ(letGo(110, 50), 100) << "a slow one ends at the nearest";
}

TEST_F(DynamicListTest, TheOtherFingerStillHoldsIt) {
  list->inertia = false;
  Fill(20);
  const auto holding = std::make_shared<engine::PointerEventData>();
  const auto tapping = std::make_shared<engine::PointerEventData>();
  tapping->pointerId = 1;
  list->OnInitializePotentialDrag(*holding);
  list->OnBeginDrag(*holding);
  list->OnInitializePotentialDrag(*tapping);
  list->OnPointerUp(*tapping);
  ScrollTo(0, 120);
  Settle(20);
  EXPECT_EQ(list->content->AnchoredPosition().y, 120);
  list->OnEndDrag(*holding);
  Settle(20);
  EXPECT_EQ(list->content->AnchoredPosition().y, 100);
}

TEST_F(DynamicListTest, WhatIsShownNextBeginsAtItsStart) {
  const auto startsOver = [&](auto showNext) {
    Fill(20);
    list->FocusIndex(10, false);
    Settle(1);
    EXPECT_TRUE(list->isMove());
    showNext();
    Settle(20);
    return Seen() == "0 1 2 3 ";
  };
  EXPECT_TRUE(startsOver([&] { list->ResetScroll(); }));
  EXPECT_TRUE(startsOver([&] {
    Fill(0);
    EXPECT_FALSE(list->isMove());
    Fill(20);
  }));
}

TEST_F(DynamicListTest, WhatHasChangedStaysWhereThePlayerWas) {
  Fill(20);
  list->FocusIndex(10, true);
  const auto seenAmong = [this](int count) {
    DynamicListEx::Update(*list, count);
    Settle(20);
    return Seen();
  };
  for (const int count : {20, 19, 300}) EXPECT_EQ(seenAmong(count), "10 11 12 13 ") << count;
  EXPECT_EQ(seenAmong(12), "8 9 10 11 ") << "as far as there are rows";
  EXPECT_EQ(seenAmong(2), "0 1 ");
  EXPECT_EQ(seenAmong(20), "0 1 2 3 ") << "though some of them are made anew";
}

TEST_F(DynamicListTest, AWindowWhoseEdgeIsDraggedTurnsNoPage) {
  constexpr int page = 40;
  const auto fit = [this](float height) { // each page fills the view
    list->Get<engine::RectTransform>()->SetSizeDelta({300, height});
    list->settings.SetCustomItemSize(300, height);
  };
  fit(200);
  Fill(50);
  list->FocusIndex(page, true);
  Settle(20);
  std::set<int> seen;
  list->OnStop = {list, [&] { seen.insert(list->GetShowCenterIndex()); }};
  for (float height = 204; height < 240; height += 4) {
    fit(height);
    Settle(1);
  }
  Settle(20);
  EXPECT_EQ(seen, std::set{page});
}

TEST_F(DynamicListTest, IsFilledBeforeItIsFirstShown) {
  auto& tab = engine::SceneObject::Create("tab", canvas.gameObject.Get());
  tab.SetActive(false);
  list = engine::SceneObject::Clone(list->Object(), &tab).Get<DynamicList>();
  Fill(6);
  Fill(6);
  tab.SetActive(true);
  Settle(2);
  EXPECT_EQ(Seen(), "0 1 2 3 ");
  ScrollTo(0, 100);
  EXPECT_EQ(Seen(), "2 3 4 5 ");
}

} // namespace
