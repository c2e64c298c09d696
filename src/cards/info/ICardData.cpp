/*
 * Brings battle and assist rows into one form: each constructor sets its battle types and row
 * pointer, then TakeRow copies the columns that both have. The row pointer isn't a copy, so the
 * row must outlive the object.
 */
#include "cards/info/ICardData.h"

#include "data/tables/CharaTables.h"
#include "data/tables/SkillDescriptions.h"

// Leaves one default entry in each list, so reading the first is valid for the empty card too.
ICardData::ICardData() : battleTypes(1), skillTags(1) {}

ICardData::ICardData(const BattleCardRow& card) : battleTypes{card.battleType}, battleCard(&card) {
  TakeRow(card);
}

ICardData::ICardData(const AssistCardRow& card)
    : battleTypes{card.synergyType1, card.synergyType2, card.synergyType3}, assistCard(&card) {
  TakeRow(card);
}

void ICardData::TakeRow(const auto& card) {
  if (const auto chara = CharaContainer::Find(card.charaid)) {
    name = chara->name;
    kana = chara->kana;
  }
  secondName = card.second_name;
  charaid = card.charaid;
  imageid = card.imageid;
  voiceCostumeid = card.voiceCostumeid;
  voiceVariationid = card.voiceVariationid;
  rarity = card.rarity;
  element = card.element;
  cost = card.cost;
  effectMaterial = card.effectMaterial;
  obtain = card.obtain;
  powerupCostName = card.powerupCostName;
  limitBreakGrowName = card.limitBreakGrowName;
  skillid1 = card.skillid1;
  const auto description =
      GetEntry<SkillDescriptionGen2Container>(SkillDescriptionGen2Container::instance(), skillid1, 0);
  // Stays 0 without a first skill or without a description for it.
  if (skillid1 != 0 && description) skillType = description->skillCategoryTypeFlags;
  skillTags.reserve(6);
  for (const std::string* tag : {&card.skilltagName1, &card.skilltagName2, &card.skilltagName3, &card.skilltagName4,
                                 &card.skilltagName5, &card.skilltagName6}) {
    // Blank names get an entry as well, so that a tag's index still matches the limit break that
    // unlocks it.
    skillTags.emplace_back(*tag);
  }
  scheduleTag = card.scheduleTag;
}
