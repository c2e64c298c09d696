/*
 * Fills the two pages that follow a receipt. PresentItemGet shows the one present its event
 * carries, while PresentItemsGet reads the outcome of a joint request from PresentManager and
 * chooses between the list, the empty notice and the cautions.
 */
#include "pages/missions/PresentItemGet.h"

#include "core/collections/ItemAt.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/missions/PresentManager.h"
#include "game/rewards/RewardManager.h"
#include "pages/missions/PresentListItem.h"
#include "records/data/Shops.h"
#include "shared/dialogs/CommonItemsGet.h"
#include "shared/dialogs/RewardView.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"
#include "ui/lists/FilledList.h"

COMPONENT_FIELDS(PresentItemGet, cmp_Icon, txt_Name, txt_ButtomText, go_Cautions)
COMPONENT_FIELDS(PresentItemsGet, go_MessageBase, go_Empty, go_Cautions, txt_CautionTexts, lst_Items)

engine::Task<> PresentItemGet::OnInitialize(PageEvent& ev) {
  const auto present = ev.Take<proto::PresentInfo>();
  cmp_Icon->SetRewardIcon(RewardManager::ConvertSimple(present.reward));
  SetText(txt_Name, RewardView::GetName(present.reward));
  SetText(txt_ButtomText, Words("present_items_get", 1));
  for (const auto& caution : go_Cautions) Hide(caution);
  return {};
}

engine::Task<> PresentItemsGet::OnInitialize(PageEvent&) {
  // The event isn't used here: receiveList and the request's count must still be those of the last
  // request when this page opens.
  const PresentManager& presents = *PresentManager::instance();
  std::vector<cache::RewardCommon> rewards;
  for (const auto& present : presents.receiveList) rewards.push_back(present->reward);
  std::vector<cache::RewardCommon> shown;
  for (const auto& entry : CommonItemsGet::Collect(rewards, {}, true)) shown.push_back(entry.reward);
  FillList(lst_Items, shown, this, &CommonListItem::Show);

  constexpr size_t someAreLeft = 1, staminaIsLeft = 2;
  const bool isEmpty = presents.receiveList.empty();
  // With 10 requested and 7 received this is true: the 7 are listed, the caution at place 1 gives
  // the reason, and the plain message stays hidden.
  const bool isLeft = presents.receiveList.size() < presents.receiveRequestNum;
  for (const auto& caution : go_Cautions) Hide(caution);
  Show(ItemAt(go_Cautions, someAreLeft), isLeft);
  if (isLeft) SetText(ItemAt(txt_CautionTexts, someAreLeft), presents.GetCautionMessageByReceiveErrorCodes(1));
  // Stamina that was passed over is mentioned only when nothing at all came.
  Show(ItemAt(go_Cautions, staminaIsLeft), isEmpty && presents.isIgnoreStamina);
  Show(go_Empty, isEmpty);
  Show(go_MessageBase, !isEmpty && !isLeft);
  return {};
}
