/*
 * A card list that starts from the assist cards the player has and drops those without a wanted
 * skill tag.
 */
#pragma once

#include <string>
#include <vector>

#include "cards/CardManager.h"
#include "cards/lists/CardList.h"

// The player's assist cards; with skill tags only those that carry one of them.
class OfficeWorkEditPartyCardList final : public CardList {
 public:
  OfficeWorkEditPartyCardList(const CardListSettings& settings, std::vector<std::string> checkSkillTags)
      : CardList(settings), skillTags_(std::move(checkSkillTags)) {
    // Must wait for this body: while the base constructor runs, the override below can't be
    // reached and skillTags_ isn't set yet.
    ReCraete();
  }

  std::shared_ptr<CardList> Clone() const override { return std::make_shared<OfficeWorkEditPartyCardList>(*this); }

 private:
  CardArray DoCreateOriginalCards() const override {
    CardArray cards = CardManager::instance()->CreateCardArray(CardManager::CardListType::HaveAssist);
    std::erase_if(cards, [this](const auto& card) { return !IsHaveSkillTag(*card); });
    return cards;
  }

  bool IsHaveSkillTag(const ICardInfo& card) const {
    const auto isAsked = [this](const SkillTagData& tag) { return std::ranges::count(skillTags_, tag.name) > 0; };
    // No tags means no filter; otherwise one shared tag is enough.
    return skillTags_.empty() || std::ranges::any_of(card.data()->skillTags, isAsked);
  }

  std::vector<std::string> skillTags_;
};
