/*
 * Shows one result of a draw as a closed back, an open card or a plain thing. SetParam comes
 * first: it resets the item, fills all its parts and leaves them transparent. ShowResultIcon then
 * lets it appear, Open turns the card up, and ShowLimitBreakIcon adds what a card already owned
 * has become. The card's number and the item flag, both set in SetParam, decide which of these
 * parts take part.
 */
#include "pages/gacha/GachaResultItem.h"

#include "data/player/ServerConstants.h"
#include "data/tables/CardRows.h"
#include "data/tables/GachaPieces.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Text.h"
#include "game/rewards/RewardManager.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/SmallIconParts.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

namespace Quorin {

COMPONENT_FIELDS(GachaResultItem, btn_IconBase, img_Base, baseTexture, go_Shine, go_Glow1, go_Glow2, go_Effect1,
                 go_Effect2, btn_CharaIcon, img_CharacterIcon, img_Element, swt_TypeLabel, go_RarityRoot, go_Rarity,
                 go_New, itemIcon, pieceIcon, txt_PiceNum, cmp_IconBase, cmp_ItemIconBase, cmp_Thing, txt_ThingName)

namespace {

// SetParam has switched the groups off, so they are enabled here and set back to their start
// before they play. An inactive or missing group is left alone.
void Play(TweenGroup* group) {
  if (!group || !group->Object().IsActive()) return;
  group->SetEnabled(true);
  group->ResetTweens();
  group->PlayTweens();
}

} // namespace

void GachaResultItem::SetParam(int32_t index, const cache::RewardCommon& reward, Rarity minRarity,
                               AssetLoader& loader) {
  ClearItem();
  for (TweenGroup* group : {AppearAnim(), DoubleItemAnim()}) {
    if (group) group->SetEnabled(false); // it would play as soon as it is seen
  }
  // Transparent, not hidden: Play passes over inactive objects, and these only need their alpha
  // raised to appear.
  for (const auto& part : {cmp_IconBase, cmp_ItemIconBase}) part->SetAlpha(0);
  btn_IconBase->clickEventID = index;
  cardId_ = RewardManager::GetCardID(reward.type, reward.id, reward.param1);
  minRarity_ = minRarity;
  // True for plain items too. Only together with a card number does it mean a card that turned
  // into an item, which is why the code below asks for both.
  isLimitBreakItem_ = reward.type == RewardType::Item;
  if (cardId_ > 0) ShowCard(loader);
  ShowPieces(reward);
  ShowThing(reward);
  SetOpen(false);
  // The back starts with the card's true colour. A caller that wants it to promise less calls
  // SetBGColor afterwards.
  SetBGColor(cardRarity_);
}

TweenGroup* GachaResultItem::AppearAnim() const {
  return TweenGroup::Find(&Object(), "ItemAppearAnim");
}

TweenGroup* GachaResultItem::DoubleItemAnim() const {
  return TweenGroup::Find(&cmp_ItemIconBase->Object(), "DoubleItemAnim");
}

void GachaResultItem::ClearItem() {
  cardId_ = 0;
  cardRarity_ = showRarity_ = minRarity_ = Rarity::N;
  isLimitBreakItem_ = isOpen_ = false;
}

void GachaResultItem::ShowCard(AssetLoader& loader) {
  cardRarity_ = ReadCardRow(cardId_, [](const auto& card) { return card.rarity; });
  const ElementType element = ReadCardRow(cardId_, [](const auto& card) { return card.element; });
  btn_CharaIcon->clickEventID = cardId_;
  LoadSupportUtility::LoadElementIcon(*img_Element, element);
  swt_TypeLabel->SetCurrentIndex(CardId::IsAssist(cardId_) ? 1 : 0);
  // The rarity's number is the count of marks: with 3, places 0, 1 and 2 show and the rest are
  // hidden.
  for (size_t i = 0; i < go_Rarity.size(); i++) Show(go_Rarity[i], i < size_t(cardRarity_));
  LoadSupportUtility::LoadSprite(loader, *img_CharacterIcon,
                                 LoadSupportUtility::GetCardIconImageAssetPath(CardId::GetImageId(cardId_)));
}

void GachaResultItem::ShowPieces(const cache::RewardCommon& reward) {
  Show(cmp_ItemIconBase, isLimitBreakItem_ && cardId_ > 0);
  // A new card has no pieces, and a plain item has no card to count them for.
  if (!isLimitBreakItem_ || cardId_ == 0) return;
  if (itemIcon) itemIcon->LoadImage(reward.id, reward.type, reward.param1);
  // The icon is still transparent, so it must not answer to touch until ShowLimitBreakIcon.
  SetItemTouchable(false);
  if (pieceIcon) pieceIcon->LoadImage(0, GachaPieces::TypeOf(cardId_), 0);
  const auto* constants = ServerConstants();
  // Without the server's constants the number shown is 0.
  const int32_t pieces = constants ? GachaPieces::NumberOf(*constants, cardId_, cardRarity_) : 0;
  SetNumber(txt_PiceNum, pieces);
}

// Card and thing exclude each other: a card number above 0 hides the thing's icon and name and
// ends here.
void GachaResultItem::ShowThing(const cache::RewardCommon& reward) {
  Show(cmp_Thing, cardId_ == 0);
  Show(txt_ThingName, cardId_ == 0);
  if (cardId_ > 0) return;
  cmp_Thing->SetRewardIcon(reward);
  IconDetails::SetTouch(*cmp_Thing, "", 0, "OpenItemSimpleDetail");
  SetText(txt_ThingName, RewardManager::instance()->GetRewardName(reward));
}

void GachaResultItem::SetBGColor(Rarity rarity) {
  showRarity_ = rarity;
  const size_t place = size_t(rarity) - size_t(Rarity::N);
  // A rarity below N would wrap round to a huge place and fail this check, as one past the last
  // picture does; the old picture then stays.
  if (place < baseTexture.size()) SetSprite(img_Base, baseTexture[place]);
  Show(go_Shine, rarity > Rarity::N);
  // N has no light at all, R has the shine with the first glow and effect, and anything higher the
  // shine with the second pair.
  for (const auto& light : {go_Glow1, go_Effect1}) Show(light, rarity == Rarity::R);
  for (const auto& light : {go_Glow2, go_Effect2}) Show(light, rarity > Rarity::R);
}

void GachaResultItem::SetOpen(bool isOpen) {
  isOpen_ = isOpen;
  Show(btn_CharaIcon, isOpen);
  Show(img_Element, isOpen);
  Show(swt_TypeLabel, isOpen);
  Show(go_RarityRoot, isOpen);
  // A card that came as an item was owned before, so it is not marked as new.
  Show(go_New, isOpen && !isLimitBreakItem_);
  // The back can be pressed just once; after that the card's own button takes over.
  btn_IconBase->SetInteractable(!isOpen);
}

void GachaResultItem::Open() {
  // The back may have promised less, so the true colour comes before the card is seen.
  SetBGColor(cardRarity_);
  SetOpen(true);
}

void GachaResultItem::ShowResultIcon() {
  cmp_IconBase->SetAlpha(1);
  Play(AppearAnim());
}

void GachaResultItem::ShowLimitBreakIcon() {
  // The same condition under which ShowPieces filled the icons, so an empty one never appears.
  if (!isLimitBreakItem_ || cardId_ == 0) return;
  cmp_ItemIconBase->SetAlpha(1);
  Play(DoubleItemAnim());
  SetItemTouchable(true);
}

void GachaResultItem::SetItemTouchable(bool isTouchable) const {
  if (!itemIcon || !itemIcon->icon().longDownButton) return;
  itemIcon->icon().longDownButton->SetVisble(isTouchable);
  IconDetails::SetTouch(itemIcon->icon(), "", 0);
}

} // namespace Quorin
