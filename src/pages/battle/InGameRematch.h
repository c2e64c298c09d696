#pragma once

#include <cstdint>
#include <string>

#include "records/enums/Battle.h"
#include "ui/navigation/Page.h"

// Asks after a battle whether to fight it once more, and says what that takes. The result, from which it was opened,
// sees to the battle.
class InGameRematch : public Page {
 public:
  engine::Ref<TextEx> txt_Message;
  engine::Ref<engine::SceneObject> go_Cost1; // stamina or plays
  engine::Ref<TextEx> txt_StaminaType;
  engine::Ref<TextEx> txt_StaminaBefore;
  engine::Ref<TextEx> txt_StaminaAfter;
  engine::Ref<engine::SceneObject> go_Cost2; // the tickets that floods take
  engine::Ref<TextEx> txt_Cost2Name;
  engine::Ref<TextEx> txt_Cost2NumBefore;
  engine::Ref<TextEx> txt_Cost2NumAfter;
  engine::Ref<SplitAlphaImage> img_Cost2Icon;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  // What the player has of something now and afterwards, as the page tells it.
  struct Cost {
    static constexpr int64_t none = -1;

    int64_t held = 0;
    int64_t used = 0;
    int64_t least = none; // that can be left
    int64_t most = none;  // that one can have

    std::string Before() const { return PointText(held); }
    std::string After() const;

   private:
    std::string PointText(int64_t point) const;
  };

  COMPONENT_CLASS(InGameRematch, Page)

 private:
  void SetupStory();
  void SetupCoop();
  void SetupFlood();
  void ShowCost(const std::string& name, const Cost& cost);
  void RematchStory();

  WorkerType workerType_{};
};
