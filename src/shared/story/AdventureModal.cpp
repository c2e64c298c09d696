/*
 * Keeps the holes in a dark layer over what a tutorial points at, and ends the layer when it is
 * touched or its targets are gone. Open gives a target to a free frame; each late frame the open
 * frames follow their targets and hand their holes to the shade. The object being active is itself
 * the sign that the modal still runs, so FinishModal ends it by switching the object off.
 */
#include "shared/story/AdventureModal.h"

#include <algorithm>

#include "engine/ui/RectTransform.h"
#include "shared/story/AdventureModalFrame.h"
#include "shared/story/AdventureShade.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageEvent.h"

COMPONENT_FIELDS(AdventureModal, img_Choice, cmp_ModalFrames, btn_Screen)

void AdventureModal::Open(engine::SceneObject& origin, bool with_arrow, bool is_usable) {
  SetupBefore();
  if (AdventureModalFrame* frame = FindUnusedModalFrame()) frame->Open(origin, with_arrow, is_usable);
}

void AdventureModal::SetupBefore() {
  // With any other limit, open frames stay and the next target takes a further one.
  if (modalFrameNum == 1) ClearModals();
}

AdventureModalFrame* AdventureModal::FindUnusedModalFrame() const {
  // A negative limit is raised to 0 before the cast, which would otherwise make it huge.
  const size_t most = std::min(cmp_ModalFrames.size(), size_t(std::max(0, modalFrameNum)));
  for (size_t i = 0; i < most; i++) {
    if (!cmp_ModalFrames[i]->isOpen()) return cmp_ModalFrames[i].Get();
  }
  return nullptr;
}

void AdventureModal::ClearModals() {
  for (const auto& frame : cmp_ModalFrames) frame->Close();
}

// A control that has gone can't be used any more: nobody waits for that.
void AdventureModal::OnLateFrame() {
  std::vector<engine::Rect> holes;
  bool isAnyGone = false;
  for (const auto& frame : cmp_ModalFrames) {
    if (!frame->isOpen()) continue;
    engine::Rect hole;
    frame->Follow(hole) ? holes.push_back(hole) : frame->Close();
    isAnyGone |= !frame->isOpen();
  }
  img_Choice->SetHoles(holes);
  // That window covers the lowest quarter, and what lies above the middle once it has gone up.
  const float height = Get<engine::RectTransform>()->Size().y;
  // With a height of 800 a hole must start below -200 and end below 100: one from -300 to 50
  // counts, one from -300 to 150 doesn't.
  isLightLow_ = std::ranges::any_of(
      holes, [height](const engine::Rect& hole) { return hole.y < height / -4 && hole.Max().y < height / 8; });
  // Asks for a frame closed just now, so a layer that never had a hole stays open.
  if (isAnyGone && holes.empty()) FinishModal();
}

void AdventureModal::SetupTimer(float timer) {
  if (timer <= 0) return;
  for (const auto& frame : cmp_ModalFrames) frame->SetInteractable(false);
}

void AdventureModal::FinishModal() {
  ClearModals();
  Object().SetActive(false);
}

void AdventureModal::SetEnabledScreenTap(bool is_enabled) {
  Show(btn_Screen, is_enabled);
}

void AdventureModal::SetEnabledHoleImage(bool is_enabled) {
  img_Choice->raycastTarget = is_enabled;
}

bool AdventureModal::OnEvent(PageEvent& ev) {
  if (ev.name != "ModalTap" && ev.name != "ModalScreen") return false;
  const auto touched = std::ranges::find_if(cmp_ModalFrames, [&ev](const auto& frame) {
    return ev.sender && frame->isOpen() && ev.sender->GetAbove<AdventureModalFrame>() == frame.Get();
  });
  // Must come before FinishModal, which closes the frames. A touch from outside the open frames
  // uses none and just ends the modal.
  if (touched != cmp_ModalFrames.end()) (*touched)->Use();
  FinishModal();
  return true;
}
