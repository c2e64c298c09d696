#pragma once

#include <memory>

#include "game/home/HomeManager.h"
#include "shared/cards/CardGridPage.h"

// The base of the pages on which those are chosen who live at home. What is chosen stays with the home manager, as an
// edit, until the player agrees.
class RoomFavListBase : public CardGridPage {
 public:
  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;

  COMPONENT(RoomFavListBase, CardGridPage)

 protected:
  using Data = HomeManager::HomeCharaDataType;

  int32_t selectCardIndex = 0; // the place that is being changed

  static HomeManager& Home() { return *HomeManager::instance(); }
  static std::shared_ptr<ICardInfo> FindCard(int32_t cardId); // of either kind; null when there is none

  // For the place with this number.
  virtual void Setup(int32_t index);
};
