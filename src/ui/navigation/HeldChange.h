#pragma once

#include <string>

#include "ui/navigation/PageEvent.h"

class PageBase;

// A change of pages that waits for the player's word: it is given up, and done again once they agree.
class HeldChange {
 public:
  void Hold(PageBase& page, const engine::Callback<void()>& ask); // in the page's OnQueryFinal
  void GoOn();

 private:
  std::string page_;
  PageEvent::Var event_;
};
