/*
 * Fills the panel of one order and keeps a copy of that order. SetUp shows what the order itself
 * determines and ends with SetupEditChara, which shows the party, its success rate and whether it
 * can start. SetupEditChara may be called alone when the party changes, but only after SetUp,
 * because the rate is worked out from the stored order.
 */
#include "pages/room/RoomOfficeWorkOrderInfo.h"

#include "cards/CardManager.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "game/room/OfficeWorkUtility.h"
#include "pages/room/RoomOfficeWorkPartySkillTagListItem.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/lists/DynamicElements.h"
#include "ui/lists/DynamicList.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(RoomOfficeWorkOrderInfo, summary, img_OrderType, txt_Description, txt_Money, txt_Exp, txt_Cp,
                 lst_RewardItemList, listFixedNum, lst_SkillTags, rt_List, baseElementSizeX, elementFontSize,
                 alphanumericElementFontSize, baseElementSpaceX, baseElementSpaceY, widthSpace, rate, editCharaIcons,
                 btn_StartOrder, go_DisableStartOrder)

void RoomOfficeWorkOrderInfo::SetUp(const proto::OfficeWorkOrderInfo& info, std::span<const int64_t> party) {
  order_ = info.order;
  summary.Show(order_);
  SetText(txt_Description, order_.description);
  SetNumber(txt_Money, info.money_reward.num);
  SetNumber(txt_Exp, info.card_exp_reward.num);
  SetNumber(txt_Cp, info.cp_reward.num);
  OfficeParts::ShowOrderType(img_OrderType, order_.order_base.order_type);
  OfficeParts::ShowRewards(lst_RewardItemList, info.rewards, listFixedNum);
  ShowSkillTags(order_.skilltags);
  SetupEditChara(party);
}

// Side by side, and in the next line what doesn't fit.
void RoomOfficeWorkOrderInfo::ShowSkillTags(const std::vector<std::string>& tags) {
  constexpr int model = 0;
  const float height = lst_SkillTags->GetModelElementSize(model).y;
  // A positive widthSpace lets a line run past the edge of rt_List by that much.
  const float room = rt_List->Size().x + widthSpace;
  const OfficeSkillTagWidth widthOf{baseElementSizeX, elementFontSize, alphanumericElementFontSize};
  engine::Vector2 total{0}, place{0};
  lst_SkillTags->ClearElements();
  for (size_t i = 0; i < tags.size(); i++) {
    const float width = widthOf(tags[i]);
    // With room 200, height 20, both spaces 5 and tags 90, 90 and 30 wide, the first two start at
    // 0 and 95; the third would end at 220 and goes to x 0, y 25. A tag wider than the room stays
    // where it is at the start of a line, since a new line wouldn't help.
    if (place.x > 0 && place.x + width > room) place = {0, place.y + height + baseElementSpaceY};
    lst_SkillTags->AddElement(model, total, place, int(i), std::make_shared<SkillTagElementData>(tags[i]),
                              {width, height});
    place.x += width + baseElementSpaceX;
  }
  lst_SkillTags->ApplyElements(total);
}

void RoomOfficeWorkOrderInfo::SetupEditChara(std::span<const int64_t> party) {
  OfficeParts::ShowParty(editCharaIcons, party);
  rate.Show(OfficeWorkUtility::GetPartyRate(order_, party));
  // An id whose card can't be found counts as nobody, so one real card is needed before the order
  // can be started.
  const bool isAnybodyThere = std::ranges::any_of(party, [](int64_t id) {
    std::shared_ptr<AssistCardInfo> card;
    return id > 0 && CardManager::instance()->GetCard(id, card);
  });
  SetUsable(btn_StartOrder, go_DisableStartOrder, isAnybodyThere);
}
