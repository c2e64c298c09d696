#pragma once

#include <memory>

#include "ui/navigation/Page.h"

class CardFullImage;
class ICardInfo;

// A card's picture, as large as the screen. Of one whose limits are all broken the way back first shows it without its
// shine, then as it was at first.
class RoomCharacterIllustration : public Page {
 public:
  engine::Ref<CardFullImage> cmp_CardImage;
  engine::Ref<ImageEx> img_PmcLogo;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RoomCharacterIllustration, Page)

 private:
  engine::Task<> ShowPicture(bool isMaxLimitBreak);
  bool GoBack(); // a step; false when there is none left

  engine::Hold barsHidden_;
  std::shared_ptr<ICardInfo> card_info_;
  bool isDrawMaxLimitBreak_ = false;
  bool isChangeDefalt_ = false; // the shine is gone, the picture is still the late one
};
