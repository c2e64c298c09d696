/*
 * Shows an assist card by its unique id and plays its exp from the value before the work, or from
 * the present one if none was noted.
 */
#include "pages/room/RoomOfficeWorkDispatchResultCharaItem.h"

#include "cards/info/ICardInfo.h"

void RoomOfficeWorkDispatchResultCharaItem::SetUp(int64_t uniqueId, const std::map<int64_t, int32_t>& expBefore,
                                                  bool isMoving) {
  const std::shared_ptr<ICardInfo> card = ShowCard(uniqueId, CardType::AssistChara);
  if (!card) return;
  const auto before = expBefore.find(uniqueId);
  PlayExp(*card, before != expBefore.end() ? before->second : card->status()->exp(), isMoving);
}
