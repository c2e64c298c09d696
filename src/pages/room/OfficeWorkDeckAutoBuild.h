#pragma once

#include "engine/base/Ref.h"
#include "ui/navigation/Page.h"

// Chooses by itself who goes to the order that is chosen: those who make a great success most likely, or first those
// who are good at such work.
class OfficeWorkDeckAutoBuild : public Page {
 public:
  enum class AutoBuildType { Rate, Skill };
  // What it is opened with. Where cards are chosen one by one, the player has still to agree to the choice.
  enum class EditDeckType { All, EditOnly };

  engine::Ref<SwitcherGroup> swt_Type;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(OfficeWorkDeckAutoBuild, Page)

 private:
  void Choose() const;

  AutoBuildType autoBuildType_ = AutoBuildType::Rate;
  EditDeckType editDeckType_ = EditDeckType::All;
};
