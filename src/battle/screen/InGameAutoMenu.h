#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

class InGameManager;

// How the battle plays itself: whom it aims at, and when it uses which skills. Each button goes on to its next choice;
// the player's options keep them.
class InGameAutoMenu : public engine::Component {
 public:
  struct ButtonDesc {
    std::vector<int32_t> values; // the choices, each an entry of the texts below
    std::string nameKey;
    engine::Ref<TextEx> txt_Name;

    DESCRIBED_IN_SOURCE(ButtonDesc)
  };

  engine::Ref<engine::CanvasGroup> cvs_Group;
  ButtonDesc targetDesc;
  ButtonDesc assistDesc;
  ButtonDesc specialDesc;
  ButtonDesc tensionNormalDesc;
  ButtonDesc tensionSpecialDesc;
  engine::Ref<engine::SceneObject> go_TensionLock;
  engine::Ref<ButtonEx> btn_ToggleButton;

  void Initialize(InGameManager& battle);
  bool OnEvent(PageEvent& ev); // true when it was for the menu
  void OnUpdateAuto();
  static void PresetOpenMenuSlide() { isOpenedMenu_ = true; } // it is open when it is shown next

  // What follows a choice; the first one after a value that is none of them.
  static int32_t NextValue(const std::vector<int32_t>& values, int32_t value);

  COMPONENT_CLASS(InGameAutoMenu, Component)

 private:
  struct Button {
    std::string_view event;
    ButtonDesc InGameAutoMenu::*desc;
    int32_t (*get)();
    void (*set)(int32_t value);
  };
  static const std::vector<Button>& Buttons();

  void UpdateButtons();
  void PlaySlideMenu(bool isAtOnce);
  void PlayToggleButton(bool isVisible, bool isAtOnce);

  static inline bool isOpenedMenu_ = true; // stays from battle to battle

  engine::Ref<InGameManager> manager_;
  engine::Ref<TweenGroup> slide_;
};
