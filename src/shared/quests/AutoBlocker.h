#pragma once

#include <utility>
#include <vector>

#include "shared/dialogs/CommonMessage.h"
#include "ui/navigation/Page.h"

// Lies over all pages while a co-op quest is played again and again, and tells how far it is. A touch asks whether to
// stop; the game waits meanwhile. AutoManager opens and closes it.
class AutoBlocker : public Page {
 public:
  engine::Ref<engine::Text> txt_Count;

  // What can be used meanwhile lies above it: stamps, and how the battle plays itself. Nothing happens without one.
  static void Raise(const engine::Ref<engine::Component>& menu);
  static void LowerAll(); // what was raised lies below it again

  void OnFrame() override;
  bool OnEvent(PageEvent& ev) override;
  void OnTeardown() override;

  COMPONENT_CLASS(AutoBlocker, Page)

 private:
  static AutoBlocker* Opened();
  void AskToStop();
  void Lower();

  std::pair<int32_t, int32_t> shown_{-1, -1};
  std::vector<engine::Ref<engine::SceneObject>> raised_;
};

// The question whether to stop.
class AutoCoopCancel : public CommonMessage {
 public:
  engine::Ref<engine::Text> txt_Count;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(AutoCoopCancel, CommonMessage)
};
