/*
 * A page with tabs whose titles and texts are shared by all modes and rewritten on each change of
 * tab.
 */
#pragma once

#include <vector>

#include "engine/base/Signal.h"
#include "ui/navigation/Page.h"

class ToggleEx;
namespace engine {
class Text;
}

// Explains the two difficulties with which the event can begin.
class RecaptureBattleModeDetail : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  std::vector<engine::Ref<ToggleEx>> tgl_Tabs;
  // Paired by index with txt_Infos; titles beyond its end have no text.
  std::vector<engine::Ref<engine::Text>> txt_InfoTitles;
  std::vector<engine::Ref<engine::Text>> txt_Infos;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleModeDetail, Page)

 private:
  void UpdateDisplay(int mode);

  std::vector<engine::Connection> tabs_;
};
