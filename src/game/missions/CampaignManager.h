#pragma once

#include <cstdint>

#include "core/objects/ComponentSingleton.h"
#include "records/enums/Home.h"

// Which campaigns make a part of the game cheaper or richer now. Start-up adds it to the main object.
class CampaignManager : public ComponentSingleton<CampaignManager> {
 public:
  // What a story of the main quest or of an event costs less, in ten-thousandths: the sum of its campaigns. A book id
  // of 0 means any book.
  int32_t GetCutStaminaRate(ContentType content_type, bool is_hard, int32_t bookid) const;
  bool IsCutStaminaRate(ContentType content_type, bool is_hard, int32_t bookid) const;
  // It costs nothing until it is cleared.
  bool IsStaminaZeroCampaign(ContentType content_type, bool is_hard, int32_t bookid) const;

  COMPONENT(CampaignManager, ComponentSingleton<CampaignManager>)
};
