#include "engine/objects/MakeTemplate.h"
#include "engine/ui/PointerEventData.h"
#include "engine/ui/RectTransform.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "tests/ui/navigation/PageDesk.h"

namespace {

struct QuestChapterScrollListTest : PageDesk {
  QuestChapterScrollListTest() {
    list.content = &engine::SceneObject::Create("content", &list.Object()).Add<engine::RectTransform>();
    chapter->GetOrAdd<engine::RectTransform>().SetSizeDelta({100, 200});
    auto& card = chapter->Add<QuestChapterScrollListItemBase>();
    card.minWidth = 100;
    card.maxWidth = 250;
  }
  static QuestChapterScrollList& MakeList() {
    const CanvasItem canvas = UISystemManager::instance()->canvasContainer->Get("page", 5, true, true);
    auto& object = engine::SceneObject::Create("chapters", canvas.gameObject.Get());
    object.Add<engine::RectTransform>().SetSizeDelta({300, 200});
    return object.Add<QuestChapterScrollList>();
  }

  QuestChapterScrollList& list = MakeList();
  const std::unique_ptr<engine::SceneObject> chapter = engine::SceneObject::CreateTemplate("chapter");
};

TEST_F(QuestChapterScrollListTest, TheLastChapterOfALongStoryComesIntoFocusOnceItIsThere) {
  std::vector<int> made;
  list.Initialize(61, chapter.get(),
                  {&list, [&made](int index, QuestChapterScrollListItemBase&) { made.push_back(index); }});
  list.FocusIndex(60, true);
  EXPECT_EQ(list.ItemCount(), 61);
  EXPECT_LT(made.size(), 61u) << "all in one frame take too long";
  Settle(15);
  EXPECT_EQ(made.size(), 61u);
  EXPECT_FALSE(list.isBuilding());
  EXPECT_EQ(list.listItems[60]->GetLayoutRect()->SizeDelta().x, 250);
  EXPECT_EQ(list.listItems[0]->GetLayoutRect()->SizeDelta().x, 100);

  list.Initialize(61, chapter.get(), {});
  list.DeleteListItemAll(); // while more are to come
  Settle(15);
  EXPECT_EQ(list.ItemCount(), 0);
}

TEST_F(QuestChapterScrollListTest, ATouchpadGoesOnByAsManyChaptersAsAWheel) {
  list.Initialize(5, chapter.get(), {});
  engine::PointerEventData wheel;
  const auto turn = [&](float notches, int times) {
    wheel.scrollDelta = {0, notches};
    for (int i = 0; i < times; i++) list.OnScroll(wheel);
    return list.focusIndex;
  };
  EXPECT_EQ(turn(-1, 1), 1);
  EXPECT_EQ(turn(-0.25f, 4), 2);
  EXPECT_EQ(turn(-1, 9), 4);
  EXPECT_EQ(turn(0.25f, 4), 3);
}

} // namespace
