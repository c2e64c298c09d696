#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "data/tables/RowTables.h"
#include "records/enums/Cards.h"
#include "records/enums/Rewards.h"
#include "records/enums/Users.h"

// The characters, of whom cards are pictures: their names and profiles, the ranks they reach through their cards, and
// their voices.

struct CharaRow {
  int32_t key = 0;
  std::string name;
  std::string name_ruby;       // how it is read
  std::string short_name;      // may be empty
  std::string kana;            // how it is sorted
  std::string name_velbrobook; // in the character book
  Sex sex{};
  int32_t imageid = 0;
  Faction faction{};
  int32_t organizationid1 = 0; // below 1 for none
  int32_t organizationid2 = 0;
  int32_t organizationid3 = 0;
  int32_t organizationid4 = 0;
  int32_t organizationid5 = 0;
  bool hasStory = false;   // of its own
  std::string scheduleTag; // it appears when both are released
  std::string scheduleTag2;
  int32_t velbroBookSortID = 0;

  DESCRIBE(CharaRow, key, name, name_ruby, short_name, kana, name_velbrobook, sex, imageid, faction, organizationid1,
           organizationid2, organizationid3, organizationid4, organizationid5, hasStory, scheduleTag, scheduleTag2,
           velbroBookSortID)
};
using CharaContainer = IntKeyContainerBase<CharaRow>;

namespace CharaContainerEx {

// The short name where there is one; empty without a row.
const std::string& GetName(const CharaRow* row);

} // namespace CharaContainerEx

struct CharaImageOffsetRow {
  int32_t key = 0;
  float offset = 0;

  DESCRIBE(CharaImageOffsetRow, key, offset)
};
using CharaImageOffsetContainer = IntKeyContainerBase<CharaImageOffsetRow>;

struct CharaMeetRow {
  int32_t key = 0;
  int32_t minutes = 0;

  DESCRIBE(CharaMeetRow, key, minutes)
};
using CharaMeetContainer = IntKeyContainerBase<CharaMeetRow>; // not loaded at the start

struct CharaOrganizationRow {
  int32_t key = 0;
  std::string name;
  std::string ruby;
  bool showDownload = false; // its image may be seen during downloads
  int32_t downloadImageID = 0;

  DESCRIBE(CharaOrganizationRow, key, name, ruby, showDownload, downloadImageID)
};
using CharaOrganizationContainer = IntKeyContainerBase<CharaOrganizationRow>;

struct CharaProfileDataRow {
  int32_t key = 0;     // the character
  std::string cv_name; // who speaks it
  int32_t birthday_month = 0;
  int32_t birthday_day = 0;
  std::string dominant_hand;
  std::string blood_type;
  std::string policy;
  std::string habit;
  std::string favorite;
  std::string strong_point;
  std::string hate;
  std::string weak_point;
  std::string first_appearance;
  bool showDownload = false;
  int32_t imageId = 0; // of the face
  int32_t facial = 0;
  std::string introduction;

  DESCRIBE(CharaProfileDataRow, key, cv_name, birthday_month, birthday_day, dominant_hand, blood_type, policy, habit,
           favorite, strong_point, hate, weak_point, first_appearance, showDownload, imageId, facial, introduction)
};
using CharaProfileDataContainer = IntKeyContainerBase<CharaProfileDataRow>;

struct CharaRankRow {
  int32_t key = 0;      // the rank, from 1 on
  int32_t totalExp = 0; // the character points at which it is reached

  DESCRIBE(CharaRankRow, key, totalExp)
};
using CharaRankContainer = IntKeyContainerBase<CharaRankRow>;

namespace CharaRankContainerEx {

// The first rank also where the points don't reach it; null for an empty table.
Found<CharaRankRow> GetFromCp(const CharaRankContainer* self, int32_t cp);
int32_t GetRankFromCp(const CharaRankContainer* self, int32_t cp);
int32_t GetMaxRank(const CharaRankContainer* self);

} // namespace CharaRankContainerEx

enum class CharaRankBenefitType : int32_t { None, Reward, Profile, ReactionVoice, Story };
ENUM_NAMES(CharaRankBenefitType, None, Reward, Profile, ReactionVoice, Story)

// What a rank opens. A reward is named by its key in CharaRankRewardContainer.
struct CharaRankBenefitRow {
  int32_t key = 0; // the rank
  CharaRankBenefitType charaRankOpenRewardType1{};
  std::string charaRankOpenRewardIndexName1;
  int32_t charaRankOpenRewardIconId1 = 0;
  CharaRankBenefitType charaRankOpenRewardType2{};
  std::string charaRankOpenRewardIndexName2;
  int32_t charaRankOpenRewardIconId2 = 0;
  CharaRankBenefitType charaRankOpenRewardType3{};
  std::string charaRankOpenRewardIndexName3;
  int32_t charaRankOpenRewardIconId3 = 0;
  CharaRankBenefitType charaRankOpenRewardType4{};
  std::string charaRankOpenRewardIndexName4;
  int32_t charaRankOpenRewardIconId4 = 0;
  CharaRankBenefitType charaRankOpenRewardType5{};
  std::string charaRankOpenRewardIndexName5;
  int32_t charaRankOpenRewardIconId5 = 0;

  DESCRIBE(CharaRankBenefitRow, key, charaRankOpenRewardType1, charaRankOpenRewardIndexName1,
           charaRankOpenRewardIconId1, charaRankOpenRewardType2, charaRankOpenRewardIndexName2,
           charaRankOpenRewardIconId2, charaRankOpenRewardType3, charaRankOpenRewardIndexName3,
           charaRankOpenRewardIconId3, charaRankOpenRewardType4, charaRankOpenRewardIndexName4,
           charaRankOpenRewardIconId4, charaRankOpenRewardType5, charaRankOpenRewardIndexName5,
           charaRankOpenRewardIconId5)
};
using CharaRankBenefitContainer = IntKeyContainerBase<CharaRankBenefitRow>;

// One of the things that a rank opens.
struct CharaRankBenefit {
  CharaRankBenefitType type{}; // None for an unused place
  const std::string& indexName;
  int32_t iconId = 0;
};

namespace CharaRankBenefitContainerEx {

std::array<CharaRankBenefit, 5> BenefitsOf(const CharaRankBenefitRow& row);

} // namespace CharaRankBenefitContainerEx

struct CharaRankRewardRow {
  std::string key;
  RewardType reward_type{};
  int32_t reward_id = 0;
  int32_t reward_num = 0;
  int32_t reward_param1 = 0;
  int32_t reward_param2 = 0;
  int32_t reward_param3 = 0;

  DESCRIBE(CharaRankRewardRow, key, reward_type, reward_id, reward_num, reward_param1, reward_param2, reward_param3)
};
using CharaRankRewardContainer = NotValueKeyContainerBase<CharaRankRewardRow>;

struct CharaReactionVoice {
  std::string name;
  int64_t reactionVoiceid = 0;
  std::string indexName;
  int32_t reactionMotionId = 0;

  DESCRIBE(CharaReactionVoice, name, reactionVoiceid, indexName, reactionMotionId)
};
using CharaReactionVoiceContainer =
    IntKeyContainerBase<GroupRow<int32_t, CharaReactionVoice>>; // not loaded at the start

struct CharaVoiceSerifRow {
  std::string key;   // the voice's id in decimal
  std::string serif; // what it says

  DESCRIBE(CharaVoiceSerifRow, key, serif)
};
using CharaVoiceSerifContainer = NotValueKeyContainerBase<CharaVoiceSerifRow>;

struct CharaVoiceSettingsRow {
  int32_t key = 0;             // the category of voices
  bool applyCostume = false;   // the voice depends on the card's voice costume
  bool applyVariation = false; // and on its variation
  bool playSingle = false;
  int32_t randomNum = 0;   // of so many numbered voices one is drawn
  bool randomKeep = false; // always the same one

  DESCRIBE(CharaVoiceSettingsRow, key, applyCostume, applyVariation, playSingle, randomNum, randomKeep)
};
using CharaVoiceSettingsContainer = IntKeyContainerBase<CharaVoiceSettingsRow>;

// A character's costumes, with the picture of the card that stands for each in the lists of voices.
struct CostumeVoice {
  int32_t costume_id = 0;
  int32_t image_id = 0;

  DESCRIBE(CostumeVoice, costume_id, image_id)
};
using CostumeVoiceContainer = IntKeyContainerBase<GroupRow<int32_t, CostumeVoice>>; // by character
