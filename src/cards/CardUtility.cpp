#include "cards/CardUtility.h"

#include "cards/CardId.h"
#include "data/tables/CardTables.h"

namespace {

template <class Table>
int32_t VoiceOf(int32_t cardid) {
  const auto table = Table::instance();
  const auto row = table ? table->Get(cardid) : nullptr;
  if (!row) return 0;
  return row->voiceCharaid != 0 ? row->voiceCharaid : row->charaid;
}

} // namespace

int32_t CardUtility::GetVoiceCharaIDFromCardID(int32_t cardid) {
  return CardId::IsAssist(cardid) ? VoiceOf<AssistCardContainer>(cardid) : VoiceOf<BattleCardContainer>(cardid);
}
