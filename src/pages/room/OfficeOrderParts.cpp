/*
 * Fills the widgets that show an office work order: its summary, its chance of a great success,
 * its party, its rewards and the mark of its type. Callers pass in both widgets and data, and
 * nothing is kept here between calls. Most of it is done at once, but the mark of the order type
 * arrives through a callback. The two time formatters serve countdowns and lengths of work.
 */
#include "pages/room/OfficeOrderParts.h"

#include "assets/load/AssetLoader.h"
#include "cards/CardManager.h"
#include "data/tables/TextTables.h"
#include "engine/text/DateTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/room/OfficeWorkUtility.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/Icon.h"
#include "shared/icons/PlayerFace.h"
#include "shared/icons/RewardIcons.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/lists/DynamicList.h"
#include "ui/widgets/SwitcherGroup.h"

DESCRIPTION_OF(OfficeOrderSummary, img_CharacterIcon, txt_OrderName, txt_Time, img_OfficeWorkType, txt_OfficeWorkType)
DESCRIPTION_OF(OfficeSuccessRate, txt_GreatSuccessRate, swt_GreatSuccessRate)
DESCRIPTION_OF(EditCharaIcon, charaIcon, emptySlot)

void OfficeOrderSummary::Show(const cache::OfficeWorkOrderCache& order) const {
  const OfficeWorkType work = order.order_base.work_type;
  ShowPlayerFace(img_CharacterIcon, order.order_base.battle_cardid);
  SetText(txt_OrderName, order.name);
  SetText(txt_Time, OfficeParts::HoursAndMinutes(order.order_base.work_minute));
  // The texts start one below the work types, so type 1 reads text 0.
  SetText(txt_OfficeWorkType, Words("room_dispatch", int32_t(work) - 1));
  const CommonAtlas& atlas = OutGameSettings::Current().linkResources.commonAtlas;
  switch (work) {
    case OfficeWorkType::Security:
      return SetSprite(img_OfficeWorkType, atlas.common_room_dispatch_type_Security);
    case OfficeWorkType::Search:
      return SetSprite(img_OfficeWorkType, atlas.common_room_dispatch_type_Search);
    case OfficeWorkType::Slay:
      return SetSprite(img_OfficeWorkType, atlas.common_room_dispatch_type_Slay);
    // For another type the sprite stays as it was, though the text above has already been changed.
    default:
      return;
  }
}

void OfficeSuccessRate::Show(int32_t rate) const {
  // The rate comes in tenths of a percent: 755 becomes 75.5, and both the text and the band are
  // taken from that.
  const double percent = rate / 10.0;
  SetText(txt_GreatSuccessRate, engine::Format("{0}", percent));
  const int32_t band = OfficeWorkUtility::GetSuccessRateBand(percent);
  // A negative band means that no word fits, and the switcher keeps its state.
  if (swt_GreatSuccessRate && band >= 0) swt_GreatSuccessRate->SetActiveSwitcherIndex(band);
}

void OfficeParts::ShowParty(const std::vector<EditCharaIcon>& icons, std::span<const int64_t> party) {
  for (size_t i = 0; i < icons.size(); i++) {
    // Icons past the end of the party also get 0, but without the empty slot: with three icons and
    // the party {7, 0}, the first shows a character, the second an empty slot, the third neither.
    const int64_t id = i < party.size() ? party[i] : 0;
    ::Show(icons[i].charaIcon, id != 0);
    ::Show(icons[i].emptySlot, i < party.size() && id == 0);
    std::shared_ptr<AssistCardInfo> card;
    // The card may be used below only because GetCard has reported success here.
    if (!icons[i].charaIcon || !CardManager::instance()->GetCard(id, card)) continue;
    icons[i].charaIcon->LoadImage(card->cardId(), RewardType::AssistCard, card->status()->limitBreak(), {});
  }
}

void OfficeParts::ShowRewards(const engine::Ref<DynamicList>& list, const std::vector<cache::RewardSimple>& rewards,
                              int32_t listFixedNum) {
  if (!list) return;
  // The filter works on a copy, as the caller's rewards must stay complete.
  std::vector<cache::RewardSimple> shown = rewards;
  std::erase_if(shown, [](const auto& reward) { return Icon::GetSetupIconType(reward.type) == IconType::None; });
  // Counted after the filter: five rewards, one of them without an icon, still fit a listFixedNum
  // of 4.
  list->horizontal = std::ssize(shown) > listFixedNum;
  ShowRewardIcons(list, shown);
}

void OfficeParts::ShowOrderType(const engine::Ref<SplitAlphaImage>& image, OfficeWorkOrderType type) {
  ::Hide(image);
  if (!image) return;
  // The callback holds its own reference to the image, since it may run after this function has
  // returned. Without a sprite the image stays hidden.
  const auto show = [image](engine::Sprite* sprite, engine::Texture*) {
    if (image && sprite) image->SetSprite(sprite);
    ::Show(image, sprite != nullptr);
  };
  LoadSupportUtility::LoadOfficeWorkerOrderTypeImage(image->Object().GetOrAdd<AssetLoader>(), type,
                                                     {image.Get(), show});
}

std::string OfficeParts::Countdown(const engine::TimeSpan& left) {
  // Hours are the total, not the hours of the day, so one day and three hours read as 27.
  return engine::Format("{0:D2}:{1:D2}:{2:D2}", int32_t(left.TotalHours()), left.Minutes(), left.Seconds());
}

std::string OfficeParts::HoursAndMinutes(int32_t minutes) {
  // 125 minutes give 02:05; hours don't wrap at a day, so 1500 minutes give 25:00.
  return engine::Format("{0:D2}:{1:D2}", minutes / 60, minutes % 60);
}
