/*
 * Builds a result panel by hand, with one fading motion to show it and one to hide it, and checks
 * that it is fully visible after a single frame longer than the motion.
 */
#include "battle/result/InGameBattleResultPanel.h"
#include "engine/ui/CanvasGroup.h"
#include "tests/ui/navigation/PageDesk.h"
#include "ui/tweens/TweenGroup.h"

namespace {

struct ResultPanelTest : PageDesk {
  ResultPanelTest() {
    CanvasItem canvas = UISystemManager::instance()->canvasContainer->Get("page", 5, true, true);
    object = &engine::SceneObject::Create("panel", canvas.gameObject.Get());
    object->Add<engine::RectTransform>();
    group = &object->Add<engine::CanvasGroup>();
    AddMotion("Show", 0, 1, 0.2f);
    AddMotion("Hide", 1, 0, 0.12f);
    panel = &object->Add<InGameBattleResultPanel>();
    // The panel finds its motions on this object, which is also the one that carries them and the
    // CanvasGroup they fade.
    panel->go_Anim = object;
  }
  void AddMotion(const char* name, float from, float to, float seconds) {
    auto& motion = object->Add<TweenGroup>();
    motion.groupName = name;
    TweenAction& fade = motion.tweenArray.emplace_back(TweenAction::ActionType::UICanvasGroupAlpha);
    fade.from.x = from;
    fade.to.x = to;
    fade.duration = seconds;
  }

  engine::SceneObject* object;
  engine::CanvasGroup* group;
  InGameBattleResultPanel* panel;
};

} // namespace

TEST_F(ResultPanelTest, IsSeenEvenWhenItComesInALongFrame) {
  object->SetActive(false);
  object->SetActive(true);
  panel->Play(true);
  // One second in one frame, five times the 0.2 seconds of Show, so the motion never gets a frame
  // in between and has to land on its end value.
  clock.Pass(1);
  world.Frame();
  EXPECT_EQ(group->Alpha(), 1);
}
