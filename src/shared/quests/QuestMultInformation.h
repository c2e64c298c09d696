#pragma once

#include <string_view>

#include "shared/dialogs/CommonDialog.h"

// Says that a co-op battle gives less without stamina, and asks whether to go all the same. The player may have it keep
// silent until the next day, for the usual quests and for floods.
class QuestMultInformation : public CommonDialog {
 public:
  static constexpr std::string_view SKIP_KEY = "quest_multi_info";
  static constexpr std::string_view EVENT_FLOOD_COOP_SKIP_KEY = "quest_multi_info_event_flood_coop";

  static bool CanSkip(bool isEventFloodCoop); // it keeps silent
  static void SetCanSkip(bool canSkip, bool isEventFloodCoop);

  engine::Ref<engine::SceneObject> go_On; // the tick

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(QuestMultInformation, CommonDialog)

 private:
  bool isEventFloodCoop_ = false;
};
