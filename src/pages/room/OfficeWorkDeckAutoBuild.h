#pragma once

#include "engine/base/Ref.h"
#include "ui/navigation/Page.h"

class SwitcherGroup;

// Chooses by itself who goes to the order that is chosen: those who make a great success most likely, or first those
// who are good at such work.
class OfficeWorkDeckAutoBuild : public Page {
 public:
  enum class AutoBuildType { Rate, Skill };

  engine::Ref<SwitcherGroup> swt_Type;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(OfficeWorkDeckAutoBuild, Page)

 private:
  void Choose() const;

  AutoBuildType autoBuildType_ = AutoBuildType::Rate;
};
