#pragma once

#include "ui/navigation/Page.h"

class SkillTag;

// What one skill tag does. It is opened with the SkillTagData.
class CommonSkillTagDetail : public Page {
 public:
  engine::Ref<SkillTag> cmp_SkillTag;
  engine::Ref<engine::Text> txt_SkillTagDetail;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(CommonSkillTagDetail, Page)
};
