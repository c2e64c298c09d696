/*
 * Fills a note that stands beside the icon which sent the event. OnInitialize takes the reward
 * from the event, chooses the side, writes title, name, text and count, and for one kind of
 * currency then writes a different count over the first. Both counts go through ShowNumber, which
 * also settles colour and visibility, so the later call wins.
 */
#include "pages/items/CommonItemSimpleDetail.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "data/Const.h"
#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemSimpleDetail.h"
#include "game/rewards/RewardManager.h"
#include "game/shops/ShopUtility.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/RewardIcons.h"
#include "ui/Widgets.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(CommonItemSimpleDetail, cmp_Icon, t_Base, t_RightPos, t_LeftPos, txt_title, txt_ItemName, txt_ItemInfo,
                 go_ItemNum, txt_ItemNum, go_PurchaseIcon)

namespace {

// A card counts as 1 or 0, and one that the manager can't find counts as 0. Other rewards are cut
// to the highest number their type allows; a negative number passes through the cut and makes
// ShowNumber hide the count.
int64_t HaveNum(const cache::RewardSimple& reward) {
  if (reward.type == RewardType::BattleCard || reward.type == RewardType::AssistCard) {
    std::shared_ptr<ICardInfo> card;
    return CardManager::instance()->GetCard(reward.id, card) && card->isHave() ? 1 : 0;
  }
  return std::min(RewardManager::instance()->GetRewardHaveNum(reward), ShopUtility::GetMaxPossessions(reward.type));
}

} // namespace

engine::Task<> CommonItemSimpleDetail::OnInitialize(PageEvent& ev) {
  const ItemSimpleDetail detail = ev.Take<ItemSimpleDetail>();
  SetPosition(ev.sender.Get());
  ShowReward(detail.reward);
  Show(go_PurchaseIcon, detail.isPurchase.value_or(false));
  // Has to follow ShowReward, which has already written the whole count. An event that leaves
  // isPurchase unset keeps that one; true puts the charged part in its place, false the free part.
  if (detail.isPurchase && detail.reward.type == RewardType::PaypointFree) {
    const UserAccount& user = *UserAccount::instance();
    ShowNumber(*detail.isPurchase ? user.chargesPaypoint() : user.freePaypoint());
    txt_ItemNum->SetColor(Const::UIColor::Black); // also for none
  }
  return {};
}

void CommonItemSimpleDetail::SetPosition(const engine::SceneObject* beside) {
  const auto* screen = Get<engine::RectTransform>();
  if (!beside || !screen) return;
  // Measured from the page's own origin: an icon at x = -200 sends the note to the right place,
  // one at 0 or more to the left.
  const bool isLeft = ZunUIUtility::WorldPointToLocalPointRectangle(beside->Position(), *screen).x < 0;
  t_Base->SetParent((isLeft ? t_RightPos : t_LeftPos).Get(), engine::KeepPlacement::Local);
  // The move to the new parent keeps the old local offset, so it is cleared to bring the note
  // exactly onto the chosen place.
  t_Base->SetLocalPosition({0, 0, 0});
}

void CommonItemSimpleDetail::ShowReward(const cache::RewardSimple& reward) {
  const RewardManager& rewards = *RewardManager::instance();
  SetText(txt_title, Words("item_detail", reward.type == RewardType::Rune ? 2 : 1));
  SetText(txt_ItemName, rewards.GetRewardName(reward));
  SetText(txt_ItemInfo, rewards.GetRewardDescription(reward));
  cmp_Icon->SetRewardIcon(reward);
  if (cmp_Icon->num) cmp_Icon->num->SetVisble(false);
  if (reward.type == RewardType::Item) cmp_Icon->HideStars();
  ShowStarsOfStatusItem(*cmp_Icon, reward);
  ShowNumber(HaveNum(reward));
}

// Nothing where it can't be counted.
void CommonItemSimpleDetail::ShowNumber(int64_t number) {
  Show(go_ItemNum, number >= 0);
  if (number < 0) return;
  txt_ItemNum->SetText(std::to_string(number));
  txt_ItemNum->SetColor(number > 0 ? Const::UIColor::Black : Const::UIColor::Red);
}

// The icon in the note tells no more.
bool CommonItemSimpleDetail::OnEvent(PageEvent& ev) {
  // Answers true for both names without asking Page, so a tap on the icon inside the note opens no
  // further note.
  return ev.name == "OpenItemDetail" || ev.name == "OpenItemSimpleDetail" || Page::OnEvent(ev);
}
