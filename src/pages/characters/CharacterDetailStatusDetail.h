#pragma once

#include <vector>

#include "records/enums/Cards.h"
#include "ui/navigation/Page.h"

class CharacterStatusDetailParam;
class ICardInfo;

// Every value of a card. It is opened with the card, and whether it is shown fully grown.
class CharacterDetailStatusDetail : public Page {
 public:
  std::vector<engine::Ref<CharacterStatusDetailParam>> cmp_StatusDetailParams;
  engine::Ref<engine::SceneObject> go_StatusMaxMessage;
  engine::Ref<engine::Text> txt_MaxStatusMessage;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(CharacterDetailStatusDetail, Page)
};

// One of them: without what the character's rank adds, which stands beside it.
class CharacterStatusDetailParam : public engine::Component {
 public:
  StatusType statusType{};
  engine::Ref<engine::Text> txt_StatusName;
  engine::Ref<engine::Text> txt_CardPureStatus;
  engine::Ref<engine::Text> txt_CpBonus;
  engine::Ref<engine::Text> txt_RuneValue; // these two stay hidden
  engine::Ref<engine::Text> txt_RuneRate;

  void InitStatusDetail(const ICardInfo& cardInfo, bool isMax);

  COMPONENT_CLASS(CharacterStatusDetailParam, Component)
};
