/*
 * Fills the two popups of an event's box: what can come out, with its chance, and what did come
 * out. Each takes its data from the event that opened it and gives FillList the rows together with
 * the Show that fills one. Both kinds of row pass their reward on to SetupReward, so icon, name
 * and rarity are handled alike.
 */
#include "pages/events/EventPointGachaPopups.h"

#include <algorithm>

#include "assets/load/SingleAssetLoader.h"
#include "data/tables/TextTables.h"
#include "engine/text/Format.h"
#include "engine/ui/graphics/Text.h"
#include "game/rewards/RewardManager.h"
#include "game/rewards/RewardRecords.h"
#include "shared/icons/Icon.h"
#include "shared/icons/SmallIconParts.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(EventPointGachaLineupPopup, lst_LineupList)
COMPONENT_FIELDS(EventPointGachaResultPopup, lst_ResultRewardList, txt_ResultMassage)
COMPONENT_FIELDS(EventPointGachaRewardListItemBase, icon_Reward, txt_RewardName, img_Rarity, img_Base)
COMPONENT_FIELDS(EventPointGachaLineupListItem, txt_Probability)
COMPONENT_FIELDS(EventPointGachaResultListItem)

engine::Task<> EventPointGachaLineupPopup::OnInitialize(PageEvent& ev) {
  const auto [lineups] = ev.Take<EventPointGachaLineup>();
  double all = 0;
  std::vector<EventPointGachaLineupListItem::Lot> lots;
  for (const cache::RewardCommon& reward : lineups) {
    all += reward.rate;
    lots.push_back({reward});
  }
  // The rates are weights and needn't add up to 100: 1, 3 and 4 give shares of 0.125, 0.375 and
  // 0.5. This takes a second pass because the sum is known only after the first, and a sum of 0
  // gives 0 instead of a division by it.
  for (auto& lot : lots) lot.share = all > 0 ? lot.reward.rate / all : 0;
  FillList(lst_LineupList, std::move(lots), this, &EventPointGachaLineupListItem::Show);
  return {};
}

engine::Task<> EventPointGachaResultPopup::OnInitialize(PageEvent& ev) {
  const auto [playNum, rewards] = ev.Take<EventPointGachaResult>();
  SetText(txt_ResultMassage, Words("event_point_gacha", 1, playNum));
  FillList(lst_ResultRewardList, rewards, this, &EventPointGachaResultListItem::Show);
  return {};
}

// Rows

void EventPointGachaLineupListItem::Show(const Lot& lot) {
  SetupReward(lot.reward);
  // The percent sign in the pattern multiplies by 100, so the share has to stay a fraction: 0.125
  // becomes 12.5%.
  SetText(txt_Probability, engine::Format("{0:0.######%}", lot.share));
}

void EventPointGachaResultListItem::Show(const cache::RewardSimple& reward) {
  SetupReward(RewardSimpleEx::convertCommon(reward));
}

void EventPointGachaRewardListItemBase::SetupReward(const cache::RewardCommon& reward) {
  icon_Reward->SetRewardIcon(reward);
  auto* button = icon_Reward->longDownButton ? icon_Reward->longDownButton->button() : nullptr;
  if (button) button->longDownEventName = "OpenItemSimpleDetail";
  const std::string name = RewardManager::instance()->GetRewardName(reward);
  // The number is added from two pieces on; a single one shows just its name.
  SetText(txt_RewardName, reward.num > 1 ? Words("item_num", 1, name, reward.num) : name);
  // The exchange stores the new rarity and returns the old, so a row filled again with the same
  // rarity doesn't load its pictures twice.
  if (std::exchange(rarity_, reward.rarity) != reward.rarity) ShowRarity(reward.rarity);
}

void EventPointGachaRewardListItemBase::ShowRarity(Rarity rarity) {
  const auto load = [](const engine::Ref<SplitAlphaImage>& image, const std::string& atlas, const std::string& sprite) {
    if (!image) return;
    LoadSupportUtility::LoadSpriteFromAtlas(image->Object().GetOrAdd<SingleAssetLoader>(), *image, atlas, sprite);
  };
  // The number is padded to two digits, so a rarity of 3 asks for gacha_label_rarity_03.
  load(img_Rarity, "gacha", engine::Format("gacha_label_rarity_{0:D2}", int32_t(rarity)));
  if (rarity == Rarity::N) load(img_Base, "common", "cmn_frame_04");
  if (rarity == Rarity::R) load(img_Base, "gacha", "gacha_frame_02_02");
  if (rarity == Rarity::Sr) load(img_Base, "gacha", "gacha_frame_02_03");
}
