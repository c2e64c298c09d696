#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Component.h"
#include "ui/WidgetClasses.h"

class CardList;
class CharacterSortItem;

// By what lists of cards are sorted, and in which direction.
class CharacterSort : public engine::Component {
 public:
  using Lists = std::vector<std::shared_ptr<CardList>>;

  engine::Ref<Switcher> swt_Order; // upwards, downwards
  std::vector<engine::Ref<CharacterSortItem>> items;
  engine::Ref<SwitcherGroup> swt_ites; // lets one of them be on

  void Initialize(const CardList& list, bool isCompetition);
  void OnEvent(const PageEvent& ev, const Lists& lists);

  COMPONENT_CLASS(CharacterSort, Component)

 private:
  void SelectKey(int32_t index, const Lists& lists);
};
