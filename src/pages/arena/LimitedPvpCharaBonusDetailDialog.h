/*
 * Declares the dialog that lists the rules of the round and the row that shows one of them. The
 * page fills its list in OnPretreat, which calls Show on the rows.
 */
#pragma once

#include "pages/arena/LimitedPvpRules.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class SkillTag;

// The rules of the cup's round that make some people stronger.
class LimitedPvpCharaBonusDetailDialog : public Page {
 public:
  engine::Ref<DynamicList> lst_CharaBonusList;

  engine::Task<> OnPretreat(PageEvent& ev) override;

  COMPONENT_CLASS(LimitedPvpCharaBonusDetailDialog, Page)
};

class LimitedPvpCharaBonusDetailListItem : public FilledListItem {
 public:
  // These names are repeated in COMPONENT_FIELDS in the source, so rename them in both.
  engine::Ref<engine::SceneObject> go_ElementRoot;
  engine::Ref<ImageEx> img_Element;
  engine::Ref<engine::Text> txt_ElementName;
  engine::Ref<engine::SceneObject> go_SkillTagRoot;
  engine::Ref<SkillTag> cmp_SkillTag;
  engine::Ref<engine::Text> txt_Desc;

  void Show(const LimitedPvpRules::Rule& rule);

  COMPONENT_CLASS(LimitedPvpCharaBonusDetailListItem, FilledListItem)
};
