#pragma once

#include <string>

#include "ui/navigation/PageEvent.h"

class PageBase;

// A change of pages that waits for the player's word: it is given up, and asked for once more when they agree. The page
// that asks has one as a member.
class HeldChange {
 public:
  void Hold(PageBase& page, const engine::Callback<void()>& ask); // in the page's OnQueryFinal
  void GoOn();

 private:
  std::string wish_; // a step back stays one
  PageEvent::Var event_;
};
