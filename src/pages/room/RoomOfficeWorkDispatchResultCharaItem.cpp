#include "pages/room/RoomOfficeWorkDispatchResultCharaItem.h"

#include "cards/info/ICardInfo.h"

void RoomOfficeWorkDispatchResultCharaItem::SetUp(int64_t uniqueId, int32_t addExp, bool isMoving) {
  const std::shared_ptr<ICardInfo> card = ShowCard(uniqueId, CardType::AssistChara);
  if (!card) return;
  PlayExp(*card, card->status()->exp() - addExp);
  if (!isMoving) SkipGaugeAnim();
}
