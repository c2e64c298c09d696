#pragma once

#include <string_view>

#include "core/objects/ComponentSingleton.h"
#include "records/enums/Users.h"

// Leads new players through the game, step by step, and explains a page when it is first seen.
class TutorialManager : public ComponentSingleton<TutorialManager> {
 public:
  static constexpr int FIRST_VIEW_SUB_TUTORIAL_PARAM = -1;

  bool isTutorial() const { return false; }
  bool isPlayTutorial() const { return false; }
  bool isPlaySubTutorial() const { return false; }
  // Starts what explains a page; false when there is nothing to explain, the callback then runs at once.
  bool CheckSubTutorial(std::string_view /*page_name*/, int /*param*/ = FIRST_VIEW_SUB_TUTORIAL_PARAM,
                        const engine::Callback<void()>& cb = {}) {
    cb();
    return false;
  }
  // Whether something can't be used before its tutorial is over.
  bool IsContentLock(TutorialType /*type*/) const { return false; }

  COMPONENT(TutorialManager, ComponentSingleton<TutorialManager>)
};
