/*
 * Fills and switches the parts around a card's face: frame, element, office work skill and card
 * type. Each setter remembers its state and touches the scene only on a change, while the load and
 * update methods apply the remembered state again after they have chosen a picture. The face
 * itself is loaded by the base class.
 */
#include "shared/icons/IconPartsChara.h"

#include "assets/load/AssetLoader.h"
#include "data/tables/OfficeTables.h"
#include "shared/icons/BonusEffectIcon.h"
#include "shared/icons/SkillIcon.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(IconPartsChara, img_Frame, img_Element, img_OfficeWorkSkillTypeIcon, cmp_BonusElementEffectIcon,
                 swt_CharaType, cmp_SkillIcon)

void IconPartsChara::SetVisbleFrame(bool isShow) {
  if (visbleFrame_.Set(isShow)) ShowObject(img_Frame, isShow);
}

void IconPartsChara::SetVisbleElement(bool isShow) {
  if (!visbleElement_.Set(isShow)) return;
  ShowObject(img_Element, isShow);
  ShowObject(cmp_BonusElementEffectIcon, isShow);
}

void IconPartsChara::SetVisbleOfficeWorkSkillTypeIcon(bool isShow) {
  if (visbleOfficeWorkSkillTypeIcon_.Set(isShow)) ShowObject(img_OfficeWorkSkillTypeIcon, isShow);
}

void IconPartsChara::SetVisbleCharaTypeIcon(bool isShow) {
  if (visbleCharaType_.Set(isShow)) ShowObject(swt_CharaType, isShow);
}

void IconPartsChara::LoadElementIconImage(ElementType element) {
  LoadSupportUtility::LoadElementIcon(*img_Element, element);
  // Until SetVisbleElement(true) has been called the remembered state reads as false, so loading
  // alone leaves the element hidden.
  ShowObject(img_Element, isVisbleElement());
}

void IconPartsChara::LoadOfficeWorkTypeIconImage(AssetLoader& loader, int32_t officeWorkSkillId) {
  const auto skill = OfficeWorkSkillContainer::Find(officeWorkSkillId);
  // An unknown skill id leaves the former icon and its visibility untouched.
  if (!skill) return;
  LoadSupportUtility::LoadSprite(loader, LoadSupportUtility::GetCardOfficeWorkSkillTypeIcon(skill->card_skill_icon_id),
                                 true, {this, [this](engine::Sprite* sprite, engine::Texture* alpha) {
                                          img_OfficeWorkSkillTypeIcon->SetSprite(sprite);
                                          img_OfficeWorkSkillTypeIcon->SetAlphaTexture(alpha);
                                        }});
  ShowObject(img_OfficeWorkSkillTypeIcon, isVisbleOfficeWorkType());
}

void IconPartsChara::UpdateCharaTypeImage(CardType cardType) {
  using enum CardType;
  // The switch is on for the three assist types and off for all others.
  swt_CharaType->SetOn(cardType == AssistChara || cardType == AssistFestivalChara || cardType == AssistEnemy);
  ShowObject(swt_CharaType, isVisbleCharaType());
}

void IconPartsChara::PlayBonusElementEffectTween() {
  // The bonus icon is shown and hidden together with the element, so a hidden element has nothing
  // to animate.
  if (isVisbleElement()) cmp_BonusElementEffectIcon->PlayTween();
}

void IconPartsChara::ResetBonusElementEffectTween() {
  if (isVisbleElement()) cmp_BonusElementEffectIcon->ResetTween();
}

// The element's ground is left to the callers, since that is where the two empty states differ.
void IconPartsChara::HideAll() {
  ClearIconImage();
  SetVisbleFrame(false);
  SetVisbleElement(false);
  SetVisbleOfficeWorkSkillTypeIcon(false);
}

void IconPartsChara::SetEmpty() {
  HideAll();
  SetVisbleElementBack(false);
}

void IconPartsChara::SetEmptyElement() {
  HideAll();
  SetVisbleElementBack(true);
  LoadElementBackImage(ElementType::None);
}
