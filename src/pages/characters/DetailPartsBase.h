#pragma once

#include <memory>

#include "engine/objects/Component.h"
#include "shared/menus/HeaderTopics.h"

class CharacterDetailTop;
class ICardInfo;
class PageEvent;

// The base of the tabs on the page of a card.
class DetailPartsBase : public engine::Component {
 public:
  engine::Ref<CharacterDetailTop> page; // says so itself

  virtual HeaderHelp help() const = 0;
  virtual HeaderSubTutorial subTutorial() const = 0;

  // The card is another one, has grown, or is shown fully grown.
  void UpdateCardDetail(const std::shared_ptr<ICardInfo>& cardInfo, bool isMaxStatus) {
    cardInfo_ = cardInfo;
    isMaxStatus_ = isMaxStatus;
    Show();
  }
  virtual bool HasNews() const { return false; } // something can be done there
  // While it is the current one. True when that was all: the event leads nowhere.
  virtual bool OnEvent(PageEvent& ev) = 0;

  COMPONENT(DetailPartsBase, Component)

 protected:
  virtual void Show() = 0;

  const std::shared_ptr<ICardInfo>& card() const { return cardInfo_; }
  bool isMaxStatus() const { return isMaxStatus_; }

 private:
  std::shared_ptr<ICardInfo> cardInfo_;
  bool isMaxStatus_ = false;
};
