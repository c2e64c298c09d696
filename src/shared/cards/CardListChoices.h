#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "records/enums/CardLists.h"
#include "ui/WidgetClasses.h"

// Where the player chooses the value that all cards show: what it is called, and its sign.
void ShowValueChoice(const engine::Ref<engine::Text>& name, const engine::Ref<ImageEx>& sign);

// One of the buttons by which lists of cards are sorted and filtered: on or off.
class CardListChoice : public engine::Component {
 public:
  engine::Ref<ButtonEx> btn_Toggle;
  engine::Ref<Switcher> swt_Toggle;
  engine::Ref<engine::Text> txt_On;
  engine::Ref<engine::Text> txt_Off;

  void SetLabel(const std::string& label);
  void SetClickId(int32_t id); // what its event tells
  bool IsOn() const;
  void SetOn(bool isOn);

  COMPONENT_CLASS(CardListChoice, Component)
};

class CharacterSortItem : public CardListChoice {
 public:
  CardSortType sortTyoe = CardSortType::Sizeof;

  COMPONENT(CharacterSortItem, CardListChoice, sortTyoe)
};

class CharacterFilterItem : public CardListChoice {
 public:
  CardFilterType filterType = CardFilterType::Sizeof;
  engine::Ref<engine::InputField> txt_filterName;
  bool inputWordFilter = false; // filters by what the player typed

  CardFilterType type() const { return filterType; }
  CardFilterTypeFlags filterTypeFlag() const {
    return static_cast<CardFilterTypeFlags>(1u << (static_cast<uint32_t>(filterType) % 32));
  }
  Switcher& switcher() const { return *swt_Toggle; }
  std::string inputText() const;
  bool isInputWordFilter() const { return inputWordFilter; }

  void SetDeckAutoBuildFilterItem(int32_t clickId, CardFilterTypeFlags flags);

  COMPONENT_CLASS(CharacterFilterItem, CardListChoice)
};
