/*
 * Draws one card into a small icon and lets the icon's owner switch its marks on and off. SetCard
 * takes the card, and SetupData passes it through stars, element, type, picture and skill. The
 * sort value, the cost and the bonuses are not part of that: they have calls of their own, which
 * belong after SetCard because several of them read cardInfo_. That pointer is null after SetEmpty
 * or Clear, so the public methods that read it check it first, while the private steps rely on the
 * check in SetupData.
 */
#include "shared/icons/CharacterCardIcon.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "cards/info/CardInfos.h"
#include "cards/lists/CardValue.h"
#include "data/EnumExtensions.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/story/StoryManager.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/BonusEffectIcon.h"
#include "shared/icons/DeckBonusIconEffect.h"
#include "shared/icons/LimitBreakStars.h"
#include "shared/icons/SkillIcon.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/widgets/Switcher.h"

using Number = int32_t (ICardStatus::*)() const;

COMPONENT_FIELDS(CharacterCardIcon, img_AttributeIcon, txt_ViewParamLabel, go_ViewParamBase, txt_ViewParamNum,
                 img_ViewParamIcon, img_SupportIcon_01, cmp_Rarity_01, cmp_Rarity_02, cmp_Rarity_03, cmp_Rarity_04,
                 cmp_Rarity_05, cmp_Rarity_06, go_Grownup, go_LimitBreak, cmp_BonusElementEffectIcon,
                 go_BonusElementEffectLabel, go_BonusElementEffectTweenLabel, cmp_SkillIcon, swt_CardType, go_CostLabel,
                 txt_CostLabel, bonusIconEffect, go_EventBonusIcon, txt_EventBonus, go_IconBG, go_NoSelect,
                 go_OpenRuneSlot, go_CompleteRuneSlot, isElementBonus, clr_ViewParamNums)

CharacterCardIcon::CharacterCardIcon() : cardInfo_(EmptyCardInfo::instance()) {}

void CharacterCardIcon::SetCard(std::shared_ptr<ICardInfo> cardInfo, bool isForcedUpdate) {
  // Cards are compared by id alone, so a new status of the same card is drawn only with
  // isForcedUpdate. When cardInfo_ is null nothing counts as the same, and the next card is drawn
  // in full.
  const bool isSame = cardInfo && cardInfo_ && cardInfo->cardId() == cardInfo_->cardId();
  if (isSame && !isForcedUpdate) return;
  cardInfo_ = std::move(cardInfo);
  SetupData();
}

void CharacterCardIcon::SetCard(int32_t cardId) {
  std::shared_ptr<ICardInfo> card;
  if (CardManager::isValid() && CardManager::instance()->GetCard(cardId, card)) {
    SetCard(std::move(card), false);
  } else {
    SetEmpty();
  }
}

void CharacterCardIcon::SetupData() {
  // A null pointer given to SetCard ends here and empties the icon.
  if (!cardInfo_) return SetEmpty();
  SetRarity();
  SetElement();
  SetType();
  SetIcon();
  SetSkillIcon();
}

void CharacterCardIcon::SetEmpty() {
  cardInfo_ = nullptr; // the same card may come again
  ForgetIconImage();   // and its picture too late
  ShowIconImage(false);
  ShowRarity(false);
  ShowElement(false);
  ShowObject(go_ViewParamBase, false);
  ShowSupportFavoritePlace(false);
}

void CharacterCardIcon::Clear() {
  cardInfo_ = nullptr;
  isElementBonus = false;
}

ElementType CharacterCardIcon::GetElementType() const {
  return cardInfo_ ? cardInfo_->data()->element : ElementType::None;
}

CardBattleType CharacterCardIcon::GetBattleType() const {
  // The first battle type speaks for the card. Without a card or types the result is the enum's
  // value 0.
  const bool hasType = cardInfo_ && !cardInfo_->data()->battleTypes.empty();
  return hasType ? cardInfo_->data()->battleTypes.front() : CardBattleType{};
}

// The card

std::array<ImageEx*, 6> CharacterCardIcon::Stars() const {
  return {cmp_Rarity_01.Get(), cmp_Rarity_02.Get(), cmp_Rarity_03.Get(),
          cmp_Rarity_04.Get(), cmp_Rarity_05.Get(), cmp_Rarity_06.Get()};
}

void CharacterCardIcon::SetRarity() {
  // A card without a status is drawn with no limits broken.
  const int32_t limitBreak = cardInfo_->status() ? cardInfo_->status()->limitBreak() : 0;
  ShowLimitBreakStars(Stars(), limitBreak, cardInfo_->data()->rarity, false);
  // SetEmpty or ShowFaceOnly may have hidden the row, so it is switched on again. An owner that
  // wants no stars must hide them after SetCard, not before.
  ShowRarity(true);
}

void CharacterCardIcon::SetElement() {
  const ElementType element = GetElementType();
  LoadSupportUtility::LoadElementIcon(*img_AttributeIcon, element);
  // The bonus icon gets its element now, but SetBonusEffect decides whether it is seen.
  cmp_BonusElementEffectIcon->LoadElementIconImage(element);
  ShowElement(true);
}

void CharacterCardIcon::SetType() {
  // Off for battle cards, on for the others.
  swt_CardType->SetOn(!EnumExtensions::IsBattleCharaType(cardInfo_->cardType()));
}

void CharacterCardIcon::SetIcon() {
  const int32_t imageId = cardInfo_->data()->imageid;
  if (imageId < 0) return;
  // Cards of rarity N or lower keep the plain picture even when all their limits are broken.
  const bool isMax = cardInfo_->status() && cardInfo_->data()->rarity > Rarity::N &&
                     CardUtility::IsLimitBreakMax(cardInfo_->status()->limitBreak());
  LoadIconImage(LoadSupportUtility::GetCardIconImageAssetPath(imageId, isMax));
}

void CharacterCardIcon::SetSkillIcon() {
  cmp_SkillIcon->LoadFirstSkill(cardInfo_.get());
}

// Its value

void CharacterCardIcon::ShowValue(const std::string& value, const std::string& label, bool isBonus) {
  SetText(txt_ViewParamLabel, label);
  txt_ViewParamNum->SetText(value);
  // isBonus serves as the index: false takes colour 0, true colour 1. The list is a public field,
  // and if it is too short the text keeps the colour it had.
  if (size_t(isBonus) < clr_ViewParamNums.size()) txt_ViewParamNum->SetColor(clr_ViewParamNums[isBonus]);
}

template <class Kind>
void CharacterCardIcon::ShowStatusIcon(Kind kind) {
  bool isThere = false;
  LoadSupportUtility::LoadStatusIcon(*img_ViewParamIcon, kind, isThere);
  // A value without an icon hides the image, so that the icon of the value before it doesn't stay
  // beside the new number.
  ShowObject(img_ViewParamIcon.Get(), isThere);
}

void CharacterCardIcon::SetViewStatus(CardSortType cardSortType) {
  if (!cardInfo_ || !cardInfo_->status()) return;
  const CardValue value(*cardInfo_, *cardInfo_->status(), cardSortType);
  // The tests ask value.type and not cardSortType, so that label, colour and icon fit the number
  // that CardValue made.
  const bool isPower = value.type == CardSortType::TotalPower;
  // Only the total power and the level get a label; for the rest it is emptied.
  const bool hasLabel = isPower || value.type == CardSortType::Level;
  ShowValue(value.text, hasLabel ? EnumExtensions::ToNameString(value.type) : "", isPower && isElementBonus);
  ShowStatusIcon(value.type);
}

void CharacterCardIcon::SetViewStatus(ViewStatus viewStatus) {
  // The place in this table is the number of the ViewStatus, for example 3 for def. The words
  // below use the same index, so all three must keep one order.
  static constexpr Number numbers[] = {&ICardStatus::powerLv, &ICardStatus::atk, &ICardStatus::support,
                                       &ICardStatus::def,     &ICardStatus::agi, &ICardStatus::totalPower,
                                       &ICardStatus::level};
  // The int32_t overload casts whatever number it gets. -1 becomes a huge size_t, so the one
  // comparison with the table's size turns away numbers on both sides.
  const auto index = static_cast<size_t>(viewStatus);
  if (!cardInfo_ || !cardInfo_->status() || index >= std::size(numbers)) return;
  ShowValue(std::to_string((*cardInfo_->status().*numbers[index])()),
            Words("character_inventory_status", int32_t(index)), viewStatus == ViewStatus::POWER && isElementBonus);
  ShowStatusIcon(viewStatus);
}

// Its parts

void CharacterCardIcon::ShowRarity(bool isShow) {
  // The parent of the first star is taken for the row of all six, so they have to stay together
  // under it.
  engine::SceneObject* row = cmp_Rarity_01->Object().Parent();
  if (row) row->SetActive(isShow);
}

void CharacterCardIcon::ShowElement(bool isShow) {
  ShowObject(img_AttributeIcon.Get(), isShow);
}

void CharacterCardIcon::ShowSupportFavoritePlace(bool isShow) {
  ShowObject(img_SupportIcon_01.Get(), isShow);
}

void CharacterCardIcon::ShowViewStatus(bool isShow) {
  ShowObject(go_ViewParamBase, isShow);
  ShowObject(swt_CardType.Get(), isShow);
  ShowSkillIcon(isShow);
  ShowObject(go_IconBG, isShow);
}

void CharacterCardIcon::ShowFaceOnly() {
  ShowRarity(false);
  ShowViewStatus(false);
  // ShowViewStatus(false) has just hidden the ground too, so it must be switched on after that
  // call. The element is left as it was.
  ShowObject(go_IconBG, true);
}

void CharacterCardIcon::ShowSkillIcon(bool isShow) {
  ShowObject(cmp_SkillIcon.Get(), isShow);
}

void CharacterCardIcon::SetEventBonusRate(const std::string& rate) {
  SetText(txt_EventBonus, rate);
}

// In competitions.
void CharacterCardIcon::SetCost() {
  const bool isCompetition = StoryManager::isValid() && StoryManager::instance()->IsSelectCompetiton();
  // An id of 0 or less counts as no card, and its cost label is hidden.
  const bool isShown = cardInfo_ && cardInfo_->cardId() > 0 && isCompetition;
  ShowCost(isShown);
  if (!isShown) return;
  // A negative cost is written as 0.
  SetText(txt_CostLabel, Words("character_inventory_cost", 1, std::max(cardInfo_->data()->cost, 0)));
}

// What it earns more

void CharacterCardIcon::SetCharacterBonus(int32_t bonus, bool is_view_param) {
  // An icon may lack these labels; the calls of this group then do nothing.
  if (bonusIconEffect) bonusIconEffect->SetCharacterBonus(bonus, is_view_param);
}

void CharacterCardIcon::SetCharacterPlaceBonus(const std::string& effectValue) {
  if (bonusIconEffect) bonusIconEffect->SetPlaceBonus(effectValue);
}

void CharacterCardIcon::ShowCharacterBonus(bool isShow) {
  if (bonusIconEffect) bonusIconEffect->Show(DeckBonusIconEffect::BonusType::Chara, isShow);
}

void CharacterCardIcon::ShowCharacterPlaceBonus(bool isShow) {
  if (bonusIconEffect) bonusIconEffect->Show(DeckBonusIconEffect::BonusType::Place, isShow);
}

void CharacterCardIcon::PlayFadeAnime() {
  if (bonusIconEffect) bonusIconEffect->PlayFade();
}

// The bonus of its element

void CharacterCardIcon::SetBonusEffect(ElementType element) {
  // None is ruled out first, or it would match a card without an element. The result is kept for
  // PlayBonusEffect and isn't renewed by SetCard, so this has to be called again for a new card.
  hasBonusElement_ = cardInfo_ && element != ElementType::None && element == GetElementType();
  ShowObject(cmp_BonusElementEffectIcon.Get(), hasBonusElement_);
  ShowObject(go_BonusElementEffectLabel, hasBonusElement_);
  ShowObject(go_BonusElementEffectTweenLabel, hasBonusElement_);
}

void CharacterCardIcon::PlayBonusEffect() {
  if (hasBonusElement_) cmp_BonusElementEffectIcon->PlayTween();
}

void CharacterCardIcon::ResetBonusEffect() {
  // This doesn't ask hasBonusElement_, so a tween that began before the bonus was taken away is
  // reset as well.
  cmp_BonusElementEffectIcon->ResetTween();
}
