#pragma once

#include "ui/navigation/Page.h"

// The system page that shows that the game waits. Opened and closed by these functions, once however often it is asked
// for.
class Indicator : public Page {
 public:
  // on_open runs when it is shown; at once when it is open already.
  static void Open(const engine::Callback<void()>& on_open = {});
  static void Close();

  void OnPageStart() override;

  COMPONENT(Indicator, Page)

 private:
  static inline engine::Callback<void()> onOpen_;
};
