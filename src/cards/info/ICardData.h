#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "cards/info/SkillTagData.h"
#include "data/tables/CardTables.h"

// What the tables tell of a card, in one form for battle and assist cards. It never changes.
struct ICardData {
  std::string name; // of the character
  std::string kana;
  std::string secondName;
  int32_t charaid = 0;
  int32_t imageid = 0;
  int32_t voiceCostumeid = 0;
  int32_t voiceVariationid = 0;
  Rarity rarity{};
  ElementType element{};
  int32_t cost = 0;
  std::vector<CardBattleType> battleTypes; // its own one, or the three that an assist card supports
  std::string effectMaterial;
  CardObtainType obtain{};
  std::string powerupCostName;
  std::string limitBreakGrowName;
  int32_t skillid1 = 0;
  int32_t skillType = 0; // a bit for each SkillCategoryType of the first skill
  std::vector<SkillTagData> skillTags;
  std::string scheduleTag;

  // The row behind it: one of these, none for the empty card.
  const BattleCardRow* battleCard = nullptr;
  const AssistCardRow* assistCard = nullptr;

  ICardData(); // of the empty card
  explicit ICardData(const BattleCardRow& card);
  explicit ICardData(const AssistCardRow& card);

 private:
  void TakeRow(const auto& card);
};
