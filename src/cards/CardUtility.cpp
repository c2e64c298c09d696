#include "cards/CardUtility.h"

#include "cards/CardId.h"
#include "data/tables/CardTables.h"

namespace {

int32_t VoiceOf(const auto card) {
  if (!card) return 0;
  return card->voiceCharaid != 0 ? card->voiceCharaid : card->charaid;
}

} // namespace

int32_t CardUtility::GetVoiceCharaIDFromCardID(int32_t cardid) {
  return CardId::IsAssist(cardid) ? VoiceOf(AssistCardContainer::Find(cardid))
                                  : VoiceOf(BattleCardContainer::Find(cardid));
}
