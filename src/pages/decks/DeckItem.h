#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "shared/icons/CharacterCardIcon.h"

class RuneIcon;

// A small card that also tells what its deck earns by it.
class DeckCharCardIcon : public CharacterCardIcon {
 public:
  engine::Ref<engine::SceneObject> img_BonusRoll;
  engine::Ref<engine::Text> txt_BonusRoll;
  engine::Ref<engine::SceneObject> img_BonusAttr;

  void ShowBounsAttribute(bool isShow);
  void ShowBounsBattleType(bool isShow, int32_t hitCnt);

  COMPONENT_CLASS(DeckCharCardIcon, CharacterCardIcon)
};

// The runes of a member.
class DeckRune : public engine::Component {
 public:
  std::vector<engine::Ref<RuneIcon>> cmp_RuneIcons;

  void SetRunesData(std::span<const int64_t> runeUniqIds); // one below 0 stays as it was
  void SetDeckItemIndex(int32_t index);

  COMPONENT_CLASS(DeckRune, Component)
};

// A member of a deck: their card with its two assist cards, or with its runes.
class DeckItem : public engine::Component {
 public:
  enum class ViewItemType : int32_t { ASSIST, RUNE };

  engine::Ref<DeckCharCardIcon> cmp_BattleIcon;
  engine::Ref<DeckCharCardIcon> cmp_Assist01Icon;
  engine::Ref<DeckCharCardIcon> cmp_Assist02Icon;
  engine::Ref<engine::SceneObject> go_DeckAssistSet;
  engine::Ref<DeckRune> cmp_DeckRune;

  // Buttons tell them by this number, and what else is touched by ten times it and more.
  void SetDeckItemIndex(int32_t index);
  void SetCharData(int32_t battleCharId, int32_t assist01CharId, int32_t assist02CharId); // 0 for none
  void SetRuneData(std::span<const int64_t> runeIds);
  void ChangeViewStatus(ViewStatus viewStatus);
  void SetViewItemType(ViewItemType type);
  void ViewAssists();
  void ViewRune();
  ViewItemType viewItemType() const { return viewItemType_; }

  COMPONENT_CLASS(DeckItem, Component)

 private:
  std::array<DeckCharCardIcon*, 3> Icons() const {
    return {cmp_BattleIcon.Get(), cmp_Assist01Icon.Get(), cmp_Assist02Icon.Get()};
  }
  void View(ViewItemType type);

  ViewItemType viewItemType_{};
};
