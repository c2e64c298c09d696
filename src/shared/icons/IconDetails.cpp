/*
 * Turns touches on icons into detail dialogs. The shared page events call the Open functions,
 * which look for the icon component around the sender, copy the reward's ids from it and open the
 * matching dialog. SetTouch is the other end: it writes into an icon's button which events its
 * touches send.
 */
#include "shared/icons/IconDetails.h"

#include "cards/growth/GrowCardConditions.h"
#include "game/items/ItemDetail.h"
#include "game/items/ItemSimpleDetail.h"
#include "game/items/RuneDetail.h"
#include "shared/cards/ExpMaterialIcon.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsRarity.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/RuneIcon.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/navigation/Page.h"
#include "ui/widgets/LongDownableButton.h"

namespace {

// The icon that sent the event, or that the sender shows.
template <class T>
T* IconOf(const PageEvent& ev) {
  if (!ev.sender) return nullptr;
  // The search goes upwards first, so a button inside an icon finds its own icon before any that
  // lies below it.
  T* icon = ev.sender->GetAbove<T>();
  return icon ? icon : ev.sender->GetBelow<T>();
}

// An icon has a component for each kind of reward: the one that it shows now.
template <class T>
T* Shown(const PageEvent& ev, IconType type) {
  T* icon = IconOf<T>(ev);
  // The component of another kind may still sit beside the icon from an earlier reward, so the
  // type last shown has to agree before its ids are used.
  return icon && icon->icon().useIconType() == type ? icon : nullptr;
}

void OpenDetail(const ItemIcon& icon, int32_t useNum) {
  // Item id 0 stands for no item, and then no dialog opens.
  if (icon.itemId() == 0) return;
  Open(ItemDetail{.itemId = icon.itemId(),
                  .param = icon.param1(),
                  .useNum = useNum,
                  .growCardRewardCondition = icon.growCardRewardCondition()});
}

const SharedPageEvent itemDetail("OpenItemDetail", IconDetails::OpenItem);
const SharedPageEvent materialDetail("OpenMaterialItemDetail", IconDetails::OpenMaterial);
// The lambda lets the default of isPurchase apply, which a plain function pointer could not carry.
const SharedPageEvent simpleDetail("OpenItemSimpleDetail", [](PageEvent& ev) { IconDetails::OpenSimple(ev); });
const SharedPageEvent runeDetail("RuneDetail", [](PageEvent& ev) { IconDetails::OpenRune(ev, false); });
const SharedPageEvent runeWithButtons("RuneDetailWithButton", [](PageEvent& ev) { IconDetails::OpenRune(ev, true); });

} // namespace

void IconDetails::OpenItem(PageEvent& ev) {
  if (const ItemIcon* icon = IconOf<ItemIcon>(ev)) OpenDetail(*icon, 0);
}

void IconDetails::OpenMaterial(PageEvent& ev) {
  const ItemIcon* icon = IconOf<ItemIcon>(ev);
  // The needed number is held by the ExpMaterialIcon above the icon; without one nothing opens.
  const auto* material = icon ? icon->Object().GetAbove<ExpMaterialIcon>() : nullptr;
  if (material) OpenDetail(*icon, material->materialNeedNum());
}

void IconDetails::OpenSimple(PageEvent& ev, std::optional<bool> isPurchase) {
  ItemSimpleDetail detail{.isPurchase = isPurchase};
  if (const auto* item = Shown<ItemIcon>(ev, IconType::Item)) {
    detail.reward = {.type = item->rewardType(), .id = item->itemId(), .param1 = item->param1()};
  } else if (const auto* rune = Shown<RuneIcon>(ev, IconType::Rune)) {
    detail.reward = {.type = RewardType::Rune, .id = rune->runeId()};
  } else if (const auto* chara = Shown<CharaIcon>(ev, IconType::Chara)) {
    // For a card, param1 carries the limit break count.
    detail.reward = {.type = chara->rewardType(), .id = chara->rewardID(), .param1 = chara->limitBreakCount()};
  }
  if (detail.reward.type != RewardType::None) Open(detail, ev.sender);
}

void IconDetails::OpenRune(PageEvent& ev, bool withButtons) {
  const RuneIcon* icon = IconOf<RuneIcon>(ev);
  if (!icon || icon->runeId() == 0) return;
  // The rarity layer is optional; without it the dialog gets Rarity::None.
  const IconPartsRarity* rarity = icon->icon().rarity.Get();
  Open(RuneDetail{.uniqId = icon->uniqId(),
                  .runeId = icon->runeId(),
                  .rarity = rarity ? rarity->rarity() : Rarity::None,
                  .withButtons = withButtons});
}

void IconDetails::SetTouch(const Icon& icon, const std::string& clickEvent, int32_t id, const std::string& longEvent) {
  LongDownableButton* button = icon.longDownButton ? icon.longDownButton->button() : nullptr;
  if (!button) return;
  button->clickEventName = clickEvent;
  button->longDownEventName = longEvent;
  // Both touches send the same id, so their events can differ in name alone.
  button->clickEventID = button->longDownEventID = id;
}

void IconDetails::SetTouch(const Icon& icon, Touch touch, const std::string& event, int32_t id,
                           const std::string& tapEvent) {
  // Any puts the event on both touches; Long puts it on the long touch and tapEvent on the short
  // one. None leaves the button as it is.
  if (touch != Touch::None) SetTouch(icon, touch == Touch::Any ? event : tapEvent, id, event);
}
