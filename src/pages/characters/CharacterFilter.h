#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Component.h"
#include "ui/WidgetClasses.h"

class CardList;
class CharacterFilterItem;

// Which cards lists show, and how many that are.
class CharacterFilter : public engine::Component {
 public:
  using Lists = std::vector<std::shared_ptr<CardList>>;

  engine::Ref<engine::Text> txt_Result;
  std::vector<engine::Ref<CharacterFilterItem>> items;

  CharacterFilterItem* skillTagNameItem() const; // the one with a word; null where there is none

  void Initialize(const Lists& lists);
  void OnEvent(const PageEvent& ev, const Lists& lists);
  void SearchSkillTagName(const Lists& lists); // the word has changed

  COMPONENT_CLASS(CharacterFilter, Component)

 private:
  void Reset(const Lists& lists);
  void Toggle(CharacterFilterItem& item, const Lists& lists);
  void ShowCount(const Lists& lists);
};
