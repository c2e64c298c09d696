#include "data/tables/CardId.h"

#include "cards/CardRows.h"

int32_t CardId::GetImageId(int32_t cardid) {
  return ReadCardRow(cardid, [](const auto& card) { return card.imageid; });
}
