#pragma once

#include <vector>

#include "ui/navigation/Page.h"

class ICardInfo;

// What each limit break brings besides its tag.
class CharacterDetailBreakLimitDetail : public Page {
 public:
  std::vector<engine::Ref<class CharacterDetailBreakLimitDetailItem>> cmp_Lines;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(CharacterDetailBreakLimitDetail, Page)
};

class CharacterDetailBreakLimitDetailItem : public engine::Component {
 public:
  int32_t __LimitBreakCount = 0; // the step that the line tells of
  engine::Ref<engine::Text> txt_Text;

  void Set(const ICardInfo& card);

  COMPONENT_CLASS(CharacterDetailBreakLimitDetailItem, Component)
};
