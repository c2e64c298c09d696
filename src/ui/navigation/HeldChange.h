#pragma once

#include <string>

#include "engine/tasks/Task.h"
#include "ui/navigation/PageEvent.h"

class PageBase;

// A change of pages that waits for the player's word: it is given up, and asked for once more when they agree. The page
// that asks has one as a member.
class HeldChange {
 public:
  // Both in the page's OnQueryFinal. Who is led home by a new day has no choice: they are not asked whether they want
  // to leave. A page with work that would be lost keeps them from home instead, see GameManager.
  void Hold(PageBase& page, const engine::Callback<void()>& ask);
  void AskToLeave(PageBase& page, const engine::Callback<void()>& ask);
  void GoOn();

 private:
  std::string wish_; // a step back stays one
  PageEvent::Var event_;
  engine::TaskHandle asking_; // once, though the player may take several ways out in one frame
};
