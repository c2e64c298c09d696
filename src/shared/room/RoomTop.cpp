#include "shared/room/RoomTop.h"

#include "sound/SoundManagerEx.h"
#include "ui/tweens/TweenGroup.h"

engine::Task<> RoomTop::OnInitialize(PageEvent& ev) {
  if (twn_TabCursorPos) twn_TabCursorPos->SetEnabled(false);
  if (twn_TabCursorSize) twn_TabCursorSize->SetEnabled(false);
  return Page::OnInitialize(ev);
}

bool RoomTop::OnEvent(PageEvent& ev) {
  constexpr float cursorTime = 0.2f;
  if (ev.name != "tab") return Page::OnEvent(ev);
  SetActiveCursor(ev.id, cursorTime);
  SetActiveButton(ev.id);
  return true;
}

void RoomTop::SetActiveButton(int index) {
  const auto show = [](const std::vector<engine::Ref<engine::SceneObject>>& objects, size_t i, bool isShown) {
    if (i < objects.size() && objects[i]) objects[i]->SetActive(isShown);
  };
  for (size_t i = 0; i < t_Tabs.size(); i++) {
    const bool isActive = int(i) == index;
    show(t_TabOns, i, isActive);
    show(t_TabOffs, i, !isActive);
    show(t_TabGroup, i, isActive);
    TweenGroup* group = isActive && i < t_TabGroup.size() && t_TabGroup[i] ? t_TabGroup[i]->Get<TweenGroup>() : nullptr;
    if (!group || group->isPlaying()) continue;
    group->PlayTweens();
    group->UpdateImmediate();
  }
  const int before = std::exchange(lastTagIndex_, index);
  if (before != index && before != -1) SoundManagerEx::instance()->PlaySE(TabChangeSE); // the first tab opens silently
  OnChangeActiveUI(index);
}

void RoomTop::SetActiveCursor(int index, float time) {
  if (!twn_TabCursorPos || size_t(index) >= t_Tabs.size() || !t_Tabs[index]) return;
  engine::SceneObject& cursor = twn_TabCursorPos->Object();
  const engine::Vector3 place = cursor.Parent()->ToLocal(t_Tabs[index]->Object().Position());
  if (time <= 0) return cursor.SetLocalPosition(place);
  TweenAction& move = twn_TabCursorPos->tween;
  move.from = cursor.LocalPosition();
  move.to = place;
  move.duration = time;
  twn_TabCursorPos->SetEnabled(true);
  twn_TabCursorPos->Play();
}
