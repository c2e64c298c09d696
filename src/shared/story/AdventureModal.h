#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "game/story/script/IAdventureModal.h"

class AdventureModalFrame;
class AdventureShade;
class PageEvent;

// The dark that a tutorial lays over the page below, but for what it points at. The page of stories has one.
class AdventureModal : public engine::Component, public IAdventureModal {
 public:
  engine::Ref<AdventureShade> img_Choice;
  std::vector<engine::Ref<AdventureModalFrame>> cmp_ModalFrames;
  engine::Ref<engine::SceneObject> btn_Screen; // sends "ModalScreen": a touch anywhere

  void Init() override { Object().SetActive(true); }
  void Setup(engine::SceneObject& origin) override { Open(origin, true, true); }
  void SetupMask(engine::SceneObject& origin, bool with_arrow, bool is_focus) override {
    Open(origin, with_arrow, !is_focus);
  }
  void SetupToggle(engine::SceneObject& origin) override { Open(origin, true, true); }
  void SetupBefore();                                // a single hole makes room for the next one
  AdventureModalFrame* FindUnusedModalFrame() const; // null while all that may be open are
  void ClearModals();
  void SetupTimer(float timer) override;
  void FinishModal() override;
  bool WaitModal() override { return Object().IsActive(); }
  void SetEnabledScreenTap(bool is_enabled) override;
  void SetEnabledHoleImage(bool is_enabled) override;
  void SetColorHoleImage(bool) override {}
  // Whether what it lights reaches below the message window at the bottom of the screen.
  bool IsLightLow() const { return isLightLow_ && Object().IsActive(); }

  bool OnEvent(PageEvent& ev); // true when it was for this
  void OnLateFrame() override;

  COMPONENT_CLASS(AdventureModal, engine::Component)

 private:
  void Open(engine::SceneObject& origin, bool with_arrow, bool is_usable);

  bool isLightLow_ = false;
};
