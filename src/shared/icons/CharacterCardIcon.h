#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "records/enums/CardLists.h"
#include "records/enums/CardViews.h"
#include "records/enums/Cards.h"
#include "shared/icons/IconBase.h"
#include "ui/WidgetClasses.h"

class BonusEffectIcon;
class DeckBonusIconEffect;
class ICardInfo;
class SkillIcon;
enum class CardBattleType : int32_t;

// The small picture of a card in lists, decks and parties: its face, element, stars and first skill, and one of its
// values. The rows that own it decide which of its marks are shown.
class CharacterCardIcon : public IconBase {
 public:
  engine::Ref<ImageEx> img_AttributeIcon;
  engine::Ref<engine::Text> txt_ViewParamLabel;
  engine::Ref<engine::SceneObject> go_ViewParamBase;
  engine::Ref<engine::Text> txt_ViewParamNum;
  engine::Ref<ImageEx> img_ViewParamIcon;
  engine::Ref<ImageEx> img_SupportIcon_01; // a favourite place
  engine::Ref<ImageEx> cmp_Rarity_01;
  engine::Ref<ImageEx> cmp_Rarity_02;
  engine::Ref<ImageEx> cmp_Rarity_03;
  engine::Ref<ImageEx> cmp_Rarity_04;
  engine::Ref<ImageEx> cmp_Rarity_05;
  engine::Ref<ImageEx> cmp_Rarity_06;
  engine::Ref<engine::SceneObject> go_Grownup;
  engine::Ref<engine::SceneObject> go_LimitBreak;
  engine::Ref<BonusEffectIcon> cmp_BonusElementEffectIcon;
  engine::Ref<engine::SceneObject> go_BonusElementEffectLabel;
  engine::Ref<engine::SceneObject> go_BonusElementEffectTweenLabel;
  engine::Ref<SkillIcon> cmp_SkillIcon;
  engine::Ref<Switcher> swt_CardType;            // battle or assist
  engine::Ref<engine::SceneObject> go_CostLabel; // in competitions
  engine::Ref<engine::Text> txt_CostLabel;
  engine::Ref<DeckBonusIconEffect> bonusIconEffect; // labels of what it earns more
  engine::Ref<engine::SceneObject> go_EventBonusIcon;
  engine::Ref<engine::Text> txt_EventBonus;
  engine::Ref<engine::SceneObject> go_IconBG;
  engine::Ref<engine::SceneObject> go_NoSelect;
  engine::Ref<engine::SceneObject> go_OpenRuneSlot;
  engine::Ref<engine::SceneObject> go_CompleteRuneSlot;
  bool isElementBonus = false; // the total power has the second colour
  std::vector<engine::Color> clr_ViewParamNums{engine::Color32(245, 244, 250), engine::Color32(81, 192, 0)};

  CharacterCardIcon();

  bool IsValid() const override { return cardInfo_ != nullptr; }
  const std::shared_ptr<ICardInfo>& cardInfo() const { return cardInfo_; }
  // Draws nothing anew for the card that it shows already, unless it is forced to.
  void SetCard(std::shared_ptr<ICardInfo> cardInfo, bool isForcedUpdate);
  void SetCard(int32_t cardId);
  void SetupData();
  void SetEmpty();
  void Clear(); // forgets the card, and still shows it

  ElementType GetElementType() const;
  CardBattleType GetBattleType() const;

  // One of the card's values: the one by which its list is sorted, or the one that the player chose.
  void SetViewStatus(CardSortType cardSortType);
  void SetViewStatus(ViewStatus viewStatus);
  void SetViewStatus(int32_t viewStatus) override { SetViewStatus(static_cast<ViewStatus>(viewStatus)); }

  void ShowRarity(bool isShow);
  void ShowElement(bool isShow);
  void ShowSupportFavoritePlace(bool isShow);
  void ShowViewStatus(bool isShow); // with the skill, the kind and the ground
  void ShowSkillIcon(bool isShow);
  void ShowFaceOnly(); // with the element, for small ones
  void ShowCanGrow(bool isShow) { ShowObject(go_Grownup, isShow); }
  void ShowCanLimitBreak(bool isShow) { ShowObject(go_LimitBreak, isShow); }
  void ShowNoSelect(bool isShow) { ShowObject(go_NoSelect, isShow); }
  void ShowEventBonusIcon(bool isShow) { ShowObject(go_EventBonusIcon, isShow); }
  void ShowOpenRuneSlot(bool isShow) { ShowObject(go_OpenRuneSlot, isShow); }
  void ShowCompleteRuneSlot(bool isShow) { ShowObject(go_CompleteRuneSlot, isShow); }
  void SetEventBonusRate(const std::string& rate);
  void SetCost();
  void ShowCost(bool isShow) { ShowObject(go_CostLabel, isShow); }

  // What it earns more in an event, per mille, and what the place of the battle gives it. While there is both, the
  // labels take turns: the page plays that in every frame.
  void SetCharacterBonus(int32_t bonus, bool is_view_param); // the number can stay secret
  void SetCharacterPlaceBonus(const std::string& effectValue);
  void ShowCharacterBonus(bool isShow);
  void ShowCharacterPlaceBonus(bool isShow);
  void PlayFadeAnime();

  // Marks a card of the element that has a bonus now.
  void SetBonusEffect(ElementType element);
  void PlayBonusEffect();
  void ResetBonusEffect();

 private:
  std::array<ImageEx*, 6> Stars() const;
  void SetRarity();
  void SetElement();
  void SetType();
  void SetIcon();
  void SetSkillIcon();
  void ShowValue(const std::string& value, const std::string& label, bool isBonus);
  template <class Kind>
  void ShowStatusIcon(Kind kind);

  std::shared_ptr<ICardInfo> cardInfo_; // the empty one at first
  bool hasBonusElement_ = false;

  COMPONENT_CLASS(CharacterCardIcon, IconBase)
};
