/*
 * Declares the card layer of an icon, which adds separately switched marks to the loaded picture
 * of IconParts. Visibility and content are set by different calls, in either order, because the
 * loading methods reapply the remembered visibility.
 */
#pragma once

#include "shared/icons/IconParts.h"

class BonusEffectIcon;
class SkillIcon;
class Switcher;

// A card's face with its frame, its element and what it is good for.
class IconPartsChara : public IconParts {
 public:
  engine::Ref<SplitAlphaImage> img_Frame;
  engine::Ref<SplitAlphaImage> img_Element;
  engine::Ref<SplitAlphaImage> img_OfficeWorkSkillTypeIcon;
  engine::Ref<BonusEffectIcon> cmp_BonusElementEffectIcon;
  engine::Ref<Switcher> swt_CharaType; // battle or assist
  engine::Ref<SkillIcon> cmp_SkillIcon;

  void SetVisbleFrame(bool isShow);
  void SetVisbleElement(bool isShow); // with its bonus
  void SetVisbleOfficeWorkSkillTypeIcon(bool isShow);
  void SetVisbleCharaTypeIcon(bool isShow);
  bool isVisbleFrame() const { return visbleFrame_.Get(); }
  bool isVisbleElement() const { return visbleElement_.Get(); }
  bool isVisbleOfficeWorkType() const { return visbleOfficeWorkSkillTypeIcon_.Get(); }
  bool isVisbleCharaType() const { return visbleCharaType_.Get(); }

  void LoadElementIconImage(ElementType element);
  // The caller supplies the loader, so this load is outside the base class's path check and
  // OnCancelLoad.
  void LoadOfficeWorkTypeIconImage(AssetLoader& loader, int32_t officeWorkSkillId);
  void UpdateCharaTypeImage(CardType cardType);

  void PlayBonusElementEffectTween();
  void ResetBonusElementEffectTween();

  void SetEmpty() override;
  void SetEmptyElement(); // the same on a ground without element

  COMPONENT_CLASS(IconPartsChara, IconParts)

 private:
  void HideAll();

  // These start out unknown: the first setter call switches the object in any case, while the
  // getters answer false.
  Known<bool> visbleFrame_;
  Known<bool> visbleElement_;
  Known<bool> visbleOfficeWorkSkillTypeIcon_;
  Known<bool> visbleCharaType_;
};
