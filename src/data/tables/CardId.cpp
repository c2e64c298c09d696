/*
 * Reads a card's picture and voice ids from its row in the battle or assist card table.
 */
#include "data/tables/CardId.h"

#include "data/tables/CardRows.h"

int32_t CardId::GetImageId(int32_t cardid) {
  return ReadCardRow(cardid, [](const auto& card) { return card.imageid; });
}

int32_t CardId::GetVoiceCharaId(int32_t cardid) {
  // With voiceCharaid 0 and charaid 12 the answer is 12.
  return ReadCardRow(cardid,
                     [](const auto& card) { return card.voiceCharaid != 0 ? card.voiceCharaid : card.charaid; });
}
